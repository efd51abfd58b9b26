/*
 * Runs the close-up as one routine: opening the table starts it, and each frame it takes the thing
 * under a mouse press, or else the one in focus, and hands it to a nested routine that moves it,
 * tells of it or pushes its event. The loop stands still until that routine ends, so nothing else
 * on the table is picked meanwhile. Things and triggers put themselves on the lists here, and a
 * thing that is put down is shown to each trigger on the list.
 */
namespace Duskwharf.LevelEdit;

/// <summary>
/// The top of a close-up of things that lie on a table. Activating it opens the table; only its first activation, at the
/// level's start, lets the things get ready.
/// </summary>
public sealed class TableRoot : Component
{
    // About 58 degrees to either side of the stick.
    private const float NarrowestCosine = 0.526f;
    private const float StepInterval = 0.2f, StickForStep = 0.1f, StickForMove = 0.05f, Tremble = 0.06f;

    /// <summary>Units a second, at the full push of the stick.</summary>
    public Vector2 ObjectMoveSpeed;

    /// <summary>What is picked up stays within it.</summary>
    public Shape? Surface;

    private readonly Slot InputTask = new();
    private readonly List<TableObject> TableObjectList = [];
    private readonly List<TableTrigger> TriggerList = [];
    /// <summary>
    /// OrderMax is the highest order met so far, and StopAnimCout the number of holds on input that
    /// are still open.
    /// </summary>
    private int OrderMax = -1, StopAnimCout;
    private bool IsInit = true, isDragged;

