using static Duskwharf.ConsolePowerIndicator.Status;
using static Duskwharf.ConsoleButtonSignalLight.ElectricStatus;

namespace Duskwharf;

/// <summary>Some units of power, and a lamp below it for each.</summary>
public sealed class ConsolePowerSource : Component
{
    public int SupplyPowerNum;

    /// <summary>It is connected while this event is active; with 0, always.</summary>
    [RefersTo<EventExDefine>] public int OfflineEventID;

    private List<ConsolePowerIndicator> _PowerIndicators = [];
    private ConsoleButtonSignalLight? _SignalLight;

    [NotData]
    public PowerSupplySwitch? HostSwitch { get; set; }

    public bool IsOnline => OfflineEventID == 0 || EventModel.Instance.GetEventState(OfflineEventID) == EventState.Activity;

    /// <summary>The units that nobody has yet. The lamps of the others show that they are given away.</summary>
    [NotData]
    public int PowerRemainder
    {
        get;
        set
        {
            for (var i = Math.Min(field, value); i < Math.Max(field, value); i++)
                _PowerIndicators.ElementAtOrDefault(i)?.IndicatorStatus = i < value ? HavePower : AssignedPower;
            field = value;
        }
    }

    public void Initialize()
    {
        _PowerIndicators = Object.AllBelow<ConsolePowerIndicator>();
        _SignalLight = Object.GetBelow<ConsoleButtonSignalLight>();
        if (!IsOnline)
            return;
        _SignalLight?.Status = InPowerSupply;
        PowerRemainder = SupplyPowerNum;
    }

    public void ResetPowerNum()
    {
        if (IsOnline)
            PowerRemainder = SupplyPowerNum;
    }

    public void OnSwitchOnOff(bool isSwitchOn)
    {
        if (!IsOnline)
            return;
        if (!isSwitchOn)
            ResetPowerNum();
        _SignalLight?.Status = isSwitchOn ? InPowerSupply : PowerDisconnect;
        _PowerIndicators.ForEach(lamp => lamp.IndicatorStatus = isSwitchOn ? HavePower : NoPower);
    }
}
