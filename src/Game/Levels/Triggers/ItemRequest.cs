namespace Duskwharf.LevelEdit;

/// <summary>A level object's asking for an item. It hears of every use until the item panel reports that it is over, or another object asks.</summary>
public sealed class ItemRequest
{
    private Action? stopListening;

    public void Ask(List<int> items, List<int> events, Action onUsed) => Ask(items, events, _ => onUsed());

    /// <summary>While its panel is open somebody else may ask for another item: that one is not for us.</summary>
    public void Ask(List<int> items, List<int> events, Action<int> onUsed)
    {
        Withdraw();

        // Who was left without an answer before must not take what is meant for this one.
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseFail);
        EventDispatcher.TriggerEvent(
            GameEvent.TriggerEventSystem.OnPushObtainEvent, EventObtainId.OpenUseItemView, new EventObtainMsgParams { CanUseItems = items, TriggerEvts = events });
        stopListening = EventDispatcher.Lend(GameEvent.ItemSystem.OnItemUseSuccess, OnItemUse)
            + EventDispatcher.Lend(GameEvent.ItemSystem.OnItemUseFail, Withdraw);

        void OnItemUse(int item)
        {
            if (items.Contains(item))
                onUsed(item);
        }
    }

    public void Withdraw()
    {
        stopListening?.Invoke();
        stopListening = null;
    }
}
