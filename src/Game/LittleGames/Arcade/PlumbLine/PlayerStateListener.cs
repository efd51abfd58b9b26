using static Duskwharf.PlayerStateController;

namespace Duskwharf;

public enum JumpDirection
{
    None,

    /// <summary>Up along a wall, and then over its edge.</summary>
    VerticalThenLeft,
    VerticalThenRight,
    Vertical,
    Left,
    Right,
}

/// <summary>The figure of the platform game. It runs, jumps to one fixed height at an even speed, and falls.</summary>
public sealed class PlayerStateListener : Component
{
    /// <summary>Units a second: running, rising, and to the side in a running jump.</summary>
    public float MoveSpeed = 1.5f, VerticalJumpVelocity = 5, HorizontalJumpVelocity = 3;

    /// <summary>To the side after a jump that began at a wall.</summary>
    public float ImpededHorizontalJumpVelocity = 1.5f;

    /// <summary>How many units a jump is high, and how large one is.</summary>
    public float JumpHeightCoefficient = 1, JumpHeightUnit = 1;

    private const float JumpMargin = 0.1f, GravityWhenFalling = 1.5f, LandingSpeed = -0.1f, GroundSpeed = -0.05f;
    private const float AirBrake = 0.075f, EdgePush = 75, LeanTime = 0.12f, Least = 0.001f;

    private int touchedWalls;
    private double jumpedAt;
    private float lastHeight;
    private bool hasJustBegunToFall;

    public State CurrentState { get; private set; }

    public JumpDirection JumpDirection { get; private set; }

    public float OriginMoveSpeed { get; private set; }

    public float JumpHeight { get; private set; }

    /// <summary>Where the rise of the current jump ends.</summary>
    public float CurrentJumpingAxisY { get; private set; }

    public Vector2 LeftJumpVelocity { get; private set; }

    public Vector2 RightJumpVelocity { get; private set; }

    public bool IsTouchWallWhenJump => touchedWalls > 0;

    public Body RigidBody => field ??= Object.Need<Body>();

    public bool IsGrounded => RigidBody.Velocity.Y is >= GroundSpeed and <= 0;

    /// <summary>Does what is wished, if the present state allows it.</summary>
    public void OnStateChange(State newState)
    {
        if (newState == CurrentState)
            return;
        if (!Allows(newState))
        {
            Lean(newState);
            return;
        }
        switch (newState)
        {
            case State.Idle: MoveSpeed = OriginMoveSpeed; break;
            case State.LeftMove or State.RightMove: Face(newState); break;
            case State.Jumping: BeginJump(); break;
            case State.Falling: (RigidBody.GravityScale, hasJustBegunToFall) = (GravityWhenFalling, true); break;
        }
        CurrentState = newState;
    }

    /// <summary>Puts it down somewhere else. It comes to rest there as after any fall.</summary>
    public void Restart(Vector2 place)
    {
        Object.Position = Object.Position.WithXY(place);
        RigidBody.Velocity = Vector2.Zero;
        RigidBody.GravityScale = GravityWhenFalling;
        (CurrentState, JumpDirection) = (State.Falling, JumpDirection.None);
    }

    protected override void OnStartup()
    {
        OriginMoveSpeed = MoveSpeed;
        JumpHeight = (JumpHeightCoefficient + JumpMargin) * JumpHeightUnit;
        (LeftJumpVelocity, RightJumpVelocity) = (new(-HorizontalJumpVelocity, 0), new(HorizontalJumpVelocity, 0));
    }

    protected override void OnActivate()
    {
        touchedWalls = 0;
        PlayerStateController.OnStateChange += OnStateChange;
    }

    protected override void OnDeactivate() => PlayerStateController.OnStateChange -= OnStateChange;

    protected override void OnPhysicsStep()
    {
        switch (CurrentState)
        {
            case State.LeftMove or State.RightMove: Move(new(SideOf(CurrentState) * MoveSpeed * Clock.Step, 0)); break;
            case State.Jumping: Rise(); break;
            case State.Falling: Fall(); break;
        }
        if (CurrentState is State.Jumping or State.Falling || IsGrounded)
            return;
        RigidBody.AddForce(new(SideOf(CurrentState) * EdgePush, 0));
        OnStateChange(State.Falling);
    }

