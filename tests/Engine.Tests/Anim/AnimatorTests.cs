/*
 * Plays the states of one small controller and checks which state is reached, what pose it writes
 * to the child Icon and which events it calls. The constructor builds the controller and its
 * object anew for each test. An animator's Time counts lengths of the state and not seconds, so
 * 0.6 seconds of Fade, which lasts 0.5, read as 1.2. Two tests at the end move Icon by tweens
 * instead.
 */
namespace Engine2D.Tests;

public sealed class AnimatorTests : EngineTest
{
    private readonly Animator animator;
    private readonly SpriteRenderer icon;

    public AnimatorTests()
    {
        // Many expected numbers below follow from these lengths and keys. Climb lists its later
        // event first, so its order of calls must come from the times and not from the file.
        e.AddFile("animations/test.xml", """
            <animator default="Open">
              <bool name="IsWin"/><trigger name="Jump"/><float name="Blend"/>
              <state name="Open" length="0.4" next="Rest"/>
              <state name="Rest" length="1" loop="true"/>
              <state name="Fade" length="0.5"><track on="Icon" field="SpriteRenderer.alpha" keys="0 1, 0.5 0"/></state>
              <state name="Climb" length="1" loop="true"><event at="0.9" call="Say" arg="top"/><event at="0.4" call="Count" arg="12"/></state>
              <state name="Fall" length="0.5"><event at="0.4" call="Vanish"/><event at="0.4" call="Say" arg="too late"/></state>
              <state name="Trip" from="Blend"><track on="Icon" field="pos" keys="0 0 0, 1 8 4"/></state>
              <state name="All" length="1">
                <track on="Icon" field="SpriteRenderer.color" keys="0 #000000, 1 #FF0000"/>
                <track on="Icon" field="SpriteRenderer.sprite" keys="0 none, 0.2 wharf/crate"/>
                <track on="Icon" field="SpriteRenderer.material._Glow" keys="0 0, 1 8" ease="smooth"/>
                <track on="Icon" field="Wire.id" keys="0 0, 1 100"/>
                <track on="Icon" field="angle" keys="0 10, 1 20" ease="step"/>
              </state>
              <state name="Win" length="0.1"/>
              <go from="*" to="Win" when="IsWin"/>
              <go from="Win" to="Rest" when="!IsWin"/>
              <go from="Rest" to="Fade" when="Jump"/>
            </animator>
            """);
        // With empty notes the probes record none of their own hooks, which leaves Heard to
        // events, callbacks and what a test asks for.
        var made = e.Make("""
            <object><Animator controller="test"/><Probe notes=""/>
              <object name="Icon" pos="0 0 -1"><SpriteRenderer/><Wire/><Probe notes=""/></object>
            </object>
            """);
        (animator, icon) = (made.Need<Animator>(), made.Need<SpriteRenderer>("Icon"));
    }

    [Fact]
    public void WithAFadeANewStateBlendsInFromThePoseBefore()
    {
        e.AddFile("animations/two.xml", """
            <animator>
              <state name="Left" length="1"><track field="x" keys="0 -4"/></state>
              <state name="Right" length="1"><track field="x" keys="0 8"/></state>
            </animator>
            """);
        // The fade lasts 0.2 seconds. After 0.1 the pose is halfway from -4 to 8, which is 2;
        // after 0.3 only the new state counts.
        var figure = e.Make("""<object><Animator controller="two" fade="0.2"/></object>""");
        e.Step();
        Assert.Equal(-4, figure.Position.X);
        figure.Need<Animator>().Play("Right");
        e.RunSeconds(0.1);
        Assert.Equal(2, figure.Position.X, 0.001);
        e.RunSeconds(0.2);
        Assert.Equal(8, figure.Position.X);
    }

    [Fact]
    public void TheDefaultStateStartsAtOnceAndLeadsOn()
    {
        Assert.Equal(("Open", 0), (animator.State, animator.Time));
        e.RunSeconds(0.45);
        Assert.True(animator.IsIn(Animator.Hash("Rest")));
    }

    [Fact]
    public void AOneShotStartsAtOnceThenHoldsItsPoseAndCountsOn()
    {
        e.Run(5);
        animator.Play("Fade");
        Assert.Equal(("Fade", 0), (animator.State, animator.Time));
        e.RunSeconds(0.6);
        // Fade does not loop and has no next state, so it stays the current one with its last key,
        // alpha 0, while Time runs past 1.
        Assert.Equal(("Fade", 0, true), (animator.State, icon.Color.A, animator.PlayedOut));
        Near(1.2f, animator.Time);
    }

