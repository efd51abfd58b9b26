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

    private const float GlideSpeed = 5200, RepeatAfter = 0.4f, RepeatEvery = 0.15f, SecondsToLook = 0.25f, LeastAhead = 0.1f;

    private readonly GatheringSpeed gathering = new();
    private Vector2 heldBefore;
    private List<PointerTarget> targets = [];
    private PointerTarget? goal, rest;
    private float heldFor, lostFor;
    private bool isPressing, isPressDue, isPulling;
    private Vector2? drawn, pointedAt;

    /// <summary>Nothing is left to press, as under a curtain.</summary>
    public bool IsLost { get; private set; }

    /// <summary>Nothing lies over what it steers.</summary>
    public bool HasKeys => InputControl.HasKeys(Steered);

    private SceneObject Steered => InputControl.Top?.Owner is Page { IsSteered: true, Object: var page } && page.IsBelow(Object) ? page : Object;

    /// <summary>What comes next is plain, such as the last button that has come up: whoever steers is led there. A hand on the mouse has its own way.</summary>
    public static void LeadTo(SceneObject next)
    {
        if (next.GetAbove<PointerSteering>() is { } steering && !Mouse.IsInHand && !KeyName.IsForFinger)
            Routines.Run(Lead(), steering);

        // Its place is known once all that has come up with it lies where it belongs.
        IEnumerator Lead()
        {
            yield return Wait.EndOfFrame;
            if (next is { Exists: true, ActiveInScene: true })
                steering.goal = VirtualPointer.Find(next);
        }
    }

    protected override void OnActivate() => (heldBefore, IsLost, pointedAt) = (SteeringKeys.Held, false, null);

    protected override void OnDeactivate()
    {
        LetGo();
        VirtualPointer.Leave();
    }

    protected override void OnFrame()
    {
        (var before, heldBefore) = (heldBefore, SteeringKeys.Held);
        if (Mouse.IsMoved)
            (goal, rest, pointedAt) = (null, null, Mouse.Position);
        if (!HasKeys || Selection.IsTyping)
        {
            LetGo();
            return;
        }
        StayOnThePuzzle();
        Press();
        if (IsFree)
            Fly();
        else if (drawn is { } way)
            Step(way);
        else if (IsStep(before))
            Step(heldBefore);
        Glide();
    }

    // Only what has been drawn from its place says where it can go: the first step of a pull draws it, and looks then.
    private void Step(Vector2 way)
    {
        const float Draw = 10;
        if (isPressing && !isPulling)
        {
            (isPulling, drawn) = (true, way);
            VirtualPointer.MoveTo(Mouse.Position + Vector2.Normalize(way) * Draw);
            return;
        }
        drawn = null;
        goal = Next(goal?.Place ?? Mouse.Position, way) ?? goal;
    }

    // It begins on a part, or where a hand has left the mouse, and comes back once a page has closed or a key has pressed its own button. A hand on the
    // mouse has it elsewhere, and a finger has none.
    private void StayOnThePuzzle()
    {
        if (goal is not null || isPressing || Mouse.Held(0) || Mouse.IsInHand || KeyName.IsForFinger)
            return;
        rest ??= IsFree ? new(Object, pointedAt ?? Screen.Size / 2) : Nearest(Look(), pointedAt ?? Start?.Bounds.Center ?? Screen.Size / 2);
        if (rest is null)
            return;
        if (!VirtualPointer.IsAt(rest.Place))
            VirtualPointer.MoveTo(rest.Place);
        else if (IsFree || VirtualPointer.IsOn(rest.Thing))
            (lostFor, IsLost) = (0, false);
        else if ((lostFor += Clock.RealStep) > SecondsToLook)
            rest = Successor(rest);
    }

    // A list goes behind the page that it has opened. What has come in its place comes before a key that merely lies nearer.
    // While the puzzle moves, it may come back.
    private PointerTarget Successor(PointerTarget lost)
    {
        lostFor = 0;
        if (LittleGameViewEx.Instance is { Entry.IsMoving: true })
            return lost;
        var before = targets;
        var next = Look().Find(one => one.Thing == lost.Thing)
            ?? Nearest(targets.Where(one => !before.Exists(known => known.Thing == one.Thing)), lost.Place) ?? Nearest(targets, lost.Place);
        IsLost = next is null;
        return next ?? lost;
    }

    private void LeaveAt(PointerTarget place)
    {
        rest = place;
        VirtualPointer.MoveTo(place.Place);
    }

    private void Fly()
    {
        var speed = Speed * gathering.Next(heldBefore);
        if (heldBefore == Vector2.Zero)
            return;
        goal = null;
        LeaveAt(new(Object, Vector2.Clamp(Mouse.Position + Vector2.Normalize(heldBefore) * speed * Clock.RealStep, Vector2.Zero, Screen.Size)));
    }

    private void Press()
    {
        isPressDue |= SteeringKeys.IsConfirmDown;
        if (isPressDue && goal is null)
        {
            // The first press of all may come before any step.
            if (!VirtualPointer.IsInUse && !IsFree && Nearest(Look(), Mouse.Position) is { } first)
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
        (isPressing, isPressDue, isPulling, drawn) = (false, false, false, null);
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
        if (goal is not { Place: var end })
            return;
        var (way, step) = (end - Mouse.Position, GlideSpeed * Clock.RealStep);
        if (way == Vector2.Zero)
        {
            LeaveAt(goal with { Place = end + Vector2.UnitX });
            goal = null;
        }
        else
        {
            VirtualPointer.MoveTo(way.Length() <= step ? end : Mouse.Position + Vector2.Normalize(way) * step);
        }
    }

    private static PointerTarget? Nearest(IEnumerable<PointerTarget> targets, Vector2 place) => targets.MinBy(one => Vector2.Distance(one.Place, place));

    private PointerTarget? Next(Vector2 from, Vector2 way) =>
        Look().Towards(from, way, one => Vector2.Distance(one.Place, from) < 2 ? null : one.Place, LeastAhead);

    private List<PointerTarget> Look() => targets = VirtualPointer.FindTargets(Steered).FindAll(static one => one.Thing.Get<StripKey>() is null);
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
