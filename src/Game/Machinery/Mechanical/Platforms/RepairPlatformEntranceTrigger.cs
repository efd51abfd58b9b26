namespace Duskwharf;

/// <summary>Where she stands to move the platforms. A console that needs power has it without a prompt of its own, and opens it.</summary>
public sealed class RepairPlatformEntranceTrigger : MachineEntrance
{
    /// <summary>With 0 the view stays as near as it is.</summary>
    public float CameraZoomScale;

    /// <summary>Where the camera goes meanwhile. At (0, 0) it stays.</summary>
    public Vector2 GameViewAngelPosition;

    /// <summary>The panel that is shown meanwhile.</summary>
    public Template? OperatingFloorTemplate;

    /// <summary>In units a second. With 0 each platform has its own.</summary>
    public float PlatformMoveSpeed;

    /// <summary>In the order in which they are chosen.</summary>
    public List<MobilePlatform> PlatformList = [];

    public List<OrbitNode> OrbitNodeList = [];

    private LevelDataConfig _GameDataConfig = null!;

    protected override bool ShowsAtOnce => true;

    protected override void Open() => RepairPlatformManager.Instance?.OpenGameByDataConfig(_GameDataConfig);

    protected override void OnCreate() =>
        _GameDataConfig = new(CameraZoomScale, GameViewAngelPosition, OperatingFloorTemplate, PlatformMoveSpeed, PlatformList, OrbitNodeList);

    protected override void OnTeardown()
    {
        base.OnTeardown();
        RepairPlatformManager.Instance?.OnPlatformGameDestory(_GameDataConfig);
    }

    /// <summary>Each entrance has one, and is known by it.</summary>
    public sealed class LevelDataConfig(
        float cameraZoomScale, Vector2 gameViewAngelPosition, Template? operatingFloorTemplate, float platformMoveSpeed,
        List<MobilePlatform> platformList, List<OrbitNode> orbitNodeList)
    {
        public float CameraZoomScale => cameraZoomScale;
        public Vector2 GameViewAngelPosition => gameViewAngelPosition;
        public Template? OperatingFloorTemplate => operatingFloorTemplate;
        public float PlatformMoveSpeed => platformMoveSpeed;
        public List<MobilePlatform> PlatformList => platformList;
        public List<OrbitNode> OrbitNodeList => orbitNodeList;
        public bool MovesCamera => gameViewAngelPosition != Vector2.Zero;
    }
}
