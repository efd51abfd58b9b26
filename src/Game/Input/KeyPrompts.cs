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
public abstract class KeyName : Component
{
    /// <summary>A sign for a finger, which has no keys. Without one, the name's cap is not shown to it.</summary>
    public string Finger = "";

    private InputBase.InputDeviceType shownFor;

    public virtual string SignForFinger => Finger;

    public static bool IsForFinger => Device.IsPhone && InputBase.DeviceInUse == Computer;

    private Text Label => field ??= Object.Need<Text>();

    protected abstract string? NameFor(InputBase.InputDeviceType device);

    protected override void OnActivate() => OnFrame();

    protected override void OnFrame()
    {
        if (InputBase.DeviceInUse is var device && device == shownFor)
            return;
        shownFor = device;
        Label.Content = IsForFinger ? SignForFinger : NameFor(device) ?? Label.Content;
    }
}

public sealed class KeyLabel : KeyName
{
    public string Keyboard = "E", Xbox = "A", PlayStation = "×";

    protected override string NameFor(InputBase.InputDeviceType device) => device switch
    {
        Xbos or NintendoSwitch => Xbox,
        PS4 => PlayStation,
        _ => Keyboard,
    };
}

/// <summary>Names the key that an action is bound to.</summary>
public sealed class BoundKeyLabel : KeyName
{
    public ActionType Keyboard, Pad;

    private static readonly Dictionary<string, string> shownAs = new()
    {
        ["escape"] = "Esc", ["return"] = "Enter", ["space"] = "Space", ["tab"] = "Tab", ["backspace"] = "Back", ["left shift"] = "Shift",
        ["page up"] = "PgUp", ["page down"] = "PgDn", ["left"] = "←", ["right"] = "→", ["up"] = "↑", ["down"] = "↓",
    };

    /// <summary>An arrow says the same to everybody.</summary>
    public override string SignForFinger => Finger is "" && NameFor(Computer) is "←" or "→" or "↑" or "↓" ? NameFor(Computer)! : Finger;

    private static readonly string[] letters = ["A", "B", "X", "Y", "LB", "RB", "View", "Start"];
    private static readonly string[] shapes = ["×", "○", "□", "△", "L1", "R1", "Share", "Options"];

    protected override string? NameFor(InputBase.InputDeviceType device)
    {
        var row = DataConfigContainer.Tables.GetInputSettingByMyAcitonType(device == Computer ? Keyboard : Pad);

        // An axis goes both ways, and each prompt is about one of them.
        if (row is { InputKey: [var axis, ..] } && axis.StartsWith("MenuAxis", StringComparison.Ordinal))
            row = DataConfigContainer.Tables.GetInputSettingByMyAcitonType(Keyboard);
        return row is not { InputKey: [var key, ..] } ? null
            : !key.StartsWith("joystick button ") ? shownAs.GetValueOrDefault(key) ?? key.ToUpperInvariant()
            : (device == PS4 ? shapes : letters).ElementAtOrDefault(int.Parse(key["joystick button ".Length..])) ?? key;
    }
}

/// <summary>What a key's name stands on. Where a finger plays, it is there only for a sign.</summary>
public sealed class KeyNameCap : Component
{
    public static bool IsOfUse(SceneObject cap) => !KeyName.IsForFinger || cap.GetBelow<KeyName>() is not { SignForFinger: "" };

    protected override void OnActivate()
    {
        if (IsOfUse(Object))
            return;
        Object.Active = false;

        // On a button of a fixed width, the words had made room for it.
        if (Object.Parent?.Find("Label") is { } words)
            words.Rect.AnchoredPosition = words.Rect.AnchoredPosition with { X = 0 };
    }
}
