namespace Duskwharf;

public static class EventObtainId
{
    public const int OpenUseItemView = -2;
}

/// <summary>What a place takes. The event at each position belongs to the item at that position.</summary>
public sealed class EventObtainMsgParams
{
    public List<int>? CanUseItems { get; init; }

    public List<int>? TriggerEvts { get; init; }
}

/// <summary>Hears the pushes that ask the player for something, and not for a row of the story.</summary>
public static class ObtainGameEventHandle
{
    public static void HandleObtainGameEvent(int obtainId, EventObtainMsgParams param)
    {
        if (obtainId == EventObtainId.OpenUseItemView)
            ItemManager.Instance.OpenUseItemView(param.CanUseItems, param.TriggerEvts);
    }
}
