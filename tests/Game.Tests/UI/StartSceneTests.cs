/*
 * Runs the game from its start without a window, sees Ida walk and then stand, and requires a
 * hundred idle frames to allocate nothing on this thread.
 */
namespace Duskwharf.Tests;

public sealed class StartSceneTests
{
    [Fact]
    public void IdaWalksInAndThenTheFramesMakeNoGarbage()
    {
        using var e = Engine.Headless(GameSetup.Options);
        e.Mouse.MoveTo(900, 500);
        e.RunSeconds(1);
        Assert.Contains("state=Move", e.Tree("Ida"));
        e.RunSeconds(9);
        Assert.Contains("state=Idle", e.Tree("Ida"));

        var before = GC.GetAllocatedBytesForCurrentThread();
        e.Run(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Empty(e.Log.Failures);
    }
}
