namespace Duskwharf;

/// <summary>Two pages that show the controls of a pad and of the keyboard.</summary>
[Needs("GamePad", "Keyboard", "Left", "Right", "GamePad_Button", "Keyboard_Button")]
public sealed class UISettingOperation : Component
{
    private readonly Slot InputTask = new();

    public event Action? onBack;

    private SceneObject GamePadGO => Object.Need("GamePad");
    private SceneObject KeyboardGO => Object.Need("Keyboard");
    private LittleGameVirtualButton GamePadButton => Object.Need<LittleGameVirtualButton>("GamePad_Button");
    private LittleGameVirtualButton KeyboardButton => Object.Need<LittleGameVirtualButton>("Keyboard_Button");

    private SceneObject? CurOperation
    {
        get;
        set
        {
            field?.Active = false;
            field = value;
            value?.Active = true;
        }
    }

    public void OnGamePadButtonClick() => Turn(GamePadGO);

    public void OnKeyboardButtonClick() => Turn(KeyboardGO);

    /// <summary>With two pages, either way leads to the other.</summary>
    public void OnLeftButtonDown() => Turn(CurOperation == GamePadGO ? KeyboardGO : GamePadGO);

    public void OnRightButtonDown() => OnLeftButtonDown();

    public void GoBack() => onBack?.Invoke();

    protected override void OnActivate()
    {
        InputControl.TakeKeys<UIInput>(this);
        InputTask.Routine = Routines.Run(ReadKeys(), this);
    }

    protected override void OnStartup()
    {
        // The device in use comes first.
        Show(InputBase.DeviceInUse == InputBase.InputDeviceType.Computer ? KeyboardGO : GamePadGO);
        Object.Need<LittleGameVirtualButton>("Left").onClick += OnLeftButtonDown;
        Object.Need<LittleGameVirtualButton>("Right").onClick += OnRightButtonDown;
        GamePadButton.onClick += OnGamePadButtonClick;
        KeyboardButton.onClick += OnKeyboardButtonClick;
    }

    protected override void OnDeactivate() => InputTask.Stop();

    private void Turn(SceneObject page)
    {
        Show(page);
        Object.Need<AudioSource>("../Audio_Press").Play();
    }

    private void Show(SceneObject page)
    {
        CurOperation = page;
        (GamePadButton.interactable, KeyboardButton.interactable) = (page != GamePadGO, page != KeyboardGO);
    }

    private IEnumerator ReadKeys()
    {
        while (true)
        {
            var goesBack = InputControl.GetBKeyDownInUIStartScene();
            var step = InputControl.ReadStepInUIStartScene();
            var turn = (step == Vector2.Zero ? InputControl.GetLBAxisDownInUI() : step).X;
            InputControl.GetLBAxisUpInUI();
            if (!goesBack && Math.Abs(turn) > Menus.Push)
                OnLeftButtonDown();
            yield return null;
            if (goesBack)
                GoBack();
        }
    }
}
