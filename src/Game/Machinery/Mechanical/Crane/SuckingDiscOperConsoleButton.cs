namespace Duskwharf;

/// <summary>Gives the crane one order. It stays down until the crane is done.</summary>
public sealed class SuckingDiscOperConsoleButton : PanelPart, IPointerDown
{
    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    /// <summary>Reserved.</summary>
    public SceneObject? FocusArrowTip;

    public DiscOrder ButtonOrder;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public SuckingDiscOperConsole? HostConsole { get; set; }

    [NotData]
    public Status ButtonStatus
    {
        get;
        set
        {
            field = value;
            if (value == Status.Focus)
                HostConsole?.AudioSelect?.Play();
            Show(value == Status.Normal ? NormalSprite : value == Status.Focus ? FocusSprite : PressedSprite, isChosen: value == Status.Focus);
        }
    }

    public void OnPointerDown(PointerInfo pointer) => Press();

    public void Press()
    {
        if (HostConsole is { IsLoseControl: false })
            Run(SimulateOnClick());
    }

    public void OnClick()
    {
        if (HostConsole is null)
            return;
        HostConsole.AudioPressed?.Play();
        if (!HostConsole.SukingDisc.InvokeBehaviourByOrder(ButtonOrder))
            Debugger.LogError("电磁抓手等待上一组指令执行完成中!");
    }

    public IEnumerator SimulateOnClick()
    {
        HostConsole!.LoseControl = true;
        ButtonStatus = Status.Pressed;
        yield return Wait.Seconds(0.125f);
        OnClick();
        yield return Wait.Seconds(0.1f);
        HostConsole.LoseControl = false;
    }

    protected override void OnFrame()
    {
        if (ButtonStatus != Status.Pressed || HostConsole is not { IsLoseControl: false })
            return;
        ButtonStatus = Status.Normal;
        HostConsole.AudioRecoverControl?.Play();
    }
}
