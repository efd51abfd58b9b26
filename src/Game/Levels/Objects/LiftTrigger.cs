namespace Duskwharf.LevelEdit;

/// <summary>
/// A lift of three floors that goes 1, 2, 3, 2, 1. Every report of its start event plays the next move. The state of its
/// first event names that move, and a level that starts shows the floor at which that move would end.
/// </summary>
public sealed class LiftTrigger : LevelObject, ILeadsOn
{
    [RefersTo<EventExDefine>] public int StartID;

    /// <summary>Pushed when a box stands in the way.</summary>
    [RefersTo<EventExDefine>] public int FailEventID;

    /// <summary>From these it looks upwards for boxes.</summary>
    public required SceneObject TestPoint1, TestPoint2;

    /// <summary>On the floors at which it stops, right beside it.</summary>
    public List<SceneObject> Stops = [];

    public float RayDistance = 50;
    public string Level_1_2AniName = "", Level_2_3AniName = "", Level_3_2AniName = "", Level_2_1AniName = "";
    public string Level_1_HoldAniName = "", Level_2_HoldAniName = "", Level_3_HoldAniName = "";

    private readonly Slot MoveTask = new();

    public bool CanMove => !HasBoxAbove(TestPoint1) && !HasBoxAbove(TestPoint2);

    /// <summary>The one at which it stands.</summary>
    public Vector2? Stop => Stops.Find(stop => IsAt(stop))?.Position.XY;

    private ResearchTrigger? Lever => Object.GetBelow<ResearchTrigger>();

    private bool HasPower => Lever is { } lever && EventModel.Ahead(lever.Events).Any(row => row.ID == StartID);

    private (string Hold, string Move, EventState? Next) Stage => EventModel.Instance.GetEventState(StateChangeIDs[0]) switch
    {
        EventState.state1 => (Level_2_HoldAniName, Level_1_2AniName, EventState.state2),
        EventState.state2 => (Level_3_HoldAniName, Level_2_3AniName, EventState.state3),
        EventState.state3 => (Level_2_HoldAniName, Level_3_2AniName, EventState.state4),
        EventState.state4 => (Level_1_HoldAniName, Level_2_1AniName, EventState.state1),
        _ => ("", "", null),
    };

    /// <summary>
    /// It may take several rides, and so she climbs if she can, unless she is in it already. At one without power she is told so, where nothing else
    /// leads there.
    /// </summary>
    public IEnumerable<Way> WaysFor(Vector2 feet)
    {
        const int WithoutPower = 100, ByRide = 10;
        if (Stop is not { } from || Lever is not { } lever)
            return [];
        var cost = !HasPower ? WithoutPower : Carries(feet) ? 0 : ByRide;
        return Stops.Where(stop => !IsAt(stop)).Select(stop => new Way(lever.MyOperationTip, from, stop.Position.XY, cost));
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (!CanMove)
        {
            NewEventListener.PushIfAny(FailEventID);
            return;
        }
        if (MoveTask.Running)
        {
            Debugger.LogError("连续启动升降机");
            return;
        }
        var (_, move, next) = Stage;
        if (next is { } state)
            EventModel.Instance.SetEventState(StateChangeIDs[0], state);
        InputControl.TakeControl(MoveTask.Routine = GameRoutines.RunUntilReset(AnimatorUtil.WaitForAnimPlayOver(MyAnimator, move), this));
    }

    protected override void LoadDataFromEvent() => PlayState(Stage.Hold);

    protected override void AttachEventListener() => EventSubject.Instance.Attach(this, [StartID]);

    protected override void UnAttachEventListener() => EventSubject.Instance.Detach(this, [StartID]);

    private bool Carries(Vector2 feet) => feet.X > TestPoint1.Position.X && feet.X < TestPoint2.Position.X && Math.Abs(feet.Y - TestPoint1.Parent!.Position.Y) < 0.05f;

    private bool IsAt(SceneObject stop) => Math.Abs(stop.Position.Y - TestPoint1.Parent!.Position.Y) < 0.05f;

    private bool HasBoxAbove(SceneObject point) => Physics.Ray(point.Position.XY, Vector2.UnitY, RayDistance, Def.Mask.Box) is not null;
}

/// <summary>Has an identity, so that emoji and doors can name it, and does nothing.</summary>
public sealed class Mechanicalplatform : BackGroundObject
{
    protected override void LoadDataFromEvent() { }
}
