namespace Duskwharf;

/// <summary>
/// What she knows of people and papers. It belongs to the save file, not to one game: new games and older saves forget nothing
/// of it. The maps hold the saved records themselves.
/// </summary>
public sealed class HistoryModel : ASingleTonClass<HistoryModel>
{
    // How many documents with something in them earn which achievement.
    private static readonly (int Count, int Achievement)[] collections = [(10, 9), (35, 4), (61, 1)];

    private readonly Dictionary<int, HistoryStateStruct> _HistoryModelDic = [];
    private readonly Dictionary<int, NpcHistoryInfoStruct> _NpcHistoryInfoModelDic = [];

    private static HistoryGameData _Db => ArchiveManager.Instance.MainArchive.HistoryGame ??= new();

    public static NpcInfoDefine? GetNpcInfoNormalDefine(int npcId) => DataConfigContainer.Tables.GetNpcInfoByID(npcId);

    public static NpcHistoryDefine? GetHistoryNormalDefine(int historyId) => DataConfigContainer.Tables.GetNpcHistoryByID(historyId);

    /// <summary>The people whom the title's history lists, known or not.</summary>
    public static List<NpcInfoDefine> GetNpcInfoShowingDefines() => DataConfigContainer.Tables.NpcInfo.FindAll(row => row is { IsInfo: true, IsItem: false });

    /// <summary>Likewise, the documents.</summary>
    public static List<NpcInfoDefine> GetImgTextInfoShowingDefines() => DataConfigContainer.Tables.NpcInfo.FindAll(row => row is { IsInfo: true, IsItem: true });

    public void Init()
    {
        _HistoryModelDic.Clear();
        _NpcHistoryInfoModelDic.Clear();
        _Db.HistoryDataList.ForEach(state => _HistoryModelDic[state.HistoryId] = state);
        _Db.NpcHistoryDataList.ForEach(dossier => _NpcHistoryInfoModelDic[dossier.NpcId] = dossier);
    }

    public bool HasNpcHistory(int npcId) => _NpcHistoryInfoModelDic.ContainsKey(npcId);

    public NpcHistoryInfoStruct? GetNpcHistoryInfo(int npcId) => _NpcHistoryInfoModelDic.GetValueOrDefault(npcId);

    /// <param name="isCreate">Of somebody she has no file on, what the tables say; that is not saved.</param>
    public NpcHistoryInfoStruct? GetNpcInfoById(int npcId, bool isCreate)
    {
        var row = GetNpcInfoNormalDefine(npcId);
        if (GetNpcHistoryInfo(npcId) is not { } saved)
            return isCreate ? Describe(row) : null;
        saved.LittleIcon = row?.LittleIcon ?? saved.LittleIcon;
        return saved;
    }

    public List<NpcHistoryInfoStruct> GetAllRequiredHistory() => _Db.NpcHistoryDataList.FindAll(dossier => dossier.IsShow);

    public List<NpcHistoryInfoStruct> GetAllShowNpcInfo() => _Db.NpcHistoryDataList.FindAll(dossier => dossier is { IsShow: true, IsItem: false });

    public List<NpcHistoryInfoStruct> GetAllShowItemInfo() => _Db.NpcHistoryDataList.FindAll(dossier => dossier is { IsShow: true, IsItem: true });

    /// <summary>False, and nothing has changed, where the tables know nobody of that number.</summary>
    public bool AddNpcHistoryInfo(int npcId, bool isShow)
    {
        if (HasNpcHistory(npcId))
            return true;
        if (GetNpcInfoNormalDefine(npcId) is not { } row)
        {
            Debugger.LogError($"There is no NpcInfo row {npcId} to open a file on.");
            return false;
        }
        NpcHistoryInfoStruct dossier = new()
        {
            NpcId = row.ID, IsItem = row.IsItem, IsShow = isShow, IsNew = true,
            Icon = row.Icon, LittleIcon = row.LittleIcon, IconIsShow = row.IconNormalShow,
        };
        foreach (var field in DossierField.All)
        {
            if (field.Of(row) is [var value, .. var rest])
                field.Write(dossier, value, rest is [1, ..]);
        }
        dossier.HistoryList.AddRange(row.HistoryList);
        _Db.NpcHistoryDataList.Add(_NpcHistoryInfoModelDic[npcId] = dossier);
        CheckAchievement();
        return true;
    }

