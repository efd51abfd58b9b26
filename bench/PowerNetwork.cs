/*
 * Times how power is shared out again after a brake changes its wire. Prepare builds one network
 * under an inactive holder, activates it and feeds it 12 from the generator. Each call then
 * switches the brake and raises the reassignment event for it, in that order, so the sharing
 * starts from the new wire.
 */
namespace Duskwharf.Bench;

/// <summary>A brake is thrown in a network of 200 pieces with many rings: the old way is cut off, and all power shared out anew.</summary>
public class PowerNetwork : WorldBenchmark
{
    private const int Wires = 150, Consumers = 47;

    private WireSwitchingBrake brake = null!;

    [Benchmark]
    public void ChangeInTwoHundredPieces()
    {
        brake.SwitchGuideWire(isInit: false, isSwitchByEvent: true);
        EventDispatcher.TriggerEvent<BaseElectricalEquipment>(GameEvent.LittleGameSystem.ElectricPowerReassignment, brake);
    }

    protected override void Prepare()
    {
        SceneLoader.LoadScene(SceneLoader.Title);
        while (DataConfigContainer.Tables.Chapter is [])
            E.Step();
        PlayerSys.Instance.DeleteArchive();

        // The fixed seed gives the same network in each run, so figures can be compared.
        var (holder, luck) = (new SceneObject("Network") { Active = false }, new Random(1));
        var wires = Enumerable.Range(0, Wires).Select(_ => Add<ElectricWire>()).ToArray();
        for (var i = 3; i < Wires; i++)
        {
            // Wire 20 joins one of wires 12 to 19 and, as a multiple of five, also one of 3 to 19,
            // which closes rings.
            Touch(wires[i], wires[luck.Next(Math.Max(0, i - 8), i)]);
            if (i % 5 == 0)
                Touch(wires[i], wires[luck.Next(3, i)]);
        }
        for (var i = 0; i < Consumers; i++)
        {
            var consumer = Add<CommonUtilizationEquipment>();
            consumer.MaxPowerVolume = 4;
            // The last consumer, 46, hangs on wire 138; more than 50 would run past the 150 wires.
            wires[i * 3].NextEquipments.Add(consumer);
        }
        brake = Add<WireSwitchingBrake>();
        (brake.WireEntrance, brake.WireA, brake.WireB, brake.CurGuideWire) = (wires[0], wires[1], wires[2], wires[1]);
        wires[0].NextEquipments.Add(brake);
        Touch(wires[2], wires[3]);
        // Both wires of the brake lead to wire 3, so the network can be reached whichever one is
        // chosen.
        Touch(wires[1], wires[3]);
        var generator = Add<ElectricGenerator>();
        generator.NextEquipments.Add(wires[0]);
        holder.Active = true;
        generator.OnPowerChanged(12);

        T Add<T>()
            where T : Component, new()
        {
            var made = new SceneObject();
            made.SetParent(holder);
            return made.Add<T>();
        }

        static void Touch(ElectricWire one, ElectricWire other)
        {
            // Links are made in pairs, so looking at one side is enough to avoid a double.
            if (one == other || one.NextEquipments.Contains(other))
                return;
            one.NextEquipments.Add(other);
            other.NextEquipments.Add(one);
        }
    }
}
