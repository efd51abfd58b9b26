namespace Duskwharf;

// These hold their places in the order of start-up and reset. They have nothing to manage yet.
public sealed class LittleGameManager : ASingleTonClass<LittleGameManager>
{
    public void Init() { }

    public void OpenGame(int gameId) => Unbuilt.Skip("puzzle", gameId);
}

public sealed class SceneLittleGameManager : PlainSingleton<SceneLittleGameManager>
{
    public void StartGame(int gameId) => Unbuilt.Skip("puzzle in the level", gameId);
}

public sealed class LittleGameDialogManager : SceneSingleton<LittleGameDialogManager>
{
    public void Init() { }
}

public sealed class RepairPlatformManager : PlainSingleton<RepairPlatformManager>
{
    public RepairPlatformLevelObjectModual LevelObjectModual { get; } = new();
}

public sealed class RepairPlatformLevelObjectModual
{
    public void ClearCache() { }
}
