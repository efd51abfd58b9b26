namespace Duskwharf.LittleGame.UI.Widget;

/// <summary>A plain button of three sprites. Keys show their focus and presses by writing <see cref="CurrentState"/>.</summary>
public abstract class ThreeSpriteButton : Component, IPointerDown
{
    public Sprite? NormalStateSprite;
    public Sprite? FocusStateSprite;
    public Sprite? PressedStateSprite;

    /// <summary>It takes neither presses nor clicks.</summary>
    public bool IsLoseControl;

    public enum State
    {
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public State CurrentState
    {
        get;
        set
        {
            (LastState, field) = (field, value);
            if (Enum.IsDefined(value))
                Show(value == State.Pressed ? PressedStateSprite : value == State.Focus ? FocusStateSprite : NormalStateSprite);
        }
    }

    /// <summary>The one before the current one.</summary>
    protected State LastState { get; private set; }

    public virtual void OnPointerDown(PointerInfo pointer)
    {
        if (!IsLoseControl)
            CurrentState = State.Pressed;
    }

    protected abstract void Show(Sprite? sprite);

    // The press that has put its page away ends where nobody sees it.
    protected override void OnDeactivate() => CurrentState = State.Normal;
}

/// <summary>One that reports nothing but its clicks.</summary>
public abstract class ClickButton : ThreeSpriteButton
{
    public Action? OnclickAction;

    protected void Click()
    {
        if (IsLoseControl)
            return;
        CurrentState = State.Focus;
        OnclickAction?.Invoke();
    }
}

/// <summary>On a canvas.</summary>
public class CustomUIButton : ClickButton, IPointerClick
{
    public required Image TargetGraphic;

    /// <summary>Played each time it is given the focus.</summary>
    public AudioSource? AudioChoose;

    public virtual void OnPointerClick(PointerInfo pointer) => Click();

    protected override void OnFrame()
    {
        if (Mouse.Up(0))
            CurrentState = State.Normal;
    }

    protected override void Show(Sprite? sprite)
    {
        if (CurrentState == State.Focus)
            AudioChoose?.Play();
        TargetGraphic.Sprite = sprite;
    }
}

/// <summary>In the scene, with a shape. It acts wherever the pointer is let go.</summary>
public sealed class Custom2DButton : ClickButton, IPointerUp
{
    public required SpriteRenderer TargetGraphic;

    public void OnPointerUp(PointerInfo pointer) => Click();

    protected override void Show(Sprite? sprite) => TargetGraphic.Sprite = sprite;
}
