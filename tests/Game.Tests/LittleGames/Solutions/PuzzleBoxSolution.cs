/*
 * Turns the box eight times by the letters of a string: C is the right side or the e key, A the
 * left side or g.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class PuzzleBoxSolution() : Solution(12005200)
{
    public override void Play(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        foreach (var turn in "ACCCAACC")
        {
            if (hand.HasMouse)
                PressOn(hand, side: turn == 'C' ? 1 : -1);
            else
                hand.Press(turn == 'C' ? "e" : "g");
            hand.Wait(1.8);
        }
    }

    private static void PressOn(Hand hand, int side)
    {
        // With side -1 the largest product is the smallest X: points at -3 and 2 give 3 and -2, so
        // the left one wins.
        var place = hand.Board.AllBelow<PuzzleBoxPoint>().MaxBy(point => point.Object.Position.X * side)!.Object;
        hand.Drag(place, place);
    }
}
