/*
 * Throws six switches in a fixed order, by clicks or by keys. For keys, Choose steers the
 * selection by the positions of the switches, so it needs no knowledge of where the last one left
 * it.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class LineSwitchesSolution() : Solution(12003800)
{
    // Three wrong ones first: each right one throws the oldest of them on again.
    public override void Play(Hand hand)
    {
        hand.Wait(0.2);
        hand.ReadLines();
        foreach (var number in (int[])[0, 2, 3, 1, 4, 7])
        {
            if (hand.HasMouse)
                hand.Click($"Root/Switches/Switch{number}");
            else
                Choose(hand, $"Root/Switches/Switch{number}");
            hand.Wait(0.3);
        }
    }

    private static void Choose(Hand hand, string wanted)
    {
        // Turns alternate between up or down and left or right. An axis that is within 1 of the
        // target gets no press in its turn, just the wait. A target up and to the right gives up,
        // right, up and so on until its Chosen mark is active.
        for (var upright = true; !hand.Find(wanted + "/Chosen").Active; upright = !upright)
        {
            var chosen = Array.Find(hand.Find("Root/Switches").Children, one => one.Need("Chosen").Active)!;
            var way = hand.Find(wanted).Position - chosen.Position;
            if (upright && Math.Abs(way.Y) > 1)
                hand.Press(way.Y > 0 ? "up" : "down");
            else if (!upright && Math.Abs(way.X) > 1)
                hand.Press(way.X > 0 ? "right" : "left");
            hand.Wait(0.1);
        }
        hand.Press("e");
    }
}
