/*
 * Checks the characters who follow her and those who walk rounds of their own. Followers are
 * tested by walking her somewhere, giving them a few seconds to catch up, and comparing their
 * place with hers. Walkers either get a short route written as markup in the test, or are brought
 * into MailQuay by pushing an event and watched there. The waits are part of the tests, as nobody
 * arrives in the frame in which she stops.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

/// <summary>Who goes with her, and who goes his own ways.</summary>
public sealed class CompanyTests
{
    private const int PimComesAlong = 11008000;

    /// <summary>
    /// Looked up anew at each reading, so it stays right when a level change has replaced his
    /// object.
    /// </summary>
    private static Vector2 Pim => Need("Companion/Pim").Position.XY;

    [Fact]
    public void PimFollowsHerUpTheLadderAndDownAgain()
    {
        using var e = WithPim(MailQuay, 9);
        e.WalkTo(7.1f);
        e.Do("Climb up").RunUntil(() => IsFree);
        e.RunSeconds(4);
        // His height has to match exactly, which shows that he stands on the gallery and is not
        // still on his way up.
        Assert.Equal((2.06f, true), (Pim.Y, Math.Abs(Pim.X - Ida.GetPosition().X) < 0.9f));
        e.WalkTo(5);
        e.RunSeconds(1.5);
        // She has walked left from 7.1 to 5, so he stops behind her on the right, between 0.5 and
        // 0.9 away.
        Assert.InRange(Pim.X, 5.5f, 5.9f);
        Assert.Equal("Idle", Need("Companion/Pim/Turn/Figure").Need<Animator>().State);

        e.WalkTo(7.1f);
        e.Do("Climb down").RunUntil(() => IsFree);
        e.RunSeconds(5);
        Assert.Equal(0, Pim.Y, 0.01);
    }

    [Fact]
    public void CalledOnTheGalleryPimIsThereAndNowhereElse()
    {
        using var e = Start().In(MailQuay).At(3, 2.06f);
        e.Push(PimComesAlong);
        Assert.Equal((2.06f, true), (MathF.Round(Pim.Y, 2), Math.Abs(Pim.X - 3) < 0.9f));
        // The level has a Pim of its own. If he stayed active beside the companion, there would be
        // two.
        Assert.False(Need("MailQuay(Clone)/Pim").Active);
    }

    [Fact]
    public void PimComesUpTheStairsToo()
    {
        using var e = Start().In(PowerHouse).Push(PimComesAlong).At(1);
        // Here the companion is placed by hand from his template after the event, without entering
        // the level again as WithPim does.
        e.Place("<use template=\"things/companion/pim\"/>");
        e.RunSeconds(0.3);
        e.WalkTo(2);
        e.Do("Climb up").RunUntil(() => IsFree);
        e.RunSeconds(1);
        e.WalkTo(7);
        e.RunSeconds(3);
        Assert.Equal(2.1f, Pim.Y, 0.02);
        // She came from the left and stands at 7, so he rests 0.5 to 0.8 behind her.
        Assert.InRange(Pim.X, 6.2f, 6.5f);
    }

    [Fact]
    public void TheTinHelperTrotsAfterHerAndGoesToWhatIsToBeMended()
    {
        using var e = Start().In(HarbourOffice).At(-5);
        var helper = e.Make("<use template=\"things/tin_helper/helper\"/>", LevelManager.Instance.GetNowLevel());
        e.RunSeconds(0.2);
        // His resting place is half a unit to her left: -5.5 while she is at -5, and -0.5 once she
        // is at 0.
        Assert.Equal(-5.5f, helper.Position.X, 0.1);
        e.WalkTo(0);
        Assert.Equal("Move", helper.Need<Animator>().State);
        e.RunSeconds(4);
        Assert.Equal((-0.5f, "Idle"), (MathF.Round(helper.Position.X, 1), helper.Need<Animator>().State));

        // Only the x of the place to be mended is reached. Control is taken from her until
        // FinishRepair is sent, and only then does he go back to her side.
        EventDispatcher.TriggerEvent(GameEvent.Player.RobotRepair, new Vector2(-4, 1.4f));
        e.RunSeconds(5);
        Assert.Equal((-4, true), (MathF.Round(helper.Position.X, 1), InputControl.ForceLoseControl));
        EventDispatcher.TriggerEvent(GameEvent.Player.FinishRepair);
        e.RunSeconds(5);
        Assert.Equal((-0.5f, false), (MathF.Round(helper.Position.X, 1), InputControl.ForceLoseControl));
    }

    [Fact]
    public void AStrollEndsAtItsLastPointAndRestsAtTheOthers()
    {
        using var e = Start().In(MailQuay);
        var walker = e.Place("""
            <object><NPCAutoMove><autoMoveList>
             <item position="1 0"/><item position="0 0" minStopTime="1" maxStopTime="1" speed="0.05"/><item position="0 0.5" speed="0.05"/>
            </autoMoveList></NPCAutoMove></object>
            """);
        // This moment falls into the rest of one second at the second point. A scale of -1 shows
        // that he is still turned to the left, the way he came from x = 1. One more second covers
        // the rest and the short way to the last point.
        e.RunSeconds(0.9);
        Assert.Equal((0, -1), (walker.Position.X, walker.LocalScale.X));
        Assert.Equal(0, walker.Position.Y);
        e.RunSeconds(1);
        Assert.Equal(new(0, 0.5f), walker.Position.XY);
    }

    [Fact]
    public void WhoRoamsPassesOnlyTheKeyPointsOnHisWay()
    {
        using var e = Start().In(MailQuay);
        // The random draws are fixed in advance, so his route is the same in each run.
        Rng.Script(0, 0, 3, 0, 1, 0.9);
        var walker = e.Place("""
            <object><NPCHangout><hangoutList>
             <item position="0 0" speed="0.05"/><item position="1 1" speed="0.05" cantBeDestination="true"/>
             <item position="1 0.5" speed="0.05" isKey="true"/><item position="2 0" speed="0.05"/>
            </hangoutList></NPCHangout></object>
            """);
        var highest = 0f;
        e.RunUntil(() => (highest = Math.Max(highest, walker.Position.Y)) > 1 || walker.Position.X == 2);
        // The greatest height on his way tells the route: 0.5 means that he went by the key point
        // at (1, 0.5) and left out the one at (1, 1).
        Assert.Equal(0.5f, highest);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(8, 0)]
    public void TheFishermanIsWavedToWhereHeStandsAndWavesBackFromHisPartOfTheQuay(float x, int waves)
    {
        using var e = Start().In(MailQuay).Push(11018010);
        // His roaming is switched off so that he stays where the test puts him. In both cases she
        // waves right beside him, and only the place differs: at 1 the answering event comes once,
        // at 8 not at all.
        Need("Fisherman/Man").Need<NPCHangout>().Enabled = false;
        Need("Fisherman/Man").Position = new(x, 0, 0);
        e.At(x).Do("Wave").RunSeconds(2);
        Need("Fisherman/Man").Position = new(1, 0, 0);
        e.Settle();
        Assert.Equal(waves, Triggers(11018012));
    }

    [Fact]
    public void TheLamplighterClimbsHerStepsAndJumpsDownRoundAfterRound()
    {
        using var e = Start().In(MailQuay).Push(11018020);
        var person = Need("Lamplighter/Person");
        for (var round = 0; round < 3; round++)
        {
            // Each round has to be seen in order: up on the steps, still there two seconds later,
            // then down on the ground. A walker stuck in either place runs into the frame limit.
            e.RunUntil(() => person.Position.Y > 1.39f, maxFrames: 1800);
            e.RunSeconds(2);
            Assert.Equal(1.4f, person.Position.Y, 0.05);
            e.RunUntil(() => person.Position.Y < 0.05f, maxFrames: 600);
        }
        Assert.InRange(person.Position.X, 7.5f, 9.3f);
    }

    [Fact]
    public void ATalkOnlyMakesAWalkerLate()
    {
        using var e = Start().In(MailQuay).Push(11018020);
        var person = Need("Lamplighter/Person");
        // She is talked to once in each of these states, so that an interrupted walk, climb and
        // lock are all tried. Afterwards she must still get up her steps.
        foreach (var doing in (string[])["Move", "Climb", "Lock"])
        {
            e.RunUntil(() => person.Position.X > 9 && person.GetBelow<Animator>()!.State == doing, maxFrames: 1800);
            e.At(person.Position.X + 0.3f).Do("Talk").Settle();
        }
        e.RunUntil(() => person.Position.Y > 1.39f, maxFrames: 1800);
    }

    [Fact]
    public void WhoeverSheHasWalkedPastNoLongerCallsHer()
    {
        using var e = Start().In(MailQuay).Push(11018020);
        for (var round = 0; round < 12; round++)
        {
            // The wait differs from round to round so that she passes at different moments of the
            // walk. It grows by 0.7 and wraps at 5: round 7 waits 4.9 seconds, round 8 waits 5.6 -
            // 5 = 0.6.
            e.At(12.5f).RunSeconds(0.7 * round % 5);
            e.WalkTo(3);
            e.RunSeconds(0.5);
            Assert.DoesNotContain(LevelObjectTipManager.Instance.ActiveTips, static tip => tip.Object.Path.Contains("Lamplighter"));
        }
    }

    [Fact]
    public void WhoPassesTheCrateDoesNotKeepHerOnIt()
    {
        using var e = Start().In(MailQuay).Push(11018020).At(8.2f).Do("Climb on").Settle();
        var person = Need("Lamplighter/Person");
        // Moves the person past the crate in steps of 0.1, with a few frames at each, so that the
        // prompt is checked on both sides of her and right where she is.
        for (var x = 7.6f; x < 8.8f; x += 0.1f)
        {
            person.Position = new(x, 0, 0);
            e.Run(5);
            Assert.Equal("Climb down", Sleuth.Prompt);
        }
    }

    /// <summary>
    /// The event is pushed first and the level then entered again, so that he comes in with her at
    /// x. The caller has to dispose the session.
    /// </summary>
    private static HeadlessSession WithPim(int level, float x)
    {
        var e = Start().In(level);
        e.Push(PimComesAlong);
        Global.Init!.ChangeScene(level, true, new(x, 0, 0));
        e.RunSeconds(0.5);
        return e.UntilLevelIsSeen().Settle();
    }
}
