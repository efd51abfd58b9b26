namespace Duskwharf;

/// <summary>Slides from socket to socket on the order-output console.</summary>
[NeedsStates("", "Wrong")]
public sealed class LineConnector : PanelPart, IPointerEnter
{
    public PanelSprites Transition = new();
    public required Animator TargetAnimator;

    /// <summary>The two move buttons, shown while it is selected.</summary>
    public SceneObject? MouseOperObject;

    public LineConnectorMouseOperButton? UpMoveButton, DownMoveButton;

    /// <summary>In the content, the socket in which it starts.</summary>
    public int CurFittedSocketIndex;

    public enum Status
    {
        Normal,
        Focus,

        /// <summary>Up and down move it.</summary>
        Selected,
    }

    /// <summary>With none, the one above it.</summary>
    public OrderOutputConsole? BelongToConsole
    {
        get => field ??= Object?.GetAbove<OrderOutputConsole>();
        set;
    }

    public OrderOutputConsole.SocketInfo? CurFittedSocket => BelongToConsole?.SocketList[CurFittedSocketIndex];

    [NotData]
    public Status ConnectorStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Show(
                value == Status.Normal ? Transition.NormalSprite : value == Status.Focus ? Transition.FocusSprite : Transition.SelectedSprite,
                isChosen: value != Status.Normal);
            MouseOperObject?.Active = value == Status.Selected;
            if (value == Status.Selected)
                Object.SetLast();
        }
    }

    public void StandIn(OrderOutputConsole.SocketInfo socket) => Object.LocalPosition = Object.LocalPosition with { Y = socket.YPosition };

    public void OnFittedSocketUpdate() => OnFittedSocketUpdate(CurFittedSocketIndex);

    /// <summary>Takes its orders out of the steps that it leaves, and into those that it reaches.</summary>
    public void OnFittedSocketUpdate(int socketIndex)
    {
        if (BelongToConsole?.SocketList[socketIndex] is not { } socket)
            return;
        foreach (var left in CurFittedSocket!.OrderOutputLineList.Except(socket.OrderOutputLineList))
            left.OnConnectorBreak();
        CurFittedSocketIndex = socketIndex;
        var orders = socket.SignalInputLineList.Where(line => line.CurConnectedLine is not null).Select(line => line.OutputOrder).ToList();
        socket.OrderOutputLineList.ForEach(line => line.OnOrderUpdate(orders));
    }

    public void PlayCantMoveAnim() => TargetAnimator.PlayFromStart("Wrong");

    public void OnPointerEnter(PointerInfo pointer) => BelongToConsole?.OnLineConnectorMouseEnter(this);

    protected override void OnStartup()
    {
        UpMoveButton?.HostConsole = BelongToConsole;
        DownMoveButton?.HostConsole = BelongToConsole;
    }
}
