namespace Duskwharf;

/// <summary>What a few puzzles keep in the working game state: the values entered so far, and whether it is solved.</summary>
public sealed class LittleGameModel : ASingleTonClass<LittleGameModel>
{
    private static List<LittleGameStruct> DataList => PlayerSys.Instance.Archive is { } state ? (state.LittleGame ??= new()).DataList : [];

    /// <summary>Of two records with the same number, the first counts.</summary>
    public void LoadLittleGameData()
    {
        if (PlayerSys.Instance.Archive is null)
            Debugger.LogError("LittleGameModel : LoadArchive => _Db Is Null");
        foreach (var again in DataList.Where(record => GetLittleGameData(record.LittleGameId) != record))
            Debugger.LogError($"LittleGameModel : LoadArchive => Data List Repeated Key : {again.LittleGameId}");
    }

    public LittleGameDefine? GetNormalLittleGameDef(int gameId) => DataConfigContainer.Tables.GetLittleGameByID(gameId);

    public LittleGameStruct? GetLittleGameData(int gameId) => DataList.Find(record => record.LittleGameId == gameId);

    /// <summary>The very list of the record, which is made with a 0 for each entry of the solution.</summary>
    public List<int> GetLittleGameCurPassword(int gameId) =>
        (GetLittleGameData(gameId) ?? AddRecord(gameId, new int[GetNormalLittleGameDef(gameId)?.Password.Count ?? 0])).CurPassWord;

    /// <summary>Refused once the puzzle is solved.</summary>
    public bool SetLittleGamePassword(int gameId, List<int>? password)
    {
        var record = GetLittleGameData(gameId) ?? AddRecord(gameId, []);
        if (record.IsPass)
            return false;
        var values = password?.ToArray() ?? [];
        record.CurPassWord.Clear();
        record.CurPassWord.AddRange(values);
        return true;
    }

    public bool IsPass(int gameId) => GetLittleGameData(gameId) is { IsPass: true };

    /// <summary>Refused without a record.</summary>
    public bool SetPass(int gameId, bool isPass)
    {
        if (GetLittleGameData(gameId) is not { } record)
            return false;
        record.IsPass = isPass;
        return true;
    }

    private static LittleGameStruct AddRecord(int gameId, int[] values)
    {
        if (PlayerSys.Instance.Archive is null)
            Debugger.LogError($"LittleGameModel : no game state keeps the record of {gameId}");
        var record = new LittleGameStruct { LittleGameId = gameId };
        record.CurPassWord.AddRange(values);
        DataList.Add(record);
        return record;
    }
}
