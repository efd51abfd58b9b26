namespace Duskwharf;

/// <summary>Where a water truck takes its power in. It adds up all that arrives until it is cut off.</summary>
public sealed class ElectricPowerEntrance : BaseElectricalEquipment
{
    public ElectricSourceIndicator? VolumeIndicator;
    public float RequiredEPVolume = 2;

    /// <summary>Lit while the truck may run.</summary>
    public SceneObject? CenterLight;

    /// <summary>Pushed at each arrival with which the truck may run.</summary>
    [RefersTo<EventExDefine>] public int PowerOnEventID;

    [NotData]
    public WaterTruckGenerator? BelongToWaterTruck { get; set; }

    private float volumeBefore;

    [NotData]
    public float CurPowerVolume
    {
        get;
        private set
        {
            field = value;
            VolumeIndicator?.CurVolume = value;
        }
    }

    public bool IsCanSupplyEP => RequiredEPVolume <= CurPowerVolume;

    public override void OnElectricityReceived(BaseElectricalEquipment sourceEquipment, float powerVolume)
    {
        CurPowerVolume += powerVolume;
        if (!IsUnsettled)
            Tell();
    }

    public override void OnElectricityDisconnect(BaseElectricalEquipment? sourceEquipment)
    {
        CurPowerVolume = 0;
        if (!IsUnsettled)
            Tell();
    }

    protected internal override void ForgetPower() => CurPowerVolume = 0;

    protected override void RememberPower() => volumeBefore = CurPowerVolume;

    protected override void ShowPower()
    {
        if (CurPowerVolume != volumeBefore)
            Tell();
    }

    protected override void OnCreate() => CenterLight?.Active = IsCanSupplyEP;

    private void Tell()
    {
        CenterLight?.Active = IsCanSupplyEP;
        if (IsCanSupplyEP)
            NewEventListener.PushIfAny(PowerOnEventID);
        BelongToWaterTruck?.EPExport?.TriggerEventByVolume();
    }
}
