using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>How the floors of the level hang together by ladders, stairs and jumps.</summary>
public static class FloorPlan
{
    /// <summary>The first of them on her way to a place. None where she is on its floor, or nothing leads there.</summary>
    public static OperationTip? FirstWay(Vector2 feet, Vector2 place)
    {
        if (FloorOf(feet) is not { } hers || FloorOf(place) is not { } goal)
            return null;
        var ways = (LevelManager.Instance.GetNowLevel()?.AllBelow<ObstacleObject>() ?? [])
            .SelectMany(static thing => thing.Ways).Select(static way => (way.Tip, From: FloorOf(way.From), To: FloorOf(way.To))).ToList();

        // Back from the place, so that the one that meets her floor is the first.
        var (known, open) = (new HashSet<Shape?> { goal, null }, new Queue<Shape?>([goal]));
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

    // Whoever stands on it fills the space above it, and its edge is seen below it.
    private static Shape? FloorOf(Vector2 place)
    {
        const float Edge = 0.3f, Height = 1.6f;
        return Physics.Ray(place + new Vector2(0, Edge), -Vector2.UnitY, Edge + Height, Def.Mask.Floor)?.Shape;
    }
}
