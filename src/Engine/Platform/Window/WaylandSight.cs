using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>
/// Whether a Wayland desktop shows the window at all. It says so by answering when it is time to draw again. The library hears of it
/// from the desktop only where that draws the title bar as well, which the most common one leaves to the program.
/// </summary>
internal sealed unsafe partial class WaylandSight : IDisposable
{
    private const int FrameRequest = 3, CommitRequest = 6;

    // In milliseconds. A desktop that is merely busy answers sooner.
    private const long LongestAnswer = 1000;

    private static readonly nint library = NativeLibrary.TryLoad("libwayland-client.so.0", out var found) ? found : 0;

    // The one thing that the answer does: none is awaited any more. It lies where the collector moves nothing.
    private readonly nint* awaited = (nint*)NativeMemory.AllocZeroed(2, (nuint)sizeof(nint));
    private readonly nint surface;
    private long askedAt;

    private WaylandSight(nint surface)
    {
        this.surface = surface;
        awaited[1] = (nint)(delegate* unmanaged[Cdecl]<nint*, nint, uint, void>)&OnAnswer;
    }

    public bool IsHidden => *awaited != 0 && Environment.TickCount64 - askedAt > LongestAnswer;

    /// <summary>Gives none under any other window system.</summary>
    public static WaylandSight? Of(SDL_Window* window) =>
        SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0) is not 0 and var surface && library != 0
            ? new(surface) : null;

    /// <summary>After each frame.</summary>
    public void Ask()
    {
        if (*awaited != 0)
            return;
        *awaited = Request(surface, FrameRequest, NativeLibrary.GetExport(library, "wl_callback_interface"), Version(surface), 0, 0);
        AddListener(*awaited, awaited + 1, awaited);
        Request(surface, CommitRequest, 0, Version(surface), 0, 0);
        askedAt = Environment.TickCount64;
    }

    public void Dispose()
    {
        if (*awaited != 0)
            Destroy(*awaited);
        NativeMemory.Free(awaited);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnAnswer(nint* awaited, nint answer, uint time)
    {
        Destroy(answer);
        *awaited = 0;
    }

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_proxy_marshal_flags")]
    private static partial nint Request(nint proxy, uint request, nint kind, uint version, uint flags, nint made);

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_proxy_get_version")]
    private static partial uint Version(nint proxy);

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_proxy_add_listener")]
    private static partial int AddListener(nint proxy, nint* listeners, nint* data);

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_proxy_destroy")]
    private static partial void Destroy(nint proxy);
}
