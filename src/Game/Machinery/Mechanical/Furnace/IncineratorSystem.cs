/*
 * Gives the furnace line its rules, while GripperLine moves the grippers and times the pauses.
 * They load in threes on the first path, by an order list that repeats. As a pause begins, runs
 * low and ends, the base calls Signal and Tick, which drive the signals and the ticking. The
 * console runs beside all this: the entrance calls OpenGame, CloseGame undoes it, and the order of
 * loads does not read the wishes.
 */
using static Duskwharf.GarbageType;

namespace Duskwharf;

/// <summary>The line of the furnaces, with a console for wishes.</summary>
[NeedsStatesIn(nameof(Light1Animator), "Slow", "Fast", "Transition")]
[NeedsStatesIn(nameof(Signal1Animator), "Sing01", "Sing02", "Sing03", "Sing04")]
public sealed class IncineratorSystem : GripperLine
{
    public const int GRIPPER_GROUP_NUM = 3;

    /// <summary>Pushed once, as she first sees a line at work; and one of two for the line itself.</summary>
    private const int FirstSightEvent = 700016, LineEvent = 201372, OtherLineEvent = 201373;

    public Animator? Signal1Animator, Signal2Animator;
    public AudioSource? AudioTimeFast, AudioTimeSlow;
    public GarbageSelectConsole? GarbageConsole;

    /// <summary>Empty for the usual one.</summary>
    public List<GarbageType> GarbageTypeList = [];

    /// <summary>Where the camera goes while the console is open. At (0, 0) it stays.</summary>
    public Vector2 GameViewAngelPosition;

    /// <summary>Boxes bear her only while it is active. With 0 they always do.</summary>
    [RefersTo<EventExDefine>] public int IsBoxValidEventID;

    /// <summary>
    /// Eighteen entries make six groups of three. The base wraps the gripper's number, so number 20
    /// gets entry 2, a Box.
    /// </summary>
    private static readonly List<GarbageType> usualOrder =
        [None, None, Box, Oil, Box, None, Box, None, Oil, Box, None, Box, Oil, Box, None, None, None, Oil];

    public override int PickUpIndex => 0;

    public override bool IsBoxValid => IsBoxValidEventID == 0 || EventModel.Instance.GetEventState(IsBoxValidEventID) == EventState.Activity;

    protected override int GroupSize => GRIPPER_GROUP_NUM;

    protected override List<GarbageType> Order => GarbageTypeList;

    protected override int PlacedAtStart => DropPointIndex;

    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    public void OpenGame() => SetViewActive(true, true);

    public void CloseGame() => SetViewActive(false, true);

    /// <summary>
    /// Without a console neither the play nor the camera is touched. Passing false for the second
    /// argument closes the console and leaves the camera where it is.
    /// </summary>
    public void SetViewActive(bool active, bool isNeedCameraMoveBack)
    {
        if (GarbageConsole is null)
            return;
        if (active)
        {
            Play.Begin(CloseGame);
            PlayInPlace.LookAt(GameViewAngelPosition);
        }
        else
        {
            if (isNeedCameraMoveBack)
                PlayInPlace.LookBackFrom(GameViewAngelPosition);
            Play.End();
        }
        GarbageConsole.Object.Active = active;
    }

    /// <summary>
    /// Numbers 0, 3 and 6 open a group. The step must equal GroupSize, because a group loads only
    /// when that many of its grippers have come by.
    /// </summary>
    protected override bool StartsGroup(int gripperIndex) => gripperIndex % GRIPPER_GROUP_NUM == 0;

    protected override void Signal(string state)
    {
        Signal1Animator?.Play(state);
        Signal2Animator?.Play(state);
    }

    protected override void Tick(bool? isFast)
    {
        // Both stop first, so the slow ticking does not run on under the fast one; null leaves
        // silence.
        AudioTimeSlow?.Stop();
        AudioTimeFast?.Stop();
        if (isFast is { } fast)
            (fast ? AudioTimeFast : AudioTimeSlow)?.Play();
    }

    protected override void OnCreate()
    {
        // The base divides by the length of this list, so it must be filled before OnStartup
        // places the first grippers. A copy keeps the shared list unchanged.
        if (GarbageTypeList is [])
            GarbageTypeList = [.. usualOrder];
        GarbageConsole?.Initialize();
    }

    protected override void OnListen()
    {
        base.OnListen();
        Listen(GameEvent.GameSystem.OnGameFailure, Reset);
    }

    protected override void OnStartup()
    {
        if (IsNew(FirstSightEvent))
            NewEventListener.Push(FirstSightEvent);
        // If either of the two is no longer inactive, neither is pushed.
        if (IsNew(LineEvent) && IsNew(OtherLineEvent))
            NewEventListener.Push(LineEvent);
        base.OnStartup();
    }

    protected override void OnFrame()
    {
        if (GarbageConsole is { Object.Active: true } && InputControl.GetBKeyDownInGamePlaySystem())
            CloseGame();
    }

    private static bool IsNew(int evtId) => EventModel.Instance.GetEventState(evtId) == EventState.InActivity;
}

/// <summary>Where the console of the line is opened.</summary>
public sealed class IncineratorGameTrigger : MachineEntrance
{
    public required IncineratorSystem GameContent;

    protected override bool ShowsAtOnce => false;

    /// <summary>
    /// On a line without a console this does nothing.
    /// </summary>
    protected override void Open() => GameContent.OpenGame();
}
