namespace Duskwharf;

/// <summary>She plays the animation of a Research row, without control, and then the row's event is pushed.</summary>
public sealed class ResearchState : State<Role>
{
    private const string Trip = "Trip";

    private static readonly PerWorld<ResearchState> instance = new(() => new());

    private readonly Slot _AnimationTask = new();
    private ResearchDefine _AnimationDefine = new();
    private ControlRequest? control;
    private Role _Owner = null!;

    public static ResearchState Instance => instance.Value;

    public int ResearchId { get; set; }

    public override void OnEnter(Role owner)
    {
        (_Owner, control) = (owner, InputControl.TakeControl(owner.Root));
        RefreshResearch();
    }

    /// <summary>Starts over with the row of <see cref="ResearchId"/>. Without a row the state ends at once.</summary>
    public void RefreshResearch()
    {
        var row = _AnimationDefine = DataConfigContainer.Tables.GetResearchByID(ResearchId) ?? new() { AnimationName = "Idle" };
        var isBareheaded = _Owner.LastClothes is RoleClothes.DirtyWithoutHat or RoleClothes.CleansWithoutHat or RoleClothes.Severe;
        var variant = row.AnimationName is not ("Check_Stand" or "Check_Crouch") ? "" : isBareheaded ? "_WithOutHat" : "_WithHat";
        _Owner.PlayAnimation(Animator.Hash(row.AnimationName + variant));
        _AnimationTask.Routine = Routines.Run(WaitEnumerator(row), _Owner.Root);
        if (row.AnimationName == Trip)
            CameraControl.Instance?.Trip();
    }

    public override void OnExit(Role owner)
    {
        if (_AnimationDefine.AnimationName == Trip)
            CameraControl.Instance?.UnTrip();
        owner.BodyMove(new(_AnimationDefine.XOffset, _AnimationDefine.Yoffset, 0));
        control?.Release();
        _AnimationTask.Stop();
    }

    private IEnumerator WaitEnumerator(ResearchDefine row)
    {
        yield return Wait.Seconds(row.Time);
        if (!row.UnCallBack)
            EventDispatcher.TriggerEvent(GameEvent.Player.ChangeClothes, _Owner.LastClothes);
        NewEventListener.PushIfAny(row.FinalEventID);
    }
}

/// <summary>It has no prompts to play yet, and hands her back in the next frame.</summary>
public sealed class QTEState : State<Role>
{
    private static readonly PerWorld<QTEState> instance = new(() => new());

    public static QTEState Instance => instance.Value;

    public int QTEId { get; set; }

    public override void OnUpdate(Role owner)
    {
        Unbuilt.Skip("QTE", QTEId);
        owner.ChangeClothes(owner.LastClothes);
    }
}
