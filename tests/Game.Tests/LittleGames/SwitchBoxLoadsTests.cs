/*
 * Turns three knobs with levels 1 to 3 and checks what their loads do to three switches, without
 * any scene.
 */
using static Duskwharf.SwitchBoxLoads;

namespace Duskwharf.Tests.LittleGames;

public sealed class SwitchBoxLoadsTests
{
    [Fact]
    public void OneSettingOfTheKnobsAsksTooMuchOfNoSwitch()
    {
        var fitting = new List<(int, int, int)>();
        var box = new SwitchBoxLoads();
        // Counts through all 3 * 3 * 3 = 27 settings like an odometer: knob 0 turns each time,
        // knob 1 each third time and knob 2 each ninth.
        for (var i = 0; i < 27; i++)
        {
            if (Enumerable.Range(0, 3).All(place => box.LoadOf(place) < 3))
                fitting.Add((box.LevelOf(0), box.LevelOf(1), box.LevelOf(2)));
            TurnOn(box, 0);
            if (i % 3 == 2)
                TurnOn(box, 1);
            if (i % 9 == 8)
                TurnOn(box, 2);
        }
        Assert.Equal([(1, 2, 3)], fitting);
    }

    [Fact]
    public void ASwitchTripsAtThreeAndHoldsOnlyBelow()
    {
        var box = new SwitchBoxLoads();
        Assert.Equal((false, true, true), (box.IsDisconnected(0), box.IsDisconnected(1), box.IsDisconnected(2)));
        Assert.Equal(Outcome.Refused, box.Switch(1));

        TurnOn(box, 0);
        TurnOn(box, 0);
        TurnOn(box, 2);
        // Switch 0 was on from the start and so answers Nothing; switch 1, refused above, connects
        // now that the knobs have been turned.
        Assert.Equal((Outcome.Nothing, Outcome.Connected, Outcome.Connected), (box.Switch(0), box.Switch(1), box.Switch(2)));
        Assert.True(box.IsAllConnected);
    }

    /// <summary>
    /// One level up, and from 3 back to 1: 3 % 3 + 1 = 1.
    /// </summary>
    private static void TurnOn(SwitchBoxLoads box, int knob) => box.Turn(knob, box.LevelOf(knob) % 3 + 1);
}
