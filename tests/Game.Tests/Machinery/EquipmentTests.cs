/*
 * Tests the power network of the game on small scenes built from markup: sources, wires,
 * consumers, switches, batteries and chargers. A test makes its machines with Make, pushes power,
 * a battery or an event state into them, lets the session run, and compares volumes, lit wires,
 * event states and trigger counts. Events are shared through the global managers, so the
 * constructor clears the archive and registers events 101 to 109 before a test uses them. Several
 * tests destroy their scene and build it again from the same markup, to see what was kept in the
 * save.
 */
using static Duskwharf.GameDef.EventState;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

/// <summary>
/// xUnit makes a new instance for each test case, so the constructor and Dispose enclose every
/// single row of a theory.
/// </summary>
public sealed class EquipmentTests : IDisposable
{
    /// <summary>
    /// Item ids; the valve is the one that no battery pack here lists among its batteries.
    /// </summary>
    private const int Charged = 11075002, Flat = 11075001, Valve = 11075003;

    /// <summary>
    /// Field initializers run before the constructor body, so the session already stands when the
    /// managers are reset.
    /// </summary>
    private readonly HeadlessSession e = Bare();

    public EquipmentTests()
    {
        PlayerSys.Instance.DeleteArchive();
        EventManager.Instance.Init();
        AddRows([.. Enumerable.Range(101, 9).Select(id => new EventExDefine { ID = id })]);
    }

    public void Dispose() => e.Dispose();

    /// <summary>
    /// In the second row an even half would be 1.5, but the first has room for 1 only, so the
    /// second gets 2. In the fourth a room of -1 gives 1 back, and 6 + 1 = 7 goes to the other.
    /// </summary>
    [Theory]
    [InlineData(40, "10 10 10 2", "10 10 10 2")]
    [InlineData(3, "1 9", "1 2")]
    [InlineData(12, "1 3 9", "1 3 8")]
    [InlineData(6, "-1 9", "-1 7")]
    [InlineData(3, "", "")]
    public void PowerIsSharedEvenlyAndWhatIsLeftGoesToThoseWithRoom(float volume, string rooms, string shares) =>
        Assert.Equal(Floats(shares), PowerSharing.SharesOf(volume, Floats(rooms)));

    [Fact]
    public void AConsumerReportsEachChangeOnceAndRefusesWhatItCannotDo()
    {
        var consumer = Make("""<BridgeSwitch requiredLaunchPowerVolume="4" maxPowerVolume="9" isEpEnoughEventID="101" launchEventID="102" cantLaunchEventID="103" extraBatteryStatuEventID="104" extraEpVolume="3"/>""").Need<BridgeSwitch>();
        // Operated before any power has come, so this one must be refused through event 103.
        consumer.OnEquipmentBeOperated();
        // The need is 4, so 2 changes nothing and the first 5 reports event 101; the second 5 and
        // the 6 must stay silent, as the power is still enough.
        foreach (var share in (float[])[2, 5, 5, 6])
            consumer.DistributivePowerVolume = share;
        e.Run(5);
        consumer.OnEquipmentBeOperated();
        e.Run(5);
        Assert.Equal((Activity, 1, 1, 1), (StateOf(101), Triggers(101), Triggers(102), Triggers(103)));
        // Falling to 1 is the second report of event 101. The extra 3 of event 104 then makes 1 +
        // 3 = 4, which is just enough and gives the third.
        consumer.DistributivePowerVolume = 1;
        e.Run(5);
        Tell(104, Activity);
        e.Run(5);
        Assert.Equal((4f, Activity, 3), (consumer.TotalPowerVolume, StateOf(101), Triggers(101)));
    }

