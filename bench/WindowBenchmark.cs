namespace Duskwharf.Bench;

/// <summary>The Mail Quay in a real window of 1920 by 1080. It needs a display; a virtual one will do.</summary>
public abstract class WindowBenchmark
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory("duskwharf-bench-");

    protected WindowSession Game { get; private set; } = null!;

    [GlobalSetup]
    public void Open()
    {
        Game = Engine.Open(Adjust(GameSetup.Options with { WindowSize = new(1920, 1080), DataFolder = data.FullName }));
        LevelFrame.EnterTheQuay(Game.Step);
        Prepare();
    }

    [GlobalCleanup]
    public void Close()
    {
        Game.Dispose();
        data.Delete(recursive: true);
    }

    protected virtual EngineOptions Adjust(EngineOptions options) => options;

    protected virtual void Prepare() { }
}
