namespace Engine2D;

/// <summary>
/// Lets keys and pads work the selected control: axes move the selection, and two buttons confirm and cancel. Of several,
/// the one that was switched on last does it; without one, controls answer the pointer alone.
/// </summary>
public class StandardInput : Component
{
    private static readonly PerWorld<List<StandardInput>> all = new(() => []);

    private MoveDirection? held;
    private double nextMove;

    public string HorizontalAxis { get; set; } = "Horizontal";
    public string VerticalAxis { get; set; } = "Vertical";
    public string SubmitButton { get; set; } = "Submit";
    public string CancelButton { get; set; } = "Cancel";

    /// <summary>How far an axis must be pushed to count.</summary>
    public float DeadZone { get; set; } = 0.6f;

    /// <summary>From the first move to the second, while a direction is held.</summary>
    public float RepeatDelay { get; set; } = 0.5f;

    public float MovesPerSecond { get; set; } = 10;

    /// <inheritdoc cref="Selection.ClearOnEmptyPress"/>
    public bool ClearOnEmptyPress { get; set; }

    /// <summary>Gets the selection when this is switched on and nothing has it.</summary>
    public SceneObject? First { get; set; }

    /// <summary>Override it to leave the keys to somebody else for a while.</summary>
    protected virtual bool Navigates => true;

    internal static void Process()
    {
        // Letters are keys too, so a field that is typed in keeps them all.
        if (!Selection.IsTyping && all.Value is [.., var newest])
            newest.Navigate();
    }

    protected override void OnActivate()
    {
        all.Value.Add(this);
        Selection.ClearOnEmptyPress = ClearOnEmptyPress;
        Selection.Current ??= First;
    }

    protected override void OnDeactivate() => all.Value.Remove(this);

    // A tap within one frame counts too.
    private static float Read(string axis)
    {
        var binding = Keys.Binding(axis);
        return binding.Value is not 0 and var pushed
            ? pushed
            : (binding.Plus.Exists(static key => key.Down) ? 1 : 0) - (binding.Minus.Exists(static key => key.Down) ? 1 : 0);
    }

    private void Navigate()
    {
        var before = held;
        held = Direction();
        if (Selection.Current is null || !Navigates)
            return;
        if (held is { } direction && (direction != before || Clock.RealNow >= nextMove))
        {
            nextMove = direction != before ? Clock.RealNow + RepeatDelay : nextMove + 1 / MovesPerSecond;
            Selection.Move(direction);
        }
        else if (Keys.Down(SubmitButton))
        {
            Selection.Submit();
        }
        else if (Keys.Down(CancelButton))
        {
            Selection.Cancel();
        }
    }

    private MoveDirection? Direction()
    {
        var (x, y) = (Read(HorizontalAxis), Read(VerticalAxis));
        return Math.Max(Math.Abs(x), Math.Abs(y)) <= DeadZone ? null
            : Math.Abs(x) > Math.Abs(y) ? (x > 0 ? MoveDirection.Right : MoveDirection.Left)
            : y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}
