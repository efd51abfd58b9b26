namespace Duskwharf;

/// <summary>Fire that a dragon has spat. It flies to its right until something takes it, and for as long as its object is active.</summary>
public sealed class FireballBullet : Component
{
    /// <summary>Shown until it enters a mirror, and after that.</summary>
    public required SceneObject Bullet_1, Bullet_2;

    /// <summary>Units a second.</summary>
    public float Speed;

    /// <summary>Of its flame, which plays "Out" when it has left the room.</summary>
    public Animator? Flame;

    private const float SecondsOutside = 0.2f, SecondsBehindMirror = 0.1f, Depth = 0.199f;

    private double? goneAt, behindMirrorAt;

    [NotData]
    public PortalRayGameEnemy? Shooter { get; set; }

    /// <summary>Seconds, through however many mirrors.</summary>
    public float AliveTime { get; private set; }

    /// <summary>Grows with each use, so that what was begun in one flight does not end the next.</summary>
    public int Flight { get; private set; }

    private static FireballBulletPool Pool => FireballBulletPool.Instance!;

    public void Show()
    {
        goneAt = null;
        Object.Active = true;
    }

    /// <summary>What was seen of it stays behind for a moment, and something else flies on.</summary>
    public void EnterMirror()
    {
        Bullet_1.SetParent(Pool.DontMoveAnchor);
        Bullet_2.Active = true;
        behindMirrorAt = Clock.Now + SecondsBehindMirror;
    }

    /// <summary>For the pool.</summary>
    public void Recycle()
    {
        Flight++;
        Object.Active = false;
        Bullet_1.SetParent(Object);
        (Bullet_1.LocalPosition, Bullet_1.LocalAngle, Bullet_1.LocalScale) = (new(0, 0, Depth), 0, Vector2.One);
        (Bullet_1.Active, Bullet_2.Active) = (true, false);
        (AliveTime, goneAt, behindMirrorAt) = (0, null, null);
        Shooter?.OnBulletRecycle();
        Shooter = null;
    }

    protected override void OnFrame()
    {
        if (Clock.Now >= behindMirrorAt)
            (Bullet_1.Active, behindMirrorAt) = (false, null);
        if (goneAt is not null)
        {
            if (Clock.Now >= goneAt)
                Pool.OnFireBallRecycle(this);
            return;
        }
        AliveTime += Clock.Step;
        var game = PortalRayGame.Instance;
        if (game?.PlayingLevel is { BulletMaxAliveTime: > 0 and var limit } && AliveTime >= limit)
        {
            BurnOut(game);
        }
        else if (game?.IsBulletOutOfLevelRange(this) == true)
        {
            goneAt = Clock.Now + SecondsOutside;
            Flame?.PlayFromStart("Out");
        }
        else
        {
            Object.Position += new Vector3(Object.Right * Speed * Clock.Step, 0);
        }
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Layer == Def.Layer.Ground)
            Debugger.LogError("火球碰撞到地面，爆炸!");
    }

    // Meanwhile its dragon may have died, and the pool may have given it to another.
    private void BurnOut(PortalRayGame game)
    {
        var flight = Flight;
        Object.Active = false;
        game.GenerateExplodeEffect(Object.Position, () =>
        {
            if (flight == Flight)
                Pool.OnFireBallRecycle(this);
        });
    }
}

/// <summary>Keeps fire that has gone out for the next shot.</summary>
public sealed class FireballBulletPool : SceneSingleton<FireballBulletPool>
{
    public int MAX_ALIVE_NUM = 10;

    /// <summary>Holds what stays behind at a mirror.</summary>
    public required SceneObject DontMoveAnchor;

    /// <summary>Its object is inactive.</summary>
    public required Template FireballTemplate;

    private readonly Stack<FireballBullet> Pool = [];

    /// <summary>An inactive one; it flies once it is activated.</summary>
    public FireballBullet GetFireballBullet(Vector3 position, SceneObject parent)
    {
        var fireball = Pool.TryPop(out var stored) ? stored : Templates.Make(FireballTemplate, Object).Need<FireballBullet>();
        fireball.Object.Active = false;
        fireball.Object.SetParent(parent);
        (fireball.Object.Position, fireball.Object.LocalAngle, fireball.Object.LocalScale) = (position, 0, Vector2.One);
        return fireball;
    }

    /// <summary>One that lies here already stays as it is.</summary>
    public void OnFireBallRecycle(FireballBullet fireball)
    {
        if (Pool.Contains(fireball))
            return;
        fireball.Recycle();
        if (Pool.Count >= MAX_ALIVE_NUM)
        {
            fireball.Object.Destroy();
            return;
        }
        fireball.Object.SetParent(Object);
        Pool.Push(fireball);
    }
}
