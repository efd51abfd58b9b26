/*
 * Checks that an engine is a closed world with its own tree, clock, chance, log and routines,
 * reached through static names such as Clock and Rng. Engine.Headless makes its world the current
 * one until it is disposed, after which those names answer for the engine e again. The other tests
 * stay in e and step it to see when queued work arrives.
 */
namespace Engine2D.Tests;

public sealed class WorldTests : EngineTest
{
    private static readonly PerWorld<int> counter = new();

    [Fact]
    public void TwoWorldsKnowNothingOfEachOther()
    {
        counter.Value = 5;
        new SceneObject("mine");
        // The counter starts at 0 in the new world, and after the block both it and the clock read
        // as they did before.
        using (var other = Engine.Headless())
        {
            other.Run(3);
            Assert.Equal((0, "", 3), (counter.Value, other.Tree(), Clock.FrameCount));
        }
        Assert.Equal((5, "mine", 0), (counter.Value, e.Tree(), Clock.FrameCount));
    }

    [Fact]
    public void TheSameSeedAndScriptGiveTheSameRun()
    {
        Assert.Equal(Play(seed: 7), Play(seed: 7));
        Assert.NotEqual(Play(seed: 7), Play(seed: 8));

        // Returns the final tree and the whole log as text. Names, places and falls depend on the
        // seed and are logged frame by frame over 10 * 60 frames, so a single differing frame
        // makes two runs unequal.
        static string Play(int seed)
        {
            using var run = Engine.Headless(Options with { Seed = seed });
            run.Make("""<object><BoxShape size="50 1"/></object>""");
            run.Make("<object><Probe/></object>").Need<Probe>().On["Frame"] = () =>
            {
                if (Keys.Down("space"))
                    run.Make($"""<object name="{Rng.Int(0, 999)}" pos="{Rng.Float(-1, 1)} 4"><Body/><BoxShape/></object>""");
                Log.Info($"{Clock.Utc:O} {Scenes.Current.Roots[^1].Position}");
            };
            for (var i = 0; i < 10; i++)
            {
                run.Keys.Press("space");
                run.Run(60);
            }
            return run.Tree() + string.Concat(run.Log.Entries);
        }
    }

    [Fact]
    public void ScriptedChanceComesFirst()
    {
        // Each draw takes the next scripted value whatever its kind; the third finds none left.
        Rng.Script(3, 0.25);
        Assert.Equal((3, 0.25f, 0), (Rng.Int(0, 100), Rng.Float(0, 1), Rng.Int(0, 1)));
    }

    [Fact]
    public void AWorkersEntriesAndActionsArriveInTheNextFrame()
    {
        // The subscriber logs as well. Its own entry must not come back to it in the same step, or
        // Heard would hold more than the two expected notes.
        Log.Written += entry =>
        {
            Note(entry.Text);
            Log.Info("a subscriber that logs");
        };
        var worker = new Thread(() =>
        {
            Log.Warning("从线程");
            MainThread.Post(() => Note("posted"));
        });
        worker.Start();
        // After Join both calls have surely been made, so the empty Heard shows that they wait for
        // the step and are not merely late.
        worker.Join();
        Assert.Equal("", Heard());
        e.Step();
        Assert.Equal("从线程, posted", Heard());
    }

    [Fact]
    public void TheMonitorNamesALongWait()
    {
        // The routine yields a single wait whose condition never comes true. Twelve frames of one
        // second leave it at 11 s.
        Routines.Run(Enumerable.Repeat(Wait.Until(() => false), 1).GetEnumerator());
        FrameMonitor.Visible = true;
        e.Run(12, 1);
        Assert.Contains(e.OverlayTexts, line => line.StartsWith("waiting for 11 s: routine from WorldTests.cs:"));
    }
}
