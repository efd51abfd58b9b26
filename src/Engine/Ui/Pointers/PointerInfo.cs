namespace Engine2D;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

/// <summary>
/// A mouse button or a finger, which is a left button that nobody sees before it is down. It is a live view: a handler that keeps it
/// can follow a drag.
/// </summary>
public sealed class PointerInfo(PointerButton button)
{
    private const double SecondsOfDoubleClick = 0.3;
    private const float Tremble = 10;

    // Or a level that was left by a click would stay in memory until the next one.
    private readonly WeakReference<SceneObject?> lastClicked = new(null);
    private double lastClick, lastRelease = double.MinValue, lastPress, firstPress;
    private bool countsOnce, beganOnBoard;

    public PointerButton Button { get; } = button;

    /// <summary>In reference pixels.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The camera through which the target is seen; none on a screen canvas.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>The position in the space of the target.</summary>
    public Vector2 World => Camera?.ToWorld(Position) ?? Position;

    /// <summary>The object that took the down, until the button is let go.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The number of clicks that followed each other closely: a double click brings 1, then 2.</summary>
    public int ClickCount { get; private set; }

    internal SceneObject? ClickTarget { get; set; }

    /// <summary>Where it came down.</summary>
    internal bool IsOnUi { get; set; }

    /// <inheritdoc cref="IsOnUi"/>
    internal Vector2 PressedAt { get; set; }

    /// <summary>What was pressed is let go without a click, and the rest of the press is for another.</summary>
    internal void PassTo(SceneObject target)
    {
        UiEvents.Send(Pressed, UiEvent.PointerUp, this);
        (Pressed, ClickTarget) = (target, null);
    }

    /// <summary>
    /// The second press of a double click on a board or a menu, where the first one has sent away what it hit, or has opened the board. Nobody means
    /// what has come to light behind it, or over it.
    /// </summary>
    internal bool IsForNobody { get; private set; }

    /// <summary>How many quick presses at this place have led up to this one. Keys count none.</summary>
    internal int PressesBefore { get; private set; }

    /// <param name="target">What a click would hit now.</param>
    internal void CountPress(SceneObject? target)
    {
        // One that had to wait arrives later than it was made.
        var (time, isAgain) = (Devices.Current.Presses.Time, !Devices.Current.IsSteered && Vector2.Distance(Position, PressedAt) < Tremble);
        PressesBefore = isAgain && time - lastRelease <= SecondsOfDoubleClick ? PressesBefore + 1 : 0;
        var isOnBoard = Devices.Current.Presses.TakerIsInUse;
        if (PressesBefore == 0)
            (firstPress, beganOnBoard) = (time, isOnBoard);
        IsForNobody = (isOnBoard && !beganOnBoard) || (isAgain && countsOnce && !HasClicked(target) && time - lastClick <= SecondsOfDoubleClick);
        lastPress = time;
    }

    /// <summary>What came at that time has come by the first of several quick presses, and this is a later one.</summary>
    internal bool HasBrought(double time) => PressesBefore > 0 && firstPress <= time;

    internal void CountRelease() => lastRelease = Clock.RealNow;

    private bool HasClicked(SceneObject? target) => lastClicked.TryGetTarget(out var last) && last == target;

    /// <summary>What is clicked has been counted by now.</summary>
    internal void CountClickBeside()
    {
        if (lastClick < Clock.RealNow)
            CountClick(null);
    }

    internal void CountClick(SceneObject? target)
    {
        var isAgain = HasClicked(target) && lastPress - lastClick <= SecondsOfDoubleClick;
        ClickCount = isAgain ? ClickCount + 1 : 1;
        lastClicked.SetTarget(target);
        (lastClick, countsOnce) = (Clock.RealNow, (IsOnUi && Camera is null) || Devices.Current.Presses.TakerIsInUse);
    }
}
