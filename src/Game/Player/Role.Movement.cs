/*
 * Moves the player one physics step at a time and keeps her facing, animation and sounds in line
 * with it. WalkTo raises the RoleMove event once a step; its handler, MoveToPoint, picks a side
 * and calls Move, which turns her and then either hands the step to ForceMove or stands her still.
 * ForceMove gets pace and sound from PaceOf and shifts the root. Push and Pull go through Shove
 * instead, at one fixed speed. A call covers one step's length, so whoever steers her has to call
 * once per physics step.
 */
namespace Duskwharf;

// One step is one physics step.
public sealed partial class Role
{
    // Units a second.
    public const float MOVE_FORCE_COEFFICIENT = 1.68f, RunForceCoefficient = 3;
    public const float CAT_MOVE_FORCE_COEFFICIENT = 1.5f, CatRunSpeed = 2.4f;
    /// <summary>
    /// The outfit Severe goes at this pair too; the pair below belongs to SevereWound.
    /// </summary>
    public const float MINOR_MOVE_FORCE_COEFFICIENT = 0.9f, MINOR_RUN_FORCE_COEFFICIENT = 1.35f;
    public const float SEVERE_MOVE_FORCE_COEFFICIENT = 0.924f, SEVERE_RUN_FORCE_COEFFICIENT = 1.26f;
    /// <summary>
    /// The first applies under VeryLow, to SevereWound and to outfits that PaceOf does not name.
    /// Its arms stand before those for running, so there VeryLow outranks Run.
    /// </summary>
    public const float Very_MOVE_FORCE_COEFFICIENT = 0.7f, Push_Pull_COEFFICIENT = 0.7f;

    /// <summary>
    /// Serves WalkTo twice: as the distance that counts as arrived, and as the least gain that
    /// counts as progress in a step.
    /// </summary>
    private const float CloseEnough = 0.0005f;
    private const int StepsWithoutProgress = 25;

    /// <summary>
    /// Both bits leave her free, none forbids both sides. With Left alone, MayWalk(1) finds no
    /// Right bit and is false.
    /// </summary>
    [Flags]
    public enum MoveDirMode
    {
        Left = 1,
        Right = 2,
    }

    [Flags]
    public enum MoveSpeedMode
    {
        Walk = 1,
        Run = 2,
        VeryLow = 4,
    }

    public MoveDirMode moveDirModeInst { get; set; } = MoveDirMode.Left | MoveDirMode.Right;
    public MoveSpeedMode MoveSpeedModeInst { get; set; } = MoveSpeedMode.Walk | MoveSpeedMode.Run;

    /// <summary>The length of her last step.</summary>
    public float NowSpeed { get; private set; }

    /// <summary>
    /// Like NowSpeed, this is set by ForceMove and not reset by standing still, so it tells of the
    /// last step, not of whether she moves now.
    /// </summary>
    public bool IsRunning { get; private set; }
    public bool NowInSoundArea { get; set; }

    /// <summary>Where her feet are seen: less than one step behind <see cref="GetPosition"/>. A camera follows this.</summary>
    public Vector2 ShownPosition => BodyInst.ShownPosition;

    public bool MayWalk(float towardsX) => towardsX == 0 || (moveDirModeInst & (towardsX > 0 ? MoveDirMode.Right : MoveDirMode.Left)) != 0;

    /// <summary>
    /// An x of 0 turns her left, as only a positive one means right.
    /// </summary>
    public void FowardByDir(Vector3 direction) => Face(direction.X > 0);

    public void FowardByPoint(Vector3 point) => Face(point.X > GetPosition().X);

    public void MoveToPoint(float targetX, bool stopAtObstacles) => Move(targetX > GetPosition().X ? Vector3.UnitX : -Vector3.UnitX, targetX, stopAtObstacles);

