namespace Duskwharf;

public enum KeyLook
{
    Normal,
    Focus,
    Pressed,
}

/// <summary>
/// The body of a key, on a canvas or in the scene. It sinks while it is pressed, with what is printed on it. Of all keys, the
/// one that was last pointed at or chosen has the ring; where the keys steer the pointer, it is the one under that. With an
/// AudioSource it can be heard.
/// </summary>
public sealed class KeyCap : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public required Sprite UpSprite, DownSprite;
    public required SceneObject Print, Ring;

    /// <summary>How far it sinks: on a canvas in pixels.</summary>
    public float Travel = 6;

    private static readonly Latest<KeyCap> ringed = new();

    private bool isDown;

    /// <summary>What shows the looks of a key: its print, or itself if it has no such body.</summary>
    public static SceneObject PrintOf(SceneObject key) => key.Get<KeyCap>()?.Print ?? key;

    /// <summary>For a puzzle that works its keys by itself. A normal key keeps the ring until another takes it.</summary>
    public void Show(KeyLook look)
    {
        Sink(look == KeyLook.Pressed);
        if (look == KeyLook.Focus)
            TakeRing();
    }

    public void TakeRing()
    {
        ringed.Value?.Ring.Active = false;
        (ringed.Value, Ring.Active) = (this, true);
    }

    public void OnPointerEnter(PointerInfo pointer) => TakeRing();

    public void OnPointerExit(PointerInfo pointer)
    {
        if (Object.GetAbove<PointerSteering>() is not null)
            Ring.Active = false;
    }

    public void OnPointerDown(PointerInfo pointer) => Sink(true);

    public void OnPointerUp(PointerInfo pointer) => Sink(false);

    protected override void OnDeactivate() => Sink(false);

    private void Sink(bool down)
    {
        if (down == isDown)
            return;
        isDown = down;
        if (down)
            Object.Get<AudioSource>()?.Play();
        Print.LocalPosition += new Vector3(0, down ? -Travel : Travel, 0);
        if (Object.Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = down ? DownSprite : UpSprite;
        else
            Object.Get<Image>()?.Sprite = down ? DownSprite : UpSprite;
    }
}
