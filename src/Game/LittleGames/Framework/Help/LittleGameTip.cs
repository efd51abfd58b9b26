using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A puzzle's rule, opened by its button or by holding the help key while a line fills.</summary>
public sealed class LittleGameTip : Component
{
    public required LittleGameVirtualButton TipButton, CloseButton;

    /// <summary>Shown while it is open.</summary>
    public required SceneObject TipBlock;

    /// <summary>Has the states "Open" and "Close". Its object is the page.</summary>
    public required Animator TipAnimator;

    public required Animator LineAnimator;

    /// <summary>Seconds before the line begins.</summary>
    public float PressTime = 0.5f;

    private readonly Slot closing = new();
    private float PressedTime;

    /// <summary>It cannot be opened.</summary>
    [NotData]
    public bool IsLock
    {
        get;
        set => TipButton.interactable = !(field = value);
    }

    public bool IsOpen { get; private set; }

    public void Show()
    {
        if (IsLock || IsOpen)
            return;
        HelpKeyUp();
        closing.Stop();
        IsOpen = TipBlock.Active = TipAnimator.Object.Active = true;
        TipAnimator.Play("Open");
        EventDispatcher.TriggerEvent(LoseGameControl);
    }

    public void Hide()
    {
        if (!IsOpen)
            return;
        IsOpen = TipBlock.Active = false;
        closing.Routine = RunNow(Closing());
    }

    /// <summary>Its puzzle calls it in every frame in which the key is held.</summary>
    public void PressHelpKey()
    {
        if (IsLock || IsOpen || (PressedTime += Clock.Step) <= PressTime)
            return;
        if (!LineAnimator.Object.Active)
        {
            LineAnimator.Object.Active = true;
        }
        else if (LineAnimator.Time > 1)
        {
            LineAnimator.Object.Active = false;
            Show();
        }
    }

    public void HelpKeyUp()
    {
        if (IsOpen)
            return;
        PressedTime = 0;
        LineAnimator.Object.Active = false;
    }

    protected override void OnCreate()
    {
        TipButton.onClick += Show;
        CloseButton.onClick += Hide;
        TipAnimator.Object.Need<Page>().OnBack = Hide;
    }

    private IEnumerator Closing()
    {
        yield return AnimatorUtil.WaitForAnimPlayOver(TipAnimator, "Close");
        TipAnimator.Object.Active = false;
        EventDispatcher.TriggerEvent(RecoverGameControl);
    }
}

/// <summary>Explains the controls of a view: a page over it.</summary>
public sealed class LittleGameTipView : Component
{
    /// <summary>Has a state "TipsGuideClose".</summary>
    public required Animator ViewAnimator;

    public InputAutoTip? InputTip;

    public required CustomUIButton CloseButton;

    private const float CloseSeconds = 0.383f;

    private bool IsClosed;

    public bool IsCloseStarted { get; private set; }

    /// <summary>Stops a close that is about to come.</summary>
    [NotData]
    public bool IsCloseCancel { get; set; }

    public void Open()
    {
        if (Object.Active)
            return;
        IsClosed = IsCloseStarted = IsCloseCancel = false;
        Object.Active = true;
    }

    public void Close()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        ViewAnimator.Play("TipsGuideClose");
        Later(CloseSeconds, () =>
        {
            Object.Active = false;
            EventDispatcher.TriggerEvent(OnTipViewClosed);
        });
    }

    /// <summary>Closes a moment later, unless that is cancelled.</summary>
    public IEnumerator TryCloseTip()
    {
        IsCloseStarted = true;
        yield return InputAutoTip.ShowPress(InputTip);
        if (!IsCloseCancel)
            Close();
        IsCloseCancel = false;
    }

    protected override void OnCreate() => CloseButton.OnclickAction = Close;
}

/// <summary>A prompt with a waiting and an active look, for each device: the children "QtePre" and "Qte" of its variants.</summary>
public sealed class LittleGameQTEObject : Component, IPointerEnter, IPointerExit
{
    /// <summary>Written by its puzzle.</summary>
    public bool IsOnPreStatus = true;

    public bool IsOnFocus { get; private set; }

    public void OnPointerEnter(PointerInfo pointer) => IsOnFocus = true;

    public void OnPointerExit(PointerInfo pointer) => IsOnFocus = false;

    public void UpdateQTETip(InputAutoTip tip)
    {
        if (tip.CurUseRoot is { } root)
            (root.Need("Qte").Active, root.Need("QtePre").Active) = (!IsOnPreStatus, IsOnPreStatus);
    }

    protected override void OnCreate() => Object.GetBelow<InputAutoTip>(inactiveToo: true)?.CallBackFromUpdate = UpdateQTETip;
}
