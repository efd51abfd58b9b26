/*
 * Leads a ball through a maze in nine steps, each a turn of the lid and then a move to the left or
 * right. Both are done by holding an arrow until the scene shows the result, not for a set time.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class RotatingMazeSolution() : Solution(12000500)
{
    // Degrees to turn the lid by, and then one ring inwards or outwards.
    private static readonly (int Turn, int Way)[] steps =
    [
        (-25, 1), (34, 1), (-54, -1), (-86, 1), (26, 1), (19, 1), (-66, 1), (14, 1), (-34, 1),
    ];

    public override void Play(Hand hand)
    {
        hand.ReadLines();
        hand.Wait(0.3);
        var (lid, ball) = (hand.Find("Back"), hand.Find("MyPointer"));
        // Goals are summed from the first angle and not from where the lid stopped, so small
        // misses do not add up. From 0 they run -25, 9, -45.
        var goal = lid.Angle;
        foreach (var (turn, way) in steps)
        {
            goal += turn;
            // The remainder ignores full turns: a lid at 359 with its goal at -1 is 0 off.
            if (turn != 0)
                Hold(hand, turn > 0 ? "Up" : "Down", () => Math.Abs(Math.IEEERemainder(lid.Angle - goal, 360)) < 1.5f);
            hand.Wait(0.1);
            var from = ball.Position;
            // The arrow is let go at the first change of position.
            Hold(hand, way > 0 ? "Right" : "Left", () => ball.Position != from);
            hand.Wait(0.6);
        }
    }

    private static void Hold(Hand hand, string way, Func<bool> until)
    {
        if (hand.HasMouse)
            hand.Hold("Canvas/Arrows/" + way, until);
        else
            hand.HoldKey(way.ToLowerInvariant(), until);
    }
}
