namespace Duskwharf;

/// <summary>The panels of a shooting gallery: the trigger, and what comes after a defeat.</summary>
[Needs("FailureView/Background/Buttons/BtnRestart", "FailureView/Background/Buttons/BtnLeave", "FailureView/Audio_Choose", "FailureView/Audio_Press")]
public sealed class ShootRobotGameRestartView : Component
{
    public required SceneObject failView, operView;
    public required Button shootBtn;

    public event Action? onRestartButtonDown;

    public event Action? onLeaveButtonDown;

    private LittleGameVirtualButton RestartButton => field ??= Object.Need<LittleGameVirtualButton>("FailureView/Background/Buttons/BtnRestart");
    private LittleGameVirtualButton LeaveButton => field ??= Object.Need<LittleGameVirtualButton>("FailureView/Background/Buttons/BtnLeave");
    private AudioSource AudioChoose => field ??= Object.Need<AudioSource>("FailureView/Audio_Choose");
    private AudioSource AudioPress => field ??= Object.Need<AudioSource>("FailureView/Audio_Press");

    public void SetDeadActive(bool active) => failView.Active = active;

    public void SetOperViewActive(bool active) => operView.Active = active;

    public void SetShotBtn(Action? action)
    {
        shootBtn.Clicked.RemoveAll();
        if (action is not null)
            shootBtn.Clicked.Add(action);
    }

    protected override void OnStartup()
    {
        RestartButton.onClick += () => OnButtonDown(onRestartButtonDown);
        LeaveButton.onClick += () => OnButtonDown(onLeaveButtonDown);
        RestartButton.onFocus += OnButtonFocus;
        LeaveButton.onFocus += OnButtonFocus;
    }

    private void OnButtonFocus() => AudioChoose.Play();

    private void OnButtonDown(Action? answer)
    {
        AudioPress.Play();
        answer?.Invoke();
        SetDeadActive(false);
    }
}

/// <summary>Answers as it goes down, and not when it is let go: the button for whatever is a matter of timing.</summary>
public sealed class TriggerButton : Button
{
    public override void OnPointerDown(PointerInfo pointer)
    {
        base.OnPointerDown(pointer);
        base.OnPointerClick(pointer);
    }

    public override void OnPointerClick(PointerInfo pointer) { }

    // The key that confirms in menus may also be the one that pulls the trigger, and must not do so twice.
    public override void OnSubmit() { }
}
