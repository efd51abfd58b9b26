/*
 * Plays the yard crane through its hand console, its wire and bridge panels and its lever, and
 * checks boxes, chest and story events. Operate presses keys at the hand console and lets Await
 * wait for the crane after each, since it takes no orders while it moves. Tests with a reload play
 * in one session, save, and enter again on the same folder. Sorting the boxes comes first wherever
 * the program is to lift the chest, and AssertTheChestIsOnItsTrestles is the common end.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class CraneTests : IDisposable
{
    private const string Machine = "machines/crane/crane";
    private const int StageEvent = 11065001, ChestOnTrestles = 11065034, ProgramWorks = 11065013;
    /// <summary>
    /// Places along the yard where she stands to use the two controls.
    /// </summary>
    private const float HandConsole = 12.98f, Lever = 13.72f;

    private readonly TempFolder data = new();

    /// <summary>
    /// Looked up at each use, so it is the crane of the present level also after a load.
    /// </summary>
    private static ElectromagneticSukingDisc Crane => Need("MagnetCrane/Trolley").Need<ElectromagneticSukingDisc>();

    public void Dispose() => data.Dispose();

    /// <summary>
    /// The same way to the end must work on each of these devices: first the boxes by hand, then
    /// the chest by program.
    /// </summary>
    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void ItIsPlayedToTheEnd(Controls controls)
    {
        using var e = MachineHall.Enter(Machine).By(controls);
        e.SortTheBoxes();
        Assert.Equal(EventState.state2, Sleuth.StateOf(StageEvent));
        e.LiftTheChest();
        e.Settle();
        AssertTheChestIsOnItsTrestles();
    }

    [Fact]
    public void TheCrateBreaksAtTheTouchEvenIfTheMagnetHasTriedItFirst()
    {
        using var e = MachineHall.Enter(Machine);
        Operate(e, "e", "left", "e", "right");
        // The top of the crate is read while it is whole, as the measure for the touch below.
        var (small, top) = (Crane.PintSizedFerruginousBox!, Crane.WoodinessBox!.BoxTopPosition);
        // Waits until the small box has sunk 0.1 into the crate, and then gives the crate two
        // frames to fall into planks.
        e.Press("e").RunUntil(() => small._BoxCollider.Bounds.Min.Y < top - 0.1f);
        e.Run(2);
        Assert.True(IsShown("MagnetCrane/Boxes/Crate/Plank1"));
    }

    [Fact]
    public void AReloadLeavesTheHeapAsItWasAndTheCrateBroken()
    {
        using (var first = MachineHall.Enter(Machine, data))
        {
            // The small box breaks the crate, and the large one is put on top of it.
            Operate(first, "left", "e", "right", "e", "right", "e", "left", "e");
            // She leaves the console before the save, so that it holds her standing free and not
            // at the panel.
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

        // Asked before and after the reload, with the same numbers: both boxes at place 0, the
        // small one on the ground, the large one on its top and no crate.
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
            // Two steps right lead to the small box, e lifts it, and one step left takes it over
            // the large one at 18.2, where it is left hanging.
            Operate(first, "right", "right", "e", "left");
            first.Press("escape").RunSeconds(2);
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data);
        e.RunSeconds(1);
        var small = Crane.PintSizedFerruginousBox!;
        // The height tells that it still hangs, and the place that the crane has not gone back to
        // its start.
        Assert.Equal((18.2f, true), (MathF.Round(small.Object.Position.X, 1), small.Object.Position.Y > 2));

        // On the large one, where it is found after the next load too.
        Operate(e, "e");
        Assert.Equal(Crane.ManSizedFerruginousBox!.BoxTopPosition, small._BoxCollider.Bounds.Min.Y, 0.05);
    }

    [Fact]
    public void ARightProgramSaysSoOnceAndIsPutAway()
    {
        using var e = MachineHall.Enter(Machine);
        e.SortTheBoxes();
        e.SetTheProgram();
        e.At(12.2f).Do("Operate the program").RunSeconds(2);
        // A program that was right before she came does not speak at once; the panel stays open
        // and silent.
        Assert.Equal((true, false), (IsShown("MagnetCrane/Program/View"), IsShown("Lines/Box")));

        // Spoilt, and mended again.
        e.Press("down", "e", "up").RunSeconds(2);
        Assert.False(IsShown("Lines/Box"));
        e.Press("down").RunSeconds(2);
        Assert.True(IsShown("Lines/Box"));
        e.ReadLines().RunSeconds(0.5);
        // The panel closes after the remark has been read, without a key of its own.
        Assert.False(IsShown("MagnetCrane/Program/View"));
        e.LiftTheChest();
        e.Settle();
        AssertTheChestIsOnItsTrestles();
    }

    [Fact]
    public void AReloadLeavesTheProgramAsItWas()
    {
        string set;
        using (var first = MachineHall.Enter(Machine, data))
        {
            first.SortTheBoxes();
            set = Tell();
            first.SetTheProgram();
            // The first argument is read before the second assigns, so this compares the old
            // setting with the new one. If the program changed nothing, the reload would prove
            // nothing.
            Assert.NotEqual(set, set = Tell());
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data);
        Assert.Equal(set, Tell());
        e.LiftTheChest();
        e.Settle();
        AssertTheChestIsOnItsTrestles();

        // Writes the panels down as one text: the socket of each wire, with a dash for a loose
        // one, then the row and height of each bridge. Closed panels are inactive and are
        // therefore searched for as well.
        static string Tell()
        {
            var (lines, plugs) = (Need("MagnetCrane").GetBelow<LineRouteConsole>(inactiveToo: true)!.OutputLineList, Need("MagnetCrane").GetBelow<OrderOutputConsole>(inactiveToo: true)!.LineConnectors);
            return string.Join(' ', [.. lines.Select(static line => line.ConnectedLine?.Object.Name ?? "-"), .. plugs.Select(static plug => $"{plug.CurFittedSocketIndex} at {plug.Object.LocalPosition.Y}")]);
        }
    }

    [Fact]
    public void ThePorterWhoHasComeToWatchIsThereAfterAReload()
    {
        const int BoxesAreSorted = 100429;
        using (var first = MachineHall.Enter(Machine, data))
        {
            // The push stands for the sorting of the boxes. The porter is not there yet; he comes
            // when she uses the lever.
            first.Push(BoxesAreSorted).Settle();
            Assert.False(IsShown("MagnetCrane/Porter"));
            first.At(Lever).Do("Operate the lever").RunSeconds(1.5);
            first.Press("escape").RunSeconds(2);
            Assert.True(IsShown("MagnetCrane/Porter"));
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data);
        Assert.True(IsShown("MagnetCrane/Porter"));
    }

    /// <summary>Whatever has been put on whatever else, the boxes can still be sorted.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NoOrderOfMovesSpoilsTheYard(int seed)
    {
        using var e = MachineHall.Enter(Machine);
        // Half of the 24 keys are e, so boxes are often taken and dropped. The seed makes each of
        // the orders repeatable.
        Operate(e, new Random(seed).GetItems(["left", "right", "e", "e"], 24));
        e.Press("escape").RunSeconds(2);
        e.SortTheBoxes();
        Assert.Equal(EventState.state2, Sleuth.StateOf(StageEvent));
    }

    /// <summary>The large box has broken the crate, and so each stands where the other belongs.</summary>
    [Fact]
    public void BoxesInEachOthersPlaceCanBeSorted()
    {
        using var e = MachineHall.Enter(Machine);
        // Right leads to the large box, e lifts it, left takes it to place 0 and e drops it on the
        // crate. The small box has not been touched and is still at place 2.
        Operate(e, "right", "e", "left", "e");
        Assert.Equal((2, 0), (Crane.PintSizedFerruginousBox!.CurPostionIndex, Crane.ManSizedFerruginousBox!.CurPostionIndex));
        e.SortTheBoxes();
        Assert.Equal(EventState.state2, Sleuth.StateOf(StageEvent));
        e.LiftTheChest();
        e.Settle();
        AssertTheChestIsOnItsTrestles();
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(4)]
    [InlineData(7)]
    public void CutOffInMidLiftSheIsFreeAndTheBoxStandsWhereItWas(double after)
    {
        using var e = MachineHall.Enter(Machine, data);
        // The save is made before the lift, so the load throws away a box in mid-air together with
        // the panel that held her.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved().At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
        e.Press("right").RunSeconds(2.5);
        e.Press("e").RunSeconds(after);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        Assert.True(Sleuth.IsFree);
        // The large box is back at its first place, whichever part of the lift was cut off.
        Assert.Equal(18.2f, Crane.ManSizedFerruginousBox!.Object.Position.X, 0.01f);
    }

    [Fact]
    public void WhoeverWantsToLeaveWhileTheMagnetMovesSaysSoOnce()
    {
        using var e = MachineHall.Enter(Machine, data);
        e.At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
        e.Press("e").RunSeconds(0.5);
        Assert.True(Crane.OrderExecuteConsole.IsLoseControl);
        // Escape is pressed once, while the console takes no orders. The wish has to be kept until
        // the magnet has finished, and eight seconds are enough for that.
        e.Press("escape").RunSeconds(8);
        Assert.True(Sleuth.IsFree);
    }

    [Fact]
    public void ItsButtonsAreDarkWhileItMoves()
    {
        using var e = MachineHall.Enter(Machine, data);
        e.At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
        var key = Need("MagnetCrane/HandConsole/View/Panel/Right").Need<CanvasGroup>();
        Assert.Equal(1, key.Alpha);
        // Looked at 0.8 s into the move, when the button has had time to fade; after the move it
        // gets half a second to light up again.
        e.Press("right").RunSeconds(0.8);
        Assert.True(key.Alpha < 0.5);
        e.RunUntil(static () => !Crane.OrderExecuteConsole.IsLoseControl, maxFrames: 600);
        e.RunSeconds(0.5);
        Assert.Equal(1, key.Alpha);
    }

    [Fact]
    public void ClicksOnOneSocketLeadItsWireToNoOther()
    {
        const int BoxesAreSorted = 100429;
        using var e = MachineHall.Enter(Machine).By(Controls.Mouse);
        e.Push(BoxesAreSorted).Settle();
        e.At(11.42f).Do("Operate the order lines").RunSeconds(1);
        var panel = Need("MagnetCrane/Routes").Need<LineRouteConsole>();
        var (order, socket) = (panel.OutputLineList[0], panel.InputLineList[3]);
        // The first click takes the wire; the six that follow all go to one socket.
        e.Click(order.Object);
        for (var clicks = 0; clicks < 6; clicks++)
        {
            e.Click(socket.Object);
            e.RunSeconds(0.4);
            // Further clicks may take the wire out again or put it back, but it must never end up
            // in a neighbouring socket.
            Assert.True(order.ConnectedLine is null || order.ConnectedLine == socket);
        }
    }

    [Fact]
    public void ADoubleClickTakesAWireOrPutsIt()
    {
        const int BoxesAreSorted = 100429;
        using var e = MachineHall.Enter(Machine).By(Controls.Mouse);
        e.Push(BoxesAreSorted).Settle();
        e.At(11.42f).Do("Operate the order lines").RunSeconds(1);
        var panel = Need("MagnetCrane/Routes").Need<LineRouteConsole>();
        var (order, socket) = (panel.OutputLineList[0], panel.InputLineList[0]);
        // First the wire is taken at its order and put into the fourth socket, then it is taken
        // from that socket and put into the first.
        foreach (var (place, to) in ((PanelPart, SignalInputLine)[])[(order, panel.InputLineList[3]), (panel.InputLineList[3], socket)])
        {
            e.ClickQuickly(place.Object).RunSeconds(0.5);
            // The second click of the pair must not undo the first: after taking, the wire is
            // still in hand, and after putting, it stays where it is.
            Assert.Equal(SignalOutputLine.Status.Selected, order.LineStatus);
            e.ClickQuickly(to.Object).RunSeconds(0.5);
            Assert.Equal((SignalOutputLine.Status.Focus, to), (order.LineStatus, order.ConnectedLine));
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void ABridgeFollowsAQuickPullToItsEnd(int frames)
    {
        using var e = MachineHall.Enter(Machine).By(Controls.Mouse);
        // Setting the state does not stand in for the notice, so both are given: the one for those
        // who ask, the other for those who listen.
        EventModel.Instance.SetEventState(ProgramWorks, EventState.Activity);
        EventSubject.Instance.NotifyEx(ProgramWorks, EventState.Activity);
        e.At(12.2f).Do("Operate the program").RunSeconds(1);
        var bridge = Need("MagnetCrane/Program").Need<OrderOutputConsole>().LineConnectors[1];
        var (start, end) = (Hand.PlaceOf(bridge.Object), Hand.PlaceOf(Need("MagnetCrane/Program/View/Sockets/Row5")));
        e.Mouse.MoveTo(start);
        e.Run(3);
        e.Mouse.Down();
        for (var frame = 1; frame <= frames; frame++)
        {
            e.Run(1);
            // With one frame the pointer jumps the whole way at once; with three it is at a third,
            // two thirds and the end. The button goes up straight after the last move.
            e.Mouse.MoveTo(start with { Y = float.Lerp(start.Y, end.Y, frame / (float)frames) });
        }
        e.Mouse.Up();
        e.RunSeconds(1);
        // Rows are named from 1 and sockets counted from 0, so Row5 is socket 4.
        Assert.Equal(4, bridge.CurFittedSocketIndex);
    }

    /// <summary>The second row would feed the fourth step, which the lowest bridge has.</summary>
    [Fact]
    public void ABridgeShowsOnlyTheWaysThatAreFreeAndSaysWhatBarsTheOthers()
    {
        const int Program = 11065013;
        using var e = MachineHall.Enter(Machine, data);
        EventModel.Instance.SetEventState(Program, EventState.Activity);
        EventSubject.Instance.NotifyEx(Program, EventState.Activity);
        e.At(12.2f).Do("Operate the program").RunSeconds(0.5);
        var console = Need("MagnetCrane/Program").Need<OrderOutputConsole>();
        // Takes the first bridge. It has no row above, and the one below is barred, so neither
        // arrow shows and the tip gives the reason.
        e.Press("e").Run(4);
        var bridge = console.LineConnectors[0];
        Assert.Equal((false, false), (bridge.UpMoveButton!.Object.Active, bridge.DownMoveButton!.Object.Active));
        Assert.Equal((0, "Step 4 has its bridge already."), (bridge.CurFittedSocketIndex, console.TipView!.TipText.Content));

        // One that moves away frees it.
        e.Press("e").Run(4);
        // With the first bridge put down, two presses lead to the third, which is then taken.
        e.Press("down").Run(4);
        e.Press("down").Run(4);
        e.Press("e").Run(4);
        Assert.Same(console.LineConnectors[2], console.CurSelectConnector);
        Assert.True(console.CurSelectConnector!.UpMoveButton!.Object.Active);
        e.Press("up").Run(4);
        // The first bridge has not been moved itself; its way to the second row is open because
        // the third has given up the step.
        Assert.Null(console.ObjectionTo(bridge, 1));
    }

    /// <summary>Each program begins where the one before has left the crane and the chest.</summary>
    [Fact]
    public void TheCraneDoesWhatThePanelSaysBeforehand()
    {
        using var e = MachineHall.Enter(Machine);
        e.SortTheBoxes();
        // The programs run one after another without a reset, so their order belongs to the test.
        // EL and RE end a program, which is why the step after them is not reached.
        foreach (var (program, deeds) in ((string, CraneDeed[])[])
        [
            ("E L E E", [CraneDeed.LiftsBox, CraneDeed.Moves, CraneDeed.LiftsChest, CraneDeed.LetsGo]),
            ("EL L", [CraneDeed.LosesPower, CraneDeed.IsNotReached]),
            ("E R L E", [CraneDeed.LiftsChest, CraneDeed.Stays, CraneDeed.Moves, CraneDeed.LetsGo]),
            ("R E L L", [CraneDeed.Moves, CraneDeed.FindsNothing, CraneDeed.Moves, CraneDeed.Moves]),
            ("LR EE RE E", [CraneDeed.Stays, CraneDeed.Stays, CraneDeed.LiftsBox, CraneDeed.IsNotReached]),
            ("R E R EL", [CraneDeed.Moves, CraneDeed.LiftsChest, CraneDeed.Moves, CraneDeed.LosesPowerAndChest]),
            ("RE L", [CraneDeed.LiftsChest, CraneDeed.IsNotReached]),
        ])
        {
            var steps = program.Split(' ').Select(Orders).ToList();
            var forecast = Crane.Forecast();
            // The forecast carries its own state from step to step, so it is asked in order, and
            // before the crane moves. It begins from where the crane stands now.
            var said = steps.ConvertAll(forecast.Next);
            Assert.Equal(deeds, said.Select(static step => step.Deed));
            Crane.InvokeBehaviourByOrder(steps);
            e.RunUntil(static () => !Crane.IsOrderExecuting, maxFrames: 4000);
            e.RunSeconds(0.5);
            e.ReadLines();
            Assert.Equal(forecast.IsHeld, Sleuth.StateOf(ChestOnTrestles) == EventState.Activity);
            // A program that brings the chest to its trestles must not be one that trips the power
            // on the way.
            Assert.False(forecast.IsHeld && said.Exists(static step => step.ThenTrips));
            // Places are compared as long as the chest is not on its trestles, where it no longer
            // has a place in the yard to compare.
            if (!forecast.IsHeld)
                Assert.Equal((forecast.Trolley, forecast.Chest), (Crane.CurPointIndex, Crane.Robot!.CurPostionIndex));
        }
    }

    [Fact]
    public void TheLastBoxIsSeenToStandBeforeThePanelCloses()
    {
        using var e = MachineHall.Enter(Machine);
        // Brings the small box to its place and hangs the large one over its own; the e that
        // follows lowers it and ends the sorting.
        Operate(e, "left", "e", "right", "e", "right", "e", "right");
        e.Press("e").RunUntil(static () => Sleuth.StateOf(StageEvent) == EventState.state2, maxFrames: 1200);
        e.RunSeconds(1);
        // One second after the event the panel is still open and shows its sign, so she sees the
        // box stand; after three it is closed and the program can be used.
        Assert.Equal((true, true), (IsShown("HandConsole/View"), IsShown("HandConsole/View/Aim/Solved")));
        e.RunSeconds(2);
        Assert.Equal((false, true), (IsShown("HandConsole/View"), Sleuth.StateOf(ProgramWorks) == EventState.Activity));
    }

    [Fact]
    public void TheLiftOfTheChestIsSeenWholeAndNobodySpeaksBeforeItStands()
    {
        using var e = Start().In(CraneYard);
        e.SortTheBoxes();
        e.At(Lever).Do("Operate the lever").RunSeconds(1.5);
        var chest = Crane.Robot!.Object.Need("Picture");
        Crane.InvokeBehaviourByOrder([[DiscOrder.Electromagnetic], [DiscOrder.LeftMove], [DiscOrder.Electromagnetic], [DiscOrder.RightMove]]);
        // The loop starts when filming does and looks every six frames until the chest is on its
        // trestles. Meanwhile nobody may speak, and the chest must stay between 12 and 80 per cent
        // of the screen's height.
        for (e.RunUntil(static () => ScreenMaskManager.IsFilming, maxFrames: 1200); Sleuth.StateOf(ChestOnTrestles) != EventState.Activity; e.Run(6))
        {
            Assert.Equal((null, false), (Sleuth.Talk, IsShown("Lines/Box")));
            Assert.InRange(Camera.Main!.ToScreen(chest.Position).Y / Screen.Height, 0.12f, 0.8f);
        }
        e.RunUntil(static () => Sleuth.Talk is not null, maxFrames: 300);
        // When somebody speaks at last, the filming must be over.
        Assert.False(ScreenMaskManager.IsFilming);
    }

    [Fact]
    public void TheChestHasAWordForAsLongAsItIsSeenInItsPlace()
    {
        const int Word = 11008935;
        using var e = MachineHall.Enter(Machine);
        // At first the large box stands before the chest, so there is nothing to examine.
        Assert.Null(PromptAtTheChest());
        Operate(e, "right", "e");
        Assert.Equal("Examine", PromptAtTheChest());
        e.Press("e").Settle();
        Assert.Equal(1, Triggers(Word));

        // A box before it hides it again.
        Operate(e, "e");
        Assert.Null(PromptAtTheChest());
        e.SortTheBoxes();
        Assert.Equal("Examine", PromptAtTheChest());
        e.LiftTheChest();
        e.Settle();
        Assert.Null(PromptAtTheChest());

        // Leaves the console first if she is still at it, since there is no prompt while she is
        // not free. 18.2 is the place of the chest and of the large box before it.
        string? PromptAtTheChest()
        {
            if (!Sleuth.IsFree)
                e.Press("escape").RunSeconds(2);
            e.At(18.2f).RunSeconds(0.5);
            return Sleuth.Prompt;
        }
    }

    /// <summary>
    /// Left with right cancels out, and so do two pulls of the magnet or all three orders together.
    /// The magnet with a direction has a meaning of its own, which differs for left and right.
    /// </summary>
    [Theory]
    [InlineData("", ElectromagneticSukingDisc.BehaviourOrder.None)]
    [InlineData("L", ElectromagneticSukingDisc.BehaviourOrder.LeftMove)]
    [InlineData("LR", ElectromagneticSukingDisc.BehaviourOrder.None)]
    [InlineData("EL", ElectromagneticSukingDisc.BehaviourOrder.PowerLosed)]
    [InlineData("RE", ElectromagneticSukingDisc.BehaviourOrder.PowerOverload)]
    [InlineData("EE", ElectromagneticSukingDisc.BehaviourOrder.None)]
    [InlineData("LRE", ElectromagneticSukingDisc.BehaviourOrder.None)]
    public void TwoOrdersInOneStepMeanSomethingOfTheirOwn(string orders, ElectromagneticSukingDisc.BehaviourOrder meaning) =>
        Assert.Equal(meaning, ElectromagneticSukingDisc.ParseOrder(Orders(orders)));

    /// <summary>
    /// Relies on DiscOrder numbering the three orders from 1 in the sequence L, R, E: R is found at
    /// index 1 and becomes 2. A letter that is not among them would become 0.
    /// </summary>
    private static List<DiscOrder> Orders(string letters) => [.. letters.Select(static letter => (DiscOrder)(1 + "LRE".IndexOf(letter)))];

    private static void AssertTheChestIsOnItsTrestles() => Assert.Equal((EventState.Activity, true), (Sleuth.StateOf(ChestOnTrestles), Sleuth.IsFree));

    private static void Operate(HeadlessSession e, params string[] keys)
    {
        e.At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
        // Without the wait, a key that falls into a move would be lost and the rest of the list
        // would act at the wrong place.
        foreach (var key in keys)
            Await(e.Press(key));
    }

    /// <summary>Until the crane is done, past what Ida has to say to it.</summary>
    private static void Await(HeadlessSession e)
    {
        // The first 0.3 s let the move begin, or the crane would seem to be done already. The wait
        // also ends when the panel closes, as it does after the last box.
        for (e.RunSeconds(0.3); Crane.OrderExecuteConsole.IsLoseControl && IsShown("HandConsole/View"); e.RunSeconds(0.5))
        {
            // The key e works the magnet too, so it is pressed just when there is a line to read.
            if (IsShown("Lines/Box"))
                e.Press("e");
        }
    }
}
