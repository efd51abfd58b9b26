/*
 * Runs a rack puzzle in which bottles are dragged from the bag into cells, and keeps its state in
 * the player's archive. GameInitialize loads that state, refills the cells, and only then offers
 * the bag's bottles as drag sources. A bottle put into a cell goes through Receive to
 * OnItemViewClicked, which takes control away and starts Check. Check completes the groups that
 * are due in order, plays what each one shows, and either gives control back or ends the puzzle.
 * IsLoseControl is the shared gate: no second check starts while it is set.
 */
using static Duskwharf.WinebottleGameConfig;

namespace Duskwharf;

/// <summary>
/// A rack for the bottles that she carries. Groups of cells are completed in their order; each gives something, and the last
/// ends the game. The rack stays as it is left.
/// </summary>
public sealed class PlaceWinebottleGame : DraggingGame
{
    /// <summary>
    /// Decides which items of the bag belong here: one whose ID has no entry is never offered as a
    /// source.
    /// </summary>
    public List<WineBottle> GameWineBottleList = [];

    /// <summary>In the order in which they must be completed.</summary>
    public List<WinebottleGroupOrder> GridBottleOrders = [];

    /// <summary>All cells. The second stands behind the bottom bottle, and is hidden until that is gone.</summary>
    public List<WineDragItemImp> WineHutchGrids = [];

    /// <summary>The group that takes the bottom bottle away.</summary>
    public int BottleHideOrderIndex;

    public required Animator BottleHideAnimator, BlockGridAnimator;
    public required PropSynTips PropGeneratedTip;
    public required PuzzleLack Lack;

    private const int StartLineSeen = 221430;
    private const int CellBehindTheBottomBottle = 1, FramesToRestore = 4;
    /// <summary>
    /// CheckSeconds passes before groups are examined; the other two are how long Check's routine
    /// stays on an animation before going on.
    /// </summary>
    private const float CheckSeconds = 0.35f, GetItemSeconds = 1.2f, HideBottleSeconds = 1.093f;

    private readonly Slot checking = new();
    /// <summary>
    /// The entry of this puzzle inside the player's archive, so a change to it is a change to the
    /// save data. LoadArchive fills it, and must have run before anything that reads it with "!".
    /// </summary>
    private WinebottleGameData? ArchiveData_;

    /// <summary>Each move is kept at once.</summary>
    public override bool AsksBeforeLeaving => false;

