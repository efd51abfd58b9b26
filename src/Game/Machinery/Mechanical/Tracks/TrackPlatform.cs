namespace Duskwharf;

/// <summary>A platform that rides on the ring rail. An event keeps the node at which it hangs.</summary>
[NeedsStates("", "Open", "OpenDef")]
public sealed class TrackPlatform : Component
{
    /// <summary>"Open" while it moves, and "OpenDef" while it hangs still.</summary>
    public required Animator TargetAnimator;

    [RefersTo<EventExDefine>] public int PlatformPosIndexEvent;

    [NotData]
    public TrackPlatformGame? HostGame { get; set; }

    /// <summary>InActivity while the event knows no node, or there is no event.</summary>
    [NotData]
    public EventState PlaceState
    {
        get => PlatformPosIndexEvent == 0 ? EventState.InActivity : EventModel.Instance.GetEventState(PlatformPosIndexEvent);
        set => EventModel.SetIfAny(PlatformPosIndexEvent, value);
    }

    public void OnMoveStart() => TargetAnimator.Play("Open");

    public void OnMoveStop() => TargetAnimator.Play("OpenDef");

    protected override void OnStartup()
    {
        if (HostGame?.GetNodeByEventState(PlaceState) is { } node)
            Object.Position = Object.Position.WithXY(node.Object.Position.XY);
    }
}
