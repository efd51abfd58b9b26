namespace Duskwharf;

/// <summary>A key that is dead until the hand has been read.</summary>
public sealed class CageLockKeypad : Component, IPointerEnter, IPointerDown, IPointerUp
{
    public LockKeypad.Value KeyCode;

    /// <summary>What is printed on it, in its three looks.</summary>
    public required Image TargetGraphic;

    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    /// <summary>The digit as the display shows it.</summary>
    public Sprite? InputSprite;

    private CageLockGame? _HostGame;

    [NotData]
    public KeyLook State
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            TargetGraphic.Sprite = value == KeyLook.Pressed ? PressedSprite : value == KeyLook.Focus ? FocusSprite : NormalSprite;
            Object.Get<KeyCap>()?.Show(value);
        }
    }

    private bool CanBeUsed => _HostGame is { IsLoseControl: false, IsInSecondStage: true };

    public void Initialize(CageLockGame game)
    {
        _HostGame = game;
        if (game.IsInSecondStage)
            OnScanningDone();
    }

    public void OnScanningDone() => TargetGraphic.Sprite = NormalSprite;

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (CanBeUsed)
            _HostGame!.KeyIndex = _HostGame.IndexOf(this);
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (!CanBeUsed)
            return;

        // The pointer may have come before the key could be used.
        OnPointerEnter(pointer);
        State = KeyLook.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (State == KeyLook.Pressed)
            _HostGame!.OnKeypadClick();
    }
}
