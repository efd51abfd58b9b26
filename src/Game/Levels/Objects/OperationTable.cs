namespace Duskwharf.LevelEdit;

/// <summary>A table that opens, works, and carries what stands on it up into another level, as its event says.</summary>
[NeedsStates("", "OperationTable_Open", "OperationTable_Working", "Open_End", "Work_End")]
public sealed class OperationTable : BackGroundObject
{
    /// <summary>Units a step: a physics step on the way up, and a sixtieth of a second on the way down.</summary>
    public float MoveSpeed;

    /// <summary>Between these heights in the world it rises and sinks, wherever it stood before.</summary>
    public float MinHeight, MaxHeight;

    /// <summary>Where she arrives when the table has passed the upper height.</summary>
    public Door.TargetPosition MyTargetPosition = new();

    public override LevelObjectModel MyDataModel => MyTableModel;

    public OperationTableInfoModel MyTableModel { get; } = new();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        switch (ObjectStateAsset.Map<ObjectState_OperationTable>(evtState))
        {
            case ObjectState_OperationTable.TurnOn:
                TurnOn();
                break;
            case ObjectState_OperationTable.Work:
                GameRoutines.RunUntilReset(Work(), this);
                break;
            case ObjectState_OperationTable.GoUp:
                GameRoutines.RunUntilReset(GoUp(), this);
                break;
            case ObjectState_OperationTable.GoDown:
                GameRoutines.RunUntilReset(GoDown(), this);
                break;
        }
    }

    public void TurnOn()
    {
        PlayState("OperationTable_Open");
        MyTableModel.IsOpen = true;
    }

    protected override void LoadDataFromEvent()
    {
        var state = LoadedState<ObjectState_OperationTable>();
        MyTableModel.IsOpen |= state == ObjectState_OperationTable.TurnOn;
        MyTableModel.IsWorkEnd |= state is ObjectState_OperationTable.Work or ObjectState_OperationTable.GoUp or ObjectState_OperationTable.GoDown;
        PlayState(MyTableModel.IsWorkEnd ? "Work_End" : MyTableModel.IsOpen ? "Open_End" : "");
    }

    private IEnumerator Work()
    {
        PlayState("OperationTable_Working");
        yield return AnimatorUtil.WaitForAnimPlayOver(MyAnimator);
        MyTableModel.IsWorkEnd = true;
    }

    private IEnumerator GoUp()
    {
        for (var y = MinHeight + MoveSpeed; StandAt(y) <= MaxHeight; y += MoveSpeed)
            yield return Wait.PhysicsStep;
        LevelRoot.TransformWithDoor = true;
        Global.Init!.ChangeScene(MyTargetPosition.LevelID, true, new(MyTargetPosition.WorldPosition, 0));
    }

    private IEnumerator GoDown()
    {
        for (var y = MaxHeight - MoveSpeed; StandAt(y) >= MinHeight; y -= MoveSpeed * Clock.Sixtieths)
            yield return null;
    }

    private float StandAt(float y)
    {
        Object.Position = Object.Position with { Y = y };
        return y;
    }

    public sealed class OperationTableInfoModel : LevelObjectModel
    {
        /// <summary>It has been opened, and it has done its work.</summary>
        public bool IsOpen, IsWorkEnd;
    }
}
