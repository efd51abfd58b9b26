/*
 * Lets the player fill the gaps of a drawing and build it. OnCreate wires every slot so that a
 * change of its content runs CheckPartsFull, which offers the build button once no slot is empty.
 * The button calls Composite, which locks the drawing and starts Make; that judges the parts,
 * empties the slots, and then either uses up the items and records the build or plays the failure
 * and unlocks. Whether it is built is kept in the state of StateEventD, which Show reads again
 * whenever the drawing opens. Game has to be assigned before a slot is clicked or the drawing
 * built.
 */
namespace Duskwharf;

/// <summary>
/// One drawing. Once something lies in each of its slots it can be built. Parts that do not belong there return to the bar.
/// </summary>
[Needs("Canvas/PartsParent", "Content/ContentA/Choose")]
[NeedsStates("Canvas/CopositeButton/Mask/CopositeButton", "Button_Open")]
[NeedsStates("Canvas/PartsParent/Wrong", "Fail")]
public sealed class DrawingComposite : Component
{
    public List<DragItemDrawingImp> DrawingPartsList = [];

    /// <summary>Pushed whenever it is shown; which of them, the story decides by another event.</summary>
    [RefersTo<EventExDefine>] public int TipsEventID, TipsEventID2;

    /// <summary>Active once it has been built.</summary>
    [RefersTo<EventExDefine>] public int StateEventD;

    /// <summary>Pushed when it has been built.</summary>
    [RefersTo<EventExDefine>] public int EventID;

    /// <summary>What is built from it, and stays where it is.</summary>
    [RefersTo<ItemDefine>] public int BuiltItem;

    public Action? onBack, onPartsSelect, onRemove, onCompositeSuccess;
    public Action<int>? onSelected;

    private const int WhichTip = 221429;

    private readonly Slot CompositeTask = new();
    /// <summary>
    /// Set when a build starts and cleared only after a failure, so a drawing that was built can't
    /// be built again.
    /// </summary>
    private bool IsLock;

    [NotData]
    public DrawingSynthesis Game
    {
        get;
        set
        {
            field = value;
            // Slots that are inactive get it too, since they may be clicked once they are shown.
            // The null initializer below fills only the backing field and doesn't run this setter.
            Object.AllBelow<DragItemDrawingImp>(inactiveToo: true).ForEach(slot => slot.Game = value);
        }
    } = null!;

    public bool IsBuilt => EventModel.Instance.GetEventState(StateEventD) == EventState.Activity;

    public CanvasGroup MyCanvasGroup => field ??= Object.Need<CanvasGroup>("Canvas/PartsParent");
    public SpriteRenderer Choose => field ??= Object.Need<SpriteRenderer>("Content/ContentA/Choose");

    private DrawingButton CompositeButton => field ??= Object.Need<DrawingButton>("Canvas/CopositeButton/Mask/CopositeButton");
    private Animator CpButtonAnimator => field ??= CompositeButton.Object.Need<Animator>();
    private Animator FailAnimator => field ??= Object.Need<Animator>("Canvas/PartsParent/Wrong");
    private Animator FailTipAnimator => field ??= Object.Need<Animator>("Canvas/Tips");

    public void Show(bool active)
    {
        Object.Active = active;
        if (!active)
        {
            // Hiding empties the slots, so no part stays tied up in a drawing that is out of
            // sight.
            DrawingPartsList.ForEach(static slot => slot.Unload());
            return;
        }
        if (IsBuilt)
            DrawingPartsList.ForEach(static slot => slot.ShowBuilt());
        // Before the event is active the first tip is pushed, while it is active the second, and
        // in any other state none.
        var tip = EventModel.Instance.GetEventState(WhichTip) switch
        {
            EventState.InActivity => TipsEventID,
            EventState.Activity => TipsEventID2,
            _ => 0,
        };
        if (tip != 0)
            NewEventListener.Push(tip);
    }

    public void CheckPartsFull()
    {
        // Tests only that something lies in each slot. Wrong parts bring up the button as well,
        // and Make judges them.
        var isFull = DrawingPartsList.TrueForAll(static slot => slot.BindData is not null);
        CompositeButton.Object.Active = isFull;
        if (!isFull)
            return;
        CpButtonAnimator.Play("Button_Open");
        PointerSteering.LeadTo(CompositeButton.Object);
    }

