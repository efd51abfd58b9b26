/*
 * Plays the tower climb and the parcel flight in headless sessions, with simulated players, real
 * key and pad input, and direct calls into the games. Open starts a session at the quay, opens the
 * game by its row and reads away the lines, so a test begins just before the presses that start
 * play: two for the goat, one for the parcel. Climb and Fly turn the wish of a simulated player
 * into held keys and let StepAndWeigh advance and count the frames. Other tests place the goat by
 * hand or draw roads without opening a game.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class ArcadeGameTests
{
    private const int Goat = 12006100, Parcel = 12006000, Achievement = 2;

    /// <summary>
    /// xUnit makes a new instance for each case, so both counts start at zero and cover a single
    /// run.
    /// </summary>
    private int frames, framesWithGarbage;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void WhoeverReactsInAQuarterOfASecondClimbsFar(int seed)
    {
        using var e = Open(Goat);
        Rng.Seed(seed);
        // Climb also returns when play ends early, so a fall shows as a score below 35. The upper
        // bound leaves room for one point more in the last frame.
        Assert.InRange(Climb(e, enough: 35), 35, 36);
        // One frame in twenty may fail StepsCleanly: 1000 frames allow 50. The division is whole,
        // so a run of under 20 frames allows none.
        Assert.InRange(framesWithGarbage, 0, frames / 20);
    }

    // Long enough for the last pace, and for each kind of road.
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void EveryRoadToTheMoonCanBeFlown(int seed)
    {
        using var e = Open(Parcel);
        Rng.Seed(seed);
        // The last award may carry the score past 300, by five at most.
        Assert.InRange(Fly(e, enough: 300), 300, 305);
        Assert.InRange(framesWithGarbage, 0, frames / 20);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(11)]
    [InlineData(31)]
    [InlineData(71)]
    [InlineData(101)]
    [InlineData(200)]
    public void EveryTrapOpensLongEnoughAtEveryPace(int score)
    {
        using var e = Open(Goat);
        e.Press("e", "e");
        var (game, pool) = (TowerClimb.Instance!, TowerClimbObjectPool.Instance!);
        // The score is raised before Init is called and the traps are read, so that both happen at
        // the pace under test.
        while (game.CurrentScore < score)
            game.AddScore();
        var column = game.Object.Need<TowerClimbTrapSpowner>("GameMain/TrapSpowner");
        column.Init();
        // With the hero's own component off, nothing but IsPassed sets the goat's height.
        game.MyHero.Enabled = false;
        foreach (var template in column.Traps)
        {
            var trap = pool.GetPooledObject(template, column.Object.Position + new Vector3(0, 2, 0), 0)!;
            // Each failed try has stepped the world on, so the next one meets the trap at a later
            // moment of its movement. One clean passage within 200 tries is enough.
            Assert.True(Enumerable.Range(0, 200).Any(_ => IsPassed(e, game.MyHero.Object, trap)), $"{trap.Name} at {score}");
            // The trap goes back before the next is taken, so that two never stand in the same
            // place.
            pool.ReleasePooledObject(trap);
        }
    }

    [Fact]
    public void RoadsKeepARoomToFlyIn()
    {
        using var world = Bare();
        var level = new SpaceTunnelLevelManager.Level();
        var rewards = 0;
        for (var i = 0; i < 5000; i++)
        {
            // The score runs from 0 to 9 over and over, which gives 500 roads at each.
            SpaceTunnelLevelManager.Draw(level, score: i % 10);
            // The rows of the obstacles, sorted by lane: 0 is left, 1 the middle, 2 right.
            var rows = Enumerable.Range(0, 3).Select(lane => level.ObstacleList.Where(cell => cell.Lane == lane).Select(cell => cell.Row).ToList()).ToList();
            var (left, middle, right) = (rows[0], rows[1], rows[2]);
            Assert.InRange(level.ObstacleList.Count, 0, 5);
            Assert.Equal(level.ObstacleList.Count, level.ObstacleList.Distinct().Count());
            Assert.All(middle, row => Assert.InRange(row, 13, 16));
            Assert.All(left.Concat(right), row => Assert.InRange(row, 6, 23));
            Assert.True(middle.Count <= 3 && left.Count <= 3);
            // With obstacles in all three lanes, one side must keep more than 7 rows from
            // everything in the middle, or there is no room to change over. Rows 6 and 14 are far
            // enough apart, 7 and 14 are not.
            if (left.Count > 0 && middle.Count > 0 && right.Count > 0)
                Assert.Contains(new[] { left, right }, side => side.All(row => middle.All(other => Math.Abs(row - other) > 7)));
            Assert.True(level.RewardList.Count <= (i % 10 < 5 ? 0 : 1));
            // A reward keeps three rows from obstacles in its own lane; those in other lanes do
            // not matter.
            Assert.All(level.RewardList, star => Assert.All(rows[star.Lane], row => Assert.True(Math.Abs(row - star.Row) >= 3)));
            rewards += level.RewardList.Count;
        }
        // Only scores from 5 to 9 may bring a reward, which is 2500 of the 5000 roads with one at
        // most on each. The lower bound asks for one on at least 60 percent of those.
        Assert.InRange(rewards, 1500, 2500);
    }

    [Fact]
    public void BothAnswerWithinTwoFrames()
    {
        // The block disposes of the first session before the second is opened.
        using (var e = Open(Goat))
        {
            e.Press("e", "e");
            // The key goes down only once play has begun, so the two frames measure the answer to
            // this hold alone.
            e.Keys.Hold("e");
            e.Run(2);
            Assert.True(TowerClimb.Instance!.MyHero.Object.LocalPosition.Y > 0);
        }
        using (var e = Open(Parcel))
        {
            e.Press("e");
            e.Keys.Hold("left");
            e.Run(2);
            Assert.True(SpaceTunnel.Instance!.MyPlane.Object.LocalPosition.X < 0);
        }
    }

    [Fact]
    public void APadPlaysBoth()
    {
        using (var e = Open(Goat))
        {
            var pad = e.Pad();
            for (var i = 0; i < 2; i++)
            {
                // Four frames lie between the presses, so that they arrive as two separate ones.
                pad.Press("A");
                e.Run(4);
            }
            pad.Hold("A");
            e.Run(10);
            Assert.True(TowerClimb.Instance!.MyHero.Object.LocalPosition.Y > 0.05f);
        }
        using (var e = Open(Parcel))
        {
            var pad = e.Pad();
            pad.Press("A");
            e.Run(4);
            // The stick is pushed fully to the right and stays there for the ten frames.
            pad.Push(PadAxis.LeftX, 1);
            e.Run(10);
            Assert.True(SpaceTunnel.Instance!.MyPlane.Object.LocalPosition.X > 0.5f);
        }
    }

    [Fact]
    public void AParcelWaitsWhileSheIsAskedWhetherToLeave()
    {
        using var e = Open(Parcel);
        e.Press("e", "escape");
        Assert.True(CommonlyUseExitView.Instance!.IsOpening);
        var place = SpaceTunnel.Instance!.MyPlane.Object.LocalPosition;
        e.RunSeconds(5);
        // Exact equality is meant: not even a small drift is allowed during the five seconds.
        Assert.Equal(place, SpaceTunnel.Instance.MyPlane.Object.LocalPosition);
        e.Click(CommonlyUseExitView.Instance.NegativeButton.Object);
        e.RunUntil(() => SpaceTunnel.Instance.MyPlane.Object.LocalPosition != place);
        // The first movement after the answer must be a small one. A leap would mean that the five
        // seconds of waiting were made up for at once.
        Assert.InRange(Vector3.Distance(place, SpaceTunnel.Instance.MyPlane.Object.LocalPosition), 0.001f, 0.1f);
    }

    [Fact]
    public void BestScoresAreOnTheDiskWhenAGameIsLeftAndThirtyInEachEarnTheMedal()
    {
        // Both sessions use this folder, so the second one can only know the scores from what the
        // first wrote.
        using var folder = new TempFolder();
        using (var e = Open(Goat, folder))
        {
            e.Press("e", "e");
            for (var i = 0; i < 30; i++)
                TowerClimb.Instance!.AddScore();
            Leave(e);
            LittleGameManager.Instance.OpenGame(Parcel);
            e.ReadLines().Press("e");
            // The goat's 30 are already reached, so 29 here tests the last point before the medal
            // and the next award the medal itself.
            SpaceTunnel.Instance!.AddAward(29);
            Assert.False(AchievementManager.Instance.IsGetAchieve(Achievement));
            SpaceTunnel.Instance.AddAward(1);
            Assert.True(AchievementManager.Instance.IsGetAchieve(Achievement));
            Leave(e);
        }
        // The first session is disposed of by now, and this world reads the archive anew.
        using (Bare(folder))
            Assert.Equal((30, 30), (ArchiveManager.Instance.MainArchive.TowerClimbScore, ArchiveManager.Instance.MainArchive.SpaceTunnelScore));
    }

    private static HeadlessSession Open(int row, TempFolder? data = null)
    {
        var e = Start(data).In(MailQuay);
        LittleGameManager.Instance.OpenGame(row);
        return e.ReadLines();
    }

    // As a crash of the program after this would find it.
    private static void Leave(HeadlessSession e)
    {
        // The frames let the closing take effect before the wait for the save begins.
        LittleGameViewEx.ClosePuzzle();
        e.Run(3);
        e.UntilSaved();
    }

    private int Fly(HeadlessSession e, int enough)
    {
        var game = SpaceTunnel.Instance!;
        var pilot = new ParcelPilot(game.Object);
        e.Press("e");
        // StepAndWeigh stands in the loop's step, so a frame passes even when the wish is
        // unchanged and the body is cut short.
        for (var held = 0; game.MyControlState == SpaceTunnel.ControlState.Playing && game.LastScore < enough; StepAndWeigh(e))
        {
            var wanted = pilot.Wanted();
            if (wanted == held)
                continue;
            // Both keys are let go before one is held, so left and right are never down together.
            e.Keys.Release("left");
            e.Keys.Release("right");
            if (wanted != 0)
                e.Keys.Hold(wanted < 0 ? "left" : "right");
            held = wanted;
        }
        return game.LastScore;
    }

    private int Climb(HeadlessSession e, int enough)
    {
        var game = TowerClimb.Instance!;
        e.Press("e", "e");
        var climber = new GoatClimber(game.Object);
        for (var isHeld = false; game.MyGameState == TowerClimb.TowerClimbGameState.Playing && game.CurrentScore < enough; StepAndWeigh(e))
        {
            if (climber.Wanted() is var wanted && wanted == isHeld)
                continue;
            isHeld = wanted;
            if (isHeld)
                e.Keys.Hold("e");
            else
                e.Keys.Release("e");
        }
        return game.CurrentScore;
    }

    // From a rest below the trap, climbing all the time, as the goat does.
    private static bool IsPassed(HeadlessSession e, SceneObject goat, SceneObject trap)
    {
        // The goat gains 10 a second up to a speed of 4, which takes 0.4 seconds and about 0.8 of
        // height. The whole way from 0.6 below to 2.5 above takes about one second.
        const float RestBelow = 0.6f, Pull = 10, Fastest = 4, Above = 2.5f;
        var (body, shapes, speed) = (goat.Need<Shape>(), trap.AllBelow<Shape>(), 0f);
        for (var height = trap.Position.Y - RestBelow; height < trap.Position.Y + Above; height += speed * Clock.Step)
        {
            // The height is set again before each step, so it follows the sum here and not what
            // the world made of the goat.
            goat.Position = goat.Position with { Y = height };
            e.Step();
            if (shapes.Exists(shape => shape.Touches(body)))
                return false;
            speed = Math.Min(Fastest, speed + Pull * Clock.Step);
        }
        return true;
    }

    private void StepAndWeigh(HeadlessSession e)
    {
        frames++;
        // StepsCleanly is what advances the frame, so it must be called exactly once here.
        framesWithGarbage += e.StepsCleanly() ? 0 : 1;
    }
}
