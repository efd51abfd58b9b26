/*
 * Uses the state of its event as an index into MyModelList, and the model found there decides the
 * tip, the walk, the action and the rest. Area contacts offer that model's tip. SendOperationType
 * then walks her first if the model needs it, and OnTriggerPush pushes events, asks for an item or
 * opens a menu. While HideTriggerTask runs the tip stays withdrawn, and its last step offers it
 * again if she is still inside.
 */
namespace Duskwharf.LevelEdit;

/// <summary>One object that is a different trigger in each state of its event. In the first it is none.</summary>
public sealed class MultiStateTrigger : Scenery<ObjectState_MultiStateTrigger>, IOperationListener
{
    public List<TriggerModel> MyModelList = [];
    public SceneObject? OutlineObject;

    private readonly Slot HideTriggerTask = new(), MoveTask = new();
    private readonly ItemRequest request = new();
    private int index;
    private bool isPlayerInside;

    public enum MultiStateTriggerType
    {
        PushEvent,
        ItemUse,
        Option,
    }

    /// <summary>
    /// An index with no entry, as 0 in an empty list, gives a blank model, so callers need no null
    /// check and its null tip is simply not offered.
    /// </summary>
    public TriggerModel MyModel => MyModelList.ElementAtOrDefault(index) ?? new();

    public IReadOnlyList<int> Events =>
        MyModel.TriggerType == MultiStateTriggerType.Option ? MyModel.OptionInfoList.ConvertAll(static option => option.EventID) : MyModel.EventList;

    /// <summary>
    /// Models may have different tips, so one that belongs to another state is refused.
    /// </summary>
    public bool CanBeUsed(OperationTip tip) => index > 0 && tip == MyModel.MyOperationTip;

    public bool LeadsHer => MyModel.NeedMove;

    public void SendOperationType(OperationType type)
    {
        if (index == 0)
            Debugger.LogError("Trigger在InActive下被触发");
        else if (MyModel.NeedMove)
            this.WalkHerTo(MoveTask, MyModel.MoveTargetPos, MyModel.EndDirection == MoveDirection.Right, OnTriggerPush);
        else
            OnTriggerPush();
    }

    public void ShowOperationTips(bool show) => MyModel.MyOperationTip?.Offer(show);

    protected override void ChangeTo(ObjectState_MultiStateTrigger state)
    {
        // With three models the states 0 to 2 are taken; 3 or a negative one leaves index as it
        // was.
        if (state < 0 || (int)state >= MyModelList.Count)
            return;
        // Has to precede the change of index: ShowOperationTips reads MyModel, and afterwards
        // would withdraw the new tip and leave the old one on offer.
        ShowOperationTips(false);
        index = (int)state;
        Outline.Follow(MyModel.ShowOutline ? OutlineObject : null, MyModel.MyOperationTip);
        // A rest under way is left to finish, since its last step reads the new index. Otherwise a
        // wait of null brings the new tip after a frame, if she is inside.
        if (!HideTriggerTask.Running)
            HideFor(null);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        // Noted even during a rest, because the end of the rest relies on it.
        isPlayerInside |= contact.IsPlayer;
        if (contact.IsPlayer && !HideTriggerTask.Running)
            ShowOperationTips(index > 0);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.IsPlayer)
            ShowOperationTips(isPlayerInside = false);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        HideTriggerTask.Stop();
        MoveTask.Stop();
        request.Withdraw();
        isPlayerInside = false;
    }

    private void OnTriggerPush()
    {
        var model = MyModel;
        if (model.TriggerType == MultiStateTriggerType.ItemUse)
        {
            // The rest begins only when an item has been used, not when the panel is asked for.
            request.Ask(model.ItemList, model.EventList, HideTip);
            return;
        }
        HideTip();
        if (model.TriggerType == MultiStateTriggerType.PushEvent)
        {
            NewEventListener.PushAll(model.EventList);
            return;
        }
        OptionGroup.OpenAt(Object, model.OptionInfoList);

        // One that takes no rest comes back only when she does.
        ShowOperationTips(false);
    }

    private void HideTip()
    {
        // With NoHide the tip is left as it is. Time waits HideTime seconds, and the remaining
        // type waits for the animator.
        if (MyModel.HideType != TriggerHideType.NoHide)
            HideFor(MyModel.HideType == TriggerHideType.Time ? Wait.Seconds(MyModel.HideTime) : Anim.WaitEnd(MyModel.TargetAnimator));
    }

    private void HideFor(object? wait)
    {
        ShowOperationTips(false);
        HideTriggerTask.Routine = RunNow(Steps());

        IEnumerator Steps()
        {
            yield return wait;
            // Evaluated after the wait, so if she has left meanwhile, or the state has become 0,
            // the tip stays away.
            ShowOperationTips(isPlayerInside && index > 0);
        }
    }

    public sealed class TriggerModel
    {
        public OperationTip? MyOperationTip;
        public bool ShowOutline = true;

        /// <summary>How it rests after it has acted.</summary>
        public TriggerHideType HideType;

        public float HideTime = 1;
        public Animator? TargetAnimator;

        /// <summary>She first walks to the x of <see cref="MoveTargetPos"/>.</summary>
        public bool NeedMove;

        public SceneObject? MoveTargetPos;
        public MoveDirection EndDirection = MoveDirection.Right;
        public MultiStateTriggerType TriggerType;

        /// <summary>The events to push, or for items the event of each.</summary>
        [RefersTo<EventExDefine>] public List<int> EventList = [];

        [RefersTo<ItemDefine>] public List<int> ItemList = [];
        public List<OptionInfo> OptionInfoList = [];
    }
}
