namespace Duskwharf.Brask;

/// <summary>What the server sets for all players.</summary>
public sealed class DynamicParam
{
    public static DynamicParam Instance { get; } = new();

    public int gameLimitTime { get; set; }

    /// <summary>Seconds since 1970, UTC.</summary>
    public int serverTime { get; set; }
}
