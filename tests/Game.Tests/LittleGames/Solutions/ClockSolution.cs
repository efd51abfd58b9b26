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
        TurnBack(hand, "Hour", 8);
        if (!hand.HasMouse)
            hand.Press("e");
        hand.Wait(0.3);
        TurnBack(hand, "Minute", 12);
    }

    // From wherever the last time has left it.
    private static void TurnBack(Hand hand, string pointer, int hour)
    {
        for (var turns = (hand.Find("Hands/" + pointer).Need<ClockAdjustButton>().PointerValue - hour + 24) % 12; turns > 0; turns--)
        {
            // Clicked on the left of the face, a hand goes back.
            var onTheFace = hand.Find("Clock/" + pointer);
            if (hand.HasMouse && Hand.PlaceOf(onTheFace).X < Screen.Width / 2f - 10)
                hand.Drag(onTheFace, onTheFace);
            else if (hand.HasMouse)
                hand.Click($"Hands/{pointer}/Back");
            else
                hand.Press("left");
            hand.Wait(0.8);
        }
    }
}
