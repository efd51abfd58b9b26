/*
 * Offers carried items in a row of slots and tries the chosen one on whatever opened the list.
 * Open fills the slots and sets the focus; a click or the page's confirm leads to the UseItem that
 * takes an ItemDefine, which starts Use. After a short wait Use asks the UseItem that takes an id
 * whether the item fits, then either hides the list and calls the callback, or calls Refuse and
 * leaves the list open. Entry i of _ItemInfoList stands in slot i, and _CurItemIndex points into
 * both.
 */
namespace Duskwharf;

/// <summary>What she carries, for a picture that asks for something. She chooses by pointer or keys, and what does not fit stays hers.</summary>
[Needs("UseItemList/Viewport/Content")]
public abstract class ItemChoice : Component, IItemViewRoot
{
    private const float UseSeconds = 0.35f;

    private readonly Slot _CurUseItemTask = new();
    private List<int> _CanUseItemList = [];
    private List<ItemDefine> _ItemInfoList = [];
    private Action? _UseItemCallback;
    private int _CurItemIndex;

    public bool IsOpen { get; private set; }

    protected const float RefusalSeconds = 0.9f;

    protected SceneObject List => field ??= Object.Need("UseItemList");

    private List<UseItemView> Slots => field ??= List.Need("Viewport/Content").AllBelow<UseItemView>(inactiveToo: true);

    /// <summary>Stays closed while she carries nothing.</summary>
    /// <param name="canUseItemList">With none, those of the last time.</param>
    public virtual void Open(List<int>? canUseItemList, Action? callback)
    {
        // Must come before Reset, which hands these ids to ItemModel.Offer. The caller's list
        // itself is kept, not a copy.
        _CanUseItemList = canUseItemList ?? _CanUseItemList;
        Reset();
        // Returns before IsOpen and the callback are set, so with nothing to offer the new
        // callback is dropped uncalled.
        if (_ItemInfoList is [])
            return;
        (_UseItemCallback, IsOpen, _CurItemIndex) = (callback, true, 0);
        foreach (var (index, item) in _ItemInfoList.Index())
        {
            Slots[index].Show(item, () =>
            {
                Focus(index);
                UseItem(item, index);
            });
        }
        OnOpened();
        Mark(isFocused: true);
    }

    /// <summary>What she has chosen a moment ago is not used after this.</summary>
    public virtual void Hide()
    {
        _CurUseItemTask.Stop();
        IsOpen = List.Active = false;
        Reset();
    }

    public void Reset()
    {
        foreach (var slot in Slots)
        {
            slot.Reset();
            slot.Object.Find("FocusGO")?.Active = false;
        }
        _ItemInfoList = ItemModel.Offer(ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo(), Slots.Count, _CanUseItemList.Contains);
    }

    public void UseItem(ItemDefine itemDef, int index)
    {
        // Use runs on through a refusal, so after a wrong item further tries are ignored until
        // 0.35 + 0.9 = 1.25 seconds have passed.
        if (_CurUseItemTask.Running || !IsOpen)
            return;
        Slots[index].PlayUseAnimation();
        _CurUseItemTask.Routine = Routines.Run(Use(itemDef), this);
    }

    /// <summary>Takes one of it, if it fits and is not kept.</summary>
    public bool UseItem(int itemId)
    {
        if (!_CanUseItemList.Contains(itemId) || ItemModel.GetNormalItemInfoDefine(itemId) is not { IsNotUse: false } item || ItemManager.Instance.GetItemCount(itemId) < 1)
            return false;
        // An item marked IsNotConsume succeeds as well, but its count stays the same.
        if (!item.IsNotConsume)
            GainItem(itemId, -1);
        return true;
    }

    /// <summary>Unlike <see cref="ItemManager.GainItem"/>, this is no news to the HUD.</summary>
    public bool GainItem(int itemId, int count)
    {
        // Holding 2, a count of -2 is accepted and -3 is refused.
        if (count == 0 || ItemManager.Instance.GetItemCount(itemId) + count < 0)
            return false;
        ItemModel.Instance.GainItem(itemId, count);
        return true;
    }

    public void ShowItemInfo(ItemDefine itemDef, int index)
    {
        var (slot, texts) = (Slots[_CurItemIndex = index], LocalizationManager.Instance);
        slot.SetName(texts.GetCurLocal(itemDef.Name));
        slot.SetDescription(texts.GetCurLocal(itemDef.Description.FirstOrDefault()));
        slot.ShowInfo();
    }

    public void OnItemEnter(int index)
    {
        // A slot past the last item has no entry in _ItemInfoList, so focusing it would fail in
        // Mark.
        if (IsOpen && index != _CurItemIndex && index < _ItemInfoList.Count)
            Focus(index);
    }

    /// <summary>It is filled, and nothing has the focus yet.</summary>
    protected virtual void OnOpened() => List.Active = true;

    protected abstract void Refuse();

    /// <summary>The refusal is over.</summary>
    protected virtual void AfterRefusal() { }

    protected override void OnCreate()
    {
        var page = List.Need<Page>();
        (page.OnBack, page.OnConfirm) = (Hide, () => UseItem(_ItemInfoList[_CurItemIndex], _CurItemIndex));
    }

    protected override void OnFrame()
    {
        // There is no wrapping: with 3 items and index 2, a step to the right gives 3 and is
        // ignored.
        if (IsOpen && InputControl.HasKeys(List) && InputControl.ReadStepInUI() is var step && step != Vector2.Zero
            && _CurItemIndex + (step.X > 0 ? 1 : -1) is >= 0 and var next && next < _ItemInfoList.Count)
            Focus(next);
    }

    protected override void OnDeactivate()
    {
        // Switched off during the first 0.35 seconds of a use, the item is not taken and the
        // callback is not called.
        _CurUseItemTask.Stop();
        IsOpen = false;
    }

    private void Focus(int index)
    {
        // Mark works on _CurItemIndex, so the old slot has to be cleared before the index moves.
        Mark(isFocused: false);
        _CurItemIndex = index;
        Mark(isFocused: true);
    }

    private void Mark(bool isFocused)
    {
        var slot = Slots[_CurItemIndex];
        slot.Object.Find("FocusGO")?.Active = isFocused;
        if (isFocused)
        {
            slot.GetUIButton().SetPichOnState = true;
            ShowItemInfo(_ItemInfoList[_CurItemIndex], _CurItemIndex);
        }
        else
        {
            slot.GetUIButton().SetOpenState = true;
            slot.HideInfo();
        }
    }

    private IEnumerator Use(ItemDefine item)
    {
        yield return Wait.Seconds(UseSeconds);
        if (UseItem(item.ID))
        {
            // Hide stops the very routine that runs here, but no yield comes before the callback,
            // so it is still reached.
            Hide();
            // GainItem does not tell the HUD of the change, so it is refreshed here.
            UIManager.Instance?.UpdateUIByType(UIType.UI_USEROPERVIEW, null, UserOperView.OperCode.Root, false, false);
            _UseItemCallback?.Invoke();
            yield break;
        }
        Refuse();
        yield return Wait.Seconds(RefusalSeconds);
        // Not reached when the list is hidden or switched off during the wait.
        AfterRefusal();
    }
}
