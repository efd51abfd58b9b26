namespace Duskwharf;

/// <summary>On a ring, or a hole beside them. Whoever clicks a hole to which the pin can go wants it there, and not the ring turned.</summary>
public sealed class LockCircleGrip : Grip
{
    protected override void Click(LittleGameMouseOperView strip)
    {
        if (LittleGameViewEx.MousePlace is not { } place || Object.GetAbove<RotateUnlockGame>()!.LockCylinder.TryMoveTo(place))
            return;
        if (Object.Get<LockCircle>() is null)
            PuzzleSounds.Wrong();
        else
            base.Click(strip);
    }
}