    [Theory]
    [InlineData("""<ElectricGenerator><powerSupplyEventList><item eventID="107" powerSupplyVolume="4"/></powerSupplyEventList></ElectricGenerator>""")]
    [InlineData("""<ExcitationMotor><powerSupplyEvent eventID="107" powerSupplyVolume="4"/></ExcitationMotor>""")]
    [InlineData("""<BridgeSwitch extraBatteryStatuEventID="107" extraEpVolume="4"/>""")]
    public void AStateThatIsToldAgainChangesNoVolume(string machine)
    {
        var made = Make(machine);
        e.Step();
        // Activity and InActivity are each told twice running: adding blindly would give 8 and
        // then -4, where 4 and 0 are wanted. Complate has to leave the volume at 0.
        foreach (var state in (EventState[])[InActivity, Activity, Activity, InActivity, InActivity, Complate, Activity])
        {
            Tell(107, state);
            // The markup holds one of the three machines, and the volume is read from the one that
            // is there.
            Assert.Equal(state == Activity ? 4 : 0, made.Get<ElectricGenerator>()?.CurPowerVolume ?? made.Get<ExcitationMotor>()?.CurPowerVolume ?? made.Need<BridgeSwitch>().TotalPowerVolume);
        }
    }

    [Fact]
    public void AConsumerLeavesTheNetworkAndComesBackByItsEvent()
    {
        // The event is active before the scene is made, so A begins as a member of the network.
        Set(105, Activity);
        var root = Make("""
            <object name="G"><ElectricGenerator nextEquipments="../W"/></object>
            <object name="W"><ElectricWire nextEquipments="../A, ../B"/></object>
            <object name="A"><CommonUtilizationEquipment maxPowerVolume="9" isInvalidEventID="105"/></object>
            <object name="B"><CommonUtilizationEquipment maxPowerVolume="9"/></object>
            """);
        // The 8 is split evenly through the wire. Without A the whole 8 goes to B, within its
        // limit of 9, and no new push from the generator is needed for that.
        root.Need<ElectricGenerator>("G").OnPowerChanged(8);
        float[] Shares() => [root.Need<CommonUtilizationEquipment>("A").TotalPowerVolume, root.Need<CommonUtilizationEquipment>("B").TotalPowerVolume];
        Assert.Equal([4, 4], Shares());
        Tell(105, InActivity);
        Assert.Equal([0, 8], Shares());
        Tell(105, Activity);
        Assert.Equal([4, 4], Shares());
    }

    [Fact]
    public void TheStoryHearsWhichWiresAreJoined()
    {
        var root = Make("""
            <object name="G"><ElectricGenerator nextEquipments="../W"><circuitEventList>
              <item eventID="101"><circuitList><item ref="../W"/></circuitList></item><item eventID="102"><circuitList><item ref="../W"/><item ref="../V"/></circuitList></item>
            </circuitEventList></ElectricGenerator></object>
            <object name="W"><ElectricWire nextEquipments="../V"/></object>
            <object name="V"><ElectricWire/></object>
            """);
        // G feeds W and W feeds V, so the joined wires are W and V. Event 101 names W alone and
        // must stay silent: a circuit has to match in full, not merely be contained.
        root.Need<ElectricGenerator>("G").CheckCircuitEvent();
        e.Run(5);
        Assert.Equal((0, 1), (Triggers(101), Triggers(102)));
    }

    /// <summary>
    /// The volumes of a row are set one after the other on the same lamps, so "2.5 2" asks that the
    /// twinkling of C ends when the part of a unit is gone, and "2.5 3" that C then burns steadily.
    /// </summary>
    [Theory]
    [InlineData("2.5 2", "110", "")]
    [InlineData("2.5", "111", "C")]
    [InlineData("2.5 3", "111", "")]
    [InlineData("0.5 0", "000", "")]
    public void ALampTwinklesForAPartOfAUnitAndOnlyThen(string volumes, string lit, string twinkling)
    {
        var lamps = string.Concat("ABC".Select(name => $"""<object name="{name}" active="false"><SpriteRenderer/><Animator controller="places/power_network/unit_lamp"/></object>"""));
        var root = Make($"""<ElectricUtilizationIndicator volumeLightList="A, B, C"/><object name="S"><ElectricSourceIndicator lightList="../A, ../B, ../C"/></object>{lamps}""");
        string Lit() => string.Concat("ABC".Select(name => root.Need($"{name}").Active ? 1 : 0));
        foreach (var volume in Floats(volumes))
            root.Need<ElectricUtilizationIndicator>().CurVolume = volume;
        Assert.Equal((lit, twinkling), (Lit(), string.Concat("ABC".Where(name => root.Need<Animator>($"{name}").IsIn("Light_Twinkle")))));
        // The source indicator uses the same three lamps, and only which of them are lit is
        // compared for it.
        foreach (var volume in Floats(volumes))
            root.Need<ElectricSourceIndicator>("S").CurVolume = volume;
        Assert.Equal(lit, Lit());
    }

