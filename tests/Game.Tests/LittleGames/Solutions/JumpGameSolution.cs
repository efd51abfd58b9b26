/*
 * Plays a running game until the score text satisfies Reads or the end screen shows. Run waits for
 * something near ahead of the boy, makes a short press and lets 0.6 seconds pass before it looks
 * again.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>Jumps early enough for what comes next, at the pace of the first seconds.</summary>
internal sealed class JumpGameSolution() : CabinetSolution(12006500, enough: 100, "Start/Go", "Over/Go")
{
    /// <summary>
    /// Multiplied, these give the distance at which to jump: 440 * 0.4 = 176.
    /// </summary>
    private const float Pace = 440, ToTheTop = 0.4f;

    protected override void Run(Hand hand)
    {
        while (!IsOver())
        {
            // It also goes on to press while the runners are hidden, when there is nothing to
            // measure.
            hand.Until(() => !hand.Find("Field/Runners").Active || IsNear(hand) || IsOver());
            if (IsOver())
                return;
            // The condition holds at its third check, when frames is 2, which keeps the press
            // short.
            var frames = 0;
            if (hand.HasMouse)
                hand.Hold("Jump", () => frames++ > 1);
            else
                hand.HoldKey("space", () => frames++ > 1);
            hand.Wait(0.6);
        }

        bool IsOver() => Reads(hand, "Score/Text") || hand.Find("Over").Active;
    }

    /// <summary>
    /// True when another runner's centre is more than 0 and less than 176 ahead of the boy's. What
    /// is level with him or behind does not count, and without a boy the answer is false.
    /// </summary>
    private static bool IsNear(Hand hand)
    {
        var things = hand.Find("Field/Runners").Children;
        var boy = things.FirstOrDefault(thing => thing.Get<JumpGamePlayer>() is not null);
        return boy is not null && things.Any(thing => thing != boy
            && thing.Rect.Bounds.Center.X - boy.Rect.Bounds.Center.X is > 0 and < Pace * ToTheTop);
    }
}
