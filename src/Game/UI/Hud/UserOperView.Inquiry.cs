using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

// The card that presents an item she has just been given. The story goes on when it closes.
public sealed partial class UserOperView
{
    private const float InquiryOpenSeconds = 0.35f, InquiryCloseSeconds = 0.2f;

    /// <summary>Shows the key that closes the card.</summary>
    public InputAutoTip? InquiryAutoTip;

    private readonly Slot inquiryTask = new();
    private bool InquiryCanClose, isInquiryClosing;

    private SceneObject InquiryRootGo => field ??= Object.Need("InquiryTip");

    /// <summary>
    /// Shows the card of an item, and then pushes the events. It waits until nothing else is open, so that neither it nor what follows
    /// it is lost.
    /// </summary>
    public static void PresentItem(int itemId, List<int> events) => WhenNothingIsOpen(
        () => UIManager.Instance!.OpenUI(UIType.UI_USEROPERVIEW, null, isSaveCurUI: false, isHideCurUI: false, OperCode.INQUIRYVIEW, itemId, events),
        story => story.EventList.AddRange(events));

    [NotData]
    public bool IsCloseCancel { get; set; }

    /// <summary>Ignored while it opens.</summary>
    public void CloseInquiry() => isInquiryClosing |= InquiryCanClose;

    /// <summary>Closes the card a moment later, unless that is cancelled.</summary>
    public IEnumerator TryCloseInquiryTip()
    {
        yield return InputAutoTip.ShowPress(InquiryAutoTip);
        if (!IsCloseCancel)
            CloseInquiry();
    }

    private static void WhenNothingIsOpen(Action show, Action<StoryToCome> note) =>
        EventTreeManager.Instance.When(static () => InputControl.IsNormalInput() && UIManager.Instance is { HaveUIOpenNow: false }, show, note);

    private void InitInquiry() => InquiryRootGo.Need<CustomUIButton>("Close").OnclickAction = CloseInquiry;

    private void OpenInquiry(int itemId, List<int> events)
    {
        if (isInquiryClosing)
            return;
        inquiryTask.Routine = RunNow(Present(ItemModel.GetNormalItemInfoDefine(itemId), [.. events]));
        EventTreeManager.Instance.Await(inquiryTask.Routine, story => story.EventList.AddRange(events));
    }

    private void UpdateInquiry()
    {
        if (InquiryCanClose && VituralInputManager.Instance?.IsTapped() == true)
            CloseInquiry();
    }

    private IEnumerator Present(ItemDefine? item, List<int> events)
    {
        if (item is null)
        {
            Debugger.LogError("没有找到要探索的道具信息");
            yield return null;
        }
        else
        {
            ItemInfoView.Present(item, InquiryRootGo.Need<Image>("Icon"), InquiryRootGo.Need<Text>("Tips/Tips2"), InquiryRootGo.Need<Text>("Description"));
            yield return ShowUntilClosed(InquiryRootGo.Need<Animator>());
        }
        UIManager.Instance!.CloseUI(type);

        // The level may have begun one of them meanwhile.
        events.ForEach(NewEventListener.PushUnlessRunning);
        DropInquiry();
    }

    private IEnumerator ShowUntilClosed(Animator card)
    {
        if (!InquiryRootGo.Active)
            VituralInputManager.Instance?.OnTipViewOpenOrClose(true);
        (Object.Active, InquiryRootGo.Active, InquiryCanClose) = (true, true, false);
        card.PlayFromStart("InquiryTipOpen");
        yield return Wait.Seconds(InquiryOpenSeconds);
        card.Play("InquiryTipIng");
        InquiryCanClose = true;
        yield return Wait.Until(() => isInquiryClosing);
        card.Play("InquiryTipClose");
        yield return Wait.Seconds(InquiryCloseSeconds);
    }

    private void DropInquiry()
    {
        inquiryTask.Stop();
        if (InquiryRootGo.Active)
            VituralInputManager.Instance?.OnTipViewOpenOrClose(false);
        InquiryRootGo.Active = InquiryCanClose = isInquiryClosing = false;
    }
}
