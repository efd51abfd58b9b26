namespace Duskwharf.LevelEdit;

/// <summary>
/// What she says about something that invites a hand but can't be worked now. It is offered for as long as nobody else has anything to do there.
/// </summary>
public sealed class Aside : PromptedObject
{
    [RefersTo<EventExDefine>] public int EventID;

    /// <summary>The thing, with the prompts by which it is worked.</summary>
    public SceneObject? Thing;

    /// <summary>Whatever may stand before it. What is hidden has no prompt.</summary>
    public List<SpriteRenderer> Covers = [];

    protected override bool CanBeUsed => !IsHidden && Thing?.AllBelow<OperationTip>(inactiveToo: true).Exists(tip => tip != BindingOperationTip && tip.CanBeUsed) != true;

    private bool IsHidden => Covers.Exists(cover => cover.ActiveAndEnabled && cover.SeenBounds.Contains(OutlineObject!.Need<SpriteRenderer>().SeenBounds.Center));

    public override void SendOperationType(OperationType type) => NewEventListener.Push(EventID);

    protected override void OnFrame()
    {
        if (IsTriggerEntered)
            ShowOperationTips(CanBeUsed);
    }
}
