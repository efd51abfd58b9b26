/*
 * Moves the trolley along its rail, lowers and raises the disc, and picks up or drops a box, with
 * the sounds and pauses that belong to it. Behaviour chooses the routine for a step, and
 * InvokeBehaviour waits until it has ended. The routines share CurPointIndex, which is set before
 * the trolley travels, and _CurPipettedObject, which decides whether the magnet lifts or lets go.
 * What lies below comes from the contact callbacks, which fill _SuckUpPositionObject and
 * _SuckUpPositionGround. Heights are measured from _InitialDiscPosY, so OnStartup must have read
 * it first.
 */
namespace Duskwharf;

// Each move is a routine that runs to its end before the next one begins.
public sealed partial class ElectromagneticSukingDisc
{
    public const float SUKING_ACC_PRE_TIME = 0.005f, SUKING_ACC = 275, SUKING_MAX_SPEED = 50;
    public const int SECRET_DOOR_INDEX = 1;

    private const float FirstSukingSpeed = 12.5f;
    private const int LandingShake = 4;

    /// <summary>Where a lifted box hangs below the disc.</summary>
    private const float HangingY = -2.3f;

    private const float ChainAtRest = 0.5f;

    /// <summary>With nothing below, the disc turns back here.</summary>
    private const float LongestReach = 20;

    public AudioSource? AudioLaunch, AudioMove, AudioLoopMove, AudioStop, AudioElectromagnetic, AudioPlusSuckUp, AudioLosePower, AudioBoxSuckUp;

    /// <summary>
    /// A carried box makes this false from the start, so the disc stays up and drops its load from
    /// there. Otherwise a contact with a box or the ground ends the search between two frames.
    /// </summary>
    private bool IsSearching => _CurPipettedObject is null && _SuckUpPositionObject is null && !_SuckUpPositionGround
        && _InitialDiscPosY - DiscY < LongestReach;

    private float X
    {
        get => Object.Position.X;
        set => Object.Position = Object.Position with { X = value };
    }

    /// <summary>In the frame of the hook. The chains reach as far.</summary>
    private float DiscY
    {
        get => DiscObject.LocalPosition.Y;
        set
        {
            DiscObject.LocalPosition = DiscObject.LocalPosition with { Y = value };
            // With the disc at rest at 4 and now at 1, a chain is 0.5 + 4 - 1 = 3.5 long.
            foreach (var chain in ChainsList)
                chain.Size = chain.Size with { Y = ChainAtRest + _InitialDiscPosY - value };
        }
    }

    public void PlayLaunchAudio() => AudioLaunch?.Play();

    public void PlayMoveAudio() => AudioMove?.Play();

    public void PlayStopAudio() => AudioStop?.Play();

    public void PlayMoveLoopAudio() => AudioLoopMove?.Play();

    public void PlayElectromagneticAudio() => AudioElectromagnetic?.Play();

    public void PlayPlusSuckUpAudio() => AudioPlusSuckUp?.Play();

    public void PlayLosePowerAudio() => AudioLosePower?.Play();

    public void PlayBoxSuckUpAudio() => AudioBoxSuckUp?.Play();

    /// <summary>The box straight below the disc.</summary>
    public Shape? GetBoxByRaycast() => Physics.Ray(DiscObject.Position.XY, -Vector2.UnitY, LongestReach, Def.Mask.Box)?.Shape;

    /// <summary>The overload without the lowering.</summary>
    public IEnumerator OnPowerOverload() => SuckUpBox();

    // What has been sealed must not come near the far end.
    private IEnumerator MoveBy(int way)
    {
        // The index wraps, so one step right from the last point sends the trolley back along the
        // whole rail to the first.
        CurPointIndex += way;
        if (!_IsSecondStage || _CurPipettedObject is null || CurPointIndex != MovePathPointList.Count - 1)
            return MoveToTargetPoint();
        // Undone before anything moves, and through the same wrap: with four points, a step left
        // from 0 gives 3, is refused, and 3 + 1 comes back to 0.
        CurPointIndex -= way;
        return CantMove();
    }

    private IEnumerator MoveToTargetPoint() => MoveTo(MovePathPointList[CurPointIndex].Position.X);

    /// <summary>
    /// Leaves CurPointIndex alone, since SetDown also sends the trolley to places that are no
    /// point.
    /// </summary>
    private IEnumerator MoveTo(float target)
    {
        yield return StartMotor();
        while (!Mathx.Approximately(X, target))
        {
            X = Mathx.MoveTowards(X, target, DataConfig.MoveSpeed * Clock.Step);
            yield return null;
        }
        StopMotor();
        yield return Wait.Seconds(0.5f);
    }

    private IEnumerator CantMove()
    {
        // The last of the three targets is the origin itself, so a refused move leaves the trolley
        // where it stood.
        var origin = X;
        foreach (var (target, speed) in (List<(float, float)>)[(origin + 0.04f, 1.5f), (origin - 0.04f, 1.5f), (origin, 1.25f)])
        {
            while (!Mathx.Approximately(X, target))
            {
                X = Mathx.MoveTowards(X, target, speed * Clock.Step);
                yield return null;
            }
        }
    }

    private IEnumerator LaunchElectromagnetic()
    {
        if (IsSearching)
        {
            yield return StartMotor();
            while (IsSearching)
            {
                DiscY -= DataConfig.FallSpeed * Clock.Step;
                yield return null;
            }
            StopMotor();
        }
        yield return Wait.Seconds(0.3f);
        // Chosen only after the search, and by the load alone: an empty disc tries to lift, a
        // laden one lets go.
        yield return _CurPipettedObject is null ? SuckUpBox() : DropDownBox();
        yield return MoveDisc(_InitialDiscPosY);
        yield return Wait.Seconds(0.75f);
    }

