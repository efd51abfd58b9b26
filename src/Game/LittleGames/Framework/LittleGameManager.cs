namespace Duskwharf;

/// <summary>What the host starts: the root of a puzzle's template has it.</summary>
public interface IStartLittleGame
{
    /// <param name="templateId">A variant that the puzzle interprets; 0 where it has none.</param>
    void StartLittleGame(LittleGameDefine def, int templateId);
}

/// <summary>Opens puzzles by the number of their row, for the story and the console.</summary>
public sealed class LittleGameManager : ASingleTonClass<LittleGameManager>
{
    public void Init() => LittleGameModel.Instance.LoadLittleGameData();

    public void OpenGame(int gameId)
    {
        var game = LittleGameModel.Instance.GetNormalLittleGameDef(gameId);
        if (game is { IsExtend: true })
            Unbuilt.Skip("puzzle of the older family", gameId);
        else if (game is not null)
            UIManager.Instance?.OpenUI(UIType.UI_LITTLEGAME, null, isSaveCurUI: false, isHideCurUI: true, game, game.UseTemplateId);
        else if (DataConfigContainer.Tables.GetCorpseInquiryByID(gameId) is not null)
            InquirySystemManager.Instance?.OpenInquiryByID(gameId);
        else
            Debugger.LogError($"LittleGameManager : OpenGame => Hasn't The Game . Id : {gameId}");
    }
}
