using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>How the floors of the level hang together by ladders, stairs, jumps and lifts.</summary>
public static class FloorPlan
{
    public const float Edge = 0.3f, HeightOfARoom = 3.2f;

    /// <summary>It may slope, and so have several shapes. A level has one.</summary>
    private static readonly object ground = new();

    /// <summary>The first of them on her way to a place. None where she is on its floor, or nothing leads there.</summary>
    public static OperationTip? FirstWay(Vector2 feet, Vector2 place)
    {
        if (FloorOf(feet) is not { } hers)
            return null;
        var (areas, end) = (Landings, LandingAt(place));
        if (end is { AreaType: JumpDownArea.Type.Platform } && !IsWithinJumps(areas, end))
            return null;

        // What hangs on chains is no floor.
        var ways = (LevelManager.Instance.GetNowLevel()?.AllBelow<ILeadsOn>() ?? []).SelectMany(thing => thing.WaysFor(feet)).Select(static way => (Way: way, From: FloorOf(way.From), To: FloorOf(way.To))).ToList();
        if (end is null or { AreaType: JumpDownArea.Type.Ground } && WayTo(place) is { } way)
            return way;

        // She gets there by jumps, from the nearest firm place that is hers or to which something leads.
        return end is null || areas.Exists(area => area.IsUnder(feet)) ? null
            : areas.Where(static area => area.AreaType == JumpDownArea.Type.Ground).OrderBy(area => Vector2.Distance(area.Object.Position.XY, place))
                .Select(area => (IsHers: FloorOf(area.Object.Position.XY) == hers, Way: WayTo(area.Object.Position.XY))).FirstOrDefault(static one => one.IsHers || one.Way is not null).Way;

        // Back from the place, so that whatever meets her floor is the first.
        OperationTip? WayTo(Vector2 place)
        {
            var (known, open) = (new HashSet<object?> { null }, new PriorityQueue<(object? Floor, OperationTip? First), int>());
            open.Enqueue((FloorOf(place), null), 0);
            while (open.TryDequeue(out var at, out var cost))
            {
                if (at.Floor == hers)
                    return at.First;
                if (!known.Add(at.Floor))
                    continue;
                foreach (var (way, from, _) in ways.Where(one => one.To == at.Floor))
                    open.Enqueue((from, way.Tip), cost + way.Cost);
            }
            return null;
        }
    }

    /// <summary>On her way to a thing. A crate below what hangs too high for her is the last part of it.</summary>
    public static OperationTip? FirstWayFor(Role her, OperationTip thing)
    {
        var (feet, reach) = (her.GetPosition().XY, thing.ReachFor(her.Reach));
        var step = LevelManager.Instance.GetNowLevel()?.AllBelow<Box>().Find(box => box.IsStepTo(reach, her));
        return FirstWay(feet, step?.BottomPoint?.Position.XY ?? PlaceIn(reach)) ?? (step?.IsUnder(her) == false ? step.Bottom2TopTip : null);
    }

    /// <summary>A place from which a thing is in reach, and that has a floor: the area of what lies off the quay goes beyond it.</summary>
    private static Vector2 PlaceIn(Bounds reach) =>
        ((float[])[0.5f, 0.1f, 0.9f]).Select(part => reach.At(new(part, 0.5f))).FirstOrDefault(static place => FloorOf(place) is not null, reach.Center);

    /// <summary>That is another floor than hers, whatever hangs between her and the place.</summary>
    public static bool IsApart(Vector2 feet, Vector2 place) => !Landings.Exists(area => area.IsUnder(feet) && area.IsBelow(place))
        && (LandingAt(place) is { } landing ? !landing.IsUnder(feet) : FloorOf(feet) is { } hers && FloorOf(place) is { } there && hers != there);

    /// <summary>She hangs on a crate that is to travel on, and not just beside one on a ledge.</summary>
    public static bool GoesOnSoon(Vector2 feet) => Landings.FindAll(area => area.IsUnder(feet)) is not [] and var under && under.TrueForAll(static area => area.GoesOnSoon);

    private static List<JumpDownArea> Landings => RepairPlatformManager.Instance?.LevelObjectModual.GetJumpDownAreaByLevelID(LevelManager.Instance.LevelId) ?? [];

    /// <summary>From firm ground, over other platforms if need be.</summary>
    private static bool IsWithinJumps(List<JumpDownArea> areas, JumpDownArea end)
    {
        var (known, open) = (new HashSet<JumpDownArea> { end }, new Queue<JumpDownArea>([end]));
        while (open.TryDequeue(out var to))
        {
            if (to.AreaType == JumpDownArea.Type.Ground)
                return true;
            areas.FindAll(from => from.Object.AllBelow<PlatformJumpPoint>(inactiveToo: true).Exists(edge => edge.Reaches(to)) && known.Add(from)).ForEach(open.Enqueue);
        }
        return false;
    }

    private static JumpDownArea? LandingAt(Vector2 place) => Landings.Where(area => area.IsBelow(place)).MaxBy(static area => area.Height);

    // The room above it is a part of it, and its edge is seen below it.
    private static object? FloorOf(Vector2 place)
    {
        const float Step = 0.05f;
        var from = place + new Vector2(0, Edge);
        if (Physics.Ray(from, -Vector2.UnitY, Edge + HeightOfARoom, Def.Mask.Floor) is not { } floor)
            return null;

        // A lift or a platform may be let into it, and she walks right over that.
        return Physics.Ray(from, -Vector2.UnitY, Edge + HeightOfARoom, Def.Mask.Ground) is { } below && floor.Point.Y - below.Point.Y < Step ? ground
            : floor.Object.GetAbove<LiftTrigger>()?.Stop is { } stop ? FloorOf(stop) : floor.Shape;
    }
}
