/*
 * Slides boxes by a fixed list of moves, each a box number and a way. The mouse clicks the arrows
 * on a box. The keys first bring the focus to the box with GoTo, then take it, move it and let it
 * go. Both read the same list, so a change to it must suit both.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SlidingMedicineSolution() : Solution(12002200)
{
    private const string Moves = "1U 0R 7D 0R 8D 9L 9L 8D 2D 0R 0R 0R 0R";

    public override void Play(Hand hand)
    {
        foreach (var move in Moves.Split(' '))
        {
            // 8D comes twice in the list, before and after 9L 9L, and the column of Box9 tells
            // whether the pull is due.
            if (move == "8D" && hand.Find("Boxes/Box9").Need<MovealeBlock>().CurCellColumnIndex == 1)
            {
                // Pulled as far as it goes.
                hand.Drag("Boxes/Box10", "Boxes/Box9");
                hand.Wait(1);
            }
            var way = move[^1] switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" };
            // A box that is moved twice running, as in 9L 9L, may still show its arrows and then
            // needs no click.
            if (!hand.Find($"Boxes/Box{move[..^1]}/Arrows").Active)
                hand.Click($"Boxes/Box{move[..^1]}");
            hand.Click($"Boxes/Box{move[..^1]}/Arrows/{way}");
            hand.Wait(0.4);
        }
    }

    // Arrows go from box to box, and move the one that has been taken.
    public override void PlayByKeys(Hand hand)
    {
        // What the hand pulls as far as it goes takes them two steps.
        foreach (var move in Moves.Replace("9L 9L", "9L 9L 10L 10L").Split(' '))
        {
            GoTo(hand, hand.Find("Boxes/Box" + move[..^1]).Need<MovealeBlock>());
            // One e takes the box and the other lets it go, so that the arrows lead from box to
            // box again.
            Press(hand, "e");
            Press(hand, move[^1] switch { 'U' => "up", 'D' => "down", 'L' => "left", _ => "right" });
            Press(hand, "e");
        }
    }

    private static void GoTo(Hand hand, MovealeBlock box)
    {
        // The fixed seed makes each run press the same keys.
        var (keys, luck) = ((string[])["right", "down", "left", "up"], new Random(1));
        for (var tries = 0; box.CurStatus == MovealeBlock.Status.Unfocus; tries++)
        {
            Assert.True(tries < 200, $"The keys do not lead to {box.Object.Name}.");
            var from = hand.Find("Boxes").AllBelow<MovealeBlock>().First(static one => one.CurStatus != MovealeBlock.Status.Unfocus);
            var way = box.Object.Position.XY - from.Object.Position.XY;
            // The longer axis decides: a way of (3, -1) gives right. Equal lengths go up or down.
            var straight = Math.Abs(way.X) > Math.Abs(way.Y) ? way.X > 0 ? "right" : "left" : way.Y > 0 ? "up" : "down";
            // Tries 0, 3, 6 and so on go straight at the box; the two between are random, to get
            // around places where the straight way leads nowhere.
            Press(hand, tries % 3 > 0 ? keys[luck.Next(keys.Length)] : straight);
        }
    }

    private static void Press(Hand hand, string key)
    {
        hand.Press(key);
        hand.Wait(0.4);
    }
}
