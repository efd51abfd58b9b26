/*
 * Picks the third piece of goods and then makes seven carries between three hatches. With a mouse,
 * carries from hatch 0 are dragged; the rest go through Work, which steps to a hatch and commits,
 * once to pick up and once to set down. The local at follows where the lift stands, and each carry
 * starts from it.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class GoodsTransportSolution() : Solution(12002800)
{
    // With the hat box: from hatch to hatch, seven carries.
    private static readonly (int From, int To)[] carries = [(0, 1), (2, 0), (1, 0), (1, 2), (0, 1), (0, 2), (1, 2)];

    public override void Play(Hand hand)
    {
        hand.ReadLines();
        if (hand.HasMouse)
            hand.Click("Canvas/Goods/Choice3");
        else
            PressAndWait(hand, "right", "right", "e");
        hand.Wait(1);
        var at = 0;
        foreach (var (from, to) in carries)
        {
            // The mouse can drag from hatch to hatch, or press the keys on the screen.
            if (hand.HasMouse && from == 0)
            {
                // Hatches count from 0 here and windows from 1, so (0, 2) drags Window1 to
                // Window3.
                hand.Drag($"Windows/Window{from + 1}", $"Windows/Window{to + 1}");
                hand.Wait(8);
                // The drag ends at the target hatch, and the next Work counts its steps from
                // there.
                at = to;
                continue;
            }
            at = Work(hand, at, from);
            at = Work(hand, at, to);
        }
    }

    /// <summary>
    /// Returns the hatch reached. For the carry (2, 0) with the lift at 1, the first call goes
    /// right once and commits, and the second goes left twice, commits and returns 0.
    /// </summary>
    private static int Work(Hand hand, int at, int to)
    {
        for (; at != to; at += Math.Sign(to - at))
            Use(hand, to > at ? "Right" : "Left", to > at ? "right" : "left", seconds: 1);
        Use(hand, "Commit", "e", seconds: 1.9);
        return at;
    }

    private static void Use(Hand hand, string button, string key, double seconds)
    {
        if (hand.HasMouse)
            hand.Click("Canvas/Strip/Keys/" + button);
        else
            hand.Press(key);
        hand.Wait(seconds);
    }

    private static void PressAndWait(Hand hand, params string[] keys)
    {
        foreach (var key in keys)
        {
            hand.Press(key);
            hand.Wait(0.6);
        }
    }
}
