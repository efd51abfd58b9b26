using static Duskwharf.InputBase.InputDeviceType;

namespace Duskwharf;

/// <summary>Shows, of three variants of a prompt, the one for the device in use.</summary>
public sealed class InputAutoTip : Component
{
    public required SceneObject ComputerTipRoot, XbosTipRoot, PsTipRoot;

    public Action<InputAutoTip>? CallBackFromUpdate;

    public SceneObject? CurUseRoot { get; private set; }

    public Animator? CurTipAnimator => CurUseRoot?.Get<Animator>();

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
