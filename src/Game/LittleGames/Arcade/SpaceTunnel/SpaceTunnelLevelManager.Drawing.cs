/*
 * Draws at random the hole, the obstacles and perhaps one star of a road, as cells of three lanes
 * and rows 0 to 28. Draw first settles the direction and the hole, then the obstacles, and last
 * the star, which has to fit around them. The steps share a Drafts, whose Free and Used rows
 * record what earlier steps took, so their order matters. CreatNewLevel calls Draw, then chooses
 * the road and places the cells.
 */
namespace Duskwharf;

// What lies on a road. One lane is always left open, or opens in time.
public sealed partial class SpaceTunnelLevelManager
{
    private const int ALL_HOLE_NUM = 28, MAX_HOLE_NUM = 5, MAX_EACH_HOLE_NUM = 3;
    private const int Mid_DONT_SHOW = 12, SIDE_DONT_SHOW = 5, BETWEEN_MID_SIDE = 8;
    private const int DONT_SHOW_BETWEEN_OBSTACLE = 3, REWARD_BETWEEN_MID_SIDE = 5, REWARD_SHOW_LEVEL = 5;
    private const float MidWeight = 3.5f, SideWeight = 1, SideShow = 0.5f, LeftAndRightShow = 0.5f, REWARD_PROBABILITY = 0.8f;
    private const int Left = 0, Middle = 1, Right = 2;

    // Kept between the roads, so that drawing one makes no garbage.
    private static readonly PerWorld<Drafts> drafts = new(() => new());

    /// <summary>A lane from the left, and a row from the bottom.</summary>
    public readonly record struct Cell(int Lane, int Row);

    public sealed class Level
    {
        public int Id;

        /// <summary>It is flown from the bottom to the top.</summary>
        public bool IsUp;

        /// <summary>The road, from the left.</summary>
        public int Location;

        public readonly List<Cell> BlackHoleList = [], ObstacleList = [], RewardList = [];
    }

    /// <summary>Draws all but the road.</summary>
    public static void Draw(Level level, int score)
    {
        // The caller uses the same record for each road, so the cells of the last one have to go
        // first.
        level.BlackHoleList.Clear();
        level.ObstacleList.Clear();
        level.RewardList.Clear();
        level.IsUp = Rng.Float(0, 1) < 0.5f;
        level.BlackHoleList.Add(new(Middle, level.IsUp ? ALL_HOLE_NUM : 0));
        var draft = drafts.Value;
        draft.Clear();
        DrawObstacles(level, draft);
        if (score >= REWARD_SHOW_LEVEL && Rng.Float(0, 1) <= REWARD_PROBABILITY)
            DrawReward(level, draft);
    }

    private static void DrawObstacles(Level level, Drafts draft)
    {
        var (left, middle, right) = Count(draft);
        Put(level, draft, Middle, middle);
        // With obstacles due in all three lanes, the side with fewer, or the left if they are
        // equal, gives way near the middle ones. This needs the middle's rows in Used, and must
        // come before the sides are filled.
        if (left > 0 && middle > 0 && right > 0)
            KeepOpen(draft.Free[left <= right ? Left : Right], draft.Used[Middle]);
        Put(level, draft, Left, left);
        Put(level, draft, Right, right);
    }

    /// <summary>
    /// Makes five tries. With 4 free rows in the middle and 18 on each side, the middle's chance is
    /// 4 * 3.5 / (4 * 3.5 + 36) = 0.28. A try that misses the middle, or finds it full with three,
    /// places nothing half the time and otherwise goes to a side.
    /// </summary>
    private static (int Left, int Middle, int Right) Count(Drafts draft)
    {
        var (left, middle, right) = (0, 0, 0);
        var ofMiddle = draft.Free[Middle].Count * MidWeight;
        var chance = ofMiddle / (ofMiddle + (draft.Free[Left].Count + draft.Free[Right].Count) * SideWeight);
        for (var i = 0; i < MAX_HOLE_NUM; i++)
        {
            if (middle < MAX_EACH_HOLE_NUM && Rng.Float(0, 1) <= chance)
                middle++;
            else if (Rng.Float(0, 1) >= SideShow)
                continue;
            else if (Rng.Float(0, 1) < LeftAndRightShow && left < MAX_EACH_HOLE_NUM)
                left++;
            else
                right++;
        }
        return (left, middle, right);
    }

