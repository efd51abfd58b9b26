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
        var level = LevelManager.Instance.GetNowLevel();
        var ways = (level?.AllBelow<ObstacleObject>() ?? []).SelectMany(static thing => thing.Ways)
            .Concat((level?.AllBelow<FoldedLadder>() ?? []).Select(static ladder => ladder.Way)).ToList();
        var lifts = level?.AllBelow<LiftTrigger>() ?? [];
        var (areas, end) = (Landings, LandingAt(place));

        if (end is { AreaType: JumpDownArea.Type.Platform } && !IsWithinJumps(areas, end))
            return null;

        // What hangs on chains is no floor.
        if (end is null or { AreaType: JumpDownArea.Type.Ground } && WayTo(place) is { } way)
            return way;

        // She gets there by jumps, from the nearest firm place that is hers or to which something leads.
        return end is null || areas.Exists(area => area.IsUnder(feet)) ? null
            : areas.Where(static area => area.AreaType == JumpDownArea.Type.Ground).OrderBy(area => Vector2.Distance(area.Object.Position.XY, place))
                .Select(area => (IsHers: FloorOf(area.Object.Position.XY) == hers, Way: WayTo(area.Object.Position.XY))).FirstOrDefault(static one => one.IsHers || one.Way is not null).Way;

        // A lift may take several rides, and so she climbs if she can, unless she is in it already. At one without power she is told so.
        OperationTip? WayTo(Vector2 place) => FloorOf(place) is not { } goal || goal == hers ? null
            : (lifts.Exists(lift => lift.Carries(feet)) ? null : FirstOf(goal, ways))
                ?? FirstOf(goal, [.. ways, .. lifts.Where(static lift => lift.HasPower).SelectMany(static lift => lift.Ways)])
                ?? FirstOf(goal, [.. ways, .. lifts.SelectMany(static lift => lift.Ways)]);

        OperationTip? FirstOf(object goal, List<(OperationTip? Tip, Vector2 From, Vector2 To)> all)
        {
            var ways = all.ConvertAll(static way => (way.Tip, From: FloorOf(way.From), To: FloorOf(way.To)));

            // Back from the place, so that the one that meets her floor is the first.
            var (known, open) = (new HashSet<object?> { goal, null }, new Queue<object?>([goal]));
            while (open.TryDequeue(out var floor) && floor != hers)
            {
                foreach (var way in ways.Where(way => way.To == floor && known.Add(way.From)))
                {
                    if (way.From == hers)
                        return way.Tip;
                    open.Enqueue(way.From);
                }
            }
            return null;
        }
    }

    /// <summary>A place from which a thing is in reach, and that has a floor: the area of what lies off the quay goes beyond it.</summary>
    public static Vector2 PlaceIn(Bounds reach) =>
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
