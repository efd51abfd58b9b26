using Duskwharf.LevelEdit;
using Duskwharf.LevelEdit.Move;

namespace Duskwharf;

/// <summary>
/// Where a click has sent her. She walks to what leads on, such as a ladder, and takes it, until she is on the right floor. There she works the
/// thing, or says why she can't.
/// </summary>
public sealed class Journey(Aim aim)
{
    private const double LongestRest = 2, LongestRound = 10, UntilALadderIsDown = 0.3;
    private const float IsWorthAWord = 0.5f;
    private const int MostRides = 3;

    private readonly Walk walk = new();

    // Neither does she climb up and down for ever after a crate that comes and goes, nor jump over water into which she was sent.
    private readonly List<OperationTip> taken = [];
    private int timesCarriedOver;

    // The thing, or what leads to its floor: that is found out anew after each move.
    private OperationTip? next;
    private bool isOnFoot;
    private double restsUntil;

    // What she holds goes along her floor to where the click is, or below what hangs too high for her. For anything else she lets go of it.
    private bool bringsCrate = IsPushing && Her is { } her
        && (aim.Thing is { } thing ? Crate.WouldHelpTo(thing.ReachFor(her.Reach), her) : aim.IsPlainFloor && FloorPlan.FirstWay(her.GetPosition().XY, aim.Place) is null);

    /// <summary>She climbs, jumps or pushes. A click says what comes after that.</summary>
    public static bool CarriesOutAMove => Her?.StateMachine.CurrentState is LedState;

    /// <summary>She holds a box, and a click says where it is to go.</summary>
    public static bool IsPushing => Her?.StateMachine.CurrentState is PushBoxState;

    public Aim Aim => aim;

    /// <summary>Along her floor.</summary>
    public bool IsPlainWalk => aim.Thing is null && next is null && taken is [];

    public bool Runs => walk.Runs;

    /// <summary>How far to her right; 0 once she is there.</summary>
    public float Way => walk.Left;

    private static Role? Her => RoleManager.Instance?.GetRole();

    private static Box Crate => PushBoxState.Instance.NowBoxInfo.Box;

    private static List<PlatformJumpPoint> Edges => LevelManager.Instance.GetNowLevel()?.AllBelow<PlatformJumpPoint>() ?? [];

    private static List<Box> Boxes => LevelManager.Instance.GetNowLevel()?.AllBelow<Box>() ?? [];

    /// <summary>Once in each frame. False when nothing is left of it.</summary>
    /// <param name="isClicked">The button is up: until then she does nothing but walk.</param>
    public bool GoOn(bool isClicked)
    {
        if (aim.IsOver || !InputControl.IsNormalInput() || Her is not { } her)
            return false;
        if (IsPushing)
            return Push(her, isClicked);
        if (IsCarried())
            return true;
        if (!isOnFoot && !SetOut(her))
            return false;

        var reached = next is null ? null : LevelObjectTipManager.Instance.InReachFor(next);
        walk.GoTo(aim.IsOutOfReach || (aim.WasInReach && reached is not null) ? her.GetPosition().X : next?.PlaceFor(her.Reach) ?? aim.Place.X);
        if (!isClicked)
            return true;

        // On a box she could step past its edge.
        if (reached is not null && (walk.HasStopped || (reached == next && (reached.LeadsHer || BoxUnder(her) is not null))))
            return Use(reached, way: next != aim.Thing ? next : null);
        if (JumpFrom(her) is { } jump)
            return Use(jump.BindingOperationTip, jump.BindingOperationTip);
        if (!walk.HasStopped || IsWorthWaiting(her))
            return true;

        // Nobody talks to her up on her box who stands beside it.
        if (next is { CanBeUsed: true } && next == aim.Thing && BoxUnder(her)?.Top2BottomTip is { } down && !taken.Contains(down))
            return Use(down, down);
        SayWhy(her);
        return false;
    }

    /// <summary>The thing shows its edge, as with its prompt, for as long as she is on her way.</summary>
    public void Mark(bool isOnHerWay) =>
        Outline.ShowOutline(aim.Thing?.Framed, isOnHerWay || LevelObjectTipManager.Instance.Shown?.Framed == aim.Thing?.Framed);

