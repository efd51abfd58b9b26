namespace Duskwharf;

/// <summary>What a button of the strip stands for.</summary>
public enum MouseOperKeyMap
{
    Q,
    E,
    AxisLeft,
    AxisRight,
    AxisUp,
    AxisDown,
    Reset,
    Quit,
    Help,
}

/// <summary>
/// The strip of on-screen keys below a puzzle. Mouse and fingers press them; for real keys the puzzle clicks them from code,
/// so that they flash and do the same.
/// </summary>
public sealed class LittleGameMouseOperView : Component
{
    public required SceneObject PartAlwaysShow;

    /// <summary>Only for desktops and phones.</summary>
    public SceneObject? PartTargetPlatform;

    private const float DarkAlpha = 0.4f, DimsPerSecond = 4;

    private readonly List<LittleGameMouseOperButton> OperButtonList = [];
    private bool isLose;

    /// <summary>Set by puzzles while a view lies over them.</summary>
    [NotData]
    public bool IsInvalid { get; set; }

    [NotData]
    public bool IsLoseControl
    {
        get => isLose || !InputControl.IsOnTop(Object);
        set => isLose = value;
    }

    /// <summary>Makes the strip of a puzzle ready, if it has one, and gives its keys something to do.</summary>
    public static void Bind(SceneObject puzzle, params ReadOnlySpan<(MouseOperKeyMap Key, Action Action)> keys)
    {
        if (puzzle.GetBelow<LittleGameMouseOperView>() is not { } strip)
            return;
        strip.Initialize();
        foreach (var (key, action) in keys)
            strip.SetButtonOnClickAction(key, action);
    }

    /// <summary>Its owner calls it once.</summary>
    public void Initialize()
    {
        OperButtonList.Clear();
        Take(PartAlwaysShow);
        if (Device.Platform is DevicePlatform.Windows or DevicePlatform.Android or DevicePlatform.IPhone)
            Take(PartTargetPlatform);
        else
            PartTargetPlatform?.Active = false;
    }

    public void SetButtonOnClickAction(MouseOperKeyMap keyMap, Action action) => GetButtonByKeyMap(keyMap)?.OnClickAction = action;

    /// <summary>As if it had been pressed.</summary>
    public void OnButtonClicked(MouseOperKeyMap keyMap) => GetButtonByKeyMap(keyMap)?.OnClicked();

    public LittleGameMouseOperButton? GetButtonByKeyMap(MouseOperKeyMap keyMap) => OperButtonList.Find(button => button.BtnKeyMap == keyMap);

    // While its puzzle refuses presses, it does not look as if it took them.
    protected override void OnFrame()
    {
        var alpha = LittleGameViewEx.Instance is { Patience.IsWatching: true } ? DarkAlpha : 1;
        if (Object.Get<CanvasGroup>() is { } group && group.Alpha != alpha)
            group.Alpha = Mathx.MoveTowards(group.Alpha, alpha, Clock.RealStep * DimsPerSecond);
    }

    private void Take(SceneObject? part)
    {
        foreach (var button in part?.AllBelow<LittleGameMouseOperButton>() ?? [])
        {
            button.Initialize(this);
            OperButtonList.Add(button);
        }
    }
}

/// <summary>An image on a canvas, or a sprite with a shape in the scene.</summary>
public sealed class LittleGameMouseOperButton : FlashingButton, IPointerDown, IPointerUp
{
    public AudioSource? AudioChoose;
    public Status InitialStatus;
    public MouseOperKeyMap BtnKeyMap;

    private LittleGameMouseOperView? HostOperView;

    public Action? OnClickAction { get; set; }

    [NotData]
    public override Status ButtonStatus
    {
        set
        {
            if (value == Status.Focus && ButtonStatus == Status.Normal)
                AudioChoose?.Play();
            base.ButtonStatus = value;
        }
    }

    private bool CanBeUsed => HostOperView is { IsLoseControl: false };

    public void Initialize(LittleGameMouseOperView hostView) => (HostOperView, ButtonStatus) = (hostView, InitialStatus);

    public void OnPointerDown(PointerInfo pointer)
    {
        if (CanBeUsed)
            ButtonStatus = Status.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (!CanBeUsed || ButtonStatus != Status.Pressed)
            return;
        ButtonStatus = Status.Normal;
        Act();
    }

    public void SetNormalSprite() => Show(NormalSprite);

    public void SetFocusSprite() => Show(FocusSprite);

    public void SetPressedSprite() => Show(PressedSprite);

    /// <summary>A click from code. Ignored while the button is pressed.</summary>
    public void OnClicked()
    {
        if (ButtonStatus == Status.Pressed || LittleGameExitView.Instance is not null)
            return;
        if (Object.ActiveInScene)
            Flash();
        Act();
    }

    // There may be nothing to see of a start over.
    private void Act()
    {
        if (BtnKeyMap == MouseOperKeyMap.Reset)
            PuzzleSounds.Press();
        OnClickAction?.Invoke();
    }

    protected override void Show(Sprite? sprite)
    {
        if (Object.Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = sprite;
        else
            Object.Get<Image>()?.Sprite = sprite;
    }
}
