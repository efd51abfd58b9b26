/*
 * Fills the share view for one of two openings, both arriving through Messenger: a picture picked
 * in the album, or the end of a chapter. Both go through Open, which sets the picture, the buttons
 * and the input control; Close undoes the last. A chapter's end first saves progress and remembers
 * the chapter to load, which the next button then reads. Sharing goes to PlatformHelper, and the
 * text about the outcome comes back separately as a PictureSaved message.
 */
using Duskwharf.GameBase;

namespace Duskwharf;

/// <summary>
/// Shows a picture of the album and shares it. The album opens it, and the end of a chapter, whose picture it then shows
/// before it goes on to the next.
/// </summary>
public sealed class SharePanel : Component
{
    /// <summary>
    /// The stored number only rises here: OpenFromChapterEnd writes it when the finished chapter
    /// opens more groups than are stored.
    /// </summary>
    private const string OpenGroupsKey = "NowAlbumGroupNum";
    private const int SavedText = 11002125, NotSavedText = 11002126;

    public required Image AlbumImage;
    public required Button ShareButton, NextButton, BackButton, ExitChannelChooseButton;
    public required Button ShareWeChat, ShareMoments, ShareQQ, ShareQQZone;

    /// <summary>All that is seen of the panel.</summary>
    public required SceneObject ViewContent;

    public required SceneObject ChannelChoose;

    /// <summary>Says where the picture has been put.</summary>
    public required Text Outcome;

    // By the chapter that comes next. The number is that of the album's groups that are open from then on.
    private static readonly Dictionary<int, (int Picture, int Groups)> chapterEnds = new()
    {
        [2104] = (10013, 1),
        [3101] = (10023, 2),
        [4000] = (10033, 3),
        [5001] = (10043, 4),
    };

    /// <summary>
    /// Held from Open until Close, and null while the panel is closed.
    /// </summary>
    private ControlRequest? control;
    /// <summary>
    /// Belongs to the latest chapter end. It is dropped when another chapter end replaces it or
    /// when the player goes on.
    /// </summary>
    private Debt? next;
    private int mNextChapter, nowSharePic;
    private Action? stopListening;

    public void OpenFromAlbum(int id) => Open(id, isChapterEnd: false);

    public void OpenFromChapterEnd(int nextChapterID)
    {
        Debugger.Log($"########NextChapterID!{nextChapterID}");
        // The field is about to be overwritten, so an earlier debt must be dropped while it can
        // still be reached.
        next?.Drop();
        next = EventTreeManager.Instance.Owe([], story => story.NextChapterID = nextChapterID);
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
        // A chapter that is not in the table gets picture 10013 and 0 groups, so it opens nothing
        // new.
        var (picture, groups) = chapterEnds.GetValueOrDefault(nextChapterID, (10013, 0));
        // Playing an early chapter again must not close groups. With 3 stored, going on to 2104
        // brings 1 and changes nothing; with 1 stored, 3101 brings 2, and 2 is written.
        if (Stored.GetInt(OpenGroupsKey) < groups)
            Stored.SetInt(OpenGroupsKey, groups);
        mNextChapter = nextChapterID;
        Open(picture, isChapterEnd: true);
    }

    /// <summary>
    /// The three actions are added into one delegate, so the single call in OnTeardown ends all
    /// three subscriptions.
    /// </summary>
    protected override void OnCreate() => stopListening =
        Messenger.Lend(Messenger.OpenSharePanel, OpenFromAlbum)
        + Messenger.Lend(Messenger.NextChapter, OpenFromChapterEnd)
        + Messenger.Lend(Messenger.PictureSaved, OnPictureSaved);

    protected override void OnStartup()
    {
        ShareButton.Clicked.Add(OnShareButtonClick);
        NextButton.Clicked.Add(OnnNextButtonClick);
        BackButton.Clicked.Add(OnBackButtonClick);
        ExitChannelChooseButton.Clicked.Add(OnExitChannelChooseButtonClick);
        ShareWeChat.Clicked.Add(OnShareWeChatButtonClick);
        ShareMoments.Clicked.Add(OnShareMomentsButtonClick);
        ShareQQ.Clicked.Add(OnShareQQButtonClick);
        ShareQQZone.Clicked.Add(OnShareQQZoneButtonClick);
    }

    protected override void OnTeardown() => stopListening?.Invoke();

    private void Open(int picture, bool isChapterEnd)
    {
        (nowSharePic, Outcome.Content) = (picture, "");
        (NextButton.Object.Active, BackButton.Object.Active, ChannelChoose.Active) = (isChapterEnd, !isChapterEnd, false);
        // Picture 10023 is loaded from "Album/10023album", so the numbers in the table must match
        // the names of the resources.
        AlbumImage.Sprite = Resources.Load<Sprite>($"Album/{picture}album");
        ViewContent.Active = true;
        // A second opening while the panel is still shown keeps the control already held, so that
        // one Release in Close is enough.
        control ??= InputControl.TakeControl(this);
    }

    private void Close()
    {
        ViewContent.Active = false;
        control?.Release();
        control = null;
    }

    private void OnShareButtonClick()
    {
        Debugger.Log("Share!");
        ChannelChoose.Active = true;
    }

    private void OnExitChannelChooseButtonClick() => ChannelChoose.Active = false;

    private void OnShareWeChatButtonClick() => Share(ShareChannel.WeChat, "分享到微信会话!");

    private void OnShareMomentsButtonClick() => Share(ShareChannel.Moments, "分享朋友圈!");

    private void OnShareQQButtonClick() => Share(ShareChannel.QQ, "QQ!");

    private void OnShareQQZoneButtonClick() => Share(ShareChannel.QQZone, "QQ空间!");

    private void Share(ShareChannel channel, string note)
    {
        Debugger.Log(nowSharePic + note);
        PlatformHelper.instance.ShareImage(nowSharePic, channel);
    }

    /// <summary>
    /// An empty path means that nothing was saved and picks the other text. Replace leaves other
    /// braces in the text alone, which string.Format would not.
    /// </summary>
    private void OnPictureSaved(string path) =>
        Outcome.Content = LocalizationManager.Instance.GetCurLocal(path == "" ? NotSavedText : SavedText).Replace("{0}", path);

    /// <summary>
    /// Only a chapter's end shows this button, so mNextChapter has been set by then. The view and
    /// the input control are given up before the chapter is loaded.
    /// </summary>
    private void OnnNextButtonClick()
    {
        Close();
        Debugger.Log("Next!");
        next?.Drop();
        ChapterManager.Instance.LoadChapter(mNextChapter);
    }

    private void OnBackButtonClick()
    {
        Close();
        Debugger.Log("Back!");
    }
}
