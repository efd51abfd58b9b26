using System.Text;

namespace Engine2D;

/// <summary>The state of all input devices. The window and the scripts of tests write to the same places.</summary>
public sealed class Devices
{
    private const float Shake = 40;

    private static readonly PerWorld<Devices> current = new(() => new());

    private readonly List<Switch> switches = [], buttons;
    private readonly Dictionary<string, Switch[]> switchesByName = [];
    private readonly Dictionary<int, Switch> keysByCode = [];
    private readonly Switch[] padButtons;
    private readonly StringBuilder typing = new();
    private Vector2 nextMousePosition;
    private Vector2? mouseBesideFinger;
    private Vector2 nextWheel;
    private float turned;
    private bool hasLetGo, isPadPushed;
    private bool mouseAsTouch = Device.IsPhone;

    private Devices()
    {
        foreach (var (name, code) in KeyNames.Keyboard)
            keysByCode[code] = NewSwitch(name);
        padButtons = [.. KeyNames.PadButtons.Select((_, i) => NewSwitch($"joystickbutton{i}"))];
        MouseButtons = [.. Enumerable.Range(0, KeyNames.MouseButtons).Select(i => NewSwitch($"mouse{i}"))];
        buttons = [.. switches];
    }

    /// <summary>Shows the held left button as a touch as well, for code that knows only fingers. On by itself for a phone.</summary>
    public static bool MouseAsTouch
    {
        get => Current.mouseAsTouch;
        set => Current.mouseAsTouch = value;
    }

    internal static Devices Current => current.Value;

    internal Switch[] MouseButtons { get; }
    internal Fingers Fingers { get; } = new();
    internal Presses Presses { get; } = new();
    internal List<Pad> Pads { get; } = [];

    /// <inheritdoc cref="Pads.InUse"/>
    internal Pad? PadInUse
    {
        get;
        set => (field, isPadPushed) = (value, value is not null);
    }

    /// <summary>What is printed on the keys that write something, by their names. Another layout is another object.</summary>
    internal IReadOnlyDictionary<string, string> Layout { get; set; } = KeyNames.American;

    /// <summary>Where the mouse or the first finger is.</summary>
    internal Vector2 PointerPosition { get; private set; }

    /// <summary>False until the mouse has been used, while it is outside the window, and after a finger has been lifted.</summary>
    internal bool MouseIsThere
    {
        get => field || Presses.Pointer is not null || HeldAt is not null;
        private set;
    }

    /// <inheritdoc cref="VirtualPointer.HoldOn"/>
    internal Vector2? HeldAt { get; set; }

    /// <inheritdoc cref="Pointers.IsKey"/>
    internal bool IsHeldByKey { get; private set; }

    /// <summary>The pointer is moved by the game, and not by a hand.</summary>
    internal bool IsSteered { get; private set; }

    internal bool MouseIsInHand { get; private set; }

    /// <summary>Something has kept the player from ending what she held, so it ends without a click.</summary>
    internal bool IsPressLost { get; private set; }

    /// <inheritdoc cref="Cursor.Visible"/>
    internal bool WantsArrow { get; set; } = true;

    /// <summary>Keys are used, and not the mouse.</summary>
    internal bool MouseRests => !MouseIsInHand && !IsSteered && Wheel == 0 && SidewaysWheel == 0 && !Array.Exists(MouseButtons, static one => one.Down);

    internal bool FingerIsInUse { get; private set; }

    internal Vector2 PointerDelta { get; private set; }
    internal float Wheel { get; private set; }
    internal float SidewaysWheel { get; private set; }

    /// <inheritdoc cref="Mouse.WheelSteps"/>
    internal int WheelSteps { get; private set; }
    internal string Typed { get; private set; } = "";

    /// <summary>What an input method is still putting together: it is shown, but it is not typed yet.</summary>
    internal string Composed { get; set; } = "";
    internal bool AnyDown => switches.Exists(static one => one.Down);
    internal double DownAt { get; private set; } = double.MinValue;

