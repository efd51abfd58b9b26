namespace Duskwharf;

/// <summary>The things that can be put together, and the card of each.</summary>
public sealed class PropSelectArea : Component
{
    public required PropSynTips PropTips;
    public List<DragItem> AllPropList = [];
    public AudioSource? OnclickAudio;

    private PropsSynthesizeManager GameManager = null!;

    /// <summary>What has been made last; 0 before that.</summary>
    public int LastGenerateItemID { get; private set; }

    public void InitData(PropsSynthesizeManager manager, List<ItemDefine> items)
    {
        GameManager = manager;
        PropTips.Object.Active = false;
        items.ForEach(item => manager.GeneralDrag.AddSourceItem(ExtensionX.Util.CreateDragData(item)));
        AllPropList.ForEach(slot => slot.OnClickEvt += record =>
        {
            OnPropClicked();
            ShowCard(record, null);
        });
    }

    /// <summary>For what lies in the places of the board too.</summary>
    public void ShowCard(DragItemData? record, Action? then)
    {
        if (record?.GetData<ItemDefine>() is not { } item)
            return;
        GameManager.IsLoseControl = true;
        PropTips.ShowTips(item, () =>
        {
            GameManager.IsLoseControl = false;
            then?.Invoke();
        });
    }

    public void OnPropClicked()
    {
        if (!GameManager.IsLoseControl)
            OnclickAudio?.Play();
    }

    /// <summary>Something new has been made.</summary>
    public void OnNewItemSynthsize(int newID)
    {
        LastGenerateItemID = newID;
        if (ItemModel.GetNormalItemInfoDefine(newID) is not { } made)
            return;
        var record = ExtensionX.Util.CreateDragData(made);
        if (made.CompositeCompleteList is not [])
            GameManager.GeneralDrag.AddSourceItem(record);
        ShowCard(record, () => PlayOut(made));
    }

    // A line of its event stands for the event.
    private void PlayOut(ItemDefine made)
    {
        if (EventModel.GetNormalEventEx(made.ItemEvent) is not { } row)
        {
            CheckClose();
        }
        else if (EventModel.FirstLineOf(row) is not 0 and var line)
        {
            GameManager.ShowLine(line, CheckClose);
        }
        else
        {
            NewEventListener.Push(row.ID);
            CheckClose();
        }
    }

    private void CheckClose()
    {
        if (GameManager.CloseGameItems.Contains(LastGenerateItemID))
            LittleGameViewEx.ClosePuzzle();
    }
}
