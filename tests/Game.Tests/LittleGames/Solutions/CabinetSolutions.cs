namespace Duskwharf.Tests;

/// <summary>A game of the cabinet is solved by a decent score.</summary>
internal abstract class CabinetSolution(int gameId, int enough) : Solution(gameId)
{
    // One solution plays several worlds at once.
    private readonly PerWorld<int> score = new();

    public override bool? IsReached => HasEnough;

    protected bool HasEnough => score.Value >= enough;

    /// <summary>Reads the score, and tells whether it is enough.</summary>
    protected bool Reads(Hand hand, string text)
    {
        score.Value = int.Parse(hand.Text(text));
        return HasEnough;
    }

    /// <summary>The key that presses a button is the one that plays.</summary>
    protected static void Confirm(Hand hand, string button)
    {
        if (hand.HasMouse)
            hand.Click(button);
        else
            hand.Press("e");
    }
}

internal sealed class TowerClimbSolution() : CabinetSolution(12006100, enough: 5)
{
    public override void Play(Hand hand)
    {
        Confirm(hand, "GameLogin/Canvas/Bg/Panel/Go");
        while (!HasEnough)
        {
            Confirm(hand, "GameMain/Canvas/GameBegin/Begin");
            Climb(hand, hand.Find("GameMain/Canvas/GameOver"));
            if (!HasEnough)
                Confirm(hand, "GameMain/Canvas/GameOver/Go");
        }
    }

    private void Climb(Hand hand, SceneObject over)
    {
        var climber = new GoatClimber(hand.Board);
        while (!IsOver())
        {
            hand.Until(() => climber.Wanted() || IsOver());
            if (!IsOver())
                hand.Hold("Glass/Glass/Tube", () => !climber.Wanted() || IsOver());
        }

        bool IsOver() => over.Active || Reads(hand, "GameMain/Canvas/CurScore/Text");
    }
}

internal sealed class SpaceTunnelSolution() : CabinetSolution(12006000, enough: 10)
{
    public override void Play(Hand hand)
    {
        Confirm(hand, "Canvas/StartPanel/StartButton");
        while (!HasEnough)
        {
            Fly(hand, hand.Find("Canvas/FailPanel"));
            if (!HasEnough)
                Confirm(hand, "Canvas/FailPanel/RestartButton");
        }
    }

    private void Fly(Hand hand, SceneObject lost)
    {
        var (pilot, wanted) = (new ParcelPilot(hand.Board), 0);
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

internal sealed class PlumbLineSolution() : CabinetSolution(12007000, enough: 3)
{
    public override void Play(Hand hand)
    {
        Confirm(hand, "Canvas/Start/Go");
        while (!HasEnough)
        {
            Run(hand, hand.Find("Canvas/Over"));
            if (!HasEnough)
                Confirm(hand, "Canvas/Over/Go");
        }
    }

    private void Run(Hand hand, SceneObject over)
    {
        var runner = new PlumbRunner(hand.Board, seed: 1);
        while (!over.Active && !Reads(hand, "Canvas/Score/Text"))
            hand.Steer(game => runner.Steer(game, hand.HasMouse));
        hand.Steer(game =>
        {
            runner.Hold(game, 0, hand.HasMouse);
            return false;
        });
    }
}
