using System.Collections.Frozen;

namespace Engine2D;

/// <summary>
/// What is printed on the keys and buttons that the player has before her. A key is bound by its place, so "a" is the one that bears
/// a Q on a French keyboard.
/// </summary>
public static class KeySigns
{
    private static readonly Dictionary<string, string> words = new()
    {
        ["escape"] = "Esc", ["return"] = "Enter", ["space"] = "Space", ["tab"] = "Tab", ["backspace"] = "Back", ["leftshift"] = "Shift",
        ["pageup"] = "PgUp", ["pagedown"] = "PgDn", ["left"] = "←", ["right"] = "→", ["up"] = "↑", ["down"] = "↓",
    };

    // In the order of KeyNames.PadButtons.
    private static readonly FrozenDictionary<PadKind, string[]> pads = new Dictionary<PadKind, string>
    {
        [PadKind.Letters] = "A B X Y LB RB Back Start LS RS",
        [PadKind.XboxOne] = "A B X Y LB RB View Menu LS RS",
        [PadKind.PlayStation3] = "× ○ □ △ L1 R1 Select Start L3 R3",
        [PadKind.PlayStation4] = "× ○ □ △ L1 R1 Share Options L3 R3",
        [PadKind.PlayStation5] = "× ○ □ △ L1 R1 Create Options L3 R3",
        [PadKind.Nintendo] = "A B X Y L R − + LS RS",
    }.ToFrozenDictionary(static pad => pad.Key, static pad => $"{pad.Value} ↑ ↓ ← → Home".Split(' '));

    /// <summary>Another value means other signs: the player has changed her layout, or has taken another pad.</summary>
    public static (object Layout, PadKind Pad) InForce => (Devices.Current.Layout, Pads.InUse?.Kind ?? PadKind.Letters);

    public static string OnKey(string name)
    {
        var key = KeyNames.Normalise(name);
        return words.GetValueOrDefault(key) ?? Devices.Current.Layout.GetValueOrDefault(key) ?? key.ToUpperInvariant();
    }

    /// <summary>The key that bears this letter, for what is known by the letter and not by its place.</summary>
    public static string KeyFor(string letter) => Devices.Current.Layout.FirstOrDefault(key => key.Value == letter).Key ?? letter;

    /// <param name="button">By its name in data/Input or by its number: "A", or "joystick button 0".</param>
    public static string OnPad(string button) => pads[InForce.Pad][KeyNames.PadButton(button)];
}

/// <summary>The text is a key's name.</summary>
public sealed class NamesKeyAttribute : ValueCheckAttribute
{
    public override string? WhatIsWrong(object value) => Devices.Current.Find((string)value) is null ? $"there is no key \"{value}\"" : null;
}

/// <summary>The text is the name of a pad's button.</summary>
public sealed class NamesPadButtonAttribute : ValueCheckAttribute
{
    public override string? WhatIsWrong(object value) =>
        KeyNames.PadButtons.Contains(value) ? null : $"expected one of {string.Join(", ", KeyNames.PadButtons)}, found \"{value}\"";
}
