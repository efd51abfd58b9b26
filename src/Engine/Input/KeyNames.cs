using System.Collections.Frozen;

namespace Engine2D;

/// <summary>The names of keys and buttons. Case and blanks do not count: "left shift" is "LeftShift".</summary>
internal static class KeyNames
{
    public const int MouseButtons = 3;

    private const string NumberedButton = "joystick button ";

    /// <summary>The place of a button in this list is its number in "joystick button 7".</summary>
    public static readonly string[] PadButtons =
    [
        "A", "B", "X", "Y", "LeftShoulder", "RightShoulder", "Back", "Start", "LeftStick", "RightStick",
        "DPadUp", "DPadDown", "DPadLeft", "DPadRight", "Guide",
    ];

    /// <summary>Every key with its number in the USB keyboard table, which names a place on the keyboard and not a letter.</summary>
    public static readonly (string Name, int Code)[] Keyboard =
    [
        .. Row(4, "a b c d e f g h i j k l m n o p q r s t u v w x y z 1 2 3 4 5 6 7 8 9 0"),
        .. Row(40, "return escape backspace tab space minus equals leftbracket rightbracket backslash"),
        .. Row(51, "semicolon quote backquote comma period slash capslock f1 f2 f3 f4 f5 f6 f7 f8 f9 f10 f11 f12"),
        .. Row(70, "print scrolllock pause insert home pageup delete end pagedown right left down up numlock"),
        .. Row(84, "keypaddivide keypadmultiply keypadminus keypadplus enter"),
        .. Row(89, "keypad1 keypad2 keypad3 keypad4 keypad5 keypad6 keypad7 keypad8 keypad9 keypad0 keypadperiod"),
        .. Row(224, "leftctrl leftshift leftalt leftcommand rightctrl rightshift rightalt rightcommand"),
    ];

    /// <summary>What an American keyboard has on the keys that write something.</summary>
    public static readonly FrozenDictionary<string, string> American =
        Keyboard.Where(static key => key.Name.Length == 1).ToFrozenDictionary(static key => key.Name, static key => key.Name.ToUpperInvariant());

    public static int PadButton(string name)
    {
        var number = name.StartsWith(NumberedButton, StringComparison.Ordinal) ? int.Parse(name.AsSpan(NumberedButton.Length)) : Array.IndexOf(PadButtons, name);
        return number >= 0 && number < PadButtons.Length ? number
            : throw new FormatException($"expected one of {string.Join(", ", PadButtons)}, found \"{name}\"");
    }

    public static string Normalise(string name) => name.Replace(" ", "").ToLowerInvariant();

    private static IEnumerable<(string, int)> Row(int firstCode, string names) => names.Split(' ').Select((name, i) => (name, firstCode + i));
}
