namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>A game of the cabinet is solved by a decent score, in as many runs as that takes.</summary>
/// <param name="start">The button that leads to the first run.</param>
/// <param name="again">The one that leads on from a lost run.</param>
internal abstract class CabinetSolution(int gameId, int enough, string start, string again) : Solution(gameId)
{
    // One solution plays several worlds at once.
    private readonly PerWorld<int> score = new();

    public override bool? IsReached => HasEnough;

    protected bool HasEnough => score.Value >= enough;

    public override void Play(Hand hand)
    {
        Confirm(hand, start);
        while (!HasEnough)
        {
            Run(hand);
            if (!HasEnough)
                Confirm(hand, again);
        }
    }

    protected abstract void Run(Hand hand);

    /// <summary>Reads the score, and tells whether it is enough.</summary>
    protected bool Reads(Hand hand, string text)
    {
        score.Value = int.Parse(hand.Text(text));
        return HasEnough;
    }

    /// <summary>The key that presses a button is the one that plays.</summary>
    protected static void Confirm(Hand hand, string button)
    {
        // One panel after the other has its button at the same place, where the second of two quick clicks counts for nothing.
        hand.Wait(0.4);
        if (hand.HasMouse)
            hand.Click(button);
        else
            hand.Press("e");
    }
}

internal sealed class TowerClimbSolution() : CabinetSolution(12006100, enough: 5, "GameLogin/Canvas/Bg/Panel/Go", "GameMain/Canvas/GameOver/Go")
{
    protected override void Run(Hand hand)
    {
        Confirm(hand, "GameMain/Canvas/GameBegin/Begin");
        var (climber, over) = (new GoatClimber(hand.Board), hand.Find("GameMain/Canvas/GameOver"));
        while (!IsOver())
        {
            hand.Until(() => climber.Wanted() || IsOver());
            if (!IsOver())
                hand.Hold("Glass/Glass/Tube", () => !climber.Wanted() || IsOver());
        }

        bool IsOver() => over.Active || Reads(hand, "GameMain/Canvas/CurScore/Text");
    }
}

internal sealed class SpaceTunnelSolution() : CabinetSolution(12006000, enough: 10, "Canvas/StartPanel/StartButton", "Canvas/FailPanel/RestartButton")
{
    protected override void Run(Hand hand)
    {
        var (pilot, wanted, lost) = (new ParcelPilot(hand.Board), 0, hand.Find("Canvas/FailPanel"));
        while (!IsOver())
        {
            hand.Until(() => (wanted = pilot.Wanted()) != 0 || IsOver());
            var way = wanted;
            if (IsOver())
                return;
            if (hand.HasMouse)
                hand.Hold(way < 0 ? "Canvas/PlayingPanel/Left" : "Canvas/PlayingPanel/Right", () => pilot.Wanted() != way || IsOver());
            else
                hand.HoldKey(way < 0 ? "left" : "right", () => pilot.Wanted() != way || IsOver());
        }

        bool IsOver() => lost.Active || Reads(hand, "Canvas/PlayingPanel/Score/Text");
    }
}

internal sealed class PlumbLineSolution() : CabinetSolution(12007000, enough: 3, "Canvas/Start/Go", "Canvas/Over/Go")
{
    protected override void Run(Hand hand)
    {
        var (runner, over) = (new PlumbRunner(hand.Board, seed: 1), hand.Find("Canvas/Over"));
        while (!over.Active && !Reads(hand, "Canvas/Score/Text"))
            hand.Steer(game => runner.Steer(game, hand.HasMouse));
        hand.Steer(game =>
        {
            runner.Hold(game, 0, hand.HasMouse);
            return false;
        });
    }
}
