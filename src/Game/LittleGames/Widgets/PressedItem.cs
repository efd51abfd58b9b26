namespace Duskwharf;

/// <summary>Something on a screen that looks pressed while it is, and acts when it is let go.</summary>
public abstract class PressedItem : Component, IPointerDown, IPointerUp
{
    /// <summary>Without one, it keeps the look that it has.</summary>
    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    public enum ItemState
    {
        Normal,
        Focus,
        Pressed,
    }

    public Func<bool>? CanBeUsed { private get; set; }
    public Action? OnClicked { private get; set; }

    [NotData]
    public ItemState State
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            var image = Object.Need<Image>();
            image.Sprite = (value == ItemState.Pressed ? PressedSprite : value == ItemState.Focus ? FocusSprite : NormalSprite) ?? image.Sprite;
        }
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (CanBeUsed?.Invoke() == true)
            State = ItemState.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (CanBeUsed?.Invoke() == true && State == ItemState.Pressed)
            OnClicked?.Invoke();
    }
}
