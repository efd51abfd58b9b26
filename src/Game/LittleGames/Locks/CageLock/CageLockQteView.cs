namespace Duskwharf;

/// <summary>Says what to hold, and how long still. It gives way to dialogues and films.</summary>
public sealed class CageLockQteView : GameComponent
{
    public required SceneObject ViewObject;

    /// <summary>Each has the states "P1", at rest, and "P2", being pressed.</summary>
    public required Animator PCTipsAnimator, PS4TipsAnimator, XboxTipsAnimator;

    /// <summary>Has the states "Right" and "Wrong".</summary>
    public required Animator ProgressBarAnimator;

    public required Image QTEProgressGraphic;

    private DevicePrompt prompt => field ??= new(PCTipsAnimator, PS4TipsAnimator, XboxTipsAnimator, ProgressBarAnimator);

    public void SetIsClicking(bool clicking) => prompt.Show(clicking, InputBase.LastInputDeviceType);

    protected override void OnListen() => Listen(GameEvent.Player.QTETimeChanged, () => ViewObject.Active &= Global.Init is not { _QTEShowTime: < 0 });
}

/// <summary>The plate that is held. The lock reads the pointer by itself, so keys must be told that there is something to stop at.</summary>
public sealed class ScanPlate : Component, IPointerSpot
{
    public bool IsOffered => Object.GetAbove<CageLockGame>() is { IsInSecondStage: false };
}
