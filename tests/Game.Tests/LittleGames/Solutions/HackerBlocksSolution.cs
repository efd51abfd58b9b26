/*
 * Plays three levels of a puzzle of blocks on a grid. With a mouse, the first level is dragged,
 * the second clicked, and the third worked through the keys on the screen; without one, all three
 * follow the key strings in levels. GoOn dismisses what stands between levels, and the waits after
 * each level must run out before it is called again.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class HackerBlocksSolution() : Solution(12000600)
{
    /// <summary>
    /// One string for each level, its keys parted by spaces. The moves are relative, so each
    /// depends on those before it.
    /// </summary>
    private static readonly string[] levels =
    [
        "right e down e left up e up",
        "e up up e down e right down down e left left up e right right right down",
        "down e right up right e down left e up up right e down left e right up e right down e left left down",
    ];

    public override void Play(Hand hand)
    {
        // This call comes on top of the one at the head of the loop, so two screens are passed
        // before the first level and one before each later level.
        GoOn(hand);
        foreach (var (number, level) in levels.Index())
        {
            GoOn(hand);
            if (hand.HasMouse && number < 2)
            {
                // The mouse may also drag, or click on a block and then on the place to which it should go.
                var cells = hand.Find("Cells");
                if (number == 0)
                {
                    hand.Drag(hand.Find("Grid/Block1"), cells.Child(3));
                    hand.Drag(hand.Find("Grid/Block2"), cells.Child(20));
                }
                else
                {
                    // Each entry is a block and the cells it is sent to in turn: block 6 goes to
                    // cell 14 and from there to cell 3. The order counts, since blocks share cells
                    // on the way, such as 14.
                    foreach (var (block, places) in ((int, int[])[])[(0, [19]), (6, [14, 3]), (5, [14, 9])])
                    {
                        hand.Click($"Grid/Block{block}");
                        foreach (var place in places)
                            hand.Tap(cells.Child(place));
                    }
                }
                hand.Wait(1.5);
                continue;
            }

            // The keys begin at the first block, and the mouse wherever it rests.
            if (hand.HasMouse)
            {
                hand.Click("Grid/Block0");
                hand.Click("Strip/Keys/Take");
            }
            foreach (var key in level.Split(' '))
            {
                // Turns a key into the name of its button: e becomes Take, and right becomes
                // Right.
                if (hand.HasMouse)
                    hand.Click("Strip/Keys/" + (key == "e" ? "Take" : char.ToUpperInvariant(key[0]) + key[1..]));
                else
                    hand.Press(key);
                hand.Wait(0.15);
            }
            hand.Wait(1.5);
        }
        GoOn(hand);
        hand.Wait(3);
    }

    /// <summary>
    /// Waits on both sides of the press, so that it meets a screen that is ready and the caller
    /// goes on after the change.
    /// </summary>
    private static void GoOn(Hand hand)
    {
        hand.Wait(0.4);
        if (hand.HasMouse)
            hand.Click("Backdrop");
        else
            hand.Press("e");
        hand.Wait(0.4);
    }
}
