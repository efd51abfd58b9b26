namespace Duskwharf;

/// <summary>
/// The last press of the mouse, or of a finger, in a level. What it is for is settled as the button goes down: a moment later she has
/// taken half a step, and something else is in reach.
/// </summary>
public sealed class LevelPress
{
    private const double LongestClick = 0.25;
    private const float Rest = 12;

    /// <summary>However long they take: a game that has been busy for a moment must not make a held button of a click.</summary>
    private const int FramesOfAnyClick = 3;

    private static readonly PerWorld<LevelPress[]> last = new(static () => [new()]);

    private readonly int frame = Clock.FrameCount;
    private readonly double since = Clock.Now;
    private readonly Vector2 pointer = Mouse.Position;
    private readonly bool isOnAThing;
    private readonly bool isHeard = Mouse.Down(0) && !Pointers.PressedUi && LevelObjectTipManager.Instance.IsListening;

    // Or a level that was left by a click would stay in memory until the next one.
    private readonly WeakReference<OperationTip?> thing = new(null);

    private LevelPress()
    {
        if (!isHeard || Camera.Main is not { } camera)
            return;
        Place = camera.ToWorld(Mouse.Position);
        thing.SetTarget(LevelObjectTipManager.Instance.At(Place));
        isOnAThing = LevelObjectTipManager.SeenAt(Place).Count > 0;
    }

    /// <summary>Whoever asks first has a new one looked at: her legs, before they move.</summary>
    public static LevelPress Last => Mouse.Down(0) && last.Value[0].frame != Clock.FrameCount ? last.Value[0] = new() : last.Value[0];

    /// <summary>Where in the level it came down.</summary>
    public Vector2 Place { get; }

    /// <summary>The prompt of the thing that it came down on, if that is in reach.</summary>
    public OperationTip? Thing => thing.TryGetTarget(out var tip) ? tip : null;

    /// <summary>
    /// Where the pointer leads her to. While it rests, the view moves on below it: whoever has pressed on a thing wants her to stop there.
    /// </summary>
    public Vector2? Goal => isOnAThing && Vector2.Distance(Mouse.Position, pointer) < Rest ? Place : Camera.Main?.ToWorld(Mouse.Position);

    /// <summary>The mouse leads her once it is held for longer, and a finger once it is dragged.</summary>
    public bool IsClick => isHeard
        && (Touches.Count > 0 ? VituralInputManager.Instance is not { IsDragged: true } : Clock.Now - since < LongestClick || Clock.FrameCount - frame < FramesOfAnyClick);
}
