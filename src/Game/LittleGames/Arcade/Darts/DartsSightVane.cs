/*
 * Steers the sight over the dart board from two sources and tells the game whether a throw may be
 * made and whether it scores. The game calls InputHandle once a frame: Steer tries keys and stick
 * first, and only if they move nothing is the mouse read and Follow called. Both move the object
 * itself within the four boundaries, and OnLateFrame then picks the cross-hair or the arrow for
 * the new place. For a throw, the game runs LeftShot or RightShot to its end before it places the
 * dart at the sight.
 */
namespace Duskwharf;

/// <summary>The sight over the dart board. Held keys speed it up; the mouse takes it along.</summary>
[NeedsStatesIn("LeftShotAnimator", "Shoot"), NeedsStatesIn("RightShotAnimator", "Shoot")]
public sealed class DartsSightVane : Component
{
    /// <summary>The cross-hair over the board, and what stands for it beside the board.</summary>
    public required SceneObject Sightvane, Arrow;

    public required Animator LeftShotAnimator, RightShotAnimator;
    public required SceneObject TopBoundary, BottomBoundary, LeftBoundary, RightBoundary;
    public required CircleShape DartBoardBoundary;

    private const string ScoringTag = "InquiryArea";
    private const float SlowSpeed = 0.55f, SwiftFrom = 3.4f, TopSpeed = 4.25f, Gain = 0.45f, SlowGain = 0.15f, SwiftGain = 0.6f;
    /// <summary>
    /// SmallestPointerMove is held against a squared distance, so the pointer must move more than
    /// about 1.22, the root of 1.5.
    /// </summary>
    private const float ThrowSeconds = 0.333f, SmallestPointerMove = 1.5f;

    private Vector2 offsets;
    private Vector2? LastMousePosition;

    /// <summary>Whether it is over what scores.</summary>
    public bool IsInCorrectArea { get; private set; }

    /// <summary>Keys and stick move it.</summary>
    [NotData]
    public bool IsCanControl { get; set; }

    /// <summary>
    /// Off during a throw. InputHandle still records the pointer then, so what it moved meanwhile
    /// does not pull the sight along afterwards.
    /// </summary>
    [NotData]
    public bool IsMouseCanControl { get; set; } = true;

    /// <summary>Hidden until this is cleared.</summary>
    [NotData]
    public bool IsHide
    {
        get;
        set
        {
            field = value;
            // Setting it hides both at once, but clearing it shows nothing until the next
            // OnLateFrame.
            if (value)
                Sightvane.Active = Arrow.Active = false;
        }
    }

    public float Velocity { get; private set; } = SlowSpeed;

    public bool IsCanShot => IsInValidArea(Object.Position.X, Object.Position.Y);

    /// <summary>
    /// Only the X scale of the board counts, so it must be scaled evenly: a radius of 2 at a scale
    /// of 1.5 reaches to just under 3.
    /// </summary>
    public bool IsInValidArea(float x, float y) =>
        Vector2.Distance(new(x, y), DartBoardBoundary.Bounds.Center) < DartBoardBoundary.Radius * DartBoardBoundary.Object.LocalScale.X;

    public void InputHandle()
    {
        if (IsCanControl && Steer())
            return;
        var pointer = Mouse.Position;

        // Keys take the pointer to the help, and it must not take the sight along.
        if (Mouse.IsInHand && LastMousePosition is { } last && Vector2.DistanceSquared(pointer, last) > SmallestPointerMove)
            Follow(pointer);
        // Null before the first reading, which is thus only recorded and does not make the sight
        // leap to the pointer.
        LastMousePosition = pointer;
    }

    public IEnumerator LeftShot() => Shoot(LeftShotAnimator);

    public IEnumerator RightShot() => Shoot(RightShotAnimator);

    protected override void OnLateFrame()
    {
        if (!IsHide)
            Arrow.Active = !(Sightvane.Active = IsCanShot);
    }

    protected override void OnAreaEnter(Contact contact) => IsInCorrectArea |= contact.Tag == ScoringTag;

    protected override void OnAreaExit(Contact contact) => IsInCorrectArea &= contact.Tag != ScoringTag;

    private static IEnumerator Shoot(Animator hand)
    {
        hand.Object.Active = true;
        hand.Play("Shoot");
        yield return Wait.Seconds(ThrowSeconds);
        hand.Object.Active = false;
    }

    private bool Steer()
    {
        // These are the offsets of the frame before, so the first frame of a push still goes at
        // SlowSpeed.
        var push = Math.Max(offsets.X, offsets.Y);
        if (Velocity < TopSpeed && push != 0)
            Velocity = Math.Min(TopSpeed, Velocity + push * Gain * (Velocity < SwiftFrom ? SlowGain : SwiftGain) * Clock.Sixtieths);

        var (left, up) = (InputControl.GetLeftAxisOffsetInGamePlaySystem(), InputControl.GetUpAxisOffsetInGamePlaySystem());
        // Left wins over right and up over down when both are held. The direction is not
        // normalised, so a full diagonal is faster than either axis alone.
        var direction = new Vector2(
            left != 0 ? -left : InputControl.GetRightAxisOffsetInGamePlaySystem(),
            up != 0 ? up : -InputControl.GetDownAxisOffsetInGamePlaySystem());
        offsets = Vector2.Abs(direction);
        if (direction != Vector2.Zero)
        {
            Move(direction * Velocity * Clock.Step);
            return true;
        }
        Velocity = SlowSpeed;
        return false;
    }

    // A step over an edge is dropped on that axis only.
    private void Move(Vector2 step)
    {
        var goal = Object.Position.XY + step;
        if (goal.X <= LeftBoundary.Position.X || goal.X >= RightBoundary.Position.X)
            step.X = 0;
        if (goal.Y <= BottomBoundary.Position.Y || goal.Y >= TopBoundary.Position.Y)
            step.Y = 0;
        Object.Position += new Vector3(step, 0);
    }

    private void Follow(Vector2 pointer)
    {
        if (!IsMouseCanControl || LittleGameViewEx.Instance?.Camera2D is not { } camera)
            return;
        // Unlike a step by keys, this may end exactly on an edge; keys can still lead back inwards
        // from there.
        var place = Vector2.Clamp(
            camera.ToWorld(pointer),
            new(LeftBoundary.Position.X, BottomBoundary.Position.Y),
            new(RightBoundary.Position.X, TopBoundary.Position.Y));
        Object.Position = Object.Position.WithXY(place);
    }
}
