/*
 * Sends her over ladders, crates, stairs, gaps, a lift and a wheel, and checks where she ends up
 * and what a save keeps. Each test opens its own session, puts her at a spot, starts a move by its
 * verb and reads her position through Feet. AssertStands lets the move finish before it compares,
 * so it can directly wrap the call that starts one. SaveAndReload saves and loads at once, and
 * whatever is read after it comes from the loaded game.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Movement;

public sealed class MovementTests
{
    private const int TurbineTurns = 11075070, PowerForTheLift = 11075059;

    private static Vector2 Feet => Ida.GetPosition().XY;

    [Theory]
    [InlineData(RoleClothes.SevereWound)]
    [InlineData(RoleClothes.CleanWithHat)]
    [InlineData(RoleClothes.Young)]
    [InlineData(RoleClothes.Cat)]
    public void EveryOutfitTakesTheLadderFromFloorToFloorWithoutAJolt(RoleClothes outfit)
    {
        using var e = Start().In(MailQuay);
        Ida.ChangeClothes(outfit);
        e.At(7.2f);
        foreach (var (verb, floor) in new[] { ("Climb up", 2.06f), ("Climb down", 0) })
        {
            e.RunSeconds(0.4);
            e.Do(verb);
            // Feet is read again after each step, so a step is measured against the one just
            // before it. A jump to the ladder or off it would show as more than 0.08 in height.
            for (var before = Feet; !IsFree; before = Feet)
            {
                e.Step();
                Assert.InRange(Feet.Y - before.Y, -0.08, 0.08);
            }
            AssertStands(e, 7.1f, floor);
        }
    }

    [Fact]
    public void TheCrateGoesOnlyWhereItIsPushedAndStaysThereOverASave()
    {
        using var e = Start().In(MailQuay).At(8.9f).Do("Push");
        var crate = Need("Crate");
        // First the way it must not go: after 1.5 seconds of right the crate has to be at 8.2.
        // Only then is it moved left.
        e.Keys.Hold("right");
        e.RunSeconds(1.5);
        e.Keys.Release("right");
        Assert.Equal(8.2f, crate.Position.X, 0.001);
        e.Hold("left", () => crate.Position.X < 7.8f).Press("e").Settle();
        // The hold ends at the first position below 7.8, which is not a round number, so the
        // reload is compared with the place actually reached.
        var leftAt = crate.Position.X;
        Assert.Equal(0.88f, Feet.X - leftAt, 0.01);

        SaveAndReload(e);
        Assert.Equal(leftAt, Need("Crate").Position.X, 0.001);
    }

    [Fact]
    public void TheCrateInTheYardGoesBothWaysAndLetsHerLookIntoTheBarge()
    {
        using var e = Start().In(CraneYard).At(29.3f).Do("Push");
        var crate = Need("BargeCrate/Crate");
        e.Hold("left", () => crate.Position.X < 28).Hold("right", () => crate.Position.X > 28.3f);
        // A positive distance means that she is to the right of the crate: left pushes it and
        // right pulls it along.
        Assert.Equal(0.88f, Feet.X - crate.Position.X, 0.01);
        e.Keys.Hold("left");
        e.RunSeconds(5);
        e.Keys.Release("left");
        // Five seconds of left are more than the way takes, so this is where the crate is stopped.
        Assert.Equal(25.2f, crate.Position.X, 0.05);

        e.Press("e").Settle().WalkTo(25.6f).Do("Climb on").Settle().WalkTo(25.3f).Do("Examine").Settle();
        e.WalkTo(25.5f).RunSeconds(1);
        // She takes hold from the right again and pulls the crate past 26. That makes room to its
        // left, where she stands at 25.3 for the next push.
        e.Do("Climb down").Settle().WalkTo(25.9f).Do("Push").Hold("right", () => crate.Position.X > 26).Press("e").Settle();
        e.WalkTo(25.3f).Do("Push").Hold("right", () => crate.Position.X > 27).Press("e").Settle();
        // Negative now, because she ended on the left side and pushed to the right.
        Assert.Equal(-0.88f, Feet.X - crate.Position.X, 0.01);
    }

    [Fact]
    public void ACrateThatStandsDoesNotScrape()
    {
        using var e = Start().In(MailQuay).At(8.9f).Do("Push");
        var (crate, sound) = (Need("Crate"), Ida.Root.Need<AudioSource>("Audio/PushBox"));
        e.Keys.Hold("left");
        e.RunSeconds(0.5);
        Assert.Equal(("Push", true), (Ida.GetAnimPlayer().State, sound.IsPlaying));

        // Left is still held while a body is put in at the crate's x. She must stay in the push,
        // but the scraping has to stop.
        e.Place($"<object layer=\"Box\" pos=\"{crate.Position.X} 0.8\"><Body/><BoxShape size=\"0.4 0.4\"/></object>");
        e.RunSeconds(0.5);
        Assert.Equal(("Push", false), (Ida.GetAnimPlayer().State, sound.IsPlaying));

        // Left was not released, so both directions are down now, and together they must bring her
        // to Ready.
        e.Keys.Hold("right");
        e.RunSeconds(0.1);
        Assert.Equal("Ready", Ida.GetAnimPlayer().State);
    }

    [Fact]
    public void ASecondPoseBringsTheCameraUpAgainAfterAFall()
    {
        using var e = Start().In(PowerHouse).At(4);
        Ida.RoleResearch(11070001);
        e.RunSeconds(0.8);
        // The second pose is asked for after 0.8 seconds, without waiting until she is free from
        // the first.
        Ida.RoleResearch(11010001);
        e.RunSeconds(2.5);
        Assert.Equal((0, true), (CameraControl.Instance!.Camera!.Object.Need<Animator>().GetFloat("Blend"), IsFree));
    }

    [Fact]
    public void OnTheCrateSheCannotWalkOff()
    {
        using var e = Start().In(MailQuay).At(8.2f).Do("Climb on").Settle();
        e.Keys.Hold("right");
        e.RunSeconds(2);
        e.Keys.Release("right");
        // She gets a little way along the top, but two seconds of right do not take her past 8.64,
        // and her height shows that she is still up there.
        Assert.InRange(Feet.X, 8.3, 8.64);
        Assert.Equal(0.57f, Feet.Y, 0.01);
        AssertStands(e.Do("Climb down"), 8.2f, 0);
    }

    [Fact]
    public void StairsAndJumpsLeadOverThePowerHouseAndBack()
    {
        using var e = Start().In(PowerHouse).WalkTo(4).WalkTo(2.1f);
        AssertStands(e.Do("Climb up"), 5.05f, 2.1f);
        // Jumps get a leeway of 0.15 where she lands, against the usual 0.05.
        AssertStands(e.WalkTo(8.4f).Do("Jump"), 10.38f, 2.1f, 0.15);
        AssertStands(e.Do("Jump"), 8.22f, 2.1f, 0.15);
        AssertStands(e.WalkTo(5.1f).Do("Climb down"), 2, 0);
    }

    [Fact]
    public void TheLiftCarriesHerOverThreeFloorsAndItsFloorSurvivesASave()
    {
        using var e = Start().In(PowerHouse).Push(PowerForTheLift).At(14.6f);
        // From the ground up to 4.2, down to 0 and up once more, so the middle floor is reached
        // from below and from above. Each stop is saved and loaded before the next ride, which
        // then has to start from the loaded state.
        foreach (var floor in (float[])[2.1f, 4.2f, 2.1f, 0, 2.1f])
        {
            AssertStands(e.Do("Ride"), 14.8f, floor);
            SaveAndReload(e);
            Assert.Equal(floor, Need("Lift/Cage").Position.Y, 0.001);
            AssertStands(e, 14.8f, floor);
        }
        // Walking out shows that the last reload has not left her stuck in the cage.
        e.WalkTo(13);
    }

    [Fact]
    public void TheWheelTakesManyPressesOneWayTimeTheOtherAndCanBeLetGo()
    {
        using var e = Start().In(PowerHouse).At(10.9f, 4.2f).Do("Turn").UntilShown("QTE/Panel").Press("escape").Settle();
        Assert.Equal((EventState.InActivity, false), (StateOf(TurbineTurns), IsShown("UserOperView/BackGround")));

        // More than it needs: the hand goes on after the bar is full.
        e.Do("Turn").UntilShown("QTE/Panel");
        for (var press = 0; press < 40; press++)
            e.Press("e").RunSeconds(0.15);
        e.Settle();
        Assert.Equal((EventState.Activity, "Turns"), (StateOf(TurbineTurns), Need("Flywheel").Need<Animator>().State));

        // The test presses nothing itself on the way back. Settle brings the turn to its end, and
        // the event must be InActivity again.
        e.Do("Turn").UntilShown("QTE/Panel").Settle();
        Assert.Equal((EventState.InActivity, RoleClothes.CleanWithHat), (StateOf(TurbineTurns), Ida.NowRoleClothes));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void SlowClicksTurnTheWheelToo()
    {
        using var e = Start().In(PowerHouse).At(10.9f, 4.2f).Do("Turn").UntilShown("QTE/Panel");
        // Six slow clicks of 1.65 seconds each, about 10 seconds in all, must do what the quick
        // key presses do.
        for (var click = 0; click < 6; click++)
        {
            e.Mouse.Down();
            e.RunSeconds(0.65);
            e.Mouse.Up();
            e.RunSeconds(1);
        }
        e.Settle();
        Assert.Equal(EventState.Activity, StateOf(TurbineTurns));
    }

    [Fact]
    public void AFallDownTheHatchFailsAndTryingAgainPutsHerAtTheLastSave()
    {
        using var e = Start().In(PowerHouse).At(11);
        // Saved at 11, away from the hatch, so the place she returns to cannot be mistaken for the
        // place of the fall.
        PlayerSys.Instance.SaveArchieve(savePosition: true);

        // She is warned first.
        e.WalkTo(12.2f).Do("Examine").Settle().RunSeconds(2);
        e.Do("Examine").UntilShown("Views/Failure").Press("return").Run(240);
        AssertStands(e, 11, 0);
        e.WalkTo(16.6f).Do("Open").Settle();
        Assert.True(IsShown("Locker/Open"));
        // Going from 16.6 to 15.5 is far enough from the locker for it to close by itself.
        e.WalkTo(15.5f);
        Assert.False(IsShown("Locker/Open"));
    }

    /// <summary>
    /// The last number is how many seconds the move has run when the save is made. It has to be
    /// shorter than the move, or the case would test only a save at rest.
    /// </summary>
    [Theory]
    [InlineData(MailQuay, 7.1f, 0, "Climb up", 1.5)]
    [InlineData(MailQuay, 9, 0, "Push", 0.8)]
    [InlineData(PowerHouse, 2, 0, "Climb up", 1)]
    [InlineData(PowerHouse, 8.25f, 2.1f, "Jump", 0.5)]
    public void ASaveAndAReloadInTheMiddleOfAMovePutHerWhereItBegan(int level, float x, float y, string verb, double after)
    {
        using var e = Start().In(level).At(x, y).Do(verb);
        e.RunSeconds(after);
        SaveAndReload(e);
        AssertStands(e, x, y);
        // A step aside proves that she can walk and is not held by the move that was cut off.
        e.WalkTo(x - 0.5f);
    }

    /// <summary>
    /// No frame runs between the save and the load. The four seconds afterwards let the level come
    /// back before a caller reads from it.
    /// </summary>
    private static void SaveAndReload(HeadlessSession e)
    {
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
    }

    private static void AssertStands(HeadlessSession e, float x, float y, double leeway = 0.05)
    {
        // Settling comes first, since a position read in the middle of a move would mean nothing.
        Assert.Empty(e.Settle().Errors());
        Assert.Equal(x, Feet.X, leeway);
        Assert.Equal(y, Feet.Y, 0.02);
        Assert.IsType<IdleState>(Ida.StateMachine.CurrentState);
    }
}
