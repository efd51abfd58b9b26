namespace Duskwharf;

/// <summary>An arrow on a box, for the pointer.</summary>
public sealed class BlockMouseMoveButton : Component, IPointerEnter, IPointerExit, IPointerDown
{
    public Direction MoveDirection;
    public required SpriteRenderer SpriteRenderer;
    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    private const float FlashSeconds = 0.0725f;

    private readonly Slot flashing = new();

    private enum Status
    {
        Normal,
        Focus,
    }

    [NotData]
    public AcquireMedicamentGame? HostGame { get; set; }

    private Status _BtnStatus
    {
        get;
        set
        {
            field = value;
            ShowStatus();
        }
    }

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false })
            _BtnStatus = Status.Focus;
    }

    public void OnPointerExit(PointerInfo pointer) => _BtnStatus = Status.Normal;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (_BtnStatus == Status.Focus && HostGame is { IsLoseControl: false })
            HostGame.OnMoveButtonClicked(this);
    }

    /// <summary>Shows it pressed for a moment.</summary>
    public void OnClicked()
    {
        if (!flashing.Running)
            flashing.Routine = Run(Flash());
    }

    protected override void OnDeactivate() => _BtnStatus = Status.Normal;

    private IEnumerator Flash()
    {
        SpriteRenderer.Sprite = PressedSprite;
        yield return Wait.RealSeconds(FlashSeconds);
        ShowStatus();
    }

    private void ShowStatus() => SpriteRenderer.Sprite = _BtnStatus == Status.Focus ? FocusSprite : NormalSprite;
}
