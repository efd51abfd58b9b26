/*
 * Exercises the small tools under the game: timers, creation by type name, scene changes, the
 * update runner, pools, manager resets and the binary format. xUnit builds the class anew for each
 * test, so each one gets its own headless session, which Dispose ends. Time moves only when a test
 * steps that session, so counts of steps and remaining seconds can be asserted exactly or nearly
 * so.
 */
using Duskwharf.ExtensionX;
using Duskwharf.Quorvane.Utility;

namespace Duskwharf.Tests.Core;

public sealed class ToolTests : IDisposable
{
    private readonly HeadlessSession e = Engine.Headless(GameSetup.Options with { FirstScene = null });

    public void Dispose() => e.Dispose();

    [Fact]
    public void ATimerIsLongerByItsPauseAndOverOnlyOnce()
    {
        // One second is started, half of it passes, and two paused seconds must not count, which
        // leaves 0.5. At 60 steps a second that is 30 steps, with one to spare. TimeOver answers
        // true once, and RunUntil has already used that answer up.
        var timer = new Timer();
        Assert.False(timer.TimeOver());
        timer.Startup(1);
        timer.UnPause();
        e.RunSeconds(0.5);
        timer.Pause();
        e.RunSeconds(2);
        Assert.Equal((false, 0.5), (timer.TimeOver(), Math.Round(timer.GetRemain(), 3)));
        timer.UnPause();
        Assert.InRange(e.RunUntil(timer.TimeOver), 30, 31);
        Assert.False(timer.TimeOver());
    }

    [Fact]
    public void AnObjectIsMadeByTheNameOfItsTypeOnceTheyAreKnown()
    {
        Assert.Throws<InvalidOperationException>(() => Util.CreateInstance("Duskwharf.Timer"));
        // The same kind of lookup throws before this scan; afterwards names match whatever their
        // case, and further arguments go to the constructor.
        Util.StartScan();
        Assert.IsType<Timer>(Util.CreateInstance("duskwharf.TIMER"));
        Assert.Equal(7, ((EventNode)Util.CreateInstance("Duskwharf.EventNode", 7)).EvtId);
        Assert.Throws<TypeLoadException>(() => Util.CreateInstance("Duskwharf.Kraken"));
    }

    [Fact]
    public void AnEmptySceneTakesTheOthersPlaceAndNeverItsOwn()
    {
        Util.ChangeScene();
        e.Run(2);
        var first = Scenes.Current;
        Util.UnloadCurrentScene();
        e.Run(2);
        Assert.NotEqual(first.Name, Scenes.Current.Name);
    }

    [Fact]
    public void AFailingRunnableDoesNotStarveTheNext()
    {
        var runs = 0;
        var counter = new Runnable(() => runs++);
        UpdateRunner.Instance.Add(new Runnable(() => throw new IOException("jammed")));
        UpdateRunner.Instance.Add(counter);
        e.Run(2);
        UpdateRunner.Instance.Remove(counter);
        e.Step();
        // The thrower stays registered for all three steps and logs three errors; the counter is
        // removed after two.
        Assert.Equal((2, 3), (runs, e.Errors().Length));
    }

    [Fact]
    public void PoolsHandOutWhatWasReleasedAndNothingThatIsBusyOrGone()
    {
        var lists = ObjectPool<List<int>>.Instance;
        var taken = Enumerable.Range(0, 8).Select(_ => lists.getObject()).ToList();
        lists.ReleseObject(taken[7]);
        Assert.Equal(8, taken.Distinct().Count());
        Assert.Same(taken[7], lists.getObject());

        var (pool, gull) = (SceneObjectPool.Instance, Values.Read<Template>("wharf/gull"));
        var (first, second) = (pool.GetObject(gull, new(0, 0, 5))!, pool.GetObject(gull, default)!);
        pool.ReleaseAll();
        second.DestroyNow();
        // The destroyed object is passed over. Reuse takes x and y from the request but keeps the
        // old depth, so (1, 2, 3) gives z 5.
        Assert.Same(first, pool.GetObject(gull, new(1, 2, 3)));
        Assert.Equal((new Vector3(1, 2, 5), true), (first.Position, first.Active));
    }

    [Fact]
    public void AResetReplacesManagersExceptThoseThatOutlastIt()
    {
        var (items, levels) = (ItemManager.Instance, LevelManager.Instance);
        SingleTonManager.ResetAllSingleTon();
        SingleTonManager.ResetAllSingleTon();
        Assert.NotSame(items, ItemManager.Instance);
        Assert.Equal([ItemManager.Instance, levels], SingleTonManager.AllSingleTonClass);
    }

    [Fact]
    public void TheWireFormatIsFixed()
    {
        var stream = new MemoryStream();
        Util.WriteString(stream, "é%1\\n");
        Util.WriteIntArray(stream, [-2]);
        Util.WriteVector2(stream, new(1, 2));
        // The length 4 counts UTF-8 bytes after replacement: two for é, then %1 as a comma and the
        // backslash pair as a line feed. Numbers are little-endian.
        Assert.Equal("04000000C3A92C0A" + "01000000FEFFFFFF" + "0000803F00000040", Convert.ToHexString(stream.ToArray()));

        stream.Position = 0;
        Assert.Equal(("é,\n", -2, new Vector2(1, 2)), (Util.ReadString(stream), Util.ReadIntArray(stream).Single(), Util.ReadVector2(stream)));
        var (bytes, at) = (stream.ToArray(), 0);
        Assert.Equal(("é,\n", -2, new Vector2(1, 2)), (Util.ReadStringU(bytes, ref at), Util.ReadIntArrayU(bytes, ref at).Single(), Util.ReadVector2U(bytes, ref at)));
    }

    /// <summary>
    /// In turn: a count cut short, a count of -1, the largest count with one byte behind it, and
    /// two promised numbers with one present.
    /// </summary>
    [Theory]
    [InlineData("0100")]
    [InlineData("FFFFFFFF00")]
    [InlineData("FFFFFF7F00")]
    [InlineData("0200000001000000")]
    public void DataFromAPeerThatEndsEarlyIsRefused(string hex) =>
        Assert.Throws<EndOfStreamException>(() => Util.ReadIntArray(new MemoryStream(Convert.FromHexString(hex))));

    private sealed record Runnable(Action Act) : IUpdateble
    {
        public void RunnerUpdate() => Act();
    }
}
