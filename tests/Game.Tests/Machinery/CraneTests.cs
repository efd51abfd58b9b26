using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

public sealed class CraneTests : IDisposable
{
    private const string Machine = "machines/crane/crane";
    private const int StageEvent = 11065001, ChestOnTrestles = 11065034;
    private const float RoutePanel = 11.42f, ProgramPanel = 12.2f, HandConsole = 12.98f, Lever = 13.72f;

    private readonly TempFolder data = new();

    private static ElectromagneticSukingDisc Crane => Need("MagnetCrane/Trolley").Need<ElectromagneticSukingDisc>();

    public void Dispose() => data.Dispose();

    // The trolley ends at the third mark, so the program must be: left, lift. The magnet's second pulse goes where nobody reads it.
    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void ItIsPlayedToTheEnd(Controls controls)
    {
        using var e = MachineHall.Enter(Machine).By(controls);
        SortTheBoxes(e);
        Assert.Equal(EventState.state2, Sleuth.StateOf(StageEvent));
        LiftTheChest(e);
        AssertTheChestIsOnItsTrestles();
    }

    [Fact]
    public void AReloadLeavesTheHeapAsItWasAndTheCrateBroken()
    {
        using (var first = MachineHall.Enter(Machine, data))
        {
            // The small box breaks the crate, and the large one is put on top of it.
            Operate(first, "left", "e", "right", "e", "right", "e", "left", "e");
            first.Press("escape").RunSeconds(2);
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
            AssertHeap();
        }
        using var e = MachineHall.EnterAgain(Machine, data);
        e.RunSeconds(1);
        AssertHeap();
        Operate(e, "e", "left", "e", "left", "e", "left", "e", "right", "right", "e", "left", "left", "e");
        Assert.Equal(EventState.state2, Sleuth.StateOf(StageEvent));

        static void AssertHeap()
        {
            var (small, large) = (Crane.PintSizedFerruginousBox!, Crane.ManSizedFerruginousBox!);
            Assert.Equal((0, 0, false), (small.CurPostionIndex, large.CurPostionIndex, IsShown("MagnetCrane/Boxes/Crate")));
            Assert.Equal(0, small._BoxCollider.Bounds.Min.Y, 0.05);
            Assert.Equal(small.BoxTopPosition, large._BoxCollider.Bounds.Min.Y, 0.05);
        }
    }

    [Fact]
    public void AReloadLeavesABoxOnTheMagnet()
    {
        using (var first = MachineHall.Enter(Machine, data))
        {
            Operate(first, "right", "right", "e", "left");
            first.Press("escape").RunSeconds(2);
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data);
        e.RunSeconds(1);
        var small = Crane.PintSizedFerruginousBox!;
        Assert.Equal((18.2f, true), (MathF.Round(small.Object.Position.X, 1), small.Object.Position.Y > 2));

        // On the large one, where it is found after the next load too.
        Operate(e, "e");
        Assert.Equal(Crane.ManSizedFerruginousBox!.BoxTopPosition, small._BoxCollider.Bounds.Min.Y, 0.05);
    }

    /// <summary>Whatever has been put on whatever else, the boxes can still be sorted.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NoOrderOfMovesSpoilsTheYard(int seed)
    {
        using var e = MachineHall.Enter(Machine);
        var luck = new Random(seed);
        Operate(e, luck.GetItems(["left", "right", "e", "e"], 24));
        if (Crane.DiscObject.GetBelow<ElectromagneticObject>() is not null)
            Move("e");

        var (small, large) = (Crane.PintSizedFerruginousBox!, Crane.ManSizedFerruginousBox!);
        if (large.CurPostionIndex == small.CurPostionIndex && large.BoxTopPosition > small.BoxTopPosition)
            Carry(large, 2);
        Carry(small, 0);
        Carry(large, 2);
        Assert.Equal(EventState.state2, Sleuth.StateOf(StageEvent));

        void Carry(ElectromagneticObject box, int to)
        {
            if (box.CurPostionIndex == to)
                return;
            GoTo(box.CurPostionIndex);
            Move("e");
            GoTo(to);
            Move("e");
        }

        void GoTo(int point)
        {
            while (Crane.CurPointIndex != point)
                Move("right");
        }

        void Move(string key) => Await(e.Press(key));
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(4)]
    [InlineData(7)]
    public void CutOffInMidLiftSheIsFreeAndTheBoxStandsWhereItWas(double after)
    {
        using var e = MachineHall.Enter(Machine, data);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved().At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
        e.Press("right").RunSeconds(2.5);
        e.Press("e").RunSeconds(after);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        Assert.True(Sleuth.IsFree);
        Assert.Equal(18.2f, Crane.ManSizedFerruginousBox!.Object.Position.X, 0.01f);
    }

