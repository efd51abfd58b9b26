namespace Engine2D;

/// <summary>A world with the means to drive it. Scripted input arrives in the next frame and goes the way of real input.</summary>
public abstract class Session : IDisposable
{
    /// <summary>The length of a frame when nothing holds it up.</summary>
    public const double FrameSeconds = 1.0 / 60;

    private protected Session(EngineOptions options, Host host)
    {
        World = new World(options, host);
        Keys = new ScriptedKeys(this);
        Mouse = new ScriptedMouse(this);
        if (options.Seed is { } seed)
            Rng.Seed(seed);
    }

    /// <summary>Called when the world has ended, with all that its end has logged.</summary>
    public event Action? Ended;

    /// <summary>Called after each frame.</summary>
    public event Action? Stepped;

    public World World { get; }
    public ScriptedKeys Keys { get; }
    public ScriptedMouse Mouse { get; }

    /// <summary>Runs one frame of exactly that length, and makes this world the current one.</summary>
    public void Step(double seconds)
    {
        World.MakeCurrent();
        Frame.Run(seconds);
        Stepped?.Invoke();
    }

    /// <summary>Reports a finger, as a touch screen would. The id only tells the script's fingers apart.</summary>
    public void Touch(TouchPhase phase, Vector2 position, int id = 0) => Script(devices => devices.Fingers.Report(id, phase, position));

    /// <summary>Lets go of all that is held.</summary>
    public void LetGo() => Script(static devices => devices.LetGo());

    /// <summary>Plugs in a pad.</summary>
    public ScriptedPad Pad(string name = "Pad", PadKind kind = PadKind.Letters) => new(this, name, kind);

    /// <summary>Clicks an object and runs that frame, or the two that a tap takes.</summary>
    /// <exception cref="InvalidOperationException">Something else lies on top; the message names it.</exception>
    public void Click(SceneObject target)
    {
        Mouse.Click(target);
        NextFrame();
        if (Mouse.IsFinger)
            NextFrame();
    }

    /// <summary>The objects with their flags, texts, sprites and animator states: all of them, or one with those below it.</summary>
    public string Tree(string? path = null)
    {
        World.MakeCurrent();
        return TreeText.Of(path is null ? Scene.AllRoots() : [Scene.FindAny(path) ?? throw new ArgumentException($"There is no \"{path}\".")]);
    }

    public void Dispose()
    {
        World.Dispose();
        GC.SuppressFinalize(this);
        Ended?.Invoke();
        Ended = null;
    }

    internal void Script(Action<Devices> input) => World.Host.Script.Post(() => input(Devices.Current));

    private protected abstract void NextFrame();

    private protected void LoadFirstScene()
    {
        if (World.Options.FirstScene is not { } name)
            return;
        Scenes.Load(name);
        Scenes.ChangeIfAsked();
    }
}
