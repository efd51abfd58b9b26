using static Duskwharf.GameEvent.InquiryGameSystem;

namespace Duskwharf;

/// <summary>A spot on a picture. Held over it, the lens finds what lies there, which may differ with its pattern.</summary>
public sealed class ClewAreaTrigger : GameComponent
{
    /// <summary>0 for a spot that only has something to say.</summary>
    public int AreaType = 1;

    [RefersTo<LocalizationDefineDefine>] public int TipID;

    /// <summary>What it says is about something that only the lamp brings out.</summary>
    public bool NeedsLamp;

    /// <summary>Shown when something is needed here and she carries nothing at all.</summary>
    [RefersTo<LocalizationDefineDefine>] public int NoItemTipID = 32000001;

    /// <summary>Draws the eye here until the trace is found.</summary>
    public SceneObject? Ring;

    public List<Config> InquiryConfigs = [];

    public Config? CurInquiryConfig { get; private set; }

    public InquiryResult? CurInquiryResult => CurInquiryConfig?.InquiryResult_;

    public bool IsAlreadyInvestigated => CurInquiryResult is { IsAlreadyGetted: true };

    public bool IsCanInvestigateNow => AreaType != 1 || CurInquiryResult is { IsAlreadyGetted: false };

    /// <summary>It has a word for whoever looks as she does now.</summary>
    public bool HasTip => AreaType == 0 && (!NeedsLamp || Manager.PatternIcon.Pattern == InquiryPattern.Detective);

    protected override bool ListensWhileInactive => true;

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    private static List<ClewAreaTrigger> Entered => Manager.UnderwayInquiryView?.CanInvestigateList ?? [];

    /// <summary>It has been examined.</summary>
    public void OnClewAcquire()
    {
        if (AreaType == 0)
            Manager.ClewInfoTipsView.Open(TipID);
        else if (CurInquiryConfig is { RequiredItemID: 0 })
            CurInquiryResult?.OnAcquire();
        else if (CurInquiryConfig is not { RequiredItemID: var needed })
            return;
        else if (ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo() is [])
            Manager.Tip.Show(NoItemTipID);
        else
            Manager.ItemView.Open([needed], OnItemUsed);
    }

    public void OnItemUsed() => CurInquiryResult?.OnAcquire();

    protected override void OnListen()
    {
        if (AreaType != 0)
            Listen<InquiryPattern>(OnInquiryPatternSwitched, OnInquiryTypeSwithed);
    }

    protected override void OnFrame() => Ring?.Active = !IsAlreadyInvestigated;

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.OtherObject != Manager.GameCursor.TriggerObject || Entered.Contains(this))
            return;
        Entered.Insert(0, this);
        Look(InquiryResult.Status.Magnify);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.OtherObject != Manager.GameCursor.TriggerObject)
            return;
        Entered.Remove(this);
        Look(InquiryResult.Status.Normal);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        if (InquirySystemManager.Instance is not null)
            Entered.Remove(this);
    }

    private void OnInquiryTypeSwithed(InquiryPattern pattern)
    {
        var isUnderLens = Entered.Contains(this);
        if (isUnderLens)
            Look(InquiryResult.Status.Normal);
        CurInquiryConfig = InquiryConfigs.FindLast(config => config.InquiryType == pattern);
        if (isUnderLens)
            Look(InquiryResult.Status.Magnify);
    }

    private void Look(InquiryResult.Status status)
    {
        if (IsAlreadyInvestigated)
            CurInquiryResult!.ViewStatus = status;
    }

    public sealed class Config
    {
        public InquiryPattern InquiryType;
        public InquiryResult? InquiryResult_;

        /// <summary>0 for none.</summary>
        [RefersTo<ItemDefine>] public int RequiredItemID;
    }
}

/// <summary>Notes that the lens, and not only its middle, is near a spot.</summary>
public sealed class ValidDetectAreaTrigger : Component
{
    public ClewAreaTrigger? ClewAreaTrigger_;

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    protected override void OnCreate() => ClewAreaTrigger_ ??= Object.Parent?.GetBelow<ClewAreaTrigger>();

    protected override void OnAreaEnter(Contact contact)
    {
        if (ClewAreaTrigger_ is not null && contact.OtherObject == Manager.GameCursor.Object && Manager.UnderwayInquiryView is { DetectabletList: var near } && !near.Contains(this))
            near.Insert(0, this);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.OtherObject == Manager.GameCursor.Object)
            Manager.UnderwayInquiryView?.DetectabletList.Remove(this);
    }
}
