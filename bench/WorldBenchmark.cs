namespace Duskwharf.Bench;

/// <summary>A benchmark with a world of its own. Figures are for one of the things counted: one hook, one object, one frame.</summary>
public abstract class WorldBenchmark
{
    protected HeadlessSession E { get; private set; } = null!;

    [GlobalSetup]
    public void Open()
    {
        E = Engine.Headless(GameSetup.Options with { FirstScene = null });
        Prepare();
        E.Run(5);
    }

    [GlobalCleanup]
    public void Close()
    {
        var failure = E.Log.Failures.FirstOrDefault();
        E.Dispose();
        if (failure is not null)
            throw new InvalidOperationException($"The figures mean nothing: {failure}");
    }

    protected abstract void Prepare();
}
