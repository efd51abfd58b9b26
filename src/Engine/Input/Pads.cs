namespace Engine2D;

public static class Pads
{
    /// <summary>The pads that are plugged in. Their buttons and sticks are read by name, through <see cref="Keys"/>.</summary>
    public static IReadOnlyList<Pad> All => Devices.Current.Pads;

    public static int Count => All.Count;

    public static Pad At(int index) => All[index];
}

public enum PadKind
{
    /// <summary>A, B, X and Y, with A below; also for a pad that nothing is known of.</summary>
    Letters,

    /// <summary>Cross, circle, square and triangle.</summary>
    Shapes,
}

public sealed class Pad
{
    // A stick at rest is seldom quite at 0.
    private const float Pushes = 0.5f;

    private readonly float[] axes = new float[Enum.GetValues<PadAxis>().Length];
    private readonly bool[] held = new bool[KeyNames.PadButtons.Length];
    private readonly Action<float, float, float> rumble;

    internal Pad(string name, PadKind kind, Action<float, float, float> rumble) => (Name, Kind, this.rumble) = (name, kind, rumble);

    public string Name { get; }

    /// <summary>Which symbols are printed on its buttons.</summary>
    public PadKind Kind { get; }

    /// <summary>One of its buttons is down, or a stick is pushed.</summary>
    public bool IsPressed => Array.IndexOf(held, true) >= 0 || Array.Exists(axes, static pushed => pushed is < -Pushes or > Pushes);

    /// <summary>Runs the two motors at strengths from 0 to 1. A pad without motors stays still.</summary>
    public void Vibrate(float left, float right, float seconds) => rumble(Mathx.Clamp01(left), Mathx.Clamp01(right), seconds);

    public void StopVibration() => rumble(0, 0, 0);

    internal float Read(PadAxis axis) => axis switch
    {
        PadAxis.DPadX => Pushed("DPadRight") - Pushed("DPadLeft"),
        PadAxis.DPadY => Pushed("DPadUp") - Pushed("DPadDown"),
        _ => axes[(int)axis],
    };

    internal void SetAxis(PadAxis axis, float value) => axes[(int)axis] = value;

    internal void SetButton(int number, bool down)
    {
        held[number] = down;
        Devices.Current.PadButton(number).Set(Devices.Current.Pads.Exists(pad => pad.held[number]));
    }

    /// <summary>Lets go of everything first, or the player would walk on for ever.</summary>
    internal void Unplug()
    {
        for (var number = 0; number < held.Length; number++)
            SetButton(number, false);
        Devices.Current.Pads.Remove(this);
    }

    // As the game sees it, which may be later than it was pressed.
    private static float Pushed(string button) => Devices.Current.PadButton(KeyNames.PadButton(button)).Held ? 1 : 0;
}
