namespace Duskwharf.LevelEdit;

/// <summary>A broken thing. The player waits while it is mended, by her companion if she has one.</summary>
public sealed class RepairObject : BackGroundObject
{
    public required SceneObject RepairPoint;
    public string RepairAniName = "";

    /// <summary>Pushed when it is done.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    // As many repairs as she is waiting for.
    private int underWay;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (ObjectStateAsset.Map<ObjectState_RepairObject>(evtState) == ObjectState_RepairObject.Repair)
            GameRoutines.RunUntilReset(Repair(EventTreeManager.Instance.Owe(EventIDList, payer: this)), this);
    }

    // A reset has given control back already.
    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () => underWay = 0);

    protected override void LoadDataFromEvent() { }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        while (underWay > 0)
            Finish();
    }

    private IEnumerator Repair(Debt next)
    {
        underWay++;
        EventDispatcher.TriggerEvent(GameEvent.Player.RobotRepair, RepairPoint.Position.XY);
        PlayState(RepairAniName);
        yield return AnimatorUtil.WaitForAnimPlayOver(MyAnimator);
        Finish();
        next.Pay();
    }

    private void Finish()
    {
        underWay--;
        EventDispatcher.TriggerEvent(GameEvent.Player.FinishRepair);
    }
}
