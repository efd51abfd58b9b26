namespace Duskwharf;

/// <summary>Something on a screen with a sprite for when it rests, has the focus, or is pressed.</summary>
public abstract class ThreeLooks : Component
{
    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    protected Sprite? SpriteOf(Status status) => status switch { Status.Focus => FocusSprite, Status.Pressed => PressedSprite, _ => NormalSprite };
}
