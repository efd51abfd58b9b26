using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>A window that the processor draws, for machines without a graphics card.</summary>
internal sealed unsafe class RasterWindow : GameWindow
{
    private BandedSurface? surface;

    public RasterWindow(SDL_Window* handle)
        : base(handle)
    {
        // These two can take plain pixels. Left alone, the library would send them through the imitated OpenGL.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    }

    public override SKCanvas BeginFrame(PixelSize size)
    {
        if (surface?.Size != size)
        {
            surface?.Dispose();
            surface = new BandedSurface(size);
        }
        return surface.Record();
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
        var shown = SDL_GetWindowSurface(Handle);
        if (shown is null)
            return;
        SDL_ConvertPixels(
            Math.Min(shown->w, pixels.Width), Math.Min(shown->h, pixels.Height),
            SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, pixels.GetPixels(), pixels.RowBytes, shown->format, shown->pixels, shown->pitch);
        SDL_UpdateWindowSurface(Handle);
    }

    public override void Dispose()
    {
        surface?.Dispose();
        base.Dispose();
    }
}
