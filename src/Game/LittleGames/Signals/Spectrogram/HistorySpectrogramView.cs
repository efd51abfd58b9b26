/*
 * Keeps track of which horn call is to be sounded, shows its picture, and judges each pull of the
 * rope against it. For each pull OnSpecturmPrint has to come before OnPrintStop: it stops the
 * pause timer and lets PullMatching notice a start that came too early. OnPrintStop then acts on
 * the verdict, and OnFrame ends a try whose next pull is overdue. CurSpectrogramIndex is the call
 * being judged, while _SpectrogramGraphicIndex is only the picture on show, so the two can differ
 * while she leafs.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>The calls to be sounded, one after the other. Their pictures can be leafed through at any time.</summary>
public sealed class HistorySpectrogramView : Component
{
    /// <summary>Its state keeps how many have been done.</summary>
    [RefersTo<EventExDefine>] public int SpectrogramIndexEventID;

    public CustomUIButton? LastGraphicCheckButton, NextGraphicCheckButton;

    /// <summary>One for each call, with the states "Wrong", "Wrong_Right" and "Right_Def".</summary>
    public List<Animator> CompleteSpectroramLights = [];

    /// <summary>
    /// Sounded in this order. CompleteSpectroramLights is read with the same index and needs a
    /// light for each entry, and Initialize needs at least one entry here.
    /// </summary>
    public List<Spectrogram> SpectrogramList = [];

    private const float ShortestInterval = 0.75f;

    private readonly PullMatching matching = new();
    private readonly Timer _OperIntervalTimer = new();
    private SpectrogramGame _HostGame = null!;

    /// <summary>The call to be sounded.</summary>
    public int CurSpectrogramIndex { get; private set; }

    /// <summary>A pull of the call has counted, and the next is awaited.</summary>
    public bool IsWithinACall => matching.CurSpectrumIndex > 0;

    private int _SpectrogramGraphicIndex
    {
        get;
        set
        {
            // The old picture is hidden before the new one is shown, so that setting the same
            // index again leaves it visible.
            SpectrogramList[field].SpectrogramSprite.Active = false;
            field = SpectrogramList.Wrap(value);
            SpectrogramList[field].SpectrogramSprite.Active = true;
        }
    }

    public void Initialize(SpectrogramGame game)
    {
        _HostGame = game;
        // state2 stands for one call done and state3 for two, so play resumes at index 1 or 2. Any
        // other state begins at 0.
        CurSpectrogramIndex = EventModel.IsIn(SpectrogramIndexEventID, EventState.state3) ? 2 : EventModel.IsIn(SpectrogramIndexEventID, EventState.state2) ? 1 : 0;
        _SpectrogramGraphicIndex = CurSpectrogramIndex;
        CompleteSpectroramLights.Take(CurSpectrogramIndex).ToList().ForEach(light => light.Play("Right_Def"));
        LastGraphicCheckButton?.OnclickAction = CheckLastGraphic;
        NextGraphicCheckButton?.OnclickAction = CheckNextGraphic;
    }

    public void CheckLastGraphic() => Leaf(-1);

    public void CheckNextGraphic() => Leaf(1);

    public void InputHandle()
    {
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            CheckLastGraphic();
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            CheckNextGraphic();
    }

    public void OnSpecturmPrint(bool isFirst)
    {
        if (!_HostGame.IsSpectrumCanReceive)
            return;
        // Without this, OnFrame could end the try for too long a pause while a long pull is still
        // going on.
        _OperIntervalTimer.Disable();

        // Whatever she has leafed to, this is the one that her pulls are held against.
        _SpectrogramGraphicIndex = CurSpectrogramIndex;
        if (isFirst)
            matching.BeginPull(Clock.Now);
    }

    /// <param name="length">In seconds, as it was printed.</param>
    public void OnPrintStop(float length)
    {
        // Once the last call is done the index equals the count, and a further pull would read
        // past the list.
        if (!_HostGame.IsSpectrumCanReceive || CurSpectrogramIndex >= SpectrogramList.Count)
            return;
        var call = SpectrogramList[CurSpectrogramIndex].SpectrumList;
        // Read before EndPull, which moves the index on or sets it back to 0, so that the message
        // below names the length this pull was held against.
        var wanted = call[matching.CurSpectrumIndex];

        // Missing a call is part of the game, and no error.
        switch (matching.EndPull(length, Clock.Now, call))
        {
            case PullMatching.Verdict.Ignored:
                // BeginPull has already dropped the pulls accepted so far, so the next one counts
                // as the first. No event is pushed and no light plays.
                Debugger.LogWarning("两次声谱打印间隔过短");
                break;
            case PullMatching.Verdict.Wrong:
                Debugger.LogWarning($"声谱错误 ==> 目标长度为: {wanted}. 打印长度为: {length}. 误差为: {Math.Abs(length - wanted)}");
                NewEventListener.PushIfAny(_HostGame.OnSpectrumInputWrongEventID);
                Refuse();
                break;
            case PullMatching.Verdict.Accepted:
                // Counted from the end of this pull. Together with the shortest pause, the next
                // has to begin between 0.7 and 1.6 seconds from now.
                _OperIntervalTimer.Startup(PullMatching.LongestPause);
                break;
            case PullMatching.Verdict.Complete:
                RunNow(OnSpectrogramCompleted());
                break;
        }
    }

    protected override void OnFrame()
    {
        if (!_OperIntervalTimer.TimeOver())
            return;
        Debugger.LogWarning("两次声谱打印间隔过长");
        // No pull has ended here, so EndPull cannot reset the count. Without this the next pull
        // would be held against the middle of the call.
        matching.StartOver();
        NewEventListener.PushIfAny(_HostGame.OnSpectrumInputWrongEventID);
        Refuse();
    }

    private void Leaf(int way)
    {
        if (!_HostGame.IsLoseControl)
            _SpectrogramGraphicIndex += way;
    }

    private void Refuse() => CompleteSpectroramLights[CurSpectrogramIndex].PlayFromStart("Wrong");

    private IEnumerator OnSpectrogramCompleted()
    {
        var done = SpectrogramList[CurSpectrogramIndex];
        _HostGame._switchBtn?.Active = false;
        _HostGame.IsLoseControl = true;
        // Set directly and not through Leaf, which does nothing while IsLoseControl is true. After
        // the last call the picture stays.
        if (CurSpectrogramIndex < SpectrogramList.Count - 1)
            _SpectrogramGraphicIndex = CurSpectrogramIndex + 1;
        CompleteSpectroramLights[CurSpectrogramIndex].Play("Wrong_Right");
        NewEventListener.PushIfAny(done.CompleteEventID);
        yield return Wait.Seconds(Math.Max(done.Interval, ShortestInterval));
        // Raised only after the wait, as the light above still belongs to the finished call.
        CurSpectrogramIndex++;
        // The first call done writes state2 and the second state3, as Initialize reads them. A
        // third writes nothing here.
        if (SpectrogramIndexEventID != 0 && CurSpectrogramIndex <= 2)
            EventModel.Instance.SetEventState(SpectrogramIndexEventID, CurSpectrogramIndex == 1 ? EventState.state2 : EventState.state3);
        _HostGame.OnSpectrogramPrinted(CurSpectrogramIndex, isLast: CurSpectrogramIndex == SpectrogramList.Count);
    }

    public sealed class Spectrogram
    {
        public required SceneObject SpectrogramSprite;
        [RefersTo<EventExDefine>] public int CompleteEventID;

        /// <summary>Seconds to wait after it.</summary>
        public float Interval;

        /// <summary>Seconds for which each pull lasts.</summary>
        public List<float> SpectrumList = [];
    }
}
