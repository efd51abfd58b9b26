namespace Duskwharf;

public enum DragItemType
{
    Source,
    Receive,
    Dragging,
}

/// <summary>
/// A slot that holds a record, which the pointer takes to another slot. <see cref="GeneralDrag"/> calls the hooks; a puzzle
/// overrides them or listens to the events. What happens to it stands in the log, line by line.
/// </summary>
public class DragItem : Component, IPointerSpot
{
    public SpriteRenderer? view;

    /// <summary>With none, the box on its own object.</summary>
    public BoxShape? collider;

    public DragItemType blockType;

    /// <summary>A record that it has received can be taken out again.</summary>
    public bool canDragReceive;

    public bool canReceive = true;

    private DragItemData? bindData;

    public event Action<DragItemData?>? OnReceiveEvt, OnRemoveBindDataEvt, OnClickEvt, OnUnloadEvt, OnBindDataChangedEvt, OnDragStartEvt, OnDragCancelEvt;

    public SpriteRenderer? View => view;
    public BoxShape? Collider => collider;
    public DragItemType BlockType => blockType;

    [NotData]
    public bool CanDragReceive
    {
        get => canDragReceive;
        set => canDragReceive = value;
    }

    [NotData]
    public bool CanReceive
    {
        get => canReceive;
        set => canReceive = value;
    }

    [NotData]
    public DragItemData? BindData
    {
        get => bindData;
        set
        {
            if (value == bindData)
                return;
            if (bindData is { } old)
                OnRemoveBindData(old);
            bindData = value;
            if (value is not null)
                OnReceiveData(value);
            OnBindDataChanged();
            OnBindDataChangedEvt?.Invoke(value);
        }
    }

    /// <summary>A source gives nothing while its record lies on the board.</summary>
    public virtual bool CanDrag => BlockType != DragItemType.Source || bindData?.ReceiveDragItem is null;

    /// <summary>Its record can be taken now.</summary>
    public bool Gives => bindData is not null && CanDrag && (BlockType == DragItemType.Source || (BlockType == DragItemType.Receive && canDragReceive));

    /// <summary>Another record can be put there.</summary>
    public bool Takes => BlockType == DragItemType.Receive && canReceive;

    /// <summary>Something can be taken from it, or put there; with something in hand only the latter.</summary>
    public bool IsOffered => ActiveAndEnabled && (Takes || (Gives && (BlockType == DragItemType.Source || !GeneralDrag.IsCarrying(Object))));

    public bool ContainsPoint(Vector2 point) => collider?.Bounds.Contains(point) == true;

    public virtual void OnDragStartGlobal() { }

    public virtual void OnDragFinishGlobal() => OnDragOver();

    public virtual void OnDragCancelGlobal() => OnDragOver();

    public virtual void OnClick()
    {
        Log.Info($"提示:{bindData}");
        OnClickEvt?.Invoke(bindData);
    }

    public virtual void OnPressDown()
    {
        Log.Info("按下");
        PuzzleSounds.Focus();
    }

    public virtual void OnLiftUp() => Log.Info("抬起");

    public virtual void OnDragCancel()
    {
        Log.Info("拖拽取消");
        PuzzleSounds.Focus();
        OnDragCancelEvt?.Invoke(bindData);
    }

    public virtual void OnDragFinish() => Log.Info("拖拽完成");

    public virtual void OnDragStart()
    {
        Log.Info("拖拽开始");
        OnDragStartEvt?.Invoke(bindData);
    }

    public virtual void OnReceiveEnter(DragItemData dragData) => Log.Info("进入接收");

    public virtual void OnReceiveExit(DragItemData dragData) => Log.Info("离开接收");

    /// <summary>A record has been dropped here. Where it comes from, and what lies here, decide what moves.</summary>
    public virtual void OnReceiveFinish(DragItemData dragData)
    {
        if (dragData == bindData)
        {
            // It was put back where it had been taken from.
            OnDragCancelEvt?.Invoke(bindData);
            return;
        }
        Log.Info("完成接收");
        PuzzleSounds.Press();
        switch (dragData.ReceiveDragItem)
        {
            case null when bindData is null: OnReceiveSet(dragData); break;
            case null: OnOverlap(dragData); break;
            case { } other when bindData is null: OnMove(other, dragData); break;
            case { } other when other != this: OnSwap(dragData, other); break;
            default: OnReceiveSet(dragData); break;
        }
    }

    /// <summary>Empties it and lets the record return to its source.</summary>
    public void Unload()
    {
        if (bindData is not { } record)
            return;
        OnUnload(record);
        OnUnloadEvt?.Invoke(record);
        view?.Sprite = null;
        record.ReceiveDragItem = null;
        bindData = null;
        OnBindDataChangedEvt?.Invoke(null);
    }

    /// <summary>Empties it without telling the record.</summary>
    public void RemoveBindDataDirect()
    {
        bindData = null;
        view?.Sprite = null;
        OnBindDataChanged();
        OnBindDataChangedEvt?.Invoke(null);
    }

    /// <summary>The drag of any slot has ended, one way or the other.</summary>
    protected virtual void OnDragOver() { }

    protected virtual void OnSwap(DragItemData targetData, DragItem targetItem)
    {
        var held = bindData!;
        (held.ReceiveDragItem, targetData.ReceiveDragItem) = (targetItem, this);
        targetItem.BindData = held;
        BindData = targetData;
    }

    protected virtual void OnOverlap(DragItemData target)
    {
        bindData!.ReceiveDragItem = null;
        BindData = target;
        target.ReceiveDragItem = this;
    }

    protected virtual void OnMove(DragItem targetSlot, DragItemData dragData)
    {
        targetSlot.BindData = null;
        BindData = dragData;
        dragData.ReceiveDragItem = this;
    }

    protected virtual void OnReceiveSet(DragItemData dragData)
    {
        BindData = dragData;
        dragData.ReceiveDragItem = this;
    }

    protected virtual void OnUnload(DragItemData data) { }

    protected virtual void OnRemoveBindData(DragItemData data) => OnRemoveBindDataEvt?.Invoke(data);

    protected virtual void OnReceiveData(DragItemData data) => OnReceiveEvt?.Invoke(data);

    protected virtual void OnBindDataChanged() => view?.Sprite = blockType switch
    {
        DragItemType.Source => bindData?.Source,
        DragItemType.Receive => bindData?.Receive,
        _ => bindData?.Drag,
    };

    protected override void OnCreate() => collider ??= Object.Get<BoxShape>();
}

/// <summary>What is being dragged, and how it looks at its source, under the pointer and at its receiver.</summary>
public sealed class DragItemData
{
    public object? Data { get; set; }
    public Sprite? Source { get; set; }
    public Sprite? Drag { get; set; }
    public Sprite? Receive { get; set; }

    /// <summary>The slot of the bar that it comes from.</summary>
    public DragItem? SourceDragItem { get; set; }

    /// <summary>The slot of the board that holds it now; none while it is only in the bar.</summary>
    public DragItem? ReceiveDragItem { get; set; }

    public T? GetData<T>()
        where T : class => Data as T;
}

/// <summary>A button that belongs to a drag board.</summary>
public sealed class DragButton : Component, IPointerSpot
{
    public event Action? OnClickEvt;

    public bool IsOffered => ActiveAndEnabled && !GeneralDrag.IsCarrying(Object);

    public void OnClick() => OnClickEvt?.Invoke();
}
