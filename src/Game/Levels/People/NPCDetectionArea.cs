namespace Duskwharf.LevelEdit;

/// <summary>After an event it watches its box for a while, and pushes the event of the first target that it sees there.</summary>
public sealed class NPCDetectionArea : EventObserver
{
    [RefersTo<EventExDefine>] public int InvokeDetectionEventId;
    public float SingleDectionDuration;

    /// <summary>Of two that are inside, the first counts. Each has its event at the same place of the other list.</summary>
    public List<SceneObject> DetectTargetList = [];

    [RefersTo<EventExDefine>] public List<int> DetectedEventList = [];

    private readonly Timer _DetectionTimer = new();
    private Shape _DetectionAreaShape = null!;

    protected override bool ListensWhileInactive => true;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => StartDetection();

    public void StartDetection()
    {
        if (!_DetectionTimer.IsEnable())
            _DetectionTimer.Startup(SingleDectionDuration);
    }

    protected override void OnCreate() => _DetectionAreaShape = Object.Need<BoxShape>();

    protected override void OnListen() => Observe(InvokeDetectionEventId);

    protected override void OnFrame()
    {
        if (_DetectionTimer.TimeOver() || !_DetectionTimer.IsEnable())
            return;
        var seen = DetectTargetList.FindIndex(target => Is.Alive(target) && target.ActiveInScene && _DetectionAreaShape.Contains(target.Position.XY));
        if (seen < 0)
            return;
        _DetectionTimer.Disable();
        NewEventListener.PushIfAny(DetectedEventList.ElementAtOrDefault(seen));
    }
}
