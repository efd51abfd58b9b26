/*
 * Fills the settings panel from GameSettingManager and writes each change back through
 * Manager.Change. Init sets the controls to the stored values, first before OnCreate attaches the
 * handlers and then again at each opening. There are two sets of controls, one for each variant,
 * and Control finds those of the current one through FunctionPath. OnOpening silences the press
 * sound until OnOpened, so filling in the controls is not heard.
 */
using Duskwharf.Brask;
using Duskwharf.GameBase;
using static Duskwharf.GameSettingManager.Language;

namespace Duskwharf;

/// <summary>The settings panel. What is changed in it is kept at once, however she leaves it.</summary>
[Needs("Audio_Press", "Exit/Label")]
[Needs("Function/Domestic/FPS/HighFPS/Label", "Function/Domestic/FPS/LowFPS/Label", "Function/Domestic/FPS/HighFPS/Plate", "Function/Domestic/FPS/LowFPS/Plate", "Function/Domestic/Language/Text", "Function/Domestic/Language/Left")]
[Needs("Function/Domestic/Language/Right", "Function/Domestic/Volume/Slider", "Function/Domestic/Volume/Left", "Function/Domestic/Volume/Right")]
[Needs("Function/Foreign/FPS/HighFPS/Label", "Function/Foreign/FPS/LowFPS/Label", "Function/Foreign/FPS/HighFPS/Plate", "Function/Foreign/FPS/LowFPS/Plate", "Function/Foreign/Language/Text", "Function/Foreign/Language/Left")]
[Needs("Function/Foreign/Language/Right", "Function/Foreign/Volume/Slider", "Function/Foreign/Volume/Left", "Function/Foreign/Volume/Right")]
[NeedsStates("", "Open", "Close")]
public sealed class UISetting : AnimatedView
{
    /// <summary>
    /// A share of the slider's range from 0 to 1: one press takes 50 percent to 70.
    /// </summary>
    private const float VolumeStep = 0.2f;
    private const int SaveAndQuitText = 11000047, QuitText = 11000019;
    private const int PolicyText = 11000053, PolicyWithAccountText = 11002113;

    private static readonly Color chosenLabel = Color.FromBytes(0x26, 0x30, 0x4F), otherLabel = Color.FromBytes(0xF4, 0xE7, 0xCC);
    private static readonly GameSettingManager.Language[] domesticLanguages = [ChineseSimplified];
    private static readonly GameSettingManager.Language[] foreignLanguages =
        [ChineseSimplified, ChineseTraditional, English, Japanese, Korean, German, French, Spanish];

    /// <summary>The control schemes of a touch screen: drag gestures, and on-screen buttons.</summary>
    public required Toggle p1, p2;

    public required SceneObject DomesticSettings, ForeignSettings;

    /// <summary>Where one finds the choice of control scheme, the other finds the page about keys and mouse.</summary>
    public required SceneObject ForFingers, ForKeys;

    public SceneObject? PrivacyPolicyView, EULA_View;
    public UISettingOperation? OperationView;

    /// <summary>
    /// A position in languageOptionDatas, not the language itself. It may lie outside the list
    /// until RefreshLanguageText wraps it.
    /// </summary>
    private int LanguageIndex;

    /// <summary>False while it opens or closes, and while a page lies over it.</summary>
    public bool TakesKeys => !Lock && InputControl.HasKeys(Object);

    private static GameSettingManager Manager => GameSettingManager.Instance;
    private static GameSettingManager.Language[] languageOptionDatas => PlatformHelper.IsUsingOtherFunc() ? domesticLanguages : foreignLanguages;

    /// <summary>
    /// Read once and kept; without a stored variant it is Foreign. It has to name the same group
    /// that OnCreate activates, or the visible controls would not be the ones wired up.
    /// </summary>
    private string FunctionPath => field ??= "Function/" + Stored.GetText(AppInfo.VariantKey, "Foreign");
    /// <summary>
    /// Takes in the toggles of both variants, hidden ones too. Mark needs a Label and a Plate below
    /// each of them.
    /// </summary>
    private List<Toggle> Choices => field ??= Object.AllBelow<Toggle>(inactiveToo: true);
    private Toggle highFps => field ??= Control<Toggle>("FPS/HighFPS");
    private Toggle lowFps => field ??= Control<Toggle>("FPS/LowFPS");
    private Text languageText => field ??= Control<Text>("Language/Text");
    private Slider volumeSlider => field ??= Control<Slider>("Volume/Slider");
    private AudioSource AudioPress => field ??= Object.Need<AudioSource>("Audio_Press");

    /// <summary>Shows the stored settings.</summary>
    public void Init()
    {
        var stored = Manager.Settings;
        var usesButtons = stored.MobileDeviceInputType == GameSettingManager.OnScreenButtons;
        (p1.IsOn, p2.IsOn) = (!usesButtons, usesButtons);
        (highFps.IsOn, lowFps.IsOn) = (stored.FPSLevel == 0, stored.FPSLevel != 0);
        // Marked by hand, because at the first call no handler is attached yet that would recolour
        // a toggle when IsOn is set.
        Choices.ForEach(Mark);
        // IndexOf gives -1 for a language that the list lacks, such as English in the domestic
        // one; a step to the right then lands on 0.
        LanguageIndex = Array.IndexOf(languageOptionDatas, (GameSettingManager.Language)stored.Language);
        ShowLanguage();
        volumeSlider.Value = stored.Volume / 100f;
    }