    private static Box? BoxUnder(Role her) => Boxes.Find(box => box.IsUnder(her));

    private bool Push(Role her, bool isClicked)
    {
        if (bringsCrate)
            walk.GoTo(aim.PlaceFor(her) + her.GetPosition().X - Crate.Object.Position.X);
        if (!isClicked || (bringsCrate && !walk.HasStopped))
            return true;
        if (bringsCrate && aim.Thing is null && Math.Abs(walk.Left) <= IsWorthAWord)
            return false;
        bringsCrate = false;
        walk.End();
        PushBoxState.Instance.Leave();
        return true;
    }

    // By a ladder or a lift; or a thought has stopped her for a moment. What has the keys as well would have ended it.
    private bool IsCarried()
    {
        isOnFoot &= !InputControl.ForceLoseControl;
        return InputControl.ForceLoseControl || Clock.Now < restsUntil;
    }

    /// <summary>False if she would go round in a circle.</summary>
    private bool SetOut(Role her)
    {
        var way = aim.WasInReach || aim.IsOutOfReach ? null : aim.Thing is { } thing ? FloorPlan.FirstWayFor(her, thing) : FloorPlan.FirstWay(her.GetPosition().XY, aim.Place);
        if (way is null && next == aim.Thing && walk.Side * (aim.PlaceFor(her) - her.GetPosition().X) < 0)
            timesCarriedOver++;
        if (timesCarriedOver > 1 || taken.Count(one => one == way) >= MostRides)
            return false;
        (isOnFoot, next) = (true, way ?? aim.Thing);
        walk.End();
        return true;
    }

    /// <param name="way">What it is a prompt of, if it leads on. None for the thing itself: then she is done.</param>
    private bool Use(OperationTip prompt, OperationTip? way)
    {
        var letsDownALadder = way?.Object.GetAbove<FoldedLadder>() is not null;
        prompt.SendResult();
        if (way is null)
            return false;
        taken.Add(way);
        if (letsDownALadder)
            (isOnFoot, restsUntil) = (false, Clock.Now + UntilALadderIsDown);
        return letsDownALadder || InputControl.ForceLoseControl;
    }

    // At an edge, with a gap before her.
    private PlatformJumpPoint? JumpFrom(Role her) => walk.Left == 0 || her.MayWalk(walk.Left) ? null : Edges.Find(edge => edge.LeadsTo(her.GetPosition().X + walk.Left));

    // A thing rests for a moment after it has been used, somebody on his round may be up on his steps, and what she could jump onto may be on its way.
    private bool IsWorthWaiting(Role her) =>
        (walk.Left != 0 && !her.MayWalk(walk.Left) && walk.SecondsOfRest < LongestRest && !Edges.Exists(edge => edge.WaitsInVain(walk.Left)))
        || (next is { CanBeUsed: true } && (next.ReachFor(her.Reach).Overlaps(her.Reach) ? walk.SecondsOfRest < LongestRest
            : walk.SecondsOfRest < LongestRound && next.Object.GetAbove<PathAnimator>() is { GoesRound: true }));

    private void SayWhy(Role her)
    {
        var feet = her.GetPosition().XY;
        if (aim.RemarkFrom(feet, isThere: walk.Left == 0) is not 0 and var remark)
            NewEventListener.PushUnlessRunning(remark);
        else if (next is { CanBeUsed: true } || Math.Abs(walk.Left) > IsWorthAWord || aim.IsApartFrom(feet))
            WalkingReminder.Instance?.Show(() => WhatHoldsHerUp(her));
        else if (FloorPlan.GoesOnSoon(feet))
            WalkingReminder.Instance?.Show(static () => Obstacle.CrateGoesOnSoon);
    }

    private Obstacle WhatHoldsHerUp(Role her) =>
        Way != 0 ? Edges.Select(edge => edge.HoldsUp(Way)).FirstOrDefault(static obstacle => obstacle is not null) ?? Obstacle.InTheWay
        : aim.Thing?.ReachFor(her.Reach) is { } high && Boxes.Exists(box => box.WouldHelpTo(high, her)) ? Obstacle.TooHigh
        : Obstacle.OutOfReach;
}
