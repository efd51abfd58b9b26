using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>The native window, its OpenGL context, and the surface that is drawn on.</summary>
internal sealed unsafe class GlWindow : IDisposable
{
    private const uint GlRenderer = 0x1F01;
    private const uint GlRgba8 = 0x8058;
    private const int StencilBits = 8;

    private readonly SDL_GLContextState* context;
    private readonly GRGlInterface functions;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    /// <exception cref="PlatformException">There is no display, or no OpenGL on it.</exception>
    public GlWindow(string title, PixelSize? size)
    {
        StartVideo();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        if (OperatingSystem.IsMacOS())
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        }
        var (width, height) = size ?? ComfortableSize();
        Handle = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        context = Handle is null ? null : SDL_GL_CreateContext(Handle);
        if (context is null)
            throw NoOpenGl(SDL_GetError());
        SDL_SetWindowMinimumSize(Handle, 320, 180);
        SDL_GL_SetSwapInterval(1);

        // GLX hands out an address for any name, and Skia would take those for a working EGL and crash.
        functions = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name))
            ?? throw NoOpenGl("the driver lacks functions");
        Gpu = GRContext.CreateGl(functions) ?? throw NoOpenGl("the driver is too old");
        var renderer = Marshal.PtrToStringUTF8(((delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"))(GlRenderer)) ?? "";
        IsSoftware = ((string[])["llvmpipe", "softpipe", "software", "Basic Render"]).Any(name => renderer.Contains(name, StringComparison.OrdinalIgnoreCase));
    }

    public SDL_Window* Handle { get; }
    public GRContext Gpu { get; }
    public bool IsSoftware { get; }

    /// <summary>In real pixels.</summary>
    public PixelSize Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return new(width, height);
        }
        set => SDL_SetWindowSize(Handle, (int)(value.Width / Density), (int)(value.Height / Density));
    }

    /// <summary>Pixels in one of the points that the window system counts in.</summary>
    public float Density => Math.Max(1, SDL_GetWindowPixelDensity(Handle));

    public List<PixelSize> DisplaySizes()
    {
        var sizes = new List<PixelSize>();
        using var modes = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(Handle));
        for (var i = 0; i < (modes?.Count ?? 0); i++)
            sizes.Add(new((int)(modes![i].w * modes[i].pixel_density), (int)(modes[i].h * modes[i].pixel_density)));
        return [.. sizes.DefaultIfEmpty(Size).Distinct().OrderBy(size => (size.Width, size.Height))];
    }

    public (SKSurface Surface, PixelSize Size) BeginFrame()
    {
        var size = Size;
        if (surface is null || target!.Width != size.Width || target.Height != size.Height)
        {
            DropSurface();
            target = new(Math.Max(1, size.Width), Math.Max(1, size.Height), 0, StencilBits, new GRGlFramebufferInfo(0, GlRgba8));
            surface = SKSurface.Create(Gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        return (surface, size);
    }

    public void Show()
    {
        Gpu.Flush();
        SDL_GL_SwapWindow(Handle);
    }

    public void Dispose()
    {
        DropSurface();
        // Abandoned first, so that whatever the garbage collector still finds no longer talks to the driver.
        Gpu.AbandonContext(releaseResources: true);
        Gpu.Dispose();
        functions.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(Handle);
        SDL_Quit();
    }

    private static void StartVideo()
    {
        try
        {
            // Fingers and the mouse are kept apart here; the engine decides itself where one stands for the other.
            SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
            SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
            if (SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO) && SDL_GetCurrentVideoDriver() is not ("offscreen" or "dummy"))
                return;
        }
        catch (DllNotFoundException)
        {
            throw new PlatformException("the library SDL3 cannot be loaded. Build the game on this machine, so that it gets the right one.");
        }
        throw new PlatformException(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } display
            ? $"the display {display} cannot be opened. Check that it runs, and install the X11 libraries (Debian: apt install libx11-6 libxext6)."
            : "there is no display. Start it from a desktop, or under a virtual one (Debian: apt install xvfb, then xvfb-run).");
    }

    private static PlatformException NoOpenGl(string? reason) =>
        new($"OpenGL is not available ({reason}). Install a graphics driver (Debian: apt install libgl1 libgl1-mesa-dri).");

    private static PixelSize ComfortableSize()
    {
        SDL_Rect desktop;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &desktop))
            return new(1280, 720);
        var size = new PixelSize(Math.Min(Screen.Width, desktop.w * 5 / 6), Math.Min(Screen.Height, desktop.h * 5 / 6)).Picture.Size;
        return new((int)size.X, (int)size.Y);
    }

    private void DropSurface()
    {
        surface?.Dispose();
        target?.Dispose();
    }
}
