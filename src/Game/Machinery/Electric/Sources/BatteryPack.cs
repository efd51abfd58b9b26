using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A source that needs a battery. She puts one in from her bag, and takes it out again.</summary>
[NeedsOwnRecord]
public sealed class BatteryPack : BasePowerSourceEquipment, IRecordOwner
{
    [RefersTo<ItemDefine>] public List<int> BatteryItemIds = [];

    /// <summary>The event of each battery, by position.</summary>
    [RefersTo<EventExDefine>] public List<int> ItemUsedTriggerEventList = [];

    /// <summary>Pushed when she takes one out.</summary>
    [RefersTo<EventExDefine>] public int TakenOutEventID;

    /// <summary>If there is one, the battery feeds this consumer directly, and no network.</summary>
    public BasePowerUtilizationEquipment? RelatedUtilizationEquipment;

    /// <summary>A charged one stays in. There is no second, so taking it out would only undo what it does.</summary>
    public bool KeepsItsBattery;

    /// <summary>Shown while there is one in it.</summary>
    public SceneObject? BatteryObject;

    private readonly ItemRequest request = new();
    private BatteryPackStruct record = new();

    public string ID => $"{LevelID}{Object.SiblingIndex}";

    public string RecordKind => nameof(BatteryPack);

    public Battery? LoadedBattery { get; private set; }

    /// <summary>The item in it; 0 for none.</summary>
    [NotData]
    public int CurLoadedBatteryID
    {
        get;
        set
        {
            if (field == value)
                return;
            field = record.BatteryID = value;
            BatteryObject?.Active = value != 0;
            if (value != 0)
                Load(value);
            else
                Unload();
        }
    }

    protected override bool CanBeUsed => !KeepsItsBattery || !CanSupply;

    protected override bool CanSupply => LoadedBattery is { IsCanSupplyEP: true };

    protected override float SharedVolume => Battery.EPSupplyVolume;

    private static int LevelID => PlayerSys.Instance.Archive?.Player?.CurrentLevelID ?? 0;

    public override void SendOperationType(OperationType type)
    {
        if (CurLoadedBatteryID == 0)
        {
            ShowItemUseWindow();
            return;
        }
        ItemManager.Instance.GainItem(CurLoadedBatteryID, 1);
        CurLoadedBatteryID = 0;
        NewEventListener.PushIfAny(TakenOutEventID);
    }

    public void ShowItemUseWindow() => request.Ask(BatteryItemIds, ItemUsedTriggerEventList, OnItemUseSuccess);

    public void OnItemUseSuccess(int itemID) => CurLoadedBatteryID = itemID;

    public void OnBatterySupplyStateChanged(bool isCanSupply)
    {
        if (!CanBeUsed)
            ShowOperationTips(false);
        if (RelatedUtilizationEquipment is { } consumer)
            consumer.ExtraPowerVolume += isCanSupply ? Battery.EPSupplyVolume : -Battery.EPSupplyVolume;
        else
            PowerNetwork.WorkOut(this);
    }

    protected override void OnCreate() => LoadCircuitWireInfo();

    protected override void OnStartup()
    {
        base.OnStartup();
        record = ElectricSystemArchiveModule.RecordOf(ElectricSystemArchiveModule.Instance.GetCurLevelArchiveData(LevelID).BatteryPackList, ID);
        CurLoadedBatteryID = record.BatteryID;
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        request.Withdraw();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        LoadedBattery?.ObserverDetach();
    }

    private void Load(int itemId)
    {
        LoadedBattery = new(itemId, this);
        record.BatteryEpSupplyVolume = (int)Battery.EPSupplyVolume;
        LoadedBattery.ObserverAttach();
    }

    private void Unload()
    {
        var battery = LoadedBattery;
        battery?.ObserverDetach();
        LoadedBattery = null;
        if (battery is { IsCanSupplyEP: true })
            OnBatterySupplyStateChanged(false);
    }
}

/// <summary>A battery in its pack. It is charged while the event of its item is active.</summary>
public sealed class Battery(int id, BatteryPack hostPack) : IObserver
{
    public const float EPSupplyVolume = 3;

    private readonly List<int> StateChangeEventIds = ItemModel.GetNormalItemInfoDefine(id) is { InquiryTriggerEvt: not 0 and var charge } ? [charge] : [];

    public int ID => id;

    public bool IsCanSupplyEP
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            hostPack.OnBatterySupplyStateChanged(value);
        }
    }

    public void ObserverAttach()
    {
        EventSubject.Instance.Attach(this, StateChangeEventIds);
        IsCanSupplyEP = StateChangeEventIds is [var charge] && EventModel.Instance.GetEventState(charge) == EventState.Activity;
    }

    public void ObserverDetach() => EventSubject.Instance.Detach(this, StateChangeEventIds);

    public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => IsCanSupplyEP = evtState == EventState.Activity;
}
