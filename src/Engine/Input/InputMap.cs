namespace Engine2D;

public enum PadAxis
{
    LeftX,
    LeftY,
    RightX,
    RightY,
    LeftTrigger,
    RightTrigger,
    DPadX,
    DPadY,
}

/// <param name="Dead">How far it must be pushed to count.</param>
/// <param name="Lean">How far at least, as a share of how far it is pushed along its other axis: so a stick that is meant to go up doesn't also go left.</param>
internal readonly record struct StickBinding(PadAxis Axis, float Dead, float Lean, float Sign);

/// <summary>What one name reads: a button or an axis, from any number of keys, pad buttons and sticks.</summary>
internal sealed class InputBinding
{
    public List<Switch> Plus { get; } = [];
    public List<Switch> Minus { get; } = [];
    public List<StickBinding> Sticks { get; } = [];
    public Func<float>? Motion { get; init; }

    /// <summary>Keys come first; among the sticks the one pushed farthest counts.</summary>
    public float Value
    {
        get
        {
            var value = Motion?.Invoke() ?? (Plus.Exists(static key => key.Held) ? 1f : 0) - (Minus.Exists(static key => key.Held) ? 1 : 0);
            foreach (var (axis, dead, lean, sign) in Sticks)
            {
                foreach (var pad in Devices.Current.Pads)
                {
                    var pushed = pad.Read(axis) * sign;
                    if (Math.Abs(pushed) > Math.Max(dead, Math.Abs(value)) && Math.Abs(pushed) >= lean * Math.Abs(pad.Read(Across(axis))))
                        value = pushed;
                }
            }
            return value;
        }
    }

    // They come in pairs.
    private static PadAxis Across(PadAxis axis) => (PadAxis)((int)axis ^ 1);
}

/// <summary>The file data/Input: named buttons and axes. A name that stands twice reads both lines.</summary>
internal sealed class InputMap
{
    public Dictionary<string, InputBinding> Bindings { get; } = [];

    public static InputMap Read(Markup file)
    {
        var map = new InputMap();
        foreach (var element in file.Children)
        {
            if (element.Name is not ("button" or "axis"))
            {
                element.Report("", "expected <button> or <axis>");
                continue;
            }
            var line = RecordReader.Read<Line>(element);
            if (element.Required("name") is null)
                continue;
            if (!map.Bindings.TryGetValue(line.Name, out var binding))
                map.Bindings[line.Name] = binding = new();
            RecordReader.Attempt(element, "keys", () => binding.Plus.AddRange(KeysOf(line.Keys)));
            RecordReader.Attempt(element, "plus", () => binding.Plus.AddRange(KeysOf(line.Plus)));
            RecordReader.Attempt(element, "minus", () => binding.Minus.AddRange(KeysOf(line.Minus)));
            foreach (var name in Values.Words(line.Pad))
            {
                RecordReader.Attempt(element, "pad", element.Name == "axis"
                    ? () => binding.Sticks.Add(new(Values.Read<PadAxis>(name), line.Dead, line.Lean, line.Invert ? -1 : 1))
                    : () => binding.Plus.Add(Devices.Current.PadButton(KeyNames.PadButton(name))));
            }
        }
        return map;
    }

    private static IEnumerable<Switch> KeysOf(string names) =>
        Values.Words(names).SelectMany(name => Devices.Current.Find(name) ?? throw new FormatException($"there is no key \"{name}\""));

    private sealed class Line
    {
        public string Name { get; set; } = "";
        public string Keys { get; set; } = "";
        public string Minus { get; set; } = "";
        public string Plus { get; set; } = "";
        public string Pad { get; set; } = "";
        public float Dead { get; set; } = 0.2f;
        public float Lean { get; set; }
        public bool Invert { get; set; }
    }
}
