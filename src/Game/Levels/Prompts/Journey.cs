using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>
/// Where a click has sent her: to a place, or to a thing, which she works as soon as she can. Ladders, stairs and jumps are a part of her way,
/// and so is a step down from a box.
/// </summary>
/// <param name="thing">None for a place.</param>
public sealed class Journey(Vector2 place, OperationTip? thing)
{
    private const double LongestStop = 0.3, LongestRest = 2;
    private const float IsThereAt = 0.05f, RunsFrom = 3, SlowsDownAt = 1;

    private readonly SceneObject? level = LevelManager.Instance.GetNowLevel();
    private readonly bool wasInReach = thing is not null && LevelObjectTipManager.Instance.InReachFor(thing) is not null;

    // Or the second click on a ladder would bring her down again.
    private readonly bool isUnderWayAlready = IsMoving && thing is not null && LevelObjectTipManager.Instance.LastUsed?.IsForTheSameAs(thing) == true;

    // The thing, or what leads to its floor. Both are new after each climb.
    private OperationTip? next;
    private bool isUnderWay;

    private float goal = place.X, nearest;
    private double cameNearerAt;

    /// <summary>She climbs, jumps or pushes. A click says what comes after that.</summary>
    public static bool IsMoving => Her?.StateMachine.CurrentState is LedState;

    /// <summary>She holds a box, and a click says where it is to go.</summary>
    public static bool IsPushing => Her?.StateMachine.CurrentState is PushBoxState;

    public OperationTip? Thing => thing;

    public bool Runs { get; private set; }

    /// <summary>How far to her right; 0 once she is there.</summary>
    public float Way => Her is { } her && goal - her.GetPosition().X is var way && Math.Abs(way) > IsThereAt ? way : 0;

    private static Role? Her => RoleManager.Instance?.GetRole();

    /// <summary>Once in each frame. False when nothing is left of it.</summary>
    /// <param name="isClicked">The button is up: until then she does nothing but walk.</param>
    public bool GoOn(bool isClicked)
    {
        if (!InputControl.IsNormalInput() || Her is not { } her || isUnderWayAlready || LevelManager.Instance.GetNowLevel() != level || thing is { Exists: false })
            return false;
        if (InputControl.ForceLoseControl && !IsPushing)
        {
            isUnderWay = false;
            return IsMoving;
        }
        if (!isUnderWay)
            Begin(her);
        var reached = next is null ? null : LevelObjectTipManager.Instance.InReachFor(next);
        goal = wasInReach && reached is not null ? her.GetPosition().X
            : next?.PlaceFor(her.Reach) ?? (IsPushing ? place.X + her.GetPosition().X - PushBoxState.Instance.NowBoxInfo.BoxGO.Position.X : place.X);
        var way = Math.Abs(Way);
        Runs = isClicked && way > (Runs ? SlowsDownAt : RunsFrom);
        if (way < nearest)
            (nearest, cameNearerAt) = (way, Clock.Now);
        var isStopped = way == 0 || Clock.Now - cameNearerAt > LongestStop;
        if (!isClicked)
            return true;
        if (next is null)
            return !isStopped;
        if (reached is not null && (isStopped || (reached == next && reached.LeadsHer)))
        {
            reached.SendResult();
            return next != thing && InputControl.ForceLoseControl;
        }
        if (!isStopped || IsAboutToBeOffered(her))
            return true;
        WalkingReminder.Instance?.Show(way == 0);
        return false;
    }

    /// <summary>The thing shows its edge, as with its prompt, for as long as she is on her way.</summary>
    public void Mark(bool isOnHerWay) =>
        Outline.ShowOutline(thing?.Framed, isOnHerWay || LevelObjectTipManager.Instance.Shown?.Framed == thing?.Framed);

    private void Begin(Role her)
    {
        var leadsThere = wasInReach || IsPushing ? null : FloorPlan.FirstWay(her.GetPosition().XY, thing?.ReachFor(her.Reach).Center ?? place);
        (isUnderWay, next, nearest, cameNearerAt) = (true, leadsThere ?? thing, float.MaxValue, Clock.Now);
    }

    // A thing rests for a moment after it has been used.
    private bool IsAboutToBeOffered(Role her) =>
        next!.CanBeUsed && next.ReachFor(her.Reach).Overlaps(her.Reach) && Clock.Now - cameNearerAt < LongestRest;}
