using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>
/// Whether other windows cover this one. An X server tells only those who ask, which the window library does not. Desktops that
/// mix the windows' pictures themselves call none covered.
/// </summary>
internal sealed unsafe partial class X11Sight : IDisposable
{
    private const long VisibilityChanges = 1 << 16;
    private const int LongsOfAnEvent = 24, PlaceOfState = 10, FullyCovered = 2;

    private readonly nint display;
    private bool isCovered;

    private X11Sight(nint display, nint window)
    {
        this.display = display;
        XSelectInput(display, window, VisibilityChanges);
    }

    public bool IsCovered
    {
        get
        {
            var happened = stackalloc long[LongsOfAnEvent];
            while (XPending(display) > 0)
            {
                XNextEvent(display, happened);
                isCovered = ((int*)happened)[PlaceOfState] == FullyCovered;
            }
            return isCovered;
        }
    }

    /// <summary>Gives none under any other window system.</summary>
    public static X11Sight? Of(SDL_Window* window) =>
        SDL_GetNumberProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0) is not 0 and var number
        && XOpenDisplay(0) is not 0 and var display ? new(display, (nint)number) : null;

    public void Dispose() => XCloseDisplay(display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XSelectInput(nint display, nint window, long events);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, long* happened);
}
