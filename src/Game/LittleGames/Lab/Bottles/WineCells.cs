namespace Duskwharf;

/// <summary>
/// What a cell of the rack remembers: its bottle goes into the save, and into an event that the rack in the level follows.
/// </summary>
public sealed class WineCellRecord(PlaceWinebottleGame game, CellaretGridStruct archive, int sceneGridStateEventID)
{
    public const int WINE_UNPLACED = 0;

    public int PlacedWineID { get; private set; } = WINE_UNPLACED;

    public bool IsFixed
    {
        get;
        set => field = archive.IsFixed = value;
    }

    /// <summary>False when it stood there already.</summary>
    public bool Place(int itemID)
    {
        if (itemID == PlacedWineID)
            return false;
        PlacedWineID = archive.PlacedItemID = itemID;
        if (sceneGridStateEventID != 0 && GetEventStateByBottleId(itemID) is var state && state != EventModel.Instance.GetEventState(sceneGridStateEventID))
        {
            EventModel.Instance.SetEventState(sceneGridStateEventID, state);
            EventSubject.Instance.NotifyEx(sceneGridStateEventID, state, null);
        }
        return true;
    }

    private EventState GetEventStateByBottleId(int itemID) => game.FindBottle(itemID)?.EventState ?? EventState.InActivity;
}

/// <summary>A cell that takes bottles from the bar and from other cells, until its group is complete.</summary>
public sealed class WineDragItemImp : DragItemAnimationImp
{
    /// <summary>Tells the level which bottle stands here. 0 tells nobody.</summary>
    [RefersTo<EventExDefine>] public int SceneGridStateEventID;

    private PlaceWinebottleGame? GameController;
    private WineCellRecord? record;

    public int ID => Object.SiblingIndex;

    public override bool CanDrag => base.CanDrag && !IsFixed;

    [NotData]
    public bool IsFixed
    {
        get => record is { IsFixed: true };
        set
        {
            record!.IsFixed = value;
            CanReceive = !value;
        }
    }

    [NotData]
    public int PlacedWineID
    {
        get => record?.PlacedWineID ?? WineCellRecord.WINE_UNPLACED;
        set => record!.Place(value);
    }

    public void Initialize(PlaceWinebottleGame game, CellaretGridStruct archive)
    {
        (GameController, record) = (game, new(game, archive, SceneGridStateEventID));
        (PlacedWineID, IsFixed) = (archive.PlacedItemID, archive.IsFixed);
    }

    // The bottle that stood here goes back to her bag.
    protected override void OnOverlap(DragItemData target)
    {
        var old = BindData!.GetData<ItemDefine>()!;
        ItemModel.Instance.GainItem(old.ID, 1);
        GameController!.GeneralDrag.AddSourceItem(GameController.CreateDragData(old));
        base.OnOverlap(target);
    }
}

/// <summary>A cell that is only drawn: its frame and its bottle.</summary>
public sealed class CellaretGrid : Component
{
    public required SpriteRenderer GridSpriteRenderer, WineSpriteRenderer;
    public Sprite? NormalSprite, FocusSprite, SelectedSprite;
    [RefersTo<EventExDefine>] public int SceneGridStateEventID;

    private PlaceWinebottleGame? GameController;
    private WineCellRecord? record;

    public enum Status
    {
        Normal,
        Focus,
        Selected,
    }

    public int ID => Object.SiblingIndex;

    [NotData]
    public bool IsFixed
    {
        get => record is { IsFixed: true };
        set => record!.IsFixed = value;
    }

    [NotData]
    public int PlacedWineID
    {
        get => record?.PlacedWineID ?? WineCellRecord.WINE_UNPLACED;
        set
        {
            if (!record!.Place(value))
                return;
            WineSpriteRenderer.Object.Active = value != WineCellRecord.WINE_UNPLACED;
            if (WineSpriteRenderer.Object.Active)
                WineSpriteRenderer.Sprite = GameController!.GetSpriteByItemID(value);
        }
    }

    [NotData]
    public Status GridStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            GridSpriteRenderer.Sprite = value switch { Status.Focus => FocusSprite, Status.Selected => SelectedSprite, _ => NormalSprite };
        }
    }

    public void Initialize(PlaceWinebottleGame game, CellaretGridStruct archive)
    {
        (GameController, record) = (game, new(game, archive, SceneGridStateEventID));
        (PlacedWineID, IsFixed) = (archive.PlacedItemID, archive.IsFixed);
    }
}
