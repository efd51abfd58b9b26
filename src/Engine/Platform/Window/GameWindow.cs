using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>The native window, and a way to get a picture into it.</summary>
internal abstract unsafe class GameWindow : IDisposable
{
    protected GameWindow(SDL_Window* handle)
    {
        Handle = handle;
        SDL_SetWindowMinimumSize(handle, 320, 180);
        SDL_ShowWindow(handle);
    }

    public static PixelSize DesktopSize => SDL_GetDesktopDisplayMode(SDL_GetPrimaryDisplay()) is not null and var mode
        ? PixelsOf(*mode)
        : new(Screen.Width, Screen.Height);

    public SDL_Window* Handle { get; }

    /// <summary>None when the processor draws.</summary>
    public virtual GRContext? Gpu => null;

    /// <summary>In real pixels.</summary>
    public PixelSize Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return new(Math.Max(1, width), Math.Max(1, height));
        }
        set => SDL_SetWindowSize(Handle, (int)(value.Width / Density), (int)(value.Height / Density));
    }

    /// <summary>Pixels in one of the points that the window system counts in.</summary>
    public float Density => Math.Max(1, SDL_GetWindowPixelDensity(Handle));

    /// <exception cref="PlatformException">There is no display, or OpenGL was demanded and is missing.</exception>
    public static GameWindow Open(EngineOptions options)
    {
        StartVideo();
        SystemAllocator.ReturnLargeBlocks();
        var size = options.WindowSize ?? new(DesktopSize.Width * 3 / 4, DesktopSize.Height * 3 / 4);
        if (options.Drawing != Drawing.Processor && GlWindow.TryOpen(options.ProductName, size, options.Drawing == Drawing.OpenGl) is { } accelerated)
            return accelerated;
        if (options.Drawing == Drawing.OpenGl)
            throw new PlatformException("OpenGL is not available. Install a graphics driver (Debian: apt install libgl1 libgl1-mesa-dri).");
        var handle = CreateHidden(options.ProductName, size, 0);
        return handle is not null ? new RasterWindow(handle) : throw new PlatformException($"the display refuses a window: {SDL_GetError()}");
    }

    public List<PixelSize> DisplaySizes()
    {
        var sizes = new List<PixelSize>();
        using var modes = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(Handle));
        for (var i = 0; i < (modes?.Count ?? 0); i++)
            sizes.Add(PixelsOf(modes![i]));
        return [.. sizes.DefaultIfEmpty(DesktopSize).Distinct().OrderBy(size => (size.Width, size.Height))];
    }

    public abstract SKCanvas BeginFrame(PixelSize size);

    /// <summary>What the frame shows; not to be asked once it is shown.</summary>
    public abstract SKBitmap ReadBack(Bounds area);

    public abstract void Show();

    public virtual void Dispose()
    {
        SDL_DestroyWindow(Handle);
        SDL_Quit();
    }

    protected static SDL_Window* CreateHidden(string title, PixelSize size, SDL_WindowFlags flags)
    {
        // There is no window yet to ask, and it is to be counted in points.
        var mode = SDL_GetDesktopDisplayMode(SDL_GetPrimaryDisplay());
        var density = mode is null ? 1 : Math.Max(1, mode->pixel_density);
        return SDL_CreateWindow(
            title, (int)(size.Width / density), (int)(size.Height / density),
            flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
    }

    private static PixelSize PixelsOf(SDL_DisplayMode mode) => new((int)(mode.w * mode.pixel_density), (int)(mode.h * mode.pixel_density));

    private static void StartVideo()
    {
        var (x11, wayland) = (Environment.GetEnvironmentVariable("DISPLAY"), Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(x11) && string.IsNullOrEmpty(wayland))
            throw new PlatformException("there is no display. Start it from a desktop, or under a virtual one (Debian: apt install xvfb, then xvfb-run).");
        try
        {
            // Named, because the library would fall back to a display that nobody can see.
            if (OperatingSystem.IsLinux())
                SDL_SetHint(SDL_HINT_VIDEO_DRIVER, string.IsNullOrEmpty(wayland) ? "x11" : "wayland,x11");

            // Fingers and the mouse are kept apart here; the engine decides itself where one stands for the other.
            SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
            SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");

            // A pen hovers and has buttons: it is a mouse, and would be a finger as well.
            SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");

            // Unfinished words are drawn in the field itself; the system shows only what can be chosen.
            SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
            if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
                throw new PlatformException($"the display cannot be opened ({SDL_GetError()}). Check that it runs, and that its libraries are there (Debian: apt install libx11-6 libxext6).");
        }
        catch (DllNotFoundException)
        {
            throw new PlatformException("the library SDL3 cannot be loaded. Build the game on this machine, so that it gets the right one.");
        }
    }
}
