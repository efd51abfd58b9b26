/*
 * Keeps the registered puzzles and holds one of them as current. Starting one forgets the moves
 * made before and hands CloseGame over as a callback before the puzzle opens. Each frame it pauses
 * or resumes the current puzzle as something covers or uncovers it, follows its moves, and turns
 * the B key into the strip's quit button or, without a strip, the exit question. Leaving by the
 * question, by that callback or by a reset ends in CloseGame.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Starts the puzzles that are played in the level itself, and asks before one is left.</summary>
public sealed class SceneLittleGameManager : SceneSingleton<SceneLittleGameManager>
{
    private const float ExitViewSeconds = 0.333f;

    private readonly List<BaseSceneLittleGame> GameList = [];
    private readonly MovesMade moves = new();
    private bool isCovered;

    public BaseSceneLittleGame? CurPlayingGame
    {
        // One that is no longer alive reads as null, so the null checks below also cover a puzzle
        // destroyed while it was current.
        get => Is.Alive(field) ? field : null;
        set;
    }

    public void StartGame(int gameID)
    {
        if (GameList.Find(game => game.GameID == gameID) is { } game)
            StartGame(game);
        else
            Debugger.LogError($"没有查找到场景游戏入口! ==> ID[{gameID}]");
    }

    public void StartGame(BaseSceneLittleGame game)
    {
        CurPlayingGame = game;
        moves.Forget();
        PlayInPlace.Of(game).Begin(CloseGame);
        game.OpenGame();
    }

    public void CloseGame()
    {
        CommonlyUseExitView.Instance?.Hide();
        if (CurPlayingGame is not { } game)
            return;
        // Cleared before the puzzle closes, so a CloseGame call raised from within finds nothing
        // and returns.
        CurPlayingGame = null;
        game.CloseGame();
        PlayInPlace.Of(game).End();
    }

    /// <summary>Without the question there is no way back to the game, so then it goes on.</summary>
    public void OpenExitView()
    {
        // With no move made this closes at once; CurPlayingGame is null afterwards, so the next
        // check returns without asking.
        if (!moves.Any)
            CloseGame();
        if (CurPlayingGame is null || CommonlyUseExitView.Instance is not { } question)
            return;
        question.Open(keepsWhatIsDone: false, CloseGame, ExitViewCancelAction);
        OnUIOpen();
    }

    public void OnUIOpen() => CurPlayingGame?.OnGamePause();

    public void OnUIClosed() => CurPlayingGame?.OnGameResume();

    public void OnLittleGameRegiste(BaseSceneLittleGame game) => GameList.Add(game);

    public void OnLittleGameUnRegiste(BaseSceneLittleGame game) => GameList.Remove(game);

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        if (CurPlayingGame is not null)
            CloseGame();
    });

    protected override void OnFrame()
    {
        if (CurPlayingGame is not { } game)
            return;
        StandStillUnder(!InputControl.IsOnTop(game.Object));
        moves.Follow(game.Object);
        if (!InputControl.GetBKeyDownInGamePlaySystem())
            return;
        if (game.MouseOperView is { } strip)
            strip.OnButtonClicked(MouseOperKeyMap.Quit);
        else
            OpenExitView();
    }

    private void StandStillUnder(bool anything)
    {
        // Only a change passes: 100 covered frames give one pause, and uncovering gives one
        // resume.
        if (isCovered == anything)
            return;
        isCovered = anything;
        if (anything)
            OnUIOpen();
        else
            OnUIClosed();
    }

    // Resuming comes more than once, so a game must bear that.
    private void ExitViewCancelAction()
    {
        CommonlyUseExitView.Instance?.Hide(OnUIClosed);
        Later(ExitViewSeconds, OnUIClosed);
    }
}
