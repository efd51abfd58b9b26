namespace Duskwharf;

/// <summary>Somebody, seen through. Each spot has a page, and what is thought of it comes when the page is put away.</summary>
public sealed class BodyScanningGame : BaseLittleGame
{
    public AudioSource? AudioMessageClick;

    /// <summary>Pushed whichever way the puzzle ends; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int GameClosePushEventID;

    private readonly List<BodyItem> spots = [];

    /// <summary>The spot whose page is open.</summary>
    [NotData]
    public BodyItem? CheckingItem
    {
        get;
        set => Highlight.Move(ref field, value, static (spot, isLit) => spot.State = isLit ? PressedItem.ItemState.Focus : PressedItem.ItemState.Normal);
    }

    public void OnMessageItemClicked(BodyItem item)
    {
        AudioMessageClick?.Play();
        CheckingItem = item;
        item.DetailView.Object.Active = true;
        item.ReadStateTips?.Active = false;
    }

    public void ShowSpots() =>
        spots.ForEach(spot => spot.Object.Active = !spot.ComesLast || spots.TrueForAll(other => other == spot || other.DetailView.IsReaded));

    public void Say(int dialogID, Action then) => DisplayDialog(dialogID, then);

    protected override void GameInitialize()
    {
        spots.AddRange(Object.AllBelow<BodyItem>(inactiveToo: true));
        spots.ForEach(spot => spot.Initialize(this));
        ShowSpots();
    }

    /// <summary>It is made for the pointer, which the keys steer.</summary>
    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        NewEventListener.PushIfAny(GameClosePushEventID);
    }
}
