namespace Duskwharf;

/// <summary>
/// Lets keys and pads work what is made for the pointer alone. The arrows take it from one thing to the next, or move it
/// freely, and confirm is its button: it can hold, drag and draw. Put it on the root of a puzzle that reads no keys itself.
/// </summary>
public sealed class PointerSteering : Component
{
    /// <summary>It goes wherever the arrows send it, in place of stopping at things.</summary>
    public bool IsFree;

    /// <summary>Pixels a second while it moves freely, once it is under way.</summary>
    public float Speed = 800;

    /// <summary>The thing on a canvas where it begins. Without one, it is whatever lies nearest to the middle.</summary>
    public Rect? Start;

    private const float GlideSpeed = 5200, RepeatAfter = 0.4f, RepeatEvery = 0.15f, SecondsToLook = 0.25f, SamePlace = 3, LeastAhead = 0.1f;

    private readonly List<Vector2> places = [], placesBefore = [];
    private readonly GatheringSpeed gathering = new();
    private Vector2 heldBefore;
    private Vector2? goal, rest;
    private float heldFor, lostFor;
    private bool isPressing, isPressDue;

    /// <summary>Nothing is left to press, as under a curtain.</summary>
    public bool IsLost { get; private set; }

    /// <summary>Nothing lies over what it steers.</summary>
    public bool HasKeys => InputControl.HasKeys(Object);

    protected override void OnActivate() => (heldBefore, IsLost) = (SteeringKeys.Held, false);

    protected override void OnDeactivate()
    {
        LetGo();
        VirtualPointer.Leave();
    }

    protected override void OnFrame()
    {
        (var before, heldBefore) = (heldBefore, SteeringKeys.Held);
        if (!HasKeys || Selection.IsTyping)
        {
            LetGo();
            return;
        }
        if (Mouse.IsMoved)
            goal = rest = null;
        StayOnThePuzzle();
        Press();
        if (IsFree)
            Fly();
        else if (IsStep(before))
            goal = Nearest(heldBefore, goal ?? Mouse.Position) ?? goal;
        Glide();
    }

    // It begins on a part, and comes back once a page has closed or a key has pressed its own button. A hand on the mouse has it elsewhere, and a finger has none.
    private void StayOnThePuzzle()
    {
        if (goal is not null || isPressing || Mouse.Held(0) || Mouse.IsInHand || KeyName.IsForFinger)
            return;
        rest ??= IsFree ? Screen.Size / 2 : Nearest(Vector2.Zero, Start?.Bounds.Center ?? Screen.Size / 2);
        if (rest is not { } place)
            return;
        if (!VirtualPointer.IsAt(place))
            VirtualPointer.MoveTo(place);
        else if (!IsFree && (lostFor += Clock.RealStep) > SecondsToLook)
            LookForThePart(place);
    }

    // What it stood on may have gone, as a list does behind the page that it has opened. Then it goes on to what has come in its
    // place, if anything has, and not to a key that merely lies nearer. While the puzzle moves, it may come back.
    private void LookForThePart(Vector2 place)
    {
        lostFor = 0;
        if (LittleGameViewEx.Instance is { Entry.IsMoving: true })
            return;
        var next = Nearest(Vector2.Zero, place);
        IsLost = next is null;
        if (next is not null && !Has(places, place))
            rest = places.Where(one => !Has(placesBefore, one)).OrderBy(one => Vector2.Distance(one, place)).Cast<Vector2?>().FirstOrDefault(next);
        placesBefore.Clear();
        placesBefore.AddRange(places);
    }

    private static bool Has(List<Vector2> places, Vector2 place) => places.Exists(one => Vector2.Distance(one, place) < SamePlace);

    private void LeaveAt(Vector2 place)
    {
        rest = place;
        VirtualPointer.MoveTo(place);
    }

    private void Fly()
    {
        var speed = Speed * gathering.Next(heldBefore);
        if (heldBefore == Vector2.Zero)
            return;
        LeaveAt(Vector2.Clamp(Mouse.Position + Vector2.Normalize(heldBefore) * speed * Clock.RealStep, Vector2.Zero, Screen.Size));
    }

    private void Press()
    {
        isPressDue |= SteeringKeys.IsConfirmDown;
        if (isPressDue && goal is null)
        {
            // The first press of all may come before any step.
            if (!VirtualPointer.IsInUse && !IsFree && Nearest(Vector2.Zero, Mouse.Position) is { } first)
            {
                goal = first;
                return;
            }
            VirtualPointer.MoveTo(Mouse.Position);
            VirtualPointer.Hold(true);
            (isPressing, isPressDue) = (true, false);
        }
        else if (isPressing && !SteeringKeys.IsConfirmHeld && goal is null)
        {
            LetGo();
        }
    }

    private void LetGo()
    {
        if (isPressing)
            VirtualPointer.Hold(false);
        isPressing = isPressDue = false;
    }

    private bool IsStep(Vector2 before)
    {
        if (heldBefore == Vector2.Zero || heldBefore != before)
        {
            heldFor = 0;
            return heldBefore != Vector2.Zero;
        }
        if ((heldFor += Clock.RealStep) < RepeatAfter)
            return false;
        heldFor -= RepeatEvery;
        return true;
    }

    // It goes all the way, so that whoever follows a drag sees it pass. The last pixel lets them see it arrive.
    private void Glide()
    {
        if (goal is not { } end)
            return;
        var (way, step) = (end - Mouse.Position, GlideSpeed * Clock.RealStep);
        if (way == Vector2.Zero)
        {
            LeaveAt(end + Vector2.UnitX);
            goal = null;
        }
        else
        {
            VirtualPointer.MoveTo(way.Length() <= step ? end : Mouse.Position + Vector2.Normalize(way) * step);
        }
    }

    /// <summary>The next place that way, by how near and how straight it lies; without a direction, simply the nearest.</summary>
    private Vector2? Nearest(Vector2 direction, Vector2 from)
    {
        places.Clear();
        VirtualPointer.CollectTargets(Object, places, static thing => thing.Get<StripKey>() is not null);
        Vector2? best = null;
        var bestScore = 1e-6f;
        foreach (var place in places)
        {
            var way = place - from;
            var ahead = direction == Vector2.Zero ? 1 : Vector2.Dot(direction, way);
            if (direction != Vector2.Zero && (way.Length() < 2 || ahead < LeastAhead * way.Length()))
                continue;
            var score = ahead / way.LengthSquared();
            if (score > bestScore)
                (best, bestScore) = (place, score);
        }
        return best;
    }
}

/// <summary>Shows where the steered pointer is, at the end of a thing that has words to be read. The real one has its own arrow.</summary>
public sealed class PointerMark : Component
{
    private const float Width = 44, FromTheEnd = 36;

    private Image Ring => field ??= Object.Need<Image>();

    protected override void OnLateFrame()
    {
        var steering = VirtualPointer.IsInUse ? Scene.FindComponent<PointerSteering>() : null;
        Ring.Enabled = steering is { ActiveAndEnabled: true, HasKeys: true, IsLost: false };
        if (Ring.Enabled)
            Object.Rect.AnchoredPosition = steering is { IsFree: false } && Pointers.UnderMouse is { } thing && HasWords(thing) ? BesideTheWords(thing) : Mouse.Position;
    }

    private static Vector2 BesideTheWords(SceneObject thing) => new(thing.Rect.Bounds.Max.X - FromTheEnd, Mouse.Position.Y);

    // A sign or two fit into the ring.
    private static bool HasWords(SceneObject thing) => thing.GetBelow<Text>() is { ActiveAndEnabled: true, PreferredWidth: > Width };
}
