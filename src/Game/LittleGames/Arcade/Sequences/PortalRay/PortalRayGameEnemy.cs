/*
 * Runs a dragon head as a cycle of Aiming, Warning and Attack, stepped by OnFrame, with the work
 * of entering a state done in the CurrentBehaviour setter. Active starts it through Wake, or the
 * level calls Show and later TakeAim itself. With the default times it turns after the player for
 * 2 seconds, holds for 1.5, fires, and aims again once Bullet is null. A fireball that is not
 * below it in the scene kills it, and Die then asks HostLevel whether the room is finished.
 */
namespace Duskwharf;

/// <summary>
/// The head of a dragon. It follows the player, then holds still and warns, and spits where she stood. Unturned it looks down.
/// </summary>
[NeedsStatesIn("TargetAnimator", "P1", "P2", "P3", "Beaten"), NeedsStatesIn("ScanLineAnimator", "Rest", "Warning")]
public sealed class PortalRayGameEnemy : Component
{
    /// <summary>
    /// Also the wait in PortalRayGameLevel before its dialogue, so both ways of starting leave the
    /// same time for "P1".
    /// </summary>
    public const float ShowSeconds = 1.983f;

    private const float AimsAboveFeet = 0.35f, TurnsInSeconds = 0.175f, LineBeyondHer = 1.4f;
    private const float DeathSeconds = 2.55f, LastDeathSeconds = 0.2f;

    public required Animator TargetAnimator, ScanLineAnimator;
    public required SceneObject SightLine;

    /// <summary>Of the line, which reaches to her and beyond.</summary>
    public required SpriteRenderer SightLineRenderer;

    /// <summary>Fire flies to its right.</summary>
    public required SceneObject FirePoint;

    public float AimingTimeLength = 2, AttackWarningTimeLength = 1.5f;

    private readonly Slot wakes = new();
    private double AimingBeginTime, AttackWarningBeginTime;

    public enum Behaviour
    {
        /// <summary>
        /// The default value, so assigning StandBy to a fresh enemy meets the equality check and
        /// plays nothing.
        /// </summary>
        StandBy,
        Aiming,
        Warning,
        Attack,
    }

    public bool IsDeath { get; private set; }

    [NotData]
    public PortalRayGameLevel HostLevel { get; set; } = null!;

    /// <summary>What it has spat, for as long as that flies.</summary>
    public FireballBullet? Bullet { get; private set; }

    public Vector2 AimingPos { get; private set; }

    [NotData]
    public Behaviour CurrentBehaviour
    {
        get;
        set
        {
            // Assigning the current state again does not restart its timer, replay the warning or
            // fire a second shot.
            if (field == value)
                return;
            field = value;
            SightLine.Active = value is Behaviour.Aiming or Behaviour.Warning;
            switch (value)
            {
                case Behaviour.StandBy:
                    ScanLineAnimator.Play("Rest");
                    break;
                case Behaviour.Aiming:
                    AimingBeginTime = Clock.Now;
                    break;
                case Behaviour.Warning:
                    AttackWarningBeginTime = Clock.Now;
                    Debugger.Log($"攻击预警 ==> {AimingPos}");
                    ScanLineAnimator.PlayFromStart("Warning");
                    break;
                case Behaviour.Attack:
                    Fire();
                    break;
            }
        }
    }

    private static Role? Target => RoleManager.Instance?.GetRole();

    private bool IsInLastRoom => HostLevel.Object is { Parent: { } rooms } room && room.SiblingIndex == rooms.ChildCount - 1;

    public void Show()
    {
        if (!IsDeath)
            TargetAnimator.Play("P1");
    }

    public void Active() => wakes.Routine = RunNow(Wake());

    /// <summary>In a room that was won on an earlier visit.</summary>
    public void StayBeaten()
    {
        IsDeath = true;
        TargetAnimator.Play("Beaten");
    }

    public void TakeAim()
    {
        if (!IsDeath)
            CurrentBehaviour = Behaviour.Aiming;
    }

