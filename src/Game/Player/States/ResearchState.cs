namespace Duskwharf;

/// <summary>She plays the animation of a Research row, without control, and then the row's event is pushed.</summary>
public sealed class ResearchState : State<Role>
{
    private const string Trip = "Trip";

    private readonly Slot _AnimationTask = new();
    private ResearchDefine _AnimationDefine = new();
    private ControlRequest? control;
    private Role _Owner = null!;

    public static ResearchState Instance => Shared<ResearchState>();

    public int ResearchId { get; set; }

    public override void OnEnter(Role owner)
    {
        (_Owner, control) = (owner, InputControl.TakeControl(owner.Root));
        RefreshResearch();
    }

    /// <summary>Starts over with the row of <see cref="ResearchId"/>. Without a row the state ends at once.</summary>
    public void RefreshResearch()
    {
        EndTrip();
        var row = _AnimationDefine = DataConfigContainer.Tables.GetResearchByID(ResearchId) ?? new() { AnimationName = "Idle" };
        var isBareheaded = _Owner.LastClothes is RoleClothes.DirtyWithoutHat or RoleClothes.CleansWithoutHat or RoleClothes.Severe;
        var variant = row.AnimationName is not ("Check_Stand" or "Check_Crouch") ? "" : isBareheaded ? "_WithOutHat" : "_WithHat";
        _Owner.PlayAnimation(Animator.Hash(row.AnimationName + variant));
        _AnimationTask.Routine = Routines.Run(WaitEnumerator(row), _Owner.Root);
        EventTreeManager.Instance.Await(_AnimationTask.Routine, story => story.EventList.Add(row.FinalEventID));
        if (row.AnimationName == Trip)
            CameraControl.Instance?.Trip();
    }

    public override void OnExit(Role owner)
    {
        EndTrip();
        owner.BodyMove(new(_AnimationDefine.XOffset, _AnimationDefine.Yoffset, 0));
        _AnimationDefine = new();
        control?.Release();
        _AnimationTask.Stop();
    }

    // The camera falls with her, and must also come up again when another row takes the place of her fall.
    private void EndTrip()
    {
        if (_AnimationDefine.AnimationName == Trip)
            CameraControl.Instance?.UnTrip();
    }

    private IEnumerator WaitEnumerator(ResearchDefine row)
    {
        yield return Wait.Seconds(row.Time);
        if (!row.UnCallBack)
            EventDispatcher.TriggerEvent(GameEvent.Player.ChangeClothes, _Owner.LastClothes);
        NewEventListener.PushIfAny(row.FinalEventID);
    }
}
