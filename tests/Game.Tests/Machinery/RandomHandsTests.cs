/*
 * Plays six machines with seeded random key presses and reloads, and checks after each visit that
 * she gets free again. A case enters its machine and saves once, then makes 25 visits: go to a
 * random spot, press 25 random keys, load the last save about one time in three, and call Leave.
 * The save has to come before the loop, because the reloads need something to go back to.
 */
using System.Globalization;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

/// <summary>Whatever is pressed at a machine, and whenever the last save is loaded meanwhile, nothing goes wrong, and she can walk away.</summary>
public sealed class RandomHandsTests
{
    /// <summary>
    /// "e" fills three of the ten places, so it comes up three times in ten, against once in ten
    /// for each other key.
    /// </summary>
    private static readonly string[] keys = ["left", "right", "up", "down", "e", "e", "e", "f", "g", "escape"];

    [Theory]
    [InlineData("machines/platforms/platforms", "7.6 0, 10.2 0, 10 4.2", 1)]
    [InlineData("machines/gears/gears", "9.3 0, 10.72 0, 12.1 0, 13.48 0", 2)]
    [InlineData("machines/furnace/line", "3.25 0, 4.1 3.2, 11.05 3.2, 14.75 3.2, 18 3.2", 3)]
    [InlineData("machines/pipes/pipes", "9.25 0, 10.95 0", 4)]
    [InlineData("machines/ring/ring", "33.4 0", 5)]
    [InlineData("machines/crane/crane", "11.42 0, 12.2 0, 12.98 0, 13.72 0", 6)]
    public void SheIsFreeAfterwards(string machine, string places, int seed)
    {
        using var e = MachineHall.Enter(machine, ledges: [.. FurnaceLineTests.Ledges, (11.75, 4.2, 4.9)]);
        // No draw depends on what the game does, so a seed gives the same spots, keys and times on
        // each run and a failing case can be repeated.
        var (luck, spots) = (new Random(seed), places.Split(", "));
        ItemManager.Instance.GainItem(11155001, 2);
        e.Tell(11155030, EventState.Activity);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved();
        for (var visit = 0; visit < 25; visit++)
        {
            // "10 4.2" becomes x 10 and y 4.2. The invariant culture keeps the point a decimal
            // point on machines set to another language.
            var spot = spots[luck.Next(spots.Length)].Split(' ').Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            e.At(spot[0], spot[1]);
            for (var press = 0; press < 25; press++)
            {
                var key = keys[luck.Next(keys.Length)];
                e.Keys.Hold(key);
                e.RunSeconds(luck.NextDouble() * 0.5);
                e.Keys.Release(key);
                e.Run(luck.Next(1, 30));
            }
            if (luck.Next(3) == 0)
            {
                Main.Instance!.LoadLastArchive();
                e.RunSeconds(3);
            }
            Leave(e);
        }
    }

    // A fall ends in the last save.
    private static void Leave(HeadlessSession e)
    {
        // Tries for up to 60 half seconds. A failure view or a hint is answered with return,
        // anything else that holds her with escape.
        for (var tries = 0; tries < 60 && !Sleuth.IsFree; tries++)
            e.Press(IsShown("Views/Failure") || IsShown("Hint(Clone)") ? "return" : "escape").RunSeconds(0.5);
        Assert.True(e.Settle() is not null && Sleuth.IsFree);
    }
}
