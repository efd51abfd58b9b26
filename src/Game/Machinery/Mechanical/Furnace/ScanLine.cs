namespace Duskwharf.LevelEdit;

/// <summary>
/// The beam of a robot. It sweeps up and down, stops on her, and gives her a moment to get out of it before it shoots. Its
/// <c>ReferenceObject</c> is the pivot, whose scale says which way it looks.
/// </summary>
public sealed class ScanLine : LevelObject
{
    private const float DrawnLength = 1.4f, ShotReach = 500;

    public Animator? LightAnimator;

    /// <summary>Played as it finds her.</summary>
    public string LightOnAnim = "";

    /// <summary>Played as it gives her up. Empty for a light that stays as it is.</summary>
    public string LightOffAnim = "";

    /// <summary>In degrees: the middle of the sweep, half its width, and its speed by the second.</summary>
    public float CenterDirection = 60, Angle = 20, AngleSpeed = 40;

    public float Length = 5;

    /// <summary>Seconds that she has to leave the beam.</summary>
    public float ConfirmTime = 1;

    [RefersTo<EventExDefine>] public int DeadEventID;
    public ScanRobot? TargetRobot;

    /// <summary>The shot, and its speed in units a second.</summary>
    public required SceneObject LayerGO;

    public float LayerSpeed = 20;
    public Template? HitExplodeTemplate;
    public AudioSource? AudioAttack, AudioCast;

    private readonly Slot task = new();
    private Vector2 CurrentSize;
    private bool ScanSwitch;

    [NotData]
    public float CurrentDirection { get; private set; }

    public Vector2 CurrentDirectionVector => Mathx.Direction(CurrentDirection) * Pivot.WorldScale;

    private SceneObject Pivot => ReferenceObject!;

    private SpriteRenderer MySpriteRenderer => field ??= Object.Need<SpriteRenderer>();

    private static LayerMask MyLayerMask => Def.Mask.Obstacle | Def.Mask.Ground | Layers.Mask(nameof(Def.Layer.PlayerTrigger));

    protected override void LoadDataFromEvent() { }

    protected override void OnCreate() { }

    protected override void OnStartup() { }

    protected override void OnActivate()
    {
        base.OnActivate();
        if (CurrentSize == Vector2.Zero)
            (CurrentDirection, CurrentSize) = (CenterDirection, new(Length, MySpriteRenderer.Size.Y));
        Scan();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        task.Stop();
        LayerGO.Active = false;
    }

    // Whoever is in an open door has got away.
    private static bool IsHer(RayHit? hit) => hit is { } found && found.Object.Layer == Def.Layer.PlayerTrigger
        && RoleManager.Instance?.GetRole()?.StateMachine.CurrentState is not DoorwayState;

    private RayHit? Look(float length) => Physics.Ray(Pivot.Position.XY, CurrentDirectionVector, length, MyLayerMask, areasToo: true);

    private void Scan() => task.Routine = GameRoutines.RunUntilReset(UpdateScan(), this);

    private IEnumerator UpdateScan()
    {
        while (true)
        {
            var hit = Look(Length);
            CurrentSize.X = hit?.Distance ?? Length;
            MySpriteRenderer.Size = CurrentSize with { X = CurrentSize.X * DrawnLength };
            Sweep();
            if (IsHer(hit))
                break;
            yield return null;
        }
        TargetRobot?.ChangeState(ScanRobotMoveType.Confirm);
        task.Routine = GameRoutines.RunUntilReset(ConfirmAnim(), this);
    }

    private void Sweep()
    {
        var (low, high) = (CenterDirection - Angle, CenterDirection + Angle);
        CurrentDirection = Mathx.MoveTowards(CurrentDirection, ScanSwitch ? high : low, AngleSpeed * Clock.Step);
        if (CurrentDirection == (ScanSwitch ? high : low))
            ScanSwitch ^= true;
        Pivot.LocalAngle = CurrentDirection;
    }

    private IEnumerator ConfirmAnim()
    {
        LightAnimator?.Play(LightOnAnim);
        AudioCast?.Play();
        yield return Wait.Seconds(ConfirmTime);
        if (IsHer(Look(Length)))
        {
            (LayerGO.LocalPosition, LayerGO.Active) = (default, true);
            AudioAttack?.Play();
            var (start, flown) = (LayerGO.Position, 0f);
            RayHit? target;
            while ((target = Look(ShotReach)) is { } on && (flown += LayerSpeed * Clock.Step) <= on.Distance)
            {
                LayerGO.Position = Mathx.Lerp(start, new(on.Point, start.Z), flown / on.Distance);
                yield return null;
            }
            LayerGO.Active = false;
            if (target is { } struck && HitExplodeTemplate is not null)
                Routines.Run(HitExplosion.Show(HitExplodeTemplate, new(struck.Point, start.Z)));
            if (IsHer(target))
            {
                NewEventListener.PushIfAny(DeadEventID);
                yield break;
            }
        }
        if (LightOffAnim != "")
            LightAnimator?.Play(LightOffAnim);
        TargetRobot?.ChangeState(ScanRobotMoveType.Patrol);
        Scan();
    }
}
