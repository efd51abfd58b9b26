namespace Duskwharf;

/// <summary>
/// The second half of the crane's program. Connectors slide in a row of sockets; each socket leads the orders of some
/// signal lines into some steps of the program.
/// </summary>
public sealed class OrderOutputConsole : BaseElectromagneticConsole
{
    private const int EndOfRowTip = 11065070, OccupiedTip = 11065071;
    private const float SameRow = 0.1f;

    public InquirySystemTip? TipView;
    public AudioSource? AudioChoose, AudioClicked;

    /// <summary>The first is chosen when the console opens.</summary>
    public List<LineConnector> LineConnectors = [];

    public List<OrderOutputLine> OrderOutputLines = [];

    /// <summary>From top to bottom.</summary>
    public List<SocketInfo> SocketList = [];

    private int _CurSelectSocketIndex;

    public SocketInfo CurSelectSocket => SocketList[_CurSelectSocketIndex];

    /// <summary>The socket of the chosen connector while it moves.</summary>
    [NotData]
    public int CurSelectSocketIndex
    {
        get => _CurSelectSocketIndex;
        set
        {
            if (value == _CurSelectSocketIndex)
                return;
            _CurSelectSocketIndex = SocketList.Wrap(value);
            CurSelectConnector?.StandIn(CurSelectSocket);
        }
    }

    [NotData]
    public LineConnector? CurSelectConnector
    {
        get;
        set
        {
            if (Highlight.Move(ref field, value, static (one, isLit) => one.ConnectorStatus = isLit ? LineConnector.Status.Focus : LineConnector.Status.Normal))
                AudioChoose?.Play();
        }
    }

    public override void OpenConsole()
    {
        // She may have left while she was moving that very one.
        CurSelectConnector = null;
        CurSelectConnector = LineConnectors[0];
        base.OpenConsole();
    }

    /// <summary>The patch panel calls it after each change of its connections.</summary>
    public void OnSignalInputSituationUpdate()
    {
        LineConnectors.ForEach(static connector => connector.OnFittedSocketUpdate());
        UpdateMarks();
    }

    public void TryUpTranslate() => TryTranslate(-1);

    public void TryDownTranslate() => TryTranslate(1);

    /// <summary>Another connector sits in it, or in one that shares a signal or a step with it.</summary>
    public bool IsSocketOccupied(int socketIndex) =>
        LineConnectors.Exists(other => other != CurSelectConnector && other.CurFittedSocket is { } taken && taken.SharesLineWith(SocketList[socketIndex]));

    public void OnLineConnectorMouseEnter(LineConnector connector)
    {
        CurSelectConnector = connector;
        _CurSelectSocketIndex = connector.CurFittedSocketIndex;
        connector.ConnectorStatus = LineConnector.Status.Selected;
    }

    public void OnLineConnectorMoveButtonClicked(LineConnectorMouseOperButton button)
    {
        if (CurSelectConnector is not { } connector)
            return;
        CurSelectSocketIndex = connector.CurFittedSocketIndex;
        if (button == connector.UpMoveButton)
            TryUpTranslate();
        else if (button == connector.DownMoveButton)
            TryDownTranslate();
    }

    protected override void OnFrame()
    {
        if (!_IsConsoleOpening || CurSelectConnector is not { } connector)
            return;
        if (connector.ConnectorStatus == LineConnector.Status.Focus)
            ChooseConnector(connector);
        else if (connector.ConnectorStatus == LineConnector.Status.Selected)
            MoveConnector(connector);
    }

    private void ChooseConnector(LineConnector connector)
    {
        var step = InputControl.GetUpAxisSingleTimeInGamePlaySystem() ? Vector2.UnitY
            : InputControl.GetDownAxisSingleTimeInGamePlaySystem() ? -Vector2.UnitY
            : Vector2.Zero;
        if (step != Vector2.Zero)
            CurSelectConnector = AutoNavigationHelper.InvokeNavigation(connector, LineConnectors, step, SameRow) ?? connector;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            (_CurSelectSocketIndex, connector.ConnectorStatus) = (connector.CurFittedSocketIndex, LineConnector.Status.Selected);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            CloseConsole();
    }

    private void MoveConnector(LineConnector connector)
    {
        var pulled = connector.ReadPull(Math.Abs(SocketList[0].YPosition - SocketList[1].YPosition));
        if (pulled == Direction.Up || InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            TryUpTranslate();
        else if (pulled == Direction.Down || InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            TryDownTranslate();
        else if (InputControl.GetAKeyDownInGamePlaySystem())
        {
            connector.ConnectorStatus = LineConnector.Status.Focus;
            connector.OnFittedSocketUpdate();
        }
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            CloseConsole();
    }

    private void TryTranslate(int way)
    {
        var target = _CurSelectSocketIndex + way;
        var isEndOfRow = target < 0 || target >= SocketList.Count;
        if (isEndOfRow || IsSocketOccupied(target))
        {
            CurSelectConnector?.PlayCantMoveAnim();
            TipView?.Show(isEndOfRow ? EndOfRowTip : OccupiedTip);
            return;
        }
        AudioClicked?.Play();
        CurSelectSocketIndex = target;
        CurSelectConnector?.OnFittedSocketUpdate(target);
        UpdateMarks();
    }

    private void UpdateMarks() => OrderOutputLines.ForEach(static line => line.SetMarkByOrder());

    public sealed class SocketInfo
    {
        /// <summary>Of a connector that sits in it, seen from the connector's parent.</summary>
        public float YPosition;

        /// <summary>The steps that it feeds.</summary>
        public List<OrderOutputLine> OrderOutputLineList = [];

        /// <summary>The signals that it reads.</summary>
        public List<SignalInputLine> SignalInputLineList = [];

        public bool SharesLineWith(SocketInfo other) =>
            OrderOutputLineList.Intersect(other.OrderOutputLineList).Any() || SignalInputLineList.Intersect(other.SignalInputLineList).Any();
    }
}
