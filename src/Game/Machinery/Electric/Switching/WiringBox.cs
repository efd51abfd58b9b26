using Duskwharf.LevelEdit;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A joint that can be turned. It has four ports with a wire at each, and its level says which of them are joined.</summary>
[NeedsOwnRecord]
public sealed class WiringBox : BaseElectricalEquipment, IRecordOwner
{
    public const int REQUIRED_ITEM_ID = 30250502, NO_REQUIRED_ITEM_EVENT_ID = 320278;
    public const float DegreesPerLevel = -90;

    private const string Ports = "ABCD";

    // For each type, the ports that are joined at each level.
    private static readonly string[][] Joined =
    [
        ["ABD", "BCD", "ACD", "ABC"],
        ["BD", "CD", "AC", "AB"],
        ["AC BD", "AB CD"],
    ];

    public Type BoxType;

    /// <summary>The view in which it is turned. Without one it turns where it hangs.</summary>
    public WiringBoxOperUI? OperUI;

    public ElectricWire? PortAWire, PortBWire, PortCWire, PortDWire;

    /// <summary>On its lid, turned like the joint inside.</summary>
    public SceneObject? Mark;

    /// <summary>While there is no record of it.</summary>
    public int InitialLevel = 1;

    /// <summary>Pushed when it is turned where it hangs and no power comes to it, since nothing else answers then.</summary>
    [RefersTo<EventExDefine>] public int DeadEventID;

    private bool IsInit = true;
    private WiringBoxStruct record = new();

    public enum Type
    {
        F1_T_Joint,
        F1_L_Joint,
        F2,
    }

    public string ID => $"{Level?.LevelID}{BoxType}{Object.SiblingIndex}";

    public string RecordKind => $"{nameof(WiringBox)} {BoxType}";

    public int MaxLevel => Joined[(int)BoxType].Length;

    /// <summary>Counted from 1; past the last comes the first.</summary>
    [NotData]
    public int CurLevel
    {
        get;
        set
        {
            if (field == value)
                return;
            field = record.CurLevel = value < 1 || value > MaxLevel ? 1 : value;
            Mark?.LocalAngle = (field - 1) * DegreesPerLevel;
            if (OperUI is null)
                SwitchConnectDiretion();
        }
    }

    private LevelRoot? Level => field ??= Object.GetAbove<LevelRoot>();

    private ElectricWire?[] Wires => [PortAWire, PortBWire, PortCWire, PortDWire];

    // Without a level it is not joined yet.
    private string[] Groups => CurLevel == 0 ? [] : Joined[(int)BoxType][CurLevel - 1].Split(' ');

    /// <summary>The wires that the box joins to this one. Where it makes two pairs, a wire from elsewhere counts to the second.</summary>
    public List<ElectricWire> GetConnectWire(ElectricWire queryObject)
    {
        var groups = Groups.Select(WiresAt).ToList();
        var own = groups.Find(group => group.Contains(queryObject)) ?? (groups.Count > 1 ? groups[^1] : []);
        return own.FindAll(wire => wire != queryObject);
    }

    public void SwitchConnectDiretion()
    {
        if (!IsInit)
            EventDispatcher.TriggerEvent(UpdateCircuitWireInfo);
        var wires = Wires;
        for (var a = 0; a < wires.Length; a++)
        {
            for (var b = a + 1; b < wires.Length; b++)
            {
                if (wires[a] is { } one && wires[b] is { } other)
                    Join(one, other, Array.Exists(Groups, group => group.Contains(Ports[a]) && group.Contains(Ports[b])));
            }
        }
        if (IsInit)
            return;
        EventDispatcher.TriggerEvent<BaseElectricalEquipment>(OnElectricCircuitCaseChanged, this);
        EventDispatcher.TriggerEvent<BaseElectricalEquipment>(ElectricPowerReassignment, this);
    }

    /// <summary>Power passes between the wires that it joins.</summary>
    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume) { }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment) { }

    public override void SendOperationType(OperationType type)
    {
        if (!ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().Exists(item => item.ID == REQUIRED_ITEM_ID))
            NewEventListener.PushIfAny(NO_REQUIRED_ITEM_EVENT_ID);
        else if (OperUI is not null)
            OperUI.Open();
        else
            TurnWhereItHangs();
    }

    protected override void OnCreate()
    {
        var records = ElectricSystemArchiveModule.Instance.GetCurLevelArchiveData(Level?.LevelID ?? 0).WiringBoxList;
        record = ElectricSystemArchiveModule.RecordOf(records, ID, made => made.CurLevel = InitialLevel);
        CurLevel = record.CurLevel;
        IsInit = false;
        OperUI?.RelatedBox = this;
        OperUI?.OnLevelChanged(isInit: true);
    }

    private void TurnWhereItHangs()
    {
        var hasPower = Array.Exists(Wires, static wire => wire is { IsPowerReceived: true });
        CurLevel++;
        if (!hasPower)
            NewEventListener.PushIfAny(DeadEventID);
    }

    private static void Join(ElectricWire one, ElectricWire other, bool isJoined)
    {
        if (!isJoined)
        {
            one.OnConnectedEquipmentBreak(other);
            other.OnConnectedEquipmentBreak(one);
            return;
        }
        if (!one.NextEquipments.Contains(other))
            one.NextEquipments.Add(other);
        if (!other.NextEquipments.Contains(one))
            other.NextEquipments.Add(one);
    }

    private List<ElectricWire> WiresAt(string ports) => [.. ports.Select(port => Wires[Ports.IndexOf(port)]).OfType<ElectricWire>()];
}
