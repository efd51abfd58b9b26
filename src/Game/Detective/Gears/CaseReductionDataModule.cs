namespace Duskwharf;

/// <summary>
/// Keeps the gears that the story has handed out. All of them are in the working game state; which board is in progress
/// follows from what is granted.
/// </summary>
public sealed class CaseReductionDataModule : PlainSingleton<CaseReductionDataModule>
{
    /// <summary>The record of the board in progress. None until the first gear since the game scene came or a save was loaded.</summary>
    public GearReasoningGraphStruct? UnderwayGraphArchiveData { get; set; }

    public GearCaseReductionData ArchiveData => PlayerSys.Instance.Archive is { } state ? state.CaseReductionData ??= new() : new();

    public void OnGearObtain(int gearId)
    {
        if (DataConfigContainer.Tables.GetGearInfoByID(gearId) is not { } gear)
            return;
        var board = UnderwayGraphArchiveData?.ID == gear.BelongsID ? UnderwayGraphArchiveData : RecordOf(gear.BelongsID);

        // A board that is still unsolved stays in progress; the gear then waits on its own.
        if (UnderwayGraphArchiveData is { IsAlreadyPassed: true } && UnderwayGraphArchiveData != board)
            Begin(board);
        SaveGearInfo(board, gear);
        if (UnderwayGraphArchiveData is null)
            Begin(board);
    }

    public GearReasoningGraphStruct? GetGraphArhiveDataByID(int boardId) => ArchiveData.GraphList.Find(board => board.ID == boardId);

    public bool IsGearAlreadyExist(GearReasoningGraphStruct board, int gearId) => board.AcquiredList.Exists(gear => gear.ID == gearId);

    /// <summary>Adds a gear that the board does not have yet, and shows it to the player.</summary>
    public void SaveGearInfo(GearReasoningGraphStruct board, GearInfoDefine gear)
    {
        if (IsGearAlreadyExist(board, gear.ID))
            return;
        board.AcquiredList.Add(new() { ID = gear.ID, FittedBearingIndex = -1 });
        CaseReductionManager.Instance?.OnNewGearObtain(gear);
    }

    public void SaveGearInfo(GearReasoningGraphStruct board, int gearId)
    {
        if (DataConfigContainer.Tables.GetGearInfoByID(gearId) is { } gear)
            SaveGearInfo(board, gear);
    }

    private GearReasoningGraphStruct RecordOf(int boardId)
    {
        if (GetGraphArhiveDataByID(boardId) is { } known)
            return known;
        var board = new GearReasoningGraphStruct { ID = boardId, IsFirstTimeOpen = true };
        ArchiveData.GraphList.Add(board);
        return board;
    }

    private void Begin(GearReasoningGraphStruct board) => (UnderwayGraphArchiveData, ArchiveData.CurrentGraphID) = (board, board.ID);
}
