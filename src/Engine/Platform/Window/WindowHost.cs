using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>A native window with its devices around a world.</summary>
internal sealed unsafe class WindowHost : Host
{
    // In milliseconds, for one frame: a disk may hang.
    private const int LongestWork = 20;

    // In milliseconds: a sound server that restarts is back by then.
    private const int SpeakersRest = 3000;

    private readonly GameWindow window;
    private readonly WindowInput input;
    private readonly Lazy<LogFile> logFile = new(() => new LogFile(Path.Combine(Files.Persistent, "log.txt")));
    private readonly bool isPinned;
    private readonly X11Sight? sight;
    private readonly WaylandSight? waylandSight;
    private Speakers? speakers;
    private long speakersDue = long.MaxValue;
    private PixelSize windowedSize;
    private Task work = Task.CompletedTask;

    public WindowHost(EngineOptions options)
    {
        window = GameWindow.Open(options);
        WindowIcon.Show(window.Handle, options.ContentFolder);
        input = new WindowInput(window);
        sight = X11Sight.Of(window.Handle);
        waylandSight = WaylandSight.Of(window.Handle);
        (windowedSize, isPinned) = (window.Size, options.WindowSize is not null);
        DefaultDataFolder = Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), options.ProductName);
    }

    public override string DefaultDataFolder { get; }
    public override GRContext? Gpu => window.Gpu;
    public override bool HasWindow => true;
    public override Mixer? Mixer => speakers?.Mixer;
    public override IReadOnlyList<PixelSize> DisplaySizes => window.DisplaySizes();
    public override PixelSize DesktopSize => GameWindow.DesktopSize;

    /// <summary>Called once with the next frame's picture, before it is shown.</summary>
    public Action<SKBitmap>? TakePicture { get; set; }

    /// <summary>Nothing may be asked of the window any more, not even to close.</summary>
    public bool IsDisplayLost { get; set; }

    /// <summary>It is minimised or hidden, or the system says that others cover it.</summary>
    private bool IsUnseen => sight is { IsCovered: true } || waylandSight is { IsHidden: true } || (SDL_GetWindowFlags(window.Handle)
        & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) != 0;

    public override PixelSize WindowSize
    {
        get => FullScreen || Maximized ? windowedSize : windowedSize = window.Size;
        set
        {
            if (!isPinned)
                window.Size = windowedSize = value;
        }
    }

    public override bool FullScreen
    {
        get => SDL_GetWindowFlags(window.Handle).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
        set
        {
            windowedSize = WindowSize;
            SDL_SetWindowFullscreen(window.Handle, value && !isPinned);
        }
    }

    public override bool Maximized
    {
        get => SDL_GetWindowFlags(window.Handle).HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED);
        set
        {
            if (value && !isPinned)
                SDL_MaximizeWindow(window.Handle);
        }
    }

    public override bool CursorVisible
    {
        get => SDL_CursorVisible();
        set => _ = value ? SDL_ShowCursor() : SDL_HideCursor();
    }

    public override bool TakesText
    {
        get => SDL_TextInputActive(window.Handle);
        set => _ = value ? SDL_StartTextInput(window.Handle) : SDL_StopTextInput(window.Handle);
    }

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>What needs the world to stand.</summary>
    public void Start()
    {
        OpenSpeakers();
        input.SpeakersCame += OpenSpeakers;
        input.SpeakersWent += () => speakersDue = Environment.TickCount64 + SpeakersRest;
        WindowInput.Open();
    }

    public override void ReadEvents()
    {
        input.Read();
        if (Environment.TickCount64 >= speakersDue)
            RenewSpeakers();
        base.ReadEvents();
    }

    public override void PlaceTyping(Bounds caret)
    {
        var (corner, size) = (window.Size.ToPixel(caret.At(Vector2.UnitY)), caret.Size * window.Size.Picture.Width / Screen.Width);
        var area = new SDL_Rect
        {
            x = (int)(corner.X / window.Density),
            y = (int)(corner.Y / window.Density),
            w = (int)(size.X / window.Density),
            h = (int)(size.Y / window.Density),
        };
        SDL_SetTextInputArea(window.Handle, &area, 0);
    }

    public override void Draw()
    {
        var size = window.Size;
        if (size.Picture.IsEmpty)
            return;
        var canvas = window.BeginFrame(size);
        if (size.Picture.Size != new Vector2(size.Width, size.Height))
            canvas.Clear(SKColors.Black);
        Renderer.DrawFrame(canvas, size.Picture);
        TakePicture?.Invoke(window.ReadBack(size.Picture));
        TakePicture = null;
        window.Show();
        waylandSight?.Ask();
    }

    /// <summary>Returns when somebody can see the window, or wants it to close. Until then time stands still, and so do sounds.</summary>
    public void AwaitSight()
    {
        const int LongestNap = 100;
        Mixer?.IsPaused = IsUnseen;
        while (IsUnseen && !App.IsEndWanted)
        {
            input.Await(LongestNap);

            // A logout and a signal to end come this way.
            World.Current.Mailbox.Deliver();
        }
        Mixer?.IsPaused = false;
    }

    public override void Record(LogEntry entry) => logFile.Value.Write(entry);

    public override void Sound(Voice voice, bool isHeard) => Mixer?.Add(voice);

    public override Task<T> Work<T>(Func<T> work)
    {
        var started = Task.Run(work);
        this.work = Task.WhenAll(this.work, started);
        return started;
    }

    public override void AwaitWork() => Task.WaitAny([work], LongestWork);

    // There may be none at the start, and a headset later. From then on the system follows the player from one to the next.
    private void OpenSpeakers()
    {
        if (speakers is null && (speakers = Speakers.Open(new Mixer(World.Current.Mailbox))) is not null)
            Audio.SoundOn(speakers.Mixer);
    }

    // A sound server that ends takes all speakers with it, and the library never asks the next one for new ones.
    private void RenewSpeakers()
    {
        speakers?.Dispose();
        speakers = null;
        Speakers.Forget();
        OpenSpeakers();
        speakersDue = speakers is null ? Environment.TickCount64 + SpeakersRest : long.MaxValue;
    }

    public override void Dispose()
    {
        speakers?.Dispose();
        if (!IsDisplayLost)
        {
            sight?.Dispose();
            waylandSight?.Dispose();
            window.Dispose();
        }
        if (logFile.IsValueCreated)
            logFile.Value.Dispose();
    }
}
