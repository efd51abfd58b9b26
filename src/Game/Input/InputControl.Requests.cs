using System.Runtime.CompilerServices;

namespace Duskwharf;

/// <summary>
/// One reason why the player cannot act. It ends when it is released, or with its owner. One with a plan holds the keys as well, for as
/// long as its owner is there to be seen: what nobody sees cannot lock anybody out.
/// </summary>
public sealed class ControlRequest
{
    internal ControlRequest(IMortal? owner, CodePlace place, InputBase? plan, bool isPage, bool stopsTime, int number) =>
        (Owner, Place, Plan, IsPage, StopsTime, Number) = (owner, place, plan, isPage, stopsTime, number);

    /// <summary>None for a counted request, which any <see cref="InputControl.PlayerLoseCtrl"/> with false may end.</summary>
    public IMortal? Owner { get; }

    public CodePlace Place { get; }

    /// <summary>What answers for the keys while this lies on top.</summary>
    public InputBase? Plan { get; }

    /// <summary>It is something that she reads or answers, and goes when she has. What the story brings meanwhile waits.</summary>
    public bool IsPage { get; }

    /// <summary>Game time stands.</summary>
    public bool StopsTime { get; }

    public bool IsInForce => Owner is not { Exists: false } && ((Plan is null && !StopsTime) || Screen is not { ActiveInScene: false });

    internal int Number { get; }

    internal SceneObject? Screen => Owner as SceneObject ?? (Owner as Component)?.Object;

    /// <summary>Harmless a second time, and after a reset.</summary>
    public void Release() => InputControl.Drop(this);

    public override string ToString() => $"{Owner?.ToString() ?? "counted"}{(Plan is null ? "" : $" ({Plan.GetType().Name})")}, from {Place}";
}

// The player has control while nobody has asked to take it, and whoever has taken the keys last has them.
public static partial class InputControl
{
    private static readonly PerWorld<List<ControlRequest>> requests = new(() => []);

    /// <summary>Who holds control now, the newest last: the first place to look when she will not walk.</summary>
    public static IReadOnlyList<ControlRequest> Requests => requests.Value.FindAll(static request => request.IsInForce);

    /// <summary>Whoever has the keys.</summary>
    public static ControlRequest? Top => FindTop();

    /// <summary>True while any request is outstanding. Writing it is <see cref="PlayerLoseCtrl"/>.</summary>
    public static bool ForceLoseControl
    {
        get => requests.Value.Exists(static request => request.IsInForce);
        set => PlayerLoseCtrl(value);
    }

    /// <summary>Somebody leads her or makes her wait. Nothing that she has opened herself does that, nor a trip of the camera.</summary>
    public static bool IsLed => requests.Value.Exists(static request => request is { Plan: null, StopsTime: false, IsInForce: true, Owner: not (CameraControl or ConsoleView or EventLogicDebugView) });

    /// <summary>The press that has brought somebody to the top in this frame, or has taken him from there, is meant for nobody else.</summary>
    private static bool HaveKeysJustMoved
    {
        get
        {
            FindTop();
            return state.Value.MovedInFrame == Clock.FrameCount;
        }
    }

