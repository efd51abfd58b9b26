/*
 * Walks Ida through doors, trams, pipes and ladders in headless sessions, and checks where she
 * arrives, how she looks and what the level shows. A change of level is waited for in two steps:
 * first until the level id is the expected one, then until the level is seen and settled, because
 * her position means nothing before that. Two further tests cover the hands of the clock and
 * whether a level that has been left can be collected.
 */
using System.Runtime.CompilerServices;
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class TownTests
{
    [Theory]
    [InlineData(PowerHouse, 17.5f, 0, "Enter", FurnaceRow, 0.9f)]
    [InlineData(FurnaceRow, 0.9f, 0, "Enter", PowerHouse, 17.5f)]
    [InlineData(OutsideTheLight, 4.4f, 0, "Enter", KnuckleLight, 14.3f)]
    public void AWayLeadsToWhereTheNextLevelGoesOn(int from, float x, float y, string verb, int to, float arrival)
    {
        using var e = Start().In(from).At(x, y).Do(verb);
        e.RunUntil(() => LevelManager.Instance.LevelId == to, maxFrames: 600);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal(arrival, Ida.GetPosition().X, 0.1);
    }

    [Fact]
    public void TheTramGoesToThreePlacesAndBack()
    {
        const int TramStreet = 1104;
        using var e = Start().In(TramStreet);
        foreach (var (choice, stop) in new[] { (0, CraneYard), (1, PowerHouse), (2, HornHouse) })
        {
            // The number is the option picked when the tram asks where to go, and null means that
            // the spoken lines are not collected. On the way back there is only one destination,
            // so no option is given.
            e.At(24.7f).Do("Take the tram").Settle(null, choice).RunUntil(() => LevelManager.Instance.LevelId == stop, maxFrames: 600);
            e.UntilLevelIsSeen().Settle().At(0.9f).Do("Take the tram").Settle().RunUntil(() => LevelManager.Instance.LevelId == TramStreet, maxFrames: 600);
            e.UntilLevelIsSeen().Settle();
        }
    }

    [Fact]
    public void OnlyTheCatSeesThePipesAndIdaComesOutAgain()
    {
        using var e = Start().In(FurnaceRow).At(36).Do("Enter");
        e.RunUntil(() => LevelManager.Instance.LevelId == ThePipes, maxFrames: 600);
        e.UntilLevelIsSeen().Settle();
        // The change of clothes belongs to the level: she is the cat as soon as the pipes are
        // seen, and must be herself again once she is back in FurnaceRow.
        Assert.Equal(RoleClothes.Cat, Ida.NowRoleClothes);

        // Up the riser, over its middle and back.
        e.WalkTo(5.6f).Do("Climb up").Settle().WalkTo(5.66f).Do("Jump").Settle();
        e.WalkTo(17).WalkTo(6.8f).Do("Jump").Settle().WalkTo(5.3f).Do("Climb down").Settle();
        e.WalkTo(0.6f).Do("Leave");
        e.RunUntil(() => LevelManager.Instance.LevelId == FurnaceRow, maxFrames: 600);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal(RoleClothes.DirtyWithoutHat, Ida.NowRoleClothes);
    }

    [Fact]
    public void TheHornHouseIsSeenFromWithinOnlyWhileSheIsInIt()
    {
        using var e = Start().In(HornHouse).WalkTo(24).WalkTo(6.6f).Do("Climb up").Settle();
        Assert.Equal(1, Need("Front/Wall").Need<SpriteRenderer>().Color.A);
        e.WalkTo(11).RunSeconds(0.8);
        // The front wall fades to an alpha of 0 while she is inside and back to 1 when she leaves.
        // The 0.8 seconds let the fade finish.
        Assert.Equal(0, Need("Front/Wall").Need<SpriteRenderer>().Color.A);
        e.WalkTo(6.8f).RunSeconds(0.8);
        Assert.Equal(1, Need("Front/Wall").Need<SpriteRenderer>().Color.A);
    }

    [Fact]
    public void ClocksShowTheHourThatTheStoryHasComeTo()
    {
        const int partOfTheDay = 11000401, sheKnowsWhereTheLogWent = 11073007;
        using var e = Start().In(HornHouse);
        var hands = Need("Hands").Need<ClockHands>();
        // The three changes are told in one session and add up. At the last one the log event is
        // still in Activity, yet 23:50 has to win over 16:55.
        AssertShows(16, 10, partOfTheDay, EventState.state2);
        AssertShows(16, 55, sheKnowsWhereTheLogWent, EventState.Activity);
        AssertShows(23, 50, partOfTheDay, EventState.state3);

        void AssertShows(int hour, int minute, int changed, EventState state)
        {
            e.Tell(changed, state);
            // The hour hand moves half a degree a minute: 16:10 is 4 * 60 + 10 = 250 minutes past
            // twelve, so 125 degrees. The minute hand moves 6 degrees a minute, here 60.
            Assert.Equal((hour % 12 * 60 + minute) / 2f, Clockwise(hands.HourHand), 0.01);
            Assert.Equal(minute * 6, Clockwise(hands.MinuteHand), 0.01);
        }

        // Local angles grow anticlockwise, so a hand at 235 stands at 125 on the dial. The
        // remainder turns 360 into 0.
        static float Clockwise(SceneObject hand) => (360 - hand.LocalAngle) % 360;
    }

    [Theory]
    [InlineData(FurnaceRow, 0, 0, "")]
    [InlineData(FairStore, 0, 0, "")]
    [InlineData(MailQuay, 7.1f, 0, "Climb up")]
    [InlineData(MailQuay, 8.2f, 0, "Climb on")]
    [InlineData(PowerHouse, 8.25f, 2.1f, "Jump")]
    public void ALevelThatSheHasLeftGivesItsMemoryBack(int level, float x, float y, string verb)
    {
        using var e = Start().In(level);
        // Only a weak reference is held, so the test itself does not keep the level alive. It is
        // taken before the climb or jump, whose leftovers could otherwise hold on to the level.
        var left = NowLevel();
        if (verb != "")
            e.At(x, y).Do(verb).Settle();
        Global.Init!.ChangeLevel(OutsideTheLight, true, new(PlayerSys.InvalidPosX, PlayerSys.InvalidPosY, 0));
        e.RunUntil(() => LevelManager.Instance.LevelId == OutsideTheLight, maxFrames: 600);
        e.UntilLevelIsSeen();
        // Collects only after the next level is seen, when the change is over and nothing should
        // refer to the old one.
        GC.Collect();
        Assert.False(left.IsAlive);
    }

    // In a method of its own, so that no local keeps it.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference NowLevel() => new(LevelManager.Instance.GetNowLevel());
}
