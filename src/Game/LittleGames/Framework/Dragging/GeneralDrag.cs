namespace Duskwharf;

/// <summary>
/// Lets the pointer take records from a bar of sources to the slots of a board: it pulls them there, or clicks one and then the
/// other. It reads the raw pointer, and stands on the root of the board. The paging of the bar has a file of its own.
/// </summary>
public sealed partial class GeneralDrag : Component, IHolder
{
    /// <summary>Shown while something is dragged.</summary>
    public SceneObject? block;

    private DragItem[] dragItems = [];
    private DragItem? drag, pressBlock, enterBlock, enterReceive;

    // Whose record a click has taken. It stays pressed until the next one.
    private DragItem? held;

    private Camera? gameCam;
    private Vector2 lastPos;

    public static Vector2 OperatorPosition => Mouse.Position;

    /// <summary>Something of the board to which a slot or a button belongs is on its way.</summary>
    public static bool IsCarrying(SceneObject part) => part.GetAbove<GeneralDrag>() is { drag.BindData: not null };

    /// <summary>Call it once. The dragging slot must not lie in the way of the hit test: keep it outside this object, or without a shape.</summary>
    public void Initialize(Camera camera, DragItem dragging)
    {
        (gameCam, drag) = (camera, dragging);
        dragItems = [.. Object.AllBelow<DragItem>(inactiveToo: true)];
        InitializeBar();
    }

    public void UnloadAll() => Array.ForEach(dragItems, slot => slot.Unload());

    public DragItem? ContainsPoint(Vector2 world) => Array.Find(dragItems, slot => slot.Object.ActiveInScene && slot.ContainsPoint(world));

    /// <summary>The slot there, if it is of that kind. None that lies below it is looked for.</summary>
    public DragItem? ContainsPoint(Vector2 world, DragItemType kind) => ContainsPoint(world) is { } slot && slot.BlockType == kind ? slot : null;

    public DragItem? OverlapScreenPos(Camera camera, Vector2 screen) => ContainsPoint(camera.ToWorld(screen));

    public DragItem? OverlapScreenPos(Camera camera, Vector2 screen, DragItemType kind) => ContainsPoint(camera.ToWorld(screen), kind);

    public void RefreshDragPosition() => drag!.Object.Position = new(gameCam!.ToWorld(OperatorPosition), 0);

    public bool LetGo()
    {
        if (held is not { } slot)
            return false;
        held = null;
        TellAll(static slot => slot.OnDragCancelGlobal());
        slot.OnLiftUp();
        return true;
    }

    protected override void OnFrame()
    {
        if (gameCam is null || LittleGameExitView.Instance is not null || Pointers.IsKey)
            return;
        if (held is { Gives: false })
            LetGo();
        if (pressBlock is not null && (Mouse.Down(0) || !(Mouse.Held(0) || Mouse.Up(0))))
            GiveUp();
        var under = gameCam.ToWorld(OperatorPosition);
        if (Mouse.Down(0) && ButtonAt(under) is { } button)
        {
            button.OnClick();
            return;
        }
        if (Mouse.Down(0) && pressBlock is null && !Pointers.PressIsForNobody)
            Press(under);
        if (pressBlock is not null && OperatorPosition != lastPos)
            Move(under);
        if (Mouse.Up(0) && pressBlock is not null)
            Release(under);
    }

    private static DragButton? ButtonAt(Vector2 world)
    {
        foreach (var shape in Physics.At(world, areasToo: true))
        {
            if (shape.Object.Get<DragButton>(enabledOnly: true) is { } button)
                return button;
        }
        return null;
    }

