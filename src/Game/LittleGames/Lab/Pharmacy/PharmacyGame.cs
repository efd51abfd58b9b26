using static Duskwharf.PharmacyPropsInfo;

namespace Duskwharf;

/// <summary>
/// The dispensing bench. What the player holds is ground, mixed and warmed, step by step, until the medicine is made. The raw herb
/// stays on the bench from her first visit on; everything else remains in her bag until it is used up.
/// </summary>
public sealed class PharmacyGame : DraggingGame
{
    public required ProcessProgressBar QTEProgressBar;

    /// <summary>The key to tap while something is ground.</summary>
    public required LittleGameQTEObject QTEObject;

    public required InquirySystemTip OperTip;
    public required PropSynTips PropGeneratedTip;

    /// <summary>Active once the bench has got the herb, and while the herb lies there.</summary>
    [RefersTo<EventExDefine>] public int IsHerbAcquireEventID, IsHerbExistEventID;

    /// <summary>Said when she has never brought the herb.</summary>
    [RefersTo<DialogDefine>] public int HerbNotGetDialogID;

    public List<PharmaceuticalUtensil> UtensilList = [];
    public List<PharmaceuticalMaterials> MaterialList = [];

    /// <summary>What she has made is in her bag.</summary>
    public override bool KeepsWhatIsDone => UtensilList.Exists(static utensil => utensil.ProcessableMaterialList.Exists(static recipe => ItemModel.Instance.GetItemCount(recipe.GeneratedPropID) > 0));

    protected override int HelpSeen => 221436;

    protected override bool CanDrag => base.CanDrag && !UtensilList.Exists(static utensil => utensil.TakesPresses);

    /// <summary>Something new has been made, and is in her bag already.</summary>
    public void OnNewItemSynthsize(int newID)
    {
        if (ItemModel.GetNormalItemInfoDefine(newID) is not { } made)
            return;
        GeneralDrag.AddSourceItem(ExtensionX.Util.CreateDragData(made));
        if (newID == FinalProductID)
            Solve(PropGeneratedTip.Read(made));
        else
            ShowCard(made);

        // That of the last one may be what the whole bench is worth.
        if (!IsSolved || !Config.SuccTriggerEvent.Contains(made.ItemEvent))
            NewEventListener.PushIfAny(made.ItemEvent);
    }

    /// <summary>Takes away what a finished process has needed.</summary>
    public void UseUp(int itemID)
    {
        if (itemID == HerbID && IsActive(IsHerbExistEventID))
            EventModel.Instance.SetEventState(IsHerbExistEventID, EventState.InActivity);
        else
            ItemModel.Instance.GainItem(itemID, -1);
    }

    public void ShowCard(ItemDefine item)
    {
        IsLoseControl = true;
        PropGeneratedTip.ShowTips(item, () => IsLoseControl = false);
    }

    protected override void GameInitialize()
    {
        UtensilList.ForEach(utensil => utensil.HostGamePlay = this);
        MaterialList.ForEach(slot => slot.HostGame = this);

        var materials = ItemModel.Instance.GetPlayerAllItemsToItemDefInfo().FindAll(static item => PropsList.Contains(item.ID));
        if (IsActive(IsHerbExistEventID) && ItemModel.GetNormalItemInfoDefine(HerbID) is { } herb)
            materials.Insert(0, herb);
        materials.ForEach(item => GeneralDrag.AddSourceItem(ExtensionX.Util.CreateDragData(item)));

        if (IsActive(IsHerbAcquireEventID) || TakeHerb(materials))
            DisplayStartDialog(OnGameStarted);
        else
            DisplayDialog(HerbNotGetDialogID, LittleGameViewEx.ClosePuzzle);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        QTEProgressBar.Enabled = !IsLoseControl;
    }

    private static bool IsActive(int eventID) => EventModel.IsIn(eventID, EventState.Activity);

    // Only a bench that remembers the herb may keep it.
    private bool TakeHerb(List<ItemDefine> materials)
    {
        if (!materials.Exists(static item => item.ID == HerbID))
            return false;
        if (IsHerbAcquireEventID == 0 || IsHerbExistEventID == 0)
            return true;
        EventModel.Instance.SetEventState(IsHerbAcquireEventID, EventState.Activity);
        EventModel.Instance.SetEventState(IsHerbExistEventID, EventState.Activity);
        ItemModel.Instance.GainItem(HerbID, -1);
        return true;
    }
}

/// <summary>The medicine, and all that it is made from.</summary>
public static class PharmacyPropsInfo
{
    public const int HerbID = 30210301, GrindHerbID = 30210101, SalineWaterID = 30210504, AcidamideID = 30210501,
        EXMedicinePowderID = 30210401, HerbSolventID = 30210102, EXMixturePowderID = 30210503, FinalProductID = 30210103;

    public static IReadOnlyList<int> PropsList { get; } =
        [HerbID, GrindHerbID, SalineWaterID, AcidamideID, EXMedicinePowderID, HerbSolventID, EXMixturePowderID, FinalProductID];
}

/// <summary>A place of the bar. A click shows what lies in it.</summary>
[NeedsStates("", "Def")]
public sealed class PharmaceuticalMaterials : DragItemAnimationImp
{
    [NotData]
    public PharmacyGame? HostGame { get; set; }

    public override void OnClick()
    {
        base.OnClick();
        if (BindData?.GetData<ItemDefine>() is { } item)
            HostGame?.ShowCard(item);
    }
}
