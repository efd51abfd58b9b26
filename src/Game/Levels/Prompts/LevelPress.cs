namespace Duskwharf;

/// <summary>
/// The mouse, or a finger, in a level. While the button is held, it leads her after the pointer. A click sends her on a <see cref="Journey"/>:
/// she goes there, and does it. Whatever is pressed next ends that.
/// </summary>
public sealed class LevelPress
{
    private const double LongestClick = 0.25;

    /// <summary>However long they take: a game that has been busy for a moment must not make a held button of a click.</summary>
    private const int FramesOfAnyClick = 3;

    private const float PointerRests = 12, WalksFrom = 0.2f, RunsFrom = 4;

    private static readonly PerWorld<LevelPress?> held = new();
    private static readonly PerWorld<Journey?> journey = new();

    private readonly int frame = Clock.FrameCount;
    private readonly double since = Clock.Now;
    private readonly Vector2 pointer = Mouse.Position, place = Camera.Main!.ToWorld(Mouse.Position);
    private readonly bool isFinger = Touches.Count > 0, isHeard = LevelObjectTipManager.Instance.IsListening || Journey.IsPushing;
    private readonly OperationTip? thing;

    // She stands before what she can do there.
    private LevelPress()
    {
        if (isHeard && !Journey.IsPushing && RoleManager.Instance?.GetRole() is { } her)
            thing = ThingAt(place, her.GetPosition().X) ?? (her.Reach.Contains(place) ? LevelObjectTipManager.Instance.Shown : null);
    }

    /// <summary>How far to her right she is led; 0 when she is not.</summary>
    public static float Way => journey.Value?.Way ?? held.Value?.WayToPointer ?? 0;

    public static bool Runs => journey.Value?.Runs ?? Math.Abs(Way) > RunsFrom;

    /// <summary>The x of the place to which she is led. None for what may still be a click.</summary>
    public static float? LeadsTo =>
        InputControl.ForceLoseControl || Way == 0 || held.Value is { MayBeClick: true } ? null : RoleManager.Instance!.GetRole()!.GetPosition().X + Way;

    /// <summary>The mouse leads her once it is held for longer, and a finger once it is dragged.</summary>
    private bool MayBeClick => isHeard
        && (isFinger ? VituralInputManager.Instance is not { IsDragged: true } : Clock.Now - since < LongestClick || Clock.FrameCount - frame < FramesOfAnyClick);

    private float WayToPointer
    {
        get
        {
            // What is in reach may be clicked on, and a finger may yet be dragged.
            if (isFinger || RoleManager.Instance?.GetRole() is not { } her || (MayBeClick && thing is not null && LevelObjectTipManager.Instance.InReachFor(thing) is not null))
                return 0;

            // While the pointer rests, the view moves on below it: whoever has pressed on a thing wants her to stop there.
            var goal = thing is not null && Vector2.Distance(Mouse.Position, pointer) < PointerRests ? place : Camera.Main?.ToWorld(Mouse.Position) ?? place;
            return Math.Abs(goal.X - her.GetPosition().X) > WalksFrom ? goal.X - her.GetPosition().X : 0;
        }
    }

    /// <summary>She has been sent to it.</summary>
    public static bool IsFor(OperationTip tip) => journey.Value?.Thing == tip;

    /// <summary>Once in each frame.</summary>
    public static void Hear()
    {
        if (Keys.AnyDown || InputBase.IsPadPressed())
            journey.Value = null;
        if (Mouse.Down(0))
            held.Value = InputControl.LeftMouseButtonIsPressed() is null || Pointers.PressedUi ? null : new();
        if (!Mouse.Held(0) && held.Value is { } press)
            (held.Value, journey.Value) = (null, press.MayBeClick ? new(press.place, press.thing) : null);
        if (journey.Value?.GoOn() == false)
            journey.Value = null;
    }

    // Somebody stands before the things, and a small one lies on the large one. A box is rather pushed than climbed, from the side that is nearer.
    private static OperationTip? ThingAt(Vector2 place, float herX) => LevelManager.Instance.GetNowLevel()?.AllBelow<OperationTip>(inactiveToo: true)
        .Where(static tip => tip.MyOperationType == OperationType.Research && tip.CanBeUsed)
        .Select(static tip => (Tip: tip, Box: tip.ThingInView))
        .Where(thing => thing.Box.Contains(place))
        .OrderBy(thing => (thing.Tip.Subject != TipSubject.Person, thing.Box.Width * thing.Box.Height + Vector2.Distance(thing.Box.Center, place), thing.Tip.Subject, Math.Abs(thing.Tip.Object.Position.X - herX))).FirstOrDefault().Tip;
}
