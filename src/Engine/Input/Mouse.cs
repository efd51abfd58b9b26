namespace Engine2D;

/// <summary>Buttons are 0 left, 1 right, 2 middle. A finger on a touch screen is the mouse with its left button down.</summary>
public static class Mouse
{
    private static readonly string[] buttons = ["mouse 0", "mouse 1", "mouse 2"];

    /// <summary>In reference pixels, from the lower left corner.</summary>
    public static Vector2 Position => Devices.Current.PointerPosition;

    public static Vector2 Delta => Devices.Current.PointerDelta;

    /// <summary>A hand has moved it, and not a <see cref="VirtualPointer"/>.</summary>
    public static bool IsMoved => Delta != Vector2.Zero && !Devices.Current.IsSteered;

    /// <summary>It was used last, and not a key or a pad.</summary>
    public static bool IsInHand => Devices.Current.MouseIsInHand;

    /// <summary>Notches turned in this frame; away from the player is positive. A touchpad sends many small parts of one.</summary>
    public static float Wheel => Devices.Current.Wheel;

    /// <summary>The same for what moves by steps: whole notches, also those that have come in parts.</summary>
    public static int WheelSteps => Devices.Current.WheelSteps;

    /// <summary>Notches turned to the right, by a tilted wheel or a touchpad.</summary>
    public static float SidewaysWheel => Devices.Current.SidewaysWheel;

    public static bool Down(int button) => Keys.Down(buttons[button]);

    public static bool Held(int button) => Keys.Held(buttons[button]);

    public static bool Up(int button) => Keys.Up(buttons[button]);
}

public static class Cursor
{
    /// <summary>Off while the game draws one of its own. The system's arrow is shown only while the mouse is in hand.</summary>
    public static bool Visible
    {
        get => Devices.Current.WantsArrow;
        set => Devices.Current.WantsArrow = value;
    }
}