    private IEnumerator MoveDisc(float y)
    {
        // Without this, a disc that is already up would still sound its motor and cost the pause.
        if (Mathx.Approximately(DiscY, y))
            yield break;
        yield return StartMotor();
        while (!Mathx.Approximately(DiscY, y))
        {
            DiscY = Mathx.MoveTowards(DiscY, y, DataConfig.FallSpeed * Clock.Step);
            yield return null;
        }
        StopMotor();
    }

    private IEnumerator SuckUpBox()
    {
        ViewAnimator.Play("Lighten");
        PlayLaunchAudio();
        yield return Wait.Seconds(0.567f);
        PlayPlusSuckUpAudio();
        ViewAnimator.Play("SuperSuking");
        // Held in a local because the contact callbacks may clear the field while the box is being
        // lifted, and the robot check below still needs it.
        var found = _SuckUpPositionObject;
        yield return found is { CanBeLifted: true } ? Lift(found) : GiveUp();
        if (!_IsSecondStage)
            yield break;
        var isRobot = found is { ObjectType: ElectromagneticObject.Type.Robot };
        // The robot passes 0, which also drops a remark left by an earlier step. Finding nothing
        // counts as a wrong catch here, too.
        Remark(isRobot ? 0 : DataConfig.SuckBoxWhenSecondStageEventID);

        // Iron is iron, but the program is for something else.
        if (!isRobot && _CurPipettedObject is not null)
            yield return DropDownBox();
    }

    private IEnumerator Lift(ElectromagneticObject box)
    {
        // Set before the first pause, so that boxes touched from now on count as places to drop
        // on, not as the next thing to lift.
        _CurPipettedObject = box;
        box.IsFallFromTop = false;
        box.AdsorbedDisc = this;
        if (box is ElectromagneticSystemRobot robot)
        {
            yield return Wait.Seconds(1);
            robot.PlaySuckUpAnim();
            yield return Wait.Seconds(2.667f);
        }
        else
        {
            yield return Wait.Seconds(1.7f);
            box.PlayShakeAnim();
            yield return Wait.Seconds(1);
            yield return PullUp(box.Object);
            PlayBoxSuckUpAudio();
            yield return Wait.Seconds(0.2f);
            MainCameraControl?.Shake(LandingShake);
            yield return Wait.Seconds(0.5f);
            // CurPostionIndex still names the point from which the box was taken, as only letting
            // go changes it. The first-time flag must therefore be cleared after this check.
            if (box == CoverDoorBox && box is { CurPostionIndex: SECRET_DOOR_INDEX, IsFirstTimeBeSuckUp: true } && DataConfig.SecretDoorFirstShowEventID != 0)
                Remark(DataConfig.SecretDoorFirstShowEventID);
        }
        box.IsFirstTimeBeSuckUp = false;
    }

    private IEnumerator PullUp(SceneObject box)
    {
        // Speed grows by 275 a second from 12.5 up to 50. With steps of 0.02 s that is 5.5 a
        // frame: 12.5, 18, 23.5 and so on, with the limit reached after seven.
        for (var (speed, time) = (FirstSukingSpeed, 0f); ;)
        {
            // Sideways too, or each lift of a swinging disc would carry it a little further off.
            var (at, step) = (box.LocalPosition, speed * Clock.Step);
            box.LocalPosition = new(Mathx.MoveTowards(at.X, 0, step), Mathx.MoveTowards(at.Y, HangingY, step), at.Z);
            if (Mathx.Approximately(box.LocalPosition.Y, HangingY))
                yield break;
            yield return null;
            if ((time += Clock.Step) > SUKING_ACC_PRE_TIME)
                speed = Math.Min(SUKING_MAX_SPEED, speed + SUKING_ACC * Clock.Step);
        }
    }

    // Nothing is there, or only wood.
    private IEnumerator GiveUp()
    {
        yield return Wait.Seconds(_CurInvokeOrder == BehaviourOrder.PowerOverload ? 3 : 1.5f);
        ViewAnimator.Play("BlackOut");
        yield return Wait.Seconds(0.567f);
    }

    private IEnumerator DropDownBox()
    {
        PlayElectromagneticAudio();
        yield return LetGo(isFromTop: false);
        yield return Wait.Seconds(0.35f);
    }

    private IEnumerator OnPowerLosed()
    {
        if (_CurPipettedObject is not null)
        {
            PlayLosePowerAudio();
            yield return LetGo(isFromTop: true);
        }
        yield return Wait.Seconds(1);
    }

    /// <summary>
    /// Needs a carried box, which the callers check. A fall from the top stays marked on the box
    /// until it is lifted again.
    /// </summary>
    private IEnumerator LetGo(bool isFromTop)
    {
        ViewAnimator.Play("BlackOut");
        yield return Wait.Seconds(0.567f);
        // The box takes the trolley's point, which OnBoxDropDown later saves. The load must be
        // cleared before KeepHangingBox, or the save would still have it on the magnet.
        var box = _CurPipettedObject!;
        (box.CurPostionIndex, box.IsFalling, box.IsFallFromTop) = (CurPointIndex, true, box.IsFallFromTop || isFromTop);
        (box.AdsorbedDisc, _CurPipettedObject) = (null, null);

        // Before it lands, since the story may save then.
        KeepHangingBox();
    }

    /// <summary>
    /// Must be paired with StopMotor, which ends the loop begun here.
    /// </summary>
    private IEnumerator StartMotor()
    {
        PlayMoveAudio();
        yield return Wait.Seconds(0.3f);
        PlayMoveLoopAudio();
    }

    private void StopMotor()
    {
        AudioLoopMove?.Stop();
        PlayStopAudio();
    }
}
