namespace Duskwharf;

/// <summary>The dial under a hand. Any of its numbers can be clicked.</summary>
public sealed class LockDialGrip : Grip
{
    public required RotatePasswordLockGame Lock;

    protected override void Click(LittleGameMouseOperView strip) => Lock.TurnTo(Lock.LockPlate.NumberAt(Pressed));
}
