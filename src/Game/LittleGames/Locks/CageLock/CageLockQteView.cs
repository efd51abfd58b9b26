namespace Duskwharf;

/// <summary>Says what to hold, and how long still. It gives way to dialogues and films, and comes back after them.</summary>
public sealed class CageLockQteView : GameComponent
{
    public required SceneObject ViewObject;

    /// <summary>Each has the states "P1", at rest, and "P2", being pressed.</summary>
    public required Animator PCTipsAnimator, PS4TipsAnimator, XboxTipsAnimator;

    /// <summary>Has the states "Right" and "Wrong".</summary>
    public required Animator ProgressBarAnimator;

    public required CageLockProgressBar QTEProgressGraphic;

    private bool isNeeded;

    private DevicePrompt prompt => field ??= new(PCTipsAnimator, PS4TipsAnimator, XboxTipsAnimator, ProgressBarAnimator);

    public void OnQTEStart()
    {
        isNeeded = true;
        ShowIfFree();
    }

    public void OnQTEEnd()
    {
        isNeeded = false;
        ShowIfFree();
    }

    public void SetIsClicking(bool clicking)
    {
        QTEProgressGraphic.IsIncrease = clicking;
        prompt.Show(clicking, InputBase.LastInputDeviceType);
    }

    protected override void OnListen() => Listen(GameEvent.Player.QTETimeChanged, ShowIfFree);

    private void ShowIfFree() => ViewObject.Active = isNeeded && Global.Init is not { _QTEShowTime: < 0 };
}

/// <summary>A bar that fills while it is told to, and else drains twenty times as fast.</summary>
public sealed class CageLockProgressBar : Component
{
    public required Image Progress;
    public bool IsIncrease;

    /// <summary>Until it is full.</summary>
    public float FillSeconds = 5.8f;

    private const float Drain = 20;

    protected override void OnFrame() =>
        Progress.Fill = Math.Clamp(Progress.Fill + (IsIncrease ? 1 : -Drain) * Clock.Step / FillSeconds, 0, 1);
}

/// <summary>The plate that is held. The lock reads the pointer by itself, so keys must be told that there is something to stop at.</summary>
public sealed class ScanPlate : Component, IPointerSpot
{
    public bool IsOffered => Object.GetAbove<CageLockGame>() is { IsInSecondStage: false };
}
