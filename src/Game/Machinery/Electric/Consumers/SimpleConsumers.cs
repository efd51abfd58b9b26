namespace Duskwharf;

/// <summary>Nobody works it: it only shows and reports its power.</summary>
public abstract class UnattendedConsumer : BasePowerUtilizationEquipment
{
    protected override bool CanBeUsed => false;

    public override void OnPowerChanged() => EPIndicator?.CurVolume = TotalPowerVolume;

    public override void OnEquipmentBeOperated() { }
}

public sealed class CommonUtilizationEquipment : UnattendedConsumer;

public sealed class LiftingPlatform : UnattendedConsumer;

/// <summary>Has an event for either change, and none for its state.</summary>
public sealed class GearDriveSystemUtilizationEquipment : UnattendedConsumer
{
    [RefersTo<EventExDefine>] public int OnPowerEnoughEventID, OnPowerNotEnoughEventID;

    protected override void OnVolumeChanged(bool wasEnough, float totalBefore)
    {
        if (wasEnough != _IsEpEnough)
            NewEventListener.PushIfAny(_IsEpEnough ? OnPowerEnoughEventID : OnPowerNotEnoughEventID);
    }
}

public sealed class BridgeSwitch : BasePowerUtilizationEquipment;

public sealed class CargoChooseMachine : BasePowerUtilizationEquipment;

public sealed class CargoChoosePanel : BasePowerUtilizationEquipment;

/// <summary>May be turned only once.</summary>
public sealed class ElectronicValve : BasePowerUtilizationEquipment
{
    public bool IsOnlyUseOnce;

    /// <summary>Active once the valve has been used up.</summary>
    [RefersTo<EventExDefine>] public int ActiveStatusEventID;

    public bool IsActive { get; private set; } = true;

    protected override bool CanBeUsed => IsActive;

    public override void OnEquipmentBeOperated()
    {
        // What it launches may change its power.
        var isUsedUp = IsOnlyUseOnce && _IsEpEnough;
        base.OnEquipmentBeOperated();
        if (!isUsedUp)
            return;
        IsActive = false;
        ShowOperationTips(false);
        EventModel.SetIfAny(ActiveStatusEventID, EventState.Activity);
    }

    protected override void LoadDataFromEventArchive()
    {
        base.LoadDataFromEventArchive();
        if (ActiveStatusEventID != 0)
            IsActive = EventModel.IsIn(ActiveStatusEventID, EventState.InActivity);
    }
}