    protected override int HelpSeen => 221437;

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        StartWithLineOnce(StartLineSeen);
    }

    public WineBottle? FindBottle(int itemID) => GameWineBottleList.Find(bottle => bottle.ItemID == itemID);

    public Sprite? GetSpriteByItemID(int itemID) => FindBottle(itemID)?.ViewSprite;

    public bool IsItemCanLoadInGame(int itemID) => FindBottle(itemID) is not null;

    public DragItemData CreateDragData(ItemDefine item) =>
        ExtensionX.Util.CreateDragData(item, SpriteAltasManager.Find(item.ItemIcon), GetSpriteByItemID(item.ID), GetSpriteByItemID(item.ID));

    /// <summary>Something has changed: looks whether the groups that are due are full.</summary>
    public void OnItemViewClicked()
    {
        if (IsLoseControl)
            return;
        IsLoseControl = true;
        checking.Routine = Routines.Run(Check(), this);
    }

    protected override void GameInitialize()
    {
        // Comes first, because GetCellaretGridArchive reads the field that this fills.
        var archive = LoadArchive();
        foreach (var cell in WineHutchGrids)
            SetUp(cell, GetCellaretGridArchive(cell.ID));
        if (archive.IsBottomBottleHidden)
            WineHutchGrids[CellBehindTheBottomBottle].Object.Active = true;

        foreach (var slot in GeneralDrag.Sources)
            slot.OnClickEvt += ShowCard;
        foreach (var item in ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().Where(item => IsItemCanLoadInGame(item.ID)))
            GeneralDrag.AddSourceItem(CreateDragData(item));
        // Needs both the sources and the restored cells to be in place. An empty bag with one
        // bottle still in the rack is not a lack, since that bottle can be played with.
        if (Array.TrueForAll(GeneralDrag.Sources, static slot => slot.BindData is null) && WineHutchGrids.TrueForAll(static cell => cell.BindData is null))
            Lack.Show();
    }

    private WinebottleGameData LoadArchive()
    {
        if (ArchiveData_ is not null)
            return ArchiveData_;
        var games = (PlayerSys.Instance.Archive!.WinebottleGameData ??= new()).GameList;
        ArchiveData_ = games.Find(game => game.GameID == Config.ID);
        if (ArchiveData_ is null)
            games.Add(ArchiveData_ = new() { GameID = Config.ID });
        // The blocking object goes at once, while the pose of the bottle is set only after four
        // ends of frame.
        if (ArchiveData_.IsBottomBottleHidden)
        {
            BlockGridAnimator.Object.Active = false;
            Routines.Run(KeepBottleAway(), this);
        }
        return ArchiveData_;

        IEnumerator KeepBottleAway()
        {
            for (var i = 0; i < FramesToRestore; i++)
                yield return Wait.EndOfFrame;
            BottleHideAnimator.Play("OutDef");
        }
    }

    private CellaretGridStruct GetCellaretGridArchive(int cellID)
    {
        var cells = ArchiveData_!.CellaretGridList;
        if (cells.Find(cell => cell.GridID == cellID) is { } known)
            return known;
        // A cell met for the first time gets a record in the archive, so later visits find it by
        // its ID.
        cells.Add(new() { GridID = cellID });
        return cells[^1];
    }

    // A bottle that is put back from the save changes neither the bag nor the progress, so it comes before the handlers.
    private void SetUp(WineDragItemImp cell, CellaretGridStruct archive)
    {
        cell.Initialize(this, archive);
        var unload = cell.Object.Find("Unload");
        if (ItemModel.GetNormalItemInfoDefine(archive.PlacedItemID) is { } placed)
        {
            // Record and cell must point at each other, as no drag has linked them here.
            var record = CreateDragData(placed);
            (cell.BindData, record.ReceiveDragItem) = (record, cell);
            unload?.Active = !archive.IsFixed;
        }
        unload?.Need<DragButton>().OnClickEvt += () => Unload(cell, archive);
        cell.OnDragStartEvt += _ => unload?.Active = false;
        cell.OnDragCancelEvt += _ => unload?.Active = true;
        cell.OnClickEvt += ShowCard;
        cell.OnReceiveEvt += record => Receive(cell, record!);
        cell.OnRemoveBindDataEvt += _ =>
        {
            cell.PlacedWineID = WineCellRecord.WINE_UNPLACED;
            unload?.Active = false;
        };
    }

    private void Receive(WineDragItemImp cell, DragItemData record)
    {
        var item = record.GetData<ItemDefine>()!;
        cell.PlacedWineID = item.ID;
        // A source slot means that the bottle comes from the bag: one is taken from there and the
        // slot goes. Clearing the link keeps the count right when the same record is later dropped
        // on another cell, which then costs nothing.
        if (record.SourceDragItem is { } slot)
        {
            ItemModel.Instance.GainItem(item.ID, -1);
            GeneralDrag.RemoveSource(slot);
            record.SourceDragItem = null;
        }
        // Check waits before it fixes any cell, so its hiding of the button comes after the line
        // below shows it.
        OnItemViewClicked();
        cell.Object.Find("Unload")?.Active = true;
    }

    private void Unload(WineDragItemImp cell, CellaretGridStruct archive)
    {
        // Looked up before the cell is cleared, since the bag and the new source both need the
        // item. An empty cell does nothing.
        if (ItemModel.GetNormalItemInfoDefine(archive.PlacedItemID) is not { } item)
            return;
        ItemModel.Instance.GainItem(item.ID, 1);
        cell.Unload();
        GeneralDrag.AddSourceItem(CreateDragData(item));
        cell.Object.Find("Unload")?.Active = false;
        cell.PlacedWineID = WineCellRecord.WINE_UNPLACED;
    }

    private void ShowCard(DragItemData? record)
    {
        if (record?.GetData<ItemDefine>() is not { } item)
            return;
        // Control comes back only through the callback of the card.
        IsLoseControl = true;
        PropGeneratedTip.ShowTips(item, () => IsLoseControl = false);
    }

    // The cells may have been filled in any order, so the one that was missing may complete several groups.
    private IEnumerator Check()
    {
        yield return Wait.Seconds(CheckSeconds);
        var isClosing = false;
        // With OrderIndex 0, groups 0 and 1 full and group 2 not, this runs twice and leaves
        // OrderIndex at 2. Past the last group there is no element, and the loop ends.
        while (GridBottleOrders.ElementAtOrDefault(ArchiveData_!.OrderIndex) is { IsFull: true } group)
        {
            // Must be worked out before the index moves on. A group that gives an item never
            // counts as this one.
            var isBottomBottleDue = group.ItemID == 0 && ArchiveData_.OrderIndex == BottleHideOrderIndex;
            ArchiveData_.OrderIndex++;
            foreach (var entry in group.BottleConfig)
            {
                entry.Grid.IsFixed = true;
                entry.Grid.Object.Find("Unload")?.Active = false;
            }
            if (group.ItemID != 0)
                ItemModel.Instance.GainItem(group.ItemID, 1);

            // Owe is called here already, as an argument, whereas the body of Show runs only once
            // the routine is stepped.
            var deed = Show(group, isBottomBottleDue, EventTreeManager.Instance.Owe([group.EventID], payer: this));
            if (group.IsFinalOrder && !isBottomBottleDue)
            {
                // The deed is handed over unplayed, and control is not given back on this path.
                Solve(deed);
                yield break;
            }
            yield return deed;
            isClosing |= group.ItemID != 0;
        }
        IsLoseControl = false;

        // A reward is taken out into the world. The rack goes on from there when it is opened again.
        if (isClosing)
            LittleGameViewEx.ClosePuzzle();
    }

    private IEnumerator Show(WinebottleGroupOrder group, bool isBottomBottleDue, Debt owed)
    {
        if (group.ItemID != 0)
            yield return ShowReward(group);
        else if (isBottomBottleDue)
            yield return HideBottomBottle();
        // Paid last, after the reward or the animation has been seen; a group with neither pays at
        // once.
        owed.Pay();
    }

    private IEnumerator ShowReward(WinebottleGroupOrder group)
    {
        if (group.ItemGettedAnimator is { } animator)
        {
            animator.Play("Out");
            yield return Wait.Seconds(GetItemSeconds);
        }
        yield return PropGeneratedTip.Read(ItemModel.GetNormalItemInfoDefine(group.ItemID)!);
        group.ItemGettedAnimator?.Object.Active = false;
    }

    private IEnumerator HideBottomBottle()
    {
        BottleHideAnimator.Play("Out");
        BlockGridAnimator.Play("Out");
        yield return Wait.Seconds(HideBottleSeconds);
        BlockGridAnimator.Object.Active = false;
        // Set with the cell's appearance once the animation is over; LoadArchive and
        // GameInitialize rebuild the same picture from this flag.
        ArchiveData_!.IsBottomBottleHidden = true;
        WineHutchGrids[CellBehindTheBottomBottle].Object.Active = true;
    }
}
