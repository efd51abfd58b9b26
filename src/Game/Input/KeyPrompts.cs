using static Duskwharf.InputBase.InputDeviceType;

namespace Duskwharf;

/// <summary>Shows, of three variants of a prompt, the one for the device in use.</summary>
public sealed class InputAutoTip : Component
{
    public required SceneObject ComputerTipRoot, XbosTipRoot, PsTipRoot;

    public Action<InputAutoTip>? CallBackFromUpdate;

    public SceneObject? CurUseRoot { get; private set; }

    public Animator? CurTipAnimator => CurUseRoot?.Get<Animator>();

    /// <summary>Shows the key as pressed, for as long as a view takes to answer it.</summary>
    public static IEnumerator ShowPress(InputAutoTip? tip)
    {
        tip?.CurTipAnimator?.Play("Modelroot_P1");
        yield return Wait.Seconds(1);
    }

    protected override void OnActivate() => Follow();

    protected override void OnFrame()
    {
        CallBackFromUpdate?.Invoke(this);
        Follow();
    }

    private void Follow()
    {
        CurUseRoot = InputBase.DeviceInUse switch { PS4 => PsTipRoot, Xbos => XbosTipRoot, _ => ComputerTipRoot };
        foreach (var variant in (ReadOnlySpan<SceneObject>)[ComputerTipRoot, XbosTipRoot, PsTipRoot])
            variant.Active = variant == CurUseRoot;
    }
}

/// <summary>Writes a key's name on the text of its object, for the device in use.</summary>
public sealed class KeyLabel : Component
{
    public string Keyboard = "E", Xbox = "A", PlayStation = "×", Finger = "●";

    private Text Label => field ??= Object.Need<Text>();

    protected override void OnActivate() => OnFrame();

    protected override void OnFrame() => Label.Content = InputBase.DeviceInUse switch
    {
        Xbos or NintendoSwitch => Xbox,
        PS4 => PlayStation,
        _ => Device.IsPhone ? Finger : Keyboard,
    };
}

/// <summary>Writes the name of the key that an action is bound to, for the device in use.</summary>
public sealed class BoundKeyLabel : Component
{
    public ActionType Keyboard, Pad;

    private static readonly Dictionary<string, string> shownAs = new()
    {
        ["escape"] = "Esc", ["return"] = "Enter", ["space"] = "Space", ["tab"] = "Tab", ["backspace"] = "Back", ["left shift"] = "Shift",
        ["page up"] = "PgUp", ["page down"] = "PgDn", ["left"] = "←", ["right"] = "→", ["up"] = "↑", ["down"] = "↓",
    };

    private static readonly string[] letters = ["A", "B", "X", "Y", "LB", "RB", "Back", "Start"];
    private static readonly string[] shapes = ["×", "○", "□", "△", "L1", "R1", "Share", "Options"];

    private InputBase.InputDeviceType shownFor;

    private Text Label => field ??= Object.Need<Text>();

    protected override void OnActivate() => OnFrame();

    protected override void OnFrame()
    {
        if (InputBase.DeviceInUse is var device && device == shownFor)
            return;
        shownFor = device;
        var row = DataConfigContainer.Tables.GetInputSettingByMyAcitonType(device == Computer ? Keyboard : Pad);

        // An axis goes both ways, and each prompt is about one of them.
        if (row is { InputKey: [var axis, ..] } && axis.StartsWith("MenuAxis", StringComparison.Ordinal))
            row = DataConfigContainer.Tables.GetInputSettingByMyAcitonType(Keyboard);
        if (row is not { InputKey: [var key, ..] })
            return;
        Label.Content = !key.StartsWith("joystick button ") ? shownAs.GetValueOrDefault(key) ?? key.ToUpperInvariant()
            : (device == PS4 ? shapes : letters).ElementAtOrDefault(int.Parse(key["joystick button ".Length..])) ?? key;
    }
}
