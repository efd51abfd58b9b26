/*
 * Relays power to what it drives and charges a battery over time. A change of volume first goes
 * through PassOn, which starts or breaks the relay, and then through ShowPower, which leads to
 * OnPowerChanged for the lights, the animation and the charge. While the network is unsettled only
 * the relay follows; what can be seen waits for ShowPower, so a brief drop during the working out
 * does not break a charge. BatteryEpStatus keeps the battery's animation and event in step.
 */
namespace Duskwharf;

/// <summary>Passes on whatever it gets, charges a battery while that is enough, and can be blown up.</summary>
[NeedsStatesIn(nameof(ConnectWire), LampRow.On, LampRow.Off)]
[NeedsStatesIn(nameof(EquipmentAnimator), "Ready", "P1", "P2")]
[NeedsStatesIn(nameof(BatteryAnimator), "On", "Off")]
public sealed class ElectromagnetismConductor : RelayingConsumer
{
    private const float SecondsUntilRecovery = 0.35f;

    public Animator? EquipmentAnimator, BatteryAnimator;
    public SceneObject? GreenLight, RedLight;

    /// <summary>Blows it up, whatever its state.</summary>
    [RefersTo<EventExDefine>] public int ExploreEventID;

    /// <summary>Active while the battery is full.</summary>
    [RefersTo<EventExDefine>] public int BatteryStatusID;

    public float ChargeRequiredTime = 3;

    private readonly Slot ChargeTask = new();

    public enum BatteryStatus
    {
        NoEp,
        InCharging,
        FullEp,
    }

    /// <summary>
    /// True while no charge has begun or the last was stopped, which lets StopCharge return early.
    /// It stays false after a completed charge.
    /// </summary>
    public bool IsChargeBreak { get; private set; } = true;

    [NotData]
    public BatteryStatus BatteryEpStatus
    {
        get;
        set
        {
            field = value;
            // FullEp plays nothing, as the charge before it has already played "On".
            if (value != BatteryStatus.FullEp)
                BatteryAnimator?.Play(value == BatteryStatus.InCharging ? "On" : "Off");
            // InCharging leaves the event alone; it changes only when the battery is full or
            // empty.
            if (value != BatteryStatus.InCharging && BatteryStatusID != 0)
                EventModel.Instance.SetEventState(BatteryStatusID, value == BatteryStatus.FullEp ? EventState.Activity : EventState.InActivity);
        }
    }

    protected override bool CanBeUsed => false;

    public override void OnEquipmentBeOperated() { }

    public override void StartEPTranslate()
    {
        if (CanPassOn)
            OutputLamps.LightUp();
        base.StartEPTranslate();
    }

    public override void BreakEPTranslate()
    {
        // While the network is unsettled the lamps stay lit; ShowPower puts them out later if the
        // relay has really stopped.
        if (!IsUnsettled)
            OutputLamps.LightOff();
        base.BreakEPTranslate();
    }

