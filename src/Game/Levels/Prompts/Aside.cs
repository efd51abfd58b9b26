namespace Duskwharf.LevelEdit;

/// <summary>
/// What she says about something that invites a hand but can't be worked now. It is offered for as long as nobody else has anything to do there.
/// </summary>
public sealed class Aside : PromptedObject
{
    [RefersTo<EventExDefine>] public int EventID;

    /// <summary>The thing, with the prompts by which it is worked.</summary>
    public SceneObject? Thing;

    protected override bool CanBeUsed => Thing?.AllBelow<OperationTip>(inactiveToo: true).Exists(tip => tip != BindingOperationTip && tip.CanBeUsed) != true;

    public override void SendOperationType(OperationType type) => NewEventListener.Push(EventID);

    protected override void OnFrame()
    {
        if (IsTriggerEntered)
            ShowOperationTips(CanBeUsed);
    }
}
