namespace Duskwharf.LevelEdit;

/// <summary>Moves between fixed heights, one step for each change of its event, up to one end and back to the other.</summary>
public sealed class StoragePot : BackGroundObject
{
    /// <summary>Its step, counted from 0.</summary>
    public int PotHeight = 1;

    public bool MoveDirectUp = true;

    /// <summary>Its local height at each step, from the lowest.</summary>
    public List<float> HeightList = [];

    /// <summary>How many physics steps a move takes.</summary>
    public float MoveTimes = 20;

    private readonly Slot MoveTask = new();

    public event Action? OnChangeAniOver;

    public bool IsMoving { get; private set; }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (ObjectStateAsset.Map<ObjectState_StoragePot>(evtState) != ObjectState_StoragePot.ChangeState)
            return;
        KeepHeight();
        if (!MoveTask.Running && HeightList.Count > 1)
            MoveTask.Routine = GameRoutines.RunUntilReset(ChangeState(), this);
    }

    protected override void LoadDataFromEvent()
    {
        var (way, height) = Math.DivRem(EventModel.Instance.GetEventState(StateChangeIDs[0]) - EventState.state0, Math.Max(HeightList.Count, 1));
        if (way is not (0 or 1) || height < 0)
            return;
        (PotHeight, MoveDirectUp) = (height, way == 0);
        Object.LocalPosition = Object.LocalPosition with { Y = HeightList[height] };
    }

    // Its event is told to move it, and remembers between two moves where it stands and which way it goes.
    private void KeepHeight()
    {
        if (StateChangeIDs is [var first, ..])
            EventModel.Instance.SetEventState(first, EventState.state0 + PotHeight + (MoveDirectUp ? 0 : HeightList.Count));
    }

    private IEnumerator ChangeState()
    {
        IsMoving = true;
        Object.Get<AudioSource>()?.Play();
        MoveDirectUp = PotHeight < 1 || (PotHeight < HeightList.Count - 1 && MoveDirectUp);
        var next = PotHeight + (MoveDirectUp ? 1 : -1);
        for (var left = MoveTimes; left > 0; left--)
        {
            var at = Object.LocalPosition;
            Object.LocalPosition = at with { Y = at.Y + (HeightList[next] - at.Y) / Math.Max(left, 1) };
            yield return Wait.PhysicsStep;
        }
        (PotHeight, IsMoving) = (next, false);
        KeepHeight();
        OnChangeAniOver?.Invoke();
    }
}
