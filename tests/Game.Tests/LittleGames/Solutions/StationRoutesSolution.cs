namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class StationRoutesSolution() : Solution(12003300)
{
    // By bicycle, by ferry, by tram.
    private static readonly int[] route = [2, 5, 8, 7, 6, 9, 11, 1];

    public override void Play(Hand hand)
    {
        hand.Wait(0.2);
        hand.ReadLines();
        foreach (var stop in route)
        {
            if (hand.HasMouse)
                hand.Click($"Root/StationParent/Stop{stop}");
            else
                Choose(hand, $"Root/StationParent/Stop{stop}");
            hand.Wait(1.5);
        }
    }

    // An arrow leads on from the stop where the traveller stands, and once more to the next one that way.
    private static void Choose(Hand hand, string stop)
    {
        var way = hand.Find(stop).Position.XY - hand.Find("Root/Role").Position.XY;
        string[] keys = [way.X > 0 ? "right" : "left", way.Y > 0 ? "up" : "down"];
        for (var presses = 0; !hand.Find(stop + "/Choose").Active; presses++)
        {
            Assert.True(presses < 8, $"No arrow leads to {stop}.");
            hand.Press(keys[(presses / 4 + (Math.Abs(way.X) > Math.Abs(way.Y) ? 0 : 1)) % 2]);
            hand.Wait(0.1);
        }
        hand.Press("e");
    }
}
