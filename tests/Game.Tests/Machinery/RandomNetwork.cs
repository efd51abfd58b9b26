/*
 * Builds electrical networks from seeded random draws, each piece on its own object below one
 * holder that starts inactive. An orderly network begins with Tidy and grows through AddSwitches
 * and AddTruck, while Wild links anything to anything. They all go through Add, which records the
 * piece in Pieces, and PickWire draws from the wires recorded there. Open activates the holder and
 * belongs after the wiring. JoinedWith follows the finished links to find which wires a piece
 * leads to.
 */
namespace Duskwharf.Tests.Machinery;

/// <summary>Equipment wired by chance, without a level.</summary>
internal sealed class RandomNetwork
{
    public const int SupplyEvent = 101;

    private static readonly Type[] kinds =
    [
        typeof(SafetyBrake), typeof(WiringBox), typeof(WireSwitchingBrake), typeof(ElectricGenerator), typeof(ExcitationMotor), typeof(CommonUtilizationEquipment),
        typeof(Rectifier), typeof(ElectromagnetismConductor), typeof(MobileShaftCharger), typeof(WaterTruckGenerator), typeof(ElectricPowerEntrance), typeof(ElectricPowerExport),
    ];

    private readonly Random luck;
    /// <summary>
    /// Inactive until Open, so that pieces can be added, linked and set up before the network
    /// becomes active.
    /// </summary>
    private readonly SceneObject holder = new("Network") { Active = false };

    public RandomNetwork(int seed) => luck = new(seed);

    public List<BaseElectricalEquipment> Pieces { get; } = [];

    /// <summary>
    /// Gathered anew from Pieces on each read, so a wire counts for the next draw as soon as it is
    /// added.
    /// </summary>
    public List<ElectricWire> Wires => [.. Pieces.OfType<ElectricWire>()];

    public T Add<T>()
        where T : BaseElectricalEquipment => (T)Add(typeof(T));

    /// <summary>
    /// Needs at least one wire: with none, the index 0 is already out of range and this throws.
    /// </summary>
    public ElectricWire PickWire() => Wires[luck.Next(Wires.Count)];

    /// <summary>Touching pieces list each other, as they do in levels.</summary>
    public void Touch(BaseElectricalEquipment one, BaseElectricalEquipment other)
    {
        // Callers pass wires drawn by chance, which may be one and the same or already linked.
        // Both cases are left as they are.
        if (one == other || one.NextEquipments.Contains(other))
            return;
        one.NextEquipments.Add(other);
        other.NextEquipments.Add(one);
    }

    /// <summary>One generator, wires in a tree with some rings, and consumers at some of them.</summary>
    public ElectricGenerator Tidy(int wires)
    {
        var generator = Add<ElectricGenerator>();
        generator.PowerSupplyEventList.Add(new() { EventID = SupplyEvent, PowerSupplyVolume = 6 });
        // This link goes one way: the generator lists the wire, but the wire does not list the
        // generator.
        generator.NextEquipments.Add(Add<ElectricWire>());
        // Starts at 1 because the first wire is there already. Tidy(5) has five wires, and Tidy(0)
        // still has one.
        for (var i = 1; i < wires; i++)
        {
            // The order matters: the neighbour is drawn before the new wire is added, so it is an
            // older wire. That ties each new wire to the tree and never to itself.
            var (neighbour, wire) = (PickWire(), Add<ElectricWire>());
            Touch(wire, neighbour);
            // One time in three, two wires are joined to close a ring. If the draw gives the same
            // wire twice or a pair already linked, no ring comes of it.
            if (luck.Next(3) == 0)
                Touch(PickWire(), PickWire());
            if (luck.Next(4) == 0)
                wire.NextEquipments.Add(Add<CommonUtilizationEquipment>());
        }
        return generator;
    }

    /// <summary>A water truck at one of the wires. What runs behind it follows from its own power.</summary>
    public WaterTruckGenerator AddTruck(int supplyEvent)
    {
        var (truck, wire) = (Add<WaterTruckGenerator>(), Add<ElectricWire>());
        (truck.RequiredLaunchPowerVolume, truck.MaxPowerVolume, truck.EPEntrance, truck.EPExport) = (2, 2, Add<ElectricPowerEntrance>(), Add<ElectricPowerExport>());
        // The supply hangs on the export and not on the truck: 4 under the caller's event, led to
        // a new wire and from there to one consumer.
        truck.EPExport.PowerSupplyEventList.Add(new() { EventID = supplyEvent, PowerSupplyVolume = 4 });
        truck.EPExport.NextEquipments.Add(wire);
        wire.NextEquipments.Add(Add<CommonUtilizationEquipment>());
        return truck;
    }

