/*
 * Shows the mission groups from MissionModel a page at a time and marks the chosen one. Opening
 * hands out HandleInput through an event, fetches the groups afresh and goes to the first; the
 * arrows and the keys then end in Choose, which redraws the items, both arrows and the details.
 * Choose reads the list and the index together, so it must run again whenever the list is
 * replaced.
 */
namespace Duskwharf.OlderViews;

/// <summary>The first list of missions: its groups, five to a page. It opens and closes on the bus.</summary>
[Needs("Scroll View/ViewPort/Content", "Arrow/TopArrow", "Arrow/BottomArrow", "MissionGroupInfo")]
public sealed class MissionView : GameComponent
{
    private const int PageLength = 5;

    private List<MissionItem> _MissionItems = [];
    private List<MissionGourpDefine> _MisGroupDef = [];
    private int _CurIndex;

    /// <summary>
    /// The open event arrives while the object is inactive, so without this the view could not show
    /// itself.
    /// </summary>
    protected override bool ListensWhileInactive => true;

    protected override void OnListen()
    {
        Listen(GameEvent.MissionSystem.OnMissionViewOpen, Open);
        Listen(GameEvent.MissionSystem.OnMissionViewClose, () => Object.Active = false);
    }

    protected override void OnCreate()
    {
        _MissionItems = [.. Object.Need("Scroll View/ViewPort/Content").Children.Select(static child => child.Need<MissionItem>())];
        Object.Need<Button>("Arrow/TopArrow").Clicked.Add(() => Choose(_CurIndex - PageLength));
        Object.Need<Button>("Arrow/BottomArrow").Clicked.Add(() => Choose(_CurIndex + PageLength));
    }

    // Not before it listens.
    protected override void OnStartup() => Object.Active = false;

    private void Open()
    {
        EventDispatcher.TriggerEvent<Func<bool>>(GameEvent.MissionSystem.OnMissionSetViewInputHandleCall, HandleInput);
        _MisGroupDef = MissionModel.Instance.GetAllPullMission();
        Object.Active = true;
        Choose(0);
    }

    /// <summary>False when she wants to leave.</summary>
    private bool HandleInput()
    {
        if (InputControl.GetBKeyUpInUI())
            return false;
        var step = InputControl.ReadStepInUI().Y;
        // Only the sign counts, so a strong push still moves by one group; a positive Y leads
        // towards the start of the list.
        if (step != 0)
            Choose(_CurIndex - Math.Sign(step));
        return true;
    }

    private void Choose(int index)
    {
        // The inner Max keeps the upper bound at 0 for an empty list, since Clamp throws when its
        // maximum lies below its minimum. A page step too far stops at the last group: with 7
        // groups, 4 + 5 becomes 6.
        _CurIndex = Math.Clamp(index, 0, Math.Max(0, _MisGroupDef.Count - 1));
        // Rounds down to the start of the page: index 7 gives 7 - 2 = 5, so the first item shows
        // group 5.
        var first = _CurIndex - _CurIndex % PageLength;
        foreach (var (place, item) in _MissionItems.Index())
        {
            if (_MisGroupDef.ElementAtOrDefault(first + place) is { } group)
                item.SetInfo(LocalizationManager.Instance.GetCurLocal(group.Name), MissionModel.Instance.IsComplateGroup(group.ID), isNew: false, first + place == _CurIndex);
            else
                item.Object.Active = false;
        }
        Object.Need("Arrow/TopArrow").Active = first > 0;
        Object.Need("Arrow/BottomArrow").Active = first + PageLength < _MisGroupDef.Count;
        // An empty list has no group to index, so the details are then left as they are.
        if (_MisGroupDef is not [])
            Object.Need<MissionGroupInfoView>("MissionGroupInfo").SetPageCode(0, _MisGroupDef[_CurIndex].MissionList.Count);
    }
}
