namespace Engine2D;

/// <summary>The threads that help to fill a <see cref="BandedSurface"/>. All surfaces of the process share them.</summary>
internal static class DrawThreads
{
    private const int MostThreads = 8;

    private static readonly SemaphoreSlim start = new(0);
    private static readonly int helpers = Start();
    private static volatile BandedSurface? current;

    /// <summary>The caller has to draw too: the threads may be busy with another surface.</summary>
    public static void Help(BandedSurface surface)
    {
        current = surface;
        if (helpers > 0)
            start.Release(helpers);
    }

    private static int Start()
    {
        var count = Math.Min(Environment.ProcessorCount, MostThreads) - 1;
        for (var i = 0; i < count; i++)
            new Thread(Run) { IsBackground = true, Name = "Draw" }.UnsafeStart();
        return count;
    }

    private static void Run()
    {
        while (true)
        {
            start.Wait();
            current?.DrawBands();
        }
    }
}
