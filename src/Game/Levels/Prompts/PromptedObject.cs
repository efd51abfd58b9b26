namespace Duskwharf.LevelEdit;

/// <summary>
/// Something in a level that she works where it stands: it offers its prompt while she stands in its area. What has an
/// identity in its level is a <see cref="PromptTrigger"/> instead.
/// </summary>
public abstract class PromptedObject : EventObserver, IOperationListener
{
    public OperationTip? BindingOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    /// <summary>She stands in it, whether it can be used or not.</summary>
    protected bool IsTriggerEntered { get; private set; }

    /// <inheritdoc cref="IOperationListener.CanBeUsed"/>
    protected abstract bool CanBeUsed { get; }

    bool IOperationListener.CanBeUsed(OperationTip tip) => CanBeUsed;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) { }

    public abstract void SendOperationType(OperationType type);

    public virtual void ShowOperationTips(bool show) => BindingOperationTip?.Offer(show);

    protected override void OnStartup() => Outline.Follow(OutlineObject, BindingOperationTip);

    protected override void OnAreaEnter(Contact contact)
    {
        if (!contact.IsPlayer)
            return;
        IsTriggerEntered = true;
        if (CanBeUsed)
            ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.IsPlayer)
            ShowOperationTips(IsTriggerEntered = false);
    }

    // Its area reports no exit when it is switched off.
    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        IsTriggerEntered = false;
    }
}
