/*
 * Steers the cursor image frame by frame: a moving pointer draws it along, and while the pointer
 * rests the keys and the pad are read. Crossing the edge of the field swaps the image for the
 * system's pointer and back. The manager hides it during a look, which also holds it still, and
 * swaps it around dialogues.
 */
using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>A cursor that lags behind the pointer, and that keys and pad push along faster and faster. Outside its field the system's pointer takes over.</summary>
public sealed class InquiryCursor : Component
{
    /// <summary>Where it comes back into its field.</summary>
    public required SceneObject CursorResetPoint;

    public required Image CursorIcon;

    private const float FieldX = 395, FieldTop = 400, FieldBottom = -320;
    /// <summary>
    /// PointerMoved is compared with a squared distance, so 2 means about 1.41 units of movement.
    /// </summary>
    private const float Follows = 0.425f, PointerMoved = 2, FadeSeconds = 0.15f, FastestSteps = 5, Gain = 0.5f;

    /// <summary>
    /// Each row ties a direction to its key, its pad axis with sign, and the name of the object
    /// that blocks it. The names must match those in the scene.
    /// </summary>
    private static readonly (Vector2 Way, ActionType Key, ActionType Pad, bool Positive, string Bound)[] ways =
    [
        (-Vector2.UnitX, Key_Table_Left, Joypad_Table_Horizontal, false, "Left"),
        (Vector2.UnitX, Key_Table_Right, Joypad_Table_Horizontal, true, "Right"),
        (Vector2.UnitY, Key_Table_Up, Joypad_Table_Vertical, true, "Top"),
        (-Vector2.UnitY, Key_Table_Down, Joypad_Table_Vertical, false, "Bottom"),
    ];

    private readonly HashSet<string> touchedBounds = [];
    private Vector2? LastMousePosition;
    private float VelocityFactor = 1;
    private bool IsOutOfBounday;

    public bool IsCursorHide { get; private set; }

    public void ComeTo(Vector2 place) => Object.Position = Object.Position.WithXY(place);

    public void ShowCursor() => Fade(isHidden: false);

    public void HideCursor() => Fade(isHidden: true);

    public void ShowOriginalCursor() => Swap(toSystem: true);

    public void ShowCustomCursor()
    {
        if (!IsOutOfBounday)
            Swap(toSystem: false);
    }

    /// <summary>
    /// Without a last position the first frame jumps straight to the pointer instead of trailing
    /// after it.
    /// </summary>
    protected override void OnActivate() => (Cursor.Visible, LastMousePosition, VelocityFactor) = (false, null, 1);

    protected override void OnDeactivate()
    {
        Cursor.Visible = true;
        touchedBounds.Clear();
    }

    protected override void OnAreaEnter(Contact contact) => touchedBounds.Add(contact.OtherObject.Name);

    protected override void OnAreaExit(Contact contact) => touchedBounds.Remove(contact.OtherObject.Name);

    /// <summary>
    /// Grows whether or not a key is held; ReadKeys sets it back to 1 on a fresh press. From 1 it
    /// takes 8 steps to reach 5.
    /// </summary>
    protected override void OnPhysicsStep() => VelocityFactor = Math.Min(FastestSteps, VelocityFactor + Gain);

    protected override void OnFrame()
    {
        var at = Object.LocalPosition;
        var isOut = Math.Abs(at.X) > FieldX || at.Y is < FieldBottom or > FieldTop;
        // Swaps only on crossing, so inside the field a pointer shown by ShowOriginalCursor stays
        // until ShowCustomCursor.
        if (isOut != IsOutOfBounday)
            Swap(IsOutOfBounday = isOut);
        // Leaves LastMousePosition as it was, so a pointer moved in the meantime counts as
        // movement afterwards.
        if (IsCursorHide || InquiryGameManager.Instance is not { IsInputOn: true })
            return;
        if (LastMousePosition is not { } before)
            ComeTo(Mouse.Position);
        else if (Vector2.DistanceSquared(before, Mouse.Position) > PointerMoved)
            ComeTo(Vector2.Lerp(Object.Position.XY, Mouse.Position, Clock.Share(Follows)));
        else
            ReadKeys();
        LastMousePosition = Mouse.Position;
    }

    private void ReadKeys()
    {
        foreach (var (way, key, pad, positive, bound) in ways)
        {
            if (InputBase.GetKeyDown(key, pad, positive))
                VelocityFactor = 1;
            if (!InputBase.GetKey(key, pad, positive) || touchedBounds.Contains(bound))
                continue;
            // Outside the field a key doesn't move it but brings it back to the reset point.
            if (IsOutOfBounday)
                Object.Position = CursorResetPoint.Position;
            else
                Object.LocalPosition += new Vector3(way * VelocityFactor * Clock.Sixtieths, 0);
        }
    }

    private void Fade(bool isHidden)
    {
        IsCursorHide = isHidden;
        CursorIcon.FadeAlpha(isHidden ? 0 : 1, FadeSeconds);
    }

    private void Swap(bool toSystem) => (Cursor.Visible, CursorIcon.Color) = (toSystem, CursorIcon.Color with { A = toSystem ? 0 : 1 });
}