    public void Composite()
    {
        // Ignores clicks while the game has lost control or a build is running.
        if (Game.LoseControl || IsLock)
            return;
        IsLock = true;
        CompositeTask.Routine = Routines.Run(Make(), this);
    }

    public void RemoveAllParts()
    {
        for (var i = DrawingPartsList.Count - 1; i >= 0; i--)
            DrawingPartsList[i].Unload();
        onRemove?.Invoke();
        CheckPartsFull();
    }

    protected override void OnCreate()
    {
        // A drawing without slots can't be built, so neither button nor failure display is set up.
        if (DrawingPartsList is [])
            return;
        CompositeButton.onClick += Composite;
        ShowFailure(false);
        DrawingPartsList.ForEach(SetUp);
    }

    private void SetUp(DragItemDrawingImp slot)
    {
        // The "Unload" child is optional, hence the null checks on each use.
        var unload = slot.Object.Find("Unload");
        unload?.Need<DragButton>().OnClickEvt += slot.Unload;
        // Hidden while its part is being dragged and brought back if the drag is cancelled; when
        // the content changes, the handler below decides.
        slot.OnDragStartEvt += _ => unload?.Active = false;
        slot.OnDragCancelEvt += _ => unload?.Active = true;
        slot.OnBindDataChangedEvt += record =>
        {
            unload?.Active = record is not null;
            CheckPartsFull();
        };
    }

    private IEnumerator Make()
    {
        // Verdict and parts are taken before the slots are unloaded, because afterwards BindData
        // no longer holds them.
        var isCorrect = DrawingPartsList.TrueForAll(static slot => slot.IsCorrect());
        var parts = DrawingPartsList.ConvertAll(static slot => slot.BindData!);
        CompositeButton.Object.Active = false;
        DrawingPartsList.ForEach(static slot => slot.Unload());
        if (isCorrect)
        {
            // One unit is taken for each slot, so two slots with the same item cost two. A correct
            // verdict implies that each part has item data, which makes the dereference below
            // valid.
            foreach (var part in parts)
            {
                Game.GeneralDrag.RemoveSource(part.SourceDragItem);
                ItemManager.Instance.GainItem(part.GetData<ItemDefine>()!.ID, -1);
            }
            // Recorded before OnBuilt is called, so IsBuilt is already true there.
            EventModel.Instance.SetEventState(StateEventD, EventState.Activity);
            NewEventListener.PushIfAny(EventID);
            DrawingPartsList.ForEach(static slot => slot.ShowBuilt());
            Game.OnBuilt(this);
            yield break;
        }
        yield return null;
        ShowFailure(true);
        // The lock holds until the animation has ended, so no second attempt can overlap the
        // failure display.
        yield return Anim.WaitEnd(FailAnimator, "Fail");
        ShowFailure(false);
        IsLock = false;
    }

    private void ShowFailure(bool isShown) => FailAnimator.Object.Active = FailTipAnimator.Object.Active = isShown;
}

/// <summary>A gap in a drawing. One thing belongs there, but it takes any. A click shows what lies in it.</summary>
public sealed class DragItemDrawingImp : DragItemAnimationImp
{
    [RefersTo<ItemDefine>] public int itemID;

    [NotData]
    public DrawingSynthesis Game { get; set; } = null!;

    public override void OnClick()
    {
        base.OnClick();
        // An empty slot hands over null.
        Game.ShowCard(BindData);
    }

    /// <summary>The thing is in it for good.</summary>
    public void ShowBuilt()
    {
        CanReceive = CanDragReceive = false;
        Object.Need("Gap").Active = false;
        // The picture comes from itemID and not from BindData, since the slot is empty after a
        // build or when a finished drawing is opened again.
        View!.Sprite = ExtensionX.Util.InHand(ItemModel.GetNormalItemInfoDefine(itemID)!);
    }

    /// <summary>
    /// Needs a filled slot, which holds when Make runs from the button. A part without item data
    /// counts as wrong.
    /// </summary>
    public bool IsCorrect() => BindData!.GetData<ItemDefine>()?.ID == itemID;
}
