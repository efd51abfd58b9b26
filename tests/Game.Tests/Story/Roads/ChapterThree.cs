/*
 * Plans the longest day, through the tram street, the power house, the furnace row, the pipes and
 * the horn house, and holds the steps for its machines. In the power house the errands build on
 * each other: a charged battery goes into a pack, and a wiring box then sends its power to the
 * lift, the truck or the console. On the furnace row she rings for breaks and jumps across the
 * halted line. Errands that open an ordinary puzzle use Puzzle from Road; those that reach one by
 * steps of their own call SolveOpen. Lines heard on the way are gathered in Said.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>The day of the brake, the fire and the horn.</summary>
internal sealed class ChapterThree() : Road(3101)
{
    private const int TheEnd = 11103063;
    private const int FlatBattery = 11075001, ChargedBattery = 11075002, Valve = 11075003, LastPage = 11093001;
    private const float UpTheLadder = 3.2f;

    // What the box of the hall joins its wires to.
    private const int ToTheLift = 3, ToTheTruck = 4;

    /// <summary>
    /// The end event closes the road even while the archive still names this chapter.
    /// </summary>
    public override bool IsOver => base.IsOver || Triggers(TheEnd) > 0;

    /// <summary>
    /// Some tests accept later progress as well. The charger counts as done when she carries the
    /// charged battery, when it sits in the pack, or when the lift has been fed, and the power
    /// errand is not asked for again once the console is solved. The tin has neither a verb nor
    /// steps, so going to its place is all she does for it.
    /// </summary>
    protected override IEnumerable<Errand> Plan() =>
    [
        new("watchmaker", TramStreet, 7.9f, 0, "Talk", static () => Holds(11043002)),
        new("quarter past", TramStreet, 6.6f, 0, "Examine", static () => Holds(12004523), e => SetTheClock(e, hoursBack: 2)),
        new("eight", TramStreet, 6.6f, 0, "Examine", static () => Holds(11043003), e => SetTheClock(e, hoursBack: 0)),

        new("Bruna", PowerHouse, 6.2f, 0, "Talk", static () => Holds(11073002)),
        new("charger", PowerHouse, 30.7f, 0, "Change battery", static () => Has(ChargedBattery) || IsInThePack || Holds(11073003), Charge),
        new("lift", PowerHouse, 2, 0, "Climb up", static () => Holds(11073003), FeedTheLift),
        new("truck", PowerHouse, 2, 0, "Climb up", static () => Holds(11075020), FeedTheTruck),
        new("valve", PowerHouse, 24.95f, 0, "Examine", static () => Holds(11075031), e => e.UseItem(Valve).Settle(Said)),
        new("power", PowerHouse, 2, 0, "Climb up", static () => Holds(11073004) || ConsoleHasPower(), FeedTheConsole),
        new("console", PowerHouse, 28.7f, 0, "Use", static () => Holds(11073004), LightTheSwitches),
        new("brake", PowerHouse, 24.6f, 4.2f, "Examine", static () => Holds(11073005), static e => e.SearchPicture()),
        new("print", PowerHouse, 27.65f, 4.2f, "Examine", static () => Holds(11073006), Puzzle(12003600)),

        new("panel", FurnaceRow, 3.35f, UpTheLadder, "Examine", static () => Holds(12002422), SetToWork),
        new("sorter", FurnaceRow, 4.1f, UpTheLadder, "Ring for a break", static () => Holds(11083007), RideTheLine) { NearHer = NearestCord },
        new("Ballast", FurnaceRow, 34.5f, 0, "Talk", static () => Holds(11090014), LookAtHisPaw),

        new("flap", ThePipes, 4.6f, 0, "Examine", static () => Holds(11093011), Puzzle(12001700)),
        new("wind", ThePipes, 5.6f, 0, "Climb up", static () => Holds(11093012), StillTheWind),
        new("post", ThePipes, 9.25f, 0, "Operate", static () => Holds(11095031), SendThePost),
        new("page", ThePipes, 21.6f, 0, "Take", static () => Has(LastPage)),
        new("tin", FurnaceRow, 35, 0, "", static () => Holds(11093003)),

        new("Pim", HornHouse, 4.4f, 0, "Talk", static () => Holds(11103003)),
        new("sand", HornHouse, 23.7f, 0, "Examine", static () => Holds(11103004), static e => e.SearchPicture()),
        new("crabs", HornHouse, 14.9f, 2.1f, "Talk", static () => Holds(11103005)),
        new("set", HornHouse, 10.9f, 2.1f, "Examine", static () => Holds(11103006), Leave),
        new("pockets", HornHouse, 14.9f, 2.1f, "Talk", static () => Holds(200161)),
        new("waves", HornHouse, 10.9f, 2.1f, "Examine", static () => Holds(241217), Puzzle(12000900)),
        new("horn", HornHouse, 12.6f, 2.1f, "Examine", static () => Holds(11103007), SoundTheHorn),
        new("case", HornHouse, 13.98f, 2.1f, "", static () => Holds(11103008), static e => e.SolveGearBoard()),
        new("home", HornHouse, 14.9f, 2.1f, "Talk", static () => Holds(11103009)),
        new("tram", HornHouse, 6.3f, 0, "", () => IsOver, SayGoodbye),
    ];

    /// <summary>
    /// For puzzles that the steps before it have brought up. Waiting lines are read first, so that
    /// the solution's input does not go to them.
    /// </summary>
    private void SolveOpen(HeadlessSession e, int puzzle) => e.ReadLines().Solve(Solution.Of(puzzle), transcript: Said);

    // The hands begin at half past ten.
    private static void SetTheClock(HeadlessSession e, int hoursBack)
    {
        e.RunSeconds(0.5);
        e.ReadLines();
        // Two hours back and three turns of the other hand lead from half past ten to quarter past
        // eight. The next errand passes 0, leaves the hour alone and turns three more times, to
        // eight.
        Turn("left", hoursBack);
        e.Press("e").RunSeconds(0.3);
        Turn("left", 3);
        e.RunSeconds(4);
        // The number of lines is not fixed here, so e is pressed every 6 frames for as long as the
        // dialogue is up.
        while (LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true })
            e.Press("e").Run(6);

        void Turn(string key, int times)
        {
            for (var i = 0; i < times; i++)
                e.Press(key).RunSeconds(0.8);
        }
    }

    // She may have found its place by herself.
    private static bool IsInThePack => ElectricSystemArchiveModule.Instance.GetCurLevelArchiveData(PowerHouse).BatteryPackList.Exists(static pack => pack.BatteryID == ChargedBattery);

    private static void Charge(HeadlessSession e)
    {
        e.RunSeconds(0.6);
        // The errand's press either offers the choice of an item, which means the charger was
        // empty, or takes out what was in it.
        if (!Shown<UseItemView>().Any())
        {
            // It was in there already, and has been taken out.
            e.Settle();
            if (Has(ChargedBattery))
                return;
            // What came out was not the charged battery, so the charger is opened again, now
            // empty, to put the flat one in.
            e.Do("Change battery");
        }
        // The 3.5 seconds are for charging. She then takes the battery out again, because the
        // errand's test wants it in her hands or in the pack.
        e.UseItem(FlatBattery).Settle().RunSeconds(3.5);
        e.WalkTo(30.4f).Settle().Do("Change battery").Settle();
    }

    private void FeedTheLift(HeadlessSession e)
    {
        e.Settle().WalkTo(8.25f).Do("Jump").Settle().WalkTo(10.95f);
        // With the battery already in the pack, the same prompt would be a step back, so she goes
        // straight to the box.
        if (!IsInThePack)
            e.Do("Change battery").UseItem(ChargedBattery).Settle();
        TurnTheBox(e, ToTheLift);
        BackToTheStairs(e);
    }

    /// <summary>
    /// Puts no battery in, and so counts on the one that the lift errand has left in the pack.
    /// After the box she jumps back, opens the truck at 6.25 and solves what that shows.
    /// </summary>
    private void FeedTheTruck(HeadlessSession e)
    {
        e.Settle().WalkTo(8.25f).Do("Jump").Settle();
        TurnTheBox(e, ToTheTruck);
        e.WalkTo(10.3f).Do("Jump").Settle().WalkTo(6.25f).Do("Open");
        SolveOpen(e, 12000800);
        e.Settle(Said).WalkTo(5.1f).Do("Climb down").Settle();
    }

    /// <summary>
    /// The level is read from the scene at each call of the test, so every turn is judged by where
    /// the box stands then.
    /// </summary>
    private void TurnTheBox(HeadlessSession e, int level) => TurnTheBox(e, () => Need("PowerOfTheHall/WiringBox").Need<WiringBox>().CurLevel == level);

    // She may have turned it already.
    private void TurnTheBox(HeadlessSession e, Func<bool> isRight)
    {
        e.WalkTo(12.8f).Do("Turn").RunSeconds(0.5);
        // The test comes before each press, so a box that is already right is not touched. After
        // four turns she leaves in any case, and the errand's own test shows whether it worked.
        for (var turns = 0; turns < 4 && !isRight(); turns++)
            e.Press("e").RunSeconds(1);
        e.Press("escape").Settle(Said);
    }

    /// <summary>
    /// Where the current scene has no such console, the result is false and not an exception, so
    /// the plan can ask from any level.
    /// </summary>
    private static bool ConsoleHasPower() => Scene.FindAny("PowerOfTheHall/Console")?.Need<CargoChoosePanel>() is { _IsEpEnough: true };

    /// <summary>What fed it may have been taken away again since.</summary>
    private void FeedTheConsole(HeadlessSession e)
    {
        e.Settle().WalkTo(8.25f).Do("Jump").Settle();
        // An id of 0 stands for an empty pack. Any battery that is in there stays.
        if (Need("PowerOfTheHall/BatteryPack").Need<BatteryPack>().CurLoadedBatteryID == 0)
        {
            e.WalkTo(10.95f).Do("Change battery");
            e.UseItem(ChargedBattery).Settle();
        }
        // Asks for the effect and not for a level of the box: she turns until the console has
        // enough power.
        TurnTheBox(e, ConsoleHasPower);
        BackToTheStairs(e);
    }

    /// <summary>
    /// The way up in reverse. It brings her down to the floor, from where the next errand sets out.
    /// </summary>
    private static void BackToTheStairs(HeadlessSession e) => e.WalkTo(10.3f).Do("Jump").Settle().WalkTo(5.1f).Do("Climb down").Settle();

    private static void LightTheSwitches(HeadlessSession e)
    {
        PowerConsoleSolution.Feed(new(e, Player.Of(e).HasMouse), "SwitchHall");
        e.Press("escape").RunSeconds(0.6);
    }

    private static void SetToWork(HeadlessSession e)
    {
        e.RunSeconds(0.5);
        e.ReadLines().Work("Buttons/Work", "e").RunSeconds(2);
        Leave(e);
    }

    /// <summary>
    /// Below a height of 3 she has not climbed the ladder yet, so the first cord is meant. Above it
    /// the nearest counts: from 12 that is 11.05, at a distance of 0.95, and from 13 it is 14.75,
    /// at 1.75.
    /// </summary>
    private static float NearestCord() => Ida.GetPosition().Y < 3 ? 4.1f : new[] { 4.1f, 11.05f, 14.75f, 18 }.MinBy(static x => Math.Abs(x - Ida.GetPosition().X));

    // The first press has rung already, at a bad moment. Where every moment is good, its break has to end first.
    private static void RideTheLine(HeadlessSession e)
    {
        if (Holds(11085120))
            e.RunSeconds(9);
        // Each pass starts at a cord, waits for a good moment, rings and jumps on: from 4.1 to
        // 11.05, then to 14.75, then to 17.7, which ends the loop.
        while (Ida.GetPosition().X < 17)
        {
            e.Settle();

            // A click has rung it as soon as it was in reach, and there the panel beside it is nearer.
            if (Player.Of(e).Sends)
                e.WalkTo(NearestCord());
            var x = Ida.GetPosition().X;
            AwaitTheCrates(e);
            // Read before the ring, which may change it. At the third cord with a sound sorter
            // there are no landings; she rings, waits, and jumps in a later pass once the sorter
            // is broken.
            var isSorterBroken = Holds(11085120);
            e.Do("Ring for a break");
            Jump(e, x switch { < 5 => [6.1f, 8.95f, 11.05f], < 12 => [12.9f, 14.75f], _ => isSorterBroken ? [17.7f] : [] });
            e.RunSeconds(5);
            e.Settle();
        }
        e.WalkTo(20.7f).Do("Take");
    }

    /// <summary>At a cord, until a break would leave them where she can jump onto them.</summary>
    public static void AwaitTheCrates(HeadlessSession e)
    {
        // The crates must hang where the coming jumps land: at 6.1 and 8.95 from the first cord,
        // at 12.9 from the second. Beyond that it takes a broken sorter or a tank in the fire. The
        // prompt must be there too, or there would be nothing to press.
        bool IsTheMoment() => Prompt == "Ring for a break" && Ida.GetPosition().X switch
        {
            < 5 => CarriesACrate(6.1f) && CarriesACrate(8.95f),
            < 12 => CarriesACrate(12.9f),
            _ => Holds(11085120) || HangsInTheFire(),
        };
        while (!IsTheMoment())
        {
            // A hint also ends the wait, since it has to be read before she can go on. The 9000
            // frames count for one wait and begin anew after each hint.
            e.RunUntil(() => IsTheMoment() || IsShown("Hint(Clone)"), maxFrames: 9000);
            ReadWhatSheSays(e);
        }
    }

    private static void Jump(HeadlessSession e, float[] landings)
    {
        // One click leads her over all of them.
        if (Player.Of(e).Sends && landings is [.., var last])
        {
            e.RunSeconds(0.5);
            e.WalkTo(last);
            return;
        }
        foreach (var landing in landings)
        {
            while (Prompt != "Jump")
            {
                e.Hold("right", () => Prompt == "Jump" || IsShown("Hint(Clone)"));
                ReadWhatSheSays(e);
            }
            e.Do("Jump").RunSeconds(1.6);
            // Stops the run at the jump that went wrong and not somewhere later. For a landing at
            // 6.1 she must stand between 5.35 and 6.85.
            Assert.InRange(Ida.GetPosition().X, landing - 0.75f, landing + 0.75f);
        }
    }

    // The sorter may break at any time, and she has something to say about it.
    private static void ReadWhatSheSays(HeadlessSession e)
    {
        if (IsShown("Hint(Clone)"))
            e.Press("e");
    }

    /// <summary>
    /// A gripper counts only with its lid showing and within 0.01 of the place, so one that is just
    /// passing by at 6.12 does not do for 6.1.
    /// </summary>
    private static bool CarriesACrate(float x) => Need("FurnaceLine").Need<IncineratorSystem>().Grippers.Any(gripper =>
        Math.Abs(gripper.Object.Position.X - x) < 0.01f && gripper.Object.Need("Lid").Active);

    private static bool HangsInTheFire() => Need("FurnaceLine/Pool").AllBelow<OilTank>().Exists(static tank => Math.Abs(tank.Object.Position.X - 16.2f) < 0.1f);

    private void LookAtHisPaw(HeadlessSession e)
    {
        // This talk runs straight into the examination, so the end of the talk cannot be waited
        // for; the game's view becoming active is the sign.
        Listen(e, until: () => CatExamineGame.Instance!.GameView.Active);
        CatExaminationTests.TryEverything(e);
        e.Settle(Said).GoAndDo(34.5f, 0, "Talk");
    }

    private void StillTheWind(HeadlessSession e)
    {
        // The errand's press has begun the climb. She crosses by a jump to reach the puzzle, and
        // goes back the same way to the ladder at 5.3.
        e.Settle().Do("Jump").Settle().WalkTo(7).Do("Examine");
        SolveOpen(e, 12006800);
        e.Settle().WalkTo(6.8f).Do("Jump").Settle().WalkTo(5.3f).Do("Climb down").Settle();
    }

    private static void SendThePost(HeadlessSession e)
    {
        e.RunSeconds(0.8);
        FreightPipesTests.SendThePost(e).RunSeconds(4);
    }

    private void SoundTheHorn(HeadlessSession e)
    {
        // Needs both a game that is playing and a level that is shown before the solution may
        // begin, and gives them 900 frames.
        e.RunUntil(() => LittleGameViewEx.Instance is { Playing: not null } && Global.Init!.IsLevelShown, maxFrames: 900);
        e.RunSeconds(0.5);
        SolveOpen(e, 12005900);
    }

    // He speaks to her as they come to the stop.
    private void SayGoodbye(HeadlessSession e)
    {
        // She walks left with no prompt to press, until the talk begins by itself. It ends with
        // the chapter, so Listen follows it up to IsOver.
        e.Hold("left", () => Talk is not null);
        Listen(e, until: () => IsOver);
    }

    /// <summary>For a talk that does not end in freedom.</summary>
    private void Listen(HeadlessSession e, Func<bool> until)
    {
        for (var line = default(DialogDefine); !until(); e.Press("e").Run(10))
        {
            // A line can stay up for several presses, so it is noted only when it differs from the
            // last one noted. A, A, B adds A and B once each.
            if (Talk?.CurrentDialog is { } next && next != line)
                Said.Add(LocalizationManager.Instance.GetCurLocal((line = next).Text));
        }
    }

    /// <summary>
    /// For things that only need to be opened and seen. Its lines are read before she leaves, after
    /// three seconds in which they can appear.
    /// </summary>
    private static void Leave(HeadlessSession e)
    {
        e.RunSeconds(3);
        e.ReadLines().LeaveForGood().RunSeconds(1);
    }
}
