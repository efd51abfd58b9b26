namespace Duskwharf;

/// <summary>
/// Two rings with tracks, and a pin that must get out along them. A quarter turn of a ring brings other tracks into line, and
/// takes the pin along if it rests there.
/// </summary>
public sealed class RotateUnlockGame : BaseLittleGame
{
    public AudioSource? RotateAudioSource, AudioOpen;
    public required LockCircle OuterCircle, InnerCircle;
    public required LockCylinder LockCylinder;

    public void OnUnlocked()
    {
        AudioOpen?.Play();
        Solve();
    }

    protected override void GameInitialize()
    {
        Object.AllBelow<RotateLockLine>().ForEach(line => line.Initialize());
        OuterCircle.GameController = InnerCircle.GameController = LockCylinder.GameController = this;
        Bind(MouseOperKeyMap.Q, OuterCircle.InvokeRotate);
        Bind(MouseOperKeyMap.E, InnerCircle.InvokeRotate);
        Bind(MouseOperKeyMap.AxisLeft, LockCylinder.TryLeftMove);
        Bind(MouseOperKeyMap.AxisRight, LockCylinder.TryRightMove);
        Bind(MouseOperKeyMap.AxisUp, LockCylinder.TryUpMove);
        Bind(MouseOperKeyMap.AxisDown, LockCylinder.TryDownMove);
    }

    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    private void Bind(MouseOperKeyMap key, Action action) => _MouseOperView?.SetButtonOnClickAction(key, action);
}
