/*
 * Joins WireEntrance with either WireA or WireB and passes power and circuit changes on from one
 * joined side to the other, whichever they come from. SwitchGuideWire is called by hand, by an
 * event, or at creation to match the record. It rejoins the wires at once and announces the
 * changed circuit; MoveHandle then plays the handle and asks for the power to be dealt out again
 * only when that is done. A throw by hand holds control until the end of MoveHandle.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A switch with two ways: its entrance is joined with one of two wires. The power takes the new way when the handle has arrived.</summary>
[NeedsOwnRecord]
[NeedsStatesIn(nameof(BrakePointerAnimator), "Handle_A", "Handle_B", "Handle_A_Loop", "Handle_B_Loop")]
public sealed class WireSwitchingBrake : BaseElectricalEquipment, IRecordOwner
{
    private const float HandleHasArrived = 0.95f;

    public ElectricWire WireEntrance = null!;
    public ElectricWire? WireA, WireB;

    /// <summary>The one that is joined with the entrance now.</summary>
    public ElectricWire? CurGuideWire;

    /// <summary>The handle. Its first child is the lamp.</summary>
    public Animator? BrakePointerAnimator;

    /// <summary>Throws the brake when it becomes active or inactive.</summary>
    [RefersTo<EventExDefine>] public int SwitchGuideWireEventID;

    /// <summary>
    /// Pushed as the handle sets out, not when it arrives, and also when the recorded side is
    /// restored at creation. Without an animator neither is pushed.
    /// </summary>
    [RefersTo<EventExDefine>] public int OnSwitchToAEventID, OnSwitchToBEventID;

    /// <inheritdoc cref="ElectricWire.IsLightOffByOtherSource"/>
    public bool IsLightOffByOtherSource;

    private readonly Slot AnimTask = new();
    private ControlRequest? control;
    private WireSwichBrakeStruct record = new();

    public string ID => $"{Level?.LevelID}{Object.SiblingIndex}";

    public string RecordKind => nameof(WireSwitchingBrake);

    public bool IsPowerOn { get; private set; }
    public bool IsLightOn => Lamp.IsLightUp;

    /// <summary>She is throwing it.</summary>
    public bool IsLoseControl => control is not null;

    /// <summary>The side from which power last went towards a consumer.</summary>
    public ElectricWire? CurEntranceWire { get; private set; }

    public ElectricWire? _CurEntranceWireVisitor => SourceEquipments.Contains(WireEntrance) ? WireEntrance : CurEntranceWire;

    private LevelRoot? Level => field ??= Object.GetAbove<LevelRoot>();

    private LampRow Lamp => field ??= new(this, BrakePointerAnimator is { Object.ChildCount: > 0 } handle ? handle.Object.Child(0) : null);

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume)
    {
        // A source counts once, so power that comes round a ring of wires to the same side goes no
        // further.
        if (SourceEquipments.Contains(sourceEquipment))
            return;
        IsPowerOn = true;
        SourceEquipments.Add(sourceEquipment);
        var leadsToConsumer = LeadsToConsumerBeside(sourceEquipment);
        if (OtherSideOf(sourceEquipment) is not { } target)
            return;
        if (leadsToConsumer)
            CurEntranceWire = (ElectricWire)sourceEquipment;
        Lamp.Light(ref IsLightOffByOtherSource);
        target.OnElectricityReceived(this, powerVolume);
    }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        if (!IsPowerOn)
            return;
        // Leads away from the side that lost its power. If that side is unknown or not joined now,
        // CurEntranceWire decides: power that entered at WireEntrance is cut off along
        // CurGuideWire, otherwise along WireEntrance.
        var far = (sourceEquipment is null ? null : OtherSideOf(sourceEquipment)) ?? (CurEntranceWire == WireEntrance ? CurGuideWire : WireEntrance);
        far?.OnElectricityDisconnect(this);
        if (!IsUnsettled)
            LightOff();
        SourceEquipments.Clear();
        IsPowerOn = false;
    }

    public override void OnCaseUpdated(BaseElectricalEquipment sourceEquipment, bool isSkipLight)
    {
        if (ResponsedEquipments.Contains(sourceEquipment))
            return;
        ResponsedEquipments.Add(sourceEquipment);
        var target = OtherSideOf(sourceEquipment);
        if (IsLightOn && !isSkipLight && LeadsToConsumerBeside(sourceEquipment) && target is not null)
        {
            CurEntranceWire = (ElectricWire)sourceEquipment;
            LightOffTime--;
        }
        target?.OnCaseUpdated(this, isSkipLight: false);
    }

    public override void UpdateLight() => UpdateLight(LightOff);

    /// <summary>For the next supply.</summary>
    public void ResetFlag() => ForgetMarks();

    public void LightOff() => Lamp.LightOff();

    /// <summary>
    /// The lamp is left as it is. ShowPower puts it out if IsPowerOn is still false, so a brake
    /// that gets its power back does not blink.
    /// </summary>
    protected internal override void ForgetPower()
    {
        ResetFlag();
        IsPowerOn = false;
    }

    protected override void ShowPower()
    {
        if (!IsPowerOn)
            LightOff();
    }

    public override void SendOperationType(OperationType type)
    {
        if (!IsLoseControl)
            SwitchGuideWire(isInit: false, isSwitchByEvent: false);
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        // Both states throw it to the other side, so an event that becomes active and then
        // inactive brings it back to where it was. This does not wait for a throw by hand to end.
        if (evtState is EventState.InActivity or EventState.Activity)
            SwitchGuideWire(isInit: false, isSwitchByEvent: true);
    }

    public void SwitchGuideWire(bool isInit, bool isSwitchByEvent)
    {
        if (!isSwitchByEvent)
            control ??= InputControl.TakeControl(this);
        ShowOperationTips(false);
        EventDispatcher.TriggerEvent(UpdateCircuitWireInfo);

        var old = CurGuideWire;
        // True if power came in by the old output: A was joined, WireEntrance is not among the
        // sources, and CurEntranceWire is A. Then A is told of the change before the brake.
        var cameThroughOutput = old is not null && _CurEntranceWireVisitor == old;
        NextEquipments.Remove(old!);
        old?.OnBrakeBreakOut(this);
        old?.NextEquipments.Remove(this);
        // From A, or from no wire, it goes to B. Where WireB is null it goes from A to nothing and
        // back, so one throw opens the circuit and the next closes it.
        CurGuideWire = old == WireB ? WireA : WireB;
        record.IsConnectToA = CurGuideWire == WireA;
        Join(CurGuideWire);

        // First the side that had the power. On the other there may be a source too.
        List<BaseElectricalEquipment> changed = old is null ? [this] : cameThroughOutput ? [old, this] : [this, old];
        changed.ForEach(side => EventDispatcher.TriggerEvent(OnElectricCircuitCaseChanged, side));
        AnimTask.Routine = Routines.Run(MoveHandle(changed, isInit, isSwitchByEvent), this);
    }

    protected override void OnCreate()
    {
        NextEquipments.Add(WireEntrance);
        Join(CurGuideWire);
        var records = ElectricSystemArchiveModule.Instance.GetCurLevelArchiveData(Level?.LevelID ?? 0).WireSwitchBrakeList;
        record = ElectricSystemArchiveModule.RecordOf(records, ID, made => made.IsConnectToA = CurGuideWire == WireA);
        // A new record takes the side set in the level, and nothing is thrown. If a stored one
        // names the other side, the brake is thrown once, which undoes the joint made above.
        if (record.IsConnectToA != (CurGuideWire == WireA))
            SwitchGuideWire(isInit: true, isSwitchByEvent: false);
    }

    protected override void OnListen() => Observe(SwitchGuideWireEventID);

    private void Join(ElectricWire? output)
    {
        if (output is null)
            return;
        NextEquipments.Add(output);
        if (!output.NextEquipments.Contains(this))
            output.NextEquipments.Add(this);
    }

    private ElectricWire? OtherSideOf(BaseElectricalEquipment source) =>
        source == WireEntrance ? CurGuideWire : source == CurGuideWire ? WireEntrance : null;

    /// <summary>
    /// The source leaves the list during the search, so that it does not lead back the way the
    /// power came. It returns at the end of the list: [entrance, A], asked from the entrance,
    /// becomes [A, entrance].
    /// </summary>
    private bool LeadsToConsumerBeside(BaseElectricalEquipment source)
    {
        var wasNext = NextEquipments.Remove(source);
        var leads = HaveUtilizaitonEquipment([], null);
        if (wasNext)
            NextEquipments.Add(source);
        return leads;
    }

    private IEnumerator MoveHandle(List<BaseElectricalEquipment> changed, bool isInit, bool isSwitchByEvent)
    {
        var isA = CurGuideWire == WireA;
        if (BrakePointerAnimator is { } handle)
        {
            var state = $"Handle_{(isA ? "A" : "B")}{(isInit ? "_Loop" : "")}";
            handle.Play(state);
            NewEventListener.PushIfAny(isA ? OnSwitchToAEventID : OnSwitchToBEventID);
            if (!isInit)
            {
                // One frame passes before State is read: a state not yet taken up would count as
                // left and end the wait at once.
                yield return null;
                // A handle that is destroyed or plays something else ends the wait too, so the
                // power is still dealt out.
                yield return Wait.Until(() => !Is.Alive(handle) || handle.State != state || handle.Time > HandleHasArrived);
            }
        }
        changed.ForEach(side => EventDispatcher.TriggerEvent(ElectricPowerReassignment, side));

        // An event may have thrown it again under her hands: then she still waits to be let go.
        if (isSwitchByEvent && !IsLoseControl)
            yield break;
        if (!isInit)
            yield return Def.Time.SECOND_0_2;
        control?.Release();
        control = null;
        if (!isInit)
            ShowOperationTips(true);
    }
}
