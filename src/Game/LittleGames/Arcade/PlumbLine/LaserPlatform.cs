/*
 * Lets a platform fire lasers at a steady interval, from a side picked at random among those
 * allowed. OnStartup works out a starting point for each side; OnFrame counts down, shows the
 * warning and calls Shoot, which makes a laser turned to that side and releases it. The laser then
 * flies on its own until it touches something or its time is up, and a hit on the player is
 * reported to PlatformGameManager.
 */
namespace Duskwharf;

/// <summary>Shoots from its sides. Its object lies at its lower left corner.</summary>
public sealed class LaserPlatform : BasePlatform
{
    public Template? LaserTemplate;
    public float ShootCooldownDuration = 3;
    public List<Direction> ShootDirections = [];

    /// <summary>Seconds after the platform was put up. It sets the time of the first shot, too.</summary>
    public float LastShootTime = 1.5f;

    /// <summary>Shown for a moment before each shot.</summary>
    public SceneObject? Warning;

    private const float Gap = 2 / 3f, WarningSeconds = 0.5f;

    private double began;
    private Vector2 TopShootPosition, RightShootPosition, BottomShootPosition, LeftShootPosition;

    protected override void OnStartup()
    {
        began = Clock.Now;
        if (ShootDirections is [])
            return;
        if (LaserTemplate?.Peek<SpriteRenderer>() is not { } laser)
        {
            Debugger.LogError("LaserPlatform ==> 没有设置激光预制体");
            return;
        }
        // Measured from the lower left corner, and beyond the edge so that the laser does not
        // begin inside the platform. For a platform of 2 by 1 and a laser 0.6 long, ahead is 0.4:
        // the top point lies at (1, 1.4) from the corner, the left one at (-0.4, 0.5).
        var (place, size, ahead) = (Object.Position.XY, Object.Need<SpriteRenderer>().Bounds.Size, laser.Size.Y * Gap);
        TopShootPosition = place + new Vector2(size.X / 2, size.Y + ahead);
        RightShootPosition = place + new Vector2(size.X + ahead, size.Y / 2);
        BottomShootPosition = place + new Vector2(size.X / 2, -ahead);
        LeftShootPosition = place + new Vector2(-ahead, size.Y / 2);
    }

    protected override void OnFrame()
    {
        if (ShootDirections is [] || LaserTemplate is null)
            return;
        var now = (float)(Clock.Now - began);
        // With the defaults the first shot falls at 1.5 + 3 = 4.5 s, and the warning shows from 4
        // s on. A LastShootTime of 0 gives a shot in the first frame.
        var left = LastShootTime == 0 ? 0 : LastShootTime + ShootCooldownDuration - now;
        Warning?.Active = left is > 0 and < WarningSeconds;
        if (left > 0)
            return;
        LastShootTime = now;
        Shoot(ShootDirections.Count == 1 ? ShootDirections[0] : ShootDirections[Rng.Int(0, ShootDirections.Count)]);
    }

    private void Shoot(Direction side)
    {
        var place = side switch
        {
            Direction.Up => TopShootPosition,
            Direction.Right => RightShootPosition,
            Direction.Down => BottomShootPosition,
            _ => LeftShootPosition,
        };
        var laser = Templates.Make(LaserTemplate!, new(place, Object.Position.Z), side.ToAngle(), Object);
        laser.Need<Laser>().IsReadyToShoot = true;
    }
}

/// <summary>Flies the way it points, until it meets anything.</summary>
public sealed class Laser : Component
{
    public float Velocity = 7.5f, LifeTime = 3.5f;

    private float flown;

    /// <summary>
    /// Until this is set the laser neither moves, ages nor reacts to contacts.
    /// </summary>
    [NotData]
    public bool IsReadyToShoot { get; set; }

    protected override void OnFrame()
    {
        if (!IsReadyToShoot)
            return;
        // Angle 0 is up and 90 is left: there sin is 1 and cos is 0, which gives (-1, 0).
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Object.Angle));
        Object.Position += new Vector3(-sin, cos, 0) * Velocity * Clock.Step;
        if ((flown += Clock.Step) >= LifeTime)
            Object.Destroy();
    }

    protected override void OnAreaEnter(Contact contact)
    {
        // It may meet two things in one step.
        if (!IsReadyToShoot)
            return;
        IsReadyToShoot = false;
        Object.Destroy();
        if (contact.Tag != PlatformGameTag.GAME_PLAYER)
            return;
        Debugger.LogError($"角色被激光射中，{PlatformGameManager.GameOver}");
        PlatformGameManager.Instance?.LosePlayer();
    }
}
