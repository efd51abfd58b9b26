using System.Reflection;

namespace Engine2D;

/// <summary>Who fills the window's pixels.</summary>
public enum Drawing
{
    /// <summary>The graphics card if there is one, else the processor.</summary>
    Fastest,
    OpenGl,
    Processor,
}

public sealed record EngineOptions
{
    /// <summary>The window's title, and the name of the data folder.</summary>
    public string ProductName { get; init; } = "Game";

    public string Version { get; init; } = "0";

    /// <summary>The built content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Saves and settings. Without one, a window uses the user's data folder and a headless run a temporary one.</summary>
    public string? DataFolder { get; init; }

    public string? FirstScene { get; init; }

    /// <summary>The assemblies whose classes the content may name, besides the engine's own.</summary>
    public IReadOnlyList<Assembly> Assemblies { get; init; } = [];

    /// <summary>The other buttons of the mouse press nothing that lies under it. The game reads them by itself.</summary>
    public bool OnlyLeftPresses { get; init; }

    /// <summary>Without one, each run in a window has its own luck.</summary>
    public int? Seed { get; init; }

    public DevicePlatform Platform { get; init; } = DevicePlatform.Windows;

    /// <summary>To try out what another device does: its name, and the pixels that its cut-out takes from each side.</summary>
    public string? Model { get; init; }

    /// <inheritdoc cref="Model"/>
    public float CutOut { get; init; }

    /// <summary>Switches on the keys that are meant for those who make the game.</summary>
    public bool ForDevelopers { get; init; }

    /// <summary>Asked after each frame once somebody wants to quit. For as long as it says no, the window stays and frames go on.</summary>
    public Func<bool>? MayQuit { get; init; }

    public Drawing Drawing { get; init; }

    /// <summary>In real pixels, for tools: the window keeps this size whatever the game asks for.</summary>
    public PixelSize? WindowSize { get; init; }
}
