/*
 * Opens the guide on release, provided the press was accepted on the button and the pointer has
 * not left it since.
 */
namespace Duskwharf;

/// <summary>Opens the guide of the gear board.</summary>
public sealed class GearGuideButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    public required CaseReductionManager GameMananger;
    public required Image TargetGraphic;
    public Sprite? NormalSprite, HilightedSprite;

    private bool _IsPressed;

    /// <summary>A gear is held.</summary>
    [NotData]
    public bool IsLoseControl { get; set; }

    public void OnPointerDown(PointerInfo pointer)
    {
        // IsLoseControl comes first, so TakesPress is not asked while a gear is held.
        if (!IsLoseControl && GameMananger.TakesPress())
            Show(isPressed: true);
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (!_IsPressed)
            return;
        Show(isPressed: false);
        GameMananger.ShowTipView();
    }

    public void OnPointerExit(PointerInfo pointer) => Show(isPressed: false);

    /// <summary>
    /// Flag and sprite change together; a pointer exit resets both, so a later release does
    /// nothing.
    /// </summary>
    private void Show(bool isPressed) => (_IsPressed, TargetGraphic.Sprite) = (isPressed, isPressed ? HilightedSprite : NormalSprite);
}
