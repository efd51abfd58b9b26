namespace Duskwharf;

/// <summary>A button of three sprites that follows the pointer and reports each of its steps. Any release counts as a click.</summary>
public sealed class AdaptableUIButton : Component, IPointerEnter, IPointerDown, IPointerUp, IPointerExit
{
    public required Image TargetGraphic;
    public Sprite? NormalStateSprite, FocusStateSprite, PressedStateSprite;

    /// <summary>It only notices the pointer leaving.</summary>
    public bool IsLoseControl;

    public Action? OnPointerEnterAction, OnPointerExitAction, OnPointerDownAction, OnPointerClickAction;

    private State _LastState;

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
            (_LastState, field) = (field, value);
            TargetGraphic.Sprite = (value == State.Pressed ? PressedStateSprite : value == State.Focus ? FocusStateSprite : NormalStateSprite)
                ?? TargetGraphic.Sprite;
        }
    }

    public void OnPointerEnter(PointerInfo pointer) => Go(State.Focus, OnPointerEnterAction);

    public void OnPointerDown(PointerInfo pointer) => Go(State.Pressed, OnPointerDownAction);

    public void OnPointerUp(PointerInfo pointer) => Go(_LastState, OnPointerClickAction);

    public void OnPointerExit(PointerInfo pointer)
    {
        CurrentState = State.Normal;
        OnPointerExitAction?.Invoke();
    }

    protected override void OnDeactivate() => CurrentState = State.Normal;

    private void Go(State state, Action? report)
    {
        if (IsLoseControl)
            return;
        CurrentState = state;
        report?.Invoke();
    }
}
