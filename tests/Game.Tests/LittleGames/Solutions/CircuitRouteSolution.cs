/*
 * Leads a spark along a fixed route, one letter for each step. A direction is held only until the
 * spark starts to move, and the next step waits until it has come far enough.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class CircuitRouteSolution() : Solution(12000200)
{
    public override void Play(Hand hand)
    {
        hand.ReadLines();
        hand.Wait(0.5);
        foreach (var step in "UUUURDDDDRRRRUUUULLLDRRDDLLUR")
        {
            var way = step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" };
            var pointer = hand.Board.GetBelow<CircuitMyPointer>()!;
            var (spark, from) = (pointer.Object, pointer.Object.Position);
            if (hand.HasMouse)
                hand.Hold("Canvas/Arrows/" + way, HasLeft);
            else
                hand.HoldKey(way.ToLowerInvariant(), HasLeft);
            // An empty trail also ends the wait, since the spark may then no longer get that far
            // from where it began.
            hand.Until(() => Vector3.Distance(spark.Position, from) > 1.19f || pointer.Trail.Points.Count == 0);
            hand.Wait(0.1);

            bool HasLeft() => spark.Position != from;
        }
    }
}
