/*
 * Holds the small parts of the operation hints: icons that show and hide a page, buttons with a
 * sprite and sound for their looks, a skip button, and two helpers that hide an object during a
 * dialogue or hold one at a corner of the screen. The parts do not call one another; their users
 * set CurStatus and the click actions. Both CurStatus setters act only on a change, so one
 * assignment brings sprite, sound or page along.
 */
namespace Duskwharf.OlderViews;

/// <summary>Stands for a page, which is there while the icon is selected.</summary>
public sealed class OperTipViewIcon : Component
{
    public required SceneObject ViewObject;
    public required Image TargetGraphic;
    public Sprite? NormalSprite, SelectedSprite;

    public enum Status
    {
        Normal,
        Select,
    }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            // A new icon already counts as Normal, so setting Normal first changes nothing, and
            // sprite and page stay as the scene has them.
            if (field == value)
                return;
            field = value;
            (TargetGraphic.Sprite, ViewObject.Active) = value == Status.Select ? (SelectedSprite, true) : (NormalSprite, false);
        }
    }
}

/// <summary>Turns a page.</summary>
public sealed class OperTipViewSwitchButton : ThreeLooks, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public required Image TargetGraphic;
    public AudioSource? AudioChoose, AudioClick;

    private const float FlashSeconds = 0.085f;

    private readonly Slot OnclickSimulateTask = new();
    private bool IsFocus;

    [NotData]
    public Action? OnClickAction { get; set; }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            (value == Status.Pressed ? AudioClick : value == Status.Focus ? AudioChoose : null)?.Play();
            TargetGraphic.Sprite = SpriteOf(value);
        }
    }

    /// <summary>
    /// Where the button returns after a press: to Focus while the pointer is over it, otherwise to
    /// Normal.
    /// </summary>
    private Status Resting => IsFocus ? Status.Focus : Status.Normal;

    /// <summary>Only looks as if it were pressed.</summary>
    public void SimulateOnclick()
    {
        // A call during a flash is ignored, so quick repeats do not stretch it.
        if (!OnclickSimulateTask.Running)
            OnclickSimulateTask.Routine = RunNow(Flash());
    }

    public void OnPointerEnter(PointerInfo pointer)
    {
        IsFocus = true;
        CurStatus = Status.Focus;
    }

    public void OnPointerExit(PointerInfo pointer)
    {
        IsFocus = false;
        CurStatus = Status.Normal;
    }

    public void OnPointerDown(PointerInfo pointer) => CurStatus = Status.Pressed;

    public void OnPointerUp(PointerInfo pointer)
    {
        // The look is restored before the action runs, so an action that sets CurStatus has the
        // last word.
        CurStatus = Resting;
        OnClickAction?.Invoke();
    }

    private IEnumerator Flash()
    {
        CurStatus = Status.Pressed;
        yield return Wait.Seconds(FlashSeconds);
        // Read only after the wait, so a pointer that came or went meanwhile decides the look.
        CurStatus = Resting;
    }
}

public sealed class OperTipViewSkipButton : Component, IPointerClick
{
    [NotData]
    public Action? OnclickAciton { get; set; }

    public void OnPointerClick(PointerInfo pointer) => OnclickAciton?.Invoke();
}

/// <summary>Makes room for a conversation.</summary>
public sealed class OperTipShowHideListener : GameComponent
{
    /// <summary>
    /// Having switched its own object off, it must still hear the close event to switch it on
    /// again.
    /// </summary>
    protected override bool ListensWhileInactive => true;

    protected override void OnListen()
    {
        Listen(GameEvent.LittleGameSystem.OnDialogViewOpen, () => Object.Active = false);
        Listen(GameEvent.LittleGameSystem.OnDialogViewClose, () => Object.Active = true);
    }
}

/// <summary>Keeps a hint at the lower right corner of the screen.</summary>
public sealed class OperationTipPositionAdapter : Component
{
    public float OffsetToScreenRightSide, OffsetToScreenBottom;

    private (float Width, Vector2 Screen) seen;

    protected override void OnCreate()
    {
        // Pivot (1, 0) is the lower right corner, so Position names that corner: on a screen 1920
        // wide with an offset of 40 it lies at x 1880, however wide the hint is.
        Object.Rect.Pivot = Vector2.UnitX;
        // Places it at once; seen starts as zeros, so a real screen size counts as a change.
        OnFrame();
    }

    protected override void OnFrame()
    {
        var now = (Object.Rect.Size.X, Screen.Size);
        // The offsets are not compared, so a change to them alone shows only when the width or the
        // screen changes next.
        if (now == seen)
            return;
        seen = now;
        Object.Position = Object.Position.WithXY(new(Screen.Width - OffsetToScreenRightSide, OffsetToScreenBottom));
    }
}
