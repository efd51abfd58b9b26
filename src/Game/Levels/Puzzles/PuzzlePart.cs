namespace Duskwharf.LevelEdit;

/// <summary>A part of a puzzle that stands in a level, with a prompt of its own. Its puzzle keeps its state, so it is no level object.</summary>
public abstract class PuzzlePart : Component, IOperationListener
{
    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    public OperationTip? BindingOperationTip;

    protected bool IsTriggerEntered { get; private set; }

    /// <summary>It would do something now.</summary>
    protected abstract bool CanBeUsed { get; }

    public void ShowOperationTips(bool show) => BindingOperationTip?.Offer(show);

    public abstract void SendOperationType(OperationType type);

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
    protected override void OnDeactivate() => IsTriggerEntered = false;
}