    [Fact]
    public void ABrakeMovesThePowerWhenItsHandleHasArrivedAndIsFoundThatWayAgain()
    {
        var brake = MakeBrake();
        Assert.Equal("A", Lit());
        // While the handle swings neither wire has power and the player has no control.
        brake.SendOperationType(OperationType.Research);
        Assert.Equal(("", true), (Lit(), InputControl.ForceLoseControl));
        e.RunSeconds(0.5);
        // Half a second into the swing a second pull must do nothing; if it counted, B would not
        // be the lit one 0.8 seconds later.
        brake.SendOperationType(OperationType.Research);
        Assert.Equal("", Lit());
        e.RunSeconds(0.8);
        Assert.Equal(("B", false), (Lit(), InputControl.ForceLoseControl));

        brake.SendOperationType(OperationType.Research);
        e.RunSeconds(0.2);
        // The event comes 0.2 seconds into a new swing away from B. The brake must still come to
        // rest with B lit and give the control back.
        Tell(106, Complate);
        Tell(106, Activity);
        e.RunSeconds(2);
        Assert.Equal(("B", false), (Lit(), InputControl.ForceLoseControl));

        // The markup names A as the current wire, so finding B after the rebuild shows that the
        // saved choice goes before it.
        brake.Object.Parent!.DestroyNow();
        brake = MakeBrake();
        e.Run(3);
        Assert.Equal(("B", "Handle_B_Loop", false), (Lit(), brake.BrakePointerAnimator!.State, InputControl.ForceLoseControl));

        // Reads through the variable brake, so after the rebuild it looks at the new wires.
        string Lit() => string.Concat("AB".Where(name => brake.Object.Parent!.Need<ElectricWire>($"{name}").IsLightUp));

        WireSwitchingBrake MakeBrake()
        {
            var root = Make("""
                <object name="Brake"><WireSwitchingBrake wireEntrance="../In" wireA="../A" wireB="../B" curGuideWire="../A" brakePointerAnimator="Turn" switchGuideWireEventID="106"/>
                 <object name="Turn"><Animator controller="places/power_network/brake"/><AudioSource/><SoundAnimator/><object/></object></object>
                <object name="In"><ElectricWire nextEquipments="../Brake"/></object><object name="A"><ElectricWire/></object><object name="B"><ElectricWire/></object>
                <object name="G"><ElectricGenerator nextEquipments="../In"/></object>
                """);
            root.Need<ElectricGenerator>("G").OnPowerChanged(4);
            return root.Need<WireSwitchingBrake>("Brake");
        }
    }

