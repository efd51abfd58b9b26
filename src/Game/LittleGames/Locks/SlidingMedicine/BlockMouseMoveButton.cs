/*
 * Turns a click on a box's arrow into a move request to its game. Entering focuses it while the
 * game has control, leaving sets it back, and a click counts only while it is focused. The game
 * answers through OnClicked when it tries the move, so keys flash it too.
 */
namespace Duskwharf;

/// <summary>An arrow on a box, for the pointer.</summary>
public sealed class BlockMouseMoveButton : FlashingButton, IPointerEnter, IPointerExit, IPointerClick
{
    public Direction MoveDirection;
    public required SpriteRenderer SpriteRenderer;

    [NotData]
    public AcquireMedicamentGame? HostGame { get; set; }

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false })
            ButtonStatus = Status.Focus;
    }

    public void OnPointerExit(PointerInfo pointer) => ButtonStatus = Status.Normal;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (ButtonStatus == Status.Focus && HostGame is { IsLoseControl: false })
            HostGame.OnMoveButtonClicked(this);
    }

    /// <summary>Shows it pressed for a moment.</summary>
    public void OnClicked()
    {
        if (!IsFlashing)
            Flash();
    }

    protected override void Show(Sprite? sprite) => SpriteRenderer.Sprite = sprite;
}
