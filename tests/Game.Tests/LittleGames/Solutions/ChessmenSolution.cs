/*
 * Moves three chessmen, each from one place to another. With the mouse they are dragged or
 * clicked; by keys Choose leads a cursor to the place and presses it. Places are counted row by
 * row from 0, four to a row.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class ChessmenSolution() : Solution(12000300)
{
    private const int RowLength = 4;

    /// <summary>
    /// Counted here and not read from the board, so each press must move the real cursor by exactly
    /// one place.
    /// </summary>
    private int cursor;

    public override void Play(Hand hand)
    {
        hand.ReadLines();
        hand.Wait(0.2);
        cursor = 0;
        foreach (var (from, to) in ((int, int)[])[(3, 10), (8, 11), (9, 17)])
        {
            if (hand.HasMouse && from != 8)
            {
                hand.Drag(ManAt(from), ManAt(to));
            }
            else if (hand.HasMouse)
            {
                // Two clicks do the same.
                hand.Click(ManAt(from));
                hand.Click(ManAt(to));
            }
            else
            {
                Choose(hand, from);
                hand.Wait(0.2);
                Choose(hand, to);
            }
            hand.Wait(0.2);
        }

        SceneObject ManAt(int place) => hand.Find("1/Chessmans").Child(place).Need("ClickRect");
    }

    private void Choose(Hand hand, int place)
    {
        // Rows first, then columns: from 3 to 10 it goes down to 7 and 11, then left to 10.
        for (; cursor / RowLength != place / RowLength; cursor += place > cursor ? RowLength : -RowLength)
            Press(hand, place > cursor ? "down" : "up");
        for (; cursor != place; cursor += Math.Sign(place - cursor))
            Press(hand, place > cursor ? "right" : "left");
        hand.Press("e");
    }

    private static void Press(Hand hand, string key)
    {
        hand.Press(key);
        hand.Wait(0.1);
    }
}