    public void RefreshLanguageText()
    {
        // Wrapped before it is used as an index: a step left from 0 gives -1, and a step right
        // from the last of eight gives 8.
        LanguageIndex = languageOptionDatas.Wrap(LanguageIndex);
        Manager.Change(settings => settings.Language = (int)languageOptionDatas[LanguageIndex]);
        ShowLanguage();
    }

    // Without the thousandth, 29 percent would come back from the slider as 28.
    public void OnVolumeChange(float value) => Manager.Change(settings => settings.Volume = (int)(Mathx.Clamp01(value) * 100 + 0.001f));

    /// <summary>Quitting saves the game, and the process waits for that.</summary>
    public void ExitGame() => App.Quit();

    public void ShowPrivacyPolicyView() => PrivacyPolicyView?.Active = true;

    public void ShowEULAView() => EULA_View?.Active = true;

    public void ShowOperationView() => OperationView?.Object.Active = true;

    protected override void OnCreate()
    {
        // Comes before the handlers, so that showing the stored values cannot save settings or
        // play a sound.
        Init();
        Choices.ForEach(static choice => choice.Changed.Add(_ => Mark(choice)));
        highFps.Changed.Add(on => OnFrameRate(on, level: 0));
        lowFps.Changed.Add(on => OnFrameRate(on, level: 1));
        volumeSlider.Changed.Add(OnVolumeChange);
        // Only the slider is moved; its Changed handler stores the volume. A step from 0.9 towards
        // 1.1 is stored as 100, since OnVolumeChange clamps the value.
        Control<Button>("Volume/Left").Clicked.Add(() => volumeSlider.Value -= VolumeStep);
        Control<Button>("Volume/Right").Clicked.Add(() => volumeSlider.Value += VolumeStep);
        Control<Button>("Language/Left").Clicked.Add(() => StepLanguage(-1));
        Control<Button>("Language/Right").Clicked.Add(() => StepLanguage(1));
        p1.Changed.Add(on => OnControlScheme(on, GameSettingManager.DragGestures));
        p2.Changed.Add(on => OnControlScheme(on, GameSettingManager.OnScreenButtons));
        OperationView?.onBack += () => OperationView.Object.Active = false;
        DomesticSettings.Active = PlatformHelper.IsUsingOtherFunc();
        ForeignSettings.Active = !DomesticSettings.Active;
        // The page may still be hidden, so the search includes inactive texts; only those that
        // carry PolicyText are exchanged.
        if (PlatformHelper.IsUsingOtherFunc())
            PrivacyPolicyView?.AllBelow<UILocalizer>(inactiveToo: true).FindAll(static text => text.LocalizerID == PolicyText).ForEach(static text => text.Apply(PolicyWithAccountText));
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        // The inner assignment yields the value it sets, so exactly one of the two is switched on.
        // This is decided anew at each activation.
        ForKeys.Active = !(ForFingers.Active = VituralInputManager.IsPlayedByFinger);
    }

    protected override void OnOpening()
    {
        // By now the handlers are attached, and if Init turns a control scheme on, OnControlScheme
        // would play the press sound.
        AudioPress.Enabled = false;
        // The wording is chosen at each opening, by whether Main exists at that moment.
        Object.Need<UILocalizer>("Exit/Label").Apply(Main.Instance is null ? QuitText : SaveAndQuitText);
        Init();
    }

    protected override void OnOpened() => AudioPress.Enabled = true;

    private T Control<T>(string path)
        where T : class => Object.Need<T>($"{FunctionPath}/{path}");

    /// <summary>
    /// Goes by the stored language rather than by LanguageIndex, so it works even when that index
    /// is -1.
    /// </summary>
    private void ShowLanguage() => languageText.Content = Manager.GetLanguageShowing((GameSettingManager.Language)Manager.Settings.Language);

    private void StepLanguage(int by)
    {
        LanguageIndex += by;
        AudioPress.Play();
        RefreshLanguageText();
    }

    private static void OnFrameRate(bool on, int level)
    {
        // When one of the pair goes off as the other goes on, only the one going on may write;
        // otherwise the level left behind could overwrite the choice.
        if (on)
            Manager.Change(settings => settings.FPSLevel = level);
    }

    /// <summary>What is chosen stands on a bright plate.</summary>
    private static void Mark(Toggle choice)
    {
        choice.Object.Need<Text>("Label").Color = choice.IsOn ? chosenLabel : otherLabel;
        choice.Object.Need("Plate").Active = choice.IsOn;
    }

    private void OnControlScheme(bool on, int scheme)
    {
        // A scheme that is switched off reports here too; only the one switched on is stored and
        // heard.
        if (!on)
            return;
        Manager.Change(settings => settings.MobileDeviceInputType = scheme);
        AudioPress.Play();
    }
}