    /// <summary>
    /// For whatever opens over the game: the keys are its own until it is released, hidden or gone, and then belong again to what lay below.
    /// Nobody gives them back to anybody. Taken again by the same owner, it comes to the top.
    /// </summary>
    /// <param name="owner">What is seen of it, or a component there.</param>
    /// <param name="isPage">See <see cref="ControlRequest.IsPage"/>.</param>
    public static ControlRequest TakeKeys<TPlan>(IMortal owner, bool isPage = false, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
        where TPlan : InputBase
    {
        requests.Value.RemoveAll(request => request.Owner == owner && request.Plan is not null);
        var plan = state.Value.PlanOf<TPlan>();
        Debugger.Log(NoteOf(plan));
        return Add(owner, new(file, line), plan, isPage);
    }

    /// <summary>Game time stands for as long as the owner is there to be seen, whatever else opens and closes meanwhile.</summary>
    public static ControlRequest StopTime(IMortal owner, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        requests.Value.RemoveAll(request => request.Owner == owner && request.StopsTime);
        return Add(owner, new(file, line), stopsTime: true);
    }

    /// <summary>On top lies a <see cref="ControlRequest.IsPage">page</see>.</summary>
    public static bool IsAtAPage => FindTop() is { IsPage: true };

    /// <summary>Puts away the page that lies on top, as she would. False if there is none.</summary>
    public static bool PutsPageAway()
    {
        var page = FindTop() is { IsPage: true, Owner: var owner } ? owner as IPage : null;
        page?.PutAway();
        return page is not null;
    }

    /// <summary>Nothing has been opened over the screen that this object belongs to.</summary>
    public static bool IsOnTop(SceneObject one) => FindTop()?.Screen is not { } screen || one == screen || one.IsBelow(screen);

    /// <summary>As <see cref="IsOnTop"/>, but not yet in the frame in which it has come there: for whoever reads keys or the mouse past the plans.</summary>
    public static bool HasKeys(SceneObject one) => IsOnTop(one) && !HaveKeysJustMoved;

    /// <summary>For how many seconds nobody has had the keys but her legs.</summary>
    public static double SecondsOfWalking => FindTop() is null ? Clock.Now - state.Value.WalksSince : 0;

    /// <summary>
    /// Ends whatever is hammered until it is done: the hand goes on for a moment, and what comes next is not to hear that, least of
    /// all what would undo it. But a hand that never rests must not keep the game waiting.
    /// </summary>
    public static Wait UntilHandsRest()
    {
        const double RestSeconds = 0.5, LongestSeconds = 2;
        var latest = Clock.Now + LongestSeconds;
        return Wait.Until(() => Keys.SecondsOfRest >= RestSeconds || Clock.Now >= latest);
    }

    /// <summary>Takes control for as long as an object, component or routine lives. Prefer this to the counted way.</summary>
    public static ControlRequest TakeControl(IMortal owner, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => Add(owner, new(file, line));

    /// <summary>For those who cannot keep a request, like the rows of the story: each true needs its false.</summary>
    public static void PlayerLoseCtrl(bool enable, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (enable)
            Add(null, new(file, line));
        else if (requests.Value.FindLast(static request => request.Owner is null) is { } counted)
            Drop(counted);
        else if (!ForceLoseControl)
            EventDispatcher.TriggerEvent(GameEvent.Player.StandBy, true);
    }

    /// <summary>Forgets all requests but those of screens that are still shown, and tells nobody.</summary>
    public static void OnLoadGame()
    {
        requests.Value.RemoveAll(static request => request.Plan is null);
        state.Value.IsLossTold = ForceLoseControl;
        SetTime();
    }

    /// <summary>Called once in every frame of play.</summary>
    public static void DropOrphanedRequests()
    {
        requests.Value.RemoveAll(static request => request.Owner is { Exists: false });
        TellOfChange();
    }

    internal static void Drop(ControlRequest request)
    {
        if (requests.Value.Remove(request))
            TellOfChange();
    }

    private static ControlRequest Add(IMortal? owner, CodePlace place, InputBase? plan = null, bool isPage = false, bool stopsTime = false)
    {
        var request = new ControlRequest(owner, place, plan, isPage, stopsTime, state.Value.Number++);
        requests.Value.Add(request);
        TellOfChange();
        return request;
    }

    private static ControlRequest? FindTop()
    {
        var (now, top) = (state.Value, requests.Value.FindLast(static request => request is { Plan: not null, IsInForce: true }));
        if (top == now.LastTop)
            return top;
        (now.LastTop, now.MovedInFrame, now.WalksSince) = (top, Clock.FrameCount, Clock.Now);

        // Whoever has the keys is seen, and met by the pointer, before all who would have them after him.
        Foreground.Set(requests.Value.Where(static request => request is { Plan: not null, IsInForce: true }).Select(static request => request.Screen).OfType<SceneObject>());
        return top;
    }

    private static void TellOfChange()
    {
        FindTop();
        SetTime();
        var isLost = ForceLoseControl;
        if (isLost == state.Value.IsLossTold)
            return;
        state.Value.IsLossTold = isLost;
        EventDispatcher.TriggerEvent(GameEvent.Player.StandBy, !isLost);
    }

    private static void SetTime()
    {
        var isStopped = requests.Value.Exists(static request => request is { StopsTime: true, IsInForce: true });
        if (isStopped != state.Value.IsTimeStopped)
            (state.Value.IsTimeStopped, Clock.TimeScale) = (isStopped, isStopped ? 0 : 1);
    }
}

/// <summary>While the engine's frame monitor is shown, lists who holds control.</summary>
public sealed class ControlReadout : Component
{
    private const float Size = 20;

    protected override void OnImmediateDraw()
    {
        if (FrameMonitor.Visible)
            Overlay.Text(Screen.Width / 2, Size, Size, InputControl.ForceLoseControl ? "Control is held by\n" + string.Join('\n', InputControl.Requests) : "The player has control");
    }
}
