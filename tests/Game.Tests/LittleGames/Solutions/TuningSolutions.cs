namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>An instrument whose knobs are turned from stop to stop.</summary>
internal abstract class TuningSolution(int gameId) : Solution(gameId)
{
    /// <param name="turns">For each knob from the left. The focus is where it was at the start when they are done.</param>
    protected static void Turn(Hand hand, params int[] turns)
    {
        for (var knob = 1; knob <= turns.Length; knob++)
        {
            for (var i = 0; i < turns[knob - 1]; i++)
            {
                if (hand.HasMouse)
                    hand.Click($"Tuning/Knob{knob}");
                else
                    hand.Press("e");
                hand.Wait(0.1);
            }
            if (!hand.HasMouse)
                hand.Press("right");
        }
    }

    protected static void GiveChips()
    {
        PlayerSys.Instance.Archive!.RegulatorGame = new() { IsRepairViewEntered = true };
        EventModel.Instance.SetEventState(RegulatorGame.FIRST_CHIP_EVENT_ID, EventState.Activity);
        EventModel.Instance.SetEventState(RegulatorGame.SECOND_CHIP_EVENT_ID, EventState.Activity);
    }

    /// <summary>The chips are put in, and two people say something about it.</summary>
    protected static void WatchRepair(Hand hand)
    {
        hand.Wait(2.5);
        hand.ReadLines();
        hand.ReadLines();
    }
}

// On the second visit, with both chips in her pocket.
internal sealed class RegulatorSolution() : TuningSolution(12000900)
{
    public override void Prepare() => GiveChips();

    public override void Play(Hand hand)
    {
        WatchRepair(hand);

        // Each wave starts with the knobs where the one before has left them. The selector has the focus before the first knob.
        foreach (var turns in (int[][])[[1, 2, 3], [3, 1, 2], [2, 1, 1]])
        {
            if (!hand.HasMouse)
                hand.Press("right");
            Turn(hand, turns);
        }
    }
}

internal sealed class EarlierRegulatorSolution() : TuningSolution(12000950)
{
    public override void Prepare() => GiveChips();

    public override void Play(Hand hand)
    {
        WatchRepair(hand);
        Turn(hand, 2, 3, 1, 1);
    }
}

internal sealed class GramophoneSolution() : TuningSolution(12001000)
{
    public override void Play(Hand hand) => Turn(hand, 1, 2, 3);
}

internal sealed class EarlierGramophoneSolution() : TuningSolution(12001050)
{
    public override void Play(Hand hand) => Turn(hand, 2, 2, 3);
}
