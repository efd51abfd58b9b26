/*
 * Passes pointer clicks and entries on as events and leaves focus to its owner: entering only
 * raises onFocus, and sprite and arrow change when IsFocus is set.
 */
namespace Duskwharf;

/// <summary>Asks for something to read.</summary>
[Needs("ArrowTip")]
public sealed class HandModelTipButton : Component, IPointerEnter, IPointerClick
{
    public Sprite? FocusSprite;

    public event Action? onClick, onFocus;

    [NotData]
    public bool IsFocus
    {
        get;
        set
        {
            field = value;
            MyImage.OverrideSprite = value ? FocusSprite : null;
            Object.Need("ArrowTip").Active = value;
        }
    }

    private Image MyImage => field ??= Object.Need<Image>();

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();

    public void OnPointerEnter(PointerInfo pointer) => onFocus?.Invoke();
}
