namespace Duskwharf;

/// <summary>The goat. Everything it touches is told by a tag, "Star" or "Trap".</summary>
[Needs("BombFx", "StarFx")]
public sealed class TowerClimbHero : Component
{
    /// <summary>How it looks at rest, on its way up and on its way down.</summary>
    public Sprite? Standing, Climbing, Falling;

    public required SpriteRenderer Look;

    /// <summary>Soot that it kicks up while it climbs.</summary>
    public required ParticleSystem Puffs;

    private const float c_maxSpeed = 4, c_minSpeed = -2.5f, Pull = 10;

    private SceneObject? BombFx_, StarFx_;
    private bool _IsDead = true;
    private int MoveState_;
    private float Speed_;

    public event Action? onHitStar, onHitTrap;

    private static TowerClimb Game => TowerClimb.Instance!;

    /// <summary>Back to the hearth.</summary>
    public void Init()
    {
        (_IsDead, MoveState_, Speed_) = (false, 0, 0);
        Object.Active = true;
        Object.LocalPosition = Vector3.Zero;
    }

    /// <param name="state">1 climbs, 0 lets go.</param>
    public void Move(int state)
    {
        if (state == MoveState_)
            return;
        MoveState_ = state;
        if (state == 1)
            Puffs.Play();
        else
            Puffs.Stop();
    }

    protected override void OnCreate()
    {
        // They go on when the goat is gone.
        (BombFx_, StarFx_) = (Object.Need("BombFx"), Object.Need("StarFx"));
        BombFx_.SetParent(Object.Parent);
        StarFx_.SetParent(Object.Parent);
    }

    protected override void OnFrame()
    {
        if (_IsDead || Game.MyGameState == TowerClimb.TowerClimbGameState.Start)
            return;
        if (MoveState_ == 1 && Speed_ < c_maxSpeed)
            Speed_ += Pull * Clock.Step;
        else if (MoveState_ != 1 && Speed_ > c_minSpeed)
            Speed_ -= Pull * Clock.Step;

        var place = Object.LocalPosition;
        if (place.Y + Speed_ * Clock.Step < 0)
            Speed_ = 0;
        else
            Object.LocalPosition = place with { Y = place.Y + Speed_ * Clock.Step };
        Look.Sprite = MoveState_ == 1 || Speed_ > 0 ? Climbing : Speed_ < 0 ? Falling : Standing;
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (_IsDead || Game.MyGameState == TowerClimb.TowerClimbGameState.Start)
            return;
        if (contact.Tag == "Star")
        {
            Show(StarFx_!);
            contact.OtherObject.Active = false;
            onHitStar?.Invoke();
        }
        else if (contact.Tag == "Trap")
        {
            Show(BombFx_!);
            _IsDead = true;
            onHitTrap?.Invoke();
        }
    }

    private void Show(SceneObject effect)
    {
        effect.Position = Object.Position;
        effect.AllBelow<ParticleSystem>().ForEach(static particles => particles.Play());
    }
}