    /// <summary>
    /// Levels are parted by "|" and the ports A to D by a space, each port listing the wires joined
    /// to it. "BD AD  AB" joins A, B and D with one another and leaves C alone, hence the double
    /// space.
    /// </summary>
    [Theory]
    [InlineData(WiringBox.Type.F1_T_Joint, "BD AD  AB| CD BD BC|CD  AD AC|BC AC AB ")]
    [InlineData(WiringBox.Type.F1_L_Joint, " D  B|  D C|C  A |B A  ")]
    [InlineData(WiringBox.Type.F2, "C D A B|B A D C")]
    public void ABoxJoinsItsPortsByItsLevelAndRemembersIt(WiringBox.Type type, string expected)
    {
        var box = MakeBox();
        foreach (var level in expected.Split('|'))
        {
            Assert.Equal(level, string.Join(' ', "ABCD".Select(port => Names(box.GetConnectWire(Wire(port))))));
            // The wires themselves must agree with the box; they are sorted by name because their
            // order does not matter here.
            Assert.Equal(level, string.Join(' ', "ABCD".Select(port => Names([.. Wire(port).NextEquipments.Cast<ElectricWire>().OrderBy(wire => wire.Object.Name)]))));
            // Levels count from 1 and come round: with four levels, 3 % 4 + 1 = 4 and 4 % 4 + 1 =
            // 1. The expected value is taken before the increment, since the setter does the
            // wrapping.
            var next = box.CurLevel % box.MaxLevel + 1;
            box.CurLevel++;
            Assert.Equal(next, box.CurLevel);
        }
        box.CurLevel = 2;
        box.Object.Parent!.DestroyNow();
        Assert.Equal(2, (box = MakeBox()).CurLevel);

        // Without the required item the box keeps its level and triggers the event for that
        // instead.
        box.SendOperationType(OperationType.Research);
        e.Run(5);
        Assert.Equal((2, 1), (box.CurLevel, Triggers(WiringBox.NO_REQUIRED_ITEM_EVENT_ID)));
        ItemManager.Instance.GainItem(WiringBox.REQUIRED_ITEM_ID, 1);
        box.SendOperationType(OperationType.Research);
        // Only a change is asked for, because the level after 2 depends on the type: a box with
        // two levels goes back to 1.
        Assert.NotEqual(2, box.CurLevel);

        ElectricWire Wire(char port) => box.Object.Parent!.Need<ElectricWire>($"{port}");
        static string Names(List<ElectricWire> wires) => string.Concat(wires.Select(wire => wire.Object.Name));
        WiringBox MakeBox() => Make($"""
            <object name="Box"><WiringBox boxType="{type}" portAWire="../A" portBWire="../B" portCWire="../C" portDWire="../D"/></object>
            {string.Concat("ABCD".Select(name => $"""<object name="{name}"><ElectricWire/></object>"""))}
            """).Need<WiringBox>("Box");
    }

