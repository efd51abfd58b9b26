/*
 * Takes a lift from floor to floor by playing a move on its animator and waiting until that is
 * over. The console looks for boxes and for the last floor first, then starts a move up or down.
 * The move locks the panel and turns the gears, and at its end stops them, counts the floor and
 * stores it in an event. From that event the console calls LoadFloorIndex when the level begins.
 */
namespace Duskwharf;

/// <summary>A goods lift with three floors. It does not move into a box.</summary>
[NeedsStatesIn(nameof(PlatformAnimator), "Bottom", "Middle", "Top", "BottomToMiddle", "MiddleToBTop", "TopToMiddle", "MiddleToBottom")]
public sealed class FreightLiftingPlatform : Component
{
    public const int MAX_FLOOR_INDEX = 2;

    public required Animator PlatformAnimator;

    /// <summary>What is looked along before it leaves a floor, from the bottom.</summary>
    public List<TranlsateRaycastGroup> RaycastGroups = [];

    private static readonly string[] holds = ["Bottom", "Middle", "Top"], rises = ["BottomToMiddle", "MiddleToBTop"], falls = ["MiddleToBottom", "TopToMiddle"];

    private readonly Slot _LiftingTask = new();

    public enum RayDirection
    {
        Up,
        Down,
    }

    [NotData]
    public TransmissionConsoleView HostConsole { get; set; } = null!;

    /// <summary>0 at the bottom.</summary>
    public int CurFloorIndex { get; private set; }

    /// <summary>
    /// ShowTrain reads this to keep the right chain turning until the platform has arrived.
    /// </summary>
    public bool IsMoving => _LiftingTask.Running;

    public void LoadFloorIndex(int floorIndex) => PlatformAnimator.Play(holds[CurFloorIndex = floorIndex]);

    public void DoUpTranslate() => _LiftingTask.Routine = GameRoutines.RunUntilReset(InvokeTranslate(isUpMove: true), this);

    public void DoDownTranslate() => _LiftingTask.Routine = GameRoutines.RunUntilReset(InvokeTranslate(isUpMove: false), this);

    /// <summary>True if a box is in the way.</summary>
    public bool IsCanTranlste(bool isUpTranslate) => RaycastGroups.ElementAtOrDefault(CurFloorIndex) is { } group
        && group.RaycastGroup.Exists(ray => ray.RayOriginPoint is { } origin && !(isUpTranslate && ray.RaycastDirection == RayDirection.Down)
            && Physics.Ray(origin.Position.XY, ray.RaycastDirection == RayDirection.Up ? Vector2.UnitY : -Vector2.UnitY, ray.RayDistance, Def.Mask.Box) is not null);

    public IEnumerator InvokeTranslate(bool isUpMove)
    {
        HostConsole.IsLoseControl = true;
        HostConsole.UpdateGearRotationAnim(isIgnoreRightsideCondition: true);
        // Rises are counted by the floor it leaves, falls by the floor it reaches: down from 2 is
        // falls[1], "TopToMiddle". Up from 2 or down from 0 has no entry, so the caller must rule
        // those out.
        var move = isUpMove ? rises[CurFloorIndex] : falls[CurFloorIndex - 1];
        PlatformAnimator.Play(move);
        // The wait below ends once the animator is not in the move, so it gets a frame to enter
        // it.
        yield return null;
        yield return Wait.Until(() => !PlatformAnimator.IsIn(move) || PlatformAnimator.PlayedOut);
        HostConsole.StopGearSystem();
        CurFloorIndex += isUpMove ? 1 : -1;
        EventModel.SetIfAny(HostConsole.LiftingPlatformPosEventID, EventState.state0 + CurFloorIndex);
        HostConsole.IsLoseControl = false;
    }

    public sealed class TranlsateRaycastGroup
    {
        public List<BoxDetectionRaycastInfo> RaycastGroup = [];
    }

    /// <summary>
    /// A ray without an origin is passed over. One that points down is ignored when the platform is
    /// to rise, but one that points up is looked along both ways.
    /// </summary>
    public sealed class BoxDetectionRaycastInfo
    {
        public SceneObject? RayOriginPoint;
        public RayDirection RaycastDirection;
        public float RayDistance;
    }
}
