namespace Engine2D;

public static class Pads
{
    /// <summary>The pads that are plugged in. Their buttons and sticks are read by name, through <see cref="Keys"/>.</summary>
    public static IReadOnlyList<Pad> All => Devices.Current.Pads;

    public static int Count => All.Count;

    /// <summary>The one that was pressed last; before that, the first. None while none is plugged in.</summary>
    public static Pad? InUse => Devices.Current.PadInUse ?? All.FirstOrDefault();

    public static Pad At(int index) => All[index];
}

/// <summary>What is printed on its buttons. All pads have them at the same places, but for the letters of Nintendo's.</summary>
public enum PadKind
{
    /// <summary>A, B, X and Y, with A below; also for a pad that nothing is known of.</summary>
    Letters,
    XboxOne,
    PlayStation3,
    PlayStation4,
    PlayStation5,

    /// <summary>A, B, X and Y, with B below. Each letter does the same as on other pads, wherever it is.</summary>
    Nintendo,
}

public sealed class Pad
{
    // A stick at rest is seldom quite at 0.
    private const float Pushes = 0.5f;

    /// <summary>What such pads call themselves where the system does not know their kind.</summary>
    private static readonly string[] PS4_Flag =
        ["Sony Interactive Entertainment Wireless Controller", "Sony Computer Entertainment Wireless Controller", "Wireless Controller"];

    private readonly float[] axes = new float[Enum.GetValues<PadAxis>().Length];
    private readonly bool[] held = new bool[KeyNames.PadButtons.Length];
    private readonly Action<float, float, float> rumble;

    internal Pad(string name, PadKind kind, Action<float, float, float> rumble) =>
        (Name, Kind, this.rumble) = (name, kind == PadKind.Letters && PS4_Flag.Contains(name) ? PadKind.PlayStation4 : kind, rumble);

    public string Name { get; }

    public PadKind Kind { get; }

    /// <summary>Cross, circle, square and triangle.</summary>
    public bool HasShapes => Kind is PadKind.PlayStation3 or PadKind.PlayStation4 or PadKind.PlayStation5;

    /// <summary>One of its buttons is down, or a stick is pushed.</summary>
    public bool IsPressed => Array.IndexOf(held, true) >= 0 || Array.Exists(axes, IsPush);

    /// <summary>Runs the two motors at strengths from 0 to 1. A pad without motors stays still.</summary>
    public void Vibrate(float left, float right, float seconds) => rumble(Mathx.Clamp01(left), Mathx.Clamp01(right), seconds);

    public void StopVibration() => rumble(0, 0, 0);

    internal float Read(PadAxis axis) => axis switch
    {
        PadAxis.DPadX => Pushed("DPadRight") - Pushed("DPadLeft"),
        PadAxis.DPadY => Pushed("DPadUp") - Pushed("DPadDown"),
        _ => axes[(int)axis],
    };

    internal void SetAxis(PadAxis axis, float value)
    {
        if (IsPush(value) && !IsPush(axes[(int)axis]))
            Devices.Current.PadInUse = this;
        axes[(int)axis] = value;
    }

    internal void SetButton(int number, bool down)
    {
        held[number] = down;
        if (down)
            Devices.Current.PadInUse = this;
        Devices.Current.PadButton(number).Set(Devices.Current.Pads.Exists(pad => pad.held[number]));
    }

    /// <summary>Or the player would walk on for ever.</summary>
    internal void LetGo()
    {
        for (var number = 0; number < held.Length; number++)
            SetButton(number, false);
        Array.Clear(axes);
        StopVibration();
    }

    internal void Unplug()
    {
        LetGo();
        Devices.Current.Pads.Remove(this);
        if (Devices.Current.PadInUse == this)
            Devices.Current.PadInUse = null;
    }

    private static bool IsPush(float pushed) => pushed is < -Pushes or > Pushes;

    // As the game sees it, which may be later than it was pressed.
    private static float Pushed(string button) => Devices.Current.PadButton(KeyNames.PadButton(button)).Held ? 1 : 0;
}
