/*
 * Opens when she uses its prompt and closes through OnAlbumClose; IsOpen, together with the
 * manager's IsTriggerActive, decides whether it can be used. A press runs from SendOperationType
 * into PlayOpenAnim, which stores the state, tells the manager, plays the animation and then waits
 * for the manager's OnDataModify. WasLeftOpen reads the stored state, and OpenAtOnce shows an open
 * album without the animation.
 */
namespace Duskwharf.LevelEdit;

/// <summary>One album of an <see cref="AlbumTriggerManager"/>. An event of its own keeps whether it is open.</summary>
public sealed class AlbumTrigger : PromptedObject
{
    public required Animator SceneObjectAnimator;

    /// <summary>The states in which it opens, closes, and lies open.</summary>
    public string RightAnimName = "", WrongAnimName = "", RightDefAnimName = "";

    /// <summary>Pushed at every opening; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int EventID;

    [RefersTo<EventExDefine>] public int AlbumStatuEventID;

    private readonly Slot RightAnimTask = new();

    public bool IsOpen { get; private set; }

    /// <summary>On the shelf, from 1.</summary>
    public int Place => Object.SiblingIndex + 1;

    /// <summary>
    /// Without a state event it counts as closed, whatever IsOpen says.
    /// </summary>
    internal bool WasLeftOpen => AlbumStatuEventID != 0
        && ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(EventModel.Instance.GetEventState(AlbumStatuEventID)) == ObjectState_LevelEventTrigger.Active;

    protected override bool CanBeUsed => !IsOpen && MyManager.IsTriggerActive;

    private AlbumTriggerManager MyManager => field ??= Object.GetAbove<AlbumTriggerManager>() ?? throw new InvalidOperationException($"{Object.Path} stands on no shelf.");

    public override void SendOperationType(OperationType type)
    {
        // The manager may have become inactive since the prompt was offered.
        if (!CanBeUsed)
            return;
        NewEventListener.PushIfAny(EventID);
        InputControl.TakeControl(RightAnimTask.Routine = GameRoutines.RunUntilReset(PlayOpenAnim(), this));
    }

    /// <summary>
    /// Pushes no event, stores nothing and does not call the manager.
    /// </summary>
    internal void OpenAtOnce()
    {
        IsOpen = true;
        SceneObjectAnimator.Play(RightDefAnimName);
    }

    /// <summary>
    /// Only the stored state changes; IsOpen and the animation stay as they are.
    /// </summary>
    internal void ForgetOpening() => Keep(EventState.InActivity);

    internal Routine OnAlbumClose() => GameRoutines.RunUntilReset(PlayCloseAnim(), this);

    private IEnumerator PlayOpenAnim()
    {
        // From here CanBeUsed is false, so a second press does nothing and entering the area again
        // offers no prompt.
        IsOpen = true;
        ShowOperationTips(false);
        Keep(EventState.Activity);
        MyManager.OnOpening(this);
        yield return AnimatorUtil.WaitForAnimPlayOver(SceneObjectAnimator, RightAnimName);
        yield return MyManager.OnDataModify(this);
    }

    private IEnumerator PlayCloseAnim()
    {
        IsOpen = false;
        Keep(EventState.InActivity);
        yield return AnimatorUtil.WaitForAnimPlayOver(SceneObjectAnimator, WrongAnimName);
        // She may have left during the animation, and the prompt would then show without her.
        if (IsTriggerEntered)
            ShowOperationTips(true);
    }

    private void Keep(EventState state) => EventModel.SetIfAny(AlbumStatuEventID, state);
}
