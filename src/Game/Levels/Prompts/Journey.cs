using Duskwharf.LevelEdit;
using Duskwharf.LevelEdit.Move;

namespace Duskwharf;

/// <summary>
/// Where a click has sent her: to a place, or to a thing, which she works as soon as she can. Ladders, stairs and jumps are a part of her way,
/// and so is a step down from a box, or up to what hangs above it.
/// </summary>
/// <param name="thing">None for a place.</param>
/// <param name="pointer">Where that was seen as it was clicked on.</param>
public sealed class Journey(Vector2 place, OperationTip? thing, Vector2 pointer)
{
    public const float RunsFrom = 3;

    private const double LongestStop = 0.3, LongestRest = 2, LongestRound = 10;
    private const float IsThereAt = 0.05f, SlowsDownAt = 1, IsWorthAWord = 0.5f;
    private const int MostRides = 3;

    private readonly SceneObject? level = LevelManager.Instance.GetNowLevel();
    private readonly bool wasInReach = thing is not null && LevelObjectTipManager.Instance.InReachFor(thing) is not null;

    // Or the second click on a ladder would bring her down again.
    private readonly bool isBeingDone = CarriesOutAMove && thing is not null && LevelObjectTipManager.Instance.LastUsed?.IsForTheSameAs(thing) == true;

    private readonly Detail? detail = Detail.At(place);

    // That may have gone on by the time that she is below it.
    private readonly ElectromagneticGripper? gripper = thing is null ? LevelManager.Instance.GetNowLevel()?.AllBelow<ElectromagneticGripper>().Find(gripper => gripper.Shows(place)) : null;

    // The thing, or what leads to its floor: that is found out anew after each move.
    private OperationTip? next;
    private bool isOnFoot, hasLeftTheFloor, hasBroughtIt;

    // Whatever she holds goes along her floor to where the click is, or below what hangs too high for her. For anything else she lets go of it,
    // and also if it doesn't go there.
    private bool letsGo = IsPushing && (thing is not null || Detail.At(place) is not null || (Her is { } her && FloorPlan.FirstWay(her.GetPosition().XY, place) is not null));

    private float goal = place.X, nearest;
    private double cameNearerAt, restsUntil;

    // He jumps over water whichever way he comes, and would do so for ever if he was sent into it. Nor does she climb up and down for ever after
    // a crate that comes and goes.
    private int side, timesCarriedOver;
    private readonly List<OperationTip> taken = [];

    /// <summary>She climbs, jumps or pushes. A click says what comes after that.</summary>
    public static bool CarriesOutAMove => Her?.StateMachine.CurrentState is LedState;

    /// <summary>She holds a box, and a click says where it is to go.</summary>
    public static bool IsPushing => Her?.StateMachine.CurrentState is PushBoxState;

    public OperationTip? Thing => thing;

    public Vector2 Pointer => pointer;

    /// <summary>Along her floor.</summary>
    public bool IsPlainWalk => thing is null && next is null && !hasLeftTheFloor;

    public bool Runs { get; private set; }

    /// <summary>How far to her right; 0 once she is there.</summary>
    public float Way => !LetsGo && !IsOutOfReach && Her is { } her && goal - her.GetPosition().X is var way && Math.Abs(way) > IsThereAt ? way : 0;

    private static Role? Her => RoleManager.Instance?.GetRole();

    private bool IsOutOfReach => thing is null && detail is { IsOutOfReach: true };

    private bool LetsGo => letsGo && IsPushing && !BringsWhatSheHolds;

    private bool BringsWhatSheHolds => !hasBroughtIt && thing is not null && Her is { } her && PushBoxState.Instance.NowBoxInfo.Box.WouldHelpTo(thing.ReachFor(her.Reach), her);

