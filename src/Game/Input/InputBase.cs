namespace Duskwharf;

/// <summary>The base of the input plans, and the plan that answers nothing. Its static side reads keys by their actions.</summary>
public partial class InputBase
{
    private const float DeadZone = 0.001f;

    private static readonly PerWorld<InputDeviceType> lastDevice = new();

    public enum InputDeviceType
    {
        Computer = 1,
        Xbos,
        NintendoSwitch,
        PS4,
    }

    /// <summary>What the player used last, for prompts to show its symbols; 0 before the first key.</summary>
    public static InputDeviceType LastInputDeviceType
    {
        get => lastDevice.Value;
        set => lastDevice.Value = value;
    }

    /// <summary>
    /// The last device, but a mouse that moves takes over, and so does a pad in views whose keys are not read here. Before any
    /// has been used it is the keyboard.
    /// </summary>
    public static InputDeviceType DeviceInUse => LastInputDeviceType =
        Mouse.IsMoved || Pads.Count == 0 ? InputDeviceType.Computer
        : IsPadPressed() || LastInputDeviceType > InputDeviceType.Computer ? PadInUse : InputDeviceType.Computer;

    /// <summary>A click of a real mouse, and not of a finger that stands for one.</summary>
    public static bool IsClick(int button) => Mouse.Down(button) && Touches.Count == 0;

    /// <summary>A click or a tap, wherever it is: for what she only has to read.</summary>
    public static bool IsClickAnywhere => IsClick(0) || Touch?.IsTapped() == true;

    private static InputDeviceType PadInUse => IsUsePS4DeviceOnPC() ? InputDeviceType.PS4 : InputDeviceType.Xbos;

    private protected static VituralInputManager? Touch => VituralInputManager.Instance;

    /// <summary>An axis has no edge: it answers in every frame in which it is pushed to the side that is asked for.</summary>
    public static bool GetKeyDown(ActionType keyboard, ActionType joypad, bool positive = true) => Lookup(keyboard, joypad, Keys.Down, positive ? 1 : -1);

    public static bool GetKey(ActionType keyboard, ActionType joypad, bool positive = true) => Lookup(keyboard, joypad, Keys.Held, positive ? 1 : -1);

    /// <summary>Never true for an axis.</summary>
    public static bool GetKeyUp(ActionType keyboard, ActionType joypad, bool positive = true) => Lookup(keyboard, joypad, Keys.Up, side: 0);

    public static Vector2 GetLAxis(bool horizontal, bool vertical) => IsUsePS4DeviceOnPC()
        ? Stick(horizontal, "PSGamepad_LeftStickAxis_Horizontal", vertical, "PSGamepad_LeftStickAxis_Vertical")
        : Stick(horizontal, "LeftStickAxis_Horizontal", vertical, "LeftStickAxis_Vertical");

    public static Vector2 GetRAxis(bool horizontal, bool vertical) => IsUsePS4DeviceOnPC()
        ? Stick(horizontal, "PSGamepad_RightStickAxis_Horizontal", vertical, "PSGamepad_RightStickAxis_Vertical")
        : Stick(horizontal, "RightStickAxis_Horizontal", vertical, "RightStickAxis_Vertical");

    public static bool AnyKeyDown() => Keys.AnyDown;

    /// <summary>Of several pads, the one that was pressed last counts.</summary>
    public static bool IsUsePS4DeviceOnPC() => Device.Platform == DevicePlatform.Windows && Pads.InUse is { HasShapes: true };

    public static bool IsPadPressed()
    {
        for (var i = 0; i < Pads.Count; i++)
        {
            if (Pads.At(i).IsPressed)
                return true;
        }
        return false;
    }

    private static Vector2 Stick(bool horizontal, string x, bool vertical, string y) =>
        new(horizontal ? AxisOr(x, "Horizontal") : 0, vertical ? AxisOr(y, "Vertical") : 0);

    private static float AxisOr(string axis, string fallback) => Selection.IsTyping ? 0 : Keys.Axis(axis) is not 0 and var value ? value : Keys.Axis(fallback);

    private static bool Lookup(ActionType keyboard, ActionType joypad, Func<string, bool> test, int side)
    {
        if (Selection.IsTyping)
            return false;
        var (tables, isPS4) = (DataConfigContainer.Tables, IsUsePS4DeviceOnPC());
        var padRow = tables.GetInputSettingByMyAcitonType(joypad);
        var padNames = isPS4 ? padRow?.InputKey_PS4 : padRow?.InputKey;
        if ((FirstActive(tables.GetInputSettingByMyAcitonType(keyboard)?.InputKey, test, side) ?? FirstActive(padNames, test, side)) is not { } name)
            return false;
        var isPad = !name.Contains("Fire") && (IsAxis(name) || padNames?.Contains(name) == true);
        LastInputDeviceType = isPad ? PadInUse : InputDeviceType.Computer;
        return true;
    }

    private static string? FirstActive(List<string>? names, Func<string, bool> test, int side)
    {
        for (var i = 0; i < names?.Count; i++)
        {
            if (IsAxis(names[i]) ? Keys.Axis(names[i]) * side > DeadZone : test(names[i]))
                return names[i];
        }
        return null;
    }

    public static bool IsAxis(string name) => name.Contains("Axis") && !name.Contains("Fire");
}
