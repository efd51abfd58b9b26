namespace Duskwharf.LevelEdit;

public sealed class ElevatorInfo
{
    /// <summary>What is on the panel: the floors below "StageParent", and a way out.</summary>
    public Template? ElevatorRootTemplate;

    /// <summary>The event that has called the lift, which says where it stands.</summary>
    [NotData]
    public int AcceptEventID { get; set; }
}

/// <summary>A lift that asks where to. It has an event for each floor, and any change of one opens the panel on that floor.</summary>
public sealed class ElevatorWithKey : BackGroundObject
{
    public ElevatorInfo MyElevatorInfo = new();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        MyElevatorInfo.AcceptEventID = evtId;
        ShowElevatorUI();
    }

    public void ShowElevatorUI() => UIManager.Instance!.OpenUI(UIType.UI_LOCKELEVATOR, MyElevatorInfo, isSaveCurUI: true);

    protected override void LoadDataFromEvent() { }
}
