/*
 * Plays the power house with its batteries, wiring box, lift, console and valves, and checks the
 * events, lamps and items that follow. Most tests put her somewhere with At, use what is there
 * with Do, and wait with Settle before they read StateOf or Triggers. SaveAndReload is a check as
 * much as a step: it compares Network before and after, so it fails wherever a reload changes the
 * machines. Several tests skip the way there by giving items or setting events directly. Each test
 * has its own session, which Dispose closes.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Machinery;

/// <summary>The power house as a player brings it back to life, by keys alone.</summary>
public sealed class PowerHouseTests : IDisposable
{
    private const int LiftHasPower = 11075011, LightInTheTurbineHall = 11070020, TurbineStarts = 11070023;
    private const int WiringKey = 30250502, Flat = 11075001, Charged = 11075002, Valve = 11075003;

    private readonly HeadlessSession e = Start().In(PowerHouse);

    /// <summary>All that one can see of the network.</summary>
    private static string Network => string.Join('\n', LevelManager.Instance.GetNowLevel()!.AllBelow<BaseElectricalEquipment>().Select(piece => piece switch
    {
        ElectricWire wire => $"{wire.Object.Name} {wire.IsLightUp}",
        BasePowerUtilizationEquipment consumer => $"{consumer.Object.Name} {consumer.TotalPowerVolume}",
        WiringBox box => $"{box.Object.Name} {box.CurLevel}",
        BatteryPack pack => $"{pack.Object.Name} {pack.CurLoadedBatteryID}",
        MobileShaftCharger charger => $"{charger.Object.Name} {charger.CurBatteryId}",
        VolumeSource source => $"{source.Object.Name} {source.IsPowerPassed}",
        WireSwitchingBrake brake => $"{brake.Object.Name} {brake.CurGuideWire!.Object.Name} {brake.IsLightOn}",
        _ => "",
    }));

    /// <summary>Two of them mean that it has enough.</summary>
    private static int LampsOfTheTruck =>
        Find<ElectricPowerEntrance>("PowerEntrance").Object.AllBelow<SpriteRenderer>().Count(static lamp => lamp.Sprite!.Name == "indicator_amber_on");

    public void Dispose() => e.Dispose();

    /// <summary>The lift may lose its power and get it back, and a game of an earlier version may know that it goes.</summary>
    [Fact]
    public void BrunaSpeaksOfTheLiftOnce()
    {
        const int SheKnowsWhatToDo = 11073002, TheLiftCanGo = 11073031, AboutTheLift = 11073070;
        Array.ForEach([LiftHasPower, SheKnowsWhatToDo, TheLiftCanGo], static id => EventModel.Instance.SetEventState(id, EventState.Activity));
        e.RunSeconds(1);
        e.Settle();
        // The event is active already. Setting it again still counts as a trigger, hence the 2
        // below, but must not bring the talk about the lift a second time.
        EventModel.Instance.SetEventState(TheLiftCanGo, EventState.Activity);
        e.RunSeconds(1);
        e.Settle();
        Assert.Equal((2, 1), (Triggers(TheLiftCanGo), Triggers(AboutTheLift)));
    }

    [Fact]
    public void SheBringsItBackToLifeAndASaveAtAnyPointKeepsIt()
    {
        foreach (var item in (ReadOnlySpan<int>)[WiringKey, Flat, Valve])
            ItemManager.Instance.GainItem(item, 1);
        At(14.8f).Do("Ride").Settle();
        Assert.Equal(0, Ida.GetPosition().Y, 0.02);

        At(30.7f).Do("Change battery");
        e.UseItem(Flat).Settle().RunSeconds(3.5);
        // Saved while the battery is still in the charger, so the reload has to keep the one that
        // lies there. Taking it out afterwards gives the charged one for the flat one.
        SaveAndReload();
        At(30.7f).Do("Change battery").Settle();
        Assert.Equal((0, 1), (ItemManager.Instance.GetItemCount(Flat), ItemManager.Instance.GetItemCount(Charged)));

        At(10.95f, 2.1f).Do("Change battery");
        e.UseItem(Charged).Settle();
        SaveAndReload();
        // The battery alone lights one lamp of the two, and the lift stays dead until the box has
        // been turned.
        Assert.Equal((EventState.InActivity, 1), (StateOf(LiftHasPower), LampsOfTheTruck));
        At(10.95f, 2.1f).Do("Examine").Settle();
        TurnTheBox();
        Assert.Equal(EventState.Activity, StateOf(LiftHasPower));
        SaveAndReload();
        At(14.8f).Do("Ride").Settle();
        Assert.Equal(2.1, Ida.GetPosition().Y, 0.02);

        // One turn further the power leaves the lift and goes to the truck, which now has enough.
        TurnTheBox();
        SaveAndReload();
        Assert.Equal(2, LampsOfTheTruck);
        At(6.25f, 2.1f).Do("Open").ReadLines().Solve(Solution.Of(12000800));
        SaveAndReload();
        At(28.7f).Do("Use").Settle();
        // Without the valve the console opens no game. Putting the valve in makes the same use
        // work further down.
        Assert.Null(LittleGameViewEx.Instance!.Playing);
        At(24.95f).Do("Examine");
        e.UseItem(Valve).Settle();
        SaveAndReload();

        At(28.7f).Do("Use").RunSeconds(1.5);
        e.Click(Need("Panel/TurbineHall"));
        e.RunSeconds(0.6);
        e.Press("escape").RunSeconds(0.6);
        e.Settle();
        Assert.Equal(EventState.Activity, StateOf(LightInTheTurbineHall));
        SaveAndReload();
    }

    [Fact]
    public void TheConsoleTakesFromTheFirstRowRefillsTheLastAndKeepsWhatIsOn()
    {
        e.Push(TurbineStarts);
        Open();
        // Both rows hold 8 when nothing is on. The three consumers take 13 together: all 8 of the
        // first row and 5 of the second, which leaves "0 3".
        Click("Lift", "Lift", "TurbineHall", "SwitchHall");
        Assert.Equal("0 3", Left());
        // Long enough for the next click on the same button to count as a new one.
        e.RunSeconds(0.6);
        Click("TurbineHall");
        // Switching the hall off gives back its 5, and they go to the last row: "0 8".
        Assert.Equal(("0 8", EventState.InActivity), (Left(), StateOf(LightInTheTurbineHall)));
        e.Click(Need("Strip/Ways/Leave"));
        e.Settle();
        Open();
        Assert.Equal("0 8", Left());
        Click("SupplySwitch");
        e.RunSeconds(0.3);
        Assert.Equal(("8 8", EventState.InActivity), (Left(), StateOf(LiftHasPower)));

        static string Left() => string.Join(' ', new[] { "Truck", "Turbine" }.Select(row => Need($"Panel/{row}").Need<ConsolePowerSource>().PowerRemainder));

        void Open()
        {
            LittleGameManager.Instance.OpenGame(12005600);
            e.RunSeconds(1.5);
        }

        // The second of two quick clicks does not count.
        void Click(params string[] buttons)
        {
            foreach (var button in buttons)
            {
                e.Click(Need($"Panel/{button}"));
                e.Run(5);
            }
        }
    }

    [Fact]
    public void WhatIsToDoIsTickedWhenItIsDoneAndTheWrongHallIsAnswered()
    {
        const int HasTheKey = 11073002, BatteryIsCharged = 11073011, StillDark = 11073037;
        e.Tell(HasTheKey, EventState.Activity);
        ItemManager.Instance.GainItem(Flat, 1);
        At(30.7f).Do("Change battery");
        e.UseItem(Flat).Settle().RunSeconds(3.5);
        // The battery is charged by now, but the task is ticked only when she takes it out.
        Assert.Equal(EventState.InActivity, StateOf(BatteryIsCharged));
        At(30.7f).Do("Change battery").Settle();
        Assert.Equal(EventState.Activity, StateOf(BatteryIsCharged));

        e.Push(TurbineStarts);
        // The number is the total since the start, so the first hall brings the answer and the
        // second must add none.
        foreach (var (hall, answers) in new[] { ("TurbineHall", 1), ("SwitchHall", 1) })
        {
            LittleGameManager.Instance.OpenGame(12005600);
            e.RunSeconds(1.5);
            e.Click(Need($"Panel/{hall}"));
            e.RunSeconds(0.6);
            e.Click(Need("Strip/Ways/Leave"));
            e.Settle();
            Assert.Equal(answers, Triggers(StillDark));
        }
    }

    [Fact]
    public void ALiftThatTheBoxOnlyPassesIsNoLiftThatWorks()
    {
        const int HasTheKey = 11073002, LiftWorks = 11073003;
        e.Tell(HasTheKey, EventState.Activity);
        foreach (var item in (ReadOnlySpan<int>)[WiringKey, Charged])
            ItemManager.Instance.GainItem(item, 1);
        At(10.95f, 2.1f).Do("Change battery");
        e.UseItem(Charged).Settle();

        // Past the lift, and all around to it again.
        foreach (var (turns, works) in new[] { (2, EventState.InActivity), (3, EventState.Activity) })
        {
            At(12.8f, 2.1f).Do("Turn").RunSeconds(0.5);
            var hasPassed = false;
            for (var turn = 0; turn < turns; turn++)
            {
                e.Press("e").RunSeconds(1);
                // Remembers whether the lift had power at some turn; without that the checks for
                // LiftWorks would prove nothing.
                hasPassed |= StateOf(LiftHasPower) == EventState.Activity;
                Assert.Equal(EventState.InActivity, StateOf(LiftWorks));
            }
            Assert.True(hasPassed);
            e.Press("escape").Settle();
            // Decided only when she leaves the box: until then LiftWorks stays inactive, even
            // while the lift has power.
            Assert.Equal(works, StateOf(LiftWorks));
        }
    }

    [Fact]
    public void AWiringBoxTurnsAsOftenAsItIsAskedTo()
    {
        var panel = LevelManager.Instance.GetNowLevel()!.AllBelow<WiringBoxOperUI>(inactiveToo: true)[0];
        panel.Open();
        e.RunSeconds(0.5);
        var before = panel.RelatedBox!.CurLevel;
        // The presses come without a pause of the test's own between them, and each of the three
        // must still count, although "escape" follows at once.
        e.Press("e", "e", "e", "escape").RunSeconds(2);
        // The level starts again from the bottom after the highest. Adding BOX_MAX_LEVEL before
        // taking the remainder keeps the difference from being negative.
        Assert.Equal((3, false), ((panel.RelatedBox.CurLevel - before + WiringBoxOperUI.BOX_MAX_LEVEL) % WiringBoxOperUI.BOX_MAX_LEVEL, panel.Object.Active));
    }

    [Fact]
    public void TheFloodValveCanBeTurnedOnlyOnce()
    {
        const int FloodValve = 11075084;
        e.Push(TurbineStarts);
        Find<WiringBox>("CrossingBox").CurLevel++;
        At(30.45f, 2.1f).Do("Turn").Settle();
        // A second try at the same place, which must leave the count at 1.
        e.Press("e").Settle();
        Assert.Equal(1, Triggers(FloodValve));
    }

    [Fact]
    public void WhereTheGreatLeverLeadsIsSaidAsItIsPulledAndNotAsItsLevelBegins()
    {
        const int LeadsToA = 11075068, LeadsToB = 11075069;
        At(26.2f, 4.2f).Do("Pull").Settle();
        // The level begins anew here with the lever already pulled. The counts below show that
        // this announced nothing again.
        SaveAndReload();
        Assert.Equal((1, 0), (Triggers(LeadsToA), Triggers(LeadsToB)));
        At(26.2f, 4.2f).Do("Pull").Settle();
        Assert.Equal((1, 1), (Triggers(LeadsToA), Triggers(LeadsToB)));
    }

    /// <summary>
    /// Single throws when no piece or more than one has the name, so a renamed piece fails here and
    /// not in a later check.
    /// </summary>
    private static T Find<T>(string name)
        where T : Component => LevelManager.Instance.GetNowLevel()!.AllBelow<T>().Single(piece => piece.Object.Name == name);

    private HeadlessSession At(float x, float y = 0) => e.At(x, y);

    /// <summary>
    /// Opens the box, turns it by one step and leaves it. The leaving matters, since some events
    /// are decided only then.
    /// </summary>
    private void TurnTheBox()
    {
        At(12.8f, 2.1f).Do("Turn").RunSeconds(0.5);
        e.Press("e").RunSeconds(1);
        e.Press("escape").Settle();
    }

    private void SaveAndReload()
    {
        // Read before the save, as a string, because the reload replaces what the property looks
        // at.
        var before = Network;
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
        e.Settle();
        Assert.Equal(before, Network);
    }
}
