using Duskwharf.Brask.NetWork;

namespace Duskwharf;

/// <summary>The back end's notices: a column of titles, and a page for the one that is chosen.</summary>
[Needs(In = "templates/NoticeButton.xml")]
public sealed class NoticePanel : Component
{
    /// <summary>More than anybody reads. What a server sends must not fill the memory.</summary>
    private const int MostNotices = 30, LongestTitle = 60, LongestNotice = 4000;

    /// <summary>Holds the titles.</summary>
    public required SceneObject m_NoticeContent;

    public required Button m_CloseNoticePanel;
    public required Text m_NoticeTitle, m_Notice;

    private readonly List<NoticeButton> m_NoticeButtons = [];
    private List<NoticeInfo> m_NoticeInfos = [];

    /// <summary>Sorts them and opens the first. With none, an earlier list stays beside a page that says so.</summary>
    public void UpdateNotice(List<NoticeInfo?>? notices)
    {
        if (notices?.OfType<NoticeInfo>().ToList() is not [_, ..] infos)
        {
            Debugger.LogError("没有收到消息！");
            Show("公告", "当前没有获取到公告");
            return;
        }
        m_NoticeInfos = [.. infos.OrderBy(info => info.agentId).Take(MostNotices)];
        m_NoticeButtons.ForEach(button => button.Object.Destroy());
        m_NoticeButtons.Clear();
        foreach (var info in m_NoticeInfos)
            AddButton(info);
        Choose(m_NoticeButtons[0], m_NoticeInfos[0]);
        m_NoticeButtons[0].NewPoint.Active = false;
    }

    public void CloseNoticePanel() => Object.Active = false;

    protected override void OnCreate() => m_CloseNoticePanel.Clicked.Add(CloseNoticePanel);

    private static string Shorten(string? text, int most) => text is null ? "" : text.Length <= most ? text : text[..most] + "…";

    private void AddButton(NoticeInfo info)
    {
        if (Utility.MakeView("NoticeButton", m_NoticeContent) is not { } made)
            return;
        var button = made.Need<NoticeButton>();
        made.GetBelow<Text>()!.Content = Shorten(info.title, LongestTitle);
        made.Need<Button>().Clicked.Add(() => Choose(button, info));
        m_NoticeButtons.Add(button);
    }

    private void Choose(NoticeButton chosen, NoticeInfo info)
    {
        m_NoticeButtons.ForEach(button => button.IsSelected = button == chosen);
        Show(Shorten(info.title, LongestTitle), Shorten(info.notice, LongestNotice));
    }

    private void Show(string title, string notice) => (m_NoticeTitle.Content, m_Notice.Content) = (title, notice);
}

/// <summary>A title in the list of notices.</summary>
public sealed class NoticeButton : Component
{
    public required Image TargetGraphic;

    /// <summary>Marks a notice that has not been opened yet.</summary>
    public required SceneObject NewPoint;

    public required SceneObject ChooseTag;
    public required Sprite UnselectSprite, PressedSprite;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            ChooseTag.Active = field = value;
            TargetGraphic.Sprite = value ? PressedSprite : UnselectSprite;
        }
    }

    protected override void OnCreate() => Object.Need<Button>().Clicked.Add(() => NewPoint.Active = false);
}
