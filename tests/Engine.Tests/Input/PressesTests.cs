/*
 * Checks what becomes of presses while an IPressTaker decides their fate. The nested Host is that
 * taker: a test sets its Fate to hold presses back, let them through or refuse them, and runs
 * frames between the changes. Released presses are looked for over a span of frames, because they
 * arrive one after another.
 */
namespace Engine2D.Tests;

public sealed class PressesTests : EngineTest
{
    private readonly Host host = new();

    public PressesTests() => Presses.Taker = host;

    [Fact]
    public void WhatIsPressedWhileSomebodyIsBusyArrivesAfterwardsOneByOneAndWhereItWasPressed()
    {
        host.Fate = PressFate.Waits;
        e.Keys.Press("space");
        e.Run(3);
        e.Mouse.MoveTo(100, 200);
        e.Run(1);
        e.Mouse.Click();
        e.Run(1);
        e.Mouse.MoveTo(700, 800);
        e.Run(5);
        Assert.Equal("", Heard());

        host.Fate = PressFate.Arrives;
        for (var frame = 0; frame < 20; frame++)
        {
            e.Run(1);
            foreach (var key in (ReadOnlySpan<string>)["space", "mouse 0"])
            {
                // Down wins if both are true, so the expected text is reached only when press and
                // release arrive in separate frames.
                if (Keys.Down(key) || Keys.Up(key))
                    Note($"{key} {(Keys.Down(key) ? "down" : "up")}{(key == "space" ? "" : $" at {Mouse.Position.X}")}");
            }
        }
        Assert.Equal("space down, space up, mouse 0 down at 100, mouse 0 up at 100", Heard());
        // The click was seen at 100, where it was made; afterwards the position is again where the
        // mouse really is.
        Assert.Equal(700, Mouse.Position.X);
    }

    [Fact]
    public void ARefusedPressIsNeverSeenAndNeitherIsItsRelease()
    {
        host.Fate = PressFate.Waits;
        e.Keys.Press("a");
        e.Run(3);
        host.Fate = PressFate.Refused;
        e.Keys.Hold("escape");
        e.Run(2);
        // The waiting "a" is refused first and is no cancel; "escape" follows and is one.
        Assert.Equal([false, true], host.Refused);

        host.Fate = PressFate.Arrives;
        e.Run(5);
        Assert.False(Keys.Held("escape"));
        e.Keys.Release("escape");
        e.Run(1);
        Assert.False(Keys.Up("escape"));
        // The refusal covers one press with its release, so a new press of the same key gets
        // through.
        e.Keys.Press("escape");
        e.Run(1);
        Assert.True(Keys.Down("escape"));
    }

    [Fact]
    public void ATapThatHadToWaitIsStillOneOfAFinger()
    {
        host.Fate = PressFate.Waits;
        e.Touch(TouchPhase.Began, new(9, 9));
        e.Run(3);
        e.Touch(TouchPhase.Ended, new(9, 9));
        e.Run(3);
        host.Fate = PressFate.Arrives;
        var clicks = 0;
        for (var frame = 0; frame < 20; frame++)
        {
            e.Run(1);
            clicks += Mouse.Down(0) ? 1 : 0;
        }
        Assert.Equal((1, true), (clicks, Touches.AreInUse));
        // A key press ends the use of touch, which the delayed tap had kept up.
        e.Keys.Press("a");
        e.Run(1);
        Assert.False(Touches.AreInUse);
    }

    private sealed class Host : IPressTaker
    {
        public PressFate Fate { get; set; }

        public bool IsInUse => true;

        public List<bool> Refused { get; } = [];

        public void OnRefused(bool isCancel, bool isClick) => Refused.Add(isCancel);
    }
}
