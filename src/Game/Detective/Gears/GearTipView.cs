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

    private readonly Queue<(GearInfoDefine Gear, Action? WhenClosed)> waiting = new();
    private GearInfoDefine? _CurGearData;
    private Action? _CurCloseCallbackAction;
    private bool _IsClosed;

    /// <summary>One that comes while another is shown waits for its turn, so that no gear's event is lost.</summary>
    public void ShowTip(GearInfoDefine gear, Action? whenClosed)
    {
        if (Object.Active)
        {
            waiting.Enqueue((gear, whenClosed));
            return;
        }
        (_CurGearData, _CurCloseCallbackAction, _IsClosed) = (gear, whenClosed, false);
        Write(TextTitle, gear.Title);
        Write(TextDescription, gear.Description);
        ImageIcon.Sprite = SpriteAltasManager.Find(gear.GearIcon) ?? ImageIcon.Sprite;
        Object.Active = true;
        EventTreeManager.Instance.Await(Run(WhileShown()), NoteRest);
        Scene.FindComponent<UserOperView>()?.GiveWay();
        EventDispatcher.TriggerEvent(InquiryGameSystem.OnGearTipShow);
        VituralInputManager.Instance?.OnTipViewOpenOrClose(true);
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
        waiting.Clear();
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

    private IEnumerator WhileShown()
    {
        while (Object.Active)
            yield return null;
    }

    // The gears themselves are saved, and only what would follow their cards is not.
    private void NoteRest(StoryToCome story)
    {
        if (Object.Active)
            story.EventList.AddRange(waiting.Select(static next => next.Gear).Prepend(_CurGearData!).Select(static gear => gear.EventID).Where(static id => id != 0));
    }

    private void OnTipClosed()
    {
        Object.Active = false;
        EventDispatcher.TriggerEvent(InquiryGameSystem.OnGearTipClose);
        EventDispatcher.TriggerEvent(LittleGameSystem.RecoverGameControl);
        NewEventListener.PushIfAny(_CurGearData!.EventID);
        _CurCloseCallbackAction?.Invoke();
        VituralInputManager.Instance?.OnTipViewOpenOrClose(false);
        if (waiting.TryDequeue(out var next))
            ShowTip(next.Gear, next.WhenClosed);
    }
}
