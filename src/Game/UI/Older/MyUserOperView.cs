/*
 * Presents an item on a card and plays the open and close states of a function menu. Show reads
 * its parameters by pattern: an operation code, then for a card the item id and its events. The
 * events wait in triggers until the card has closed, and InquiryCanClose holds the key back until
 * the opening has had its time. OnStartup registers the view as a resident one.
 */
namespace Duskwharf.OlderViews;

/// <summary>A smaller HUD: the card of a new item, and a menu of three buttons that lead nowhere.</summary>
[Needs("InquiryTip/Description", "InquiryTip/Icon", "InquiryTip/Tips/Tips2")]
[NeedsStates("InquiryTip", "InquiryTipOpen", "InquiryTipIng", "InquiryTipClose")]
[Needs("Function/Archives/Button", "Function/Image/Button", "Function/Seting/Button")]
[NeedsStates("Function", "FunOpen", "FunClose")]
public sealed class MyUserOperView : ManagedView, IResidentUIBase
{
    private const float OpenSeconds = 0.23f, CloseSeconds = 0.12f;

    private readonly List<int> triggers = [];
    /// <summary>
    /// Set when the opening delay is over and cleared as soon as a card opens or closes, so one
    /// card's closing is not started twice by the key.
    /// </summary>
    private bool InquiryCanClose;

    public enum OperCode
    {
        HIDE,
        OPEN,

        /// <summary>Then: an item id, and the events to push when its card closes.</summary>
        INQUIRYVIEW,
    }

    public MyUserOperView() => type = UIType.UI_USEROPERVIEW;

    /// <summary>Another name of the time that it takes to open.</summary>
    public float SetOperAnimaDelay { get => SetOpenAnimaDelay; set => SetOpenAnimaDelay = value; }

    [NotData]
    public bool IsForceClosed { get; set; }

    public OperCode CurOperCode { get; private set; }

    /// <summary>
    /// Found once and kept, unlike the animators, which are looked up at each use.
    /// </summary>
    private SceneObject InquiryRootGo => field ??= Object.Need("InquiryTip");

    private Animator InquiryAni => InquiryRootGo.Need<Animator>();

    private Animator FunctionAni => Object.Need<Animator>("Function");

    /// <param name="isPlayTween">False closes it.</param>
    public override void Show(bool isPlayTween, object[] param)
    {
        if (!isPlayTween)
        {
            CloseInquiry();
            CloseFunction();
            return;
        }
        // Parameters that do not begin with an OperCode, null or an empty array included, count as
        // HIDE. The code is only recorded here; HIDE by itself closes nothing.
        CurOperCode = param is [OperCode code, ..] ? code : OperCode.HIDE;
        // An id without its list of events, or with a further argument after it, does not match
        // and opens no card.
        if (param is [OperCode.INQUIRYVIEW, int item, List<int> events])
            OpenInquiry(item, events);
    }

    /// <summary>
    /// Does nothing: closing goes through Show with isPlayTween false.
    /// </summary>
    public override void Hide(bool isPlayTween) { }

    public void ShowHideDirectly(bool show) => Object.Active = show;

    public void OpenFunction() => FunctionAni.Play("FunOpen");

    public void CloseFunction() => FunctionAni.Play("FunClose");

    protected override void OnStartup()
    {
        CloseFunction();
        EventDispatcher.TriggerEvent<IResidentUIBase>(GameEvent.UIManager.OnRegisterResidentUI, this);
    }

    protected override void OnFrame()
    {
        if (CurOperCode == OperCode.INQUIRYVIEW && InputControl.GetAKeyUpInUI() && InquiryCanClose)
            CloseInquiry();
    }

    private void OpenInquiry(int itemId, List<int> events)
    {
        InquiryCanClose = false;
        if (ItemModel.GetNormalItemInfoDefine(itemId) is not { } item)
        {
            Debugger.LogError("没有找到要探索的道具信息");
            return;
        }
        triggers.Clear();
        // Copied, so that clearing triggers later leaves the caller's list alone.
        triggers.AddRange(events);
        ItemInfoView.Present(item, InquiryRootGo.Need<Image>("Icon"), InquiryRootGo.Need<Text>("Tips/Tips2"), InquiryRootGo.Need<Text>("Description"));
        InquiryRootGo.Active = true;
        InquiryAni.Play("InquiryTipOpen");
        Later(OpenSeconds, () =>
        {
            InquiryAni.Play("InquiryTipIng");
            InquiryCanClose = true;
        });
    }

    private void CloseInquiry()
    {
        InquiryCanClose = false;
        InquiryAni.Play("InquiryTipClose");
        Later(CloseSeconds, () =>
        {
            // Taken out and cleared before the push: an event that opens another card fills
            // triggers anew, and clearing afterwards would lose what it added.
            int[] due = [.. triggers];
            triggers.Clear();
            Array.ForEach(due, NewEventListener.Push);
            InquiryRootGo.Active = false;
            UIManager.Instance!.HideCurUI();
        });
    }
}
