/*
 * Offers another match or the way out through two buttons. A click goes from the button to
 * OnButtonClick of the view, which invokes the action that Initialize gave that button. Initialize
 * must come before Open, because the view acts on its HostGame.
 */
namespace Duskwharf;

/// <summary>Asks after a lost match whether there is to be another.</summary>
public sealed class BlackJackOptionView : Component
{
    public required BlackJackOptionButton ConfirmButton, CancelButton;

    private BlackJackGame? HostGame;

    public void Initialize(BlackJackGame game)
    {
        HostGame = game;
        ConfirmButton.Initialize(this, ContinueGame);
        CancelButton.Initialize(this, QuitGame);
    }

    public void Open()
    {
        HostGame!.IsLoseControl = true;
        Object.Active = true;
    }

    public void Close()
    {
        Object.Active = false;
        // Comes after the view is switched off, because the game reports its control as lost for
        // as long as this object is active.
        HostGame!.IsLoseControl = false;
    }

    public void ContinueGame()
    {
        // Control is not given back here: the new match returns it once its first cards are dealt.
        Object.Active = false;
        HostGame!.ContinueGame();
    }

    public void QuitGame() => Routines.Run(Quit(), this);

    public void OnButtonClick(BlackJackOptionButton button) => button.OnClickAction?.Invoke();

    private IEnumerator Quit()
    {
        Object.Active = false;
        yield return null;
        LittleGameViewEx.ClosePuzzle();
    }
}

public sealed class BlackJackOptionButton : Component, IPointerDown, IPointerClick
{
    public required Image TargetGraphic;
    public Sprite? NormalSprite, FocusSprite;

    private BlackJackOptionView? HostView;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    public Action? OnClickAction { get; private set; }

    private Status _CurStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            TargetGraphic.Sprite = value == Status.Normal ? NormalSprite : FocusSprite;
        }
    }

    public void Initialize(BlackJackOptionView view, Action onClick) => (HostView, OnClickAction) = (view, onClick);

    public void OnPointerDown(PointerInfo pointer) => _CurStatus = Status.Focus;

    public void OnPointerClick(PointerInfo pointer) => HostView?.OnButtonClick(this);

    protected override void OnFrame()
    {
        if (Mouse.Up(0))
            _CurStatus = Status.Normal;
    }

    /// <summary>
    /// A click can switch the view off while the button still has its focus look; resetting it here
    /// lets the next opening start as normal.
    /// </summary>
    protected override void OnDeactivate() => _CurStatus = Status.Normal;
}