    /// <summary>Once in each frame. False when nothing is left of it.</summary>
    /// <param name="isClicked">The button is up: until then she does nothing but walk.</param>
    public bool GoOn(bool isClicked)
    {
        if (!InputControl.IsNormalInput() || Her is not { } her || isBeingDone || thing is { Exists: false } || LevelManager.Instance.GetNowLevel() != level)
            return false;
        if (LetsGo && isClicked)
            PushBoxState.Instance.Leave();

        // A ladder or a lift carries her, or a thought has stopped her for a moment. What has the keys as well would have ended it.
        if (InputControl.ForceLoseControl && (LetsGo || !IsPushing))
        {
            (isOnFoot, hasLeftTheFloor) = (false, true);
            return true;
        }
        if (Clock.Now < restsUntil)
            return true;
        if (!isOnFoot)
            SetOut(her);
        if (timesCarriedOver > 1 || taken.Count(way => way == next) > MostRides)
            return false;

        var reached = next is null ? null : LevelObjectTipManager.Instance.InReachFor(next);
        var before = goal;
        goal = wasInReach && reached is not null ? her.GetPosition().X : next?.PlaceFor(her.Reach) ?? place.X;
        goal += PlaceBehindTheBox(her);
        side = Math.Sign(Way);
        if (goal != before)
            nearest = float.MaxValue;
        var isStopped = IsStopped();
        Runs = Math.Abs(Way) > (Runs ? SlowsDownAt : RunsFrom);
        if (!isClicked)
            return true;
        if (isStopped && IsPushing && BringsWhatSheHolds)
            return hasBroughtIt = true;
        if (isStopped && IsPushing && Math.Abs(Way) > IsWorthAWord)
            return letsGo = true;

        // On a box she could step past its edge.
        if (reached is not null && (isStopped || (reached == next && (reached.LeadsHer || BoxUnder(her) is not null))))
        {
            var letsDownALadder = next != thing && next?.Object.GetAbove<FoldedLadder>() is not null;
            reached.SendResult();

            // That is there in a moment.
            if (letsDownALadder)
                (isOnFoot, restsUntil) = (false, Clock.Now + LongestStop);
            return next != thing && (letsDownALadder || InputControl.ForceLoseControl);
        }
        if (Way != 0 && !her.MayWalk(Way))
        {
            // At an edge, with a gap before her. What she could jump onto may be on its way.
            if (level?.AllBelow<PlatformJumpPoint>().Find(edge => edge.LeadsTo(goal)) is { } edge)
                return IsCarriedBy(edge.BindingOperationTip);
            if (Clock.Now - cameNearerAt < LongestRest && level?.AllBelow<PlatformJumpPoint>().Exists(edge => edge.WaitsInVain(Way)) != true)
                return true;
        }
        if (!isStopped || IsAboutToBeOffered(her))
            return true;

        // Nobody talks to her up on her box who stands beside it.
        if (next is { CanBeUsed: true } && next == thing && BoxUnder(her)?.Top2BottomTip is { } down && !taken.Contains(down))
            return IsCarriedBy(down);
        if (detail is { EventID: not 0 } && !detail.Carries(her.GetPosition().XY) && (thing is null || (Way != 0 && detail.Thing is not null)))
            detail.Comment();
        else if (Way == 0 && gripper is { HoldsForGood: true } && !gripper.HangsOver(her.GetPosition().XY))
            NewEventListener.PushUnlessRunning(gripper.HeldEventID);
        else if (next is { CanBeUsed: true } || Math.Abs(Way) > IsWorthAWord || (thing is null && FloorPlan.IsApart(her.GetPosition().XY, place)) || gripper?.HangsOver(her.GetPosition().XY) == true)
            WalkingReminder.Instance?.Show(() => WhatHoldsHerUp(her));
        else if (FloorPlan.GoesOnSoon(her.GetPosition().XY))
            WalkingReminder.Instance?.Show(static () => Obstacle.CrateGoesOnSoon);
        return false;
    }

    /// <summary>The thing shows its edge, as with its prompt, for as long as she is on her way.</summary>
    public void Mark(bool isOnHerWay) =>
        Outline.ShowOutline(thing?.Framed, isOnHerWay || LevelObjectTipManager.Instance.Shown?.Framed == thing?.Framed);

    private static float PlaceBehindTheBox(Role her) => IsPushing ? her.GetPosition().X - PushBoxState.Instance.NowBoxInfo.BoxGO.Position.X : 0;

    private Box? BoxUnder(Role her) => level?.AllBelow<Box>().Find(box => box.IsUnder(her));

    private bool IsCarriedBy(OperationTip way)
    {
        taken.Add(way);
        way.SendResult();
        return InputControl.ForceLoseControl;
    }

    private void SetOut(Role her)
    {
        var reach = thing?.ReachFor(her.Reach);
        var step = reach is { } high ? level?.AllBelow<Box>().Find(box => box.IsStepTo(high, her)) : null;
        var leadsThere = wasInReach || IsPushing || IsOutOfReach ? null
            : FloorPlan.FirstWay(her.GetPosition().XY, step?.BottomPoint?.Position.XY ?? (reach is { } area ? FloorPlan.PlaceIn(area) : place)) ?? (step?.IsUnder(her) == false ? step.Bottom2TopTip : null);
        if (leadsThere is null && next == thing && side * ((thing?.PlaceFor(her.Reach) ?? place.X) - her.GetPosition().X) < 0)
            timesCarriedOver++;
        if (leadsThere is not null)
            taken.Add(leadsThere);
        (isOnFoot, next, nearest, cameNearerAt) = (true, leadsThere ?? thing, float.MaxValue, Clock.Now);
    }

    private Obstacle WhatHoldsHerUp(Role her) =>
        Way != 0 ? level?.AllBelow<PlatformJumpPoint>().Find(edge => edge.WaitsForCrates(Way)) is not { } edge ? Obstacle.InTheWay
            : edge.WouldLeadOn() ? Obstacle.NoBreak : Obstacle.CratesHangElsewhere
        : thing?.ReachFor(her.Reach) is { } high && level?.AllBelow<Box>().Exists(box => box.WouldHelpTo(high, her)) == true ? Obstacle.TooHigh : Obstacle.OutOfReach;

    // She is there, or something is in her way.
    private bool IsStopped()
    {
        var way = Math.Abs(Way);
        if (way < nearest)
            (nearest, cameNearerAt) = (way, Clock.Now);
        return way == 0 || Clock.Now - cameNearerAt > LongestStop;
    }

    // A thing rests for a moment after it has been used, and somebody on his round may be up on his steps.
    private bool IsAboutToBeOffered(Role her) => next is { CanBeUsed: true } && Clock.Now - cameNearerAt is var waits
        && (next.ReachFor(her.Reach).Overlaps(her.Reach) ? waits < LongestRest : waits < LongestRound && next.Object.GetAbove<PathAnimator>() is { GoesRound: true });
}
