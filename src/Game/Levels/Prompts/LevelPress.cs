namespace Duskwharf;

/// <summary>
/// A press of the mouse, or of a finger, in a level. A click sends her on a <see cref="Journey"/>: she goes there, and does it. A button that is
/// held for longer leads her after the pointer. Whatever is pressed next ends either.
/// </summary>
public sealed class LevelPress
{
    /// <summary>Of a quick hand, and of a slow one, whose pointer rests: on the floor, and on a thing, which nobody presses just to walk.</summary>
    private const double LongestClick = 0.25, LongestSlowClick = 1, LongestOnAThing = 2;

    /// <summary>However long they take: a game that has been busy for a moment must not make a held button of a click.</summary>
    private const int FramesOfAnyClick = 3;

    /// <summary>In pixels. A quick hand clicks before the pointer has come to rest.</summary>
    private const float PointerRests = 12, LongestWayOfAClick = 60;

    private const float WalksFrom = 0.2f;

    private static readonly PerWorld<LevelPress?> held = new();
    private static readonly PerWorld<Journey?> journey = new();
    private static readonly PerWorld<int?> passesByIn = new();
    private static readonly PerWorld<Vector2> pressedAt = new();

    private readonly int frame = Clock.FrameCount;
    private readonly double since = Clock.Now;
    private readonly Vector2 pointer = Mouse.Position, place = Camera.Main!.ToWorld(Mouse.Position);
    private readonly bool isFinger = Touches.Count > 0, isHeard = LevelObjectTipManager.Instance.IsListening
        || (LevelObjectTipManager.Instance.IsListeningElsewhere && Vector2.Distance(Mouse.Position, pressedAt.Value) > LongestWayOfAClick)
        || Journey.CarriesOutAMove || journey.Value is not null;
    private readonly Aim aim;
    private readonly Journey? again;

    private LevelPress()
    {
        // Along her floor it leads her further.
        again = MeansTheSame && journey.Value is { IsPlainWalk: false } sent ? sent : null;
        aim = again?.Aim ?? (MeansTheSame || !isHeard ? new(place, pointer, thing: null, detail: null) : AimAt(place, pointer));
    }

    // The view moves on below a pointer that rests while she is on her way: whoever clicks again means what was there before.
    private static bool MeansTheSame => journey.Value is { } sent && RestsAt(sent.Aim.Pointer);

    /// <summary>How far to her right she is led; 0 when she is not, or when a click there would lead her another way than a held button.</summary>
    public static float Way => journey.Value is not { } sent ? held.Value?.WayToPointer ?? 0
        : held.Value?.WayToPointer * sent.Way < 0 ? 0 : sent.Way;

    public static bool Runs => journey.Value?.Runs ?? Math.Abs(Way) > Walk.RunsFrom;

    /// <summary>The x of the place to which she is led.</summary>
    public static float? LeadsTo => InputControl.ForceLoseControl || Way == 0 ? null : RoleManager.Instance!.GetRole()!.GetPosition().X + Way;

    /// <summary>The mouse leads her once it is held for longer or moved, and a finger once it is dragged. To what she stands before she need not be led.</summary>
    private bool MayBeClick => isHeard && (isFinger ? VituralInputManager.Instance is not { IsDragged: true }
        : (Lasts(LongestClick) && Vector2.Distance(Mouse.Position, pointer) < LongestWayOfAClick) || (RestsOnAThing && journey.Value is { Way: 0 }));

    private bool RestsOnAThing => aim.Thing is not null && RestsAt(pointer) && !Journey.IsPushing;

    /// <summary>It has led her for a moment, and was a click all the same.</summary>
    private bool WasSlowClick => isHeard && !isFinger && !Mouse.Held(0) && RestsAt(pointer) && Lasts(aim.IsPlainFloor ? LongestSlowClick : LongestOnAThing);

    private float WayToPointer
    {
        get
        {
            if (isFinger || RoleManager.Instance?.GetRole() is not { } her)
                return 0;

            // While the pointer rests, the view moves on below it: whoever has pressed on a thing wants her to stop there.
            var goal = RestsOnAThing ? place : Camera.Main?.ToWorld(Mouse.Position) ?? place;
            return Math.Abs(goal.X - her.GetPosition().X) > WalksFrom ? goal.X - her.GetPosition().X : 0;
        }
    }

    /// <summary>A click has sent her somewhere, and she is not done with it.</summary>
    public static bool IsOnTheWay => journey.Value is not null;

    /// <summary>She has been sent to it.</summary>
    public static bool IsFor(OperationTip tip) => journey.Value?.Aim.Thing == tip;

    /// <summary>
    /// A press comes down on a prompt. It is heard as one in the level, and true is returned, when that has only come below the pointer that has
    /// sent her on. Where a finger is isn't known any sooner.
    /// </summary>
    public static bool PassesBy()
    {
        passesByIn.Value = MeansTheSame ? Clock.FrameCount : null;
        return passesByIn.Value is not null;
    }

    /// <summary>Once in each frame.</summary>
    public static void Hear()
    {
        ref var press = ref held.Value;
        var way = Keys.AnyDown || InputBase.GetLAxis(horizontal: true, vertical: false).X != 0 ? null : journey.Value;
        if (Mouse.Down(0))
        {
            press = InputControl.LeftMouseButtonIsPressed() is null || (Pointers.PressedUi && passesByIn.Value != Clock.FrameCount) ? null : new();
            pressedAt.Value = Mouse.Position;
        }

        // She sets out at once, but does nothing before the button is up. A finger may yet be dragged.
        if (press is { MayBeClick: false, WasSlowClick: false })
            way = null;
        else if (press is { isFinger: false } or { again: not null } || !Mouse.Held(0))
            way ??= press is null ? null : press.again ?? new(press.aim);
        if (!Mouse.Held(0))
            press = null;

        // One that fails is over.
        (var before, journey.Value) = (journey.Value, null);
        journey.Value = way?.GoOn(isClicked: press is null) == true ? way : null;
        if (journey.Value == before)
            return;
        before?.Mark(false);
        journey.Value?.Mark(true);
    }

    private static bool RestsAt(Vector2 pointer) => Vector2.Distance(Mouse.Position, pointer) < PointerRests;

    private bool Lasts(double longest) => Clock.Now - since < longest || Clock.FrameCount - frame < FramesOfAnyClick;

    private static Aim AimAt(Vector2 place, Vector2 pointer)
    {
        var (her, detail) = (RoleManager.Instance?.GetRole(), Detail.At(place));
        var thing = her is null ? null : ThingAt(place, detail, her.GetPosition().X) ?? (her.Reach.Contains(place) ? LevelObjectTipManager.Instance.Shown : null);
        return new(place, pointer, thing ?? detail?.Tip, detail);
    }

    // Somebody stands before the things, and a small one lies on the large one. A box is rather pushed than climbed, from the side that is nearer.
    private static OperationTip? ThingAt(Vector2 place, Detail? detail, float herX) => OperationTip.ThingsInView.Where(thing => thing.Box.Contains(place) && detail?.LiesOn(thing.Tip, thing.Box) != true)
        .OrderBy(thing => (thing.Tip.Subject != TipSubject.Person, thing.Box.Width * thing.Box.Height + Vector2.Distance(thing.Box.Center, place), thing.Tip.Subject, Math.Abs(thing.Tip.Object.Position.X - herX)))
        .FirstOrDefault().Tip;
}
