/*
 * Finds a way through a grid of blocks that fits the number shown as the target. Play reads the
 * board anew before each press, takes the first block of the way that is enabled, and lets Press
 * click it or lead the focus there.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class DigitalGateSolution() : Solution(12002500)
{
    /// <summary>
    /// Ends the play even if the puzzle never closes.
    /// </summary>
    private const int MostPresses = 60;

    // Down from the upper left corner, or up from the lower left.
    private static readonly Dictionary<string, string> ways = new()
    {
        ["29"] = "RUURUR", ["33"] = "URURUR", ["37"] = "DRRRDD", ["41"] = "RDRRDD", ["45"] = "DRRDDR", ["50"] = "RDDRRD",
    };

    // A way that was left halfway is still there. From a wrong one any end leads to a new beginning.
    public override void Play(Hand hand)
    {
        for (var presses = 0; presses < MostPresses && PuzzlePlaying.IsOpen; presses++)
        {
            var blocks = hand.Find("Root/BlockParent").AllBelow<DigitalGateBlock>();
            var free = blocks.FindAll(static block => block.BlockState == DigitalGateBlockState.Enable);
            // The last two characters of the sprite's name are the key into the ways. If no block
            // of the way is enabled, the first enabled one is pressed.
            var way = WayTo(hand.Find("Root/TargetValueImage").Need<Image>().Sprite!.Name[^2..]);
            if (free is [])
                hand.Wait(1);
            else
                Press(hand, blocks, way.Select(name => free.Find(block => block.Object.Name == name)).FirstOrDefault(static block => block is not null) ?? free[0]);
        }
    }

    private static List<string> WayTo(string target)
    {
        // A way with a U in it starts at the bottom row, 3, the others at the top, 0. For 29 this
        // gives Block03, 13, 12, 11, 21, 20 and 30, one more than the steps.
        var (x, y) = (0, ways[target].Contains('U') ? 3 : 0);
        List<string> blocks = [$"Block{x}{y}"];
        foreach (var step in ways[target])
        {
            (x, y) = (x + (step == 'R' ? 1 : 0), y + (step == 'D' ? 1 : step == 'U' ? -1 : 0));
            blocks.Add($"Block{x}{y}");
        }
        return blocks;
    }

    private static void Press(Hand hand, List<DigitalGateBlock> blocks, DigitalGateBlock block)
    {
        if (hand.HasMouse)
            hand.Click(block.Object);
        // Columns before rows, with the focus read again after each press. If nothing is selected
        // yet, right is pressed to get a focus.
        while (!hand.HasMouse && blocks.Find(static one => one.IsSelected) is var focus && focus != block)
            hand.Press(focus is null || focus.ABPos.X < block.ABPos.X ? "right" : focus.ABPos.X > block.ABPos.X ? "left" : focus.ABPos.Y < block.ABPos.Y ? "down" : "up");
        if (!hand.HasMouse)
            hand.Press("e");
        hand.Wait(1.1);
    }
}
