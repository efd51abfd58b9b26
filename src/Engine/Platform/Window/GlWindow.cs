using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>A window that the graphics card draws.</summary>
internal sealed unsafe class GlWindow(SDL_Window* handle, SDL_GLContextState* context, GRGlInterface functions, GRContext gpu) : GameWindow(handle)
{
    private const uint GlRenderer = 0x1F01;
    private const uint GlRgba8 = 0x8058;
    private const int StencilBits = 8;
    private static readonly string[] imitations = ["llvmpipe", "softpipe", "software", "Basic Render", "GDI Generic"];

    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    public override GRContext Gpu => gpu;

    /// <summary>False on a server. Merely asking an imitated driver for its name takes 50 MB.</summary>
    private static bool MayHaveCard =>
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg");

    /// <param name="evenImitated">Also take a driver that has no card behind it, and is far slower than drawing by ourselves.</param>
    public static GlWindow? TryOpen(string title, PixelSize size, bool evenImitated)
    {
        if (!evenImitated && !MayHaveCard)
            return null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        if (OperatingSystem.IsMacOS())
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        }
        var handle = CreateHidden(title, size, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (handle is null)
            return null;
        var context = SDL_GL_CreateContext(handle);
        if (context is not null && (evenImitated || !IsImitated()) && LoadFunctions() is { } functions && GRContext.CreateGl(functions) is { } gpu)
        {
            // Where this is refused, the session's own limit keeps the pace.
            SDL_GL_SetSwapInterval(1);
            return new GlWindow(handle, context, functions, gpu);
        }
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(handle);
        return null;
    }

    public override SKCanvas BeginFrame(PixelSize size)
    {
        if (surface is null || target!.Width != size.Width || target.Height != size.Height)
        {
            DropSurface();
            target = new(size.Width, size.Height, 0, StencilBits, new GRGlFramebufferInfo(0, GlRgba8));
            surface = SKSurface.Create(gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        return surface.Canvas;
    }

    public override SKBitmap ReadBack(Bounds area) => surface!.ReadBack(area);

    public override void Show()
    {
        gpu.Flush();
        SDL_GL_SwapWindow(Handle);
    }

    public override void Dispose()
    {
        DropSurface();
        // Abandoned first, so that whatever the garbage collector still finds no longer talks to the driver.
        gpu.AbandonContext(releaseResources: true);
        gpu.Dispose();
        functions.Dispose();
        SDL_GL_DestroyContext(context);
        base.Dispose();
    }

    private static bool IsImitated()
    {
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        var renderer = Marshal.PtrToStringUTF8(getString(GlRenderer)) ?? "";
        return imitations.Any(name => renderer.Contains(name, StringComparison.OrdinalIgnoreCase));
    }

    // GLX hands out an address for any name, and Skia would take those for a working EGL and crash.
    private static GRGlInterface? LoadFunctions() =>
        GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));

    private void DropSurface()
    {
        surface?.Dispose();
        target?.Dispose();
    }
}
