/*
 * A press, from the pointer or from the console's keys, takes control from the console, gives the
 * order after 0.125 seconds and hands control back 0.1 seconds later; OnFrame lets the button up
 * once the console is free.
 */
namespace Duskwharf;

/// <summary>Gives the crane one order. It stays down until the crane is done.</summary>
public sealed class SuckingDiscOperConsoleButton : PanelButton, IPointerDown
{
    /// <summary>Reserved.</summary>
    public SceneObject? FocusArrowTip;

    public DiscOrder ButtonOrder;

    [NotData]
    public SuckingDiscOperConsole? HostConsole { get; set; }

    [NotData]
    public override Status ButtonStatus
    {
        set
        {
            if (value == Status.Focus)
                HostConsole?.AudioSelect?.Play();
            base.ButtonStatus = value;
        }
    }

    protected override bool IsChosen => ButtonStatus == Status.Focus;

    public void OnPointerDown(PointerInfo pointer) => Press();

    public void Press()
    {
        // Refused while the console lacks control, so no second press starts during the first or
        // while the crane carries out an order.
        if (HostConsole is { IsLoseControl: false })
            RunNow(SimulateOnClick());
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
        // IsLoseControl also covers the crane's running order, so the button can stay down well
        // beyond the 0.225 seconds of the press.
        if (ButtonStatus != Status.Pressed || HostConsole is not { IsLoseControl: false })
            return;
        ButtonStatus = Status.Normal;
        HostConsole.AudioRecoverControl?.Play();
    }
}
