namespace Duskwharf;

/// <summary>The tags by which the things of the platform game know each other.</summary>
public static class PlatformGameTag
{
    public const string GAME_PLAYER = "PlatformGamePlayer";
    public const string DEADLY_OBSTACLE = "PlatformDeadlyObstacle";

    /// <summary>The area in which a platform that explodes finds its neighbours.</summary>
    public const string EXPLODE_TRIGGER = "PlatformExplodeTrigger";

    /// <summary>The side of a platform.</summary>
    public const string FLANK_WALL = "PlatformFlankWall";
}

/// <summary>Stands in the scene of the platform game, and is told there that the figure has met its end.</summary>
public sealed class PlatformGameManager : Component
{
    /// <summary>Ends the lines that the log gets then. They tell of play, and not of a fault.</summary>
    public const string GameOver = "游戏结束!";

    public required PlayerStateListener GamePlayer;

    private static readonly Latest<PlatformGameManager> instance = new();

    private ControlRequest? keys;

    /// <summary>The figure has touched what is deadly, or was shot.</summary>
    public event Action? OnPlayerLost;

    public static PlatformGameManager? Instance => instance.Value;

    /// <summary>From now on the keys move the figure.</summary>
    public void OnLoadConfigOver(bool isLoaded) => keys = InputControl.TakeKeys<PlatformGameInput>(this);

    public void LetGoOfKeys() => keys?.Release();

    public void LosePlayer() => OnPlayerLost?.Invoke();

    protected override void OnCreate() => instance.Value = this;
}
