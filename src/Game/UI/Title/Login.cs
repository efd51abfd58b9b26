/*
 * Takes the game from loading to its title menu. OnCreate subscribes to the login messages, starts
 * the account and runs LoadEverything, which reads the save file while the configuration tables
 * load. OnLoadConfigOver then shows the panel for broken tables or leads, by way of the save tips
 * and perhaps the language list, to OnLanguageSelected. That applies the settings and runs
 * ShowTitle, which meets the server, waits briefly, tells of trouble with the save and ends by
 * showing the buttons.
 */
namespace Duskwharf;

/// <summary>The title: it starts the whole game, then shows the menu. Accounts and the menu have files of their own.</summary>
[Needs("AudioRoot/Music", "AudioRoot/Sound", "Title/LoginButtons/Audio_Choose", "Title/LoginButtons/Audio_Press", In = "scenes/Start.xml")]
[Needs(In = "templates/StartSceneUI/Notice_Tips.xml")]
[Needs(In = "templates/StartSceneUI/Message_Tips.xml")]
public sealed partial class Login : GameComponent
{
    private const float SecondsWithoutMenu = 3;

    private static readonly Latest<Login> instance = new();

    /// <summary>What appears when the language is known.</summary>
    public required SceneObject LoginView;

    public required AutoSaveArchiveTipsView SaveArchiveTipsView;
    public required LanguageSelectUI LuanguageSelectUI;

    /// <summary>Says that the tables cannot be read, and so holds its text itself.</summary>
    public required SceneObject BrokenContentPanel;

    public SceneObject? LoginFirstTip;

    /// <summary>
    /// Holds the running ShowTitle, so that OnDeactivate can stop it before it brings up the
    /// buttons.
    /// </summary>
    private readonly Slot GameStartInputListen = new();
    private Action? stopListening;

    /// <summary>Set once the save file has been read.</summary>
    public static Login? Instance => instance.Value;

    private static Settings Settings => GameSettingManager.Instance.Settings;

    /// <summary>Applies the settings and goes on to the menu.</summary>
    public void OnLanguageSelected()
    {
        GameSettingManager.Instance.DoSetting();
        GameStartInputListen.Routine = Routines.Run(ShowTitle(), this);
    }

    public void ShowLoginFirstTip() => LoginFirstTip?.Active = true;

    public void HideLoginFirstTip() => LoginFirstTip?.Active = false;

    protected override void OnCreate()
    {
        // The three results are added into one delegate, so a single call in OnTeardown runs them
        // all.
        stopListening = Messenger.Lend(Messenger.OnLoginSuccess, OnLoginSuccess)
            + Messenger.Lend(Messenger.OnLoginFail, OnLoginFail)
            + Messenger.Lend(Messenger.ShowLoginButtons, ActiveLoginButtons);
        StartAccount();
        Routines.Run(LoadEverything(), this);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        GameStartInputListen.Stop();
        AudioManager.Instance?.StopMusic();
    }

    protected override void OnTeardown()
    {
        stopListening?.Invoke();
    }

    private IEnumerator LoadEverything()
    {
        NoticeButton_?.onClick += OpenNoticeView;
        SwitchButton?.Clicked.Add(SwitchUser);

        // Beside the save file, which takes its time.
        bool? areTablesThere = DataConfigContainer.ConfigData is null ? null : true;
        // Null means still loading. The callback turns it into true or false, which ends the last
        // wait below; tables loaded earlier start as true and skip both.
        if (areTablesThere is null)
            DataConfigContainer.LoadAllConfig(success => areTablesThere = success);
        var saves = ArchiveManager.Instance;
        saves.InitArchiveSystem(true);
        while (saves.IsBusy())
            yield return null;
        saves.LoadArchive();
        while (saves.IsBusy())
            yield return null;

        // Set only now, with the save read: ShownAfterAchievement waits for this instance before
        // it asks whether its achievement is earned.
        instance.Value = this;
        InputControl.TakeKeys<UIInput>(this);
        while (areTablesThere is null)
            yield return null;
        OnLoadConfigOver(areTablesThere.Value);
    }

    private void OnLoadConfigOver(bool success)
    {
        if (!success)
        {
            BrokenContentPanel.Active = true;
        }
        else if (GlobalGameDataManager.Instance.IsAlreadyInit)
        {
            ConfigLoadedHandle();
        }
        else
        {
            if (Settings.Language == GameSettingManager.NoLanguageYet)
                LocalizationManager.Instance.OnConfigLoaded();
            else
                GameSettingManager.Instance.DoSetting();
            // The language step is left for the tips view to call; a game that is already
            // initialised goes to it directly.
            SaveArchiveTipsView.Open(ConfigLoadedHandle);
        }
    }

    private void ConfigLoadedHandle()
    {
        // Comes before the check below, so the language list is not shown when IsDomestic holds.
        if (IsDomestic)
            Settings.Language = (int)GameSettingManager.Language.ChineseSimplified;
        if (Settings.Language == GameSettingManager.NoLanguageYet)
            LuanguageSelectUI.Show();
        else
            OnLanguageSelected();
    }

    private IEnumerator ShowTitle()
    {
        LoginView.Active = true;
        yield return MeetServer();
        var menuComes = Clock.Now + SecondsWithoutMenu;
        // If the clock read 10 once the server was met, this ends at 13, or at 11.2 if a key goes
        // down then.
        yield return Wait.Until(() => Clock.Now >= menuComes || InputControl.AnyKeyDown());
        AudioListenerDestroyer.Instance?.Init();
        yield return null;
        while (LoginPanel_ is { Object.ActiveInScene: true })
            yield return null;
        yield return TellOfLoadTrouble();
        yield return ShowLoginButtons();
    }

    private IEnumerator TellOfLoadTrouble()
    {
        var saves = ArchiveManager.Instance;
        // The view is made only when there is trouble. Without a view, the trouble is not noted as
        // told.
        if (saves.Trouble == SaveTrouble.None || SubView<NoticeView>("Message_Tips") is not { } message)
            yield break;
        message.Say(SaveNotice.Explain(saves.Trouble));
        saves.NoteTold();
        while (message.Object.Active)
            yield return null;
    }

    /// <summary>A view of templates/StartSceneUI, made at its first use.</summary>
    private T? SubView<T>(string name)
        where T : class => (Object.Find(name) ?? Utility.MakeView("StartSceneUI/" + name, Object))?.Get<T>();
}
