namespace Duskwharf;

/// <summary>
/// The way of a ray through the board. It splits once: the main ray first, and then the branch, which passes through every
/// other junction.
/// </summary>
public sealed class RayTrace
{
    private readonly RayRotateGame game;
    private readonly Stack<Ray> branches = [];

    // A ray that comes back to where it has been would go round for ever.
    private readonly HashSet<(RayRotateBlock, Direction, bool)> seen = [];

    public RayTrace(RayRotateGame game, RayRotateBlock start)
    {
        this.game = game;
        MainPoints.Add(PlaceOf(start) - game.GetOffsetByDirection(game.StartDir));
        Follow(new([new(start, game.StartDir, null)]), MainPoints, isBranch: false);
        Follow(branches, BranchPoints, isBranch: true);
    }

    /// <summary>Pairs of points, one for each straight piece.</summary>
    public List<Vector2> MainPoints { get; } = [];
    public List<Vector2> BranchPoints { get; } = [];

    public bool IsAtEnd1 { get; private set; }
    public bool IsAtEnd2 { get; private set; }

    /// <summary>The piece of the main ray with which the branch begins. -1 without one.</summary>
    public int StartSecondLineIndex { get; private set; } = -1;

    private static Vector2 PlaceOf(RayRotateBlock block) => block.Object.LocalPosition.XY;

    private void Follow(Stack<Ray> rays, List<Vector2> points, bool isBranch)
    {
        while (rays.TryPop(out var ray))
        {
            var (block, travel, opening) = ray;
            if (!seen.Add((block, travel, isBranch)))
                continue;
            if (opening is { } point)
                points.Add(point);
            var exits = block.Exits(travel, isBranch);
            var passesStraight = exits == (travel, null);
            if (block.MyType == RayRotateBlockType.ThreeRoad && !isBranch)
                StartSecondLineIndex = (points.Count - 1) / 2;
            if (!passesStraight)
                points.Add(PlaceOf(block) - game.GetOffsetByDirection(travel) * Depth(block, exits) / game.BlockSize);
            if (exits is not var (first, second))
                continue;
            Leave(block, first, rays, points, passesStraight);
            if (second is { } other)
                Leave(block, other, branches, BranchPoints, isStraight: false);
        }
    }

    // How far before the middle of a block the ray turns or ends.
    private float Depth(RayRotateBlock block, (Direction, Direction?)? exits) =>
        exits is not null ? game.RoadOffset1 : block.MyType == RayRotateBlockType.Point ? game.PointOffset : game.RoadOffset2;

    private void Leave(RayRotateBlock block, Direction exit, Stack<Ray> rays, List<Vector2> points, bool isStraight)
    {
        var edge = game.GetOffsetByDirection(exit);
        Vector2? opening = isStraight ? null : PlaceOf(block) + edge * game.RoadOffset1 / game.BlockSize;
        if (game.GetConnectionBlock(block, exit) is { } next)
        {
            rays.Push(new(next, exit, opening));
            return;
        }
        if (opening is { } point)
            points.Add(point);
        points.Add(PlaceOf(block) + edge);
        if ((block.ABPos, exit) == (game.EndPos1, game.EndDir1))
            IsAtEnd1 = true;
        else if ((block.ABPos, exit) == (game.EndPos2, game.EndDir2))
            IsAtEnd2 = true;
    }

    /// <param name="Opening">Where its next piece begins; none while it goes straight on. Drawn when it is followed, so that the pieces of several branches don't mix.</param>
    private sealed record Ray(RayRotateBlock Block, Direction Travel, Vector2? Opening);
}