    /// <summary>An entry that nothing has opened yet is as its row says.</summary>
    public bool GetHistoryIsHide(int historyId) => _HistoryModelDic.TryGetValue(historyId, out var state)
        ? state.IsHide
        : GetHistoryNormalDefine(historyId) is not { } row || Note(historyId, row.InitHide).IsHide;

    /// <summary>Everybody in whose file it stands gets a notice, even when it is hidden.</summary>
    public void SetHistoryIsHide(int historyId, bool isHide)
    {
        if (!_HistoryModelDic.ContainsKey(historyId) && GetHistoryNormalDefine(historyId) is null)
        {
            Debugger.LogError($"There is no NpcHistory row {historyId} to open.");
            return;
        }
        (_HistoryModelDic.GetValueOrDefault(historyId) ?? Note(historyId, false)).IsHide = isHide;
        SetNpcInfoHistoryFromHistiory(historyId);
    }

    public void SetNpcInfoHistoryFromHistiory(int historyId)
    {
        foreach (var dossier in _NpcHistoryInfoModelDic.Values.Where(dossier => dossier.HistoryList.Contains(historyId)))
        {
            dossier.IsHot = true;
            TipsManager.Instance.AddNpcUpdateInfo(dossier.NpcId);
        }
    }

    public void SetNpcHistoryItemIsShow(int npcId, HistoryType type, bool isShow)
    {
        if (GetNpcHistoryInfo(npcId) is not { } dossier)
            Debugger.LogError($"没有找到Npc : {npcId} 的档案存档");
        else if (type == HistoryType.Open_Icon)
            dossier.IconIsShow = isShow;
        else if (Array.Find(DossierField.All, field => field.Type == type) is { } field)
            field.Reveal(dossier, isShow);
    }

    /// <summary>Something in a file was wrong: it takes over what another row says. Who it is about, and what is told of him, stays.</summary>
    public void OverrideNpcHistoryInfo(int oldNpcId, int newNpcId)
    {
        if (GetNpcHistoryInfo(oldNpcId) is not { } dossier)
        {
            Debugger.LogError("没有从存档中找到旧的NpcId对应的档案");
            return;
        }
        if (GetNpcInfoNormalDefine(newNpcId) is not { } row)
        {
            Debugger.LogError("没有从配置中找到新的NpcId对应的档案");
            return;
        }
        dossier.Icon = row.Icon != "" ? row.Icon : dossier.Icon;
        dossier.LittleIcon = row.LittleIcon != "" ? row.LittleIcon : dossier.LittleIcon;
        foreach (var field in DossierField.All)
        {
            if (field.Of(row) is [var value, ..])
                field.Write(dossier, value, isShow: null);
        }
        dossier.IsHot = true;
    }

    /// <summary>What a row tells of people and papers, from a time that she has not played. There are no notices.</summary>
    public void Recall(EventExDefine row)
    {
        row.AddNpcHistoryList.ForEach(npcId => AddNpcHistoryInfo(npcId, isShow: true));
        foreach (var entry in row.OpenHistoryList)
            (_HistoryModelDic.GetValueOrDefault(entry) ?? Note(entry, false)).IsHide = false;
        foreach (var pair in row.OverrideHistory.Chunk(2))
            OverrideNpcHistoryInfo(pair[0], pair[1]);
    }

    public void SetNpcHistoryHot(int npcId, bool isHot) => GetNpcHistoryInfo(npcId)?.IsHot = isHot;

    public void SetNpcHistoryNew(int npcId, bool isNew) => GetNpcHistoryInfo(npcId)?.IsNew = isNew;

    private static NpcHistoryInfoStruct Describe(NpcInfoDefine? row)
    {
        NpcHistoryInfoStruct dossier = new() { NpcId = row?.ID ?? 0, Icon = row?.Icon ?? "", LittleIcon = row?.LittleIcon ?? "" };
        foreach (var field in DossierField.All)
        {
            if (row is not null && field.Of(row) is [var value, var isShown, ..])
                field.Write(dossier, value, isShown == 1);
        }
        return dossier;
    }

    private static void CheckAchievement()
    {
        var documents = _Db.NpcHistoryDataList.Count(dossier => dossier is { IsItem: true, HistoryList.Count: > 0 });
        foreach (var (count, achievement) in collections)
        {
            if (documents >= count)
                AchievementManager.Instance.UnlockAchievement(achievement);
        }
    }

    private HistoryStateStruct Note(int historyId, bool isHide)
    {
        HistoryStateStruct state = new() { HistoryId = historyId, IsHide = isHide };
        _Db.HistoryDataList.Add(_HistoryModelDic[historyId] = state);
        return state;
    }
}
