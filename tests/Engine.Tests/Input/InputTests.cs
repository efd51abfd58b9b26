namespace Engine2D.Tests;

public sealed class InputTests : EngineTest
{
    [Theory]
    [InlineData(1, "True, False, False")]
    [InlineData(0, "False, False, False")]
    public void APressBetweenPhysicsStepsIsSeenByExactlyOneUnlessTimeStood(float timeScale, string seen)
    {
        e.Make("""<object><Probe notes=""/></object>""").Need<Probe>().On["PhysicsStep"] = () => Note($"{Keys.Down("space")}");
        Clock.TimeScale = timeScale;
        e.Keys.Hold("space");
        e.Keys.Release("space");
        e.Step(0.001);
        Assert.True(Keys.Down("space") && Keys.Up("Space") && Keys.Down("Submit") && Keys.AnyDown);
        Clock.TimeScale = 1;
        e.Step(0.06);
        Assert.Equal(seen, Heard());
    }

    [Fact]
    public void AnAxisReadsKeysAndSticksBeyondTheirDeadZone()
    {
        var pad = e.Pad();
        foreach (var (act, value) in new (Action, float)[]
        {
            (() => pad.Push(PadAxis.LeftX, 0.1f), 0),
            (() => pad.Push(PadAxis.LeftX, 0.6f), 0.6f),
            (() => e.Keys.Hold("left"), -1),
            (() => e.Keys.Release("left"), 0.6f),
            (() => pad.Hold("DPadLeft"), -1),
            (pad.Unplug, 0),
        })
        {
            act();
            e.Step();
            Assert.Equal(value, Keys.Axis("Horizontal"));
        }
        Assert.False(Keys.Held("joystick button 12"));
    }

    [Fact]
    public void APadPressesByNumberAndByNameAndVibrates()
    {
        var pad = e.Pad();
        pad.Press("A");
        e.Step();
        Assert.True(Keys.Down("joystick button 0") && Keys.Down("Submit"));
        Pads.At(0).Vibrate(2, 0.5f, 0.3f);
        Assert.Equal((1, 0.5f, 0.3f), Assert.Single(pad.Vibrations));
    }

    [Fact]
    public void AnUnknownNameWarnsOnceAndReadsNothing()
    {
        Assert.False(Keys.Held("Fire9") || Keys.Axis("Fire9") != 0);
        Assert.Single(e.Log.Entries);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EachPhaseOfATouchLastsOneFrame(bool byMouse)
    {
        Devices.MouseAsTouch = byMouse;
        foreach (var (phase, x) in new (TouchPhase?, float)[] { (TouchPhase.Began, 1), (null, 1), (TouchPhase.Moved, 9), (TouchPhase.Ended, 9), (null, 9) })
        {
            if (!byMouse && phase is not null)
                e.Touch(phase.Value, new(x, 0));
            if (byMouse)
                e.Mouse.MoveTo(x, 0);
            if (byMouse && phase is TouchPhase.Began or TouchPhase.Ended)
                (phase == TouchPhase.Began ? e.Mouse.Down : (Action<int>)e.Mouse.Up)(0);
            e.Step();
            Note($"{(Touches.Count == 0 ? "none" : Touches.At(0).Phase)} {Mouse.Position.X}");
        }
        Assert.Equal("Began 1, Still 1, Moved 9, Ended 9, none 9", Heard());
    }
}
