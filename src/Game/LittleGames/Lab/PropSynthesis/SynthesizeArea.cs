/*
 * Turns the parts lying in the places into something new, or rejects them. The handlers that SetUp
 * gives each place keep AddedPropList in step with what is dropped and removed, and RefreshShowBtn
 * derives the button and the wrong tip from that list. A click on the button reaches DoSynthesize,
 * which starts Succeed or Fail. Both hold GameManager.IsLoseControl while their animation plays,
 * so that further clicks and unloading are refused meanwhile. InitData has to run before the rest.
 */
namespace Duskwharf;

/// <summary>The places in which things are put together. Whatever lies in them is used up, if all of it belongs to one new thing.</summary>
[NeedsStates("", "SelectedListOpen", "SelectedListDef", "SelectedListOpenWrong")]
public sealed class SynthesizeArea : Component
{
    public required Animator AreaAnimator;

    /// <summary>Says that these do not go together.</summary>
    public required SceneObject WrongTipGO;

    public required PropSynButton SynButton;

    /// <summary>Each has a button "Unload".</summary>
    public List<DragItem> PropList = [];

    public required SpriteRenderer ResultProp;

    private const float JoinSeconds = 0.717f, ShowSeconds = 0.7f, WrongSeconds = 0.785f;

    private readonly Slot SyntheszieTask = new();
    private readonly List<DragItemData> AddedPropList = [];
    private PropsSynthesizeManager GameManager = null!;

    /// <summary>
    /// Call it once: SetUp adds handlers to each place, and with a second set one drop would enter
    /// AddedPropList twice.
    /// </summary>
    public void InitData(PropsSynthesizeManager manager)
    {
        GameManager = manager;
        SynButton.SetOnClickAction(DoSynthesize);
        PropList.ForEach(SetUp);
        RefreshShowBtn();
    }

    public void DoSynthesize()
    {
        if (AddedPropList.Count < 2 || GameManager.IsLoseControl)
            return;
        var products = GetSynthesizeItem();
        // A common product is not enough: the parts must also reach the length of the first
        // product's CompositeList. With two parts in for a product that lists three, the button
        // shows, but 2 >= 3 is false and the click ends in Fail.
        SyntheszieTask.Routine = Routines.Run(products.FirstOrDefault() is { } made && AddedPropList.Count >= made.CompositeList.Count ? Succeed(products) : Fail(), this);
    }

    /// <summary>What all of them are a part of.</summary>
    public List<ItemDefine> GetSynthesizeItem() => AddedPropList is []
        ? []
        : [.. AddedPropList.Select(record => record.GetData<ItemDefine>()!.CompositeCompleteList.AsEnumerable())
            .Aggregate((common, next) => common.Intersect(next)).Distinct().Select(ItemModel.GetNormalItemInfoDefine).OfType<ItemDefine>()];

    public void ClearAdded()
    {
        foreach (var place in PropList)
            place.Unload();
        // Leaves the list empty whatever the handlers have removed by then, so the refresh counts
        // no parts and hides both button and tip.
        AddedPropList.Clear();
        RefreshShowBtn();
    }

    public void RefreshShowBtn()
    {
        // A single part fits whatever it can become, so the tip and the button both depend on the
        // count as well.
        var (isEnough, fits) = (AddedPropList.Count >= 2, GetSynthesizeItem() is not []);
        WrongTipGO.Active = isEnough && !fits;
        if (isEnough && fits)
            SynButton.Show();
        else
            SynButton.Hide();
    }

    private void SetUp(DragItem place)
    {
        var unload = place.Object.Need("Unload");
        place.OnClickEvt += record => GameManager.PropArea.ShowCard(record);
        unload.Need<DragButton>().OnClickEvt += () =>
        {
            if (!GameManager.IsLoseControl)
                place.Unload();
        };
        place.OnDragStartEvt += _ => unload.Active = false;
        place.OnDragCancelEvt += _ => unload.Active = true;
        place.OnUnloadEvt += Remove;
        place.OnRemoveBindDataEvt += Remove;
        place.OnReceiveEvt += record =>
        {
            unload.Active = true;
            AddedPropList.Add(record!);
            RefreshShowBtn();
        };

        // Serves two events and may run twice for one record; List.Remove ignores a record that is
        // no longer there.
        void Remove(DragItemData? record)
        {
            unload.Active = false;
            AddedPropList.Remove(record!);
            RefreshShowBtn();
        }
    }

    private IEnumerator Succeed(List<ItemDefine> products)
    {
        SynButton.Hide();
        GameManager.IsLoseControl = true;
        PropList.ForEach(static place => place.Object.Need("Unload").Active = false);
        (ResultProp.Sprite, ResultProp.Object.Active) = (ExtensionX.Util.InHand(products[0]), false);
        AreaAnimator.PlayFromStart("SelectedListOpen");
        yield return Wait.Seconds(JoinSeconds);
        ResultProp.Object.Active = true;
        yield return Wait.Seconds(ShowSeconds);

        // One of each common product is gained, not just the first, whose sprite is shown.
        products.ForEach(static made => ItemManager.Instance.GainItem(made.ID, 1));

        // Only the first has a card, which its event waits for.
        products.Skip(1).ToList().ForEach(static made => NewEventListener.PushIfAny(made.ItemEvent));
        // Goes through a copy, as unloading a place can lead to Remove, which changes
        // AddedPropList during the loop.
        foreach (var record in AddedPropList.ToArray().Reverse())
        {
            ItemManager.Instance.GainItem(record.GetData<ItemDefine>()!.ID, -1);
            record.ReceiveDragItem?.Unload();
            GameManager.GeneralDrag.RemoveSource(record.SourceDragItem);
        }
        AddedPropList.Clear();
        AreaAnimator.PlayFromStart("SelectedListDef");
        // Control is given back before the call, because OnNewItemSynthsize takes it again for as
        // long as the card is open.
        ResultProp.Object.Active = GameManager.IsLoseControl = false;
        GameManager.PropArea.OnNewItemSynthsize(products[0].ID);
    }

    /// <summary>
    /// Takes nothing from her bag: the parts only leave their places, through ClearAdded.
    /// </summary>
    private IEnumerator Fail()
    {
        WrongTipGO.Active = false;
        GameManager.IsLoseControl = true;
        AreaAnimator.PlayFromStart("SelectedListOpenWrong");
        yield return Wait.Seconds(WrongSeconds);
        GameManager.IsLoseControl = false;
        ClearAdded();
    }
}

/// <summary>Puts together what lies in the places. It shows only while that can succeed.</summary>
public sealed class PropSynButton : Component, IPointerDown, IPointerClick
{
    public required SceneObject Normal, Press;

    private Action? OnClickAction;

    public void SetOnClickAction(Action action) => OnClickAction = action;

    public void Show()
    {
        Object.Active = Normal.Active = true;
        PointerSteering.LeadTo(Object);
    }

    public void Hide() => Object.Active = Normal.Active = Press.Active = false;

    public void OnPointerDown(PointerInfo pointer) => Press.Active = Normal.Active;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (Normal.Active)
            OnClickAction?.Invoke();
    }

    protected override void OnFrame()
    {
        // Asks the mouse itself, so the pressed look also ends when the pointer is released away
        // from the button.
        if (Mouse.Up(0))
            Press.Active = false;
    }
}
