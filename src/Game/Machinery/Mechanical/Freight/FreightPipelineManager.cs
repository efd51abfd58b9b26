namespace Duskwharf;

/// <summary>Opens and closes the view of a level's freight pipes.</summary>
public sealed class FreightPipelineManager : SceneSingleton<FreightPipelineManager>
{
    public required SceneObject GamePlayViewRoot;

    private LevelDataConfig? _CurGameConfig;

    public FreightPipelineGame? CurGame => _CurGameConfig?.GameContent;

    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    private bool MovesCamera => _CurGameConfig is { GameViewAngelPosition: var at } && at != Vector2.Zero;

    public void OpenGame(LevelDataConfig gameConfig)
    {
        _CurGameConfig = gameConfig;
        SetViewActive(true, true);
    }

    public void CloseGame(bool isNeedCameraMoveBack) => SetViewActive(false, isNeedCameraMoveBack);

    public void SetViewActive(bool active, bool isNeedCameraMoveBack)
    {
        if (active)
        {
            Play.Begin();
            if (MovesCamera)
                EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMove, new CameraMoveInfo { Position = _CurGameConfig!.GameViewAngelPosition, IsPureMove = true });
            CurGame?.StartGame();
        }
        else
        {
            if (isNeedCameraMoveBack && MovesCamera)
                EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMoveBack);
            Play.End();
        }
        GamePlayViewRoot.Active = active;
    }
}