    /// <summary>
    /// Rest loops and so never ends: Play lets it go on to 1.5. Fade is halfway after 0.25 seconds
    /// and goes on too, unless it is played from the start. After 0.6 seconds it has ended, and
    /// Play begins it again.
    /// </summary>
    [Theory]
    [InlineData("Rest", 1.5, false, 1.5f)]
    [InlineData("Fade", 0.25, false, 0.5f)]
    [InlineData("Fade", 0.25, true, 0)]
    [InlineData("Fade", 0.6, false, 0)]
    public void PlayingAgainRestartsOnlyWhatHasEnded(string state, double after, bool fromStart, float time)
    {
        animator.Play(state);
        e.RunSeconds(after);
        (fromStart ? animator.PlayFromStart : (Action<AnimName>)animator.Play)(state);
        Near(time, animator.Time);
    }

    [Fact]
    public void PlayingInEveryPhysicsStepNeverRestartsALoop()
    {
        // Fifty physics steps make one second, one whole pass of Rest. A restart in each step
        // would keep Time near 0.
        animator.Object.Need<Probe>().On["PhysicsStep"] = () => animator.Play("Rest");
        StepPhysics(50);
        Near(1, animator.Time);
    }

    [Fact]
    public void AnInactiveAnimatorRemembersForOneActivation()
    {
        // Set before the object goes inactive. The rule from any state to Win does not take over
        // after the activation below, where Fade is still playing.
        animator.SetBool("IsWin", true);
        animator.Object.Active = false;
        animator.Play("Fade");
        e.Run(5);
        Assert.Equal(("Fade", 0), (animator.State, animator.Time));
        animator.Object.Active = true;
        e.Step();
        Assert.Equal("Fade", animator.State);
        (animator.Object.Active, animator.Object.Active) = (false, true);
        // The state played while inactive was used up by the first activation, so the second
        // begins with the default.
        Assert.Equal("Open", animator.State);
    }

    [Fact]
    public void EventsFireOncePerPassAndInOrderHoweverLongTheFrame()
    {
        animator.Play("Climb");
        // One frame of 2.5 seconds covers two and a half passes: Count at 0.4, 1.4 and 2.4, Say at
        // 0.9 and 1.9.
        e.Step(2.5);
        Assert.Equal("#12, top, #12, top, #12", Heard());
    }

    [Fact]
    public void AnEventMayDestroyItsAnimator()
    {
        animator.Play("Fall");
        e.Step(1);
        // Both events stand at 0.4 and fall into the same frame. The first destroys the object,
        // and the second is then no longer called.
        Assert.Equal(("", false), (Heard(), animator.Exists));
    }

    [Fact]
    public void AClipWinsWhileItRunsAndCodeAfterwards()
    {
        icon.Object.Need<Probe>().Notes = "Animated";
        animator.Play("Fade");
        // Overwritten in the same frame, because the clip writes its alpha when the animator runs:
        // 0.5 after half of Fade.
        icon.Color = Color.White;
        e.Step(0.25);
        Assert.Equal((0.5f, "Icon.Animated"), (icon.Color.A, Heard()));
        e.Step(0.3);
        // Fade is over after 0.55 seconds. A held pose is not written again, or alpha would be
        // back at 0 after these ten frames.
        icon.Color = Color.White;
        e.Run(10);
        Assert.Equal(1, icon.Color.A);
    }

    [Fact]
    public void TracksDriveEveryKindOfField()
    {
        animator.Play("All");
        e.Step(0.25);
        // At a quarter of the way red is 0.25 and Id 25. The crate has been showing since 0.2.
        // Smooth easing gives 3 · 0.25² - 2 · 0.25³ = 0.15625, times 8 is 1.25. A step track keeps
        // its first key, 10, until the next one.
        Assert.Equal(
            (new Color(0.25f, 0, 0), "crate", 1.25f, 25, 10f),
            (icon.Color, icon.Sprite?.Name, icon.Material.GetFloat("_Glow"), icon.Object.Need<Wire>().Id, icon.Object.LocalAngle));
    }