    [Theory]
    [InlineData("", ElectromagneticSukingDisc.BehaviourOrder.None)]
    [InlineData("L", ElectromagneticSukingDisc.BehaviourOrder.LeftMove)]
    [InlineData("LR", ElectromagneticSukingDisc.BehaviourOrder.None)]
    [InlineData("EL", ElectromagneticSukingDisc.BehaviourOrder.PowerLosed)]
    [InlineData("RE", ElectromagneticSukingDisc.BehaviourOrder.PowerOverload)]
    [InlineData("EE", ElectromagneticSukingDisc.BehaviourOrder.None)]
    [InlineData("LRE", ElectromagneticSukingDisc.BehaviourOrder.None)]
    public void TwoOrdersInOneStepMeanSomethingOfTheirOwn(string orders, ElectromagneticSukingDisc.BehaviourOrder meaning) =>
        Assert.Equal(meaning, ElectromagneticSukingDisc.ParseOrder([.. orders.Select(letter => (DiscOrder)(1 + "LRE".IndexOf(letter)))]));

    internal static void SortTheBoxes(HeadlessSession e) => Operate(e, "left", "e", "left", "left", "e", "right", "e", "right", "e");

    internal static void LiftTheChest(HeadlessSession e)
    {
        e.Settle().At(RoutePanel).Do("Operate the order lines");
        if (Player.Of(e).HasMouse)
        {
            // A wire is pulled over, or taken and put.
            var panel = Need("MagnetCrane").Need("Routes/View");
            new Hand(e, hasMouse: true).Drag(panel.Need("Orders/Left"), panel.Need("Signals/D"));
            Click(e, "Routes/View/", "Orders/Lift", "Signals/A");
            new Hand(e, hasMouse: true).Drag(panel.Need("Orders/Right"), panel.Need("Signals/B"));
            Click(e, "Routes/View/", "Orders/LetGo", "Signals/C");
        }
        else
            e.Press("e", "up", "e", "down", "e", "e", "down", "e", "down", "e", "down", "e", "down", "down", "e");
        e.Press("escape").Settle().At(ProgramPanel).Do("Operate the program");
        if (Player.Of(e).HasMouse)
            Click(e, "Program/View/Connectors/", "Lower", "Lower/Buttons/Up", "Upper", "Upper/Buttons/Down", "Middle", "Middle/Buttons/Down", "Middle", "Middle/Buttons/Down", "Middle", "Middle/Buttons/Down");
        else
            e.Press("down", "down", "e", "up", "e", "up", "up", "e", "down", "e", "down", "e", "down", "down", "down");
        e.Press("escape").Settle().At(Lever).Do("Operate the lever").RunSeconds(1.5);
        e.Work("LaunchConsole/View/Panel/Launch", "e").RunSeconds(40);
    }

    private static void Click(HeadlessSession e, string panel, params string[] buttons)
    {
        foreach (var button in buttons)
        {
            e.Click(Need("MagnetCrane").Need(panel + button));
            e.Run(6);
        }
    }

    private static void AssertTheChestIsOnItsTrestles() => Assert.Equal((EventState.Activity, true), (Sleuth.StateOf(ChestOnTrestles), Sleuth.IsFree));

    private static void Operate(HeadlessSession e, params string[] keys)
    {
        e.At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
        foreach (var key in keys)
            Await(e.Press(key));
    }

    /// <summary>Until the crane is done, past what Ida has to say to it.</summary>
    private static void Await(HeadlessSession e)
    {
        for (e.RunSeconds(0.3); Crane.OrderExecuteConsole.IsLoseControl && IsShown("HandConsole/View"); e.RunSeconds(0.5))
        {
            if (IsShown("Lines/Box"))
                e.Press("e");
        }
    }
}
