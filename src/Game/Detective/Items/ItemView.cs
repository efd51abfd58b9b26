/*
 * Fits a list of items into a grid of slots, shows the pop-up of the one that is clicked, and
 * tries that item when the player confirms. OpenView picks one of two lists by IsItemCanUse, which
 * then decides how the panel closes and whether the pop-up offers its button. Confirming runs
 * UseItem as a routine, which asks ItemManager and then either hides the panel or shows the
 * refusal. ItemUseTask and CloseTask hold the running use and the running closing, so that each
 * can be stopped or waited for.
 */
namespace Duskwharf;

/// <summary>The HUD's item panel: one list of slots to look through, and one to choose from when a place asks for an item.</summary>
[Needs("ClickRect", "Icon", "Count", "FocusGO", In = "templates/hud/slot.xml")]
[NeedsStates("", "ClueUseDefAni", "ClueUseAni", "UseTp", "ClueAniWrong", "ClueAniWrongDef", In = "templates/hud/slot.xml")]
public sealed class ItemView : Component
{
    private const float UseSeconds = 0.35f, CloseSeconds = 0.26f;

    /// <summary>For how long the tip stays that says an item is of no use here.</summary>
    public const float RefusalSeconds = 0.9f;

    /// <summary>While browsing, told when the pop-up opens and closes.</summary>
    public Action<bool>? OnItemInfoViewShowHideAction;

    private readonly Slot ItemUseTask = new(), CloseTask = new();
    private bool IsItemCanUse;

    public bool IsItemInfoOpen => ItemInfoView_.Object.Active;

    public bool IsCloseInvoking => CloseTask.Running;

    public SceneObject CantUseItemTip1 => Object.Need("Tips/NoItemTip1");

    private ItemInfoView ItemInfoView_ => field ??= Object.GetBelow<ItemInfoView>(inactiveToo: true)!;

    private SceneObject UseItemListGO => Object.Need("UseItemList");

    private SceneObject CheckItemListGO => Object.Need("CheckItemList");

    private SceneObject CloseButton => UseItemListGO.Need("Bg/Di_A");

    private SceneObject CurViewGO => IsItemCanUse ? UseItemListGO : CheckItemListGO;

    private List<UseItemView> CurItemList => CurViewGO.Need("Items").AllBelow<UseItemView>(inactiveToo: true);

    /// <summary>Shows all of them: the more she carries, the smaller are the slots.</summary>
    public void OpenView(List<ItemDefine> itemInfoList, bool isItemCanUse)
    {
        // Also stops a closing still under way, whose last step would hide the list opened here.
        PutAway();
        (IsItemCanUse, Object.Active) = (isItemCanUse, true);
        CurViewGO.Active = itemInfoList is not [];
        // This comes before Reset and Show, because a slot plays no animation while it is
        // inactive, and because a new slot is a copy of the first, contents included, which Reset
        // then clears.
        MakeRoom(itemInfoList.Count);
        Reset();
        foreach (var (slot, item) in CurItemList.Zip(itemInfoList))
            slot.Show(item, () => OnSlotClick(slot, item));
    }

    /// <param name="showVituralOperView">The HUD itself is closing. Without this, the list to choose from stays.</param>
    public void Close(bool showVituralOperView)
    {
        if (!Object.Active || (IsItemCanUse && !showVituralOperView))
            return;
        ItemUseTask.Stop();
        // Switching the pop-up off runs its callback, which brings the close button back.
        ItemInfoView_.Object.Active = false;
        if (IsItemCanUse)
            CloseTask.Routine = RunNow(Closing());
        else
            PutAway();
    }

    public void Reset() => CurItemList.ForEach(slot => slot.Reset());

    protected override void OnCreate() => CloseButton.Need<Button>().Clicked.Add(() =>
    {
        if (!IsCloseInvoking)
            UIManager.Instance!.HideCurUI();
    });

    private void PutAway()
    {
        CloseTask.Stop();
        // The tip goes too, since Close may have stopped UseItem before the step that hides it.
        Object.Active = UseItemListGO.Active = CheckItemListGO.Active = CantUseItemTip1.Active = false;
        CloseButton.Active = true;
    }

    private void MakeRoom(int count)
    {
        var items = CurViewGO.Need("Items");
        var (grid, room) = (items.Need<GridLayout>(), items.Rect.Box.Size);
        var place = grid.CellSize + grid.Spacing;
        var (rows, columns, scale) = (0, 0, 1f);
        // Adds rows until all fit, shrinking the slots once the rows are higher than the room.
        // With a room of 600 by 300, places of 100 by 100 and 20 items, three rows hold 18 at full
        // size; the fourth brings the scale to 0.75 and the columns to 8, which makes 32. An empty
        // list still gets one row.
        while (rows * columns < count || rows == 0)
        {
            scale = Math.Min(1, room.Y / (++rows * place.Y));
            columns = (int)(room.X / (place.X * scale));
        }
        (grid.Columns, items.LocalScale) = (columns, new(scale));
        while (items.ChildCount < rows * columns)
            Templates.Clone(items.Child(0), items).Name = $"Slot{items.ChildCount}";
        // Slots left over from a longer list are only switched off, and serve again later.
        foreach (var (index, slot) in items.Children.Index())
            slot.Active = index < rows * columns;
    }

    private IEnumerator Closing()
    {
        UseItemListGO.Need<Animator>().Play("Close");
        yield return Wait.RealSeconds(CloseSeconds);
        PutAway();
    }

    private void OnSlotClick(UseItemView slot, ItemDefine item)
    {
        // A refused use keeps this running for 0.35 + 0.9 = 1.25 seconds, during which clicks on
        // slots do nothing.
        if (ItemUseTask.Running)
            return;
        slot.PlayUseAnimation();
        ShowsInfo(true);
        // Set anew at each click, because the pop-up clears it on closing, and because another
        // slot may be clicked while it is open: the last one counts.
        ItemInfoView_.ConfirmButton.OnclickAction = () =>
        {
            ItemInfoView_.Close();
            if (!ItemUseTask.Running)
                ItemUseTask.Routine = RunNow(UseItem(item, slot));
        };
        ItemInfoView_.Open(item, IsItemCanUse, () => ShowsInfo(false));
    }

    private void ShowsInfo(bool isShown)
    {
        CloseButton.Active = !isShown;
        if (!IsItemCanUse)
            OnItemInfoViewShowHideAction?.Invoke(isShown);
    }

    private IEnumerator UseItem(ItemDefine item, UseItemView slot)
    {
        slot.PlayUseAnimation();
        yield return Wait.Seconds(UseSeconds);
        if (ItemManager.Instance.UseItem(item.ID))
        {
            UIManager.Instance!.HideCurUI();
            EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseSuccessAfterUIHide, item.ID);
            yield break;
        }
        slot.PlayWrongUseAnim();
        CantUseItemTip1.Active = true;
        yield return Wait.Seconds(RefusalSeconds);
        CantUseItemTip1.Active = false;
    }
}
