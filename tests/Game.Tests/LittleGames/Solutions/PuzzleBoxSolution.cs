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
                hand.Click("Screen/Strip/Keys/" + (turn == 'C' ? "Right" : "Left"));
            else
                hand.Press(turn == 'C' ? "e" : "g");
            hand.Wait(1.8);
        }
    }
}