    [Fact]
    public void ABatteryFeedsItsPackUntilItIsTakenOutAndStaysInItOverAReload()
    {
        var pack = MakePack();
        pack.ShowItemUseWindow();
        // The valve is not among the pack's battery ids, so its use must leave the pack empty
        // although the pack is waiting for an item.
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseSuccess, Valve);
        Assert.Equal((0, false), (pack.CurLoadedBatteryID, IsLit()));
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseSuccess, Charged);
        Assert.True(IsLit());

        pack.Object.Parent!.DestroyNow();
        pack = MakePack();
        Assert.Equal((Charged, true), (pack.CurLoadedBatteryID, IsLit()));
        // The loaded battery feeds the wire only as long as this event allows it.
        Tell(11075000, InActivity);
        Assert.False(IsLit());
        // Set back to Activity before the battery is taken out, so that the dark wire below is not
        // still the work of the event.
        Tell(11075000, Activity);
        pack.SendOperationType(OperationType.Research);
        Assert.Equal((1, 0, false), (ItemManager.Instance.GetItemCount(Charged), pack.CurLoadedBatteryID, IsLit()));

        bool IsLit() => pack.Object.Parent!.Need<ElectricWire>("W").IsLightUp;

        BatteryPack MakePack()
        {
            var root = Make($"""<object name="P"><BatteryPack nextEquipments="../W" batteryItemIds="{Flat} {Charged}"/></object><object name="W"><ElectricWire/></object>""");
            e.Step();
            return root.Need<BatteryPack>("P");
        }
    }

    [Fact]
    public void ABatteryGoesToTheOneThatAskedLastEvenIfAnotherWasLeftWithoutOne()
    {
        var packs = Make($"""<object name="Left"><BatteryPack batteryItemIds="{Flat}"/></object><object name="Fed"><BatteryPack batteryItemIds="{Flat}"/></object>""");
        e.Step();
        var (left, fed) = (packs.Need<BatteryPack>("Left"), packs.Need<BatteryPack>("Fed"));
        left.ShowItemUseWindow();
        fed.ShowItemUseWindow();
        // Both packs accept this battery and both have asked, but the use of an item is announced
        // to all listeners; only the later asker may take it.
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseSuccess, Flat);
        Assert.Equal((0, Flat), (left.CurLoadedBatteryID, fed.CurLoadedBatteryID));
    }

    [Fact]
    public void AWaterTruckRunsOnWhatItGetsAndTellsItsVolume()
    {
        var root = Make("""
            <object name="T"><WaterTruckGenerator EPEntrance="../In" EPExport="../Out"/></object>
            <object name="In"><ElectricPowerEntrance/></object>
            <object name="Out"><ElectricPowerExport nextEquipments="../W" noPowerVolumeID="101" twelvePowerVolumeID="102"/></object>
            <object name="W"><ElectricWire/></object>
            """);
        var (truck, wire) = (root.Need<WaterTruckGenerator>("T"), root.Need<ElectricWire>("W"));
        // The run stands in the loop's increment, so each push of 8 is followed by five frames of
        // its own.
        for (var i = 0; i < 2; i++, e.Run(5))
            root.Need<ElectricPowerExport>("Out").OnPowerChanged(8);
        truck.DistributivePowerVolume = 1;
        e.Run(5);
        Assert.Equal((false, 3, 0), (wire.IsLightUp, Triggers(101), Triggers(102)));
        // A share of 1 leaves the wire dark and 2 lights it, so the truck starts somewhere above 1
        // and at 2 at the latest.
        truck.DistributivePowerVolume = 2;
        e.Run(5);
        Assert.Equal((true, 2f, 1), (wire.IsLightUp, root.Need<ElectricPowerEntrance>("In").CurPowerVolume, Triggers(102)));
        // The wire is checked without a run in between: the loss of power must reach it at once.
        truck.DistributivePowerVolume = 1;
        Assert.False(wire.IsLightUp);
    }

    [Fact]
    public void AConductorChargesWhileItHasEnoughAndAgainAfterItHasBurst()
    {
        var bursts = 0;
        EventDispatcher.RegEventListener<Vector3>(GameEvent.LittleGameSystem.OnOilTankExplosion, _ => bursts++);
        var conductor = Make("""<ElectromagnetismConductor requiredLaunchPowerVolume="2" maxPowerVolume="4" isEpEnoughEventID="101" exploreEventID="102" batteryStatusID="103"/>""").Need<ElectromagnetismConductor>();
        conductor.OnElectricityReceived(conductor, 0);
        conductor.DistributivePowerVolume = 4;
        e.RunSeconds(1);
        // The need is 2, so a share of 1 breaks off the charge after one second, and the three
        // seconds that follow must not finish it.
        conductor.DistributivePowerVolume = 1;
        e.RunSeconds(3);
        Assert.Equal((state0, InActivity), (StateOf(101), StateOf(103)));
        conductor.DistributivePowerVolume = 4;
        // Going from 4 to 5, past the maximum of 4, must not disturb the charge.
        conductor.DistributivePowerVolume = 5;
        e.RunSeconds(3.1);
        Assert.Equal((state6, Activity), (StateOf(101), StateOf(103)));
        Tell(102, InActivity);
        Assert.Equal((1, InActivity), (bursts, StateOf(103)));
        // After a burst the charge takes longer than the 3.1 seconds that were enough before: it
        // is unfinished at 3.2 and done by 3.5.
        e.RunSeconds(3.2);
        Assert.Equal(InActivity, StateOf(103));
        e.RunSeconds(0.3);
        Assert.Equal(Activity, StateOf(103));

        // Blown up while it charges, it begins anew.
        Tell(102, InActivity);
        e.RunSeconds(2);
        Tell(102, InActivity);
        // Five seconds have passed since the first of these two bursts but three since the second,
        // and it is the second that counts.
        e.RunSeconds(3);
        Assert.Equal(InActivity, StateOf(103));
        e.RunSeconds(0.5);
        Assert.Equal(Activity, StateOf(103));
    }

    [Fact]
    public void AChargerNeedsItsWholeTimeWithPowerAndKeepsWhatIsInIt()
    {
        var charger = MakeCharger();
        charger.OnElectricityReceived(charger, 0);
        charger.OnItemUseSuccess(Flat);
        e.RunSeconds(2);
        // Four seconds pass in all, but power is there for the first two only, so the battery
        // stays flat.
        charger.OnElectricityDisconnect(charger);
        e.RunSeconds(2);
        Assert.Equal((state0, Flat), (StateOf(101), charger.CurBatteryId));

        // The charger sits on the root object itself, so its own object is destroyed here and not
        // a parent.
        charger.Object.DestroyNow();
        charger = MakeCharger();
        Assert.Equal("Ready", charger.BatteryAnimator!.State);
        // The new charger has found the flat battery in the save, and 3.2 seconds with power are
        // enough to fill it.
        charger.OnElectricityReceived(charger, 0);
        e.RunSeconds(3.2);
        Assert.Equal((state1, Charged, 1), (StateOf(101), charger.CurBatteryId, Triggers(102)));
        charger.SendOperationType(OperationType.Research);
        e.Run(5);
        Assert.Equal((InActivity, 1, 2), (StateOf(101), ItemManager.Instance.GetItemCount(Charged), Triggers(102)));
        // The event is told once more when the battery is already out, and that must not bring the
        // charger out of its empty status.
        Tell(101, state0);
        Assert.Equal(MobileShaftCharger.Status.NoBatteryOrEP, charger.CurStatus);

        MobileShaftCharger MakeCharger()
        {
            var made = Make($"""
                <MobileShaftCharger batteryAnimator="Battery" noEpBatteryID="{Flat}" fullEPBatteryID="{Charged}" epStatusEventID="101" batteryStatuEventID="102"/>
                <object name="Battery"><Animator controller="places/power_network/shaft_battery"/><object name="Flat"/><object name="Charged"><SpriteRenderer/></object></object>
                """).Need<MobileShaftCharger>();
            e.Step();
            return made;
        }
    }

    [Fact]
    public void TwoPiecesThatWouldShareASaveRecordAreReported()
    {
        // P and Q are both battery packs in the first place under their parents, so they clash. T
        // and L also share a place, but their box types differ, which keeps their records apart.
        var root = Make("""
            <object name="One"><object name="P"><BatteryPack/></object><object name="T"><WiringBox/></object></object>
            <object name="Two"><object name="Q"><BatteryPack/></object><object name="L"><WiringBox boxType="F1_L_Joint"/></object></object>
            """);
        string[] paths = ["One/P", "One/T", "Two/Q", "Two/L"];
        // The clash is reported once, on Q, which comes after P.
        Assert.Equal(["it would share its save record with P of One: give it another place among its siblings"],
            paths.SelectMany(path => new NeedsOwnRecordAttribute().WhatIsMissing(root.Need(path))));
    }

    /// <summary>
    /// Dropping empty entries turns an empty string into an empty array, where parsing it would
    /// throw.
    /// </summary>
    private static float[] Floats(string numbers) => [.. numbers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(float.Parse)];

    private static EventState StateOf(int id) => EventModel.Instance.GetEventState(id);

    /// <summary>
    /// Writes the state without telling anyone, for use before the machines are made.
    /// </summary>
    private static void Set(int id, EventState state) => EventModel.Instance.SetEventState(id, state);

    /// <summary>
    /// The state is stored before the listeners are called, so one that looks it up finds the new
    /// value.
    /// </summary>
    private static void Tell(int id, EventState state)
    {
        Set(id, state);
        EventSubject.Instance.NotifyEx(id, state);
    }

    /// <summary>
    /// The outer object gives the parts one common parent, through which paths such as "../W" lead
    /// from one to another.
    /// </summary>
    private SceneObject Make(string parts) => e.Make($"<object>{parts}</object>");
}
