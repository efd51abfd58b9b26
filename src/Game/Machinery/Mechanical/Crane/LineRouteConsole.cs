/*
 * Runs the patch panel by keys and mouse, with the LineStatus of the current output line as its
 * state. In Focus she chooses a line, in Pressed the key or button is down on it, and in Selected
 * its wire is in her hand and she chooses a socket. Keys come through OnFrame and the mouse
 * through the OnWidget methods; both use OnOutputLineButtonClicked to take a wire and
 * OnInputLineButtonClicked to plug or pull it. That last step also makes OrderOutputConsole
 * refresh its connectors and marks.
 */
namespace Duskwharf;

/// <summary>
/// The first half of the crane's program: a patch panel that leads orders to signals. She chooses an order line first,
/// and then the signal line that it should go to.
/// </summary>
public sealed class LineRouteConsole : BaseElectromagneticConsole
{
    public required OrderOutputConsole OrderOutputConsole;
    public AudioSource? AudioChoose, AudioClicked;

    /// <summary>Both from top to bottom, and in the order in which they are siblings.</summary>
    public List<SignalOutputLine> OutputLineList = [];

    /// <inheritdoc cref="OutputLineList"/>
    public List<SignalInputLine> InputLineList = [];

    public List<ElectromagneticMarkView> MarkViewList = [];

    private int _CurOutputLineIndex, _CurInputLineIndex;
    /// <summary>
    /// The widget under the mouse, null once it has left. It decides at which socket a taken wire
    /// starts and whether a release plugs it in.
    /// </summary>
    private LineRouteConsoleWidget? pointed;

    public SignalOutputLine _CurSelectOutputLine => OutputLineList[_CurOutputLineIndex];

    public SignalInputLine _CurSelectInputLine => InputLineList[_CurInputLineIndex];

    public bool IsAllSignalRepaired => InputLineList.TrueForAll(static line => line.CurConnectedLine is not null);

    [NotData]
    public int CurOutputLineIndex
    {
        get => _CurOutputLineIndex;
        set
        {
            if (value == _CurOutputLineIndex)
                return;
            _CurSelectOutputLine.LineStatus = SignalOutputLine.Status.Normal;
            _CurOutputLineIndex = OutputLineList.Wrap(value);
            AudioChoose?.Play();
            _CurSelectOutputLine.LineStatus = SignalOutputLine.Status.Focus;
        }
    }

    [NotData]
    public int CurInputLineIndex
    {
        get => _CurInputLineIndex;
        set
        {
            if (value == _CurInputLineIndex)
                return;
            _CurSelectInputLine.LineStatus = SignalInputLine.Status.Normal;
            _CurInputLineIndex = InputLineList.Wrap(value);
            _CurSelectInputLine.LineStatus = SignalInputLine.Status.Focus;
            _CurSelectOutputLine.CurTryToConnectInputLine = _CurSelectInputLine;
        }
    }

    public override void OpenConsole()
    {
        pointed = null;
        _CurSelectOutputLine.LineStatus = SignalOutputLine.Status.Focus;
        base.OpenConsole();
    }

    /// <summary>Puts the wire in her hand back, or leaves.</summary>
    public void GoBack()
    {
        if (!_IsConsoleOpening)
            return;
        if (_CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Selected)
            (_CurSelectInputLine.LineStatus, _CurSelectOutputLine.LineStatus) = (SignalInputLine.Status.Normal, SignalOutputLine.Status.Focus);
        else
            CloseConsole();
    }

    public void OnOutputLineButtonClicked()
    {
        _CurSelectOutputLine.LineStatus = SignalOutputLine.Status.Selected;

        // The mouse may be on a socket already, out of which it has taken the wire.
        _CurInputLineIndex = pointed is { Type: LineRouteConsoleWidget.WidgetType.InputLineButton } socket ? socket.LineIndex : 0;
        // The index was written to the field, because the property returns early on an equal
        // value: with the index at 0 and socket 0 wanted, it would light nothing and give the wire
        // no target. Both are done here instead.
        _CurSelectInputLine.LineStatus = SignalInputLine.Status.Focus;
        _CurSelectOutputLine.CurTryToConnectInputLine = _CurSelectInputLine;
    }

    public void OnInputLineButtonClicked()
    {
        var (output, input) = (_CurSelectOutputLine, _CurSelectInputLine);
        input.LineStatus = SignalInputLine.Status.Focus;
        AudioClicked?.Play();
        var before = input.CurConnectedLine;
        before?.ConnectedLine = null;
        if (before == output)
        {
            // She has pulled her own plug, and may put it somewhere else at once.
            output.CurTryToConnectInputLine = input;
        }
        else
        {
            output.ConnectedLine = null;
            output.ConnectedLine = input;
            (input.LineStatus, output.LineStatus) = (SignalInputLine.Status.Normal, SignalOutputLine.Status.Focus);
        }
        OutputLineList.ForEach(line => line.Keep(InputLineList));
        OrderOutputConsole.OnSignalInputSituationUpdate();
        // The marks show while every socket has a line, so pulling a single plug hides them again.
        MarkViewList.ForEach(IsAllSignalRepaired ? static mark => mark.ShowMark() : static mark => mark.HideMark());
        if (IsAllSignalRepaired)
            Complete();
    }

