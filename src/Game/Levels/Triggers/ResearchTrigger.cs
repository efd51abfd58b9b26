/*
 * Lets the player examine a spot: entering the area while the trigger is active offers a prompt,
 * and operating it pushes the events, after a walk if NeedMove is set. The inherited PushEvent
 * then calls BeginRest, which withdraws the prompt, unless HideType is NoHide. When the rest ends,
 * the area is switched off and on, so a player still inside enters again and gets the prompt back.
 */
namespace Duskwharf.LevelEdit;

/// <summary>A spot that the player examines with the key that acts.</summary>
public sealed class ResearchTrigger : RestingTrigger, IOperationListener
{
    public OperationTip? MyOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    private List<Material> OutlineMaterialList = [];

    public void SendOperationType(OperationType type) => OnTriggerPush(PushEvent);

    public void ShowOperationTips(bool show)
    {
        if (MyOperationTip is null)
            return;
        if (show)
            LevelObjectTipManager.Instance.AddTip(MyOperationTip);
        else
            LevelObjectTipManager.Instance.RemoveTip(MyOperationTip);
    }

    public void ShowOutline(bool show) => OutlineMaterialList.ForEach(material => material.SetFloat("_AlphaTreshold", show ? 0.5f : 1));

    protected override void BeginRest() => ShowOperationTips(false);

    protected override void OnTriggerDisable() => ShowOperationTips(false);

    protected override void OnStartup()
    {
        // Collected before OnTipShow is set, so the callback finds its materials. Without an
        // OutlineObject the list is empty and ShowOutline does nothing.
        OutlineMaterialList = OutlineObject?.AllBelow<SpriteRenderer>().ConvertAll(sprite => sprite.Material) ?? [];
        base.OnStartup();
        MyOperationTip?.OnTipShow = ShowOutline;
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (!IsPlayerAtActive(contact))
            return;
        // Stops a rest still under way, whose end would otherwise switch the area off and on
        // beneath her.
        HideTriggerTask.Stop();
        ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (IsPlayerAtActive(contact))
            ShowOperationTips(false);
    }

    // Its area reports no exit when it is switched off.
    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        ShowOperationTips(false);
    }
}
