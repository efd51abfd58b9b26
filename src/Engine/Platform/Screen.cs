namespace Engine2D;

/// <summary>The screen as the game sees it: always the same. Other window shapes get black bars.</summary>
public static class Screen
{
    public const int Width = 1920;
    public const int Height = 1080;

    public static Vector2 Size => new(Width, Height);
    public static Bounds Whole => new(0, 0, Width, Height);
    public static Bounds SafeArea => new(World.Current.Options.CutOut, 0, Width - 2 * World.Current.Options.CutOut, Height);
}
