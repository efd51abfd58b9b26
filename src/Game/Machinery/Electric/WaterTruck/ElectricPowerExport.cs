/*
 * Adds each volume change to a capped total and pushes the story event that matches it, counting
 * the total as 0 while the truck's entrance has less than it requires.
 */
namespace Duskwharf;

/// <summary>The source in a water truck. It supplies while the truck's entrance has enough, and tells the story certain volumes.</summary>
public sealed class ElectricPowerExport : VolumeSource
{
    [RefersTo<EventExDefine>]
    public int NoPowerVolumeID, TwoPowerVolumeID, FourPowerVolumeID, SixPowerVolumeID, TwelvePowerVolumeID;

    [NotData]
    public WaterTruckGenerator? BelongToWaterTruck { get; set; }

    protected override bool CanSupply => base.CanSupply && IsTruckRunning;

    private bool IsTruckRunning => BelongToWaterTruck?.EPEntrance is { IsCanSupplyEP: true };

    public override void OnPowerChanged(float powerVolume)
    {
        CurPowerVolume = Math.Min(MaxPowerVolume, CurPowerVolume + powerVolume);
        TriggerEventByVolume();
        UpdateIndicator(IsTruckRunning);
        PowerNetwork.WorkOut(this);
    }

    /// <summary>
    /// The entrance calls this too when its own power changes, so a stopped truck with 6 stored
    /// pushes the event for 0. A volume of 3 matches no case and pushes nothing.
    /// </summary>
    public void TriggerEventByVolume() => NewEventListener.PushIfAny((IsTruckRunning ? CurPowerVolume : 0) switch
    {
        0 => NoPowerVolumeID,
        2 => TwoPowerVolumeID,
        4 => FourPowerVolumeID,
        6 => SixPowerVolumeID,
        12 => TwelvePowerVolumeID,
        _ => 0,
    });
}
