/*
 * Keeps a saved record for each puzzle id, and Open decides from it what is shown: the board of
 * notes if the code was entered before, otherwise the keypad. The keypad reports a right code to
 * OnPasswordCorrect, which marks the record and makes the board. The board then passes each
 * clicked note to ReadTipDetail.
 */
namespace Duskwharf.LittleGame.Memotip;

/// <summary>Somebody's notes, behind a code. Whoever has entered it once finds them open, and each note tells the story once.</summary>
[Needs("MemoTipList")]
public sealed class MemoTipsManager : PlainLittleGame
{
    public required PasswordInputView PwdInputView;
    public required TipDetailView TipDetailView;

    /// <summary>A note is opened.</summary>
    public AudioSource? NumberChoiceAudio;

    public const string BoardTemplate = "LittleGames/UI/MemoTip/Choice";

    // Until it is active, its owner does not let her near.
    private const int GateEvent = 221414;

    private MemoTipStruct? _CurrentArchiveCache;

    public bool IsLoseControl => !TakesInput;

    /// <summary>What is typed meanwhile waits.</summary>
    [NotData]
    public bool IsJudging
    {
        set => SetLock(value);
    }

    private static MemoTipsData ArchiveData => PlayerSys.Instance.Archive!.MemoTipsData ??= new();

    /// <summary>
    /// The record may be missing here, because a puzzle without an opening line reaches the keypad
    /// without one.
    /// </summary>
    public void OnPasswordCorrect()
    {
        (_CurrentArchiveCache ??= AddRecord()).IsPasswordCorrect = true;
        LoadTipListView();
    }

    public void ReadTipDetail(MemoTipConfig note, int index)
    {
        if (IsLoseControl)
            return;
        NumberChoiceAudio?.Play();
        // The index is the note's place on the board, and a place not yet in the record counts as
        // new just once. A record exists by now, since both ways to the board need one.
        var isNew = !_CurrentArchiveCache!.CheckedList.Contains(index);
        if (isNew)
            _CurrentArchiveCache.CheckedList.Add(index);
        TipDetailView.ShowDetail(note, isNew);
    }

    protected override void Open()
    {
        _CurrentArchiveCache = ArchiveData.TipsList.Find(record => record.Id == Config.ID);
        if (_CurrentArchiveCache is { IsPasswordCorrect: true })
        {
            LoadTipListView();
            return;
        }
        PwdInputView.Show(this);
        if (_CurrentArchiveCache is null && Config.DialogTextList is [> 0 and var notYet, ..])
            ShowLine(notYet, OnFirstLineRead);
    }

    private void LoadTipListView()
    {
        if (Resources.Load<Template>(BoardTemplate) is not { } board)
        {
            Debugger.LogError("没有查找到对应的备忘贴士小游戏预制体!");
            return;
        }
        Templates.Make(board, Object.Need("MemoTipList")).Need<TipsListView>().Show(this);
    }

    private void OnFirstLineRead()
    {
        // Only an active event leaves a record, so until then each opening repeats the line and
        // closes again.
        if (EventModel.Instance.GetEventState(GateEvent) == EventState.Activity)
            _CurrentArchiveCache = AddRecord();
        else
            LittleGameViewEx.ClosePuzzle();
    }

    private MemoTipStruct AddRecord()
    {
        var record = new MemoTipStruct { Id = Config.ID };
        ArchiveData.TipsList.Add(record);
        return record;
    }
}
