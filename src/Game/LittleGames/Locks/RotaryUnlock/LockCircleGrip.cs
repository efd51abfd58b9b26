namespace Duskwharf;

/// <summary>On a ring. Whoever clicks the hole to which the pin can go wants it there, and not the ring turned.</summary>
public sealed class LockCircleGrip : Grip
{
    protected override void Click(LittleGameMouseOperView strip)
    {
        if (LittleGameViewEx.MousePlace is not { } place || !Object.Need<LockCircle>().LockCylinder.TryMoveTo(place))
            base.Click(strip);
    }
}