    protected override void OnAreaEnter(Contact contact) => NoteWall(contact, 1);

    protected override void OnAreaExit(Contact contact) => NoteWall(contact, -1);

    private static int SideOf(State state) => state switch { State.LeftMove => -1, State.RightMove => 1, _ => 0 };

    private static int SideOf(JumpDirection jump) => jump switch
    {
        JumpDirection.Left or JumpDirection.VerticalThenLeft => -1,
        JumpDirection.Right or JumpDirection.VerticalThenRight => 1,
        _ => 0,
    };

    private bool Allows(State wished) => wished switch
    {
        State.Idle => CurrentState != State.Jumping && (CurrentState != State.Falling || (IsGrounded && !hasJustBegunToFall)),
        State.LeftMove or State.RightMove => IsGrounded && CurrentState is State.Idle or State.LeftMove or State.RightMove,
        State.Jumping => IsGrounded && CurrentState != State.Falling,
        _ => true,
    };

    private void NoteWall(Contact contact, int change)
    {
        if (contact.Tag == PlatformGameTag.FLANK_WALL)
            touchedWalls = Math.Max(0, touchedWalls + change);
    }

    private void Face(State side)
    {
        var scale = Object.LocalScale;
        Object.LocalScale = scale with { X = Math.Abs(scale.X) * SideOf(side) };
    }

    private void Move(Vector2 way) => Object.Position += new Vector3(way, 0);

    private void BeginJump()
    {
        CurrentJumpingAxisY = Object.Position.Y + JumpHeight;
        RigidBody.GravityScale = 0;
        (jumpedAt, lastHeight) = (Clock.Now, float.MinValue);
        JumpDirection = DirectionFrom(CurrentState);
    }

    private JumpDirection DirectionFrom(State side) => side switch
    {
        State.LeftMove => IsTouchWallWhenJump ? JumpDirection.VerticalThenLeft : JumpDirection.Left,
        State.RightMove => IsTouchWallWhenJump ? JumpDirection.VerticalThenRight : JumpDirection.Right,
        _ => JumpDirection.Vertical,
    };

    // Two fingers never press in the same instant: a side that comes right after the jump is meant for it.
    private void Lean(State side)
    {
        if (SideOf(side) == 0 || CurrentState != State.Jumping || Clock.Now - jumpedAt > LeanTime || SideOf(side) == SideOf(JumpDirection))
            return;
        Face(side);
        JumpDirection = DirectionFrom(side);
    }

    private void Rise()
    {
        if (JumpDirection is JumpDirection.Left or JumpDirection.Right)
            RigidBody.Velocity = SideOf(JumpDirection) < 0 ? LeftJumpVelocity : RightJumpVelocity;

        // What has stopped rising is under something, even where the head has not touched it.
        var height = Object.Position.Y;
        var (left, isStuck) = (CurrentJumpingAxisY - height, height <= lastHeight + Least);
        lastHeight = height;
        if (left > Least && !isStuck)
        {
            Move(new(0, Math.Min(VerticalJumpVelocity * Clock.Step, left)));
            return;
        }
        if (JumpDirection is JumpDirection.VerticalThenLeft or JumpDirection.VerticalThenRight)
            RigidBody.Velocity = new(SideOf(JumpDirection) * ImpededHorizontalJumpVelocity, 0);
        JumpDirection = JumpDirection.None;
        OnStateChange(State.Falling);
    }

    // Its first step has no speed yet, and would pass for a landing in mid-air.
    private void Fall()
    {
        var velocity = RigidBody.Velocity;
        if (velocity.Y < LandingSpeed || hasJustBegunToFall)
        {
            RigidBody.Velocity = velocity with { X = velocity.X - Math.Clamp(velocity.X, -AirBrake, AirBrake) };
        }
        else
        {
            RigidBody.Velocity = Vector2.Zero;
            (CurrentState, MoveSpeed) = (State.Idle, OriginMoveSpeed);
        }
        hasJustBegunToFall = false;
    }
}