    /// <summary>Brakes, boxes and machines that pass power on at some of the wires, with more wires behind them.</summary>
    public void AddSwitches(int count, bool hasRelays = true)
    {
        for (var i = 0; i < count; i++)
        {
            // The wire to branch from is drawn before the three new ones exist, so each switch
            // hangs on the network built so far, possibly behind an earlier switch.
            var (from, a, b, c) = (PickWire(), Add<ElectricWire>(), Add<ElectricWire>(), Add<ElectricWire>());
            // With relays, the three kinds are equally likely: one third here, then half of the
            // remaining two thirds each for brake and box. Without relays, brake and box share
            // evenly, and this draw is skipped, so the same seed gives another network.
            if (hasRelays && luck.Next(3) == 0)
            {
                // Its battery may give it all that it can take.
                RelayingConsumer relay = luck.Next(2) == 0 ? Add<Rectifier>() : Add<ElectromagnetismConductor>();
                (relay.RequiredLaunchPowerVolume, relay.MaxPowerVolume, relay.ExtraPowerVolume) = (0.01f, 1, luck.Next(2));
                from.NextEquipments.Add(relay);
                relay.NextEquipments.Add(a);
                Touch(a, b);
                Touch(b, c);
                c.NextEquipments.Add(Add<CommonUtilizationEquipment>());
            }
            else if (luck.Next(2) == 0)
            {
                // The brake is listed by its entrance wire and knows its two exits through WireA
                // and WireB. It starts out guiding to the first, and only the second has a further
                // wire behind it.
                var brake = Add<WireSwitchingBrake>();
                (brake.WireEntrance, brake.WireA, brake.WireB, brake.CurGuideWire) = (from, a, b, a);
                from.NextEquipments.Add(brake);
                Touch(b, c);
            }
            else
            {
                var box = Add<WiringBox>();
                (box.BoxType, box.PortAWire, box.PortBWire, box.PortCWire, box.PortDWire) = ((WiringBox.Type)luck.Next(3), from, a, b, c);
                // All four wires list the box. The box gets no links here and knows the wires by
                // its ports alone.
                foreach (var wire in new[] { from, a, b, c })
                    wire.NextEquipments.Add(box);
            }
        }
    }

    /// <summary>The wires that links lead to from here.</summary>
    public static HashSet<BaseElectricalEquipment> JoinedWith(BaseElectricalEquipment start)
    {
        // The start is not put into the reached set, so it is in the result only if it is a wire
        // and some link leads back to it. Only NextEquipments is followed: a wire that is known
        // just through a port or a brake's exit is not found.
        var (reached, open) = (new HashSet<BaseElectricalEquipment>(), new Stack<BaseElectricalEquipment>([start]));
        // Add is true only for a piece not met before, so each is pushed once and the walk ends
        // even in rings.
        while (open.TryPop(out var piece))
            piece.NextEquipments.Where(reached.Add).ToList().ForEach(open.Push);
        return [.. reached.OfType<ElectricWire>()];
    }

    /// <summary>Every kind of piece, each leading anywhere.</summary>
    public void Wild(int pieces)
    {
        for (var i = 0; i < pieces; i++)
            Add(luck.Next(2) == 0 ? typeof(ElectricWire) : kinds[luck.Next(kinds.Length)]);
        // One wire for certain, since chance may have given none and Equip draws wires for boxes
        // and brakes.
        Add<ElectricWire>();
        // Linking starts when all pieces exist, so a link can lead to later ones too. Nothing in
        // this loop may add a piece, as changing the list while it is walked throws.
        foreach (var piece in Pieces)
        {
            for (var links = luck.Next(1, 4); links > 0; links--)
            {
                var other = Pieces[luck.Next(Pieces.Count)];
                // Three links in four go both ways. The others go one way, and such a link may
                // lead a piece back to itself, which Touch refuses.
                if (luck.Next(4) > 0)
                    Touch(piece, other);
                else if (!piece.NextEquipments.Contains(other))
                    piece.NextEquipments.Add(other);
            }
            Equip(piece);
        }
    }

    public void Open() => holder.Active = true;

    private BaseElectricalEquipment Add(Type kind)
    {
        // The kind is known only at run time, so the generic Add without parameters is looked up,
        // closed over the kind and invoked on a fresh object.
        var piece = (BaseElectricalEquipment)typeof(SceneObject).GetMethod(nameof(SceneObject.Add), [])!.MakeGenericMethod(kind).Invoke(MakeObject(), null)!;
        if (piece is BasePowerUtilizationEquipment consumer)
            consumer.MaxPowerVolume = 9;
        Pieces.Add(piece);
        return piece;
    }

    private SceneObject MakeObject()
    {
        var made = new SceneObject();
        made.SetParent(holder);
        return made;
    }

    private void Equip(BaseElectricalEquipment piece)
    {
        switch (piece)
        {
            case VolumeSource source:
                // Events 101 to 103 and volumes 1 to 12, as the upper bound of a draw is left out.
                // Sources may therefore share an event.
                source.PowerSupplyEventList.Add(new() { EventID = SupplyEvent + luck.Next(3), PowerSupplyVolume = luck.Next(1, 13) });
                break;
            case ExcitationMotor motor:
                motor.PowerSupplyEvent = new() { EventID = SupplyEvent + luck.Next(3), PowerSupplyVolume = luck.Next(1, 13) };
                break;
            case WiringBox box:
                (box.PortAWire, box.PortBWire, box.PortCWire, box.PortDWire) = (PickWire(), PickWire(), PickWire(), PickWire());
                box.BoxType = (WiringBox.Type)luck.Next(3);
                break;
            case WireSwitchingBrake brake:
                (brake.WireEntrance, brake.WireA, brake.WireB) = (PickWire(), PickWire(), PickWire());
                brake.CurGuideWire = brake.WireA;
                break;
            // The first entrance and the last export among the pieces, or null where chance has
            // made none.
            case WaterTruckGenerator truck:
                (truck.EPEntrance, truck.EPExport) = (Pieces.OfType<ElectricPowerEntrance>().FirstOrDefault(), Pieces.OfType<ElectricPowerExport>().LastOrDefault());
                break;
        }
        // Outside the switch, so that a piece handled there can get its limits too. The two draws
        // are independent: a piece may need 2 to start and take no more than 1.
        if (piece is BasePowerUtilizationEquipment consumer)
            (consumer.RequiredLaunchPowerVolume, consumer.MaxPowerVolume) = (luck.Next(3), luck.Next(1, 9));
    }
}
