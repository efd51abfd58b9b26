/*
 * Runs a two-act shooting game as a chain of callbacks. Begin starts the trigger loop and Init,
 * the wraith's callback opens the first dialogue, and a closing dialogue starts the act and moves
 * StageIndex on. A shot goes from ReadTrigger through Shoot to the current target, which reports a
 * break to OnTargetSuccess. That step hides the target through IsShooting before another is set,
 * because SightedTargets shows and hides only its current one. The last target ends in
 * SuccessAnim, a defeat in Failed.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A ghost that is shot at in two acts, with talk before each. In the first it only vanishes for a moment; in the second it
/// comes nearer, and whoever has not hit everything by then has lost, and begins the second act again.
/// </summary>
[Needs("ShootConfig/SightBead", "ShootConfig/ShootTargetList", "Role/Wraith")]
[NeedsStatesIn("PlayerAnimator", "Ready", "Shoot", "Die"), NeedsStatesIn("CeilingLampAnimator", "P1", "P2", "P2_Hold")]
public sealed class ShootWraithGame : ShootingSequence
{
    [RefersTo<EventExDefine>] public int GameLaunchEventID;

    /// <summary>Their dialogues open the two acts.</summary>
    [RefersTo<EventExDefine>] public int Stage1EventID, Stage2EventID;

    public required Animator CeilingLampAnimator;

    /// <summary>Keeps the press that has started it from being a shot.</summary>
    public float InputListenDelayTime;

    /// <summary>A hit in the first act, a hit in the second, and a miss.</summary>
    public required Template BulletA, BulletB, BulletC;

    /// <summary>Seconds from a shot to the next.</summary>
    public float ShootCD = 1;

    /// <summary>At this line the player takes up the gun.</summary>
    private const int StageDialog = 143020109;

    /// <summary>Remembers that it was won.</summary>
    private const int WonEvent = 560015;

    /// <summary>
    /// Targets 0 and 1 belong to the first act, 2 to 4 to the second. The numbers hang together:
    /// the second vanishing follows target 1, and it sets target 2 just before the second dialogue.
    /// </summary>
    private const int FirstTargetOfStage2 = 2, LastTarget = 4, VanishingsOfStage1 = 2;
    private const float ShortEffect = 0.25f, LongEffect = 1.667f, LampFallsSeconds = 2.5f, FallsSeconds = 1;

    private readonly Slot InputTask = new();
    /// <summary>
    /// Begin sets these back, but Init does not, so a restart after a defeat finds StageIndex at 2
    /// and skips the first act with both talks.
    /// </summary>
    private int StageIndex, WraithHideTime;

    protected override int StartEventID => GameLaunchEventID;

    private SightedTargets TargetList => field ??= TargetsAt("ShootConfig/SightBead", "ShootConfig/ShootTargetList", OnTargetSuccess);

    private ShootTargetWraith Wraith => field ??= Object.Need<ShootTargetWraith>("Role/Wraith");

    /// <summary>
    /// Shows or hides the sight, the current target and the view's controls together. A target has
    /// to be set before this turns true, since a shot needs one.
    /// </summary>
    private bool IsShooting
    {
        get;
        set
        {
            field = value;
            TargetList.Show(value);
            MyRestartView.SetOperViewActive(value);
        }
    }

    protected override void OnStartup()
    {
        if (EventModel.Instance.GetEventState(WonEvent) == EventState.Complate)
            CeilingLampAnimator.Play("P2_Hold");
    }

    protected override void OnListen()
    {
        base.OnListen();
        Listen(GameEvent.Camera.LookAtArrived, () => LoseControl = false);
        Listen(OnDialogViewClose, OndialogClose);
        Listen<int>(GameEvent.LittleGameSystem.OnTargetDialogShow, OnTargetDialogShow);
    }

    protected override void Begin()
    {
        StageIndex = WraithHideTime = 0;
        InputTask.Routine = RunNow(ReadTrigger());
        Init();
    }

    protected override void Init()
    {
        IsShooting = false;
        TargetList.Reset();
        Wraith.Init(() =>
        {
            if (StageIndex == 0)
            {
                CustomPushEvent(Stage1EventID);
                return;
            }
            ShowPlayer();
            TargetList.SetTarget(FirstTargetOfStage2);
            ComeNearer();
        });
    }

    protected override void ExitGame()
    {
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, -1);
        PlayerAnimator.Object.Active = false;
        base.ExitGame();
        InputTask.Stop();
    }

    /// <summary>
    /// Takes the row's own dialogue, or else the first that is not 0 among the events it triggers,
    /// one level down. The result is 0 if there is none; a child without a row counts as 0.
    /// </summary>
    private static int DialogOf(EventExDefine row) => row.ViewDialog != 0 ? row.ViewDialog
        : row.TriggerEventList.Select(child => EventModel.GetNormalEventEx(child)?.ViewDialog ?? 0).FirstOrDefault(dialog => dialog != 0);

    /// <summary>
    /// Runs from Begin until ExitGame, through both acts. Presses are polled, so one made during a
    /// dialogue or the wait between shots is dropped, not kept for later.
    /// </summary>
    private IEnumerator ReadTrigger()
    {
        if (InputListenDelayTime > 0)
            yield return Wait.Seconds(InputListenDelayTime);
        while (true)
        {
            if ((InputControl.GetAKeyDownInUI() || Mouse.Down(0)) && IsShooting && !LoseControl && !IsSuccess)
            {
                Shoot();
                yield return Wait.Seconds(ShootCD);
            }
            yield return null;
        }
    }

    private void Shoot()
    {
        // Read before the shot, so that nothing a hit sets off inside the call can change which
        // effect is drawn.
        var stage = StageIndex;
        if (!TargetList.Shoot(ShootCD, out var place))
            ShowEffect(BulletC, place, ShortEffect);
        else if (stage == 1)
            ShowEffect(BulletA, place, ShortEffect);
        else if (stage == 2)
            ShowEffect(BulletB, place, LongEffect);
        PlayerAnimator.PlayFromStart("Shoot");
    }

    private void ComeNearer()
    {
        IsShooting = true;
        // The first callback takes the sight away, the second starts the defeat. Failed goes into
        // NextStep so that ExitGame can stop it during its wait.
        Wraith.StartMove(() => IsShooting = false, () => NextStep.Routine = RunNow(Failed()));
    }

    /// <summary>Shows the event's dialogue here, in place of running the event.</summary>
    private void CustomPushEvent(int evtId)
    {
        if (!IsRunning || EventModel.GetNormalEventEx(evtId) is not { } row)
            return;
        // An event without a dialogue is pushed in the ordinary way.
        if (DialogOf(row) is not (not 0 and var dialog))
        {
            NewEventListener.Push(evtId);
            return;
        }
        DialogModel.GetNormalDialogDefine(dialog)?.EventId.ForEach(NewEventListener.PushIfAny);
        LoseControl = true;
        ShowDialog(dialog);
    }

    private void OnTargetDialogShow(int dialogId)
    {
        if (!IsRunning || dialogId != StageDialog)
            return;
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);
        ShowPlayer();
        TargetList.SetTarget(0);
    }

    private void OndialogClose()
    {
        if (!IsRunning)
            return;
        if (StageIndex == 0)
            IsShooting = true;
        else if (StageIndex == 1)
            ComeNearer();
        // Counted after the branch: closing the first talk acts on 0 and leaves 1, closing the
        // second acts on 1 and leaves 2.
        StageIndex++;
        LoseControl = false;
        OnDialogOver();
    }

    private void OnTargetSuccess(int result)
    {
        IsShooting = false;
        var index = TargetList.Index;
        if (StageIndex == 1)
        {
            LoseControl = true;
            Wraith.Hide(() => OnVanished(index + 1));
        }
        else if (index == LastTarget)
        {
            EventModel.Instance.SetEventState(WonEvent, EventState.Complate);
            // The win is recorded before the lamp falls. Whoever leaves during those 2.5 seconds
            // is therefore not treated as giving up, and IsSuccess already keeps ReadTrigger from
            // firing.
            Win(EventState.InActivity);
            NextStep.Routine = RunNow(SuccessAnim());
        }
        else
        {
            if (index >= FirstTargetOfStage2)
                CeilingLampAnimator.PlayFromStart("P1");
            TargetList.SetTarget(index + 1);
            IsShooting = true;
        }
    }

    private void OnVanished(int next)
    {
        TargetList.SetTarget(next);
        if (++WraithHideTime == VanishingsOfStage1)
        {
            CustomPushEvent(Stage2EventID);
            return;
        }
        IsShooting = true;
        LoseControl = false;
    }

    private IEnumerator SuccessAnim()
    {
        Wraith.StopMove();
        Wraith.Disappear();
        CeilingLampAnimator.Play("P2");
        yield return Wait.Seconds(LampFallsSeconds);
        Succeed(EventState.InActivity);
    }

    private IEnumerator Failed()
    {
        PlayerAnimator.Play("Die");
        yield return Wait.Seconds(FallsSeconds);
        MyRestartView.SetDeadActive(true);
    }
}
