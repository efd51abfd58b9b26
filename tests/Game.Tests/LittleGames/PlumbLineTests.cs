/*
 * Plays the game of row 12007000 frame by frame in a headless session and checks its scoring, its
 * answer to keys, its standstill under the exit question and under talk, and its stored best
 * score. Open starts the session at MailQuay, opens the row and reads the opening lines; Begin
 * then presses e and hands back the PlumbLine. Where a test needs progress, it gives the game's
 * object to a PlumbRunner and calls Steer before the step of that frame.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class PlumbLineTests
{
    private const int Row = 12007000;

    // Through every cellar, and on until the machines are as fast as they get.
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void WhoeverReactsInAQuarterOfASecondClosesEveryTap(int seed, bool hasMouse)
    {
        // The runner knows eight cellars and then goes round the last six again, so 38 is 8 + 5 *
        // 6: five further rounds. The limit of frames turns a bob that is stuck into a failure
        // instead of an endless loop.
        const int Enough = 38, MostFrames = 40000;
        using var e = Open();
        var game = Begin(e);
        var runner = new PlumbRunner(game.Object, seed);
        var (frames, framesWithGarbage) = (0, 0);
        for (; game.MyGameState != PlumbLine.PlumbLineState.Fail && game.CurrentScore < Enough; frames++)
        {
            Assert.True(frames < MostFrames, $"It is stuck in cellar {game.CurrentScore}.");
            runner.Steer(e, hasMouse);
            framesWithGarbage += e.StepsCleanly() ? 0 : 1;
        }
        Assert.Equal(Enough, game.CurrentScore);
        // Whole-number division: a run of 8000 frames may have 1000 that are not clean.
        Assert.InRange(framesWithGarbage, 0, frames / 8);
    }

    // Its look at once, and its place with the next step of the physics.
    [Fact]
    public void ItAnswersWithinTwoFrames()
    {
        using var e = Open();
        var bob = Begin(e).Bob;
        e.RunSeconds(0.5);
        var place = bob.Object.Position;
        e.Keys.Hold("right");
        e.Run(2);
        Assert.Equal(bob.Running, bob.Look.Sprite);
        e.Step();
        Assert.True(bob.Object.Position.X > place.X);
        e.Keys.Release("right");
        e.Run(4);
        e.Keys.Press("up");
        e.Run(2);
        Assert.Equal(bob.Jumping, bob.Look.Sprite);
        e.Step();
        Assert.True(bob.Object.Position.Y > place.Y);
    }

    [Fact]
    public void ItStandsStillWhileSheIsAskedWhetherToLeave()
    {
        using var e = Open();
        var bob = Begin(e).Bob.Object;
        e.RunSeconds(0.5);
        e.Keys.Press("up");
        // Twelve frames after the key the bob is off the ground, so its place would change if the
        // game went on under the question.
        e.Run(12);
        e.Press("escape");
        var place = bob.Position;
        Assert.True(CommonlyUseExitView.Instance!.IsOpening);
        e.RunSeconds(3);
        Assert.Equal(place, bob.Position);
        e.Click(CommonlyUseExitView.Instance.NegativeButton.Object);
        e.RunUntil(() => bob.Position != place);
        e.Press("escape");
        e.Click(CommonlyUseExitView.Instance.PositiveButton.Object);
        e.RunSeconds(1);
        e.Settle();
        Assert.Equal((1, true), (Clock.TimeScale, InputControl.IsNormalInput()));
    }

    // Between two cellars too.
    [Fact]
    public void ATalkStopsItAndCanBeEnded()
    {
        using var e = Open();
        var game = Begin(e);
        var runner = new PlumbRunner(game.Object, seed: 1);
        while (game.MyGameState != PlumbLine.PlumbLineState.Between)
        {
            runner.Steer(e, hasMouse: false);
            e.Step();
        }
        // The runner holds its key down until it wants another way, so the key has to be let go by
        // hand.
        e.Keys.Release("right");
        e.Push(HelpPageTests.QuistSpeaks).RunSeconds(2);
        Assert.Equal(PlumbLine.PlumbLineState.Between, game.MyGameState);
        e.ReadLines().RunSeconds(1);
        Assert.Equal(PlumbLine.PlumbLineState.Playing, game.MyGameState);
    }

    [Fact]
    public void ABestScoreIsKeptThoughTheRunIsLeftInItsMiddle()
    {
        using var folder = new TempFolder();
        using (var e = Open(folder))
        {
            var game = Begin(e);
            var runner = new PlumbRunner(game.Object, seed: 1);
            while (game.CurrentScore < 1)
            {
                runner.Steer(e, hasMouse: false);
                e.Step();
            }
            // Destroyed in the middle of play, so the score has to be kept without a failed or
            // finished run.
            game.Object.DestroyNow();
        }
        // A second session over the same folder reads the score back from what was stored, not
        // from memory.
        using (Bare(folder))
            Assert.Equal(1, Stored.GetInt("platform_game_score"));
    }

    private static HeadlessSession Open(TempFolder? folder = null)
    {
        var e = Start(folder).In(MailQuay);
        LittleGameManager.Instance.OpenGame(Row);
        return e.ReadLines();
    }

    private static PlumbLine Begin(HeadlessSession e)
    {
        e.Press("e");
        return Scene.FindAny("LittleGames")!.GetBelow<PlumbLine>()!;
    }
}
