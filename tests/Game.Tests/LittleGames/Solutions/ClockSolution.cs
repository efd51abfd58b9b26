namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class ClockSolution() : Solution(12004500)
{
    private const int QuarterPastEight = 12004523;

    // The first time was set at an earlier visit: each closes the clock.
    public override void Prepare() => EventModel.Instance.SetEventState(QuarterPastEight, EventState.Activity);

    public override void Play(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        if (hand.HasMouse)
        {
            Click(hand, 8);
            hand.Click("Hands/Minute/Back");
            hand.Wait(0.8);
            Click(hand, 12);
            return;
        }
        TurnBack(hand, "Hour", 8);
        hand.Press("e");
        hand.Wait(0.3);
        TurnBack(hand, "Minute", 12);
    }

    // On the face, for the hand that was turned last.
    private static void Click(Hand hand, int hour)
    {
        const float FromTheMiddle = 145;
        var (way, frames) = (MathF.Tau * hour / 12, 0);
        hand.Hold("Clock/Face", () => frames++ > 1, FromTheMiddle * new Vector2(MathF.Sin(way), MathF.Cos(way)));
        hand.Wait(1.2);
    }

    // From wherever the last time has left it.
    private static void TurnBack(Hand hand, string pointer, int hour)
    {
        for (var turns = (hand.Find("Hands/" + pointer).Need<ClockAdjustButton>().PointerValue - hour + 24) % 12; turns > 0; turns--)
        {
            hand.Press("left");
            hand.Wait(0.8);
        }
    }
}
