using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.GameEvent;

namespace Duskwharf;

/// <summary>Shows each gear that the story hands out, one after the other.</summary>
[NeedsStates("", "GearTipsClose")]
public sealed class GearTipView : Component
{
    public required Text TextTitle, TextDescription;
    public required Image ImageIcon;
    public required CustomUIButton CloseButton;

    private const float CloseSeconds = 0.417f;

    private readonly Queue<(GearInfoDefine Gear, Action? WhenClosed, Debt After)> cards = new();
    private bool _IsClosed;

    /// <summary>One that comes while another is shown waits for its turn, so that no gear's event is lost.</summary>
    public void ShowTip(GearInfoDefine gear, Action? whenClosed)
    {
        // The gears themselves are saved, and only what would follow their cards is not.
        cards.Enqueue((gear, whenClosed, EventTreeManager.Instance.Owe([gear.EventID])));
        if (!Object.Active)
            Show(gear);
    }

    public void Close()
    {
        if (_IsClosed)
            return;
        _IsClosed = true;
        Object.Need<Animator>().Play("GearTipsClose");
        Later(CloseSeconds, OnTipClosed);
    }

    /// <summary>Shows nothing more, and runs nothing of what would have followed.</summary>
    public void Drop()
    {
        while (cards.TryDequeue(out var card))
            card.After.Drop();
        CancelLater();
        if (Object.Active)
            VituralInputManager.Instance?.OnTipViewOpenOrClose(false);
        (Object.Active, _IsClosed) = (false, true);
    }

    protected override void OnCreate() => CloseButton.OnclickAction = Close;

    private static void Write(Text text, int localId)
    {
        if (LocalizationManager.Instance.GetCurLocal(localId) is not "" and var words)
            text.Content = words;
    }

    private void Show(GearInfoDefine gear)
    {
        _IsClosed = false;
        Write(TextTitle, gear.Title);
        Write(TextDescription, gear.Description);
        ImageIcon.Sprite = SpriteAltasManager.Find(gear.GearIcon) ?? ImageIcon.Sprite;
        Object.Active = true;
        Scene.FindComponent<UserOperView>()?.GiveWay();
        EventDispatcher.TriggerEvent(InquiryGameSystem.OnGearTipShow);
        VituralInputManager.Instance?.OnTipViewOpenOrClose(true);
    }

    private void OnTipClosed()
    {
        var card = cards.Dequeue();
        Object.Active = false;
        EventDispatcher.TriggerEvent(InquiryGameSystem.OnGearTipClose);
        EventDispatcher.TriggerEvent(LittleGameSystem.RecoverGameControl);
        card.After.Pay();
        card.WhenClosed?.Invoke();
        VituralInputManager.Instance?.OnTipViewOpenOrClose(false);
        if (!Object.Active && cards.TryPeek(out var next))
            Show(next.Gear);
    }
}