    /// <summary>Never one that has gone: then the first that lies free has it.</summary>
    [NotData]
    public TableObject? FocusObject
    {
        get
        {
            if (field is { Object.ActiveInScene: false })
                FocusObject = null;
            // While the table is off nothing is chosen, so the focus that closing has cleared
            // stays empty.
            if (field is null && Object.ActiveInScene)
                FocusObject = TableObjectList.Find(thing => !thing.IsCovered);
            return field;
        }
        set => Highlight.Move(ref field, value, static (thing, isLit) => thing.MyState = isLit ? TableObjectState.Focus : TableObjectState.None);
    }

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            FocusObject?.MyState = value ? TableObjectState.Selected : TableObjectState.Focus;
        }
    }

    private static Vector2 Pointer => Camera.Main?.ToWorld(Mouse.Position) ?? Vector2.Zero;

    public void Enter() => Object.Active = true;

    public void Exit() => Object.Active = false;

    public void AddObject(TableObject thing)
    {
        TableObjectList.Add(thing);
        OrderMax = Math.Max(OrderMax, thing.Order);
    }

    public void RemoveObject(TableObject thing) => TableObjectList.Remove(thing);

    public void AddTrigger(TableTrigger spot) => TriggerList.Add(spot);

    public void RemoveTrigger(TableTrigger spot) => TriggerList.Remove(spot);

    public void PutDownObject(TableObject thing)
    {
        // This comes before the triggers are asked: it makes the body kinematic and stops it.
        IsSelected = false;
        TriggerList.ForEach(spot => spot.PutDown(thing));
    }

    /// <summary>For content that shows something during which nobody may touch the table.</summary>
    public void AddStopAnimCount()
    {
        // Each call needs its own RemoveStopAnimCount: after two holds, the first removal leaves 1
        // and input stays off.
        StopAnimCout++;
        InputTask.Stop();
    }

    public void RemoveStopAnimCount()
    {
        if (--StopAnimCout == 0)
            InputTask.Routine = Routines.Run(ReadInput(), this);
    }

    protected override void OnActivate()
    {
        if (IsInit)
        {
            IsInit = false;
            return;
        }
        (IsSelected, StopAnimCout) = (false, 0);
        InputTask.Routine = Routines.Run(ReadInput(), this);
        UIManager.Instance!.OpenUI(UIType.UI_TABLE, isHideCurUI: true);
    }

    protected override void OnDeactivate()
    {
        InputTask.Stop();
        FocusObject = null;
    }

    private IEnumerator ReadInput()
    {
        // A key that goes down in the frame in which this starts is not read as a use.
        yield return null;
        // Beginning at the full interval lets the first push of the stick step at once. A held
        // stick then waits until 0.2 has added up again.
        for (var sinceStep = StepInterval; ; sinceStep += Clock.Step)
        {
            // The mouse is asked first in every pass, because that also sets isDragged anew for
            // the test below.
            var focused = IsPointedAt() ?? FocusObject;
            if (focused is not null && (InputControl.GetAKeyDown_Table() || isDragged))
            {
                FocusObject = focused;
                // It now lies above all others: with a highest order of 5 it gets 6, and what it
                // touches counts as covered.
                focused.Order = ++OrderMax;
                yield return Use(focused);
                sinceStep = StepInterval;
            }
            else if (InputControl.GetBKeyDown_Table())
            {
                UIManager.Instance!.HideCurUI();
                Exit();
                yield break;
            }
            else if (focused is not null && sinceStep >= StepInterval && FindTowards(focused, InputControl.GetAxis_Table()) is { } next)
            {
                FocusObject = next;
                sinceStep = 0;
            }
            yield return null;
        }
    }

    private TableObject? IsPointedAt()
    {
        // Where things overlap the topmost is taken; with none under the pointer MaxBy gives null.
        var pointed = InputControl.GetMouseButtonDown(0) ? TableObjectList.Where(thing => thing.Contains(Pointer)).MaxBy(thing => thing.Order) : null;
        isDragged = pointed is not null;
        return pointed;
    }

    /// <summary>
    /// Whatever isn't moved goes by ContentID, not by its type: with 0 only its event is pushed.
    /// </summary>
    private IEnumerator Use(TableObject thing) => thing.MyType switch
    {
        TableObjectType.Move => Move(thing),
        _ when thing.ContentID != 0 => Tell(thing),
        _ => Obtain(thing),
    };

    private IEnumerator Move(TableObject thing)
    {
        IsSelected = true;
        // Without the wait, the key press that picked it up could also put it down.
        if (!isDragged)
            yield return Def.Time.SECOND_0_1;
        // The grip keeps the thing from jumping to the pointer: at x 2, taken at 2.5, it is -0.5,
        // so a pointer at 4 puts it at 3.5.
        var (grip, taken, isClicked) = (thing.Object.Position.XY - Pointer, Pointer, false);
        while (isDragged ? !IsPutDown() : !InputControl.GetAKeyDown_Table() && !InputControl.GetBKeyDown_Table())
        {
            var stick = InputControl.GetAxis_Table();
            if (isDragged)
                thing.Object.Position = thing.Object.Position.WithXY(Pointer + grip);
            else if (stick.Length() > StickForMove)
                thing.MyBody?.Velocity = stick * ObjectMoveSpeed;
            KeepOnTable(thing);
            yield return null;
        }
        PutDownObject(thing);
        // The press that put it down must not pick it up again in the same frame.
        yield return null;

        // What was only clicked goes with the mouse until the next click, or back to where it lay.
        bool IsPutDown()
        {
            if (isClicked && InputControl.GetBKeyDown_Table())
            {
                // Taken plus grip is where it lay at the start. The triggers still hear of it as
                // put down.
                thing.Object.Position = thing.Object.Position.WithXY(taken + grip);
                return true;
            }
            if (!InputControl.GetMouseButtonUp(0))
                return false;
            (var isSecond, isClicked) = (isClicked, true);
            // A first release within 0.06 of the start is a click and keeps hold; one after 0.5
            // puts it down. A second release does so at any distance.
            return isSecond || Vector2.Distance(Pointer, taken) > Tremble;
        }
    }

    private void KeepOnTable(TableObject thing)
    {
        // The thing's position is kept within the bounding box, not its outline. Without a Surface
        // there is no limit.
        if (Surface is { Bounds: var bounds })
            thing.Object.Position = thing.Object.Position.WithXY(Vector2.Clamp(thing.Object.Position.XY, bounds.Min, bounds.Max));
    }

    private static IEnumerator Tell(TableObject thing)
    {
        EventDispatcher.TriggerEvent(GameEvent.TableUI.OnOpenTalkTableUI, thing.ContentID);
        NewEventListener.PushIfAny(thing.EventID);
        // Presses during this time don't close the text.
        yield return Wait.Seconds(TableUI.SecondsToRead);
        yield return Wait.Until(static () => InputControl.GetAKeyDown_Table() || InputControl.GetBKeyDown_Table() || InputControl.GetMouseButtonDown(0));
        EventDispatcher.TriggerEvent(GameEvent.TableUI.OnCloseTalkTableUI);
        yield return Def.Time.SECOND_1;
    }

    private static IEnumerator Obtain(TableObject thing)
    {
        NewEventListener.PushIfAny(thing.EventID);
        yield return null;
    }

    /// <summary>
    /// The length is tested first, since normalizing a zero vector gives NaN. Covered things offer
    /// no position and so can't be stepped to.
    /// </summary>
    private TableObject? FindTowards(TableObject from, Vector2 stick) => stick.Length() <= StickForStep ? null
        : TableObjectList.Towards(from.Object.LocalPosition.XY, Vector2.Normalize(stick), thing => thing == from || thing.IsCovered ? null : thing.Object.LocalPosition.XY, NarrowestCosine);
}
