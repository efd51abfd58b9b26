/*
 * Chooses eight nodes one after another, by a click or by keys, with a wait between them.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class TrackModulesSolution() : Solution(12002000)
{
    public override void Play(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        foreach (var from in (int[])[7, 8, 5, 2, 1, 0, 3, 6])
        {
            var node = hand.Find($"Root/Nodes/Node{from}");
            if (hand.HasMouse)
                hand.Click(node);
            else
                Choose(hand, node);
            hand.Wait(0.5);
        }
    }

    // Around the gap the straight way may lead past it, so try until it is found.
    private static void Choose(Hand hand, SceneObject node)
    {
        string[] ways = ["up", "right", "down", "left"];
        // The node is checked before the first press, so one that already has the arrow tip takes
        // none. The fixed seed repeats the same presses in each run.
        for (var luck = new Random(1); !node.Need("Track/ArrowTip").Active;)
        {
            hand.Press(ways[luck.Next(ways.Length)]);
            hand.Wait(0.1);
        }
        hand.Press("e");
    }
}
