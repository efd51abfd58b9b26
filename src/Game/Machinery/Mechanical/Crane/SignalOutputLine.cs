namespace Duskwharf;

/// <summary>The end of the patch panel's lines that an order comes from.</summary>
public sealed class SignalOutputLine : PanelPart
{
    public PanelSprites Transition = new();

    /// <summary>Shown while it leads nowhere.</summary>
    public SceneObject? ImageBreakWire;

    /// <summary>The drawn wires, one to each signal line, in their order.</summary>
    public List<SceneObject> ConnectWireList = [];

    /// <summary>The same for the wire that she holds out.</summary>
    public List<SceneObject> TipWireList = [];

    public DiscOrder OutputOrder;

    /// <summary>Where it leads when the level starts.</summary>
    public SignalInputLine? CurConnectedLine;

    /// <summary>Keeps where she has led it: state1 is the first signal line, state0 none.</summary>
    [RefersTo<EventExDefine>] public int ConnectedLineEventID;

    private SceneObject? _CurTipWire;
    private SignalInputLine? _CurTryToConnectInputLine;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,

        /// <summary>She holds its wire, and looks for a signal line.</summary>
        Selected,
    }

    [NotData]
    public Status LineStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == Status.Focus)
                PutWireBack();
            Show(Transition, isChosen: value != Status.Normal, isPressed: value == Status.Pressed);
        }
    }

    [NotData]
    public SignalInputLine? CurTryToConnectInputLine
    {
        get => _CurTryToConnectInputLine;
        set
        {
            _CurTipWire?.Active = false;
            _CurTryToConnectInputLine = value;
            (_CurTipWire = value is null ? null : TipWireList[value.Object.SiblingIndex])?.Active = true;
        }
    }

    /// <summary>Free it before leading it elsewhere.</summary>
    [NotData]
    public SignalInputLine? ConnectedLine
    {
        get;
        set
        {
            if (field == value)
                return;
            ImageBreakWire?.Active = value is null;
            ConnectWireList[(value ?? field)!.Object.SiblingIndex].Active = value is not null;
            (value ?? field)!.CurConnectedLine = value is null ? null : this;
            field = value;
        }
    }

    public void Initialize(List<SignalInputLine> lines)
    {
        var kept = ConnectedLineEventID == 0 ? EventState.Unknown : EventModel.Instance.GetEventState(ConnectedLineEventID);
        ConnectedLine = kept == EventState.state0 ? null : lines.ElementAtOrDefault(kept - EventState.state1) ?? CurConnectedLine ?? ConnectedLine;
    }

    public void Keep(List<SignalInputLine> lines) =>
        EventModel.SetIfAny(ConnectedLineEventID, EventState.state1 + (ConnectedLine is null ? -1 : lines.IndexOf(ConnectedLine)));

    private void PutWireBack()
    {
        if (ConnectedLine is null || _CurTipWire != ConnectWireList[ConnectedLine.Object.SiblingIndex])
            _CurTipWire?.Active = false;
        (_CurTipWire, _CurTryToConnectInputLine) = (null, null);
    }
}
