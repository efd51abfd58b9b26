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
        Turn(hand, "Hands/Hour/Back", "left", 2);
        if (!hand.HasMouse)
            hand.Press("e");
        hand.Wait(0.3);
        Turn(hand, "Hands/Minute/On", "right", 6);
    }

    private static void Turn(Hand hand, string arrow, string key, int hours)
    {
        for (var hour = 0; hour < hours; hour++)
        {
            if (hand.HasMouse)
                hand.Click(arrow);
            else
                hand.Press(key);
            hand.Wait(0.8);
        }
    }
}
