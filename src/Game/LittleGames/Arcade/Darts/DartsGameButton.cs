namespace Duskwharf;

/// <summary>A button beside the dart board. The sight chooses it, or the pointer of a player who has no dart.</summary>
public sealed class DartsGameButton : Component, IPointerEnter, IPointerExit, IPointerClick
{
    public Sprite? NormalSprite, FocusSprite, PressedSprite;
    public Status InitialStatus;

    private const float FlashSeconds = 0.0725f;

    private readonly Slot flashing = new();
    private DartsShotGame? HostGame;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    public Action? OnClickAction { get; set; }

    [NotData]
    public bool IsUseMouseInput { get; set; }

    [NotData]
    public Status ButtonStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            ShowStatus();
        }
    }

    private SpriteRenderer ButtonSpriteRenderer => field ??= Object.Need<SpriteRenderer>();

    public void Initialize(DartsShotGame game) => (HostGame, ButtonStatus) = (game, InitialStatus);

    public void OnPointerEnter(PointerInfo pointer) => Choose(IsUseMouseInput, Status.Focus);

    public void OnPointerExit(PointerInfo pointer) => Choose(IsUseMouseInput, Status.Normal);

    public void OnPointerClick(PointerInfo pointer)
    {
        if (IsUseMouseInput)
            OnClicked();
    }

    public void OnClicked()
    {
        if (!flashing.Running)
            flashing.Routine = Run(Flash());
    }

    protected override void OnAreaEnter(Contact contact) => Choose(HostGame is { IsLoseControl: false }, Status.Focus);

    protected override void OnAreaExit(Contact contact) => Choose(HostGame is not null, Status.Normal);

    protected override void OnFrame()
    {
        if (HostGame is { IsHaveDart: true, IsLoseControl: false } && ButtonStatus == Status.Focus && (InputControl.GetAKeyDownInGamePlaySystem() || Mouse.Down(0)))
            OnClicked();
    }

    private void Choose(bool isAllowed, Status status)
    {
        if (isAllowed)
            ButtonStatus = status;
    }

    private IEnumerator Flash()
    {
        ButtonSpriteRenderer.Sprite = PressedSprite;
        yield return Wait.RealSeconds(FlashSeconds);
        ShowStatus();
        OnClickAction?.Invoke();
    }

    private void ShowStatus() =>
        ButtonSpriteRenderer.Sprite = ButtonStatus == Status.Focus ? FocusSprite : ButtonStatus == Status.Pressed ? PressedSprite : NormalSprite;
}
