namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class RotaryLockSolution() : Solution(12004200)
{
    public override void Prepare() => EventModel.Instance.SetEventState(241491, EventState.Activity);

    // Clicked once more, a number that stands at the mark is entered; or else by the next one.
    public override void Play(Hand hand)
    {
        if (!hand.HasMouse)
        {
            PlayByArrows(hand);
            return;
        }
        var dial = hand.Board.GetBelow<RotateLockPlate>()!;
        foreach (var number in (int[])[4, 4, 1, 7, 7])
        {
            hand.Drag(dial.Mark(number).Object, dial.Mark(number).Object);
            hand.Wait(1.6);
        }
    }

    // Up to 4, back to 1, up to 7, and back once more.
    private static void PlayByArrows(Hand hand)
    {
        foreach (var (turns, arrow) in ((int, string)[])[(4, "right"), (3, "left"), (6, "right"), (1, "left")])
        {
            for (var i = 0; i < turns; i++)
            {
                hand.Press(arrow);
                hand.Wait(0.4);
            }
        }
    }
}
