namespace Duskwharf;

/// <summary>
/// Gives a button the look of what is chosen for as long as the pointer is on it, which the keys may have taken there. At rest it has its image's own,
/// so that nothing looks chosen before it is.
/// </summary>
public sealed class LitUnderPointer : Component, IPointerEnter, IPointerExit, IPointerDown
{
    public required Image Image;
    public required Sprite Lit;

    public void OnPointerEnter(PointerInfo pointer) => Image.OverrideSprite = Lit;

    public void OnPointerExit(PointerInfo pointer) => Image.OverrideSprite = null;

    /// <summary>The button has a look of its own for that.</summary>
    public void OnPointerDown(PointerInfo pointer) => Image.OverrideSprite = null;

    protected override void OnDeactivate() => Image.OverrideSprite = null;
}