    /// <summary>It stops whatever it does, and so does its fire.</summary>
    public void StandDown()
    {
        wakes.Stop();
        // Once Bullet is gone, Attack would lead back to Aiming on the next frame, so it is
        // StandBy that ends the cycle.
        CurrentBehaviour = Behaviour.StandBy;
        if (Bullet is { } flying)
            PortalRayGame.Instance!.FireballPool.OnFireBallRecycle(flying);
    }

    /// <summary>
    /// Attack lasts until this clears Bullet, which keeps the head from aiming again while its shot
    /// is out.
    /// </summary>
    public void OnBulletRecycle() => Bullet = null;

    protected override void OnFrame()
    {
        if (IsDeath || PortalRayGame.Instance is not { IsGameFailure: false })
            return;
        switch (CurrentBehaviour)
        {
            // Without a player the head stays as it is, but the aiming time runs on, so Warning
            // may follow on the first frame she is back.
            case Behaviour.Aiming when Target is { } target:
                Aim(target.GetPosition().XY);
                break;
            case Behaviour.Warning when Clock.Now - AttackWarningBeginTime >= AttackWarningTimeLength:
                CurrentBehaviour = Behaviour.Attack;
                break;
            case Behaviour.Attack when Bullet is null:
                CurrentBehaviour = Behaviour.Aiming;
                break;
        }
    }

    // Its own shot starts within its reach, and counts once a mirror has sent it back.
    protected override void OnAreaEnter(Contact contact)
    {
        if (IsDeath || PortalRayGame.Instance is not { IsGameFailure: false } game
            || PortalRayGame.GetFireballFromCollision(contact.Other) is not { } fireball || fireball.Object.IsBelow(Object))
            return;
        // Set before Die runs, because CheckLevelComplate counts the living, and so that a second
        // fireball is ignored.
        IsDeath = true;
        game.FireballPool.OnFireBallRecycle(fireball);
        RunNow(Die());
    }

    private void Aim(Vector2 feet)
    {
        var way = feet + new Vector2(0, AimsAboveFeet) - Object.Position.XY;
        var angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        var isFacing = angle < 90;
        if (isFacing)
            Object.LocalScale = Object.LocalScale with { X = 1 };
        // The angle is measured from the right, while the unturned head looks down, hence the 90:
        // a player straight below gives -90 + 90 = 0.
        var wanted = (isFacing ? angle : 180 - angle) + 90;
        // Angles above 180 are read as negative, so from 350 to 10 it turns 20 degrees and not
        // 340.
        var now = Object.LocalAngle > 180 ? Object.LocalAngle - 360 : Object.LocalAngle;
        // This covers a share of the remaining gap, not a fixed turn: a step of 0.0175 seconds
        // closes a tenth of it, so the head slows as it nears.
        Object.LocalAngle = Mathx.Lerp(now, wanted, Clock.Step / TurnsInSeconds);
        SightLineRenderer.Size = SightLineRenderer.Size with { X = LineBeyondHer * Vector2.Distance(FirePoint.Position.XY, feet) };
        // Kept for the log; the shot takes its place from FirePoint, which Aim no longer turns
        // during Warning.
        AimingPos = feet;
        if (Clock.Now - AimingBeginTime >= AimingTimeLength)
            CurrentBehaviour = Behaviour.Warning;
    }

    private void Fire()
    {
        Bullet = PortalRayGame.Instance!.FireballPool.GetFireballBullet(FirePoint.Position, FirePoint);
        // Set before the fireball is activated, so whatever runs on activation finds its shooter.
        Bullet.Shooter = this;
        Bullet.Object.Active = true;
    }

    private IEnumerator Wake()
    {
        Show();
        yield return Wait.Seconds(ShowSeconds);
        TakeAim();
    }

    private IEnumerator Die()
    {
        StandDown();
        // More than a question: when no enemy is left alive, this also closes the level. Control
        // is then held through the death animation until OnLevelPassed has run.
        var isLast = HostLevel.CheckLevelComplate();
        var control = isLast ? InputControl.TakeControl(this) : null;
        TargetAnimator.Play(IsInLastRoom ? "P3" : "P2");
        yield return Wait.Seconds(IsInLastRoom ? LastDeathSeconds : DeathSeconds);
        if (!IsInLastRoom)
            Object.Active = false;
        if (isLast)
            HostLevel.OnLevelPassed();
        control?.Release();
    }
}
