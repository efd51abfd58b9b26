using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A piece that she can work by hand if it has a prompt.</summary>
public abstract class OperatedEquipment : BaseElectricalEquipment, IOperationListener
{
    public OperationTip? BindingOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    protected virtual bool OffersPrompt => true;

    public virtual void SendOperationType(OperationType type) { }

    public virtual void ShowOperationTips(bool show) => BindingOperationTip?.Offer(show);

    protected override void OnCreate() => Outline.Follow(OutlineObject, BindingOperationTip);

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.IsPlayer && OffersPrompt)
            ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.IsPlayer)
            ShowOperationTips(false);
    }
}
