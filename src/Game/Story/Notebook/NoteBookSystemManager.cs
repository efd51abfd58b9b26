using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>
/// Keeps every line that the player has been shown, by conversation, in the working game state. The page is written out
/// from that when it opens. Game time stands while it is open.
/// </summary>
public sealed class NoteBookSystemManager : SceneSingleton<NoteBookSystemManager>
{
    public required SceneObject NoteBookView;

    /// <summary>Shown before the first word.</summary>
    public required SceneObject EmptyPage;

    /// <summary>Hangs from the top of the viewport, which is its parent.</summary>
    public required Rect ContentView;

    public required Template LineTemplate, SeparatorTemplate;
    public required CustomUIButton CloseButton;
    public required MissionSlideButton UpSlideButton, DownSlideButton;

    /// <summary>How far it scrolls in a frame.</summary>
    public float SlideDistanceSinggleTime = 14;

    /// <summary>How many conversations are kept; with 0, all.</summary>
    public int MaxGroupNum;

    private const int StepsPerNotch = 6;

    /// <summary>The group that new lines go to.</summary>
    [NotData]
    public int CurGroupID { get; set; }

    private static List<GroupOfDilalogNotebookArchive> Groups => PlayerSys.Instance.Archive?.DilalogNotebookList ?? [];

    private Rect Viewport => ContentView.Object.Parent!.Rect;

    public void BeginGroup() => CurGroupID = (Groups.LastOrDefault()?.GroupID ?? 0) + 1;

    /// <summary>A line that is there already is not added, but the new ones after it join its group.</summary>
    public void AddItem(int dialogID)
    {
        if (IsDialogAlreadySaved(dialogID))
        {
            CurGroupID = GetDialogBelongGroupID(dialogID);
            return;
        }
        var groups = Groups;
        if (groups.Find(known => known.GroupID == CurGroupID) is not { } group)
        {
            groups.Add(group = new() { GroupID = CurGroupID });
            if (MaxGroupNum != 0 && CurGroupID - groups[0].GroupID + 1 > MaxGroupNum)
                groups.RemoveAt(0);
        }
        group.DialogList.Add(dialogID);
    }

    public bool IsDialogAlreadySaved(int dialogID) => GetDialogBelongGroupID(dialogID) != -1;

    /// <summary>-1 when no group has it.</summary>
    public int GetDialogBelongGroupID(int dialogID) => Groups.Find(group => group.DialogList.Contains(dialogID))?.GroupID ?? -1;

    /// <summary>-1 when there is no such group.</summary>
    public int GetDialogBelongGroupIndex(int groupID) => Groups.FindIndex(group => group.GroupID == groupID);

    /// <summary>None while the page is closed. A line stands in one group only.</summary>
    public NoteBookItemView? GetItemViewByID(int groupID, int dialogID) =>
        GetDialogBelongGroupID(dialogID) == groupID ? ContentView.Object.AllBelow<NoteBookItemView>().Find(line => line.ID == dialogID) : null;

    public void Open()
    {
        if (NoteBookView.Active)
            return;
        NoteBookView.Active = true;
        InputControl.StopTime(NoteBookView);
        InputControl.TakeKeys<GamePlaySystemInput>(NoteBookView);
        WriteOut();
    }

    public void Close()
    {
        if (!NoteBookView.Active)
            return;
        NoteBookView.Active = false;
        Utility.ClearChild(ContentView.Object);
    }

    public void Reset() => LoadDataFromArchive();

    public void SlideUp() => Slide(-1);

    public void SlideDown() => Slide(1);

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseButton.OnclickAction = Close;
        LoadDataFromArchive();
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, Close);

    protected override void OnLateFrame()
    {
        if (!NoteBookView.Active)
            return;
        if (UpSlideButton.IsClicking || (!DownSlideButton.IsClicking && InputControl.GetUpAxisInGamePlaySystem()))
            Slide(-Clock.RealSixtieths);
        else if (DownSlideButton.IsClicking || InputControl.GetDownAxisInGamePlaySystem())
            Slide(Clock.RealSixtieths);
        else if (Mouse.Wheel != 0)
            Slide(-Mouse.Wheel * StepsPerNotch);
        else
            ContentView.PullIn(Viewport);
    }

    private void Slide(float steps) => ContentView.SlideIn(Viewport, steps * SlideDistanceSinggleTime);

    // A save may be older than the tables.
    private static void LoadDataFromArchive() => Groups.RemoveAll(group => group.DialogList.RemoveAll(HasLostItsRow) > 0 && group.DialogList is []);

    private static bool HasLostItsRow(int id)
    {
        var isLost = DialogModel.GetNormalDialogDefine(id) is null;
        if (isLost)
            Debugger.LogError($"NoteBookSystemManager:ID为[{id}]的对话已经从配置表删除!");
        return isLost;
    }

    private void WriteOut()
    {
        foreach (var group in Groups)
        {
            if (group != Groups[0])
                Templates.Make(SeparatorTemplate, ContentView.Object);
            foreach (var id in group.DialogList)
                Templates.Make(LineTemplate, ContentView.Object).Need<NoteBookItemView>().ID = id;
        }
        EmptyPage.Active = Groups is [];
        Layout.Now(ContentView);
        ContentView.SlideIn(Viewport, ContentView.Height);
        UpSlideButton.Object.Active = DownSlideButton.Object.Active = ContentView.Height > Viewport.Height;
    }
}
