namespace Engine2D;

/// <summary>
/// Keys ("left shift"), pad buttons ("joystick button 7") and the names of data/Input. An edge holds for one whole
/// frame; inside a physics step it holds until one step has seen it.
/// </summary>
public static class Keys
{
    // Mouse travel is reported in tenths, which keeps a brisk move near the range of a stick.
    private const float MotionScale = 0.1f;

    private static readonly PerWorld<Dictionary<string, InputBinding>> known = new(() =>
        new(Resources.Load<InputMap>("Input")?.Bindings ?? [])
        {
            ["Mouse X"] = new() { Motion = () => Mouse.Delta.X * MotionScale },
            ["Mouse Y"] = new() { Motion = () => Mouse.Delta.Y * MotionScale },
            ["Mouse ScrollWheel"] = new() { Motion = () => Mouse.Wheel * MotionScale },
        });

    /// <summary>Any key or button went down, those of mouse and pads included.</summary>
    public static bool AnyDown => Devices.Current.AnyDown;

    /// <summary>For how many seconds no key or button has gone down.</summary>
    public static double SecondsOfRest => Clock.RealNow - Devices.Current.DownAt;

    /// <summary>The text typed in this frame, while an input field asks for it.</summary>
    public static string Typed => Devices.Current.Typed;

    public static bool Down(string name) => Binding(name).Plus.Exists(static key => key.Down);

    public static bool Held(string name) => Binding(name).Plus.Exists(static key => key.Held);

    public static bool Up(string name) => Binding(name).Plus.Exists(static key => key.Up);

    /// <summary>Went down, or is repeated by the keyboard as in typing.</summary>
    public static bool Struck(string name) => Binding(name).Plus.Exists(static key => key.Struck);

    /// <summary>From -1 to 1; right and up are positive.</summary>
    public static float Axis(string name) => Binding(name).Value;

    internal static InputBinding Binding(string name)
    {
        if (known.Value.TryGetValue(name, out var binding))
            return binding;
        known.Value[name] = binding = new();
        if (Devices.Current.Find(name) is { } keys)
            binding.Plus.AddRange(keys);
        else
            Log.Warning($"There is no key, button or axis \"{name}\".");
        return binding;
    }
}
