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

/// <summary>Writes on the text of its object what is printed on a key, for the device in use.</summary>
public abstract class KeyName : Component
{
    /// <summary>A sign for a finger, which has no keys. Without one, the name's cap is not shown to it.</summary>
    public string Finger = "";

    private object? shownFor;

    public virtual string SignForFinger => Finger;

    public static bool IsForFinger => VituralInputManager.IsPlayedByFinger && InputBase.DeviceInUse == Computer;

    private Text Label => field ??= Object.Need<Text>();

    protected abstract string Sign(bool onPad);

    protected override void OnActivate() => OnFrame();

    protected override void OnFrame()
    {
        var now = (InputBase.DeviceInUse, IsForFinger, KeySigns.InForce);
        if (now.Equals(shownFor))
            return;
        shownFor = now;
        Label.Content = IsForFinger ? SignForFinger : Sign(onPad: InputBase.DeviceInUse != Computer);
    }
}

/// <summary>Names the keys that it is told. What is written there says the player's own keyboard or pad.</summary>
public sealed class KeyLabel : KeyName
{
    /// <summary>By their names in data/Input: "left, right" and "A". With only one of the two, that is named whatever she plays by.</summary>
    [NamesKey] public List<string> Keyboard = [];

    /// <inheritdoc cref="Keyboard"/>
    [NamesPadButton] public List<string> Pad = [];

    protected override string Sign(bool onPad) => string.Join(' ', (onPad && Pad is not []) || Keyboard is []
        ? Pad.Select(KeySigns.OnPad) : Keyboard.Select(KeySigns.OnKey));
}

/// <summary>Names the key that an action is bound to.</summary>
public sealed class BoundKeyLabel : KeyName
{
    public ActionType Keyboard, Pad;

    /// <summary>An arrow says the same to everybody.</summary>
    public override string SignForFinger => Finger is "" && KeysFor(Keyboard)[0] is "left" or "right" or "up" or "down" ? KeySigns.OnKey(KeysFor(Keyboard)[0]) : Finger;

    protected override string Sign(bool onPad)
    {
        // An axis goes both ways, and each prompt is about one of them.
        if (onPad && KeysFor(Pad)[0] is var button && !InputBase.IsAxis(button))
            return KeySigns.OnPad(button);

        // Some layouts have a dot there, which is hardly seen, or a letter that no font of the game has.
        var signs = KeysFor(Keyboard).ConvertAll(KeySigns.OnKey);
        return signs.Find(static sign => sign.All(static letter => !char.IsPunctuation(letter) && Fonts.For(letter, null)?.Has(letter) == true)) ?? signs[0];
    }

    private static List<string> KeysFor(ActionType action) => DataConfigContainer.Tables.GetInputSettingByMyAcitonType(action)!.InputKey;
}

/// <summary>What a key's name stands on. Where a finger plays, it is there only for a sign.</summary>
public sealed class KeyNameCap : SeenWhileOfUse
{
    private float room;

    public override bool IsOfUse => HasASign(Object);

    public static bool HasASign(SceneObject cap) => !KeyName.IsForFinger || cap.GetBelow<KeyName>() is not { SignForFinger: "" };

    // On a button of a fixed width, the words make room for it.
    protected override void OnSeen(bool isSeen)
    {
        if (Object.Parent?.Find("Label")?.Rect is not { } words)
            return;
        room = isSeen ? room : words.AnchoredPosition.X;
        words.AnchoredPosition = words.AnchoredPosition with { X = isSeen ? room : 0 };
    }
}
