using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>The card of an item, for puzzles that hand one out or let the player look at one.</summary>
[NeedsStates("", "InquiryTipOpen", "InquiryTipIng", "InquiryTipClose")]
public sealed class PropSynTips : Component
{
    public required Animator ViewAnimator;
    public required Image PropIcon;
    public required Text TextTitle, TextInfo_;
    public required CustomUIButton CloseBtn;

    private const float OpenSeconds = 0.4f, CloseSeconds = 0.183f;

    private readonly Slot showing = new();
    private Action? CloseCallback;

    public bool IsClosed { get; private set; } = true;

    /// <param name="callback">Called once, when the card has closed. Dropped while another card is shown.</param>
    public void ShowTips(ItemDefine itemDefine, Action? callback)
    {
        if (!IsClosed)
            return;
        (IsClosed, CloseCallback) = (false, callback);
        ItemInfoView.Present(itemDefine, PropIcon, TextTitle, TextInfo_);
        CloseBtn.OnclickAction = HideTips;
        showing.Routine = Routines.Run(Open(), this);
    }

    /// <summary>Until she has put the card away.</summary>
    public IEnumerator Read(ItemDefine item)
    {
        var isRead = false;
        ShowTips(item, () => isRead = true);
        yield return Wait.Until(() => isRead);
    }

    public void HideTips()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        showing.Routine = Routines.Run(Close(), this);
    }

    private IEnumerator Open()
    {
        Object.Active = true;
        ViewAnimator.Play("InquiryTipOpen");
        yield return Wait.Seconds(OpenSeconds);
        ViewAnimator.Play("InquiryTipIng");
    }

    private IEnumerator Close()
    {
        ViewAnimator.Play("InquiryTipClose");
        yield return Wait.Seconds(CloseSeconds);
        Object.Active = false;
        var callback = CloseCallback;
        CloseCallback = null;
        callback?.Invoke();
    }
}
