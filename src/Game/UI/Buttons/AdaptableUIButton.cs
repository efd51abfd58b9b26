using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>
/// A button of three sprites that follows the pointer and reports each of its steps. Any release counts as a click. A child
/// "FocusGO", if there is one, marks the focus.
/// </summary>
public sealed class AdaptableUIButton : ThreeSpriteButton, IPointerEnter, IPointerUp, IPointerExit
{
    public required Image TargetGraphic;

    public Action? OnPointerEnterAction, OnPointerExitAction, OnPointerDownAction, OnPointerClickAction;

    public void OnPointerEnter(PointerInfo pointer) => Go(State.Focus, OnPointerEnterAction);

    public override void OnPointerDown(PointerInfo pointer) => Go(State.Pressed, OnPointerDownAction);

    public void OnPointerUp(PointerInfo pointer) => Go(LastState, OnPointerClickAction);

    public void OnPointerExit(PointerInfo pointer)
    {
        CurrentState = State.Normal;
        OnPointerExitAction?.Invoke();
    }

    protected override void Show(Sprite? sprite)
    {
        TargetGraphic.Sprite = sprite ?? TargetGraphic.Sprite;
        Object.Find("FocusGO")?.Active = CurrentState == State.Focus;
    }

    private void Go(State state, Action? report)
    {
        if (IsLoseControl)
            return;
        CurrentState = state;
        report?.Invoke();
    }
}
