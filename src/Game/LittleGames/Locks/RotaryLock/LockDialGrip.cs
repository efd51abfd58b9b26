namespace Duskwharf;

/// <summary>The dial under a hand. Any of its numbers can be clicked, and its knob.</summary>
public sealed class LockDialGrip : Grip
{
    public required RotatePasswordLockGame Lock;

    protected override void Click(LittleGameMouseOperView strip)
    {
        if (Lock.LockPlate.NumberAt(Pressed) is { } number)
            Lock.TurnTo(number);
        else
            Lock.TurnOn();
    }
}
