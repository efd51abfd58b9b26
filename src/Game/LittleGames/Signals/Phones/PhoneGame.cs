namespace Duskwharf;

/// <summary>A phone whose messages go once they have been read. When none is left, it closes and says so.</summary>
public sealed class PhoneGame : PhoneList<PhoneItem, PhoneItemDetailView>
{
    /// <summary>Pushed when everything has been read here.</summary>
    [RefersTo<EventExDefine>] public int CompleteEventID;

    private Debt? owed;

    protected override void GameInitialize()
    {
        base.GameInitialize();
        foreach (var read in Items.FindAll(item => item.IsReaded))
            Drop(read);
    }

    protected override void OnGameStarted()
    {
        if (Items is [_, ..])
        {
            base.OnGameStarted();
            return;
        }
        LittleGameViewEx.ClosePuzzle();

        // The program may have ended while the last page was open.
        if (CompleteEventID != 0 && EventModel.Instance.GetEventTriggerCount(CompleteEventID) == 0)
            NewEventListener.Push(CompleteEventID);
    }

    protected override void OnClosed(PhoneItemDetailView page)
    {
        if (Items.Exists(item => !item.IsReaded))
        {
            ItemIndex = 0;
            return;
        }
        LittleGameViewEx.ClosePuzzle();
        owed?.Pay();
    }

    protected override void OnItemClicked(PhoneItem item)
    {
        if (item.DialogID == 0)
            Open(item);
        else
            DisplayDialog(item.DialogID, () => Open(item));
    }

    private void Open(PhoneItem item)
    {
        Items.Remove(item);
        if (!Items.Exists(static left => !left.IsReaded))
            owed = EventTreeManager.Instance.Owe([CompleteEventID], payer: this);
        Open(item.DetailView);
        if (item.DetailView.DialogID != 0)
            RunNow(ShowDialog(item.DetailView));
        NewEventListener.PushIfAny(item.DetailView.PushEventID);
        if (item.ReadStateEventID == 0)
            return;
        Drop(item);
        EventModel.Instance.SetEventState(item.ReadStateEventID, EventState.Activity);
    }

    // It is said also when she has gone back to the list meanwhile.
    private IEnumerator ShowDialog(PhoneItemDetailView page)
    {
        EnableBtn(false);
        if (page.DialogWaitTime > 0)
            yield return Wait.Seconds(page.DialogWaitTime);
        yield return Wait.Until(() => InputControl.IsOnTop(page.Object));
        DisplayDialog(page.DialogID, () =>
        {
            if (_OpenView == page)
                CloseDetailView();
        });
    }

    // The list closes up over it.
    private void Drop(PhoneItem item)
    {
        Items.Remove(item);
        item.Object.Active = false;
        item.Object.Destroy();
    }
}

public sealed class PhoneItem : PhoneEntry
{
    public required PhoneItemDetailView DetailView;

    /// <summary>"Activity" once it has been read; 0 for one that comes back each time.</summary>
    [RefersTo<EventExDefine>] public int ReadStateEventID;

    /// <summary>Said before its page opens; 0 for nothing.</summary>
    [RefersTo<DialogDefine>] public int DialogID;

    public bool IsReaded => ReadPages.IsRead(ReadStateEventID);
}

public sealed class PhoneItemDetailView : ScrollingPage
{
    /// <summary>Said over the open page, which then closes; 0 for nothing.</summary>
    [RefersTo<DialogDefine>] public int DialogID;

    /// <summary>Seconds before it is said.</summary>
    public float DialogWaitTime;

    /// <summary>Pushed each time the page opens.</summary>
    [RefersTo<EventExDefine>] public int PushEventID;
}