    internal static void BeginFrame() => Current.Latch();

    internal static void EndPhysicsStep() => Current.switches.ForEach(static one => one.EndPhysicsStep());

    internal Switch[]? Find(string name) => switchesByName.GetValueOrDefault(KeyNames.Normalise(name));

    internal Switch PadButton(int number) => padButtons[number];

    internal void SetKey(int code, bool down) => keysByCode.GetValueOrDefault(code)?.Set(down);

    internal void MoveMouse(Vector2 position)
    {
        // A hand that moves it has left the screen, even if nobody has said so. A finger that shakes the table moves it less.
        if (Fingers.First is null)
            mouseBesideFinger = null;
        else if (Vector2.Distance(mouseBesideFinger ??= position, position) < Shake)
            return;
        else
            Fingers.Cancel();
        (nextMousePosition, MouseIsThere, IsSteered, MouseIsInHand, FingerIsInUse) = (position, true, false, true, false);
    }

    internal void Steer(Vector2 position) => (nextMousePosition, MouseIsThere, IsSteered) = (position, true, true);

    internal void LoseMouse() => MouseIsThere = false;

    internal void Scroll(float notches, float sideways = 0) => nextWheel += new Vector2(sideways, notches);

    internal void Type(string text) => typing.Append(text);

    /// <summary>Nobody will report any more how what is held now ends: the window has lost the focus, or a device has gone.</summary>
    internal void LetGo()
    {
        switches.ForEach(static one => one.Set(false));
        Pads.ForEach(static pad => pad.LetGo());
        Fingers.Cancel();
        (Composed, hasLetGo) = ("", true);
    }

    private Switch NewSwitch(string name)
    {
        var made = new Switch();
        switches.Add(made);
        switchesByName[name] = [made];
        return made;
    }

    private void Latch()
    {
        Fingers.BeginFrame();
        if (Fingers.First is { } first)
        {
            (nextMousePosition, MouseIsThere, IsSteered, MouseIsInHand) = (first.Position, true, false, true);
            MouseButtons[0].Set(!first.IsOver);
        }
        Presses.Sort(buttons, HeldAt ?? nextMousePosition);

        var timeStands = Clock.TimeScale == 0;
        foreach (var one in switches)
            one.BeginFrame(timeStands);
        if (AnyDown)
            DownAt = Clock.RealNow;
        var isPressed = isPadPushed || buttons.Exists(static one => one.Down);
        isPadPushed = false;
        MouseIsInHand &= !isPressed || Array.Exists(MouseButtons, static one => one.Down);

        // A tap that had to wait arrives when the finger is up.
        FingerIsInUse = Fingers.Real is [_, ..] || (FingerIsInUse && (!isPressed || Presses.Pointer is not null));
        var position = HeldAt ?? Presses.Pointer ?? nextMousePosition;
        (PointerDelta, PointerPosition) = (position - PointerPosition, position);

        // Whoever has pressed there may stand still by now.
        IsHeldByKey = HeldAt is not null;
        HeldAt = MouseButtons[0].Held ? HeldAt : null;
        (Wheel, SidewaysWheel, nextWheel) = (nextWheel.Y, nextWheel.X, default);
        turned += Wheel;
        WheelSteps = (int)turned;
        turned -= WheelSteps;
        Typed = typing.ToString();
        typing.Clear();
        Fingers.ShowMouse(mouseAsTouch && Fingers.First is null ? MouseButtons[0] : null, PointerPosition);
        (IsPressLost, hasLetGo) = (hasLetGo, false);

        // Whoever plays by keys, pad or finger has no use for it.
        if (World.Current.Host is var host && host.CursorVisible != (WantsArrow && MouseIsInHand && !FingerIsInUse))
            host.CursorVisible ^= true;
    }
}