    [Fact]
    public void AStateCanTakeItsPoseFromAParameter()
    {
        animator.Play("Trip");
        e.RunSeconds(2);
        animator.SetFloat("Blend", 0.25f);
        e.Step();
        // Blend stands in for the time, so the two seconds before do not matter. A quarter of 8
        // and 4 gives 2 and 1; the keys name no z, which stays at -1.
        Assert.Equal(new Vector3(2, 1, -1), icon.Object.LocalPosition);
    }

    [Fact]
    public void AStatePlayedLateIsPosedBeforeItIsDrawn()
    {
        icon.Color = Color.Clear;
        // LateFrame comes after the animator's turn in the frame. The first key, alpha 1, must be
        // written all the same, or Icon would be drawn clear for one frame.
        animator.Object.Need<Probe>().On["LateFrame"] = () => animator.Play("Fade");
        e.Step();
        Assert.Equal(1, icon.Color.A);
    }

    [Fact]
    public void RulesFollowBoolsAndATriggerWaitsUntilItIsUsed()
    {
        animator.SetTrigger("Jump");
        animator.SetBool("IsWin", true);
        e.RunSeconds(0.5);
        // Jump is set, but its rule leads only from Rest, so the trigger waits while Win plays.
        Assert.Equal(("Win", true), (animator.State, animator.PlayedOut));
        animator.SetBool("IsWin", false);
        e.Run(2);
        // Without IsWin the way leads from Win to Rest and, by the waiting trigger, on to Fade.
        // Using the trigger resets it.
        Assert.Equal(("Fade", false), (animator.State, animator.GetBool("Jump")));
    }

    [Theory]
    [InlineData(true, 0.5f)]
    [InlineData(false, 0)]
    public void OnlyARealTimeAnimatorRunsInAPause(bool realTime, float time)
    {
        (Clock.TimeScale, animator.RealTime) = (0, realTime);
        animator.Play("Rest");
        e.RunSeconds(0.5);
        Near(time, animator.Time);
    }

    [Fact]
    public void AnUnknownStateWarnsOnceAndChangesNothing()
    {
        animator.Play("Dance");
        animator.Play("Dance");
        Assert.Equal(("Open", LogKind.Warning), (animator.State, Assert.Single(e.Log.Entries).Kind));
    }

    /// <summary>
    /// At speed 0 Fade cannot reach its end. A wait is over within a frame or two once the animator
    /// is hidden or plays something else; otherwise it gives up after about 630 frames and logs one
    /// error.
    /// </summary>
    [Theory]
    [InlineData("hidden", 1, 0)]
    [InlineData("another state", 1, 0)]
    [InlineData("standing still", 630, 1)]
    public void WaitingForTheEndNeverHangs(string what, int frames, int errors)
    {
        animator.Play("Fade");
        var waiting = animator.RunNow(Anim.WaitEnd(animator, "Fade"));
        animator.Object.Active = what != "hidden";
        animator.Speed = 0;
        if (what == "another state")
            animator.Play("Rest");
        Assert.InRange(e.RunUntil(() => waiting.Done, 700), frames, frames + 1);
        Assert.Equal(errors, Errors().Count);
    }

    [Fact]
    public void ATweenRunsItsCyclesAndThenCallsBack()
    {
        var tween = Tween.Move(icon.Object, icon.Object.Position with { X = 4 }, 1);
        (tween.Cycles, tween.BackAndForth, tween.OnDone) = (3, true, () => Note("done"));
        // Three cycles of one second between 0 and 4, seen every 0.75 seconds: 3 on the way out, 2
        // on the way back at 1.5, 1 on the way out again at 2.25, and the end at 3.
        foreach (var x in new[] { 3, 2, 1, 4 })
        {
            Assert.True(tween.IsRunning);
            e.Step(0.75);
            Near(x, icon.Object.Position.X);
        }
        Assert.Equal(("done", false), (Heard(), tween.IsRunning));
    }

    [Fact]
    public void ACancelledTweenStaysWhereItIs()
    {
        Tween.Turn(icon.Object, 720, 1).OnDone = () => Note("done");
        e.Step(0.625);
        Tween.CancelAll(icon.Object);
        e.Step(1);
        // 0.625 of 720 degrees is 450, which reads as 90. Cancelling does not call OnDone.
        Assert.Equal((90, ""), (icon.Object.LocalAngle, Heard()));
    }
}
