namespace Duskwharf;

// It holds its place in the order of start-up and reset, and has nothing to manage yet.
public sealed class RepairPlatformManager : PlainSingleton<RepairPlatformManager>
{
    public RepairPlatformLevelObjectModual LevelObjectModual { get; } = new();
}

public sealed class RepairPlatformLevelObjectModual
{
    public void ClearCache() { }
}
