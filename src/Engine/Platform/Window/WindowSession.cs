using SDL;
using SkiaSharp;

namespace Engine2D;

/// <summary>A world in a native window, running on the real clock.</summary>
public sealed class WindowSession : Session
{
    private const double LongestStep = 0.1;

    // A screen that holds each frame back for a hair less than our own limit sets the pace by itself.
    private const double PaceSlack = 0.0002;

    private readonly WindowHost host;
    private long lastFrame;

    internal WindowSession(EngineOptions options)
        : this(options, new WindowHost(options))
    {
    }

    private WindowSession(EngineOptions options, WindowHost host)
        : base(options, host)
    {
        this.host = host;
        var claim = FolderClaim.Take(Files.Persistent) ?? throw new AlreadyRunningException(options.ProductName);
        Ended += claim.Dispose;
        if (options.DataFolder is null)
            SafeFile.CloseToOthers(Files.Persistent);
        host.Start();
        WarmUp.Run();
        LoadFirstScene();
        lastFrame = Clock.Source.GetTimestamp();
    }

    private double SinceLastFrame => Clock.Source.GetElapsedTime(lastFrame).TotalSeconds;

    /// <summary>Runs frames until the player quits, or the system ends her session.</summary>
    public void Play()
    {
        using var requests = new SystemRequests(() =>
        {
            host.IsDisplayLost = true;
            Dispose();
        });
        while (!App.IsQuitting)
        {
            Step();

            // Whoever works on the game sends it commands from other windows.
            if (!App.IsForDevelopers)
                host.AwaitSight();
        }
    }

    /// <summary>Waits until the next frame is due, and runs it.</summary>
    public void Step()
    {
        World.MakeCurrent();
        if (1.0 / Display.FrameRate - PaceSlack - SinceLastFrame is > 0 and var early)
            SDL3.SDL_DelayPrecise((ulong)(early * 1e9));
        var passed = SinceLastFrame;
        lastFrame = Clock.Source.GetTimestamp();
        Step(Math.Min(passed, LongestStep));
    }

    /// <summary>Runs a frame and gives what the window shows in it; none while the window has no size.</summary>
    public SKBitmap? Picture()
    {
        SKBitmap? taken = null;
        host.TakePicture = picture => taken = picture;
        Step(0);
        return taken;
    }

    private protected override void NextFrame() => Step();
}
