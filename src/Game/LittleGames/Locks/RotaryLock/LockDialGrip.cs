namespace Duskwharf;

/// <summary>The dial under a hand. Any of its numbers can be clicked, and its knob.</summary>
public sealed class LockDialGrip : Grip
{
    public required RotatePasswordLockGame Lock;

    protected override void Click(LittleGameMouseOperView strip)
    {
        // Whoever clicks twice on a number wants to enter it once.
        if (Lock.LockPlate.NumberAt(Pressed) is not { } number)
            Lock.TurnOn();
        else if (!Pointers.PressIsSecond)
            Lock.TurnTo(number);
    }
}
