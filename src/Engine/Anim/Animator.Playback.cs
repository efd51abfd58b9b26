/*
 * Moves the animators of a world on, one step per AdvanceAll: a rule may change the state, time
 * passes, due events fire, and the BoundState writes the pose. PoseLatecomers then poses those
 * whose state was entered but not yet shown. A change of state goes through Enter, which resets
 * time and event count and raises playback, so that a running Advance notices. FollowObject ties
 * all this to the object: falling asleep forgets state and parameters, waking starts a state.
 */
namespace Engine2D;

public sealed partial class Animator
{
    private static readonly PerWorld<List<Animator>> created = new(() => []);

    private readonly Dictionary<AnimState, BoundState> bound = [];
    /// <summary>
    /// Keyed by target and field, so that states driving the same field share a channel and can
    /// blend into each other.
    /// </summary>
    private readonly Dictionary<(IMortal Target, string? Field), Channel> channels = [];
    private AnimState? state;
    private double elapsed;
    private int eventsFired;
    private bool isAwake;
    private bool isPosed;

    // Grows whenever playback starts over or ends. An advance that finds it changed has been overtaken and stops.
    private int playback;

    private AnimState? Current
    {
        get
        {
            FollowObject();
            return state;
        }
    }

    private bool HasEnded => state is { Loops: false, PoseFrom: null } && elapsed >= state.Length;

    internal static void AdvanceAll()
    {
        var animators = created.Value;
        animators.RemoveAll(static animator => !animator.Exists);
        // The count is taken first: an animator created by an event during this loop takes its
        // first step next time, and PoseLatecomers shows it until then.
        for (int i = 0, count = animators.Count; i < count; i++)
            Guard.Run(static animator => animator.Advance(), animators[i], animators[i]);
    }

    /// <summary>What was played after the animators' turn shows its first pose in this frame too, and not the old look.</summary>
    internal static void PoseLatecomers()
    {
        var animators = created.Value;
        for (var i = 0; i < animators.Count; i++)
        {
            if (animators[i] is { isPosed: false, ActiveAndEnabled: true, Current: not null } late)
                Guard.Run(static animator => animator.Pose(), late, late);
        }
    }

    /// <summary>
    /// Binds all states only for the reports that this makes. The empty channels are thrown away,
    /// and playback is left untouched.
    /// </summary>
    internal void CheckBindings()
    {
        foreach (var each in Controller?.States.Values.ToList() ?? [])
            _ = new BoundState(each, Object, []);
    }

    protected override void OnCreate() => created.Value.Add(this);

    protected override void OnActivate() => FollowObject();

    protected override void OnDeactivate() => FollowObject();

    // Asked at every call as well, so that it does not matter whether a neighbour's hook runs before or after ours.
    private void FollowObject()
    {
        // A state asked for during sleep is already in the field, so waking starts that one from 0
        // and only otherwise the default.
        if (isAwake == Object.ActiveInScene)
            return;
        isAwake = !isAwake;
        if (!isAwake)
            Forget();
        else if ((state ?? Controller?.Default) is { } first)
            Enter(first);
    }

    private void Forget()
    {
        parameters.Clear();
        Enter(null);
    }

    private void Enter(AnimState? next)
    {
        (state, elapsed, eventsFired, isPosed) = (next, 0, 0, false);
        playback++;
        // A blend starts from what is shown now, even in the middle of another blend. Without a
        // next state the channels are emptied, so nothing blends in after waking.
        foreach (var channel in channels.Values)
            channel.Before = channel.Now = next is null ? null : channel.Now;
    }

    private void Advance()
    {
        if (!ActiveAndEnabled || Current is null || Object.IsHeldInScene)
            return;
        FollowRules();
        // Once the end pose has been shown, an ended state writes no more, which leaves its fields
        // to other code. Its events are still checked.
        var wasSilent = HasEnded && isPosed;
        var mine = playback;
        elapsed = Math.Max(0, elapsed + (RealTime ? Clock.RealStep : Clock.Step) * Speed);
        FireEvents();
        // An event may have played another state or switched the animator off. Posing here would
        // then act for a playback that is over.
        if (playback != mine || !ActiveAndEnabled || (wasSilent && HasEnded))
            return;
        Pose();
        // Asked again, since posing tells the objects' hooks, which may play something too. Time
        // beyond the end is dropped: a state of 1 s left at 1.02 starts the next at 0.
        if (playback == mine && HasEnded && state!.Next is { } next)
        {
            Enter(next);
            Pose();
        }
    }

    private void FollowRules()
    {
        foreach (var rule in Controller!.Rules)
        {
            // The first rule that fits wins, and at most one is taken per step. A parameter that
            // was never set counts as 0.
            if ((rule.From ?? state) != state || rule.To == state || parameters.GetValueOrDefault(rule.Parameter) != 0 != rule.Wanted)
                continue;
            // Only the rule that is taken uses up the trigger; until then it stays set for later
            // steps.
            if (Controller.Parameters[rule.Parameter] == ParameterKind.Trigger)
                parameters[rule.Parameter] = 0;
            Enter(rule.To);
            return;
        }
    }

    private void FireEvents()
    {
        const double Tolerance = 1e-6;
        var (playing, mine) = (state!, playback);
        while (playing.Events.Count > 0 && playback == mine && ActiveAndEnabled)
        {
            // eventsFired counts across loops. With 3 events, 7 fired means pass 2, index 1; at
            // 0.5 in a state of 2 s that is due at 4.5. A long step catches up on several.
            var (pass, index) = Math.DivRem(eventsFired, playing.Events.Count);
            if ((pass > 0 && !playing.Loops) || (double)pass * playing.Length + playing.Events[index].At > elapsed + Tolerance)
                return;
            // Must come before the calls: one that plays a state sets the count to 0, and raising
            // it afterwards would skip that state's first event.
            eventsFired++;
            foreach (var call in Bound(playing).Calls[index])
                call.Invoke();
        }
    }

    private void Pose()
    {
        var playing = state!;
        isPosed = true;
        // A parameter of 0.25 poses a state of 2 s at 0.5, as does a looping state after 2.5 s. A
        // weight of 1 or more means no blending.
        Bound(playing).Pose((float)(
            playing.PoseFrom is { } parameter ? Mathx.Clamp01(parameters.GetValueOrDefault(parameter)) * playing.Length
            : playing.Loops ? elapsed % playing.Length
            : Math.Min(elapsed, playing.Length)), Fade <= 0 || HasEnded ? 1 : (float)elapsed / Fade);
    }

    /// <summary>
    /// Bound on first use and kept until the controller changes, so objects added below later are
    /// not looked for again.
    /// </summary>
    private BoundState Bound(AnimState playing) => bound.TryGetValue(playing, out var known) ? known : bound[playing] = new(playing, Object, channels);
}
