namespace Duskwharf;

/// <summary>The look of a button in the scene. What it does is the matter of the button beside it.</summary>
public sealed class NahLockMouseOperButton : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public Sprite? NormalSprite, FocusSprite, PressedSprite;
    public required AuxiliaryUnlockMananger HostGame;

    private KeyLook ButtonStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Object.Need<SpriteRenderer>().Sprite = value == KeyLook.Pressed ? PressedSprite : value == KeyLook.Focus ? FocusSprite : NormalSprite;
        }
    }

    public void OnPointerEnter(PointerInfo pointer) => Change(KeyLook.Normal, KeyLook.Focus);

    public void OnPointerExit(PointerInfo pointer) => ButtonStatus = KeyLook.Normal;

    public void OnPointerDown(PointerInfo pointer) => Change(KeyLook.Focus, KeyLook.Pressed);

    public void OnPointerUp(PointerInfo pointer) => Change(KeyLook.Pressed, KeyLook.Focus);

    protected override void OnDeactivate() => ButtonStatus = KeyLook.Normal;

    private void Change(KeyLook from, KeyLook to)
    {
        if (ButtonStatus == from && !HostGame.IsLoseControl)
            ButtonStatus = to;
    }
}
