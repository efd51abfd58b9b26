/*
 * Keeps the orders that reach one step and turns them into its mark and its opening or closing
 * animation. OnOrderUpdate replaces the orders and OnConnectorBreak clears them. SetMarkByOrder
 * depends on the marks of the earlier steps, so the steps have to be refreshed from first to last.
 */
using static Duskwharf.ElectromagneticMarkView;

namespace Duskwharf;

/// <summary>One step of the crane's program.</summary>
[NeedsStates("", "LineC_Open", "LineC_Close", "LineC_Open_Def", "LineC_Close_Def")]
public sealed class OrderOutputLine : Component
{
    /// <summary>Knows the order of the steps.</summary>
    public DiscLaunchButton? ControlButton;

    public required ElectromagneticMarkView MarkView;
    public required Animator LineAnimator;

    private bool _IsOpen;

    [NotData]
    public List<DiscOrder> OrderList { get; private set; } = [];

    /// <summary>It counts as open afterwards, even without an order.</summary>
    public void OnOrderUpdate(List<DiscOrder> orders)
    {
        // A copy, so later changes to the caller's list do not reach this step.
        OrderList = [.. orders];
        SetMarkByOrder();
        if (!_IsOpen && OrderList is not [])
            LineAnimator.Play("LineC_Open");
        _IsOpen = true;
    }

    public void OnConnectorBreak()
    {
        // Chosen before the list is emptied, since the orders decide which closing plays.
        LineAnimator.Play(OrderList is [] ? "LineC_Close_Def" : "LineC_Close");
        OrderList = [];
        _IsOpen = false;
        MarkView.Mark = MarkType.NoSignal;
    }

    /// <summary>Tells what the crane will make of it. After a step that ends the program, nothing counts.</summary>
    public void SetMarkByOrder()
    {
        foreach (var before in ControlButton?.OrderOutputLineList.TakeWhile(line => line != this) ?? [])
        {
            if (before.MarkView.Mark is MarkType.OverLoad or MarkType.PowerLose)
                return;
        }
        // The first match wins: left and right together give NoMove, but Electromagnetic with both
        // gives PowerLose, because the left pair is tested first. A single order of another kind
        // leaves the mark as it was.
        MarkView.Mark = OrderList switch
        {
            [] => MarkType.NoSignal,
            [DiscOrder.Electromagnetic] => MarkType.Electromagnetic,
            [DiscOrder.RightMove] => MarkType.RightMove,
            [DiscOrder.LeftMove] => MarkType.LeftMove,
            [_] => MarkView.Mark,
            _ when Has(DiscOrder.Electromagnetic, DiscOrder.LeftMove) => MarkType.PowerLose,
            _ when Has(DiscOrder.Electromagnetic, DiscOrder.RightMove) => MarkType.OverLoad,
            _ => MarkType.NoMove,
        };
        if (MarkView.Mark is MarkType.PowerLose or MarkType.OverLoad)
            ControlButton?.OnSignalInvalid(this);
    }

    protected override void OnActivate() => LineAnimator.Play(OrderList is [] ? "LineC_Close_Def" : "LineC_Open_Def");

    private bool Has(DiscOrder one, DiscOrder other) => OrderList.Contains(one) && OrderList.Contains(other);
}
