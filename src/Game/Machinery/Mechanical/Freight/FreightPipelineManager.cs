/*
 * Opening and closing both go through SetViewActive, which begins or ends the play in place, moves
 * the camera, starts the game on opening and switches the view's root.
 */
namespace Duskwharf;

/// <summary>Opens and closes the view of a level's freight pipes.</summary>
public sealed class FreightPipelineManager : SceneSingleton<FreightPipelineManager>
{
    public required SceneObject GamePlayViewRoot;

    private LevelDataConfig? _CurGameConfig;

    public FreightPipelineGame? CurGame => _CurGameConfig?.GameContent;

    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    private Vector2 View => _CurGameConfig?.GameViewAngelPosition ?? Vector2.Zero;

    public void OpenGame(LevelDataConfig gameConfig)
    {
        // Must come first, as View and CurGame read it; it outlasts closing, which looks back from
        // the same position.
        _CurGameConfig = gameConfig;
        SetViewActive(true, true);
    }

    public void CloseGame(bool isNeedCameraMoveBack) => SetViewActive(false, isNeedCameraMoveBack);

    public void SetViewActive(bool active, bool isNeedCameraMoveBack)
    {
        if (active)
        {
            Play.Begin(() => CloseGame(true));
            PlayInPlace.LookAt(View);
            CurGame?.StartGame();
        }
        else
        {
            // Skipped after a successful launch, where the game calls the camera back itself.
            if (isNeedCameraMoveBack)
                PlayInPlace.LookBackFrom(View);
            Play.End();
        }
        GamePlayViewRoot.Active = active;
    }
}
