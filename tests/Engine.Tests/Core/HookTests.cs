/*
 * Pins down when the hooks of a component run: while it is made, from frame to frame, when it is
 * switched off and when it is destroyed. A Probe notes its hooks, or only those named in its
 * notes, and can run an action from On inside one. Heard returns the notes since it was last asked
 * and empties them, so each check sees only what is new.
 */
namespace Engine2D.Tests;

public sealed class HookTests : EngineTest
{
    /// <summary>
    /// A parent with two children, enough to tell an order by object from an order by hook.
    /// </summary>
    private const string Family = """<object name="p"><Probe/><object name="a"><Probe/></object><object name="b"><Probe/></object></object>""";

    [Fact]
    public void AComponentLivesThroughItsHooksInOrder()
    {
        var made = e.Make("""<object name="o"><Probe/></object>""");
        // Create and Activate run inside Make, while Startup waits for the first frame.
        Assert.Equal("o.Create, o.Activate", Heard());
        e.Run(2);
        Assert.Equal("o.Startup, o.Frame, o.LateFrame, o.Frame, o.LateFrame", Heard());
        made.Destroy();
        // Destroy only marks the object; its last hooks run in the next step. DestroyNow does not
        // wait.
        Assert.Equal("", Heard());
        e.Step();
        Assert.Equal("o.Deactivate, o.Teardown", Heard());
    }

    [Fact]
    public void ATreeIsCreatedWholeThenActivatedThenStarted()
    {
        var parent = e.Make(Family);
        // Each hook goes through the whole tree before the next begins, so in Activate a parent
        // can count on children that are created.
        Assert.Equal("p.Create, a.Create, b.Create, p.Activate, a.Activate, b.Activate", Heard());
        e.Step();
        Assert.StartsWith("p.Startup, a.Startup, b.Startup, p.Frame, a.Frame, b.Frame", Heard());
        parent.DestroyNow();
        Assert.Equal("p.Deactivate, a.Deactivate, b.Deactivate, p.Teardown, a.Teardown, b.Teardown", Heard());
    }

    /// <summary>
    /// An inactive object is not even created. One that hides itself in Create, or whose component
    /// is disabled, has been created and lacks only Activate.
    /// </summary>
    [Theory]
    [InlineData("""<object name="o" active="false"><Probe/></object>""", "", "o.Create, o.Activate")]
    [InlineData("""<object name="o"><Probe hidesIn="Create"/></object>""", "o.Create", "o.Activate")]
    [InlineData("""<object name="o"><Probe enabled="false"/></object>""", "o.Create", "o.Activate")]
    public void WhatIsOffWaitsForItsFirstActivation(string xml, string whileOff, string whenOn)
    {
        var made = e.Make(xml);
        e.Run(2);
        Assert.Equal(whileOff, Heard());
        // Ordinary methods can be called on a component that has had no hook yet.
        made.Need<Probe>().Say("methods work");
        Assert.Equal("methods work", Heard());
        (made.Active, made.Need<Probe>().Enabled) = (true, true);
        Assert.Equal(whenOn, Heard());
        e.Step();
        Assert.Equal("o.Startup, o.Frame, o.LateFrame", Heard());
    }

    [Fact]
    public void WhatWasNeverActiveGetsNoTeardown()
    {
        e.Make("""<object active="false"><Probe/></object>""").DestroyNow();
        // Without Create there is nothing to take down, so Teardown is left out as well.
        Assert.Equal("", Heard());
    }

    [Fact]
    public void MovingBelowAnInactiveParentDeactivatesAtOnce()
    {
        var (made, shelf) = (e.Make("""<object name="o"><Probe/></object>"""), new SceneObject { Active = false });
        Heard();
        made.SetParent(shelf);
        Assert.Equal("o.Deactivate", Heard());
        shelf.Active = true;
        // Only Activate runs again; Create happens once in a component's life.
        Assert.Equal("o.Activate", Heard());
    }

    [Fact]
    public void APassSkipsWhoIsSwitchedOffAndWhoJoinsMeanwhile()
    {
        var parent = e.Make(Family.Replace("<Probe/>", """<Probe notes="Startup Frame"/>"""));
        e.Step();
        parent.Need("b").Active = false;
        parent.Need<Probe>().On["Frame"] = () =>
        {
            // Cleared first, so that the next frame does not switch and make things a second time.
            parent.Need<Probe>().On.Clear();
            (parent.Need("a").Active, parent.Need("b").Active) = (false, true);
            e.Make("""<object name="new"><Probe notes="Startup Frame LateFrame"/></object>""");
        };
        Heard();
        e.Step();
        // a was switched off before its turn. b and the new object joined during the pass and must
        // wait, the new one even for its LateFrame.
        Assert.Equal("p.Frame", Heard());
        e.Step();
        // The newcomer's Startup comes before the frame of the older ones. b was started in the
        // first step and is not started again.
        Assert.Equal("new.Startup, p.Frame, b.Frame, new.Frame, new.LateFrame", Heard());
    }

