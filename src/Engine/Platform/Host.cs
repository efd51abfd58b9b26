using SkiaSharp;

namespace Engine2D;

/// <summary>What a world needs from its surroundings. As it stands, this is a machine without window or devices.</summary>
internal abstract class Host : IDisposable
{
    /// <summary>Input that tools and tests have scripted. It arrives with the real input and goes the same way.</summary>
    public Mailbox Script { get; } = new();

    /// <summary>Many worlds play side by side in this process: none may stop the others, or spend time on what nobody sees.</summary>
    public bool IsOneOfMany { get; set; }

    public virtual GRContext? Gpu => null;
    public virtual bool HasWindow => false;
    public virtual Mixer? Mixer => null;
    public virtual IReadOnlyList<PixelSize> DisplaySizes => [DesktopSize];
    public virtual PixelSize DesktopSize => new(Screen.Width, Screen.Height);
    public virtual PixelSize WindowSize { get; set; } = new(Screen.Width, Screen.Height);
    public virtual bool FullScreen { get; set; }
    public virtual bool Maximized { get; set; }

    /// <summary>The system's arrow over the window.</summary>
    public virtual bool CursorVisible { get; set; } = true;

    public virtual bool TakesText { get; set; }
    public virtual string Clipboard { get; set; } = "";
    public int FrameRate { get; set; } = 60;

    /// <summary>Where saves and settings go when the options name no folder.</summary>
    public abstract string DefaultDataFolder { get; }

    public virtual void ReadEvents() => Script.Deliver();

    /// <summary>Tells the system where the caret is, in reference pixels: an input method opens its window beside it.</summary>
    public virtual void PlaceTyping(Bounds caret) { }

    public abstract void Draw();

    public abstract void Record(LogEntry entry);

    public abstract void Sound(Voice voice, bool isHeard);

    public abstract Task<T> Work<T>(Func<T> work);

    /// <summary>For frames that do not take the time that they count: else a worker would seem to need many of them.</summary>
    public virtual void AwaitWork() { }

    public abstract void Dispose();
}
