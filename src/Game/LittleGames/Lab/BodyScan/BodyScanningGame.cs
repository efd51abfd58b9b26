namespace Duskwharf;

/// <summary>Somebody, seen through. Each spot has a page, and what is thought of it comes when the page is put away.</summary>
public sealed class BodyScanningGame : BaseLittleGame
{
    public AudioSource? AudioMessageClick;

    /// <summary>Asks to leave, while no page is open.</summary>
    public required AdaptableUIButton CloseButton;

    /// <summary>Pushed whichever way the puzzle ends; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int GameClosePushEventID;

    private readonly List<BodyItem> spots = [];

    /// <summary>The spot whose page is open.</summary>
    [NotData]
    public BodyItem? CheckingItem
    {
        get;
        set
        {
            if (value == field)
                return;
            if (value is null)
                field!.State = PressedItem.ItemState.Normal;
            CloseButton.IsLoseControl = value is not null;
            field = value;
        }
    }

    public void OnMessageItemClicked(BodyItem item)
    {
        if (CheckingItem is not null)
            return;
        AudioMessageClick?.Play();
        item.State = PressedItem.ItemState.Focus;
        CheckingItem = item;
        item.DetailView.Open();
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
        CloseButton.OnPointerClickAction = OpenGameExitView;
    }

    /// <summary>It is made for the pointer, which the keys steer.</summary>
    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    protected override void OnBKeyDown()
    {
        if (CheckingItem is { } item)
            item.DetailView.Close();
        else
            base.OnBKeyDown();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        NewEventListener.PushIfAny(GameClosePushEventID);
    }
}
