/*
 * Runs the cycle of list and page that the phone games share: a click on an entry selects it and
 * goes to OnItemClicked, where a subclass decides when to call Open, and leaving the page ends in
 * OnClosed. While a page is open, neither a new selection nor another click gets through. Items
 * has to stand in sibling order, since a click selects by the entry's place under its parent.
 */
namespace Duskwharf;

/// <summary>A phone whose list of entries leads to one page at a time.</summary>
public abstract class PhoneList<TItem, TPage> : BaseLittleGame
    where TItem : PhoneEntry
    where TPage : ScrollingPage
{
    public AudioSource? AudioMessageClick, AudioBack, AudioItemChoose;

    private int index;

    /// <summary>The selected entry. It stays while a page is open.</summary>
    [NotData]
    public int ItemIndex
    {
        get => index;
        set
        {
            if (_OpenView is not null || value < 0 || value == index || value >= Items.Count)
                return;
            // The index has not changed yet, so this still reaches the entry that loses the
            // selection.
            CurSelectedItem?.State = PhoneEntry.ItemState.Normal;
            var before = index;
            index = value;
            OnSelected(before);
            AudioItemChoose?.Play();
        }
    }

    protected List<TItem> Items { get; private set; } = [];
    protected TPage? _OpenView { get; private set; }
    protected TItem? CurSelectedItem => Items.ElementAtOrDefault(ItemIndex);

    protected override void GameInitialize()
    {
        Items = Object.AllBelow<TItem>(inactiveToo: true);
        Items.ForEach(item => (item.CanBeUsed, item.OnClicked) = (() => !IsLoseControl, () => Click(item)));
        Object.AllBelow<TPage>(inactiveToo: true).ForEach(page => page.OnBack = CloseDetailView);
    }

    /// <summary>It is made for the pointer, which the keys steer.</summary>
    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    protected virtual void OnSelected(int before) { }

    protected abstract void OnItemClicked(TItem item);

    protected abstract void OnClosed(TPage page);

    protected void Open(TPage page)
    {
        _OpenView = page;
        page.Object.Active = true;
    }

    protected void CloseDetailView()
    {
        if (_OpenView is not { } page)
            return;
        AudioBack?.Play();
        (page.Object.Active, _OpenView) = (false, null);
        // Comes after _OpenView is cleared, because a subclass may set ItemIndex here, and the
        // setter refuses while a page is open.
        OnClosed(page);
    }

    private void Click(TItem item)
    {
        if (_OpenView is not null)
            return;
        AudioMessageClick?.Play();
        // Has to precede OnItemClicked, which may open a page and so block the setter.
        ItemIndex = item.Object.SiblingIndex;
        item.State = PhoneEntry.ItemState.Normal;
        OnItemClicked(item);
    }
}

/// <summary>A line of the list.</summary>
public abstract class PhoneEntry : PressedItem;