    private void Press(Vector2 under)
    {
        lastPos = OperatorPosition;
        var slot = ContainsPoint(under);
        if (slot is not null && (slot.Gives || (held is not null && slot.Takes) || IsItsPlaceOnTheBar(slot)))
        {
            pressBlock = enterBlock = slot;
            slot.OnPressDown();
            return;
        }
        var from = held;
        if (LetGo())
            PuzzleSounds.Focus();
        if (slot is null && from is { BlockType: DragItemType.Receive } && IsOnTheBar(under))
            ReturnToBar(from);
        if (slot is { BlockType: not DragItemType.Dragging })
            PuzzleSounds.Wrong();
    }

    // What is pressed is only taken along once the pointer has left it: until then it may be a click.
    private void Move(Vector2 under)
    {
        lastPos = OperatorPosition;
        if (drag!.BindData is not null)
            RefreshDragPosition();
        if (enterBlock is not null)
        {
            if (ContainsPoint(under) == enterBlock)
                return;
            if (enterBlock.Gives)
                StartDrag(enterBlock);
            enterBlock = null;
        }
        else if (drag.BindData is { } record && ContainsPoint(under, DragItemType.Receive) is var receiver && receiver != enterReceive)
        {
            enterReceive?.OnReceiveExit(record);
            enterReceive = receiver is { CanReceive: true } ? receiver : null;
            enterReceive?.OnReceiveEnter(record);
        }
    }

    private void StartDrag(DragItem from)
    {
        LetGo();
        drag!.BindData = from.BindData;
        TellAll(static slot => slot.OnDragStartGlobal());
        from.OnDragStart();
        block?.Active = true;
        RefreshDragPosition();
    }

    // The release came while the board was switched off.
    private void GiveUp()
    {
        pressBlock!.OnLiftUp();
        if (drag!.BindData is not null)
            Cancel();
        EndPress();
    }

    private void Release(Vector2 under)
    {
        var pressed = pressBlock!;
        if (enterBlock is not null)
        {
            Click(enterBlock);
        }
        else
        {
            pressed.OnLiftUp();
            if (enterReceive is not null && drag!.BindData is { } record)
                Put(record, pressed, enterReceive);
            else if (drag!.BindData is not null)
                Cancel();
            if (pressed.BlockType == DragItemType.Receive && IsOnTheBar(under))
                ReturnToBar(pressed);
        }
        EndPress();
    }

    private void Click(DragItem slot)
    {
        var (from, isBack) = (held, IsItsPlaceOnTheBar(slot));
        LetGo();
        if (isBack)
        {
            slot.OnLiftUp();
            ReturnToBar(from!);
        }
        else if (from is not null && from != slot && slot.Takes)
        {
            slot.OnLiftUp();
            from.OnDragStart();
            Put(from.BindData!, from, slot);
        }
        else if (from != slot)
        {
            held = slot;
            TellAll(static slot => slot.OnDragStartGlobal());
            slot.OnClick();
        }
        Pointers.CountClickBeside();
    }

    // Of what she has taken from the board by a click.
    private bool IsItsPlaceOnTheBar(DragItem slot) => held is { BlockType: DragItemType.Receive, BindData: { } record } && slot == record.SourceDragItem;

    private bool IsOnTheBar(Vector2 under) => sources.Exists(slot => slot.ContainsPoint(under));

    // As its own button does, if it has one.
    private static void ReturnToBar(DragItem from)
    {
        if (from.Object.GetBelow<DragButton>() is { } button)
            button.OnClick();
        else
            from.Unload();
    }

    private void Put(DragItemData record, DragItem from, DragItem to)
    {
        TellAll(static slot => slot.OnDragFinishGlobal());
        from.OnDragFinish();
        to.OnReceiveFinish(record);
    }

    private void Cancel()
    {
        TellAll(static slot => slot.OnDragCancelGlobal());
        pressBlock!.OnDragCancel();
    }

    private void EndPress()
    {
        block?.Active = false;
        drag!.BindData = null;
        pressBlock = enterBlock = enterReceive = null;
    }

    private void TellAll(Action<DragItem> tell)
    {
        foreach (var slot in dragItems)
        {
            if (slot.Object.ActiveInScene)
                tell(slot);
        }
    }
}
