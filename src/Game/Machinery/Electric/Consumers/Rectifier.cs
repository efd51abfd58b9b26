/*
 * Hands its share to the network behind it only while it has power, has enough of it and holds the
 * required part. PassOn follows the volume and the IsItemLoaded setter follows the part; both go
 * through StartEPTranslate, which checks CanPassOn. Working it by hand asks for the part, and
 * OnItemUseSuccess then has the sources that reach it work out their power anew.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Passes power on once it has enough, and a part that she has to bring.</summary>
[NeedsStatesIn(nameof(ConnectWire), LampRow.On, LampRow.Off)]
public sealed class Rectifier : RelayingConsumer
{
    [RefersTo<ItemDefine>] public int RequiredItemID;
    [RefersTo<EventExDefine>] public int NoRequiredItemEventID;
    [RefersTo<EventExDefine>] public List<int> ItemUsedTriggerEventList = [];

    /// <summary>Active once the part is in its place.</summary>
    [RefersTo<EventExDefine>] public int ItemLoaedEventID;

    private readonly ItemRequest request = new();

    /// <summary>
    /// The initial true does not run the setter. No part is asked for unless this is set to false.
    /// </summary>
    public bool IsItemLoaded
    {
        get;
        set
        {
            field = value;
            StartEPTranslate();
        }
    } = true;

    protected override bool CanBeUsed => !IsItemLoaded;

    protected override bool CanPassOn => base.CanPassOn && IsItemLoaded && _IsEpEnough;

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume)
    {
        if (TakePower(sourceEquipment))
            OutputLamps.LightUp();
    }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        if (!IsPowerReceived)
            return;
        // Cleared before the output is told: a notice that comes back round a ring then ends at
        // the check above.
        IsPowerReceived = false;
        DistributivePowerVolume = 0;
        BreakEPTranslate();
        if (!IsUnsettled)
            OutputLamps.LightOff();
    }

    public override void OnEquipmentBeOperated()
    {
        if (IsItemLoaded)
            return;
        if (ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().Exists(item => item.ID == RequiredItemID))
            request.Ask([RequiredItemID], ItemUsedTriggerEventList, OnItemUseSuccess);
        else
            NewEventListener.PushIfAny(NoRequiredItemEventID);
    }

    public void OnItemUseSuccess(int itemID)
    {
        IsItemLoaded = true;
        EventModel.SetIfAny(ItemLoaedEventID, EventState.Activity);
        ShowOperationTips(false);

        // What is behind it has been out of reach so far.
        EventDispatcher.TriggerEvent<BaseElectricalEquipment>(GameEvent.LittleGameSystem.ElectricPowerReassignment, this);
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        LoadDataFromEventArchive();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        request.Withdraw();
    }

    /// <summary>Nothing else of it is kept.</summary>
    protected override void LoadDataFromEventArchive()
    {
        // Only ever raises the flag; while the event is not active, the preset value stands.
        if (EventModel.IsIn(ItemLoaedEventID, EventState.Activity))
            IsItemLoaded = true;
    }

    protected override void OnVolumeChanged(bool wasEnough, float totalBefore)
    {
        // Sets the event only on a crossing: shares that go from too little to enough and then to
        // more set it once.
        if (wasEnough != _IsEpEnough && IsEpEnoughEventID != 0)
            EventModel.Instance.SetEventState(IsEpEnoughEventID, _IsEpEnough ? EventState.Activity : EventState.InActivity);
    }

    protected override void PassOn()
    {
        if (_IsEpEnough)
            StartEPTranslate();
        else
            BreakEPTranslate();
    }

    protected override void ShowPower()
    {
        base.ShowPower();
        // Puts out the lamps that OnElectricityDisconnect left lit because the network was still
        // unsettled.
        if (!IsPowerReceived)
            OutputLamps.LightOff();
    }
}
