/*
 * Tests the locks, from keypads and safe dials to latches, pins, lamps and sliding boxes, for
 * codes that are refused, input that comes too early or too late, and double clicks. Most tests
 * open a puzzle in a fresh session, work it through a Hand or the keys, wait for its animations,
 * and then count how often the event of its reward was triggered. A count of exactly 1 shows both
 * that the lock opened and that it did not do so twice. A few rules, such as how far a latch
 * slides or a pin reaches, are tested on bare objects without a puzzle.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class LockTests
{
    /// <summary>
    /// These are rows of puzzles, except KeypadIsOpen and CageHasReadAHand, which are events that
    /// the locks set off.
    /// </summary>
    private const int Spring = 12002900, Keypad = 12001150, KeypadIsOpen = 12001170, Signs = 12001100, EarlierSigns = 12001125, Cage = 12006600, CageHasReadAHand = 12006622, Layered = 12003700, Lamps = 12005000, LatchEnd = 12003900, SafeDial = 12004200, Teeth = 12006450;

    [Fact]
    public void WhoStaysAfterAWrongCodeHasTypedNothing()
    {
        using var e = Open(Signs, out var hand);
        // Four equal signs make a wrong code, and escape asks whether to leave.
        e.Press("e", "e", "e", "e", "escape").RunSeconds(2);
        // This press answers the question by staying. It must not be typed into the lock as a sign
        // as well, which the empty cells below prove.
        e.Press("e").RunSeconds(1);
        Assert.Equal(Signs, LittleGameViewEx.Instance!.Playing?.ID);
        var game = hand.Board.Need<NewEncodingPwdLock>();
        Assert.All(game.InputPrinterList, cell => Assert.Equal(game.NoInputSprite, cell.Sprite));
    }

    [Fact]
    public void ThePinGoesToEachHoleThatIsClickedAndOutThroughTheLast()
    {
        const int LensClamp = 12004100;
        using var e = Open(LensClamp, out var hand);
        e.RunSeconds(0.5);
        // Mixes clicks on the rings with clicks on the strip, since both must move the same pin.
        // The last click goes to the exit.
        foreach (var place in (string[])["Root/Inner/Track/Rim", "Strip/Keys/Outer", "Strip/Keys/Inner", "Root/Outer/Track/Rim", "Strip/Keys/Outer", "Strip/Keys/Outer", "Root/Frame/Track/Exit"])
        {
            hand.Click(place);
            e.RunSeconds(3);
        }
        // Inactive objects are searched too, so the cylinder is found even if the opened lock is
        // hidden by now.
        Assert.True(hand.Board.GetBelow<LockCylinder>(inactiveToo: true)!.CurFittedPoint.IsTerminalPoint);
    }

    [Fact]
    public void TheDigitsOfEitherRowWorkAKeypad()
    {
        using var e = Open(Keypad, out _);
        e.RunSeconds(0.5);
        // The code 0736, typed in turns on the upper row and on the number pad.
        foreach (var key in (string[])["0", "keypad7", "3", "keypad6"])
        {
            e.Keys.Press(key);
            e.RunSeconds(0.4);
        }
        e.RunSeconds(3);
        Assert.Equal(1, Triggers(KeypadIsOpen));
    }

    [Fact]
    public void TheNumberKeysTypePellsCode()
    {
        const int Notes = 12001300;
        using var e = Start().In(MailQuay);
        // Prepare comes before the opening, so that the puzzle starts in a state in which it can
        // be solved.
        Solution.Of(Notes).Prepare();
        LittleGameManager.Instance.OpenGame(Notes);
        e.ReadLines().RunSeconds(0.5);
        foreach (var key in (string[])["1", "8", "0", "4"])
            e.Press(key).RunSeconds(0.4);
        e.RunSeconds(2);
        // The keypad goes away when the code is accepted.
        Assert.False(new Hand(e, hasMouse: false).Find("Keypad").Active);
    }

    // @ is pushed, o is another latch, and a bar is the broken side of the slot that it touches.
    [Theory]
    [InlineData("@ . . . .", 4)]
    [InlineData("@ . . o .", 2)]
    [InlineData("@ o . . .", 0)]
    [InlineData("@ . |. . .", 1)]
    [InlineData("@ . .| . .", 4)]
    public void ALatchSlidesUntilSomethingStopsIt(string row, int end)
    {
        using var e = Bare();
        var slots = row.Split(' ').Select((slot, x) =>
        {
            // Each slot stands at its own index, so the X of the place reached is the number of
            // the slot.
            var made = new SceneObject("Slot") { LocalPosition = new(x, 0, 0) }.Add<Nahlock>();
            (made.IsLeftDirBreak, made.IsRightDirBreak) = (slot.StartsWith('|'), slot.EndsWith('|'));
            return made;
        }).ToList();
        var latches = slots.Where((_, x) => "@o".Contains(row.Split(' ')[x])).Select(slot => slot.Place).ToList();

        // Slide gives null when the latch cannot move at all, which counts as staying at 0.
        Assert.Equal(end, LatchBoard.Slide(slots, latches, slots[0].Place, Direction.Right)?.Place.X ?? 0);
    }

    /// <summary>
    /// The reach ends between 2.65 and 2.7, and the deviation allowed to the side between 0.004 and
    /// 0.006. What lies behind is out of reach however near it is.
    /// </summary>
    [Theory]
    [InlineData(2.65f, 0, true)]
    [InlineData(2.7f, 0, false)]
    [InlineData(1, 0.004f, true)]
    [InlineData(1, 0.006f, false)]
    [InlineData(-1, 0, false)]
    public void ThePinReachesWhatLiesStraightAheadAndNear(float x, float y, bool isReached)
    {
        using var e = Bare();
        var from = new SceneObject("From").Add<RotateUnlockTransferPoint>();
        var to = new SceneObject("To") { LocalPosition = new(x, y, 0) }.Add<RotateUnlockTransferPoint>();
        // The search is among the points listed here, so without this line nothing would be found
        // at any distance.
        from.TouchablePointList = [to];
        Assert.Equal(isReached ? to : null, from.GetTargetPointByDirection(Direction.Right));
    }

    [Theory]
    [InlineData(12004200)]
    [InlineData(12001175)]
    public void ALockThatIsStillSealedSaysSoAndLetsHerGo(int puzzle)
    {
        // No Prepare is called, which leaves the lock sealed.
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(puzzle);
        e.ReadLines().Settle();
        Assert.Null(LittleGameViewEx.Instance!.Playing);
    }

    [Fact]
    public void ThePadHumsOnWhileAPinIsHeld()
    {
        using var e = Open(Spring, out var hand);
        var (pad, pin, lamp) = (e.Pad(), hand.Find("Slot1/UpModule"), hand.Find("Ani1").Need<Animator>());
        // Keeps the pin up until the lamp opens. It is pushed to 99 and again once it has sunk
        // below 98, and that gap makes several separate pushes of one hold.
        while (!lamp.IsIn("Open"))
        {
            if (pin.LocalPosition.Y < 98)
                hand.Hold("Strip/Keys/Up", () => pin.LocalPosition.Y >= 99 || lamp.IsIn("Open"));
            hand.Wait(0.02);
        }
        // However many pushes it took, there may be one hum, so a push must not start a new one
        // while the last goes on.
        Assert.Single(pad.Vibrations, static hum => hum.Left == 0);
    }

    [Theory]
    [InlineData(12001100, "Key1")]
    [InlineData(12001125, "Key1")]
    [InlineData(12001150, "Key1")]
    [InlineData(12001175, "B")]
    [InlineData(12001300, "Key1")]
    public void WhatIsTypedAfterAWrongCodeBeginsAnotherOne(int puzzle, string key)
    {
        // Enough to fill the longest of these codes. The loop stops as soon as the refusal shows,
        // so that no key is typed beyond it.
        const int MostKeys = 5;
        using var e = Start().In(MailQuay);
        var (solution, hand) = (Solution.Of(puzzle), new Hand(e, hasMouse: true));
        solution.Prepare();
        LittleGameManager.Instance.OpenGame(puzzle);
        e.ReadLines();
        for (var keys = 0; keys < MostKeys && !IsRefused(); keys++)
            hand.Click((puzzle == 12001300 ? "Keypad/" : "Keys/") + key);
        Assert.True(IsRefused());
        hand.Wait(2);
        // The true code is typed with nothing cleared by hand. It comes out right only if the
        // refused keys are gone.
        solution.Play(hand);
        if (solution.IsReached is null)
            e.RunUntilEnded().Settle();
        // A solution that can tell for itself whether it is reached is asked. For the others, all
        // the events of success must have been triggered once.
        Assert.True(solution.IsReached ?? DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent.TrueForAll(static reward => Triggers(reward) == 1));

        // The sign of refusal may be drawn by either kind of picture, depending on the lock.
        bool IsRefused() => hand.Board.AllBelow<Image>(enabledOnly: true).Exists(static image => image.Sprite?.Name == "sign_wrong")
            || hand.Board.AllBelow<SpriteRenderer>(enabledOnly: true).Exists(static image => image.Sprite?.Name == "sign_wrong");
    }

    [Fact]
    public void TheArrowOfTheKeypadTakesTheLastDigitBack()
    {
        using var e = Open(Keypad, out var hand);
        // Sharp takes back the 1, which leaves 0, 7, 3 and 6, the code of the keypad.
        foreach (var key in (string[])["0", "7", "1", "Sharp", "3", "6"])
            hand.Click("Keys/Key" + key);
        hand.Wait(3);
        Assert.Equal(1, Triggers(KeypadIsOpen));
    }

    [Fact]
    public void WhatIsPressedAfterTheRightCodeDoesNotCount()
    {
        using var e = Open(EarlierSigns, out _);
        var keys = new Hand(e, hasMouse: false);
        keys.Walk("RRD. DLD. UUL. UR.");
        // Goes on typing while the lock is opening, which must neither spoil the code nor give the
        // reward again.
        keys.Walk("UL. R. UR.");
        e.RunSeconds(3);
        Assert.Equal(1, Triggers(12001145));
    }

    [Fact]
    public void SignsTypedWhileARefusalShowsCount()
    {
        using var e = Open(EarlierSigns, out _);
        // Four equal signs are refused, and 0.3 seconds later the refusal is still showing when
        // the right code begins.
        e.Press("e", "e", "e", "e").RunSeconds(0.3);
        new Hand(e, hasMouse: false).Walk("RRD. DLD. UUL. UR.");
        e.RunSeconds(3);
        Assert.Equal(1, Triggers(12001145));
    }

    [Fact]
    public void StartingOverBringsTheTeethOut()
    {
        using var e = Open(Teeth, out var hand);
        // This tooth belongs to the code 1, 7, 9 that follows. If starting over left it pushed in,
        // the click on it below would not count as the first of the code.
        hand.Click("Mouth/Teeth/Tooth1");
        e.RunSeconds(1);
        e.Press("r").RunSeconds(0.5);
        foreach (var tooth in (int[])[1, 7, 9])
        {
            hand.Click($"Mouth/Teeth/Tooth{tooth}");
            e.RunSeconds(1.2);
        }
        e.RunSeconds(4);
        e.ReadLines();
        Assert.Equal(1, Triggers(12006470));
    }

    /// <summary>
    /// The hold needed lies between 3 and 3.7 seconds. The third case is held as long as the
    /// second, but the help opens after one second and breaks it off.
    /// </summary>
    [Theory]
    [InlineData(3.0, false, false)]
    [InlineData(3.7, false, true)]
    [InlineData(3.7, true, false)]
    public void ThePlateMustBeHeldToItsEnd(double seconds, bool helpIsOpened, bool isRead)
    {
        using var e = Open(Cage, out var hand);
        e.Mouse.MoveTo(hand.Find("Root/Scanner"));
        e.Mouse.Down();
        e.RunSeconds(1);
        if (helpIsOpened)
            HelpPanel.Show(hand.Board.Need<CageLockGame>(), null);
        // The first second has already passed, so it is taken off the whole.
        e.RunSeconds(seconds - 1);
        e.Mouse.Up();
        e.RunSeconds(3);
        Assert.Equal(isRead, EventModel.Instance.GetEventState(CageHasReadAHand) == EventState.Activity);
    }

    [Fact]
    public void AWrongPullBringsAllBarsBack()
    {
        using var e = Open(Layered, out var hand);
        hand.Click("Buttons/Left2");
        e.RunSeconds(1);
        Assert.True(Bar("Left2").IsScaled);
        // Left0 is wrong after Left2, and the bar that was already drawn has to go back along with
        // it.
        hand.Click("Buttons/Left0");
        e.RunSeconds(2);
        Assert.False(Bar("Left2").IsScaled || Bar("Left0").IsScaled);

        LayerObstacleLockButton Bar(string name) => hand.Find("Buttons/" + name).Need<LayerObstacleLockButton>();
    }

    // g and r are the colours of the lamps that are lit, in reading order.
    [Theory]
    [InlineData("00", "g")]
    [InlineData("00 11", "rr")]
    [InlineData("00 11 11", "g")]
    [InlineData("00 12 04", "rrg")]
    [InlineData("44 00 12 24 31 43", "ggggg")]
    public void LampsThatSeeEachOtherAreRed(string clicks, string lit)
    {
        using var e = Open(Lamps, out var hand);
        foreach (var lamp in clicks.Split(' '))
            hand.Click("Lights/Light" + lamp);
        var colours = hand.Board.AllBelow<SecretDoorSignalLight>(inactiveToo: true).Where(lamp => lamp.IsLit)
            .Select(lamp => lamp.CurLightStatus == SecretDoorSignalLight.LightStatus.GreenLight ? 'g' : 'r');
        Assert.Equal(lit, string.Concat(colours));
    }

    [Fact]
    public void TheOpenLockWaitsForItsOwnLine()
    {
        using var e = Open(LatchEnd, out _);
        // Pretends that some other talk has closed. The lock must not take this for the end of its
        // own line and give the reward early.
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnDialogViewClose);
        e.RunSeconds(1);
        Assert.Equal(0, Triggers(12003920));
        e.RunSeconds(4);
        e.ReadLines().RunSeconds(1);
        Assert.Equal(1, Triggers(12003920));
    }

    [Theory]
    [InlineData("rotary_unlock", 12004100)]
    public void TheThingInTheLevelOpensIt(string folder, int puzzle)
    {
        using var e = Start().In(MailQuay);
        // Built from its template and put into the level, so the way from the prompt to the puzzle
        // is tested, not just the opening.
        var thing = Templates.Make(Values.Read<Template>($"puzzles/{folder}/thing"), LevelManager.Instance.GetNowLevel());
        thing.Position = new(9.4f, 0, 0);
        e.At(9.4f).Do("Use").RunSeconds(0.5);
        Assert.Equal(puzzle, LittleGameViewEx.Instance?.Playing?.ID);
    }

    [Fact]
    public void ALockOfOnePinOpens()
    {
        using var e = Open(Spring, out var hand);
        e.RunSeconds(1);
        var padlock = hand.Board.GetBelow<SpringLock>()!;
        // Leaves the first pin alone, so the lock has no next one to go on to.
        padlock.SlotList.RemoveRange(1, padlock.SlotList.Count - 1);
        var (pin, pick) = (padlock.SlotList[0], padlock.Handler);
        for (var frame = 0; frame < 200 && !pin.IsLock; frame++)
        {
            // Puts the pick at the height at which this pin is right. It is set anew before each
            // step, as the game may move the pick in between. The limit of 200 frames ends the
            // loop if the pin never locks.
            pick.HandlerYPos = pick.SuccessY - pin.LowerPinHeight;
            e.Step();
        }
        Assert.True(pin.IsLock);
    }

    [Fact]
    public void ADoubleClickOnANumberOfTheSafeIsOne()
    {
        using var e = Start().In(MailQuay);
        Solution.Of(SafeDial).Prepare();
        LittleGameManager.Instance.OpenGame(SafeDial);
        e.ReadLines().RunSeconds(0.5);
        var dial = new Hand(e, hasMouse: true).Board.Need<RotatePasswordLockGame>();
        e.ClickQuickly(dial.LockPlate.Mark(4).Object).RunSeconds(4);
        // The dial has turned to 4, and no cell shows a number, so the second click entered
        // nothing.
        Assert.Equal((4, false), (dial.LockPlate.CurLevel, dial.NumberPrintList.Exists(cell => dial.NumberSpriteList.Contains(cell.Sprite!))));
    }

    [Fact]
    public void ADoubleClickOnTheLiftsPanelOpensItAndPressesNoKey()
    {
        using var e = Start(Controls.Mouse).In(PowerHouse);
        e.StandAt(15.95f);
        e.RunSeconds(2);
        // The panel is found through the tip that hangs on it, whose box gives the point to click
        // in the level.
        var panel = OperationTip.ThingsInView.Single(static one => one.Tip.Object.Parent == Need("LiftKeyPanel"));
        e.ClickQuickly(Camera.Main!.ToScreen(panel.Box.Center)).RunSeconds(1.5);
        // A line on the screen would mean that the second click had reached a key of the panel
        // just opened.
        Assert.Equal((12001200, false), (LittleGameViewEx.Instance!.Playing?.ID, IsShown("Lines/Box")));
    }

    /// <summary>The panel has no line to begin with: the first one is that of its first key.</summary>
    [Fact]
    public void AKeyOfTheLiftThatOnlySpeaksDoesSoEachTime()
    {
        const int LiftPanel = 12001200;
        using var e = Open(LiftPanel, out var hand);
        var panel = hand.Board.Need<ElevatorKeyPanel>();
        (panel.Keys[0].IsActive, panel.Keys[0].OnClickEventId) = (false, 0);
        DataConfigContainer.Tables.GetLittleGameByID(LiftPanel)!.DialogTextList[0] = 12001210;
        // The line is read to its end between the presses, so the second one has to bring it up
        // anew.
        for (var press = 0; press < 2; press++)
        {
            hand.Click("Root/Keys/Floor2");
            e.RunSeconds(0.5);
            Assert.True(LittleGameDialogManager.Instance!.GameDialogView.Object.Active);
            e.ReadLines().RunSeconds(1);
        }
    }

    // The second push comes as the dial settles, when nobody has asked for directions since the first.
    [Fact]
    public void TwoQuickPushesTurnTheDialTwice()
    {
        using var e = Start().In(MailQuay);
        Solution.Of(SafeDial).Prepare();
        LittleGameManager.Instance.OpenGame(SafeDial);
        e.ReadLines().RunSeconds(0.5);
        e.Press("right").Run(8);
        e.Press("right").RunSeconds(1);
        // Two marks on from 0: neither push was lost and neither counted twice.
        Assert.Equal(2, new Hand(e, hasMouse: false).Board.Need<RotatePasswordLockGame>().LockPlate.CurLevel);
    }

    [Fact]
    public void ABoxThatIsPulledByItsArrowGoesWhereItIsPulled()
    {
        const int Cabinet = 12002200;
        const string Box = "Boxes/Box9", Left = Box + "/Arrows/Left", Right = Box + "/Arrows/Right";
        using var e = Open(Cabinet, out var hand);
        // The box must be chosen first, as its arrows are what the next clicks go to.
        hand.Click(Box);
        hand.Click(Left);
        Assert.Equal(2, Column());
        // The pull starts on the right arrow but goes left, and the direction of the pull decides:
        // the box goes from column 2 to 1.
        hand.Drag(Right, Left);
        Assert.Equal(1, Column());
        hand.Click(Right);
        Assert.Equal(2, Column());

        int Column()
        {
            // Gives the box time to finish its slide before its column is read.
            e.RunSeconds(1);
            return hand.Find(Box).Need<MovealeBlock>().CurCellColumnIndex;
        }
    }

    /// <summary>
    /// Does not call Prepare, so tests of a lock that starts sealed, such as SafeDial, open it
    /// themselves. The first lines are read away here, since they would take the input meant for
    /// the lock.
    /// </summary>
    private static HeadlessSession Open(int puzzle, out Hand hand)
    {
        var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(puzzle);
        e.ReadLines();
        hand = new(e, hasMouse: true);
        return e;
    }
}