    /// <summary>A wall, or a way that the story forbids, ends the walk after half a second where she then stands.</summary>
    public IEnumerator WalkTo(float x, bool stopAtObstacles = true)
    {
        try
        {
            // The distance is taken before the wait and compared after the step. One step that
            // gains more than CloseEnough sets the count back to 0, so only 25 fruitless steps in
            // a row give up.
            for (var stalled = 0; stalled < StepsWithoutProgress && Math.Abs(x - GetPosition().X) is > CloseEnough and var before;)
            {
                yield return Wait.PhysicsStep;
                // Reaches MoveToPoint only while RegEvent's handlers are in place. Without them
                // she gains nothing, and the count ends the loop.
                EventDispatcher.TriggerEvent(GameEvent.Player.RoleMove, x, stopAtObstacles);
                stalled = Math.Abs(x - GetPosition().X) < before - CloseEnough ? 0 : stalled + 1;
            }
        }
        finally
        {
            // Even when whoever has sent her is switched off on the way: else she would go on walking on the spot.
            StopStepAudio();
            // She may have been destroyed meanwhile, or have entered a state with an animation of
            // its own, which Idle must not replace.
            if (Is.Alive(Root) && StateMachine.CurrentState is OnFootState)
                PlayAnimation(Def.Animation.Player.Idle);
        }
    }

    /// <summary>One step. She turns even when it is forbidden or blocked, and then stands.</summary>
    public void Move(Vector3 direction, float? destinationX, bool stopAtObstacles)
    {
        FowardByDir(direction);
        if (MayWalk(direction.X) && !(stopAtObstacles && StateMachine.GetFrontRay() is not null))
        {
            // Her facing replaces the caller's vector, so its length and height do not change the
            // pace.
            ForceMove(new(StateMachine.Facing, 0), destinationX);
            return;
        }
        StopStepAudio();
        StateMachine.ChangeState(IdleState.Instance);
    }

    /// <summary>One step without any check. It ends on the destination rather than pass it.</summary>
    public void ForceMove(Vector3 direction, float? destinationX = null)
    {
        // With a destination, a full step needs at least its own length still ahead. At speed 3
        // and steps of 0.02 s that is 0.06: with 0.1 left she goes 0.06, and then is put on the
        // end for the last 0.04. An end already behind her also puts her there.
        FowardByDir(direction);
        var runs = InputControl.RunKeyIsPressed() && (MoveSpeedModeInst & MoveSpeedMode.Run) != 0;
        var creeps = (MoveSpeedModeInst & MoveSpeedMode.VeryLow) != 0;
        var (speed, dry, wet) = PaceOf(NowRoleClothes, runs, creeps);
        (NowSpeed, IsRunning) = (speed * Clock.PhysicsStep, runs && !creeps);
        StartStepAudio(NowInSoundArea ? wet : dry);
        // Playback is scaled so that the feet keep up with the ground: at pace 1.68, a figure with
        // a WalkSpeed of 1.4 plays at 1.2.
        PlayAnimation(IsRunning ? Def.Animation.Player.Run : Def.Animation.Player.Move, speed / (IsRunning ? avatar.RunSpeed : avatar.WalkSpeed));

        if (destinationX is not { } end || (direction.X != 0 && (end - GetPosition().X) * Math.Sign(direction.X) >= NowSpeed))
            BodyMove(direction * NowSpeed);
        else if (direction.X != 0)
            Root.Position = GetPosition() with { X = end };
    }

    public void Push(bool canMove, Vector3 direction) => Shove(Def.Animation.Player.Push, canMove, direction);

    /// <summary>
    /// She moves backwards while facing what she pulls, so the wall to look for is behind her.
    /// </summary>
    public void Pull(bool canMove, Vector3 direction) =>
        Shove(Def.Animation.Player.Pull, canMove && StateMachine.GetWallRay(-StateMachine.Facing) is null, direction);

    /// <summary>Puts her there at once, with nothing shown in between.</summary>
    public void SetBodyPosition(Vector3 position) => Root.Position = position;

    /// <summary>
    /// Takes a distance, not a speed; callers have already multiplied by the physics step.
    /// </summary>
    public void BodyMove(Vector3 way) => Root.Position += way;

    public void SetRigidbodyVolocity(Vector3 velocity)
    {
        BodyInst.Velocity = velocity.XY;
        Log.Info("强制设置速度：" + velocity.Y);
    }

