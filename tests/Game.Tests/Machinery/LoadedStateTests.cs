/*
 * Makes random changes to the machines of each level that has some, saves, reloads, and compares
 * what can be seen before and after. The test picks its levels with HasMachines and plays 25
 * rounds of ChangeAndCompare in each; ChangesOf supplies the possible actions and WhatIsSeen the
 * two snapshots. A level is not reset between rounds, so each round starts from what the last
 * reload left. All rounds draw from one generator with a fixed seed, so a change in the order of
 * levels or draws changes what is played.
 */
using System.Text;
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

/// <summary>It never matters what came last: however a state was reached, each lamp and machine is as in a game that was loaded in it.</summary>
public sealed class LoadedStateTests
{
    private const int ChargedBattery = 11075002;

    private readonly Random luck = new(4);

    /// <summary>
    /// Looked up at each use, so that nobody goes on holding the level from before a change of
    /// scene or a reload.
    /// </summary>
    private static SceneObject Level => LevelManager.Instance.GetNowLevel()!;

    [Fact]
    public void MachinesStandAsInALoadedGameInEveryLevel()
    {
        using var e = Start().In(MailQuay);
        // ToList finishes the search before the first change of scene, since HasMachines builds
        // and destroys a whole level for each row.
        var levels = DataConfigContainer.Tables.Level.Where(row => HasMachines(e, row)).Select(row => row.ID).ToList();
        // These two must be among the levels found; otherwise a filter that matched too little
        // would let the test pass with hardly anything played.
        Assert.Superset(new HashSet<int> { PowerHouse, OutsideTheLight }, levels.ToHashSet());
        foreach (var level in levels)
        {
            Global.Init!.ChangeScene(level, true, Vector3.Zero);
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen().Settle();
            for (var visit = 0; visit < 25; visit++)
                ChangeAndCompare(e);
        }
    }

    private void ChangeAndCompare(HeadlessSession e)
    {
        var done = new StringBuilder();
        for (var hands = luck.Next(1, 6); hands > 0; hands--)
        {
            // Gathered anew for each change, because one change alters what the next may be: a
            // rectifier is on offer only until its item is in. The draw is among changes and not
            // machines, so the train, which has two, comes up twice as often as a lever.
            var changes = Level.AllBelow<Component>(inactiveToo: true).SelectMany(machine => ChangesOf(machine, e)).ToList();
            var (name, change) = changes[luck.Next(changes.Count)];
            done.Append($"{name}, ");
            change();
            e.RunSeconds(1);
        }

        // The train runs whenever its level begins.
        if (Level.GetBelow<TransmissionConsoleView>() is { IsSystemRunning: false } train)
            train.LaunchOrStopSystem();
        e.RunSeconds(4);
        e.Settle();
        // These are plain strings, so they still describe the old state after the reload.
        var reached = WhatIsSeen();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        e.Settle();
        // Entries are paired by position, so both walks through the level must give the parts in
        // the same order.
        var wrong = reached.Zip(WhatIsSeen()).Where(static pair => pair.First != pair.Second).ToList();
        Assert.True(wrong is [], $"after {done}: {string.Join(", ", wrong)}");
    }

    /// <summary>What a player may do at it, and the story.</summary>
    private static IEnumerable<(string Name, Action Change)> ChangesOf(Component machine, HeadlessSession e)
    {
        switch (machine)
        {
            case WiringBox box:
                return [Change(() => TurnOn(box))];
            case WireSwitchingBrake brake:
                return [Change(() => brake.SendOperationType(OperationType.Research))];
            case BatteryPack pack:
                return [Change(() => pack.CurLoadedBatteryID = pack.CurLoadedBatteryID == 0 ? ChargedBattery : 0)];
            case Rectifier { IsItemLoaded: false } rectifier:
                return [Change(() => PutIn(rectifier))];
            case VolumeSource source:
                return source.PowerSupplyEventList.Where(supply => supply.EventID > 1).Select(supply => Change(() => Turn(supply.EventID)));
            case ExcitationMotor motor:
                return [Change(() => Turn(motor.PowerSupplyEvent.EventID))];
            // The battery's event is left out where the train uses the same one for its lights. In
            // a level without a train the left side is null, which differs from the number, so the
            // change is offered.
            case BasePowerUtilizationEquipment { ExtraBatteryStatuEventID: not 0 and var battery } when Level.GetBelow<TransmissionConsoleView>()?.LightOnOffEventID != battery:
                return [Change(() => Turn(battery))];
            case GearFitPosition seat:
                return [Change(() => seat.IsGearFitted = !seat.IsGearFitted)];
            case ConnectSelector lever:
                return [Change(() => lever.SendOperationType(OperationType.Research))];
            case TransmissionConsoleView train:
                return [Change(train.LaunchOrStopSystem), Change(train.SwitchGearRotationDir)];
            default:
                return [];
        }

        (string Name, Action Change) Change(Action change) => (machine.Object.Name, change);

        // From near, the joint moves only when its picture has turned.
        static void TurnOn(WiringBox box)
        {
            box.CurLevel++;
            if (box.OperUI is not null)
                box.SwitchConnectDiretion();
        }

        static void PutIn(Rectifier rectifier)
        {
            rectifier.ItemUsedTriggerEventList.ForEach(NewEventListener.Push);
            rectifier.OnItemUseSuccess(rectifier.RequiredItemID);
        }

        // Flips the event: one that is active becomes inactive, and one in another state becomes
        // active.
        void Turn(int evtId) => e.Tell(evtId, EventModel.IsIn(evtId, EventState.Activity) ? EventState.InActivity : EventState.Activity);
    }

    /// <summary>Each picture of a machine that can be seen, the gears that turn, and what each consumer gets.</summary>
    private static List<string> WhatIsSeen() => [.. Level.AllBelow<Component>(inactiveToo: true).Select(part => part switch
    {
        BasePowerUtilizationEquipment consumer => $"{consumer.Object.Name} {consumer.TotalPowerVolume}",
        ElectricWire wire => $"{wire.Object.Name} {wire.IsLightUp}",
        WireSwitchingBrake brake => $"{brake.Object.Name} {brake.IsLightOn}",
        TransmissionConsoleView train => string.Join(' ', train.GearGroups.Concat(train.GearGroupIndicators).Select(group => group.State)),
        ShowHideObject { ReferenceObject: { } shown } => $"{shown.Path} {shown.ActiveInScene}",
        ElectricSourceIndicator lamps => $"{lamps.Object.Path} {lamps.CurStatus} {lamps.CurVolume}",
        _ => null,
    }).OfType<string>()];

    private static bool HasMachines(HeadlessSession e, LevelDefine row)
    {
        // The level is built below an inactive object, which is why the searches on the next line
        // must look at inactive parts too.
        var level = Templates.Make(Resources.Load<Template>($"Levels/{row.Resource}")!, e.Make("""<object active="false"/>"""));
        var has = level.GetBelow<BaseElectricalEquipment>(inactiveToo: true) is not null || level.GetBelow<TransmissionConsoleView>(inactiveToo: true) is not null;
        // Destroys the inactive holder, and the level below it goes along.
        level.Parent!.Destroy();
        return has;
    }
}
