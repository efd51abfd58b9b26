namespace Duskwharf;

/// <summary>A bindable property calls it when it is added, and whenever the value changes.</summary>
public interface IBinder
{
    void OnValueChange<T>(T value);
}

/// <summary>Shows the sprite that a value names.</summary>
public sealed class SpriteBinder(Image image) : IBinder
{
    public void OnValueChange<T>(T value) => image.Sprite = SpriteAltasManager.Find($"{value}");
}