    public void OnWidgetMouseEnter(LineRouteConsoleWidget widget)
    {
        if (!_IsConsoleOpening)
            return;
        pointed = widget;
        if (widget.Type == LineRouteConsoleWidget.WidgetType.InputLineButton
            && _CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Selected && _CurSelectInputLine.LineStatus == SignalInputLine.Status.Focus)
            CurInputLineIndex = widget.LineIndex;
        else if (widget.Type == LineRouteConsoleWidget.WidgetType.OutputLineButton && _CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Focus)
            CurOutputLineIndex = widget.LineIndex;
    }

    /// <summary>A wire that is pulled away with the button down comes along, and is plugged in where that is let go.</summary>
    public void OnWidgetMouseExit(LineRouteConsoleWidget widget)
    {
        pointed = null;
        if (_CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Pressed)
            OnOutputLineButtonClicked();
    }

    public void OnWidgetMouseDown(LineRouteConsoleWidget widget)
    {
        if (!_IsConsoleOpening)
            return;
        if (widget.Type == LineRouteConsoleWidget.WidgetType.OutputLineButton)
            Take(OutputLineList[widget.LineIndex]);
        else if (widget.Type == LineRouteConsoleWidget.WidgetType.InputLineButton && _CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Focus)
            TakeFor(InputLineList[widget.LineIndex]);
        else if (widget.Type == LineRouteConsoleWidget.WidgetType.InputLineButton && widget.LineIndex == _CurInputLineIndex
            && _CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Selected && _CurSelectInputLine.LineStatus == SignalInputLine.Status.Focus)
            _CurSelectInputLine.LineStatus = SignalInputLine.Status.Pressed;
    }

    public void OnWidgetMouseUp(LineRouteConsoleWidget widget)
    {
        // The two cases must exclude each other: taking a wire makes it Selected, and with the
        // mouse on a socket the second case would then plug or pull it in the same release.
        if (_CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Pressed)
            OnOutputLineButtonClicked();
        else if (pointed is { Type: LineRouteConsoleWidget.WidgetType.InputLineButton } && _CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Selected)
            OnInputLineButtonClicked();
    }

    protected override void OnStartup()
    {
        OutputLineList.ForEach(line => line.Initialize(InputLineList));
        // A step whose mark has no HostConsole keeps OrderOutputConsole.IsRight false and gets no
        // words, so this comes before the update below, which writes them.
        MarkViewList.ForEach(mark => mark.HostConsole = this);
        OrderOutputConsole.LineConnectors.ForEach(static connector => connector.Restore());
        OrderOutputConsole.OnSignalInputSituationUpdate();
    }

    protected override void OnFrame()
    {
        if (!_IsConsoleOpening)
            return;
        // One branch runs per frame, so the key release that takes a wire is not read again as a
        // choice of socket.
        if (_CurSelectOutputLine.LineStatus is SignalOutputLine.Status.Focus or SignalOutputLine.Status.Pressed)
            ChooseOutputLine();
        else if (_CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Selected)
            ChooseInputLine();
    }

    // A wire that she holds goes back. Whoever has pressed its own order wants no more than that.
    private void Take(SignalOutputLine line)
    {
        var held = _CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Selected ? _CurSelectOutputLine : null;
        // The held line is Selected, so GoBack returns its wire and does not close the console. It
        // must run before the index moves, while that line is still the current one.
        if (held is not null)
            GoBack();
        if (line == held)
            return;
        CurOutputLineIndex = OutputLineList.IndexOf(line);
        line.LineStatus = SignalOutputLine.Status.Pressed;
    }

    // What is plugged in there; or the wire that is lit, if it hangs loose.
    private void TakeFor(SignalInputLine socket)
    {
        // On an empty socket, a loose lit wire becomes Selected at the press, and the release then
        // plugs it in, so one click does both. If the lit line is already plugged in elsewhere,
        // she hears the wrong sound and nothing changes.
        if (socket.CurConnectedLine is { } plugged)
            Take(plugged);
        else if (_CurSelectOutputLine.ConnectedLine is null)
            OnOutputLineButtonClicked();
        else
            PuzzleSounds.Wrong();
    }

    private void ChooseOutputLine()
    {
        if (InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            CurOutputLineIndex--;
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            CurOutputLineIndex++;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            _CurSelectOutputLine.LineStatus = SignalOutputLine.Status.Pressed;
        else if (InputControl.GetAKeyUpInGamePlaySystem())
        {
            // A release counts after a press on the same line. Moving up or down in between gives
            // the new line Focus, which drops the press.
            if (_CurSelectOutputLine.LineStatus == SignalOutputLine.Status.Pressed)
                OnOutputLineButtonClicked();
        }
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            GoBack();
    }

    private void ChooseInputLine()
    {
        if (InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            CurInputLineIndex--;
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            CurInputLineIndex++;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            _CurSelectInputLine.LineStatus = SignalInputLine.Status.Pressed;
        else if (InputControl.GetAKeyUpInGamePlaySystem())
        {
            // Here too, moving to another socket drops the press.
            if (_CurSelectInputLine.LineStatus == SignalInputLine.Status.Pressed)
                OnInputLineButtonClicked();
        }
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            GoBack();
    }
}
