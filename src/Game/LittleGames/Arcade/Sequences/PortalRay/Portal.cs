/*
 * Passes fire between two linked mirrors, and lets a second object glide after one that jumps. In
 * each physics step a mirror measures its distance to the active fire of each enemy in the room
 * being played. Fire that is near goes through HandOver to the other mirror's Emit, which places
 * it at its fire point and remembers it, so that it is not caught again at once. Initialize must
 * run before a change of place or angle can light a halo.
 */
namespace Duskwharf;

/// <summary>One of a pair of mirrors: what flies into it comes out of the other one, upwards as that is turned.</summary>
[NeedsStatesIn("TargetAnimator", "Open", "Close")]
public sealed class Portal : Component
{
    public required Animator TargetAnimator;

    /// <summary>It hangs at one of two places, and each has a light of its own.</summary>
    public required SceneObject LocationA, LocationB, HaloA, HaloB, InitialLocation;

    /// <summary>In degrees.</summary>
    public float RotateAngleA, RotateAngleB;

    public AngleType InitialAngleType;

    /// <summary>Where it lets out what the other one has caught.</summary>
    public required SceneObject FirePoint;

    public required Portal RelatedPortal;

    /// <summary>How near fire must come to be caught.</summary>
    public float FireballValidDistance;

    private const float HaloSeconds = 0.5f, ComesOutAt = 0.85f;

    /// <summary>
    /// Fire that this mirror has just let out. It is ignored until a physics step finds it farther
    /// away than FireballValidDistance; after that it can be caught here again.
    /// </summary>
    private FireballBullet? FireballFromRelated;
    private SceneObject? CurPosHalo;
    private bool IsInitialized;

    public enum AngleType
    {
        AngleA,
        AngleB,
    }

    public PortalRayGameLevel? HostLevel { get; private set; }

    [NotData]
    public AngleType CurAngleType
    {
        get;
        set
        {
            field = value;
            OnAngleUpdate();
        }
    }

    public float CurAngleValue => CurAngleType switch { AngleType.AngleA => RotateAngleA, AngleType.AngleB => RotateAngleB, _ => 0 };

    [NotData]
    public SceneObject? CurLocation
    {
        get;
        set
        {
            // With null only the halo is chosen, and the mirror stays where it is. The halo is set
            // before TryShowHalo, which needs it.
            CurPosHalo = value is null || value == LocationA ? HaloA : HaloB;
            if (value is null)
                return;
            field = value;
            Object.Position = value.Position;
            TryShowHalo();
        }
    }

    [NotData]
    public bool IsActive
    {
        get;
        set
        {
            field = value;
            TargetAnimator.Play(value ? "Open" : "Close");
        }
    }

    public void Initialize(PortalRayGameLevel room)
    {
        HostLevel = room;
        (CurAngleType, CurLocation) = (InitialAngleType, InitialLocation);
        // Set last: the angle is assigned before the location, when no halo has been chosen yet,
        // and TryShowHalo would fail on the null.
        IsInitialized = true;
    }

    public void ChangePosition() => CurLocation = CurLocation == LocationA ? LocationB : LocationA;

    public void OnAngleUpdate()
    {
        Object.Angle = CurAngleValue;
        TryShowHalo();
    }

    protected override void OnPhysicsStep()
    {
        if (PortalRayGame.Instance?.PlayingLevel is not { } room)
            return;
        foreach (var enemy in room.EnemyList)
        {
            if (enemy.Bullet is not { Object.Active: true } fireball)
                continue;
            // Measured without depth, since fire and mirror may lie at different Z.
            var isNear = Vector2.Distance(fireball.Object.Position.XY, Object.Position.XY) <= FireballValidDistance;
            if (fireball == FireballFromRelated)
                FireballFromRelated = isNear ? fireball : null;
            else if (isNear)
                HandOver(fireball);
        }
    }

    private void HandOver(FireballBullet fireball)
    {
        fireball.EnterMirror();
        RelatedPortal.Emit(fireball);
    }

    private void Emit(FireballBullet fireball)
    {
        // Without this mark, fire let out within the catching distance would be sent straight back
        // in the next step.
        FireballFromRelated = fireball;
        var flying = fireball.Object;
        // Fire flies to its own right, so 90 degrees makes it leave along the fire point's upward
        // axis: with the fire point at 30 degrees it flies at 120. Its depth is kept.
        flying.SetParent(FirePoint);
        (flying.LocalPosition, flying.LocalAngle, flying.LocalScale) = (new(0, ComesOutAt, flying.LocalPosition.Z), 90, Vector2.One);
        // Also clears the countdown of fire that had already left the room, so it flies on.
        fireball.Show();
    }

    private void TryShowHalo()
    {
        if (!IsInitialized)
            return;
        HaloA.Active = HaloB.Active = false;
        CurPosHalo!.Active = true;
        Later(HaloSeconds, () => HaloA.Active = HaloB.Active = false, "halo");
    }
}

/// <summary>Goes where another object has jumped to. The game counts with the jump, and the eye sees the way.</summary>
public sealed class ComesAfter : Component
{
    public required SceneObject Leader;
    public bool Moves, Turns;

    private const float Seconds = 0.07f;

    protected override void OnStartup() => Follow(1);

    /// <summary>
    /// The exponential makes the pace independent of the frame rate: behind a resting leader, about
    /// 63% of the way is covered in 0.07 seconds.
    /// </summary>
    protected override void OnLateFrame() => Follow(1 - MathF.Exp(-Clock.Step / Seconds));

    private void Follow(float part)
    {
        if (Moves)
            Object.Position = Mathx.Lerp(Object.Position, Leader.Position, part);
        // Takes the shorter way round: from 350 to 10 degrees, -340 + 180 = -160 wraps to 200, and
        // less 180 that is a turn of +20, not -340.
        if (Turns)
            Object.Angle += (Mathx.Angle360(Leader.Angle - Object.Angle + 180) - 180) * part;
    }
}
