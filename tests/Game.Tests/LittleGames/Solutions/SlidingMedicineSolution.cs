namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SlidingMedicineSolution() : Solution(12002200)
{
    private const string Moves = "1U 0R 7D 0R 8D 9L 9L 8D 2D 0R 0R 0R 0R";

    public override void Play(Hand hand)
    {
        foreach (var move in Moves.Split(' '))
        {
            if (move == "8D" && hand.Find("Boxes/Box9").Need<MovealeBlock>().CurCellColumnIndex == 1)
            {
                // Pulled as far as it goes.
                hand.Drag("Boxes/Box10", "Boxes/Box9");
                hand.Wait(1);
            }
            var way = move[^1] switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" };
            if (!hand.Find($"Boxes/Box{move[..^1]}/Arrows").Active)
                hand.Click($"Boxes/Box{move[..^1]}");
            hand.Click($"Boxes/Box{move[..^1]}/Arrows/{way}");
            hand.Wait(0.4);
        }
    }

    // Arrows go from box to box, and move the one that has been taken.
    public override void PlayByKeys(Hand hand)
    {
        foreach (var key in "right e up e left down e right e right e down e up left left left e right e up up right e down e down down e left left e right down e left e up right e down e down e left e up up e down e up e right right right right".Split(' '))
        {
            hand.Press(key);
            hand.Wait(0.4);
        }
    }
}
