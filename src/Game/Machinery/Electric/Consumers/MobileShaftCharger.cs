/*
 * Holds one battery at a time, fills a flat one while power is on, and hands it back when she
 * works the machine. CurStatus carries the state: its setter keeps the battery id, story event,
 * animation and lamps in step. Power, insertion, a status change and startup lead to StartCharge,
 * which begins the Charge routine only when its conditions are met together. StopCharge ends it on
 * a loss of power or on removal, and the progress is lost. On insertion CurStatus must be set
 * before IsBatteryLoaded, whose setter reads the battery id.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Charges a shaft battery that she puts in, for as long as it has power. What is in it stands in one event of the story.</summary>
[NeedsStatesIn(nameof(BatteryAnimator), "Ready", "P1", "P1_Hold", "P2")]
public sealed class MobileShaftCharger : BaseElectricalEquipment
{
    private const int ResearchOfBattery = 1;

    [RefersTo<ItemDefine>] public int FullEPBatteryID, NoEpBatteryID;

    /// <summary>For the charged battery, then the flat one.</summary>
    [RefersTo<EventExDefine>] public List<int> ItemUsedTriggerEventList = [];

    /// <summary>
    /// Ready stands for a flat battery at rest, P1 for a running charge, P1_Hold for a full battery
    /// put in or found at startup, and P2 for removal.
    /// </summary>
    public Animator? BatteryAnimator;

    /// <summary>How much is in the battery. Its lamps come on one by one.</summary>
    public EPVolumeIndicator? ChargeIndicator;

    public float ChargeRequiredTime = 3;

    /// <summary>Pushed when a battery is put in or taken out.</summary>
    [RefersTo<EventExDefine>] public int BatteryStatuEventID;

    /// <summary>state1 with a charged battery in it, state0 with a flat one, InActivity when empty.</summary>
    [RefersTo<EventExDefine>] public int EpStatusEventID;

    [RefersTo<EventExDefine>] public int OnChargeStartEventID;

    private readonly Slot ChargeTask = new();
    private readonly ItemRequest request = new();
    private Status status;
    private bool isBatteryLoaded;

    public enum Status
    {
        NoBatteryOrEP,
        LessEP,
        FullEP,
    }

    public bool IsPowerOn { get; private set; }
    /// <summary>
    /// Stays false after a completed charge, since only StopCharge sets it back. Whoever asks
    /// whether a charge is running must therefore rule out FullEP too.
    /// </summary>
    public bool IsChargeBreak { get; private set; } = true;
    public int CurBatteryId { get; private set; }

    [NotData]
    public Status CurStatus
    {
        get => status;
        set
        {
            if (status == value)
                return;
            var wasEmpty = status == Status.NoBatteryOrEP;
            // Written before the event is set, so that a state0 coming back through
            // AcceptGameEventEx finds LessEP already there and ends at the check above.
            status = value;
            CurBatteryId = value switch { Status.FullEP => FullEPBatteryID, Status.LessEP => NoEpBatteryID, _ => 0 };
            SetEvent(value switch { Status.FullEP => EventState.state1, Status.LessEP => EventState.state0, _ => EventState.InActivity });
            if (value != Status.FullEP)
                BatteryAnimator?.Play(value == Status.LessEP ? "Ready" : "P2");
            ShowCharge();
            // Filling a battery in place is no insertion: a flat one put in, charged and taken out
            // pushes twice, not three times.
            if (wasEmpty || value == Status.NoBatteryOrEP)
                NewEventListener.PushIfAny(BatteryStatuEventID);
            // Does nothing during an insertion, as IsBatteryLoaded is still false then. It counts
            // when the story flattens a battery that is already in.
            if (value == Status.LessEP)
                StartCharge();
        }
    }

    [NotData]
    public bool IsBatteryLoaded
    {
        get => isBatteryLoaded;
        set
        {
            isBatteryLoaded = value;
            if (value)
            {
                BatteryAnimator?.Play(CurBatteryId == FullEPBatteryID ? "P1_Hold" : "Ready");
                StartCharge();
            }
            else if (IsChargeBreak || CurStatus == Status.FullEP)
            {
                // No charge is running, so StopCharge would return without emptying the machine.
                CurStatus = Status.NoBatteryOrEP;
            }
            else
            {
                StopCharge();
            }
        }
    }

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume)
    {
        IsPowerOn = true;
        // While the network is being worked out only the flag changes. Report calls ShowPower
        // afterwards, so a running charge survives a cut that is made good by then.
        if (!IsUnsettled)
            ShowPower();
    }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        IsPowerOn = false;
        if (!IsUnsettled)
            ShowPower();
    }

    public void StartCharge()
    {
        if (IsPowerOn && IsBatteryLoaded && CurBatteryId == NoEpBatteryID && !ChargeTask.Running)
            ChargeTask.Routine = Routines.Run(Charge(), this);
    }

    public void StopCharge()
    {
        if (IsChargeBreak || CurStatus == Status.FullEP)
            return;
        IsChargeBreak = true;
        ChargeTask.Stop();
        ShowCharge();
        if (IsBatteryLoaded)
            BatteryAnimator?.Play("Ready");
        else
            CurStatus = Status.NoBatteryOrEP;
    }

    public override void SendOperationType(OperationType type)
    {
        if (!IsBatteryLoaded)
        {
            request.Ask([FullEPBatteryID, NoEpBatteryID], ItemUsedTriggerEventList, OnItemUseSuccess);
            return;
        }
        // Read first, because emptying the machine sets CurBatteryId to 0. A battery taken out in
        // mid-charge is still the flat one.
        var battery = CurBatteryId;
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleResearch, ResearchOfBattery);
        ItemManager.Instance.GainItem(battery, 1);
        IsBatteryLoaded = false;
        UIManager.Instance?.OpenUI(UIType.UI_USEROPERVIEW, null, false, false, UserOperView.OperCode.INQUIRYVIEW, battery, new List<int>());
    }

    public void OnItemUseSuccess(int itemID)
    {
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleResearch, ResearchOfBattery);
        CurBatteryId = itemID;
        CurStatus = itemID == NoEpBatteryID ? Status.LessEP : Status.FullEP;
        IsBatteryLoaded = true;
    }

    /// <summary>The story may flatten the battery.</summary>
    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.state0 && CurBatteryId != 0)
            CurStatus = Status.LessEP;
    }

    protected override void OnListen() => Observe(EpStatusEventID);

    /// <summary>
    /// Restores the fields and not the properties, so that a battery found in place is not reported
    /// as just put in. A charge that was under way starts again from zero.
    /// </summary>
    protected override void OnStartup()
    {
        base.OnStartup();
        (status, isBatteryLoaded, CurBatteryId) = (EpStatusEventID == 0 ? EventState.InActivity : EventModel.Instance.GetEventState(EpStatusEventID)) switch
        {
            EventState.state1 => (Status.FullEP, true, FullEPBatteryID),
            EventState.state0 => (Status.LessEP, true, NoEpBatteryID),
            _ => (Status.NoBatteryOrEP, false, 0),
        };
        if (isBatteryLoaded)
            BatteryAnimator?.Play(status == Status.FullEP ? "P1_Hold" : "Ready");
        ShowCharge();

        // The power may have been here first.
        StartCharge();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        request.Withdraw();
    }

    protected internal override void ForgetPower() => IsPowerOn = false;

    protected override void ShowPower()
    {
        if (IsPowerOn)
            StartCharge();
        else
            StopCharge();
    }

    private void SetEvent(EventState state) => EventModel.SetIfAny(EpStatusEventID, state);

    private void ShowCharge() => ChargeIndicator?.CurVolume = CurStatus == Status.FullEP ? Battery.EPSupplyVolume : 0;

    private IEnumerator Charge()
    {
        NewEventListener.PushIfAny(OnChargeStartEventID);
        IsChargeBreak = false;
        BatteryAnimator?.Play("P1");
        // With a volume of 4 and 3 seconds, say, it shows 0, 1, 2 and 3 for 0.75 seconds each. The
        // last lamp comes with FullEP, through ShowCharge.
        for (var unit = 0; unit < Battery.EPSupplyVolume; unit++)
        {
            ChargeIndicator?.CurVolume = unit;
            yield return Wait.Seconds(ChargeRequiredTime / Battery.EPSupplyVolume);
        }
        if (!IsChargeBreak)
            CurStatus = Status.FullEP;
    }
}