    /// <summary>
    /// The floor beneath may replace the row's sound; without a floor, or an answer from it, the
    /// row's own is used. As this runs on each step, a clip that is already loaded is kept going
    /// rather than begun again.
    /// </summary>
    public void StartStepAudio(int audioId)
    {
        if (DataConfigContainer.Tables.GetAudioByID(audioId) is not { } row)
        {
            Debugger.Log("没有找到音乐配置文件");
        }
        else if ((StateMachine.GetDownRay()?.Object.Get<LevelEdit.Floor>()?.SoundOf(row.Resource) ?? row.Resource) is var sound && _StepAudio.Clip?.Name == sound)
        {
            KeepPlaying(_StepAudio);
        }
        else if (Resources.Load<AudioClip>("Audio/" + sound) is { } clip)
        {
            _StepAudio.Clip = clip;
            _StepAudio.Play();
        }
        else
        {
            Debugger.Log("没有找到音乐资源文件");
        }
    }

    public void StopStepAudio() => _StepAudio.Stop();

    public void StartPushBoxAudio() => KeepPlaying(_PushBoxAudio);

    public void StopPushBoxAudio() => _PushBoxAudio.Stop();

    /// <summary>The speed, and the Audio rows of her steps outside and inside a sound area.</summary>
    private static (float Speed, int Dry, int Wet) PaceOf(RoleClothes clothes, bool runs, bool creeps) => (clothes, runs, creeps) switch
    {
        (RoleClothes.Cat, true, _) => (CatRunSpeed, Steps.CatRun, Steps.CatRun),
        (RoleClothes.Cat, false, _) => (CAT_MOVE_FORCE_COEFFICIENT, Steps.CatWalk, Steps.CatWalk),
        (RoleClothes.MinorWound, true, _) => (MINOR_RUN_FORCE_COEFFICIENT, Steps.WoundedRun, Steps.WoundedRunWet),
        (RoleClothes.MinorWound, false, _) => (MINOR_MOVE_FORCE_COEFFICIENT, Steps.WoundedWalk, Steps.WoundedWalkWet),
        (RoleClothes.SevereWound, _, true) => (Very_MOVE_FORCE_COEFFICIENT, Steps.Limp, Steps.LimpWet),
        (RoleClothes.SevereWound, true, _) => (SEVERE_RUN_FORCE_COEFFICIENT, Steps.Hobble, Steps.HobbleWet),
        (RoleClothes.SevereWound, false, _) => (SEVERE_MOVE_FORCE_COEFFICIENT, Steps.Limp, Steps.LimpWet),
        (RoleClothes.Severe, true, _) => (MINOR_RUN_FORCE_COEFFICIENT, Steps.Hobble, Steps.HobbleWet),
        (RoleClothes.Severe, false, _) => (MINOR_MOVE_FORCE_COEFFICIENT, Steps.Limp, Steps.LimpWet),
        (_, _, true) => (Very_MOVE_FORCE_COEFFICIENT, Steps.Walk, Steps.WalkWet),
        (_, true, _) => (RunForceCoefficient, Steps.Run, Steps.RunWet),
        _ => (MOVE_FORCE_COEFFICIENT, Steps.Walk, Steps.WalkWet),
    };

    /// <summary>The Audio rows of her steps.</summary>
    private static class Steps
    {
        public const int Walk = 9000002, WalkWet = 9000003, Run = 9000010, RunWet = 9000019;
        public const int Limp = 9000004, LimpWet = 9000005, Hobble = 9000014, HobbleWet = 9000015;
        public const int WoundedWalk = 9000006, WoundedWalkWet = 9000007, WoundedRun = 9000016, WoundedRunWet = 9000017;
        /// <summary>
        /// There is no wet variant, so PaceOf gives the same row for both.
        /// </summary>
        public const int CatWalk = 9000008, CatRun = 9000011;
    }

    private static void KeepPlaying(AudioSource source)
    {
        if (!source.IsPlaying)
            source.Play();
    }

    // The tip is mirrored back, so that what it says can be read.
    private void Face(bool right)
    {
        StateMachine.Dir = right ? RoleStateMachine.DirType.Right : RoleStateMachine.DirType.Left;
        // Scales multiply down the tree: facing left, -1 on the root times -1 on the tip makes 1.
        Root.LocalScale = _Tip.LocalScale = new(right ? 1 : -1, 1);
    }

    private void Shove(int animation, bool moves, Vector3 direction)
    {
        // Played even when she cannot move, and at speed 1, which undoes the scaling left by
        // ForceMove.
        PlayAnimation(animation);
        if (!moves)
        {
            StopPushBoxAudio();
            return;
        }
        StartPushBoxAudio();
        BodyMove(direction * Push_Pull_COEFFICIENT * Clock.PhysicsStep);
    }
}
