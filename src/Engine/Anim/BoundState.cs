/*
 * Looks up once, in the constructor, what a state's tracks drive and which methods its events
 * call, so that Pose only has to write. The channels come from the animator and are shared by its
 * states, which lets one state blend from the pose of another.
 */
namespace Engine2D;

/// <summary>A state's tracks and events, tied to the objects below one animator. What is missing there is reported once.</summary>
internal sealed class BoundState
{
    private readonly List<(Track Track, IMortal Target, Channel Channel)> tracks = [];
    private readonly List<SceneObject> written = [];

    public BoundState(AnimState state, SceneObject root, Dictionary<(IMortal Target, string? Field), Channel> channels)
    {
        State = state;
        foreach (var track in state.Tracks)
        {
            if (track.TargetBelow(root) is not { } target)
            {
                track.Source.Report("on", $"finds nothing to drive at \"{track.Source["on"]}\" below {NameOf(root)}");
                continue;
            }
            // Keeps the channel that another state may have made; a new one would lose the pose to
            // blend from.
            channels.TryAdd((target, track.Source["field"]), new());
            tracks.Add((track, target, channels[(target, track.Source["field"])]));
            // Several tracks may drive one object, which is listed once and so told once per pose.
            if ((target as SceneObject ?? ((Component)target).Object) is var owner && !written.Contains(owner))
                written.Add(owner);
        }
        // One entry per event, even if empty, because FireEvents uses the same index for Events
        // and Calls.
        Calls = [.. state.Events.Select(happening => CallsOf(happening, root))];
    }

    public AnimState State { get; }

    /// <summary>For each event of the state, the methods that it calls.</summary>
    public BoundCall[][] Calls { get; }

    public void Pose(float seconds, float weight)
    {
        foreach (var (track, target, channel) in tracks)
        {
            // A target may have been destroyed since it was bound.
            if (target.Exists)
                track.Write(target, seconds, channel, weight);
        }
        // Told only after the last track has written, so that the hook sees the whole pose.
        foreach (var owner in written)
            owner.Tell(Hook.Animated);
    }

    private static BoundCall[] CallsOf(AnimEvent happening, SceneObject root)
    {
        BoundCall[] calls = [.. root.All<Component>().Select(component => BoundCall.Find(component, happening.Call, happening.Argument)).OfType<BoundCall>()];
        if (calls is [])
            happening.Source.Report("call", $"no component of {NameOf(root)} has a public method {happening.Call}({happening.Argument})");
        return calls;
    }

    private static string NameOf(SceneObject root) => root.Name.Replace("(Clone)", "");
}
