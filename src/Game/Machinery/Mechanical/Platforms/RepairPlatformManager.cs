using static Duskwharf.GameEvent.Camera;

namespace Duskwharf;

/// <summary>
/// Lets her move hanging platforms from a console. Its other part knows what she stands on, and where a jump from there ends.
/// </summary>
public sealed partial class RepairPlatformManager : SceneSingleton<RepairPlatformManager>
{
    private const float ZoomCoefficient = 0.02f;

    /// <summary>The keys of the mode. Shown while it is open.</summary>
    public LittleGameMouseOperView? MouseOperView;

    /// <summary>Played as another platform is chosen, as one rises or falls, and as one moves along its tracks.</summary>
    public AudioSource? AudioSlide, AudioClick, AudioCross;

    private RepairPlatformLogicHandler _GameLogicHandler = new();
    private RepairPlatformEntranceTrigger.LevelDataConfig? _CurDataConfig;
    private OperatingFloor? floor;

    public RepairPlatformLevelObjectModual LevelObjectModual { get; } = new();

    /// <summary>The mode is open.</summary>
    public bool IsGamePlaying { get; private set; }

    /// <summary>It takes keys: the camera has arrived, and nothing moves.</summary>
    [NotData]
    public bool IsCanControl
    {
        get;
        set
        {
            field = value;
            MouseOperView?.IsLoseControl = !value;
        }
    }

    /// <summary>Of the level in which she is.</summary>
    public ArchiveDef.RepairPlatformLevelData CurLevelArchiveData =>
        RepairPlatfromDataModule.Instance.GetCurLevelArchiveData(LevelManager.Instance.LevelId);

    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    public void OpenGameByDataConfig(RepairPlatformEntranceTrigger.LevelDataConfig config)
    {
        if (config == _CurDataConfig)
        {
            _GameLogicHandler.RecoverData();
        }
        else
        {
            Furnish(_CurDataConfig = config);
            _GameLogicHandler.SetDelegateConfig(config);
        }
        SetViewActive(true);
    }

    public void CloseGame() => SetViewActive(false);

    public void SetViewActive(bool active)
    {
        if (active == IsGamePlaying)
            return;
        IsGamePlaying = active;
        if (active)
            Play.Begin(CloseGame);
        ShowKeys(active);
        MoveCamera(active);
        IsCanControl = active && _CurDataConfig is not { MovesCamera: true };
        if (!active)
            Play.End();
    }

    /// <summary>Has the chosen platform come there.</summary>
    public void Send(OrbitNode node) => _GameLogicHandler.Send(node);

    /// <summary>Its entrance goes, and the platforms go with it.</summary>
    public void OnPlatformGameDestory(RepairPlatformEntranceTrigger.LevelDataConfig config)
    {
        if (config != _CurDataConfig)
            return;
        SetViewActive(false);
        Furnish(_CurDataConfig = null);
        UseNewHandler();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MouseOperView?.Initialize();
        UseNewHandler();
        ShowKeys(false);
    }

    protected override void OnListen()
    {
        Listen(LookAtArrived, () => IsCanControl |= IsGamePlaying && _CurDataConfig is { MovesCamera: true });
        Listen(GameEvent.GameSystem.OnResetGameManager, CloseGame);
    }

    protected override void OnFrame()
    {
        if (IsCanControl)
            _GameLogicHandler.InputHandle();
        else if (!IsGamePlaying)
            FindHerFeet();
    }

    private void UseNewHandler()
    {
        _GameLogicHandler = new();
        if (MouseOperView is not null)
            _GameLogicHandler.SetMouseOperView(MouseOperView);
    }

    private void ShowKeys(bool isShown)
    {
        MouseOperView?.Object.Active = isShown;
        floor?.Object.Active = isShown;
    }

    private void MoveCamera(bool isOpening)
    {
        if (_CurDataConfig is not { } config)
            return;
        if (config.CameraZoomScale != 0)
        {
            if (isOpening)
                EventDispatcher.TriggerEvent(CameraZoomChange, config.CameraZoomScale, ZoomCoefficient);
            else
                EventDispatcher.TriggerEvent(CameraZoomReturn);
        }
        if (isOpening)
            PlayInPlace.LookAt(config.GameViewAngelPosition);
        else
            PlayInPlace.LookBackFrom(config.GameViewAngelPosition);
    }

    /// <summary>The panel that belongs to a console, with a lamp for each of its platforms.</summary>
    private void Furnish(RepairPlatformEntranceTrigger.LevelDataConfig? config)
    {
        if (Is.Alive(floor))
            floor.Object.Destroy();
        floor = config?.OperatingFloorTemplate is { } template ? Templates.Make(template, Object).Need<OperatingFloor>() : null;
        _GameLogicHandler.Floor = floor;
        for (var i = 0; i < Math.Min(config?.PlatformList.Count ?? 0, floor?.HiLoButtonList.Count ?? 0); i++)
            config!.PlatformList[i].Initialize(floor!.HiLoButtonList[i], config.PlatformMoveSpeed);
    }
}
