namespace Duskwharf.LevelEdit;

/// <summary>A level object's asking for an item. It hears of every use until the item panel reports that it is over.</summary>
public sealed class ItemRequest
{
    private Action? stopListening;

    public void Ask(List<int> items, List<int> events, Action onUsed)
    {
        Withdraw();
        EventDispatcher.TriggerEvent(
            GameEvent.TriggerEventSystem.OnPushObtainEvent, EventObtainId.OpenUseItemView, new EventObtainMsgParams { CanUseItems = items, TriggerEvts = events });
        stopListening = EventDispatcher.Lend(GameEvent.ItemSystem.OnItemUseSuccess, (Action<int>)(_ => onUsed()))
            + EventDispatcher.Lend(GameEvent.ItemSystem.OnItemUseFail, (Action)Withdraw);
    }

    public void Withdraw()
    {
        stopListening?.Invoke();
        stopListening = null;
    }
}
