namespace Engine2D;

public enum TouchPhase
{
    Began,
    Moved,
    Still,
    Ended,
    Cancelled,
}

/// <param name="Id">The lowest number that was free when the finger came down.</param>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}

public static class Touches
{
    /// <summary>The fingers of this frame, the oldest first.</summary>
    public static ReadOnlySpan<Touch> All => Devices.Current.Fingers.All;

    public static int Count => All.Length;

    /// <summary>A finger was used last, and not a mouse, a key or a pad.</summary>
    public static bool AreInUse => Devices.Current.FingerIsInUse;

    public static Touch At(int index) => All[index];
}
