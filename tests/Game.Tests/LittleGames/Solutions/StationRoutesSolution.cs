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

    private static void Choose(Hand hand, string stop)
    {
        var stops = hand.Find("Root/StationParent");
        while (!hand.Find(stop + "/Choose").Active)
        {
            var chosen = Array.Find(stops.Children, one => one.Need("Choose").Active)!;
            var way = hand.Find(stop).Position - chosen.Position;
            hand.Press(Math.Abs(way.X) > Math.Abs(way.Y) ? way.X > 0 ? "right" : "left" : way.Y > 0 ? "up" : "down");
            hand.Wait(0.1);
        }
        hand.Press("e");
    }
}
