namespace Duskwharf;

/// <summary>The console of the platforms where it needs power.</summary>
public sealed class PlatformConsole : BasePowerUtilizationEquipment
{
    public RepairPlatformEntranceTrigger? RelatedPlatformEntrance;

    public override void OnEquipmentBeOperated()
    {
        if (_IsEpEnough)
            RelatedPlatformEntrance?.SendOperationType(OperationType.Research);
        else
            NewEventListener.PushIfAny(CantLaunchEventID);
    }
}
