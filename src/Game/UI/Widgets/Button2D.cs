namespace Duskwharf;

/// <summary>A key drawn in the scene. Whoever reads the pointer or the pad finds it by its shape and presses it.</summary>
public sealed class Button2D : Component
{
    public required Sprite UpSprite, DownSprite;

    /// <summary>On a keypad: the digit, unless one of the next two says that the key confirms or deletes.</summary>
    public int BindNumber;

    public bool Sure, Delete;

    private SpriteRenderer _SpriteRender = null!;

    [NotData]
    public Action? OnButtonDown { get; set; }

    [NotData]
    public Action? OnButtonUp { get; set; }

    public void OnDownClick()
    {
        _SpriteRender.Sprite = DownSprite;
        Object.Get<KeyCap>()?.Show(KeyLook.Pressed);
        OnButtonDown?.Invoke();
    }

    /// <param name="isClick">False when it was let go elsewhere.</param>
    public void OnUpClick(bool isClick)
    {
        _SpriteRender.Sprite = UpSprite;
        Object.Get<KeyCap>()?.Show(KeyLook.Normal);
        if (isClick)
            OnButtonUp?.Invoke();
    }

    protected override void OnCreate()
    {
        _SpriteRender = Object.Need<SpriteRenderer>();
        _SpriteRender.Sprite = UpSprite;
        Object.Add(new BoxShape { Area = true, Size = UpSprite.Bounds.Size, Offset = UpSprite.Bounds.Center });
    }
}
