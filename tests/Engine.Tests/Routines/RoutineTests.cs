/*
 * Checks when routines begin, wait, pause and end, counted in frames. Most tests start Counting,
 * which raises the shared steps field at each resumption, or Once, which ends when a single wait
 * is over. Routines.Run starts a routine from the next frame on, while RunNow on the probe runs
 * its first step inside the call, so equal tests differ by one step. The probe's Frame hook stands
 * for game code that runs in a frame.
 */
namespace Engine2D.Tests;

public sealed class RoutineTests : EngineTest
{
    private readonly Probe probe;
    private int steps;

    public RoutineTests() => probe = e.Make("""<object><Probe notes=""/></object>""").Need<Probe>();

    [Fact]
    public void ARunnerRoutineBeginsInTheNextFrame()
    {
        Routine? started = null;
        // The hook fires in each frame, and the null check keeps it from starting a second
        // routine. The routine starts in the first frame but takes its first step in the second.
        probe.On["Frame"] = () => started ??= Routines.Run(Counting());
        e.Step();
        Assert.Equal((0, true), (steps, started!.Running));
        e.Step();
        Assert.Equal(1, steps);
    }

    [Fact]
    public void AComponentRoutineBeginsInsideTheCall()
    {
        Routine? started = null;
        probe.On["Frame"] = () => started ??= probe.RunNow(Counting());
        e.Step();
        Assert.Equal(1, steps);
        e.Step();
        Assert.Equal(2, steps);
    }

    /// <summary>
    /// Two frames pass before the object is destroyed and two after. The runner's routine lives
    /// through all 4, the owned one ends after 2, and the component's adds the step inside RunNow
    /// to its 2.
    /// </summary>
    [Theory]
    [InlineData("runner", 4)]
    [InlineData("owned", 2)]
    [InlineData("component", 3)]
    public void RoutinesOutlastDeactivationAndEndWithTheirOwner(string kind, int stepsInAll)
    {
        _ = kind == "component" ? probe.RunNow(Counting()) : Routines.Run(Counting(), kind == "owned" ? probe : null);
        probe.Object.Active = false;
        e.Run(2);
        probe.Object.Destroy();
        e.Run(2);
        // On a destroyed component RunNow gives back a routine that is not running. It must not
        // take a first step either, or the count below would be one too high.
        Assert.False(probe.RunNow(Counting()).Running);
        Assert.Equal(stepsInAll, steps);
    }

    [Fact]
    public void ARoutineThatStopsItselfEndsItsStepAndNothingMore()
    {
        var slot = new Slot();
        // Run begins only in the next frame, so the slot is filled before Inner reaches for it.
        // Stopping there ends Outer too: Inner's current step runs to its yield break, but neither
        // "outer" nor "finished" is noted.
        slot.Routine = Routines.Run(Outer());
        slot.Routine.Finished += () => Note("finished");
        e.Run(3);
        Assert.Equal("rest of the step", Heard());

        IEnumerator Outer()
        {
            yield return Inner();
            Note("outer");
        }

        IEnumerator Inner()
        {
            slot.Stop();
            Note("rest of the step");
            yield break;
        }
    }

    [Theory]
    [InlineData("finished")]
    [InlineData("stopped before its first step")]
    [InlineData("stopped")]
    [InlineData("left without its owner")]
    public void TheEndOfARoutineIsToldOnceHoweverItCame(string how)
    {
        var routine = Routines.Run(how == "finished" ? Once(null) : Counting(), probe);
        var told = 0;
        routine.Ended += () => told++;
        // Once(null) yields in the first frame and ends in the second, so the later Destroy finds
        // it finished and must not tell a second time.
        if (how != "stopped before its first step")
            e.Run(2);
        if (how.StartsWith("stopped"))
            routine.Stop();
        else
            probe.Object.Destroy();
        e.Run(3);
        Assert.Equal(1, told);
    }

    [Fact]
    public void WhatARoutinePutsIntoItsOwnSlotBeforeItEndsGoesOn()
    {
        var slot = new Slot();
        // RunNow runs HandOver before it returns, so the inner assignment comes first and the
        // outer one then brings a routine that is already over. That must not push out the running
        // one. Counting takes one step in its call and two in the frames: 3.
        slot.Routine = probe.RunNow(HandOver());
        e.Run(2);
        Assert.Equal((true, 3), (slot.Running, steps));

        IEnumerator HandOver()
        {
            slot.Routine = probe.RunNow(Counting());
            yield break;
        }
    }

    [Fact]
    public void OneWaitServesManyRoutines()
    {
        // A wait keeps no countdown of its own. A second is 60 frames here: the first routine has
        // 30 left when the second starts, and the second then needs 30 more.
        var second = Wait.Seconds(1);
        var first = probe.RunNow(Once(second));
        e.Run(30);
        var later = probe.RunNow(Once(second));
        Assert.Equal(30, e.RunUntil(() => first.Done));
        Assert.Equal(30, e.RunUntil(() => later.Done));
    }

