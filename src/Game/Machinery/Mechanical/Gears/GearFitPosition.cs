/*
 * Lets her put a gear into a seat or take it out, with GearFitStatusEventID as the only record of
 * which it is. Using the seat takes a fitted gear out, asks for the item if she carries it, or
 * pushes an event if she does not. Both changes go through the setter of IsGearFitted, which
 * writes the event, reports the change and has the console show the train again.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A seat for a gear that she has to bring. She can take it out again.</summary>
public sealed class GearFitPosition : GearSystemInteractiveObject
{
    [RefersTo<ItemDefine>] public required int GearItemID;

    /// <summary>Pushed when she has no such gear.</summary>
    [RefersTo<EventExDefine>] public int NoRequiredItemEventID;

    /// <summary>Active while a gear is in.</summary>
    [RefersTo<EventExDefine>] public required int GearFitStatusEventID;

    private readonly ItemRequest request = new();

    [NotData]
    public TransmissionConsoleView HostConsole { get; set; } = null!;

    [NotData]
    public bool IsGearFitted
    {
        get => EventModel.Instance.GetEventState(GearFitStatusEventID) == EventState.Activity;
        set
        {
            if (value == IsGearFitted)
                return;
            // This comes before ShowTrain, which reads the event again to find out which groups
            // are driven.
            Tell(value);
            HostConsole.ReportChange();
            HostConsole.ShowTrain();
        }
    }

    public override void SendOperationType(OperationType type)
    {
        if (IsGearFitted)
            TakeOut();
        else if (ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().Exists(item => item.ID == GearItemID))
            ShowItemUseWindow();
        else
            NewEventListener.PushIfAny(NoRequiredItemEventID);
    }

    public void ShowItemUseWindow() => request.Ask([GearItemID], [], OnItemUseSuccess);

    public void OnItemUseSuccess(int itemID)
    {
        request.Withdraw();
        IsGearFitted = true;
    }

    /// <summary>
    /// The setter would return early here, as the value is the same. Tell repeats the kept state to
    /// its listeners without reporting a change to the story.
    /// </summary>
    protected override void Initialize() => Tell(IsGearFitted);

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        // A request left open could still fit a gear after the seat has gone inactive.
        request.Withdraw();
    }

    private void Tell(bool isFitted)
    {
        var state = isFitted ? EventState.Activity : EventState.InActivity;
        EventModel.Instance.SetEventState(GearFitStatusEventID, state);
        EventSubject.Instance.NotifyEx(GearFitStatusEventID, state);
    }

    private void TakeOut()
    {
        ItemManager.Instance.GainItem(GearItemID, 1);
        IsGearFitted = false;
        UIManager.Instance!.OpenUI(UIType.UI_USEROPERVIEW, null, false, false, UserOperView.OperCode.INQUIRYVIEW, GearItemID, new List<int>());
    }
}
