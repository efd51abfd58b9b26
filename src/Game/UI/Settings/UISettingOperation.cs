/*
 * Switches between a keyboard, a pad and a mouse page, of which one is active at a time. Show does
 * the switching and keeps the page's index in shown; Turn adds the press sound and is what buttons
 * and keys go through. ReadKeys polls the input from OnActivate until OnDeactivate stops it.
 * Leaving is only announced through onBack, so a listener has to do the closing.
 */
namespace Duskwharf;

/// <summary>A page each about the keyboard, a pad and the mouse.</summary>
[Needs(Keyboard, GamePad, MousePage, $"{Keyboard}_Button", $"{GamePad}_Button", $"{MousePage}_Button", "Left", "Right")]
public sealed class UISettingOperation : Component
{
    private const string Keyboard = "Keyboard", GamePad = "GamePad", MousePage = "Mouse";

    private static readonly string[] pages = [Keyboard, GamePad, MousePage];

    private readonly Slot InputTask = new();
    private int shown;

    public event Action? onBack;

    public void OnGamePadButtonClick() => Turn(GamePad);

    public void OnKeyboardButtonClick() => Turn(Keyboard);

    /// <summary>
    /// From the first page Wrap is given -1, and from the last 3 on the way right, so it must bring
    /// both back into 0 to 2.
    /// </summary>
    public void OnLeftButtonDown() => Turn(pages[pages.Wrap(shown - 1)]);

    public void OnRightButtonDown() => Turn(pages[pages.Wrap(shown + 1)]);

    public void GoBack() => onBack?.Invoke();

    protected override void OnActivate()
    {
        InputControl.TakeKeys<UIInput>(this);
        InputTask.Routine = Routines.Run(ReadKeys(), this);
    }

    protected override void OnStartup()
    {
        // The device in use comes first.
        Show(InputBase.DeviceInUse != InputBase.InputDeviceType.Computer ? GamePad : Mouse.IsInHand ? MousePage : Keyboard);
        Object.Need<LittleGameVirtualButton>("Left").onClick += OnLeftButtonDown;
        Object.Need<LittleGameVirtualButton>("Right").onClick += OnRightButtonDown;
        foreach (var page in pages)
            ButtonOf(page).onClick += () => Turn(page);
    }

    protected override void OnDeactivate() => InputTask.Stop();

    private LittleGameVirtualButton ButtonOf(string page) => Object.Need<LittleGameVirtualButton>($"{page}_Button");

    private void Turn(string page)
    {
        Show(page);
        Object.Need<AudioSource>("../Audio_Press").Play();
    }

    private void Show(string chosen)
    {
        shown = Array.IndexOf(pages, chosen);
        foreach (var page in pages)
            ButtonOf(page).interactable = !(Object.Need(page).Active = page == chosen);
    }

    private IEnumerator ReadKeys()
    {
        while (true)
        {
            // Read now, but acted on only after the yield, one frame later. A back press also
            // keeps the page from turning in the frame in which it is read.
            var goesBack = InputControl.GetBKeyDownInUIStartScene();
            var step = InputControl.ReadStepInUIStartScene();
            // The second source counts only when the step is zero. A purely vertical step, such as
            // (0, 1), gives a turn of 0 and leaves the page as it is.
            var turn = (step == Vector2.Zero ? InputControl.GetLBAxisDownInUI() : step).X;
            InputControl.GetLBAxisUpInUI();
            if (!goesBack && turn < -Menus.Push)
                OnLeftButtonDown();
            else if (!goesBack && turn > Menus.Push)
                OnRightButtonDown();
            yield return null;
            if (goesBack)
                GoBack();
        }
    }
}
