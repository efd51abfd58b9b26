namespace Duskwharf;

/// <summary>
/// Lets keys and pads work a view that is made for the pointer. The arrows move a focus among the <see cref="KeyTarget"/>s
/// below it, and confirm presses the mouse on the one that has it, for as long as it is held.
/// </summary>
public sealed class KeyNavigator : Page
{
    /// <summary>Where the targets are; with none, its own object.</summary>
    public SceneObject? Root;

    /// <summary>Gets the focus when the view opens; with none, or a hidden one, the first target.</summary>
    public KeyTarget? First;

    /// <summary>Scrolled by up and down, which then do not move the focus.</summary>
    public ScrollView? Scrolls;

    public AudioSource? AudioChoose;

    private const float ScrollSpeed = 900;

    private readonly List<KeyTarget> targets = [];
    private Vector2 heldBefore;
    private bool isPadPressed;
    private readonly PointerPress press = new(static () => SteeringKeys.IsConfirmHeld);

    public KeyTarget? Current { get; private set; }

    public override bool IsSteered => false;

    protected override SceneObject Sheet => Root ?? Object;

    public void Focus(KeyTarget? target)
    {
        if (target == Current)
            return;
        if (Current is not null && target is not null)
            AudioChoose?.Play();
        if (Is.Alive(Current))
            Current.HasFocus = false;
        (Current = target)?.HasFocus = true;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        heldBefore = SteeringKeys.Held;
    }

    protected override void OnDeactivate()
    {
        press.End();
        Focus(null);
    }

    protected override void OnFrame()
    {
        (var before, heldBefore) = (heldBefore, SteeringKeys.Held);
        press.Follow();
        (var wasPadPressed, isPadPressed) = (isPadPressed, InputBase.IsPadPressed());
        var isLeft = IsLeft();

        // What lies under another page has no mark: the keys press nothing there.
        if (Is.Alive(Current) && Current.HasFocus != HasKeys)
            Current.HasFocus = HasKeys;
        if (!HasKeys)
            return;
        targets.Clear();
        Collect(Sheet);
        if (Selection.IsTyping)
        {
            FollowTyping(isPadPressed && !wasPadPressed);
            return;
        }
        if (!targets.Contains(Current!))
        {
            Focus(targets.Contains(First!) ? First : targets.FirstOrDefault());

            // Whoever is shown a field first has come to type.
            Current?.Object.Get<InputField>()?.Focus();
        }
        if (Mouse.IsMoved)
            FollowPointer();

        Scrolls?.Offset -= heldBefore.Y * ScrollSpeed * Clock.RealStep;
        var step = new Vector2(heldBefore.X == before.X ? 0 : heldBefore.X, heldBefore.Y == before.Y || Scrolls is not null ? 0 : heldBefore.Y);
        if (isLeft)
            PutAway();
        else if (Current is not null && SteeringKeys.IsConfirmDown)
            press.Begin(Current.Clicks ?? Current.Object);
        else if (Current is not null && step != Vector2.Zero)
            Move(step);
    }

    private void Collect(SceneObject at)
    {
        if (at.Get<KeyTarget>(enabledOnly: true) is { } target)
            targets.Add(target);
        for (var i = 0; i < at.ChildCount; i++)
        {
            if (at.Child(i) is { Active: true } child && (child.Get<Modal>() ?? this) == this)
                Collect(child);
        }
    }

    // A field needs left and right for itself. Whatever else steers leads out of it, and an empty one holds nobody who wants to go back.
    private void FollowTyping(bool isPadUsed)
    {
        if (targets.Find(static target => target.Object == Selection.Current) is not { } field)
            return;
        Focus(field);
        var step = Keys.Down("up") ? 1 : Keys.Down("down") ? -1 : 0;
        if (isPadUsed || step != 0)
            Selection.Current = null;
        if (step != 0)
            Move(heldBefore = new(0, step));
        else if (Keys.Down("escape") && field.Object.Get<InputField>() is { Text: "" })
            PutAway();
    }

    private void FollowPointer()
    {
        foreach (var target in targets)
        {
            if (target.Object.Rect.Contains(Mouse.Position))
                Focus(target);
        }
    }

    private void Move(Vector2 step)
    {
        if (targets.Towards(Current!, step) is not { } next)
            return;
        Focus(next);
        if (next.OpensOnFocus)
            Pointers.Click(next.Clicks ?? next.Object);
    }
}

/// <summary>Something that a <see cref="KeyNavigator"/> can give the focus. Its child "FocusGO" shows that.</summary>
public sealed class KeyTarget : Component
{
    /// <summary>What confirm clicks; with none, its own object.</summary>
    public SceneObject? Clicks;

    /// <summary>For tabs: the keys click it as they reach it.</summary>
    public bool OpensOnFocus;

    [NotData]
    public bool HasFocus
    {
        get;
        set => Object.Need("FocusGO").Active = field = value;
    }
}
