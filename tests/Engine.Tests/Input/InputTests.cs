/*
 * Checks how raw keys, pads, mouse and touches turn into what game code reads through Keys, Mouse,
 * Touches and Pads. A test feeds a simulated device, steps a frame so that the input is taken in,
 * then reads the static classes. Where a test loops over a table, its rows build on the state that
 * earlier rows left, so their order matters.
 */
namespace Engine2D.Tests;

public sealed class InputTests : EngineTest
{
    [Theory]
    [InlineData(1, "True, False, False")]
    [InlineData(0, "False, False, False")]
    public void APressBetweenPhysicsStepsIsSeenByExactlyOneUnlessTimeStood(float timeScale, string seen)
    {
        // Empty notes silence the probe's own entries, which leaves one True or False for each
        // physics step.
        e.Make("""<object><Probe notes=""/></object>""").Need<Probe>().On["PhysicsStep"] = () => Note($"{Keys.Down("space")}");
        Clock.TimeScale = timeScale;
        e.Keys.Hold("space");
        e.Keys.Release("space");
        // Too short for a physics step, so just the frame sees the press. The 0.06 seconds further
        // down hold three steps of 0.02: the first gets the press, or none does if the time scale
        // was 0 here.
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
        // A push of 0.1 lies in the dead zone and reads 0, while 0.6 comes through unscaled. The
        // key and the D-pad override the stick, which is still pushed and shows again once the key
        // is released.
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

    [Theory]
    [InlineData(0.4f, 0.9f, 0, 0.9f)]
    [InlineData(-0.9f, 0.4f, -0.9f, 0)]
    [InlineData(0.7f, 0.7f, 0.7f, 0.7f)]
    public void AThumbThatLeansALittleStillMeansOneWay(float x, float y, float walks, float looks)
    {
        var pad = e.Pad();
        pad.Push(PadAxis.LeftX, x);
        pad.Push(PadAxis.LeftY, y);
        e.Step();
        Assert.Equal((walks, looks), (Keys.Axis("WalkAxis_Horizontal"), Keys.Axis("WalkAxis_Vertical")));
    }

    [Fact]
    public void TheArrowIsSeenWhileTheMouseIsInHand()
    {
        var pad = e.Pad();
        // The frame count makes each call a real move; a fixed point would be no movement the
        // second time round.
        var takesTheMouse = () => e.Mouse.MoveTo(new Vector2(500 + Clock.FrameCount, 500));
        // Hiding the cursor comes last because nothing in the loop shows it again.
        foreach (var takeAnother in (Action[])[() => e.Keys.Press("d"), () => pad.Press("A"), () => pad.Push(PadAxis.LeftX, 1), () => e.Touch(TouchPhase.Began, new(9, 9)), () => Cursor.Visible = false])
        {
            takesTheMouse();
            e.Step();
            Assert.True(e.World.Host.CursorVisible);
            takeAnother();
            e.Step();
            Assert.False(e.World.Host.CursorVisible);
            e.Touch(TouchPhase.Ended, new(9, 9));
            e.Run(3);
        }
    }

    [Fact]
    public void PartsOfANotchMakeAStepOnceTheyAreAWholeOne()
    {
        var steps = new List<int>();
        // Remainders carry over: 0.25 and 0.5 give no step, the next 0.25 completes one, -2.5
        // gives -2 and leaves -0.5, and the last -0.5 makes that -1.
        foreach (var turned in (float[])[0.25f, 0.5f, 0.25f, -2.5f, -0.5f])
        {
            e.Mouse.Wheel(turned);
            e.Step();
            steps.Add(Mouse.WheelSteps);
        }
        Assert.Equal([0, 0, 1, -2, -1], steps);
    }

    [Theory]
    [InlineData(false, "7")]
    [InlineData(true, "1, 7")]
    public void AThumbThatOnlyRestsOnTheScreenKeepsNobodyFromIt(bool isOnAButton, string expected)
    {
        if (isOnAButton)
            e.Make("""<object size="1920 1080"><Canvas/><object anchors="0 0" size="4 4"><Image/><Button/></object></object>""");
        e.Touch(TouchPhase.Began, new(1, 1), id: 1);
        // After this time the first touch counts as resting and drops out of Touches and the mouse
        // position, unless it began on the button.
        e.RunSeconds(2);
        e.Touch(TouchPhase.Began, new(7, 7), id: 2);
        e.Run(2);
        Assert.Equal(expected, string.Join(", ", Touches.All.ToArray().Select(static touch => touch.Position.X)));
        Assert.Equal(isOnAButton ? 1 : 7, Mouse.Position.X);
    }

    [Fact]
    public void APadPressesByNumberAndByNameAndVibrates()
    {
        var pad = e.Pad();
        pad.Press("A");
        e.Step();
        Assert.True(Keys.Down("joystick button 0") && Keys.Down("Submit"));
        // The strength of 2 arrives as 1, the upper limit.
        Pads.At(0).Vibrate(2, 0.5f, 0.3f);
        Assert.Equal((1, 0.5f, 0.3f), Assert.Single(pad.Vibrations));
    }

    [Fact]
    public void AnUnknownNameWarnsOnceAndReadsNothing()
    {
        // Both reads run, since the first is false, yet one entry is logged. It must not be a
        // failure, or Dispose would fail the test.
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
            // The "or" joins two patterns, so byMouse guards both of them. In rows with a null
            // phase the button stays as it is.
            if (byMouse && phase is TouchPhase.Began or TouchPhase.Ended)
                (phase == TouchPhase.Began ? e.Mouse.Down : (Action<int>)e.Mouse.Up)(0);
            e.Step();
            Note($"{(Touches.Count == 0 ? "none" : Touches.At(0).Phase)} {Mouse.Position.X}");
        }
        Assert.Equal("Began 1, Still 1, Moved 9, Ended 9, none 9", Heard());
    }
}
