namespace Duskwharf;

/// <summary>How a source shares its power: evenly, up to what each consumer can take, and what is left again among the others.</summary>
public static class PowerSharing
{
    /// <summary>
    /// The volumes are given out when all are known. A consumer that first got less, and the rest a moment later, would
    /// let go of what it drives and take it up again at each change in the network.
    /// </summary>
    public static void Share(float volume, List<BasePowerUtilizationEquipment> consumers)
    {
        var shares = SharesOf(volume, [.. consumers.Select(consumer => consumer.MaxPowerVolume - consumer.ExtraPowerVolume)]);
        for (var i = 0; i < consumers.Count; i++)
        {
            consumers[i].DistributivePowerVolume = shares[i];
            consumers[i].UseBattery();
        }
    }

    /// <param name="rooms">How much each could still take. Below 0, for one that batteries have overfilled, it is also its share.</param>
    public static float[] SharesOf(float volume, float[] rooms)
    {
        var shares = new float[rooms.Length];
        var open = Enumerable.Range(0, rooms.Length).ToList();
        for (var excess = volume; excess > 0 && open.Count > 0;)
        {
            var share = excess / open.Count;
            excess = 0;
            open.RemoveAll(i =>
            {
                var isFull = shares[i] + share > rooms[i];
                excess += isFull ? shares[i] + share - rooms[i] : 0;
                shares[i] = isFull ? rooms[i] : shares[i] + share;
                return isFull;
            });
        }
        return shares;
    }
}
