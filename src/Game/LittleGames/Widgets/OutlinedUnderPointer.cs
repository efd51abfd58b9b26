using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Shows that a thing in the scene can be taken. Its sprites have the material "outline".</summary>
public sealed class OutlinedUnderPointer : Component, IPointerEnter, IPointerExit
{
    public void OnPointerEnter(PointerInfo pointer) => Outline.ShowOutline(Object, true);

    public void OnPointerExit(PointerInfo pointer) => Outline.ShowOutline(Object, false);

    protected override void OnDeactivate() => Outline.ShowOutline(Object, false);
}
