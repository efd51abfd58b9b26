namespace Duskwharf;

/// <summary>A consumer with a network of its own behind it, into which it passes its share as a volume.</summary>
public abstract class RelayingConsumer : BasePowerUtilizationEquipment
{
    /// <summary>The lamps of its output are the animators on this object and below it.</summary>
    public SceneObject? ConnectWire;

    public bool IsLaunch { get; private set; }
    public bool IsPowerReceived { get; private protected set; }

    protected LampRow OutputLamps => field ??= new(this, ConnectWire);

    protected virtual bool CanPassOn => IsPowerReceived;

    public virtual void StartEPTranslate()
    {
        if (IsLaunch || !CanPassOn)
            return;
        IsLaunch = true;
        TellOutput(next => next.OnElectricityReceived(this, DistributivePowerVolume));
    }

    public virtual void BreakEPTranslate()
    {
        if (!IsLaunch)
            return;
        IsLaunch = false;
        TellOutput(next => next.OnElectricityDisconnect(this));
    }

    protected internal override void ForgetPower()
    {
        IsPowerReceived = IsLaunch = false;
        base.ForgetPower();
    }

    /// <summary>Power comes in. After a change of the wiring it comes again, and what is behind has been cleared for it too.</summary>
    /// <returns>Whether it had none before.</returns>
    protected bool TakePower(BaseElectricalEquipment source)
    {
        if (IsPowerReceived)
        {
            if (IsLaunch)
                TellOutput(next => (next as ElectricWire)?.RenewPower(this, DistributivePowerVolume));
            return false;
        }
        (LastEquipment, IsPowerReceived) = (source, true);
        return true;
    }

    private void TellOutput(Action<BaseElectricalEquipment> tell) => ForEachNext(next =>
    {
        if (next != LastEquipment)
            tell(next);
    });
}
