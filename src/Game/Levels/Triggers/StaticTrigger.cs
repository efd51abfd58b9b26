namespace Duskwharf;

/// <summary>Pushes an event when anything enters or leaves its area. 0 means none.</summary>
public sealed class StaticTrigger : Component
{
    [RefersTo<EventExDefine>] public int JoinTriggerEventId, LeaveTriggerEventId;

    protected override void OnAreaEnter(Contact contact) => NewEventListener.PushIfAny(JoinTriggerEventId);

    protected override void OnAreaExit(Contact contact) => NewEventListener.PushIfAny(LeaveTriggerEventId);
}

/// <summary>A marker that goes when the player touches it. It stores nothing.</summary>
public sealed class SavePoint : Component
{
    protected override void OnAreaEnter(Contact contact) => Object.Active = contact.Layer != Def.Layer.PlayerTrigger;
}
