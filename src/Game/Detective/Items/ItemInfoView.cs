/*
 * Fills and animates a pop-up for one item, and tells its opener when it has gone. Open fills it
 * and keeps the callback; Close starts the Closing routine, which switches the object off after
 * the animation. The callback is run from OnDeactivate, so it also comes when the pop-up is
 * switched off from outside without Close.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>The pop-up with an item's picture, name and description, and a button that uses it.</summary>
public sealed class ItemInfoView : Component
{
    private const float CloseSeconds = 0.183f;

    /// <summary>"InquiryTipOpen" must lead on to "InquiryTipIng".</summary>
    public required Animator ViewAnimator;

    public required Image PropIcon;
    public required Text TextTitle, TextInfo_;
    public required CustomUIButton ConfirmButton, CancelButton;

    private readonly Slot CloseTask = new();
    private Action? CloseCallback;
    private int CurItemID;

    public bool IsShow { get; private set; }

    /// <summary>The item card of the HUD shows the same three things.</summary>
    public static void Present(ItemDefine item, Image icon, Text name, Text description) =>
        (icon.Sprite, name.Content, description.Content) = (
            SpriteAltasManager.Find(item.ItemIcon),
            LocalizationManager.Instance.GetCurLocal(item.Name),
            LocalizationManager.Instance.GetCurLocal(item.Description.FirstOrDefault()));

    /// <param name="callback">Called once, when it has closed.</param>
    public void Open(ItemDefine itemDefine, bool isCanUse, Action? callback)
    {
        // The same item again changes nothing, not even the callback. Another item while open
        // exchanges content, button and callback, without a new opening animation.
        if (IsShow && CurItemID == itemDefine.ID)
            return;
        (CloseCallback, CurItemID, ConfirmButton.Object.Active) = (callback, itemDefine.ID, isCanUse);
        Present(itemDefine, PropIcon, TextTitle, TextInfo_);
        if (IsShow)
            return;
        // A closing still under way would otherwise switch the object off again shortly after this
        // reopening.
        CloseTask.Stop();
        Object.Active = IsShow = true;
        ViewAnimator.Play("InquiryTipOpen");
    }

    public void Close()
    {
        if (IsShow)
            CloseTask.Routine = RunNow(Closing());
    }

    protected override void OnCreate() => CancelButton.OnclickAction = Close;

    protected override void OnDeactivate()
    {
        CloseTask.Stop();
        (var callback, CloseCallback, IsShow) = (CloseCallback, null, false);
        // The fields are already cleared here, so a callback that opens the pop-up again does not
        // have its new state wiped.
        callback?.Invoke();
    }

    private IEnumerator Closing()
    {
        (IsShow, ConfirmButton.OnclickAction) = (false, null);
        ViewAnimator.Play("InquiryTipClose");
        yield return Wait.RealSeconds(CloseSeconds);
        Object.Active = false;
    }
}
