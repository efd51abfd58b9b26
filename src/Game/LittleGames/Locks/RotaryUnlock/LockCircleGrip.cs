namespace Duskwharf;

/// <summary>On a ring, or a hole beside them. Whoever clicks a hole to which the pin can go wants it there, and not the ring turned.</summary>
public sealed class LockCircleGrip : Grip
{
    protected override void Click(LittleGameMouseOperView strip)
    {
        if (LittleGameViewEx.MousePlace is { } place && !Object.GetAbove<RotateUnlockGame>()!.LockCylinder.TryMoveTo(place) && Object.Get<LockCircle>() is not null)
            base.Click(strip);
    }
}
