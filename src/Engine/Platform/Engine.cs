namespace Engine2D;

/// <summary>The two ways to start a world: in a window, or headless with a clock moved by hand.</summary>
public static class Engine
{
    /// <summary>Plays until the game or the player quits, and gives the exit code of the process.</summary>
    public static unsafe int Run(EngineOptions options)
    {
        // Windows would write question marks for most of the log.
        Console.OutputEncoding = System.Text.Encoding.UTF8;
        try
        {
            using var game = Open(options);
            game.Play();
            return 0;
        }
        catch (AlreadyRunningException second)
        {
            // Whoever has clicked twice looks at a desktop and not at a console.
            Console.Error.WriteLine(second.Message);
            SDL.SDL3.SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, options.ProductName, second.Message, null);
            return 1;
        }
        catch (PlatformException missing)
        {
            Console.Error.WriteLine($"{options.ProductName} cannot start: {missing.Message}");
            return 1;
        }
    }

    /// <summary>Opens the window and leaves the frames to the caller.</summary>
    /// <exception cref="PlatformException">The machine lacks something.</exception>
    public static WindowSession Open(EngineOptions options) => new(options);

    public static HeadlessSession Headless(string? contentFolder = null, string? dataFolder = null, int seed = 0) =>
        Headless(new EngineOptions { ContentFolder = contentFolder, DataFolder = dataFolder, Seed = seed });

    public static HeadlessSession Headless(EngineOptions options) => new(options);
}

/// <summary>The machine lacks something. The message is one line that names it and its cure.</summary>
public class PlatformException(string message) : Exception(message);

/// <summary>Another start of the game has the same saves.</summary>
public sealed class AlreadyRunningException(string product) : PlatformException($"{product} is already running.");
