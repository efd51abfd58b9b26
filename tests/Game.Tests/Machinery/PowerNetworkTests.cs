/*
 * Builds networks of wires, switches, sources and consumers from seeds, and checks that power
 * reaches exactly what is joined to a running source. RandomNetwork makes the pieces, Open starts
 * them, and a few frames pass before most tests switch anything. Rewire then moves one switch, and
 * AssertFed compares the wires and consumers with the set that JoinedWith finds. One test compares
 * a network with a second one built from the same seed, so building must depend on the seed alone.
 * The tests that run over many seeds name the seed when they fail.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class PowerNetworkTests : IDisposable
{
    private readonly HeadlessSession e = Bare();

    public PowerNetworkTests()
    {
        // Each test begins without an archive, so no event state from an earlier game can switch a
        // network on.
        PlayerSys.Instance.DeleteArchive();
        // The three events that NoWiringHangsOrOverflows tells by number.
        AddRows(new() { ID = 101 }, new() { ID = 102 }, new() { ID = 103 });
    }

    public void Dispose() => e.Dispose();

    [Fact]
    public void PowerReachesEveryJoinedWireAndLeavesThemAllAgain()
    {
        for (var seed = 0; seed < 1000; seed++)
        {
            var network = new RandomNetwork(seed);
            var generator = network.Tidy(wires: 3 + seed % 12);
            network.Open();
            // Repeated, because a wire that keeps a trace of the power it had may go wrong only
            // the next time.
            for (var times = 0; times < 4; times++)
            {
                // The argument is a change and not a level: 6 and then -6 bring the generator back
                // to nothing.
                generator.OnPowerChanged(6);
                Assert.True(network.Wires.TrueForAll(wire => wire is { IsPowerReceived: true, IsLightUp: true }), $"seed {seed}, switched on {times + 1} times");
                generator.OnPowerChanged(-6);
                Assert.False(network.Wires.Exists(wire => wire.IsPowerReceived || wire.IsLightUp), $"seed {seed}, switched off {times + 1} times");
            }
        }
    }

    [Fact]
    public void AfterEveryThrowAndTurnExactlyTheJoinedWiresAreLit()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            // The seed also feeds a second generator for the choice of switches, so a failing seed
            // plays the same turns again.
            var (network, luck) = (new RandomNetwork(seed), new Random(seed));
            var generator = network.Tidy(wires: 2 + seed % 5);
            network.AddSwitches(count: 1 + seed % 4);
            network.Open();
            e.Run(2);
            generator.OnPowerChanged(6);
            for (var turn = 0; turn < 12; turn++)
            {
                // Checked before the first switch is moved, so turn 0 tests the network as it was
                // built.
                AssertFed(network, RandomNetwork.JoinedWith(generator), $"seed {seed}, turn {turn}");
                Rewire(network, luck);
            }
            // The network goes before the next seed, so that its pieces no longer run in the
            // shared session.
            generator.Object.Parent!.DestroyNow();
        }
    }

    [Fact]
    public void ASourceThatStopsOrIsCutOffTakesNothingFromAnother()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            var (network, luck) = (new RandomNetwork(seed), new Random(seed));
            var (generator, motor) = (network.Tidy(wires: 1 + seed % 4), network.Add<ExcitationMotor>());
            network.AddSwitches(count: 1 + seed % 3, hasRelays: false);
            motor.NextEquipments.Add(network.PickWire());
            network.Open();
            e.Run(2);
            for (var turn = 0; turn < 16; turn++)
            {
                var running = new BasePowerSourceEquipment[] { generator, motor }.Where(source => source is ExcitationMotor ? motor.CurPowerVolume > 0 : generator.CurPowerVolume > 0);
                // A wire counts as fed when at least one running source reaches it. The set merges
                // wires that both reach, so stopping one source must leave those of the other lit.
                AssertFed(network, [.. running.SelectMany(RandomNetwork.JoinedWith)], $"seed {seed}, turn {turn}");
                // On average a quarter of the turns switch the generator, a third of the rest,
                // again a quarter, the motor, and half of them move a switch.
                if (luck.Next(4) == 0)
                    generator.OnPowerChanged(generator.CurPowerVolume > 0 ? -6 : 6);
                else if (luck.Next(3) == 0)
                    motor.OnPowerSupplyVolumeChanged(motor.CurPowerVolume > 0 ? -6 : 6);
                else
                    Rewire(network, luck);
            }
            generator.Object.Parent!.DestroyNow();
        }
    }

    [Fact]
    public void AWaterTruckRunsOnWhateverGivesItEnough()
    {
        var network = new RandomNetwork(seed: 1);
        var (generator, truck) = (network.Tidy(wires: 1), network.AddTruck(RandomNetwork.SupplyEvent + 1));
        network.Wires[0].NextEquipments.Add(truck);
        network.Open();
        e.Run(2);
        truck.EPExport!.OnPowerChanged(4);
        // The truck needs 2 in all, from wherever they come: (1, 1) runs and (0, 1) does not. The
        // order also takes it from one source to the other and back to nothing.
        foreach (var (supply, battery) in (ReadOnlySpan<(float, float)>)[(0, 0), (0, 2), (0, 0), (1, 1), (2, 0), (2, 2), (0, 2), (0, 1)])
        {
            // OnPowerChanged wants the difference, so going from 1 to 2 passes 1.
            generator.OnPowerChanged(supply - generator.CurPowerVolume);
            truck.ExtraPowerVolume = battery;
            var runs = supply + battery >= 2;
            // The supply and the battery stand on both sides only so that a failure shows which
            // pair it was.
            Assert.Equal((supply, battery, runs, runs), (supply, battery, network.Wires[^1].IsLightUp, network.Pieces.OfType<CommonUtilizationEquipment>().Last().TotalPowerVolume > 0));
        }
    }

    [Fact]
    public void HoweverItWasReachedANetworkIsAsItWouldBeginInThatState()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            var (network, luck) = (Build(seed), new Random(seed));
            for (var turn = 0; turn < 10; turn++)
            {
                // Two turns out of three tell an event, which may already be in that state; the
                // others move a switch.
                if (luck.Next(3) > 0)
                    Tell(RandomNetwork.SupplyEvent + luck.Next(3), luck.Next(2) == 0 ? EventState.Activity : EventState.InActivity);
                else
                    Rewire(network, luck);
            }
            var reached = WhatItDoes(network);
            network.Pieces[0].Object.Parent!.DestroyNow();
            // The events and the archive are left as they are, so the second network begins in the
            // state that the first had reached. Deleting the archive before this would leave
            // nothing to compare.
            network = Build(seed);
            Assert.Equal((seed, WhatItDoes(network)), (seed, reached));
            network.Pieces[0].Object.Parent!.DestroyNow();
            // Only now, so that the next seed starts without the states of this one.
            PlayerSys.Instance.DeleteArchive();
        }

        // Three sources, which may feed the same machines, and a machine with a battery.
        RandomNetwork Build(int seed)
        {
            var network = new RandomNetwork(seed);
            network.Tidy(wires: 1 + seed % 6);
            network.AddSwitches(count: 1 + seed % 4);
            var (motor, generator, consumer) = (network.Add<ExcitationMotor>(), network.Add<ElectricGenerator>(), network.Add<CommonUtilizationEquipment>());
            // The motor and the generator each have an event of their own, while the batteries
            // share events with the supplies. With seed 4 the consumer's battery hangs on
            // SupplyEvent + 1, the motor's event, and the truck's battery on SupplyEvent itself.
            motor.PowerSupplyEvent = new() { EventID = RandomNetwork.SupplyEvent + 1, PowerSupplyVolume = 4 };
            generator.PowerSupplyEventList.Add(new() { EventID = RandomNetwork.SupplyEvent + 2, PowerSupplyVolume = 3 });
            (consumer.ExtraBatteryStatuEventID, consumer.ExtraEpVolume, consumer.MaxPowerVolume) = (RandomNetwork.SupplyEvent + seed % 3, 2, 2);
            motor.NextEquipments.Add(network.PickWire());
            generator.NextEquipments.Add(network.PickWire());
            network.PickWire().NextEquipments.Add(consumer);
            var (at, truck) = (network.PickWire(), network.AddTruck(RandomNetwork.SupplyEvent + 1));
            at.NextEquipments.Add(truck);
            (truck.ExtraBatteryStatuEventID, truck.ExtraEpVolume) = (RandomNetwork.SupplyEvent + seed % 2, 2);
            network.Open();
            e.Run(3);
            return network;
        }

        // Two decimals keep tiny differences from the order of additions out of the comparison.
        // Pieces with nothing to show give an empty entry.
        static string WhatItDoes(RandomNetwork network) => string.Join(' ', network.Pieces.Select(static piece => piece switch
        {
            ElectricWire wire => $"{wire.IsLightUp}",
            BasePowerUtilizationEquipment consumer => $"{consumer.TotalPowerVolume:0.00}",
            WireSwitchingBrake brake => $"{brake.IsLightOn}",
            _ => "",
        }));

        static void Tell(int id, EventState state)
        {
            // The state is stored before the news goes out, so a listener that asks the model
            // finds the new one.
            EventModel.Instance.SetEventState(id, state);
            EventSubject.Instance.NotifyEx(id, state);
        }
    }

    [Fact]
    public void NoWiringHangsOrOverflows()
    {
        // What is lit is not checked here: each step has to end, and the session must have no
        // errors.
        for (var seed = 0; seed < 3000; seed++)
        {
            var network = new RandomNetwork(seed);
            network.Wild(pieces: 3 + seed % 30);
            network.Open();
            e.Step();
            for (var i = 0; i < 12; i++)
            {
                // The three ids and two states run through all six pairs in six steps, so each
                // event goes on and off twice.
                var (id, state) = (101 + i % 3, i % 2 == 0 ? EventState.Activity : EventState.InActivity);
                EventModel.Instance.SetEventState(id, state);
                EventSubject.Instance.NotifyEx(id, state);
                network.Pieces.OfType<WiringBox>().ToList().ForEach(box => box.CurLevel++);
                network.Pieces.OfType<WireSwitchingBrake>().ToList().ForEach(brake => brake.SwitchGuideWire(false, true));
                e.Step();
            }
            network.Pieces[0].Object.Parent!.DestroyNow();
            var errors = e.Errors();
            Assert.True(errors is [], $"seed {seed}: {errors.FirstOrDefault()}");
        }
    }

    private static void AssertFed(RandomNetwork network, HashSet<BaseElectricalEquipment> joined, string when)
    {
        Assert.True(network.Wires.TrueForAll(wire => wire.IsLightUp == joined.Contains(wire) && wire.IsPowerReceived == wire.IsLightUp), when);
        // A consumer counts as fed when a joined piece names it among its next ones.
        var fed = joined.SelectMany(wire => wire.NextEquipments).OfType<BasePowerUtilizationEquipment>().ToHashSet();
        // The comparison with 0 binds tighter than ==, so this asks whether having power agrees
        // with being fed or having a battery's extra power.
        Assert.True(network.Pieces.OfType<BasePowerUtilizationEquipment>().All(consumer => consumer.TotalPowerVolume > 0 == (fed.Contains(consumer) || consumer.ExtraPowerVolume > 0)), when + ": the consumers");
    }

    /// <summary>
    /// Moves one switch, picked by sorting them on random keys. In a network without switches the
    /// pick is null, no case matches, and only the two frames pass.
    /// </summary>
    private void Rewire(RandomNetwork network, Random luck)
    {
        switch (network.Pieces.Where(piece => piece is WiringBox or WireSwitchingBrake).OrderBy(_ => luck.Next()).FirstOrDefault())
        {
            case WiringBox box: box.CurLevel++; break;
            case WireSwitchingBrake brake: brake.SwitchGuideWire(isInit: false, isSwitchByEvent: true); break;
        }
        e.Run(2);
    }
}
