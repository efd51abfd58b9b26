namespace Engine2D;

public readonly record struct PixelSize(int Width, int Height)
{
    /// <summary>The largest box of the game's shape that fits, centred and on whole pixels.</summary>
    internal Bounds Picture
    {
        get
        {
            var room = new Vector2(Width, Height);
            var size = Vector2.Round(Screen.Size * Math.Min(room.X / Screen.Width, room.Y / Screen.Height));
            var corner = Vector2.Truncate((room - size) / 2);
            return new(corner, corner + size);
        }
    }

    /// <summary>From a pixel of the window, y down, to reference pixels, y up.</summary>
    internal Vector2 ToScreen(Vector2 pixel) => new Vector2(pixel.X - Picture.Min.X, Picture.Max.Y - pixel.Y) / Picture.Size * Screen.Size;

    /// <summary>The way back.</summary>
    internal Vector2 ToPixel(Vector2 place) => Picture.At(new Vector2(place.X, Screen.Height - place.Y) / Screen.Size);
}

/// <summary>The real window, in real pixels. Only the settings have business here.</summary>
public static class Display
{
    /// <summary>The size of the window when it is neither full screen nor maximised.</summary>
    public static PixelSize Size => Host.WindowSize;

    /// <summary>The size at which the monitor runs.</summary>
    public static PixelSize DesktopSize => Host.DesktopSize;

    /// <summary>What the monitor offers, from small to large.</summary>
    public static IReadOnlyList<PixelSize> Sizes => Host.DisplaySizes;

    /// <summary>Reads what the window system has done, which may be later than asked, or never.</summary>
    public static bool FullScreen
    {
        get => Host.FullScreen;
        set => Host.FullScreen = value;
    }

    /// <summary>As large as the desktop lets a window be. Only the player ends that.</summary>
    public static bool Maximized
    {
        get => Host.Maximized;
        set => Host.Maximized = value;
    }

    /// <summary>At most 60: some things move by a fixed amount in each frame.</summary>
    public static int FrameRate
    {
        get => Host.FrameRate;
        set => Host.FrameRate = value is > 0 and < 60 ? value : 60;
    }

    private static Host Host => World.Current.Host;

    public static void SetSize(int width, int height) => Host.WindowSize = new(width, height);
}
