namespace Duskwharf;

/// <summary>Slides from socket to socket on the order-output console.</summary>
[NeedsStates("", "Wrong")]
public sealed class LineConnector : PanelPart, IPointerEnter, IPointerDown, IPointerClick
{
    public PanelSprites Transition = new();
    public required Animator TargetAnimator;

    /// <summary>The two move buttons, shown while it is selected. Each is there only if the way is free.</summary>
    public SceneObject? MouseOperObject;

    public LineConnectorMouseOperButton? UpMoveButton, DownMoveButton;

    /// <summary>In the content, the socket in which it starts.</summary>
    public int CurFittedSocketIndex;

    /// <summary>Keeps where she has put it: state0 is the first socket.</summary>
    [RefersTo<EventExDefine>] public int FittedSocketEventID;

    private readonly Pull pull = new();
    private PointerInfo? hand;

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
            if (value != Status.Selected)
                return;
            ShowWays();
            Object.SetLast();
        }
    }

    public void Restore()
    {
        if (FittedSocketEventID == 0 || EventModel.Instance.GetEventState(FittedSocketEventID) is not (>= EventState.state0 and var kept))
            return;
        CurFittedSocketIndex = kept - EventState.state0;
        StandIn(CurFittedSocket!);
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
        if (socketIndex != CurFittedSocketIndex)
            EventModel.SetIfAny(FittedSocketEventID, EventState.state0 + socketIndex);
        CurFittedSocketIndex = socketIndex;
        var orders = socket.SignalInputLineList.Where(line => line.CurConnectedLine is not null).Select(line => line.OutputOrder).ToList();
        socket.OrderOutputLineList.ForEach(line => line.OnOrderUpdate(orders));
        ShowWays();
    }

    public void PlayCantMoveAnim() => TargetAnimator.PlayFromStart("Wrong");

    public void OnPointerEnter(PointerInfo pointer) => BelongToConsole?.OnLineConnectorMouseEnter(this);

    public void OnPointerDown(PointerInfo pointer) => Lead(pointer);

    /// <summary>It has been pressed, or a socket to which it should go.</summary>
    public void Lead(PointerInfo pointer)
    {
        if ((hand = pointer).Button == PointerButton.Left)
            pull.Begin(PlaceOf(pointer), Bounds.Around(Object.LocalPosition.XY, Object.Rect.Box.Size), Step);
    }

    /// <summary>Whoever has led it wants no more of it.</summary>
    public void LetGo() => hand = null;

    public void OnPointerClick(PointerInfo pointer) => TellIfStuck();

    /// <summary>One that shows no arrow at all says why.</summary>
    public void TellIfStuck()
    {
        if (!IsFree(-1) && !IsFree(1))
            BelongToConsole?.TryDownTranslate();
    }

    /// <summary>Where the mouse pulls or sends it, a socket at a time.</summary>
    public Direction? ReadPull()
    {
        if (hand is null)
            return null;
        pull.Follow(PlaceOf(hand));
        return pull.Next(Step, way => way == Direction.Up ? IsFree(-1) : way == Direction.Down && IsFree(1));
    }

    protected override void OnStartup()
    {
        UpMoveButton?.HostConsole = BelongToConsole;
        DownMoveButton?.HostConsole = BelongToConsole;
    }

    private Vector2 Step => new(Math.Abs(BelongToConsole!.SocketList[0].YPosition - BelongToConsole.SocketList[1].YPosition));

    private void ShowWays()
    {
        UpMoveButton?.Object.Active = IsFree(-1);
        DownMoveButton?.Object.Active = IsFree(1);
    }

    private bool IsFree(int way) => BelongToConsole?.ObjectionTo(this, CurFittedSocketIndex + way) is null;

    private Vector2 PlaceOf(PointerInfo pointer) => Object.Parent!.ToLocal(pointer.World);
}
