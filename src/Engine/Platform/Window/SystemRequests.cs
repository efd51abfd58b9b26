using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Microsoft.Win32;
using SDL;

namespace Engine2D;

/// <summary>Logging out, shutting down and a signal to end do what closing the window does.</summary>
internal sealed unsafe partial class SystemRequests : IDisposable
{
    private static Action? onDisplayLost;

    private readonly World game = World.Current;
    private readonly ManualResetEventSlim ended = new();
    private readonly PosixSignalRegistration[] signals;

    /// <param name="onDisplayLost">Ends the world without touching its window. The process ends when it returns.</param>
    public SystemRequests(Action onDisplayLost)
    {
        signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGINT }.Select(signal => PosixSignalRegistration.Create(signal, OnSignal))];
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnding += OnSessionEnding;
        SystemRequests.onDisplayLost = onDisplayLost;

        // An X server goes before the programs of the user who logs out, and its library would end this one on the spot.
        if (SDL3.SDL_GetCurrentVideoDriver() == "x11")
            SetIOErrorHandler(&OnIOError);
    }

    public void Dispose()
    {
        ended.Set();
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnding -= OnSessionEnding;
        Array.ForEach(signals, static signal => signal.Dispose());
    }

    private void OnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        game.Mailbox.Post(App.Quit);
    }

    // Windows ends the process as soon as it has its answer.
    private void OnSessionEnding(object sender, SessionEndingEventArgs e)
    {
        game.Mailbox.Post(App.Quit);
        ended.Wait();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnIOError(nint display)
    {
        Guard.Run(onDisplayLost!);
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
