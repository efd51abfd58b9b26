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

    private readonly PointerPress press;

    public HotKey() => press = new(() => IsHeld);

    private bool IsHeld => Key != "" ? Keys.Held(Key) : Keyboard is { } key && Pad is { } pad && InputBase.GetKey(key, pad, Positive);

    private bool IsDown => Key != "" ? Keys.Down(Key) : Keyboard is { } key && Pad is { } pad && InputBase.GetKeyDown(key, pad, Positive);

    protected override void OnFrame()
    {
        press.Follow();
        if (pressing.Value is { press.IsOn: true } || !IsDown || Selection.IsTyping || !InputControl.HasKeys(Object) || !VirtualPointer.Reaches(Object))
            return;
        pressing.Value = this;
        press.Begin(Object);
    }

    protected override void OnDeactivate() => press.End();
}
