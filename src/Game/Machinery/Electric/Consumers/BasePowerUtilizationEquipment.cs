using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A piece that takes a share of the power.</summary>
public interface IPowerUtilizationEquipment
{
    /// <summary>Called by the piece itself, after each change of what it gets.</summary>
    void OnPowerChanged();
}

/// <summary>A machine that runs once it has enough power. It tells the story when it gets enough, and when it no longer does.</summary>
public abstract class BasePowerUtilizationEquipment : BaseElectricalEquipment, IPowerUtilizationEquipment
{
    public float RequiredLaunchPowerVolume;
    public ElectricUtilizationIndicator? EPIndicator;

    /// <summary>It has no prompt while this event is inactive.</summary>
    [RefersTo<EventExDefine>] public int IsTriggerActiveEventID;

    /// <summary>Pushed when she works it: with enough power, and without.</summary>
    [RefersTo<EventExDefine>] public int LaunchEventID, CantLaunchEventID;

    /// <summary>The most that it takes, batteries included.</summary>
    public int MaxPowerVolume;

    /// <summary>While this event is active, a battery gives it <see cref="ExtraEpVolume"/>.</summary>
    [RefersTo<EventExDefine>] public int ExtraBatteryStatuEventID;

    /// <summary>Its state shows whether the power is enough. It is pushed at each change.</summary>
    [RefersTo<EventExDefine>] public int IsEpEnoughEventID;

    public float ExtraEpVolume;

    /// <summary>It takes no part while this event is inactive.</summary>
    [RefersTo<EventExDefine>] public int IsInvalidEventID;

    public bool IsInvalid { get; private set; }

    /// <summary>From batteries. What they give leaves more of the network's power to the others.</summary>
    [NotData]
    public float ExtraPowerVolume
    {
        get;
        set => PowerNetwork.WorkOut(this, () => ChangeVolume(ref field, value));
    }

    /// <summary>Its share of what a source gives; of two sources, the one that has shared last.</summary>
    [NotData]
    public float DistributivePowerVolume
    {
        get => share;
        set
        {
            if (share != value)
                ChangeVolume(ref share, value);
        }
    }

    public float TotalPowerVolume => ExtraPowerVolume + DistributivePowerVolume;

    public virtual bool _IsEpEnough => RequiredLaunchPowerVolume <= TotalPowerVolume;

    /// <summary>The neighbour that power last came from.</summary>
    public BaseElectricalEquipment? LastEquipment { get; private protected set; }

    [NotData]
    public bool IsTriggerActive { get; private set; } = true;

    private (bool IsEnough, float Volume) before;
    private float share;

    protected override bool CanBeUsed => IsTriggerActive;

    private PowerSupplyEventInfo ExtraBattery => field ??= new() { EventID = ExtraBatteryStatuEventID, PowerSupplyVolume = ExtraEpVolume };

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) => LastEquipment = sourceEquipment;

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment) => DistributivePowerVolume = 0;

    public virtual void OnPowerChanged()
    {
        EPIndicator?.CurVolume = TotalPowerVolume;
        if (!_IsEpEnough)
            ShowOperationTips(false);
    }

    public sealed override void SendOperationType(OperationType type) => OnEquipmentBeOperated();

    public virtual void OnEquipmentBeOperated() => NewEventListener.PushIfAny(_IsEpEnough ? LaunchEventID : CantLaunchEventID);

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == ExtraBatteryStatuEventID && ExtraBattery.Change(evtState) is not 0 and var change)
            ExtraPowerVolume += change;
        if (evtId == IsInvalidEventID)
            ChangeValidity(evtState);
        if (evtId == IsTriggerActiveEventID && evtState is EventState.Activity or EventState.InActivity)
        {
            IsTriggerActive = evtState == EventState.Activity;
            if (!IsTriggerActive)
                ShowOperationTips(false);
        }
    }

    protected override void OnCreate()
    {
        EPIndicator?.HostEquipment = this;
        LoadDataFromEventArchive();
    }

    protected override void OnListen() => Observe(ExtraBatteryStatuEventID, IsInvalidEventID, IsTriggerActiveEventID);

    protected virtual void LoadDataFromEventArchive()
    {
        if (EventModel.IsIn(ExtraBatteryStatuEventID, EventState.Activity))
            ExtraPowerVolume += ExtraBattery.Change(EventState.Activity);
        IsInvalid = EventModel.IsIn(IsInvalidEventID, EventState.InActivity);
        IsTriggerActive = !EventModel.IsIn(IsTriggerActiveEventID, EventState.InActivity);
    }

    /// <summary>A battery may be all that it needs: then it passes power on without a share.</summary>
    internal void UseBattery()
    {
        if (ExtraPowerVolume > 0)
            PassOn();
    }

    // What it drives forgets by itself.
    protected internal override void ForgetPower() => share = 0;

    protected override void RememberPower() => before = (_IsEpEnough, TotalPowerVolume);

    protected override void ShowPower()
    {
        if (TotalPowerVolume == before.Volume)
            return;
        OnPowerChanged();
        OnVolumeChanged(before.IsEnough, before.Volume);
    }

    /// <summary>What it drives has to follow at once, while the power is still being worked out.</summary>
    protected virtual void PassOn() { }

    /// <summary>Reports a change of its power to the story.</summary>
    protected virtual void OnVolumeChanged(bool wasEnough, float totalBefore)
    {
        var (from, to) = _IsEpEnough ? (EventState.InActivity, EventState.Activity) : (EventState.Activity, EventState.InActivity);
        if (wasEnough == _IsEpEnough || !EventModel.IsIn(IsEpEnoughEventID, from))
            return;
        EventModel.Instance.SetEventState(IsEpEnoughEventID, to);
        NewEventListener.Push(IsEpEnoughEventID);
    }

    private void ChangeVolume(ref float volume, float value)
    {
        if (!IsUnsettled)
            RememberPower();
        volume = value;
        PassOn();
        if (!IsUnsettled)
            ShowPower();
    }

    private void ChangeValidity(EventState state)
    {
        if (state is EventState.Activity or EventState.InActivity)
            IsInvalid = state == EventState.InActivity;
        if (state == EventState.InActivity)
            DistributivePowerVolume = 0;
        EventDispatcher.TriggerEvent<BaseElectricalEquipment>(OnElectricCircuitCaseChanged, this);
        EventDispatcher.TriggerEvent<BaseElectricalEquipment>(ElectricPowerReassignment, this);
    }
}
