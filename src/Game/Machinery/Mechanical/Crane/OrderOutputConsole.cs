namespace Duskwharf;

/// <summary>
/// The second half of the crane's program. Connectors slide in a row of sockets; each socket leads the orders of some
/// signal lines into some steps of the program.
/// </summary>
public sealed class OrderOutputConsole : BaseElectromagneticConsole
{
    private const int EndOfRowTip = 11065070, StepTakenTip = 11065071, SignalTakenTip = 11065072;
    private const float SameRow = 0.1f;

    public InquirySystemTip? TipView;
    public AudioSource? AudioChoose, AudioClicked;
    public StepWords? Words;

    /// <summary>The first is chosen when the console opens.</summary>
    public List<LineConnector> LineConnectors = [];

    public List<OrderOutputLine> OrderOutputLines = [];

    /// <summary>From top to bottom.</summary>
    public List<SocketInfo> SocketList = [];

    private int _CurSelectSocketIndex;
    private bool isTold;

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

    /// <summary>At the next pull of the lever, the crane lifts the chest and keeps it.</summary>
    public bool IsRight
    {
        get
        {
            var forecast = Words?.Crane.Forecast();
            OrderOutputLines.ForEach(step => forecast?.Next(step.OrderList));
            return forecast is { IsHeld: true } && OrderOutputLines.TrueForAll(static step => step.MarkView.HostConsole is { IsAllSignalRepaired: true });
        }
    }

    public override void OpenConsole()
    {
        // She may have left while she was moving that very one.
        LineConnectors.ForEach(static connector => connector.LetGo());
        CurSelectConnector = null;
        CurSelectConnector = LineConnectors[0];
        base.OpenConsole();
        CompleteIfRight();
    }

    /// <summary>The patch panel calls it after each change of its connections.</summary>
    public void OnSignalInputSituationUpdate()
    {
        LineConnectors.ForEach(static connector => connector.OnFittedSocketUpdate());
        UpdateMarks();
    }

    public void TryUpTranslate() => TryTranslate(-1);

    public void TryDownTranslate() => TryTranslate(1);

    /// <summary>Why a connector cannot sit there, in words; none if it can. No two of them share a signal or a step.</summary>
    public string? ObjectionTo(LineConnector connector, int socketIndex)
    {
        if (SocketList.ElementAtOrDefault(socketIndex) is not { } socket)
            return Local(EndOfRowTip);
        var taken = LineConnectors.Where(other => other != connector).Select(static other => other.CurFittedSocket!).ToList();
        if (socket.OrderOutputLineList.Find(line => taken.Exists(other => other.OrderOutputLineList.Contains(line))) is { } step)
            return Local(StepTakenTip).Replace("{0}", $"{OrderOutputLines.IndexOf(step) + 1}");
        return socket.SignalInputLineList.Find(line => taken.Exists(other => other.SignalInputLineList.Contains(line))) is { } signal
            ? Local(SignalTakenTip).Replace("{0}", signal.Object.Name)
            : null;

        static string Local(int text) => LocalizationManager.Instance.GetCurLocal(text);
    }

    public void OnLineConnectorMouseEnter(LineConnector connector)
    {
        CurSelectConnector = connector;
        _CurSelectSocketIndex = connector.CurFittedSocketIndex;
        connector.ConnectorStatus = LineConnector.Status.Selected;
    }

    /// <summary>The chosen connector comes there. If others lie between, it is one of those: whichever may, or else the nearest.</summary>
    public void OnSocketPressed(int socket, PointerInfo pointer)
    {
        var byWay = LineConnectors.OrderBy(one => Math.Abs(one.CurFittedSocketIndex - socket)).ToLookup(one => one.CurFittedSocketIndex > socket);
        LineConnector[] beside = [.. byWay[true].Take(1), .. byWay[false].Take(1)];
        var connector = Array.Find(beside, one => one == CurSelectConnector) ?? beside.MinBy(one => (ObjectionTo(one, socket) is not null, Math.Abs(one.CurFittedSocketIndex - socket)))!;
        OnLineConnectorMouseEnter(connector);
        connector.Lead(pointer);
    }

    public void OnLineConnectorMoveButtonClicked(LineConnectorMouseOperButton button)
    {
        if (!_IsConsoleOpening || CurSelectConnector is not { } connector)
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
        {
            (_CurSelectSocketIndex, connector.ConnectorStatus) = (connector.CurFittedSocketIndex, LineConnector.Status.Selected);
            connector.TellIfStuck();
        }
        else if (InputControl.GetBKeyDownInGamePlaySystem())
        {
            CloseConsole();
        }
    }

    private void MoveConnector(LineConnector connector)
    {
        var pulled = connector.ReadPull();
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
        if (CurSelectConnector is not { } connector)
            return;
        if (ObjectionTo(connector, target) is { } objection)
        {
            connector.PlayCantMoveAnim();
            TipView?.Show(objection);
            return;
        }
        AudioClicked?.Play();
        CurSelectSocketIndex = target;
        connector.OnFittedSocketUpdate(target);
        UpdateMarks();
        isTold = false;
        CompleteIfRight();
    }

    // Once: whoever comes back to it wants to look, or to change something.
    private void CompleteIfRight()
    {
        if (isTold || !IsRight)
            return;
        isTold = true;
        Complete();
    }

    private void UpdateMarks()
    {
        OrderOutputLines.ForEach(static line => line.SetMarkByOrder());
        Words?.Tell();
    }

    public sealed class SocketInfo
    {
        /// <summary>Of a connector that sits in it, seen from the connector's parent.</summary>
        public float YPosition;

        /// <summary>The steps that it feeds.</summary>
        public List<OrderOutputLine> OrderOutputLineList = [];

        /// <summary>The signals that it reads.</summary>
        public List<SignalInputLine> SignalInputLineList = [];
    }
}