    [Fact]
    public void AThrowingHookEndsOnlyItsOwnCall()
    {
        e.Make(Family.Replace("<Probe/>", """<Probe notes="Frame"/>""")).Need<Probe>("a").On["Frame"] = () => throw new InvalidOperationException("oh");
        e.Step();
        // a notes its hook before the action throws, and b still gets its turn.
        Assert.Equal("p.Frame, a.Frame, b.Frame", Heard());
        Assert.Equal("Exception: InvalidOperationException: oh [p/a/Probe]", Assert.Single(Errors()));
    }

    [Fact]
    public void AFrameRunsItsPhasesInOrder()
    {
        e.AddFile("animations/tick.xml", """<animator><state name="S" length="1"><event at="0" call="Say" arg="animator"/></state></animator>""");
        var probe = e.Make("""<object name="o"><Probe notes="Startup PhysicsStep Frame LateFrame ImmediateDraw Teardown"/><Animator controller="tick"/></object>""").Need<Probe>();
        // Each routine runs at once as far as its yield, and its note then shows when that wait
        // ends.
        foreach (var (wait, name) in new[] { (Wait.EndOfFrame, "end"), (null, "routine"), (Wait.PhysicsStep, "after step") })
            probe.RunNow(NoteAfter(wait, name));
        // Destroys another object in the middle of the frame. Its Teardown must still come after
        // everything else, even after the routines that wait for the end.
        probe.On["ImmediateDraw"] = new SceneObject("doomed").Add<Probe>().Object.Destroy;
        Scene.Find("doomed")!.Need<Probe>().Notes = "Teardown";
        // Drops what the doomed probe noted when it was added, before its notes were narrowed.
        Heard();
        MainThread.Post(() => Note("posted"));
        StepPhysics();
        Assert.Equal("posted, o.Startup, o.PhysicsStep, after step, o.Frame, routine, animator, o.LateFrame, o.ImmediateDraw, end, doomed.Teardown", Heard());

        static IEnumerator NoteAfter(Wait? wait, string name)
        {
            yield return wait;
            Note(name);
        }
    }

    [Fact]
    public void ADestroyedObjectReadsAsGoneButItsCodeGoesOn()
    {
        var parent = e.Make(Family);
        var (probe, child) = (parent.Need<Probe>(), parent.Need("a"));
        // During Teardown the parent can still find its own probe and its child.
        probe.On["Teardown"] = () => Note($"finds {parent.GetBelow<Probe>()?.Object.Name} and {parent.Find("a")?.Exists}");
        probe.Vanish();
        probe.Say("goes on");
        Assert.False(Is.Alive(parent) || Is.Alive(probe));
        // The child itself is not marked and reads as alive until the step, but searching the
        // scene no longer finds it below its doomed parent.
        Assert.True(Is.Alive(child));
        Assert.Null(Scene.FindAny("a"));
        Assert.EndsWith("goes on", Heard());
        e.Step();
        Assert.Equal("p.Deactivate, a.Deactivate, b.Deactivate, p.Teardown, finds p and True, a.Teardown, b.Teardown", Heard());
        Assert.False(child.Exists);
        // Plain data such as the name can still be read after the end.
        Assert.Equal("p", probe.Object.Name);
    }

    [Fact]
    public void AChildCanBeSavedFromItsParentsTeardown()
    {
        var parent = e.Make(Family);
        var rider = parent.Need("a");
        // Runs after the whole tree was deactivated but before the child's own Teardown. Moved out
        // in time, the child is spared and active again.
        parent.Need<Probe>().On["Teardown"] = () => rider.SetParent(null);
        parent.DestroyNow();
        Assert.True(rider.Need<Probe>().ActiveAndEnabled);
    }

    [Fact]
    public void ARemovedComponentLeavesItsObjectAlone()
    {
        var made = e.Make("""<object name="o"><Probe notes="Frame Teardown"/></object>""");
        made.Remove(made.Need<Probe>());
        // Gone for searches at once, although Teardown waits for the step. Its Frame no longer
        // runs.
        Assert.Null(made.Get<Probe>());
        e.Step();
        Assert.Equal("o.Teardown", Heard());
        Assert.True(made.Exists);
    }

    [Fact]
    public void QuitReachesEveryCreatedComponentOnce()
    {
        var quits = 0;
        using (var other = Engine.Headless(Options))
        {
            var probe = other.Make("<object><Probe/></object>").Need<Probe>();
            probe.On["Quit"] = () => quits++;
            // Switched off, yet it was created, so Quit must still reach it.
            probe.Object.Active = false;
            // The using block disposes a second time, which must not call Quit again.
            other.Dispose();
        }
        Assert.Equal(1, quits);
    }
}
