namespace Duskwharf;

/// <summary>Turns what the player presses into what the figure wishes to do, and tells that to whoever listens.</summary>
public sealed class PlayerStateController : Component
{
    private const float PointerReach = 0.25f, PointerJumpReach = 1.4f, JumpPatience = 0.12f;

    private static readonly PerWorld<PlayerStateHandler?> handlers = new();

    private double jumpWanted = double.MinValue;

    public delegate void PlayerStateHandler(State state);

    /// <summary>Told in the order in which they subscribed.</summary>
    public static event PlayerStateHandler? OnStateChange
    {
        add => handlers.Value += value;
        remove => handlers.Value -= value;
    }

    public enum State
    {
        Idle,
        LeftMove,
        RightMove,
        Jumping,
        Falling,
    }

    public enum MoveDirection
    {
        Static,
        Left,
        Right,
    }

    /// <summary>Shows the game. With it, the figure also runs to where the mouse is held, and jumps at what is held above it.</summary>
    [NotData]
    public Camera? TargetCamera { get; set; }

    protected override void OnFrame()
    {
        if (handlers.Value is not { } tell)
            return;

        // A press a moment before the landing still counts.
        var pointed = Pointed();
        if (InputControl.IsJumpKeyPressed() || pointed.Y > PointerJumpReach)
            jumpWanted = Clock.Now;
        if (Clock.Now - jumpWanted < JumpPatience)
            tell(State.Jumping);

        var way = pointed.X < -PointerReach ? MoveDirection.Left : pointed.X > PointerReach ? MoveDirection.Right : MoveDirection.Static;
        if (way == MoveDirection.Left || InputControl.IsLeftDirKeyPressed())
            tell(State.LeftMove);
        else
            tell(InputControl.IsRightDirKeyPressed() || way == MoveDirection.Right ? State.RightMove : State.Idle);
    }

    // What was pressed before a rest is not meant for what comes after it.
    protected override void OnActivate() => jumpWanted = double.MinValue;

    protected override void OnHitEnter(Contact contact)
    {
        if (contact.Tag == PlatformGameTag.DEADLY_OBSTACLE)
        {
            Debugger.LogError($"接触到致命阻挡，{PlatformGameManager.GameOver}{contact.OtherObject.Name}");
            PlatformGameManager.Instance?.LosePlayer();
        }
        if (contact.Mine.Object.Name == "Head")
            handlers.Value?.Invoke(State.Falling);
    }

    // How far away the mouse is held.
    private Vector2 Pointed() => TargetCamera is { Exists: true } camera && Mouse.Held(0) ? camera.ToWorld(Mouse.Position) - Object.Position.XY : default;
}
