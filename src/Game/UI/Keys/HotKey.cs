namespace Duskwharf;

/// <summary>
/// Presses the mouse on its object for as long as a key is held, while nothing lies over it. So whatever is on the
/// screen can have a key, also what must be held.
/// </summary>
public sealed class HotKey : Component
{
    /// <summary>A name from data/Input; or else the two bound actions.</summary>
    public string Key = "";

    public ActionType? Keyboard, Pad;

    /// <summary>The side to which an axis of the pad must be pushed: right and up, or left and down.</summary>
    public bool Positive = true;

    private static readonly PerWorld<HotKey?> pressing = new();

    private bool isPressing;

    private bool IsHeld => Key != "" ? Keys.Held(Key) : Keyboard is { } key && Pad is { } pad && InputBase.GetKey(key, pad, Positive);

    private bool IsDown => Key != "" ? Keys.Down(Key) : Keyboard is { } key && Pad is { } pad && InputBase.GetKeyDown(key, pad, Positive);

    protected override void OnFrame()
    {
        if (isPressing && !IsHeld)
            LetGo();
        else if (!isPressing && pressing.Value is not { isPressing: true } && IsDown && !Selection.IsTyping && InputControl.HasKeys(Object) && VirtualPointer.Reaches(Object))
            Press();
    }

    protected override void OnDeactivate()
    {
        if (isPressing)
            LetGo();
    }

    private void Press()
    {
        isPressing = true;
        pressing.Value = this;
        VirtualPointer.MoveTo(Object);
        VirtualPointer.Hold(true);
    }

    private void LetGo()
    {
        isPressing = false;
        pressing.Value = null;
        VirtualPointer.Hold(false);
    }
}
