namespace Engine2D;

/// <summary>The way of the mouse or of one finger over the objects: what it is inside of, and what it has pressed.</summary>
internal sealed class PointerTrack(params PointerButton[] buttons)
{
    private readonly List<SceneObject> inside = [];

    /// <summary>One for each button; the first also stands for the pointer as such.</summary>
    public PointerInfo[] Buttons { get; } = Array.ConvertAll(buttons, static button => new PointerInfo(button));

    public PointerHit Hit { get; private set; }

    /// <param name="position">None when the pointer has left the screen.</param>
    /// <param name="rests">It only lies there. What appears under it is not entered before it is used again.</param>
    public void MoveTo(Vector2? position, bool rests = false)
    {
        var pointer = Buttons[0];
        var moved = position is not null && position != pointer.Position;
        Hit = position is null ? default : PointerHit.At(position.Value);
        foreach (var button in Buttons)
        {
            // Who has been switched off meanwhile hears no more of this press.
            if (button.Pressed is { ActiveInScene: false })
                button.Pressed = button.ClickTarget = null;
            button.Position = position ?? button.Position;
            if (button.Pressed is null)
                button.Camera = Hit.Camera;
        }

        using var now = Scratch<SceneObject>.Rent();
        for (var at = Hit.IsUi ? Hit.Object : UiEvents.NearestPointerTaker(Hit.Object); at is not null; at = Hit.IsUi ? at.Parent : null)
        {
            if (!rests || inside.Contains(at))
                now.List.Add(at);
        }
        foreach (var left in inside)
        {
            if (!now.List.Contains(left))
                UiEvents.Send(left, UiEvent.PointerExit, pointer);
        }
        foreach (var entered in now.List)
        {
            if (!inside.Contains(entered))
                UiEvents.Send(entered, UiEvent.PointerEnter, pointer);
        }
        inside.Clear();
        inside.AddRange(now.List);
        for (var i = 0; moved && i < inside.Count; i++)
            UiEvents.Send(inside[i], UiEvent.PointerMove, pointer);
    }

    /// <summary>Leaves everything, as a finger does that is lifted. What it was over stays known.</summary>
    public void Lift()
    {
        foreach (var left in inside)
            UiEvents.Send(left, UiEvent.PointerExit, Buttons[0]);
        inside.Clear();
    }

    public void Press(PointerInfo button)
    {
        button.CountPress(UiEvents.Nearest(Hit.Object, UiEvent.PointerClick));
        var hit = button.IsForNobody ? null : Hit.Object;
        if (button.Button == PointerButton.Left)
            Selection.NotePress(hit);
        (button.Camera, button.IsOnUi, button.PressedAt) = (Hit.Camera, Hit.IsUi, button.Position);
        button.ClickTarget = UiEvents.Nearest(hit, UiEvent.PointerClick);
        button.Pressed = UiEvents.Nearest(hit, UiEvent.PointerDown) ?? UiEvents.Nearest(hit, UiEvent.PointerUp) ?? button.ClickTarget;
        UiEvents.Send(button.Pressed, UiEvent.PointerDown, button);
    }

    public void Release(PointerInfo button, bool mayClick)
    {
        var (from, to) = (button.ClickTarget, UiEvents.Nearest(Hit.Object, UiEvent.PointerClick));
        var pulled = mayClick && button.Button == PointerButton.Left && from != to ? from : null;
        var isItsClick = pulled?.GetAbove<IPointerPull>()?.GoesWith(button.Position - button.PressedAt) == true;
        var clicked = isItsClick || (mayClick && from == to) ? from : null;
        UiEvents.Send(button.Pressed, UiEvent.PointerUp, button);
        if (pulled is not null && to is not null && !isItsClick)
            UiEvents.Drop(pulled, to);
        if (clicked is not null)
            button.CountClick(clicked);
        if (button.ClickCount == 1 || clicked?.GetAbove<IHolder>()?.TakesBy(clicked) != true)
            UiEvents.Send(clicked, UiEvent.PointerClick, button);
        button.Pressed = button.ClickTarget = null;
        button.CountRelease();
    }
}