    public override void OnPowerChanged()
    {
        EPIndicator?.CurVolume = TotalPowerVolume;
        var (hasPower, isAboveRequired) = (TotalPowerVolume != 0, TotalPowerVolume > RequiredLaunchPowerVolume);
        GreenLight?.Active = hasPower && _IsEpEnough;
        RedLight?.Active = hasPower && !_IsEpEnough;
        if (hasPower && _IsEpEnough)
            StartCharge();
        else
            StopCharge();
        // With 2 required and a maximum of 4, a volume of 2 still plays "Ready", 3 plays "P1" and
        // 4 plays "P2". The base's _IsEpEnough already accepts 2, so the light and the charge can
        // start before the animation does.
        EquipmentAnimator?.Play(!isAboveRequired ? "Ready" : TotalPowerVolume < MaxPowerVolume ? "P1" : "P2");
    }

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) => TakePower(sourceEquipment);

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        if (!IsPowerReceived)
            return;
        if (!IsUnsettled)
        {
            StopCharge();
            EquipmentAnimator?.Play("Ready");
        }
        // Cleared before the volume changes, so that StartCharge refuses even where battery power
        // alone would be enough.
        IsPowerReceived = false;
        DistributivePowerVolume = 0;
        // Called here as well, because the setter does nothing when the share was already 0, and
        // PassOn keeps the relay going while ExtraPowerVolume is above 0.
        BreakEPTranslate();
    }

    // A charge that was broken off while the conductor took no part has left the battery half charged: it may start again.
    public void StartCharge()
    {
        // A running charge is not started again, so more power arriving halfway does not reset its
        // time.
        if (IsPowerReceived && !EventModel.IsIn(IsInvalidEventID, EventState.InActivity) && BatteryEpStatus != BatteryStatus.FullEp && !ChargeTask.Running)
            ChargeTask.Routine = Routines.Run(Charge(), this);
    }

    public void StopCharge()
    {
        // A full battery keeps its charge when the power goes; only an explosion empties it.
        if (IsChargeBreak || BatteryEpStatus == BatteryStatus.FullEp)
            return;
        IsChargeBreak = true;
        ChargeTask.Stop();
        if (IsInvalidEventID == 0 || EventModel.IsIn(IsInvalidEventID, EventState.Activity))
            BatteryEpStatus = BatteryStatus.NoEp;
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == ExploreEventID)
            OnEquimentExplore();
        else
            base.AcceptGameEventEx(evtId, evtState, subJectParams);
    }

    public void OnEquimentExplore()
    {
        // Stopped directly, since StopCharge would spare a full battery. After the delay,
        // StartCharge checks for itself whether power is still received.
        ChargeTask.Stop();
        BatteryEpStatus = BatteryStatus.NoEp;
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnOilTankExplosion, Object.Position);
        Later(SecondsUntilRecovery, StartCharge);
    }

    protected override void OnCreate()
    {
        // Put out before the base loads its state, because battery power found there can light
        // them again.
        GreenLight?.Active = false;
        RedLight?.Active = false;
        base.OnCreate();
    }

    /// <summary>
    /// This list replaces the base's, so an event that AcceptGameEventEx is to handle must be named
    /// here.
    /// </summary>
    protected override void OnListen() => Observe(ExploreEventID, ExtraBatteryStatuEventID, IsInvalidEventID);

    protected override void LoadDataFromEventArchive()
    {
        if (EventModel.IsIn(BatteryStatusID, EventState.Activity))
        {
            // Restored before the base adds battery power, so that a resulting StartCharge finds
            // the battery full and does nothing.
            BatteryEpStatus = BatteryStatus.FullEp;
            BatteryAnimator?.Play("On");
        }
        base.LoadDataFromEventArchive();
    }

    /// <summary>Its event shows how much there is, and is not pushed.</summary>
    protected override void OnVolumeChanged(bool wasEnough, float totalBefore)
    {
        // With a maximum of 4, a sufficient 3 gives state4 and 4 gives state6, while 5 leaves the
        // event as it stands.
        if (totalBefore != TotalPowerVolume && IsEpEnoughEventID != 0 && TotalPowerVolume <= MaxPowerVolume)
        {
            EventModel.Instance.SetEventState(
                IsEpEnoughEventID, !_IsEpEnough ? EventState.state0 : TotalPowerVolume < MaxPowerVolume ? EventState.state4 : EventState.state6);
        }
    }

    protected override void PassOn()
    {
        // Any volume above 0 is passed on, even one below what the conductor itself requires.
        if (TotalPowerVolume > 0)
            StartEPTranslate();
        else
            BreakEPTranslate();
    }

    protected override void ShowPower()
    {
        base.ShowPower();
        if (!IsLaunch)
            OutputLamps.LightOff();
    }

    private IEnumerator Charge()
    {
        IsChargeBreak = false;
        BatteryEpStatus = BatteryStatus.InCharging;
        yield return Wait.Seconds(ChargeRequiredTime);
        if (!IsChargeBreak)
            BatteryEpStatus = BatteryStatus.FullEp;
    }
}
