/*
 * Plays the gear board in a headless session, by clicks, drags, keys and simulated seconds, and
 * checks what it then shows and what the archive data holds. The usual path is WithGearsOf, which
 * gains the gears of a case and puts their notices away, then Open, which returns a Hand once the
 * board obeys the player. Fit, Wind and Leave act on the open board from there. Gears and bearings
 * are named by their index in the scene, and state is read back through the managers' static
 * instances, so a session has to be started before Bench, Board or Fitted is touched.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Detective;

public sealed class GearBoardTests
{
    /// <summary>
    /// A sting that began longer ago than this counts as played out; a younger one must still be
    /// audible.
    /// </summary>
    private const double StingSeconds = 4.4;
    /// <summary>
    /// Other ids are reckoned from these: gear n of a case is board + 10 + n, and the event of its
    /// solution is board + 20. For TheChest the gears start at 11009210 and the event is 11009220.
    /// </summary>
    private const int TheChest = 11009200, TheClock = 11009300, ElevenMinutes = 11009400;

    /// <summary>
    /// Looked up anew at each use, so that a test which loads an archive holds no reference from
    /// before the load.
    /// </summary>
    private static CaseReductionManager Bench => CaseReductionManager.Instance!;

    /// <summary>
    /// Needs a case under way, which gaining a gear brings about; without one the first member
    /// access throws.
    /// </summary>
    private static CaseReductionView Board => Bench.UnderwayCaseView!;

    /// <summary>
    /// The place in the array is the gear in the order of AcquiredList, the value is its bearing,
    /// and -1 means it is on none. It reads the archive data, not the scene, so [0, 1, 2, -1] says
    /// that the fourth gear is off the watch.
    /// </summary>
    private static int[] Fitted => [.. CaseReductionDataModule.Instance.GetGraphArhiveDataByID(Board.ConfigDataDefine.ID)!.AcquiredList.Select(gear => gear.FittedBearingIndex)];

    /// <summary>
    /// Three cases, each solved once with the mouse and once without it.
    /// </summary>
    [Theory]
    [InlineData(TheChest, true)]
    [InlineData(TheClock, true)]
    [InlineData(ElevenMinutes, true)]
    [InlineData(TheChest, false)]
    [InlineData(TheClock, false)]
    [InlineData(ElevenMinutes, false)]
    public void ARightTrainSolvesTheCase(int board, bool hasMouse)
    {
        using var e = WithGearsOf(board);
        var hand = Open(e, hasMouse);
        // In the right train gear n sits on bearing n, so one index serves for both.
        for (var gear = 0; gear < Board.ConfigDataDefine.GearList.Count; gear++)
            Fit(hand, gear, gear);
        Assert.True(Bench.ReductionButton.IsEnable);
        hand.Click(Bench.ReductionButton.Object);
        // An alpha of 1 means the mask covers the screen wholly. The next check has to fall in
        // this moment, before the view is closed.
        e.RunUntil(() => Bench.CGMask.Color.A == 1, 3000);
        Assert.DoesNotContain(Shown<PointerMark>(), static mark => mark.Object.Need<Image>().Enabled);
        e.RunUntil(() => !Bench.GamePlayViewRoot.Active, 3000);

        // The closing cuts nothing off.
        var sting = Assert.Single(e.Sounds, static sound => sound.Name == "sting_solved");
        // Either enough time has passed since the sting began for it to have ended, or it is still
        // among the sounds heard. A sting that was stopped early meets neither condition.
        Assert.True(Clock.RealNow - sting.Time > StingSeconds || e.Heard.Any(static sound => sound.Name == "sting_solved"));
        e.Settle();
        Assert.Equal(1, Triggers(board + 20));
        // Zero stands for no case under way, which is why the key pressed next must not open the
        // board again.
        Assert.Equal(0, CaseReductionDataModule.Instance.ArchiveData.CurrentGraphID);
        e.Press("c").RunSeconds(1);
        Assert.False(Bench.GamePlayViewRoot.Active);
    }

    /// <summary>A film of its own passes below the crystal, and fills it.</summary>
    [Theory]
    [InlineData(TheChest)]
    [InlineData(TheClock)]
    [InlineData(ElevenMinutes)]
    public void WhatTheCaseHasShownIsSeenAndCanBeSkipped(int board)
    {
        // The gears are gained but never fitted, because the ending is started directly below.
        using var e = WithGearsOf(board);
        var glass = Bounds.Around(Bench.Chassis.Position.XY, new Vector2(6.4f));
        Open(e, hasMouse: false);
        Bench.PlayEnding(Board);
        e.RunUntil(() => Bench.CrystalSkip.Object.Active);
        // Eight samples, one second apart, so that changes of picture during the film are covered
        // too.
        for (var second = 0; second < 8; second++)
        {
            e.RunSeconds(1);
            // The last child is the latest shot. If its first child has children of its own, the
            // first of those is measured, otherwise that child itself.
            var shot = Bench.Crystal.Pictures.Children[^1];
            var picture = shot.Children[0].Children is [var parts, ..] ? parts.Rect : shot.Children[0].Rect;
            // The overlap equals the glass only if the picture covers all of it; a gap at any side
            // would make the overlap smaller.
            Assert.Equal(glass, picture.Bounds.Intersect(glass));
        }
        e.Press("escape", "escape").RunSeconds(3);
        Assert.False(Bench.GamePlayViewRoot.Active);
        e.Settle();
        // Skipping must raise the event of the solution just as watching does, and once.
        Assert.Equal(1, Triggers(board + 20));
    }

    /// <summary>
    /// Runs with gesture controls, unlike the other tests here, which keep the default keys.
    /// </summary>
    [Fact]
    public void ABearingTakesTheGearThatTheFingerBringsToIt()
    {
        using var e = WithGearsOf(TheChest, Controls.Gestures);
        var hand = Open(e, hasMouse: true);
        Fit(hand, 0, 0);
        e.RunSeconds(0.2);
        // Compares the objects themselves, so the rack must be paired with the very bearing it was
        // dropped on.
        Assert.Same(Board.Object.Need("BearingList").Children[0], Gear(0).Need<GearRack>().CurPairBearing?.Object);
    }

    [Theory]
    [InlineData(TheChest)]
    [InlineData(TheClock)]
    [InlineData(ElevenMinutes)]
    public void NothingThatIsDrawnRunsThroughItsWords(int board)
    {
        using var e = WithGearsOf(board);
        var (hand, reader) = (Open(e, hasMouse: true), new Reader(e));
        for (var gear = 0; gear < Board.ConfigDataDefine.GearList.Count; gear++)
        {
            // The click opens the note, so the first reading sees the board with the note and the
            // second sees it with the gear fitted. Complaints are asked for once, after all states
            // have been read.
            hand.Click(Gear(gear));
            reader.Read(Bench.Object);
            Fit(hand, gear, gear);
            reader.Read(Bench.Object);
        }
        reader.HasNoComplaint();
    }

    [Fact]
    public void AWrongTrainSaysWhyAndCanBeMended()
    {
        using var e = WithGearsOf(ElevenMinutes);
        var hand = Open(e, hasMouse: true);
        // Two of the four gears are fitted, so the train is in order but ends too early.
        Fit(hand, 0, 0);
        Fit(hand, 1, 1);
        Assert.Equal("The star does not turn. Something does not follow.", Wind(e, hand));
        // The failed attempt leaves the first two where they are; adding the missing ones is
        // enough.
        Fit(hand, 2, 2);
        Fit(hand, 3, 3);
        Assert.Equal([0, 1, 2, 3], Fitted);

        // Thrown off the watch, it goes back to the tray.
        hand.Drag(Gear(3), Gear(3).Parent!);
        // The drop on the tray clears the bearing in the archive data, and one missing gear is
        // enough to disable the button again.
        Assert.Equal([0, 1, 2, -1], Fitted);
        Assert.False(Bench.ReductionButton.IsEnable);
    }

    [Fact]
    public void AClickPutsTheGearThatAnotherHasChosenAndBackPutsItBack()
    {
        using var e = WithGearsOf(TheChest);
        // The board is opened first, as the tuple is evaluated from left to right.
        var (hand, jewel) = (Open(e, hasMouse: true), Board.Object.Need("BearingList").Children[0]);
        hand.Click(Gear(0));
        // With a gear chosen, a single click on a bearing fits it there and closes the note as
        // well.
        e.ClickQuickly(jewel, times: 1).RunSeconds(0.6);
        Assert.Equal((0, false), (Fitted[0], Bench.GearDetailView.Object.Active));

        // The note goes first, and what she has chosen before the board.
        hand.Click(Gear(0));
        e.Press("escape", "escape").RunSeconds(0.6);
        // The first escape closed the note and the second gave up the choice, so neither was left
        // to close the board.
        Assert.Equal((true, false), (Bench.GamePlayViewRoot.Active, Board.HasGearInHand));

        hand.Click(Gear(0));
        // The same single click on the tray slot takes the fitted gear off, hence -1.
        e.ClickQuickly(Gear(0).Parent!, times: 1).RunSeconds(0.6);
        Assert.Equal(-1, Fitted[0]);
    }

    /// <summary>The story asks for it at the balance of the Crane Yard, which stands right behind the watch.</summary>
    [Fact]
    public void WhatStandsBehindTheWatchTakesNoGear()
    {
        using var e = WithGearsOf(TheChest, level: CraneYard);
        // Brings her to the balance before opening, so that it lies behind the bearings that are
        // clicked below.
        e.GoAlong(10.24f).Settle();
        var hand = Open(e, hasMouse: true);
        for (var gear = 0; gear < Board.ConfigDataDefine.GearList.Count; gear++)
        {
            hand.Click(Gear(gear));
            e.ClickQuickly(Board.Object.Need("BearingList").Children[gear], times: 1).RunSeconds(0.6);
        }
        // A click that went to the scene behind would leave its gear at -1.
        Assert.Equal([0, 1, 2], Fitted);
    }

    /// <summary>
    /// Three ways to close the note: its button, a click on the note itself where the name is null,
    /// and the key, for which the name is not looked at.
    /// </summary>
    [Theory]
    [InlineData("Close", false)]
    [InlineData(null, false)]
    [InlineData(null, true)]
    public void WhoPutsTheNoteOnAFittedGearAwayLeavesTheGear(string? button, bool byKey)
    {
        using var e = WithGearsOf(TheChest);
        var hand = Open(e, hasMouse: true);
        Fit(hand, 0, 0);
        hand.Click(Gear(0));
        e.RunSeconds(0.5);
        Assert.True(Bench.GearDetailView.Object.Active);
        if (byKey)
            e.Press("e");
        else
            e.ClickQuickly(button is null ? Bench.GearDetailView.Object : Bench.GearDetailView.CloseButton.Object, times: 1).RunSeconds(0.6);
        // One more second gives a late effect of the same click or key time to show itself before
        // the gear is checked.
        e.RunSeconds(1);
        Assert.Equal(0, Fitted[0]);
    }

    /// <summary>
    /// The second round is the one that matters: the button was pressed in the first, and its
    /// sprite must be the plain one again.
    /// </summary>
    [Fact]
    public void TheNextNoteHasNoButtonThatIsPressedStill()
    {
        using var e = WithGearsOf(TheChest);
        var hand = Open(e, hasMouse: true);
        for (var gear = 0; gear < 2; gear++)
        {
            hand.Click(Gear(gear));
            e.RunSeconds(0.5);
            Assert.Equal("close", Bench.GearDetailView.CloseButton.TargetGraphic.Sprite!.Name);
            e.ClickQuickly(Bench.GearDetailView.CloseButton.Object, times: 1).RunSeconds(0.6);
        }
    }

    /// <summary>The first time, the key puts the note away.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AKeyPutsTheChosenGearWhereTheMousePoints(bool isClicked)
    {
        using var e = WithGearsOf(TheChest);
        // The returned Hand is dropped, since this test moves the mouse itself and mixes it with
        // the key.
        Open(e, hasMouse: true);
        for (var gear = 0; gear < 2; gear++)
        {
            e.Mouse.MoveTo(Hand.PlaceOf(Gear(gear)));
            e.Run(3);
            if (isClicked)
                e.Mouse.Click();
            else
                e.Press("e");
            e.RunSeconds(0.5);
            e.Mouse.MoveTo(Hand.PlaceOf(Board.Object.Need("BearingList").Children[gear]));
            e.RunSeconds(0.5);
            // The first press closes the note, and the second puts the chosen gear on the bearing
            // under the pointer.
            e.Press("e").RunSeconds(0.5);
            e.Press("e").RunSeconds(1);
        }
        // The third gear is never touched and so stays at -1.
        Assert.Equal([0, 1, -1], Fitted);
    }

    [Fact]
    public void ADoubleClickTakesAGearOrPutsIt()
    {
        using var e = WithGearsOf(TheChest);
        Open(e, hasMouse: true);
        e.ClickQuickly(Gear(0)).RunSeconds(1);
        // The pair of clicks counts as one choice: the gear is in hand and its note is open, not
        // closed again by the second click.
        Assert.Equal((true, true), (Board.HasGearInHand, Bench.GearDetailView.Object.Active));
        e.ClickQuickly(Board.Object.Need("BearingList").Children[0]).RunSeconds(1);
        Assert.Equal((0, false, false), (Fitted[0], Board.HasGearInHand, Bench.GearDetailView.Object.Active));

        // One on the cross of its note puts away no more than that.
        e.RunSeconds(0.5);
        e.ClickQuickly(Gear(0), times: 1).RunSeconds(0.5);
        e.ClickQuickly(Bench.GearDetailView.CloseButton.Object).RunSeconds(1);
        // The second click of the pair lands where the note has just been, and must not take the
        // gear off its bearing.
        Assert.Equal((0, false), (Fitted[0], Bench.GearDetailView.Object.Active));
    }

    [Fact]
    public void AGearCanBePulledRightAfterAClickOnIt()
    {
        using var e = WithGearsOf(TheChest);
        var hand = Open(e, hasMouse: true);
        // No time passes between the click and the drag, so the drag begins while the click could
        // still become a double one.
        e.ClickQuickly(Gear(0), times: 1);
        Fit(hand, 0, 0);
        Assert.Equal(0, Fitted[0]);
    }

    [Fact]
    public void WhoHasReadAboutAGearCanGoOnWithAnother()
    {
        using var e = WithGearsOf(ElevenMinutes);
        var hand = Open(e, hasMouse: true);
        // Leaves the note on gear 0 open, so that the drag of gear 1 has to close it and still fit
        // the gear in the same movement.
        hand.Click(Gear(0));
        Fit(hand, 1, 1);
        Assert.Equal((1, false), (Fitted[1], Bench.GearDetailView.Object.Active));
    }

    /// <summary>
    /// Before each button a gear is clicked again, so that a note is open whenever the button is
    /// tried.
    /// </summary>
    [Fact]
    public void TheNoteOnAGearKeepsNobodyFromTheButtonsOfTheBoard()
    {
        using var e = WithGearsOf(TheChest);
        var hand = Open(e, hasMouse: true);
        hand.Click(Gear(0));
        hand.Click(Bench.ReductionButton.Object);
        Assert.True(Board.IsInTransmission);
        // The transmission has to end before the next click, or the check for a new one could be
        // met by the old.
        e.RunUntil(static () => !Board.IsInTransmission, 600);

        hand.Click(Gear(0));
        hand.Click(Bench.OperViewRoot);
        Assert.True(Board.IsInTransmission);
        e.RunUntil(static () => !Board.IsInTransmission, 600);

        hand.Click(Gear(0));
        hand.Click(Bench.GuideButton.Object);
        Assert.True(Bench.OperTipView.Object.Active);
        e.RunSeconds(1);
        // Puts the guide away, which would otherwise lie over the gear clicked next.
        e.Press("e").RunSeconds(1);

        hand.Click(Gear(0));
        hand.Click(Bench.CloseButton.Object);
        e.RunSeconds(1);
        Assert.False(Bench.GamePlayViewRoot.Active);
    }

    [Fact]
    public void AGearDrivenFromTwoSidesJams()
    {
        using var e = WithGearsOf(ElevenMinutes);
        var hand = Open(e, hasMouse: true);
        Fit(hand, 0, 0);
        // Gear 2 belongs on bearing 2; on bearing 6 it closes a ring with gear 0, which makes the
        // jam.
        Fit(hand, 2, 6);
        Assert.Equal("It jams. One gear is pushed from two sides.", Wind(e, hand));
        // Wind returns after the transmission is over, so this sees the gears at rest.
        Assert.All(Board.RepairedGearList, gear => Assert.Equal(GearRack.RotateStatus.Static, gear.CurRotateStatus));
    }

    [Fact]
    public void NobodyLeavesUnderTheGuide()
    {
        using var e = WithGearsOf(TheChest);
        // Does not use Open, which would put the guide away before escape could be tried under it.
        e.Press("c").Run(5);
        e.Press("escape").RunSeconds(1);
        Assert.Equal((true, true), (Bench.OperTipView.Object.Active, Bench.GamePlayViewRoot.Active));
        e.Press("e").RunSeconds(1);
        Assert.True(Bench.IsCanControl);
    }

    [Fact]
    public void AFilmThatIsCutShortIsShownAgainAndThenLeadsOn()
    {
        using var e = WithGearsOf(ElevenMinutes);
        Open(e, hasMouse: false);
        // Passes the case directly, so no gear has to be fitted to reach the film.
        Board.OnCasePassed();
        e.RunUntil(() => Bench.CrystalSkip.Object.Active);
        e.RunSeconds(2);
        // Saves in the middle of the film, so the load below returns to a case that is solved but
        // whose event has not been raised.
        SavesAtRest.SaveNow();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().RunUntil(() => Bench.CrystalSkip.Object.Active);
        // The film starts by itself after the load, without the key for the board, and the player
        // has no control yet.
        Assert.Equal((0, false), (Triggers(ElevenMinutes + 20), Bench.IsCanControl));
        e.RunUntil(() => !Bench.GamePlayViewRoot.Active, 3000);
        e.Settle();
        Assert.Equal((1, 0), (Triggers(ElevenMinutes + 20), CaseReductionDataModule.Instance.ArchiveData.CurrentGraphID));
    }

    /// <summary>
    /// Differs from the test before in that nothing is saved here by hand: the load has to find the
    /// solved case in what the game itself has saved.
    /// </summary>
    [Fact]
    public void ACrashDuringTheFilmCostsNothing()
    {
        using var e = WithGearsOf(ElevenMinutes);
        Open(e, hasMouse: false);
        Board.OnCasePassed();
        e.RunUntil(() => Bench.CrystalSkip.Object.Active);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().RunUntil(() => !Bench.GamePlayViewRoot.Active, 3000);
        e.Settle();
        Assert.Equal(1, Triggers(ElevenMinutes + 20));
    }

    [Fact]
    public void ItIsLeftAndLoadedWithoutLoss()
    {
        using var e = WithGearsOf(TheChest);
        var hand = Open(e, hasMouse: true);
        Fit(hand, 0, 0);
        Fit(hand, 1, 1);
        // Taken before leaving, to be compared with the same two after the load.
        var (links, before) = (Links(), Fitted);
        Leave(e);
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
        e.UntilSaved();

        // The board is open while the archive is loaded, so the load also has to cope with an open
        // view.
        Open(e, hasMouse: true);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Open(e, hasMouse: true);
        // Both sides are joined to strings, because arrays inside a tuple would be compared by
        // reference and never be equal.
        Assert.Equal((string.Join(' ', before), links), (string.Join(' ', Fitted), Links()));

        // Lists for each fitted gear the gears it meshes with. The neighbours are sorted by name,
        // so their order in ClampingList does not matter.
        static string Links() => string.Join("; ", Board.RepairedGearList.Select(gear => $"{gear.Object.Parent!.Name}: {string.Join(' ', gear.ClampingList.Select(one => one.Object.Parent!.Name).Order())}"));
    }

    [Fact]
    public void GearsThatComeTogetherAreShownInTurnAndNoneLosesItsEvent()
    {
        using var e = Start().In(MailQuay);
        AddRows(new EventExDefine { ID = 900001 }, new EventExDefine { ID = 900002 });
        for (var i = 1; i <= 2; i++)
            DataConfigContainer.Tables.GearInfo.Add(new() { ID = 900000 + i, BelongsID = TheChest, EventID = 900000 + i });
        AddRows();
        // Three calls but two gears: the repeated one must bring neither a third card nor a second
        // event.
        CaseReductionDataModule.Instance.OnGearObtain(900001);
        CaseReductionDataModule.Instance.OnGearObtain(900002);
        CaseReductionDataModule.Instance.OnGearObtain(900001);
        PutAway(e, 2);
        Assert.Equal((1, 1), (Triggers(900001), Triggers(900002)));
        Assert.False(Bench.TipsView.Object.Active);
        e.Settle();
    }

    [Fact]
    public void ATalkThatBeginsOverTheNoticeOfAGearHasTheKeysUntilItsEnd()
    {
        const int MeetsPell = 31;
        using var e = Start().In(MailQuay);
        // One event brings both a clue and a meeting, so notice and talk compete for the same
        // keys.
        AddRows(new EventExDefine { ID = 900000, ClewID = 11009310, TriggerEventList = [MeetsPell] });
        e.Push(900000).Settle();
        Assert.False(Bench.TipsView.Object.Active);
    }

    [Fact]
    public void TheNoticeOfAGearThatComesWithTheMenuCanBeReadAndPutAway()
    {
        using var e = Start().In(MailQuay).Press("tab");
        // Shown directly while the menu is open, so no event and no gained gear is needed.
        Bench.TipsView.ShowTip(DataConfigContainer.Tables.GearInfo[0], null);
        e.RunSeconds(1);
        e.Press("e").RunSeconds(1);
        Assert.Equal((false, true), (Bench.TipsView.Object.Active, Sleuth.IsFree));
    }

    [Fact]
    public void APuzzleThatComesWithTheBoardOpensAfterIt()
    {
        using var e = WithGearsOf(ElevenMinutes);
        // The event starts a puzzle while the board is open; it has to wait, and start once the
        // board is left.
        AddRows(new EventExDefine { ID = 900000, StartSmallGame = 12001300 });
        Open(e, hasMouse: false);
        e.Push(900000).RunSeconds(1);
        Assert.Null(LittleGameViewEx.Instance!.Playing);
        Leave(e);
        Assert.Equal((12001300, true), (LittleGameViewEx.Instance.Playing?.ID, Need("LittleGames/UI").ActiveInScene));
    }

    [Fact]
    public void TheBoardDoesNotOpenBetweenTheCardsOfTwoGears()
    {
        using var e = Start().In(MailQuay).GainGear(TheChest + 10).GainGear(TheChest + 11);
        e.RunSeconds(0.6);
        // The key for the board follows right on the one that closes the first card, before the
        // second card has come up.
        e.Press("e", "c").RunSeconds(0.5);
        Assert.Equal((true, false), (Bench.TipsView.Object.Active, Bench.GamePlayViewRoot.Active));
        e.Press("e").RunSeconds(0.6);
        Open(e, hasMouse: false);
        Leave(e);
        e.Settle();
    }

    [Fact]
    public void ASolvedCaseMakesRoomForTheNextOne()
    {
        using var e = WithGearsOf(TheChest);
        // A gear of another case is announced like any other, but the case under way stays the
        // same until it is passed.
        e.GainGear(TheClock + 10);
        PutAway(e, 1);
        Assert.Equal(TheChest, CaseReductionDataModule.Instance.ArchiveData.CurrentGraphID);
        Board.MarkAsPassed();
        // The first gear gained after the case is passed makes the clock the current one.
        e.GainGear(TheClock + 11);
        PutAway(e, 1);
        Assert.Equal(TheClock, Board.ConfigDataDefine.ID);
        Open(e, hasMouse: true);
        // Two gears of the clock have been gained, which is too few, so the board opens with its
        // tip.
        Assert.True(Bench.GearNotEnoughTip.Active);
        Leave(e);
        e.Settle();
    }

    /// <summary>
    /// Gains all gears of a case and clears their notices, one for each gear. Returning earlier
    /// would leave a card over the board that takes the first key.
    /// </summary>
    private static HeadlessSession WithGearsOf(int board, Controls controls = Controls.Keys, int level = MailQuay)
    {
        var e = Start(controls).In(level);
        var count = DataConfigContainer.Tables.GetGearReasoningGraphByID(board)!.GearList.Count;
        for (var gear = 0; gear < count; gear++)
            e.GainGear(board + 10 + gear);
        PutAway(e, count);
        return e.Settle();
    }

    /// <summary>
    /// Expects a card at the start of every round, so too few cards fail here; a card too many has
    /// to be checked by the caller.
    /// </summary>
    private static void PutAway(HeadlessSession e, int cards)
    {
        for (var i = 0; i < cards; i++)
        {
            e.RunSeconds(0.6);
            Assert.True(Bench.TipsView.Object.Active);
            e.Press("e").RunSeconds(0.6);
        }
    }

    private static Hand Open(HeadlessSession e, bool hasMouse)
    {
        e.Press("c").RunSeconds(1);
        Assert.True(Bench.GamePlayViewRoot.Active);
        // The guide may come up with the board and has to be put away before control is given; if
        // nothing is open, the key must not be pressed, as it would act on the board.
        if (Bench.IsUIOpen)
            e.Press("e").RunSeconds(1);
        Assert.True(Bench.IsCanControl);
        return new(e, hasMouse);
    }

    private static void Leave(HeadlessSession e)
    {
        e.Press("escape").RunSeconds(1);
        Assert.False(Bench.GamePlayViewRoot.Active);
    }

    /// <summary>
    /// Starts from the slot in the tray, and finds a fitted gear as well, since its rack stays
    /// below that slot. For the same reason the gear's Parent serves as the place to drag it back
    /// to.
    /// </summary>
    private static SceneObject Gear(int place) => Board.Object.Need("GearRackList/Operational").Children[place].GetBelow<GearRack>()!.Object;

    private static void Fit(Hand hand, int gear, int bearing) => hand.Drag(Gear(gear), Board.Object.Need("BearingList").Children[bearing]);

    /// <summary>
    /// Starts the train by a click and returns the words of the tip. They are read while it is
    /// shown, before the wait for the end of the transmission.
    /// </summary>
    private static string Wind(HeadlessSession e, Hand hand)
    {
        hand.Click(Bench.OperViewRoot);
        e.RunUntil(() => Bench.SystemTip.Object.Active, 600);
        var told = Bench.SystemTip.TipText.Content;
        e.RunUntil(() => !Board.IsInTransmission, 600);
        e.RunSeconds(2);
        return told;
    }
}
