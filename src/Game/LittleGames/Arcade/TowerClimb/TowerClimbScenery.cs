/*
 * Keeps the view and the chimney walls with the goat as it climbs. Both components look the goat
 * up through TowerClimb.Instance in the late frame, once its own frame step has moved it, and do
 * nothing while it is missing. The background also waits for its Init, which measures the tiles.
 */
namespace Duskwharf;

/// <summary>The game's own camera, always at the same height above the goat. The host's camera rests meanwhile.</summary>
public sealed class TowerClimbFollowCamera : Component
{
    public float FollowX, FollowY = 2;

    private static readonly Color[] camera_colors =
    [
        Color.FromBytes(245, 230, 150), Color.FromBytes(150, 245, 155), Color.FromBytes(240, 155, 195), Color.FromBytes(155, 200, 240),
        Color.FromBytes(155, 155, 240),
    ];

    private Vector3 targetPos;

    /// <summary>Gives the ground behind everything one of five colours.</summary>
    public void SetBackColor() => Object.Need<Camera>().Clear = camera_colors[Rng.Int(0, camera_colors.Length)];

    protected override void OnCreate() => targetPos = new(FollowX, FollowY, Object.Position.Z);

    protected override void OnActivate() => LittleGameViewEx.Instance?.Camera2D?.Enabled = false;

    protected override void OnDeactivate() => LittleGameViewEx.Instance?.Camera2D?.Enabled = true;

    protected override void OnLateFrame()
    {
        if (TowerClimb.Instance is not { MyHero: { Exists: true } hero })
            return;
        var place = hero.Object.Position;
        // Only the depth is the camera's own; sideways and in height it is the goat's place plus
        // the offsets.
        targetPos = new(place.X + FollowX, place.Y + FollowY, Object.Position.Z);
        Object.Position = targetPos;
    }
}

/// <summary>Two tiles of chimney that leapfrog: the one that the goat is in, and the one above.</summary>
public sealed class TowerClimbBgSpowner : Component
{
    public required SceneObject bgItem_1, bgItem_2;

    private float distance;
    private int heroindex;
    private bool isInitialised;

    public void Init()
    {
        // Measured once, from where the scene has put the tiles. They must lie apart, as
        // OnLateFrame divides by this.
        if (!isInitialised)
            distance = Vector3.Distance(bgItem_1.LocalPosition, bgItem_2.LocalPosition);
        isInitialised = true;
        Place(0);
    }

    protected override void OnLateFrame()
    {
        if (!isInitialised || TowerClimb.Instance is not { MyHero: { Exists: true } hero })
            return;
        var index = (int)MathF.Floor(hero.Object.LocalPosition.Y / distance);
        if (index != heroindex)
            Place(index);
    }

    private void Place(int index)
    {
        heroindex = index;
        // The tile that the goat enters stays where it is. With a distance of 10, index 2 puts
        // bgItem_1 at 20 and bgItem_2 at 30; at index 3 bgItem_2 stays at 30 and bgItem_1 moves to
        // 40.
        var (lower, upper) = index % 2 == 0 ? (bgItem_1, bgItem_2) : (bgItem_2, bgItem_1);
        lower.LocalPosition = new(0, distance * index, 0);
        upper.LocalPosition = new(0, distance * (index + 1), 0);
    }
}
