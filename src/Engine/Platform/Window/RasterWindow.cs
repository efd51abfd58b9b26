using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>A window that the processor draws, for machines without a graphics card.</summary>
internal sealed unsafe class RasterWindow : GameWindow
{
    private BandedSurface? surface;
    private SDL_Surface* shown;

    // The memory of what is shown, while the picture is drawn right into it.
    private nint lent;

    public RasterWindow(SDL_Window* handle)
        : base(handle)
    {
        // These two can take plain pixels. Left alone, the library would send them through the imitated OpenGL.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    }

    public override SKCanvas BeginFrame(PixelSize size)
    {
        shown = SDL_GetWindowSurface(Handle);
        var memory = TakesOurPixels(size) ? shown->pixels : 0;
        if (surface?.Size != size || lent != memory)
        {
            surface?.Dispose();
            surface = new BandedSurface(size, lent = memory);
        }
        return surface.RecordAnew();
    }

    public override SKBitmap ReadBack(Bounds area)
    {
        var pixels = surface!.Pixels;
        using var finished = SKSurface.Create(pixels.Info, pixels.GetPixels());
        return finished.ReadBack(area);
    }

    public override void Show()
    {
        // Asking for the pixels draws them, which must happen even if nobody can see them.
        var pixels = surface!.Pixels;
        if (shown is null)
            return;
        if (lent == 0)
        {
            SDL_ConvertPixels(
                Math.Min(shown->w, pixels.Width), Math.Min(shown->h, pixels.Height),
                SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, pixels.GetPixels(), pixels.RowBytes, shown->format, shown->pixels, shown->pitch);
        }
        SDL_UpdateWindowSurface(Handle);
    }

    public override void Dispose()
    {
        surface?.Dispose();
        base.Dispose();
    }

    /// <summary>Nearly every display does. Others, such as one of 16 bits, get a copy.</summary>
    private bool TakesOurPixels(PixelSize size) =>
        shown is not null && shown->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888
        && (shown->w, shown->h, shown->pitch) == (size.Width, size.Height, size.Width * sizeof(uint));
}
