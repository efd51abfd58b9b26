namespace Duskwharf.ReasoningSystem;

/// <summary>How a piece stands. The order counts: what comes after Select is a lasting mark.</summary>
public enum Status
{
    /// <summary>Taken back, or not shown yet.</summary>
    Reset,
    JustGet,
    Deselect,
    Select,

    /// <summary>Chosen as the first of a pair.</summary>
    Composite,

    /// <summary>Known to lead nowhere.</summary>
    Uncomposable,

    /// <summary>Joined into a result.</summary>
    AlreadyCombiend,
}

public enum FactorType
{
    Analyze,
    Clew,
    Inference,
    Conclusion,
}

/// <summary>The record of the board in use, and what combines on it.</summary>
public sealed class DataModule
{
    public ReasoningGraphStruct? UnderwayGraphArchiveData { get; private set; }

    public DeductionResults ResultDictionary { get; } = new();

    public ReasoningData ArchiveData => DeductionRecords.All;

    public void LoadUnderwayGraphArhiveData()
    {
        if (ArchiveData.CurrentGraphID != 0)
            UnderwayGraphArchiveData = DeductionRecords.Find(ArchiveData.CurrentGraphID);
    }

    /// <summary>Pins a piece to its board. The first one brings the clues along that everybody has.</summary>
    public void OnFactorAcquire(int factorId)
    {
        if (DataConfigContainer.Tables.GetReasoningFactorByID(factorId) is not { } factor)
            return;
        var board = UnderwayGraphArchiveData?.ID == factor.BelongsID ? UnderwayGraphArchiveData : DeductionRecords.FindOrAdd(factor.BelongsID);
        if (UnderwayGraphArchiveData is null or { IsAlreadyPassed: true } && board != UnderwayGraphArchiveData)
            (UnderwayGraphArchiveData, ArchiveData.CurrentGraphID) = (board, board.ID);
        DeductionRecords.Add(board, factor);
        if (board.FactorList is [_])
            LoadAutomaticClews(board.ID);
    }

    /// <summary>From the story, which may give a clue twice.</summary>
    public void GainClue(int factorId)
    {
        var boardId = DataConfigContainer.Tables.GetReasoningFactorByID(factorId)?.BelongsID ?? 0;
        if (DeductionRecords.Find(boardId)?.FactorList.Exists(factor => factor.ID == factorId) != true)
            OnFactorAcquire(factorId);
    }

    public ReasoningAnswerStruct? GetResultArchiveByID(int resultId) => DataConfigContainer.Tables.GetReasoningFactorByID(resultId) is { } result
        ? DeductionRecords.Find(result.BelongsID)?.AcquiredAnswers.Find(answer => answer.AnswerID == resultId)
        : null;

    public void OnFactorRemove(int factorId) => DeductionRecords.Remove(UnderwayGraphArchiveData, factorId);

    public int QueryComposite(params int[] factors) => ResultDictionary.QueryComposite(UnderwayGraphArchiveData?.ID ?? 0, factors);

    /// <summary>Whether a factor leads to any other result than that one.</summary>
    public bool HasMoreComposite(int factorId, int exceptedResultId) =>
        ResultDictionary.Of(UnderwayGraphArchiveData?.ID ?? 0).Any(result => result.ID != exceptedResultId && result.FactorList.Contains(factorId));

    private void LoadAutomaticClews(int boardId)
    {
        foreach (var clue in DataConfigContainer.Tables.GetReasoningGraphByID(boardId)?.ClewList ?? [])
        {
            if (DataConfigContainer.Tables.GetReasoningFactorByID(clue) is { IsAutomatic: true })
                GainClue(clue);
        }
    }
}
