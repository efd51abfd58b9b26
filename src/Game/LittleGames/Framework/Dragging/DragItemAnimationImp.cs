/*
 * Mirrors a slot's part in a drag in its animator, by overriding the hooks that GeneralDrag calls.
 * A drag runs from OnPressDown through OnDragStartGlobal and OnDragStart to OnDragFinish or
 * OnDragCancel, while the slot under the pointer gets the receive hooks. Marks set on the way stay
 * until a later hook clears them, sometimes on the source slot of the record and not on this one.
 */
namespace Duskwharf;

/// <summary>
/// A slot whose animator shows what happens to it: "near1" it may take the drop, "near2" it will, "def2" its record is in
/// use, "choose" it is pressed; "drag1" and "ok" are moments.
/// </summary>
public class DragItemAnimationImp : DragItem
{
    private Sprite? bakView;

    public Animator Animator => field ??= Object.Need<Animator>();

    private bool IsReceiver => BlockType == DragItemType.Receive;

    public override void OnDragStartGlobal()
    {
        base.OnDragStartGlobal();
        ShowWhetherItTakes(true);
    }

    public override void OnPressDown()
    {
        base.OnPressDown();
        Animator.SetBool("choose", true);
    }

    public override void OnLiftUp()
    {
        base.OnLiftUp();
        Animator.SetBool("choose", false);
    }

    public override void OnDragStart()
    {
        base.OnDragStart();
        Animator.SetBool("choose", false);
        Animator.SetTrigger("drag1");
        if (BlockType == DragItemType.Source)
            Animator.SetBool("def2", true);
        // Only the picture goes: the record stays in BindData during the drag.
        if (IsReceiver && view is not null)
            (bakView, view.Sprite) = (view.Sprite, null);
    }

    public override void OnDragFinish()
    {
        base.OnDragFinish();
        ShowAgain();
    }

    public override void OnDragCancel()
    {
        base.OnDragCancel();
        // A record that still lies on the board keeps its mark; one that is only in the bar is
        // free again.
        if (BindData?.ReceiveDragItem is null)
            Animator.SetBool("def2", false);
        if (IsReceiver)
            Animator.SetTrigger("drag1");
        ShowAgain();
    }

    public override void OnReceiveEnter(DragItemData dragData)
    {
        base.OnReceiveEnter(dragData);
        Animator.SetBool("near2", true);
    }

    public override void OnReceiveExit(DragItemData dragData)
    {
        base.OnReceiveExit(dragData);
        Animator.SetBool("near2", false);
    }

    public override void OnReceiveFinish(DragItemData dragData)
    {
        base.OnReceiveFinish(dragData);
        Animator.SetTrigger("ok");
        // A drop brings no OnReceiveExit, so the mark is cleared here.
        Animator.SetBool("near2", false);
    }

    public void ResetAnimation()
    {
        foreach (var mark in (ReadOnlySpan<string>)["near1", "near2", "def2"])
            Animator.SetBool(mark, false);
    }

    protected override void OnDragOver() => ShowWhetherItTakes(false);

    protected override void OnOverlap(DragItemData target)
    {
        (BindData?.SourceDragItem as DragItemAnimationImp)?.Animator.SetBool("def2", false);
        // Comes last because it replaces BindData, through which the displaced record's source is
        // found.
        base.OnOverlap(target);
    }

    protected override void OnUnload(DragItemData data)
    {
        if (IsReceiver)
            (data.SourceDragItem as DragItemAnimationImp)?.ResetAnimation();
    }

    protected override void OnBindDataChanged()
    {
        base.OnBindDataChanged();
        if (BindData is null)
            ResetAnimation();
    }

    private void ShowWhetherItTakes(bool isDragging)
    {
        if (IsReceiver && CanReceive)
            Animator.SetBool("near1", isDragging);
    }

    /// <summary>
    /// Runs before the receiver takes the record. On a move to an empty slot the sprite returns
    /// here first; then OnMove sets BindData to null and OnBindDataChanged blanks it.
    /// </summary>
    private void ShowAgain()
    {
        if (IsReceiver && BindData is not null)
            view?.Sprite = bakView;
    }
}
