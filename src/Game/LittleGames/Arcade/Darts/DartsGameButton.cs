namespace Duskwharf;

/// <summary>A button beside the dart board. The sight chooses it, or the pointer of a player who has no dart.</summary>
public sealed class DartsGameButton : FlashingButton, IPointerEnter, IPointerExit, IPointerClick
{
    public Status InitialStatus;

    private DartsShotGame? HostGame;

    public Action? OnClickAction { get; set; }

    [NotData]
    public bool IsUseMouseInput { get; set; }

    private SpriteRenderer ButtonSpriteRenderer => field ??= Object.Need<SpriteRenderer>();

    public void Initialize(DartsShotGame game) => (HostGame, ButtonStatus) = (game, InitialStatus);

    public void OnPointerEnter(PointerInfo pointer) => Choose(IsUseMouseInput, Status.Focus);

    public void OnPointerExit(PointerInfo pointer) => Choose(IsUseMouseInput, Status.Normal);

    // The sight only reaches it in the next physics step, and a finger has gone by then.
    public void OnPointerClick(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false })
            OnClicked();
    }

    public void OnClicked()
    {
        Flash();
        OnClickAction?.Invoke();
    }

    protected override void Show(Sprite? sprite) => ButtonSpriteRenderer.Sprite = sprite;

    protected override void OnAreaEnter(Contact contact) => Choose(HostGame is { IsLoseControl: false }, Status.Focus);

    protected override void OnAreaExit(Contact contact) => Choose(HostGame is not null, Status.Normal);

    protected override void OnFrame()
    {
        if (HostGame is { IsHaveDart: true, IsLoseControl: false } && ButtonStatus == Status.Focus && InputControl.GetAKeyDownInGamePlaySystem())
            OnClicked();
    }

    private void Choose(bool isAllowed, Status status)
    {
        if (isAllowed)
            ButtonStatus = status;
    }
}
