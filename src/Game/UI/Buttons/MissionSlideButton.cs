/*
 * Tracks whether the pointer is on the button and whether it is held, and picks one of three
 * sprites from that. Each pointer event passes through Note, which stores both flags and then has
 * ShowSliding choose the look, with pressed before focus before normal.
 */
namespace Duskwharf;

/// <summary>Scrolls a list for as long as it is held. The list asks <see cref="IsClicking"/>.</summary>
public sealed class MissionSlideButton : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public required Image TargetGraphic;
    public Sprite? NormalSprite, FocusSprite, PressSprite;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public Status ButtonStatus
    {
        get;
        set => TargetGraphic.Sprite = (field = value) == Status.Pressed ? PressSprite : value == Status.Focus ? FocusSprite : NormalSprite;
    }

    public bool IsFocus { get; private set; }

    public bool IsClicking { get; private set; }

    /// <summary>Looks pressed while keys or the wheel do its work.</summary>
    public void ShowSliding(bool isSliding) => ButtonStatus = isSliding || IsClicking ? Status.Pressed : IsFocus ? Status.Focus : Status.Normal;

    public void OnPointerEnter(PointerInfo pointer) => Note(true, IsClicking);

    /// <summary>
    /// Leaving does not end the hold: IsClicking is passed on unchanged and the button goes on
    /// looking pressed until the release.
    /// </summary>
    public void OnPointerExit(PointerInfo pointer) => Note(false, IsClicking);

    public void OnPointerDown(PointerInfo pointer) => Note(IsFocus, true);

    public void OnPointerUp(PointerInfo pointer) => Note(IsFocus, false);

    /// <summary>
    /// Clears both flags, so that a button hidden while held does not go on scrolling when it
    /// returns.
    /// </summary>
    protected override void OnDeactivate() => Note(false, false);

    private void Note(bool isFocus, bool isClicking)
    {
        (IsFocus, IsClicking) = (isFocus, isClicking);
        // False means only that nothing else is sliding the list; a held button still looks
        // pressed, because ShowSliding checks IsClicking itself.
        ShowSliding(false);
    }
}
