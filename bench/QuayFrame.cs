namespace Duskwharf.Bench;

/// <summary>The Mail Quay in a real window of 1920 by 1080. It needs a display; a virtual one will do.</summary>
public class QuayFrame
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory("duskwharf-bench-");
    private WindowSession game = null!;

    [Params(Drawing.Processor, Drawing.OpenGl)]
    public Drawing Drawing { get; set; }

    [GlobalSetup]
    public void Open()
    {
        game = Engine.Open(GameSetup.Options with { WindowSize = new(1920, 1080), Drawing = Drawing, DataFolder = data.FullName });
        LevelFrame.EnterTheQuay(game.Step);
    }

    [Benchmark]
    public void OneFrame() => game.Step(1.0 / 60);

    [GlobalCleanup]
    public void Close()
    {
        game.Dispose();
        data.Delete(recursive: true);
    }
}
