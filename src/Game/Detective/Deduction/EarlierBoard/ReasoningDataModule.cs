namespace Duskwharf.EarlierBoard;

/// <summary>How a piece stands. The order counts, and the numbers are those of the save.</summary>
public enum FactorStatu
{
    /// <summary>Taken back, or its list was closed without a choice.</summary>
    NONE,
    FRESH,
    UNSELECTED,
    SELECTED,

    /// <summary>The first of a pair.</summary>
    COMPOSITE,

    /// <summary>Known to lead nowhere.</summary>
    UNCOMPOSABLE,
    ALREADY_COMBINED,
}

/// <summary>The record of the board in use, and what combines on it.</summary>
public sealed class ReasoningDataModule : ASingleTonClass<ReasoningDataModule>
{
    public ReasoningGraphStruct? CurrentGraphData { get; private set; }

    public ReasoningData GraphArchiveData => DeductionRecords.All;

    private DeductionResults AnswerDictionary => field ??= new();

    private int BoardId => CurrentGraphData?.ID ?? 0;

    public void LoadUnderwayGraphArhiveData()
    {
        if (GraphArchiveData.CurrentGraphID != 0)
            CurrentGraphData = DeductionRecords.Find(GraphArchiveData.CurrentGraphID);
    }

    /// <param name="answerArchive">For a result, what was joined into it.</param>
    /// <param name="isSwitch">With 1, its board becomes the current one.</param>
    public void OnNewFactorGetted(int factorID, ReasoningAnswerStruct? answerArchive, int isSwitch)
    {
        if (DataConfigContainer.Tables.GetReasoningFactorByID(factorID) is not { } row)
            return;
        var board = BoardId == row.BelongsID ? CurrentGraphData! : DeductionRecords.FindOrAdd(row.BelongsID);
        if (board.FactorList.Exists(factor => factor.ID == factorID))
            return;
        DeductionRecords.Add(board, row);
        if (answerArchive is not null)
            board.AcquiredAnswers.Add(answerArchive);
        if (CurrentGraphData is null || isSwitch == 1)
            (CurrentGraphData, GraphArchiveData.CurrentGraphID) = (board, board.ID);
    }

    public void OnFactorRemoved(int factorID) => DeductionRecords.Remove(CurrentGraphData, factorID);

    public int QueryComposite(params int[] factors) => AnswerDictionary.QueryComposite(BoardId, factors);

    /// <summary>Whether a factor is needed for every other result. Only then a wrong deduction leaves it of use.</summary>
    public bool HasMoreComposite(int factorID, int exceptID) =>
        AnswerDictionary.Of(BoardId).All(answer => answer.ID == exceptID || answer.FactorList.Contains(factorID));

    /// <summary>Whether these two lead to a result that needs more than them.</summary>
    public bool IsCanGoStepFuther(int first, int another) =>
        AnswerDictionary.Of(BoardId).Any(answer => answer.FactorList.Count > 2 && answer.FactorList.Contains(first) && answer.FactorList.Contains(another));

    /// <summary>By its place in the table, and not by its number.</summary>
    public ReasoningFactorDefine GetNormalReasoning(int place) => DataConfigContainer.Tables.ReasoningFactor[place];
}
