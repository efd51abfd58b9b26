/*
 * Shows an item's card with the pages of its description, and holds back a list of events until
 * the card is closed. Show checks its arguments, records the events as a debt and fills the first
 * page before it switches the object on, which starts the opening animation. Arrow buttons and
 * keys both turn pages through ShowPage; the close key runs Closing, which hides the card and pays
 * the debt.
 */
namespace Duskwharf;

/// <summary>Everything that is said of an item, a page at a time. The story goes on when it is closed.</summary>
[Needs("InquiryTip/Name", "InquiryTip/Description", "InquiryTip/LeftArrow", "InquiryTip/RightArrow", "InquiryTip/Page/Text")]
[NeedsStates("InquiryTip", "InquiryAniOpen", "InquiryAniClose")]
public sealed class InquiryView : Component, IUIBaseEx
{
    public float SetOpenAnimaDelay, SetCloseAnimaDelay;
    public bool MyIsUIMask = true;

    private const float CloseSeconds = 0.9f;

    private Debt? owed;
    private ItemDefine? CurGainItem;
    private int CurShowDesIndex;
    private bool IsClose;

    public UIType type { get; set; } = UIType.UI_USEROPERVIEW;

    [NotData]
    public bool IsActive { get; set; }

    public bool IsUIMask => MyIsUIMask;

    public float OpenAnimaDelay => SetOpenAnimaDelay;

    public float CloseAnimaDelay => SetCloseAnimaDelay;

    private Animator Card => field ??= Object.Need<Animator>("InquiryTip");

    private Button LeftArrow => field ??= Object.Need<Button>("InquiryTip/LeftArrow");

    private Button RightArrow => field ??= Object.Need<Button>("InquiryTip/RightArrow");

    /// <param name="param">The item, and the events that its end pushes.</param>
    public void Show(bool isPlayTween, object[] param)
    {
        // Needs the item's number and then the list of events; further entries are ignored. A
        // wrong call or an unknown item is only logged, and the keys and the page stay as they
        // were.
        if (param is not [int item, List<int> closeEvents, ..] || ItemModel.GetNormalItemInfoDefine(item) is not { } row)
        {
            Debugger.LogError("参数不正确");
            return;
        }
        InputControl.TakeKeys<UIInput>(this);
        // A debt from an earlier showing is paid before it is overwritten, or its events would be
        // lost.
        owed?.Pay();
        (CurGainItem, owed) = (row, EventTreeManager.Instance.Owe(closeEvents));
        ShowPage(0);
        Object.Active = true;
    }

    public void Hide(bool isPlayTween) => Object.Active = false;

    public void UpdateUI(object? data, object[] param) { }

    protected override void OnCreate()
    {
        LeftArrow.Clicked.Add(() => ShowPage(CurShowDesIndex - 1));
        RightArrow.Clicked.Add(() => ShowPage(CurShowDesIndex + 1));
    }

    protected override void OnActivate()
    {
        IsClose = false;
        Card.PlayFromStart("InquiryAniOpen");
    }

    protected override void OnFrame()
    {
        if (IsClose || CurGainItem is null || !InputControl.HasKeys(Object))
            return;
        var step = InputControl.ReadStepInUI();
        if (InputControl.GetInquiryCloseKeyDown())
            Routines.Run(Closing(), this);
        else if (step.X < 0 && LeftArrow.Object.Active)
            ShowPage(CurShowDesIndex - 1);
        else if (step.X > 0 && RightArrow.Object.Active)
            ShowPage(CurShowDesIndex + 1);
    }

    /// <summary>
    /// Does not check index: the arrows, hidden at either end, keep it in range. With 3 texts,
    /// index 0 reads "1 / 3" and shows the right arrow alone, index 2 the left one alone. With
    /// fewer than two texts the counter is hidden.
    /// </summary>
    private void ShowPage(int index)
    {
        var (item, texts) = (CurGainItem!, LocalizationManager.Instance);
        CurShowDesIndex = index;
        Object.Need<Text>("InquiryTip/Name").Content = texts.GetCurLocal(item.Name);
        Object.Need<Text>("InquiryTip/Description").Content = texts.GetCurLocal(item.Description.ElementAtOrDefault(index));
        Object.Need("InquiryTip/Page").Active = item.Description is [_, _, ..];
        Object.Need<Text>("InquiryTip/Page/Text").Content = $"{index + 1} / {item.Description.Count}";
        (LeftArrow.Object.Active, RightArrow.Object.Active) = (index > 0, index < item.Description.Count - 1);
    }

    private IEnumerator Closing()
    {
        IsClose = true;
        Card.Play("InquiryAniClose");
        yield return Wait.Seconds(CloseSeconds);
        // No wait lies between hiding and paying, so hiding the card cannot cut the routine off
        // before the events are pushed.
        UIManager.Instance!.HideCurUI();
        owed?.Pay();
    }
}
