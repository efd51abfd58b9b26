namespace Engine2D;

/// <summary>The one object that has the focus of keys and pads.</summary>
public static class Selection
{
    private static readonly PerWorld<SceneObject?> current = new();
    private static readonly PerWorld<int> changes = new();
    private static readonly PerWorld<bool> clearOnEmptyPress = new();
    private static readonly PerWorld<int> typedInFrame = new(() => -1);

    /// <summary>
    /// Setting it deselects the old object, then selects the new one; between the two there is none. An inactive object
    /// is ignored. A handler may set it again, and then its choice holds.
    /// </summary>
    public static SceneObject? Current
    {
        get
        {
            DropInactive();
            return current.Value;
        }
        set
        {
            if (value == current.Value || value is { ActiveInScene: false })
                return;
            var change = ++changes.Value;
            var old = current.Value;
            current.Value = null;
            UiEvents.Send(old, UiEvent.Deselected, Pointers.LeftButton);
            if (change != changes.Value || value is not { ActiveInScene: true })
                return;
            current.Value = value;
            Pointers.Send(value, UiEvent.Selected);
        }
    }

    /// <summary>A press where nothing can be selected clears the selection.</summary>
    public static bool ClearOnEmptyPress
    {
        get => clearOnEmptyPress.Value;
        set => clearOnEmptyPress.Value = value;
    }

    /// <summary>The keys of this frame are meant for an input field, even if it has just ended its typing.</summary>
    public static bool IsTyping => typedInFrame.Value == Clock.FrameCount;

    /// <summary>Tells the selected object that the player confirms.</summary>
    public static void Submit() => UiEvents.Send(Current, UiEvent.Submit, Pointers.LeftButton);

    /// <summary>Tells the selected object that the player wants to leave it.</summary>
    public static void Cancel() => UiEvents.Send(Current, UiEvent.Cancel, Pointers.LeftButton);

    /// <summary>Tells the selected object that the player steers.</summary>
    public static void Move(MoveDirection direction)
    {
        foreach (var handler in Current?.All<IMove>(enabledOnly: true) ?? [])
            Guard.Run(handler.OnMove, direction, handler);
    }

    internal static void Drop(SceneObject unusable)
    {
        if (current.Value == unusable)
            Current = null;
    }

    internal static void Process()
    {
        if (Current?.Get<InputField>(enabledOnly: true) is not { IsFocused: true } field)
            return;
        typedInFrame.Value = Clock.FrameCount;
        field.ReadKeys();
    }

    internal static void DropInactive()
    {
        if (current.Value is { ActiveInScene: false })
            Current = null;
    }

    internal static void NotePress(SceneObject? hit)
    {
        var pressed = hit?.GetAbove<Selectable>(enabledOnly: true) is { CanInteract: true } selectable ? selectable.Object : null;
        if (pressed is null ? ClearOnEmptyPress : pressed != Current)
            Current = null;
    }
}
