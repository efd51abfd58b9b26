using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>The "icon.ico" of the content, on the window or wherever the system shows which programs run.</summary>
internal static unsafe class WindowIcon
{
    /// <summary>Of the picture that is taken from the file. Systems make it smaller, but seldom larger.</summary>
    private const int Side = 128;

    public static void Show(SDL_Window* window, string? contentFolder)
    {
        // Windows finds it in the program's own file, and takes the right size for each place.
        if (OperatingSystem.IsWindows() || contentFolder is null)
            return;
        using var picture = SKBitmap.Decode(Path.Combine(contentFolder, "icon.ico"), new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        if (picture is null)
            return;
        var surface = SDL_CreateSurfaceFrom(Side, Side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