    /// <summary>
    /// Strikes out side rows less than 8 from a middle obstacle. One at row 13 leaves only 21 to
    /// 23; two at 13 and 16 leave none, and Put then places nothing there. It runs backwards so
    /// that a removal does not shift rows still to be checked.
    /// </summary>
    private static void KeepOpen(List<int> side, List<int> middle)
    {
        for (var i = side.Count - 1; i >= 0; i--)
        {
            if (DistanceTo(middle, side[i]) < BETWEEN_MID_SIDE)
                side.RemoveAt(i);
        }
    }

    /// <summary>
    /// Stops early when the lane has no free rows left. Moving each row from Free to Used keeps
    /// obstacles off one another, and the star off them.
    /// </summary>
    private static void Put(Level level, Drafts draft, int lane, int count)
    {
        var free = draft.Free[lane];
        for (; count > 0 && free.Count > 0; count--)
        {
            var at = Rng.Int(0, free.Count);
            level.ObstacleList.Add(new(lane, free[at]));
            draft.Used[lane].Add(free[at]);
            free.RemoveAt(at);
        }
    }

    private static void DrawReward(Level level, Drafts draft)
    {
        var places = draft.Places;
        for (var lane = Left; lane <= Right; lane++)
        {
            foreach (var row in draft.Free[lane])
                places.Add(new(lane, row));
            // Rows 6 to 12 and 17 to 23 of the middle are closed to obstacles but may hold a star.
            for (var row = SIDE_DONT_SHOW + 1; lane == Middle && row <= ALL_HOLE_NUM - SIDE_DONT_SHOW; row++)
            {
                if (row is <= Mid_DONT_SHOW or > ALL_HOLE_NUM - Mid_DONT_SHOW)
                    places.Add(new(lane, row));
            }
        }
        while (places.Count > 0)
        {
            var at = Rng.Int(0, places.Count);
            if (CanBeReached(places[at], draft))
            {
                level.RewardList.Add(places[at]);
                return;
            }
            // A place out of reach is struck out and another drawn, so the loop ends even when no
            // place will do, and the road then has no star.
            places.RemoveAt(at);
        }
    }

    // From a side lane there must be time to come back between its own obstacles and those in the middle.
    private static bool CanBeReached(Cell place, Drafts draft)
    {
        var (own, middle) = (draft.Used[place.Lane], draft.Used[Middle]);
        if (DistanceTo(own, place.Row) < DONT_SHOW_BETWEEN_OBSTACLE)
            return false;
        if (place.Lane == Middle || middle.Count == 0)
            return true;
        var (above, below, highest, lowest) = (int.MaxValue, int.MinValue, int.MinValue, int.MaxValue);
        foreach (var row in own)
            (above, below) = (row > place.Row ? Math.Min(above, row) : above, row < place.Row ? Math.Max(below, row) : below);
        foreach (var row in middle)
            (highest, lowest) = (Math.Max(highest, row), Math.Min(lowest, row));
        // The next obstacle above in the star's lane must be 5 rows beyond the highest in the
        // middle, and likewise below. For a star at 10 and a middle obstacle at 14, one at 20 in
        // its lane is far enough (6), one at 18 is not (4). The untouched limits mean that there
        // is none on that side.
        return (above == int.MaxValue || above - highest >= REWARD_BETWEEN_MID_SIDE)
            && (below == int.MinValue || lowest - below >= REWARD_BETWEEN_MID_SIDE);
    }

    private static int DistanceTo(List<int> rows, int row)
    {
        // Stays at the largest value for an empty list, so a lane without obstacles passes the
        // distance checks.
        var nearest = int.MaxValue;
        foreach (var other in rows)
            nearest = Math.Min(nearest, Math.Abs(other - row));
        return nearest;
    }

    /// <summary>By lane, the rows that may still be taken and those that are.</summary>
    private sealed class Drafts
    {
        public readonly List<int>[] Free = [[], [], []], Used = [[], [], []];
        public readonly List<Cell> Places = [];

        public void Clear()
        {
            Places.Clear();
            for (var lane = Left; lane <= Right; lane++)
            {
                Used[lane].Clear();
                Free[lane].Clear();
                // Leaves rows 13 to 16 free in the middle and 6 to 23 on each side.
                var atTheEnds = lane == Middle ? Mid_DONT_SHOW : SIDE_DONT_SHOW;
                for (var row = atTheEnds + 1; row <= ALL_HOLE_NUM - atTheEnds; row++)
                    Free[lane].Add(row);
            }
        }
    }
}
