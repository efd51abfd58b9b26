namespace Duskwharf;

/// <summary>A stop of the ring rail. Its place among its siblings is its number.</summary>
public sealed class RailNode : Component
{
    /// <summary>The ways from here to the next stop.</summary>
    public List<TrackWay> TrackWayList = [];

    /// <summary>What hangs here; in the content, at the very first start.</summary>
    public TrackPlatform? Platform;

    /// <summary>Which of the ways is open.</summary>
    public int PathwayIndex;

    private readonly Slot _TransportTask = new();

    [NotData]
    public TrackPlatformGame HostConsole { get; private set; } = null!;

    public void Initialize(TrackPlatformGame host)
    {
        HostConsole = host;
        if (Platform is { PlaceState: EventState.InActivity })
            Platform.PlaceState = host.GetEventStateByNodeIndex(Object.SiblingIndex);
    }

    public void Tranlsate(RailNode nextNode)
    {
        if (Platform is not null)
            _TransportTask.Routine = GameRoutines.RunUntilReset(InvokeTranslate(nextNode), this);
    }

    // All of them take their platforms in their first step, before any hands one on.
    public IEnumerator InvokeTranslate(RailNode nextNode)
    {
        HostConsole.IsLoseControl = true;
        (var platform, Platform) = (Platform!, null);
        var way = TrackWayList[PathwayIndex].PointList;
        platform.OnMoveStart();
        for (var i = 1; i < way.Count; i++)
        {
            var (target, speed) = (way[i].Position.XY, SpeedOn(way[i - 1].Position.XY, way[i].Position.XY));
            while (!Mathx.Approximately(platform.Object.Position.X, target.X) || !Mathx.Approximately(platform.Object.Position.Y, target.Y))
            {
                var (at, step) = (platform.Object.Position, speed * Clock.Step);
                platform.Object.Position = new(Mathx.MoveTowards(at.X, target.X, step.X), Mathx.MoveTowards(at.Y, target.Y, step.Y), at.Z);
                yield return null;
            }
        }
        platform.OnMoveStop();
        nextNode.Platform = platform;
        HostConsole.IsLoseControl = false;
    }

    /// <summary>Once all of them hang still: a save between two arrivals would put two platforms at one node.</summary>
    public void KeepPlace() => Platform?.PlaceState = HostConsole.GetEventStateByNodeIndex(Object.SiblingIndex);

    // A slanting piece takes as long as its width; both ways end together.
    private Vector2 SpeedOn(Vector2 from, Vector2 to)
    {
        var (way, speed) = (Vector2.Abs(to - from), HostConsole.PlatformMoveSpeed);
        return Mathx.Approximately(from.X, to.X) ? new(speed) : new(speed, way.Y / way.X * speed);
    }

    public sealed class TrackWay
    {
        /// <summary>From this node to the next.</summary>
        public List<SceneObject> PointList = [];
    }
}
