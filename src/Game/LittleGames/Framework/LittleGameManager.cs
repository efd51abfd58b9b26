namespace Duskwharf;

/// <summary>What the host starts: the root of a puzzle's template has it.</summary>
public interface IStartLittleGame
{
    /// <summary>What it is worth, from the moment in which it is solved. It ends by itself then, and pays as it closes at the latest.</summary>
    Debt? Owed => null;

    /// <summary>
    /// A move is being carried out. What is pressed meanwhile waits, and nobody leaves before that is over: it may be the one that solves it.
    /// </summary>
    bool IsMoving => false;

    /// <summary>What she does can't be taken back. One press is one move then: a second one, made while the first is carried out, is not kept.</summary>
    bool IsForGood => false;

    /// <summary>Once she has made a move, there is something to lose. Otherwise she simply goes: each move is kept, or nothing is to be solved in it.</summary>
    bool AsksBeforeLeaving => true;

    /// <summary>She has finished steps of it, which stay. Only the one that she is at starts over; otherwise all of it does.</summary>
    bool KeepsWhatIsDone => false;

    /// <summary>No time passes for it now: it is a game of quick hands, and she reads something that lies over it.</summary>
    bool StandsStill => false;

    /// <param name="templateId">A variant that the puzzle interprets; 0 where it has none.</param>
    void StartLittleGame(LittleGameDefine def, int templateId);
}

/// <summary>
/// Opens puzzles by the number of their row, for the story and the console. Those of the older family lie on a stack: one that
/// is opened over another hides it, and brings it back when it closes.
/// </summary>
public sealed class LittleGameManager : ASingleTonClass<LittleGameManager>
{
    private readonly Stack<ILittleGameLogic> _RecordLittleGame = [];
    private readonly Dictionary<LittleGameType, Func<ILittleGameLogic>> _LittleGameList = [];
    private ILittleGameLogic? _CurLittleGame;

    /// <summary>The root of the puzzle of the older family that is shown.</summary>
    public SceneObject? CurrentExtended => _CurLittleGame?.IGetGameRoot();

    public void Init()
    {
        _RecordLittleGame.Clear();
        _CurLittleGame = null;
        LittleGameModel.Instance.LoadLittleGameData();
        _LittleGameList[LittleGameType.Game_CodedLock] = _LittleGameList[LittleGameType.Game_Assemble] = static () => new CObtainLogic();
    }

    /// <summary>Reads what a puzzle shows at first, beside the frames. Else the one in which it opens would have to wait.</summary>
    public IEnumerator Prepare(int gameId)
    {
        const int LongestWait = 30;
        if (LittleGameModel.Instance.GetNormalLittleGameDef(gameId) is not { } game)
            yield break;
        var loading = Resources.LoadAsync<Template>(LittleGameConfig.TemplateOf(game));
        yield return loading;
        if (loading.Result is not { } template)
            yield break;
        var stage = game.IsExtend ? LittleGameView.Instance?.Object : LittleGameViewEx.Instance?.BackdropOf(game, template);
        for (var frame = 0; frame < LongestWait && !(template.PreparePictures() & stage?.PreparePictures() != false); frame++)
            yield return null;
    }

    public void OpenGame(int gameId)
    {
        var game = LittleGameModel.Instance.GetNormalLittleGameDef(gameId);
        if (game is { IsExtend: true })
            OpenExtended(game);
        else if (game is not null)
            UIManager.Instance?.OpenUI(UIType.UI_LITTLEGAME, null, isSaveCurUI: false, isHideCurUI: true, game, game.UseTemplateId);
        else if (DataConfigContainer.Tables.GetCorpseInquiryByID(gameId) is not null)
            InquirySystemManager.Instance?.OpenInquiryByID(gameId);
        else
            Debugger.LogError($"LittleGameManager : OpenGame => Hasn't The Game . Id : {gameId}");
    }

    public bool IsCurrent(ILittleGameView view) => CurrentExtended == view.Object;

    /// <summary>Only for the older family; the others close with their host.</summary>
    public void CloseCurGame()
    {
        if (_CurLittleGame is not { } closed)
            return;
        _CurLittleGame = null;
        closed.IGetGameRoot()?.Destroy();
        if (_RecordLittleGame.TryPop(out var below))
        {
            _CurLittleGame = below;
            below.IShowGame();
            HandKeysOver();
        }
        else
        {
            LittleGameView.Instance?.Close();
        }
    }

    private void OpenExtended(LittleGameDefine game)
    {
        if (!_LittleGameList.TryGetValue(game.Type, out var make))
        {
            Debugger.LogError("LittleGameManager : OpenGame => CreateInsttance ILittleGameLogic Fail.");
            return;
        }

        // What is made on a stage that is off would not come to life before it is asked to open.
        LittleGameView.Instance?.Object.Active = true;
        var logic = make();
        logic.IInit(game.ID);
        if (logic.IGetGameRoot() is null)
        {
            // Nobody could leave an empty stage.
            if (_CurLittleGame is null)
                LittleGameView.Instance?.Close();
            return;
        }
        if (_CurLittleGame is { } covered)
        {
            covered.IHideGame();
            _RecordLittleGame.Push(covered);
        }
        _CurLittleGame = logic;
        logic.IOpenGame();
        HandKeysOver();
        LittleGameView.Instance!.Show();
    }

    private void HandKeysOver() => LittleGameView.Instance?.GameView = CurrentExtended?.Get<ILittleGameView>();
}
