namespace Engine2D;

/// <summary>
/// Turns mouse and fingers into events, for UI elements and for shapes alike. The first finger is the mouse, so whoever asks for that
/// has asked for both.
/// </summary>
public static class Pointers
{
    private static readonly PerWorld<PointerTrack> mouse = new(() => new(PointerButton.Left, PointerButton.Right, PointerButton.Middle));
    private static readonly PerWorld<Dictionary<int, PointerTrack>> otherFingers = new(() => []);

    /// <summary>What the mouse would work now, if that lies on a screen canvas.</summary>
    public static SceneObject? UnderMouse => mouse.Value.Hit is { IsUi: true, Camera: null } ? Taker : null;

    /// <summary>What the mouse would work now.</summary>
    internal static SceneObject? Taker => UiEvents.NearestPointerTaker(mouse.Value.Hit.Object);

    internal static PointerInfo LeftButton => mouse.Value.Buttons[0];

    /// <summary>True when a UI element lies under the mouse.</summary>
    public static bool OverUi() => mouse.Value.Hit.IsUi;

    /// <summary>True when the left button's last press came down on a UI element. What comes under the pointer after that changes nothing.</summary>
    public static bool PressedUi => LeftButton.IsOnUi;

    /// <summary>The left button goes down beside all UI elements in this frame. A press on a button is none on what lies behind it.</summary>
    public static bool PressBesideUi => Mouse.Down(0) && !OverUi() && !PressIsForNobody;

    /// <summary>The left button goes down beside everything that takes the pointer.</summary>
    public static bool PressBesideAll => Mouse.Down(0) && Taker is null && !PressIsForNobody;

    /// <summary>
    /// The same for whoever plays with shapes on a screen that lies over a level: what stands behind it takes nothing, and a note over it is no
    /// place there.
    /// </summary>
    public static bool IsPressBesideAllOn(SceneObject screen) => PressBesideUi && Taker?.IsBelow(screen) != true;

    /// <summary>
    /// Somebody has answered a click of the left button for himself, such as a page one beside it. A second one right after that is not for what
    /// has come there by the first.
    /// </summary>
    public static void CountClickBeside() => LeftButton.CountClickBeside();

    /// <summary>The press is the second one of a double click. Keys have none.</summary>
    public static bool PressIsSecond => LeftButton.PressesBefore % 2 == 1;

    /// <inheritdoc cref="PointerInfo.HasBrought"/>
    public static bool PressHasBrought(double time) => LeftButton.HasBrought(time);

    /// <inheritdoc cref="PointerInfo.IsForNobody"/>
    public static bool PressIsForNobody => LeftButton.IsForNobody;

    /// <summary>The left button stands for a key, which has a place of its own.</summary>
    public static bool IsKey => Devices.Current.IsHeldByKey;

    /// <summary>The mouse is on a sheet: on a picture there, or on what takes its press. A plain colour that takes none only lies behind one.</summary>
    public static bool IsOn(SceneObject sheet)
    {
        return mouse.Value.Hit.Object is { } top && IsPart(top) && (top.Get<Image>() is not { Sprite: null } || IsPart(Taker));

        bool IsPart(SceneObject? one) => one == sheet || one?.IsBelow(sheet) == true;
    }

    /// <summary>Gives an object an event as if the left button had caused it.</summary>
    public static void Send(SceneObject target, UiEvent kind) => UiEvents.Send(target, kind, LeftButton);

    /// <summary>As if the left button had gone down and up on it.</summary>
    public static void Click(SceneObject target)
    {
        foreach (var kind in (ReadOnlySpan<UiEvent>)[UiEvent.PointerDown, UiEvent.PointerUp, UiEvent.PointerClick])
            Send(target, kind);
    }

    internal static bool IsHolding(Touch finger) =>
        (finger.Id == Devices.Current.Fingers.First?.Id ? mouse.Value : otherFingers.Value.GetValueOrDefault(finger.Id)) is { Buttons: [{ Pressed: not null }, ..] };

    internal static void Process()
    {
        var devices = Devices.Current;
        var (track, first) = (mouse.Value, devices.Fingers.First);
        track.MoveTo(devices.MouseIsThere ? devices.PointerPosition : null, devices.MouseRests);
        for (var i = 0; i < (World.Current.Options.OnlyLeftPresses ? 1 : track.Buttons.Length); i++)
            Follow(track, track.Buttons[i], devices.MouseButtons[i], mayClick: first is not { Phase: TouchPhase.Cancelled } && !devices.IsPressLost);

        // What it was over stays known for the rest of the frame.
        if (first is { IsOver: true })
        {
            track.Lift();
            devices.LoseMouse();
        }
        foreach (var touch in devices.Fingers.Real)
        {
            if (touch != first)
                Follow(touch);
        }
    }

    private static void Follow(PointerTrack track, PointerInfo button, Switch state, bool mayClick)
    {
        // With both edges in one frame, the button's last state tells their order.
        if (state.Up && state.Held)
            track.Release(button, mayClick);
        if (state.Down)
            track.Press(button);
        if (state.Up && !state.Held)
            track.Release(button, mayClick);
    }

    private static void Follow(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
            otherFingers.Value[touch.Id] = new(PointerButton.Left);
        var track = otherFingers.Value[touch.Id];
        track.MoveTo(touch.Position);
        if (touch.Phase == TouchPhase.Began)
            track.Press(track.Buttons[0]);
        if (touch.IsOver)
        {
            track.Release(track.Buttons[0], mayClick: touch.Phase == TouchPhase.Ended);
            track.Lift();
            otherFingers.Value.Remove(touch.Id);
        }
    }
}
