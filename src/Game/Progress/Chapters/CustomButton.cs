/*
 * Turns pointer and key input into a sprite, a sound and one stored action. Entering selects,
 * pressing down shows the pressed look, and a click ends in Release, which highlights again and
 * then runs the action. Looks and sounds go through Show, which checks IsDisable; Click checks it
 * by itself.
 */
namespace Duskwharf.ChapterProcessUI;

/// <summary>A button of the chapter views. A disabled one changes neither look nor sound, and takes no click.</summary>
public sealed class CustomButton : Component, IPointerEnter, IPointerDown, IPointerClick
{
    public BtnSpriteState SpriteState = new();
    public bool IsDisable;

    private Action? _OnClickAction;

    [NotData]
    public IButtonGroup? ButtonGroup { get; set; }

    private Image _TargetGraphic => field ??= Object.Need<Image>();

    public void SetOnClickAction(Action action) => _OnClickAction = action;

    public void Select()
    {
        // The group is told even when this button is disabled, since only Show and Click look at
        // IsDisable.
        ButtonGroup?.OnFocusChanged(this);
        Highlight();
    }

    public void Deselect() => Show(SpriteState.DisabledSprite, null);

    public void Highlight() => Show(SpriteState.HighlightedSprite, ChapterProcessViewManager.Instance?.AudioChoose);

    public void Press() => Show(SpriteState.PressedSprite, ChapterProcessViewManager.Instance?.AudioPressed);

    public void Click()
    {
        if (!IsDisable)
            _OnClickAction?.Invoke();
    }

    /// <summary>The end of a press, by key or pointer.</summary>
    public void Release()
    {
        // Comes before the action, which may set IsDisable, as FailureView.RestartGame does: after
        // that, Show would return early and the pressed sprite would stay.
        Highlight();
        Click();
    }

    public void OnPointerEnter(PointerInfo pointer) => Select();

    public void OnPointerDown(PointerInfo pointer) => Press();

    public void OnPointerClick(PointerInfo pointer) => Release();

    private void Show(Sprite? sprite, AudioSource? sound)
    {
        if (IsDisable)
            return;
        sound?.Play();
        _TargetGraphic.Sprite = sprite;
    }

    public sealed class BtnSpriteState
    {
        /// <summary>The look without the focus.</summary>
        public Sprite? DisabledSprite;

        public Sprite? HighlightedSprite;
        public Sprite? PressedSprite;
    }
}
