namespace Duskwharf.UI.Mission;

/// <summary>The HUD's list of what is still to do, main missions above side missions. The HUD keeps it up to date.</summary>
[NeedsStates("", "Open", "InfonOk", "InfonB", In = "templates/hud/mission_line.xml")]
public sealed class MissionView : Component
{
    public required Template MainMissionGroupItemTemplate, SideMissionGroupItemTemplate;

    /// <summary>The whole panel, and the window in it behind which the content scrolls.</summary>
    public required Rect ViewTransform, GroupItemTransform;

    public required Rect ContentTransform;

    /// <summary>Each is hidden while it is empty.</summary>
    public required Rect MainMissionTransform, SideMissionTransform;

    public required MissionSlideButton UpSlideButton, DownSlideButton;

    /// <summary>Without one, missions are dropped without a question.</summary>
    public SideMissionClearDialog? MissionClearDialog;

    /// <summary>How far it scrolls in a frame.</summary>
    public float SlideDistanceSinggleTime = 12;

    private const int StepsPerNotch = 6;

    private readonly List<MissionGroupItemView> items = [];

    private static MissionModel Model => MissionModel.Instance;

    private static int KeyStep =>
        InputBase.GetKey(ActionType.Key_Mission_Up, ActionType.Joypad_Mission_Vertical) ? -1
        : InputBase.GetKey(ActionType.Key_Mission_Down, ActionType.Joypad_Mission_Vertical, false) ? 1 : 0;

    /// <summary>She is asked whether missions may be dropped.</summary>
    public bool IsAsking => MissionClearDialog is { Object.Active: true };

    /// <summary>With nothing to do it stays hidden.</summary>
    public void Open()
    {
        // A cleaner closes missions without a notice.
        items.FindAll(item => Model.IsOver(item.DataDefine.ID) && item.DataDefine.MaxProgress is not []).ForEach(Drop);
        if (items is [])
            return;
        ViewTransform.Object.Active = true;
        Layout.Now(ContentTransform);
        UpSlideButton.Object.Active = DownSlideButton.Object.Active = ContentTransform.Height > GroupItemTransform.Height;
        ContentTransform.SlideIn(GroupItemTransform, 0);
    }

    public void Close() => ViewTransform.Object.Active = false;

    public void ClearMission()
    {
        while (items is [.., var last])
            Drop(last);
    }

    /// <param name="isRestoreData">It comes from the save: what is met already is not ticked off before her eyes.</param>
    public MissionGroupItemView AddMisGroupItem(MissionDefine row, bool isRestoreData)
    {
        var (template, area) = row.Level == MissionLevel.Side_Mission
            ? (SideMissionGroupItemTemplate, SideMissionTransform)
            : (MainMissionGroupItemTemplate, MainMissionTransform);
        area.Object.Active = true;
        var item = Templates.Make(template, area.Object).Need<MissionGroupItemView>();
        item.SetDataDefine(row, isRestoreData);
        items.Add(item);
        return item;
    }

    public void OnMissionGroupUpdate(int misId, UserOperView.MissionState state)
    {
        var listed = items.Find(item => item.DataDefine.ID == misId);
        if (state == UserOperView.MissionState.COMPLETE && listed is not null)
        {
            RemoveGroupItem(listed.DataDefine, listed);
        }
        else if (state == UserOperView.MissionState.ADD && listed is null && Model.GetNormalMission(misId) is { } row)
        {
            AddMisGroupItem(row, isRestoreData: false);
        }
    }

    /// <summary>With it go the items that were of use for this mission only.</summary>
    public void RemoveGroupItem(MissionDefine row, MissionGroupItemView item)
    {
        MissionManager.TakeRelatedItems(row);
        Drop(item);
    }

    public void UpdateMissionNode()
    {
        foreach (var item in items)
            item.UpdateNodes();
    }

    /// <summary>From now on, missions can also be dropped by an event on the bus.</summary>
    public void RegisteEventListener() =>
        EventDispatcher.RegEventListener<List<int>, List<int>>(GameEvent.GameSystem.ClearSideMissionWhenChangeLevel, TryClearSideMission);

    public void UnregisteEventListener() =>
        EventDispatcher.UnRegEventListener<List<int>, List<int>>(GameEvent.GameSystem.ClearSideMissionWhenChangeLevel, TryClearSideMission);

    /// <summary>Asks first, unless there is nothing left to lose.</summary>
    public void TryClearSideMission(List<int> missionList, List<int> triggerEventList)
    {
        var open = missionList.FindAll(id => Model.HasMission(id) && !Model.IsComplate(id));
        if (open is [] || MissionClearDialog is null)
        {
            ClearTargetMissions(open, triggerEventList);
            return;
        }
        MissionClearDialog.SetConfirmOptionAction(() => ClearTargetMissions(open, triggerEventList));
        MissionClearDialog.Show(open);
    }

    /// <summary>The game that the question belongs to is left.</summary>
    public void StopAsking()
    {
        if (IsAsking)
            MissionClearDialog!.Close();
    }

    /// <summary>Without a tip, and without the missions' own events.</summary>
    public void ClearTargetMissions(List<int> missionList, List<int> triggerEventList)
    {
        foreach (var id in missionList)
        {
            Model.SetMisProgressComplate(id);
            OnMissionGroupUpdate(id, UserOperView.MissionState.COMPLETE);
        }
        triggerEventList.ForEach(NewEventListener.PushIfAny);
    }

    protected override void OnFrame()
    {
        if (!UpSlideButton.Object.ActiveInScene)
            return;
        var way = Mouse.Wheel != 0 ? -Mouse.Wheel * StepsPerNotch : (UpSlideButton.IsClicking ? -1 : DownSlideButton.IsClicking ? 1 : KeyStep) * Clock.RealSixtieths;
        ContentTransform.SlideIn(GroupItemTransform, way * SlideDistanceSinggleTime);
        ContentTransform.PullIn(GroupItemTransform);
        UpSlideButton.ShowSliding(way < 0);
        DownSlideButton.ShowSliding(way > 0);
    }

    private void Drop(MissionGroupItemView item)
    {
        var area = item.Object.Parent!;
        items.Remove(item);
        item.Object.DestroyNow();
        area.Active = area.ChildCount > 0;
    }
}
