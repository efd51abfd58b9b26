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
            ShowCard(record);
        });
    }

    /// <summary>For what lies in the places of the board too.</summary>
    public void ShowCard(DragItemData? record)
    {
        if (record?.GetData<ItemDefine>() is not { } item)
            return;
        GameManager.IsLoseControl = true;
        PropTips.ShowTips(item, () => GameManager.IsLoseControl = false);
    }

    public void OnPropClicked()
    {
        if (!GameManager.IsLoseControl)
            OnclickAudio?.Play();
    }

    /// <summary>Something new has been made, and is in her bag already. Its event follows the card.</summary>
    public void OnNewItemSynthsize(int newID)
    {
        LastGenerateItemID = newID;
        if (ItemModel.GetNormalItemInfoDefine(newID) is not { } made)
            return;
        if (made.CompositeCompleteList is not [])
            GameManager.GeneralDrag.AddSourceItem(ExtensionX.Util.CreateDragData(made));
        var owed = EventTreeManager.Instance.Owe([made.ItemEvent], payer: this);
        GameManager.IsLoseControl = true;
        PropTips.ShowTips(made, () =>
        {
            GameManager.IsLoseControl = false;
            PlayOut(made.ItemEvent, owed);
        });
    }

    // A line of its event stands for the event.
    private void PlayOut(int evtId, Debt owed)
    {
        if (EventModel.GetNormalEventEx(evtId) is { } row && EventModel.FirstLineOf(row) is not 0 and var line)
        {
            owed.Drop();
            EventModel.Instance.AddEventTriggerCount(evtId, 1);
            GameManager.ShowLine(line, CheckClose);
            return;
        }
        owed.Pay();
        CheckClose();
    }

    private void CheckClose()
    {
        if (GameManager.CloseGameItems.Contains(LastGenerateItemID))
            LittleGameViewEx.ClosePuzzle();
    }
}