    [Fact]
    public void APauseHoldsTheCountdown()
    {
        var routine = probe.RunNow(Once(Wait.Seconds(0.5f)));
        routine.Pause();
        e.Run(60);
        Assert.Equal((true, false), (routine.Paused, routine.Running));
        // The 60 frames of the pause would have used up the half second twice, yet the full 30
        // frames are still to come.
        routine.Resume();
        Assert.Equal(30, e.RunUntil(() => routine.Done));
    }

    [Theory]
    [InlineData("frame", true)]
    [InlineData("end of frame", true)]
    [InlineData("real seconds", true)]
    [InlineData("seconds", false)]
    [InlineData("no seconds", false)]
    [InlineData("physics step", false)]
    public void AtTimeScaleZeroOnlyGameTimeStands(string kind, bool ends)
    {
        Clock.TimeScale = 0;
        var routine = probe.RunNow(Once(kind switch
        {
            "end of frame" => Wait.EndOfFrame,
            "real seconds" => Wait.RealSeconds(0.5f),
            "seconds" => Wait.Seconds(0.5f),
            "no seconds" => Wait.Seconds(0),
            "physics step" => Wait.PhysicsStep,
            _ => null,
        }));
        // The hook counts frames, which shows that all 60 ran although game time stood still. Even
        // a wait of zero seconds does not end then.
        probe.On["Frame"] = () => steps++;
        e.Run(60);
        Assert.Equal((ends, 60), (routine.Done, steps));
    }

    [Fact]
    public void NestingCostsNoFrame()
    {
        // The nested enumerator is empty. Entering it, leaving it and finishing the outer routine
        // must all fit into one frame.
        var routine = Routines.Run(Once(Enumerable.Empty<object>().GetEnumerator()));
        routine.Finished += () => Note("finished");
        e.Step();
        Assert.Equal("finished", Heard());
    }

    [Fact]
    public void AYieldedRoutineIsWaitedForButNotStoppedAlong()
    {
        var counting = Routines.Run(Counting());
        var (stopped, patient) = (probe.RunNow(Once(counting)), probe.RunNow(Once(counting)));
        stopped.Stop();
        e.Run(5);
        Assert.True(counting.Running && patient.Running);
        counting.Stop();
        Assert.Equal(1, e.RunUntil(() => patient.Done));
    }

    [Fact]
    public void AWaitForPhysicsResumesOnceInEachStep()
    {
        // One step comes inside RunNow. The single frame of 0.06 seconds then holds three physics
        // steps, and the routine resumes in each.
        probe.RunNow(Counting(Wait.PhysicsStep));
        e.Step(0.06);
        Assert.Equal(1 + 3, steps);
    }

    [Fact]
    public void APanelDoesNotSeeTheKeyThatOpenedIt()
    {
        // The key is down in the first frame only, and the panel begins in the second, so its two
        // looks in three frames both find it not down.
        probe.On["Frame"] = () => _ = Keys.Down("e") ? Routines.Run(Panel()) : null;
        e.Keys.Press("e");
        e.Run(3);
        Assert.Equal("False, False", Heard());

        static IEnumerator Panel()
        {
            for (; ; )
            {
                Note($"{Keys.Down("e")}");
                yield return null;
            }
        }
    }

    [Fact]
    public void AFailingRoutineIsLoggedWithItsStartAndLeavesTheOthers()
    {
        // Select is lazy, so the exception is thrown when the routine is first stepped and not in
        // this line. The log must still name the file where it was started.
        Routines.Run(Enumerable.Range(0, 1).Select<int, object>(_ => throw new InvalidOperationException()).GetEnumerator());
        Routines.Run(Counting());
        e.Run(2);
        Assert.Contains("RoutineTests.cs:", Assert.Single(Errors()));
        Assert.Equal(2, steps);
    }

    [Fact]
    public void DelayedCallsRunWhileHiddenAndANameReplacesItsCall()
    {
        // The second call under the name "tip" takes the place of the first. A delay of 0 still
        // waits for a frame, as the empty journal below shows, and the call due after 1 second is
        // lost because the object goes after 0.5.
        probe.Later(0.1f, () => Note("replaced"), "tip");
        probe.Later(0.2f, () => Note("tip"), "tip");
        probe.Later(0, () => Note("soon"));
        probe.Later(1, () => Note("too late"));
        probe.Object.Destroy(afterSeconds: 0.5f);
        probe.Object.Active = false;
        Assert.Equal("", Heard());
        e.RunSeconds(2);
        Assert.Equal("soon, tip", Heard());
    }

    private static IEnumerator Once(object? wait)
    {
        yield return wait;
    }

    /// <summary>
    /// The count rises before the yield, so steps tells how often the routine was entered, its
    /// first step included.
    /// </summary>
    private IEnumerator Counting(Wait? wait = null)
    {
        while (true)
        {
            steps++;
            yield return wait;
        }
    }
}
