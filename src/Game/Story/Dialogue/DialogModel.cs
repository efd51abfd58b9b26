namespace Duskwharf;

public sealed class DialogManager : ASingleTonClass<DialogManager>
{
    public void Init() => DialogModel.Instance.Init();
}

/// <summary>Which lines have been read. It indexes the very records of the working game state.</summary>
public sealed class DialogModel : ASingleTonClass<DialogModel>
{
    private readonly Dictionary<int, DialogStateStruct> _DialogModelDec = [];

    private static DialogGameData? _Db => PlayerSys.Instance.Archive is { } state ? state.DialogGame ??= new() : null;

    /// <summary>The first to speak at an event, or right after it, but for her; 0 for nobody.</summary>
    public static int WhoAnswers(int evtId) => EventModel.GetNormalEventEx(evtId) is { } row && FirstAnswer(EventModel.FirstLineOf(row)) is { } answer ? answer.Npcid : 0;

    /// <summary>The first line of a talk that is not hers.</summary>
    public static DialogDefine? FirstAnswer(int first)
    {
        var line = GetNormalDialogDefine(first);
        while (line is { IsRole: true, NextId: [var next, ..] })
            line = GetNormalDialogDefine(next);
        return line is { IsRole: false } ? line : null;
    }

    public static DialogDefine? GetNormalDialogDefine(int id) => DataConfigContainer.Tables.GetDialogByID(id);

    /// <summary>Of two records with the same number, the first counts.</summary>
    public void Init()
    {
        _DialogModelDec.Clear();
        _Db?.DataList.RemoveAll(record => !_DialogModelDec.TryAdd(record.DialogId, record));
    }

    public bool GetDialogState(int id) => _DialogModelDec.GetValueOrDefault(id)?.IsRead ?? false;

    public void SetDialogState(int id, bool isRead)
    {
        if (!_DialogModelDec.TryGetValue(id, out var record))
            _Db!.DataList.Add(record = _DialogModelDec[id] = new() { DialogId = id });
        record.IsRead = isRead;
    }

    public void SetDialogState(List<int> idList, bool isRead) => idList.ForEach(id => SetDialogState(id, isRead));

    /// <summary>For a line that is shown, or picked as a choice.</summary>
    public void ApplyMarks(DialogDefine line)
    {
        SetDialogState(line.SetRead, true);
        SetDialogState(line.SetUnRead, false);
    }

    /// <summary>In the current language.</summary>
    public static string NameOf(NpcInfoDefine? speaker) =>
        speaker is { Name: [var name, ..] } ? LocalizationManager.Instance.GetCurLocal(name) : "UnKnown";
}
