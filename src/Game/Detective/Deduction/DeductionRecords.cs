namespace Duskwharf;

/// <summary>What has been pinned up so far, on all deduction boards. The working game state keeps it.</summary>
public static class DeductionRecords
{
    /// <summary>No analysis has been chosen, or nothing combines.</summary>
    public const int None = -1;

    private const int JustObtained = 1;

    public static ReasoningData All => PlayerSys.Instance.Archive is { } state ? state.ReasoningData ??= new() : new();

    public static ReasoningGraphStruct? Find(int boardId) => All.GraphList.Find(board => board.ID == boardId);

    public static ReasoningGraphStruct FindOrAdd(int boardId)
    {
        if (Find(boardId) is { } known)
            return known;
        var board = new ReasoningGraphStruct { ID = boardId };
        All.GraphList.Add(board);
        return board;
    }

    public static void Add(ReasoningGraphStruct board, ReasoningFactorDefine factor) =>
        board.FactorList.Add(new() { ID = factor.ID, Type = (int)factor.Type, Statu = JustObtained, SelectIndex = None });

    /// <summary>Takes a result off again, with what was joined into it.</summary>
    public static void Remove(ReasoningGraphStruct? board, int resultId)
    {
        if (board?.FactorList.Find(factor => factor.ID == resultId) is not { } record)
            return;
        board.FactorList.Remove(record);
        if (board.AcquiredAnswers.Find(answer => answer.AnswerID == resultId) is { } joined)
            board.AcquiredAnswers.Remove(joined);
    }
}

/// <summary>The results of every board, in the order of their table.</summary>
public sealed class DeductionResults
{
    private readonly ILookup<int, ReasoningFactorDefine> ofBoard = DataConfigContainer.Tables.ReasoningFactor
        .Where(static row => row.Type >= FactorType.NegativeInference).ToLookup(static row => row.BelongsID);

    public IEnumerable<ReasoningFactorDefine> Of(int boardId) => ofBoard[boardId];

    /// <summary>The first result that all of these belong to; it may need more than them.</summary>
    public int QueryComposite(int boardId, params int[] factors) =>
        Of(boardId).FirstOrDefault(result => result.FactorList.Count >= factors.Length && factors.All(result.FactorList.Contains))?.ID ?? DeductionRecords.None;
}
