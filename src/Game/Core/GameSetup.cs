namespace Duskwharf;

/// <summary>What the engine has to know to run this game. The program, the tools and the tests all start from here.</summary>
public static class GameSetup
{
    public static EngineOptions Options { get; } = new()
    {
        ProductName = "Duskwharf",
        Version = typeof(GameSetup).Assembly.GetName().Version!.ToString(3),
        ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
        FirstScene = "Start",
        Assemblies = [typeof(GameSetup).Assembly],

        // The right button is the way back, whatever it points at.
        OnlyLeftPresses = true,
        MayQuit = UnsavedQuestion.MayQuit,
    };
}
