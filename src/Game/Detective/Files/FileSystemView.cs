using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>The folder of files in play: a column of categories, the files of one of them, and a page. Game time stands while it is open.</summary>
[NeedsStates("View", "Close")]
public sealed class FileSystemView : SceneSingleton<FileSystemView>
{
    /// <summary>Its object is all that is seen.</summary>
    public required Animator ViewAnimator;

    public required FileCategoryItemListView CategoryItemListView;
    public required NpcFileView NpcInfoView;
    public required ImageTextFileView FileInfoView;
    public required InquirySystemTip SystemTips;
    public required Text TextFileAcquiredNum, TextFileTotalNum;
    public required CustomUIButton CloseBtn;
    public AudioSource? AudioFocusSwitch;

    private const float CloseSeconds = 0.25f;

    private readonly Slot closing = new();

    /// <summary>A page is open, or the folder closes.</summary>
    public bool IsLoseControl => closing.Running || !InputControl.HasKeys(ViewAnimator.Object);

    /// <summary>Beside a page that is open, its tabs and files can still be pressed.</summary>
    public bool TakesPointer => !IsLoseControl || !NpcInfoView.IsViewClosed || !FileInfoView.IsViewClosed;

    public bool IsHaveNewFiles => CategoryItemListView.IsHaveNewFiles;

    /// <summary>The column has the focus, and not the files.</summary>
    [NotData]
    public bool IsOnSelectCategory
    {
        get;
        set
        {
            if (field == value)
                return;
            CategoryItemListView.IsOnFocus = field = value;
            AudioFocusSwitch?.Play();
            CurOpenedItemListView?.IsOnFocus = !value;
        }
    }

    [NotData]
    public FileItemListView? CurOpenedItemListView
    {
        get;
        set
        {
            if (field != value)
                field?.Close();
            (field = value)?.Open();
        }
    }

    public void Open()
    {
        if (ViewAnimator.Object.Active)
            return;
        InputControl.TakeKeys<GamePlaySystemInput>(ViewAnimator);
        ViewAnimator.Object.Active = IsOnSelectCategory = true;
        InputControl.StopTime(ViewAnimator);
        VituralInputManager.Instance?.IsViewHide = true;
        CurOpenedItemListView?.Open();
    }

    public void Close()
    {
        if (!IsLoseControl && ViewAnimator.Object.Active)
            closing.Routine = Routines.Run(Closing(), this);
    }

    public void OpenFile(int fileID)
    {
        CloseBtn.Object.Active = false;
        PageOf(fileID).Open(fileID);
    }

    /// <summary>Shows it beside the files, where she can leaf on.</summary>
    public void Lay(int fileID) => PageOf(fileID).Lay(fileID);

    public void ClosePage()
    {
        NpcInfoView.Close();
        FileInfoView.Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseBtn.OnclickAction = Close;
    }

    // The column must have been there once, so that it knows its files.
    protected override void OnStartup() => ViewAnimator.Object.Active = false;

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        closing.Stop();
        if (ViewAnimator.Object.Active)
            PutAway();
    });

    private FilePage PageOf(int fileID)
    {
        var isDocument = HistoryModel.GetNpcInfoNormalDefine(fileID) is { IsItem: true };
        (isDocument ? (FilePage)NpcInfoView : FileInfoView).Object.Active = false;
        return isDocument ? FileInfoView : NpcInfoView;
    }

    private IEnumerator Closing()
    {
        ViewAnimator.Play("Close");
        yield return Wait.RealSeconds(CloseSeconds);
        PutAway();
    }

    private void PutAway()
    {
        SystemTips.Object.Active = NpcInfoView.Object.Active = FileInfoView.Object.Active = ViewAnimator.Object.Active = false;
        CloseBtn.Object.Active = true;
        VituralInputManager.Instance?.IsViewHide = false;
    }
}
