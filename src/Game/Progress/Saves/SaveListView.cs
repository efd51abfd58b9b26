/*
 * Carries a list of saves from opening to loading. Activation resets the state, has the subclass
 * fill ItemList through Rebuild and hooks up the entries; once the view has opened, the first one
 * is marked. Keys and pointer then move the mark, a click brings up ConfirmView, and a yes hands
 * the entry to the subclass's Load.
 */
namespace Duskwharf;

/// <summary>An entry of a list of saves.</summary>
public abstract class SaveEntry : MenuEntry<SaveEntry>
{
    public required Text NameText;
    public required Image Icon;

    public Action<SaveEntry>? onClick { get; set; }

    [NotData]
    public bool IsSelected
    {
        get;
        set => MyButton.SetSelected(field = value);
    }

    public override void Click() => onClick?.Invoke(this);
}

/// <summary>What the lists of save points and of quick saves share: choosing an entry, and being asked before it is loaded.</summary>
public abstract class SaveListView : AnimatedView
{
    public required NewGameTipView ConfirmView;
    public required LittleGameVirtualButton BackButton;
    public AudioSource? AudioChoose, AudioPress;

    /// <summary>
    /// Set by a yes and cleared by a no or the next activation, so no second load can be started in
    /// between.
    /// </summary>
    private bool IsLoading;
    private SaveEntry? askedAbout;

    public SaveEntry? CurItem { get; private set; }

    /// <summary>Those that are shown.</summary>
    protected List<SaveEntry> ItemList { get; } = [];

    /// <summary>
    /// Guards what the player does. Mark itself does not ask, so OnOpened can mark the first entry
    /// regardless.
    /// </summary>
    private bool IsLock => Lock || IsLoading || !InputControl.IsOnTop(Object);

    public void Back()
    {
        if (!IsLock)
            Hide();
    }

    /// <summary>Fills <see cref="ItemList"/> from the save file.</summary>
    protected abstract void Rebuild();

    protected abstract void Load(SaveEntry entry);

    protected virtual void OnSelected(SaveEntry entry) { }

    protected override void OnAwake()
    {
        // Added here because OnActivate runs at each opening and would add them again.
        BackButton.onClick += Back;
        ConfirmView.onResult += OnResult;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        (IsLoading, CurItem, ConfirmView.Object.Active) = (false, null, false);
        // Rebuild only adds, so the list must be empty before it.
        ItemList.Clear();
        Rebuild();
        // Assigned and not added, since a subclass may reuse its entries from one opening to the
        // next.
        foreach (var entry in ItemList)
            (entry.onSelect, entry.onClick) = (Select, OnItemClick);
    }

    /// <summary>
    /// An empty list gives null, which leaves nothing marked; the keys for choosing then do
    /// nothing.
    /// </summary>
    protected override void OnOpened() => Mark(ItemList.FirstOrDefault());

    protected override void OnFrame()
    {
        if (IsLock)
            return;
        var step = InputControl.ReadStepInUI();
        if (InputControl.GetAKeyDownInUIStartScene())
            CurItem?.Click();
        else if (InputControl.GetBKeyDownInUIStartScene())
            Hide();
        else if (step != Vector2.Zero && CurItem is not null && ItemList.Towards(CurItem, step) is { } next)
            Select(next);
    }

    private void Select(SaveEntry entry)
    {
        if (IsLock || entry == CurItem)
            return;
        Mark(entry);
        AudioChoose?.Play();
    }

    private void Mark(SaveEntry? entry)
    {
        // Unmarking comes first, so that marking the current entry again leaves it selected.
        CurItem?.IsSelected = false;
        if ((CurItem = entry) is null)
            return;
        CurItem.IsSelected = true;
        OnSelected(CurItem);
    }

    private void OnItemClick(SaveEntry entry)
    {
        if (IsLock)
            return;
        AudioPress?.Play();
        Mark(entry);
        askedAbout = entry;
        ConfirmView.Object.Active = true;
    }

    // Under the button that says yes may lie another entry, which the pointer has chosen by now.
    private void OnResult(bool isConfirmed)
    {
        // A no releases the list again. For a yes this is set before Load, which may close the
        // view or change the scene.
        IsLoading = isConfirmed;
        if (isConfirmed)
            Load(askedAbout!);
    }
}
