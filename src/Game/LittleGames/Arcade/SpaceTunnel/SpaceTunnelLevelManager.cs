namespace Duskwharf;

/// <summary>
/// Puts up the road of each flight, and what drifts on it. The things are made once and then moved, since a road lasts no longer
/// than two seconds.
/// </summary>
[Needs("EventReceiver/BlackHole", "EventReceiver/Obstacle", "EventReceiver/Reward", "EventReceiver/PassWay")]
public sealed partial class SpaceTunnelLevelManager : Component
{
    public required SceneObject BlackHoleTemplate, ObstacleTemplate, RewardTemplate;

    /// <summary>The obstacles take turns with them.</summary>
    public List<Sprite> ObstacleSprites = [];

    private const float HOLE_BOTTOM_Y = -3.4f, HOLE_TOP_Y = 3.45f, HOLE_SIDE = 5.38f, BACKGROUND_SIDE = 3.6f, BACKGROUND_Y = 0;
    private const int EACH_LEVEL_WAY = 3, ALL_LEVEL = 3;

    private readonly Level level = new();

    private int OldRandomNum_, RandomNum_;

    public enum Road
    {
        left,
        middle,
        right,
    }

    public enum HoleType
    {
        Black,
        Obstacle,
        Reward,
    }

    /// <summary>Draws the next road and puts it up. The record is used again by the next call.</summary>
    public Level CreatNewLevel()
    {
        var score = SpaceTunnel.Instance?.LastScore ?? 0;
        Draw(level, score);
        ChooseRoad(score);
        level.Location = RandomNum_;
        Place(HoleType.Black, level.BlackHoleList);
        Place(HoleType.Obstacle, level.ObstacleList);
        Place(HoleType.Reward, level.RewardList);
        return level;
    }

    private void ChooseRoad(int score)
    {
        do
            RandomNum_ = score == 0 ? (int)Road.middle : Rng.Int(0, ALL_LEVEL);
        while (score != 0 && RandomNum_ == OldRandomNum_);
        OldRandomNum_ = RandomNum_;
        Object.Need("EventReceiver/PassWay").LocalPosition = new((RandomNum_ - (int)Road.middle) * BACKGROUND_SIDE, BACKGROUND_Y, 0);
    }

    private void Place(HoleType type, List<Cell> cells)
    {
        var (container, template) = type switch
        {
            HoleType.Black => (Object.Need("EventReceiver/BlackHole"), BlackHoleTemplate),
            HoleType.Obstacle => (Object.Need("EventReceiver/Obstacle"), ObstacleTemplate),
            _ => (Object.Need("EventReceiver/Reward"), RewardTemplate),
        };
        // Switched off first, so that whoever touches one again enters it anew.
        for (var i = 0; i < container.ChildCount; i++)
            container.Child(i).Active = false;
        for (var i = 0; i < cells.Count; i++)
        {
            var thing = i < container.ChildCount ? container.Child(i) : Make(type, template, container);
            thing.LocalPosition = PlaceOf(cells[i]);
            thing.LocalAngle = level.IsUp ? 0 : 180;
            thing.Active = true;
        }
    }

    private SceneObject Make(HoleType type, SceneObject template, SceneObject container)
    {
        var made = Templates.Clone(template, container);
        if (type == HoleType.Obstacle && ObstacleSprites.Count > 0)
            made.Need<SpriteRenderer>().Sprite = ObstacleSprites[made.SiblingIndex % ObstacleSprites.Count];
        return made;
    }

    private Vector3 PlaceOf(Cell cell)
    {
        const float Lane = 2 * HOLE_SIDE / (EACH_LEVEL_WAY * ALL_LEVEL), Row = (HOLE_TOP_Y - HOLE_BOTTOM_Y) / ALL_HOLE_NUM;
        return new((cell.Lane + 0.5f + level.Location * EACH_LEVEL_WAY) * Lane - HOLE_SIDE, cell.Row * Row + HOLE_BOTTOM_Y, 0);
    }
}
