/*
 * Brings the yard's crane to its goal through its own consoles, by keys or by mouse as the player
 * of the session has it. SortTheBoxes works the magnet by hand, while LiftTheChest has
 * SetTheProgram plug the order lines and slide the connectors, and then pulls the lever until the
 * event of the chest is active. Nothing is remembered between the steps: the helpers read the
 * crane and its panels afresh and skip what is already right, so the work can begin from a
 * half-done state.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

/// <summary>Works the crane of the yard to its end, however its boxes, plugs and trolley were left.</summary>
internal static class CraneWork
{
    private const float HandConsole = 12.98f, RoutePanel = 11.42f, ProgramPanel = 12.2f, Lever = 13.72f;
    /// <summary>
    /// The number of points also bounds the trolley's moves in Carry and the launches in
    /// LiftTheChest.
    /// </summary>
    private const int ChestOnTrestles = 11065034, Points = 3;

    // One for each order, from the top; and the sockets of the connectors, from which the magnet's second pulse goes where nobody reads it.
    private static readonly int[] signals = [3, 0, 1, 2], sockets = [1, 5, 6];

    private static ElectromagneticSukingDisc Crane => Need("MagnetCrane/Trolley").Need<ElectromagneticSukingDisc>();

    /// <summary>
    /// Asked for with inactive objects too, so that it is found while its panel is closed.
    /// </summary>
    private static LineRouteConsole Routes => Need("MagnetCrane").GetBelow<LineRouteConsole>(inactiveToo: true)!;

    private static OrderOutputConsole Program => Need("MagnetCrane").GetBelow<OrderOutputConsole>(inactiveToo: true)!;

    extension(HeadlessSession e)
    {
        /// <summary>The small one to the left, and the large one to the right.</summary>
        public void SortTheBoxes()
        {
            e.OpenConsole(HandConsole, "Operate the magnet");
            // A box still hanging from the magnet is put down first, because the choice below
            // rests on where both boxes stand.
            if (Crane.DiscObject.GetBelow<ElectromagneticObject>() is not null)
                e.Order("e");
            var (small, large) = (Crane.PintSizedFerruginousBox!, Crane.ManSizedFerruginousBox!);
            if (large.CurPostionIndex == small.CurPostionIndex && large.BoxTopPosition > small.BoxTopPosition)
            {
                // The upper box must go before the lower can be taken, and to a point of its own:
                // with both at 2 the large one goes to 1, otherwise to 2.
                e.Carry(large, small.CurPostionIndex == Points - 1 ? 1 : Points - 1);
            }
            else if (large.CurPostionIndex == 0)
            {
                // The large box holds the place of the small one, which may stand on it or at 2.
                // With large at 0 and small at 2, the small goes to 1, the large to 2, and the
                // small then to 0 below.
                e.Carry(small, 1);
                e.Carry(large, Points - 1);
            }
            e.Carry(small, 0);
            e.Carry(large, Points - 1);
            for (e.Settle(); !Sleuth.IsFree; e.Settle())
                e.Press("escape").RunSeconds(1);
        }

        /// <summary>Left, and lift; and again, if the trolley did not stand on the right.</summary>
        public void LiftTheChest()
        {
            e.SetTheProgram();
            // The state is read before each launch, so a chest that is already lifted costs none,
            // and three vain launches end the loop.
            for (var launches = 0; launches < Points && Sleuth.StateOf(ChestOnTrestles) != EventState.Activity; launches++)
            {
                e.Launch();
                e.RunUntil(static () => !Crane.IsOrderExecuting, maxFrames: 4000);
                e.RunSeconds(0.5);
                e.ReadLines();
                if (Sleuth.StateOf(ChestOnTrestles) != EventState.Activity)
                    e.Press("escape").Settle();
            }
        }

        public void Launch()
        {
            e.OpenConsole(Lever, "Operate the lever");
            e.Work("LaunchConsole/View/Panel/Launch", "e").RunSeconds(1);
        }

        public void SetTheProgram()
        {
            e.OpenConsole(RoutePanel, "Operate the order lines");
            // Order 0 gets signal 3, order 1 signal 0, order 2 signal 1 and order 3 signal 2.
            foreach (var (order, signal) in signals.Index())
                e.Plug(order, signal);

            // It closes by itself when the last of them leads somewhere.
            e.RunSeconds(2.5);
            e.ReadLines();
            if (!Sleuth.IsFree)
                e.Press("escape");
            e.Settle().OpenConsole(ProgramPanel, "Operate the program");
            // The way is sought again from the real sockets after each slide. NextMove gives null
            // once the connectors stand where they should, which ends the loop as well.
            while (!Program.IsRight && NextMove() is var (connector, way))
                e.Slide(connector, way);

            // A right one says so, and closes as well.
            e.RunSeconds(2.5);
            e.ReadLines();
            if (!Sleuth.IsFree)
                e.Press("escape");
            e.Settle();
        }

        // It may be open already.
        private void OpenConsole(float x, string verb)
        {
            if (Sleuth.IsFree)
                e.GoAlong(x).Do(verb);
            e.RunSeconds(1.5);
        }

        private void Carry(ElectromagneticObject box, int to)
        {
            if (box.CurPostionIndex == to)
                return;
            // Both points are fixed before the first move, so the box's own index is not read
            // again while it hangs. The first "e" takes the box and the second lets it go.
            foreach (var point in (int[])[box.CurPostionIndex, to])
            {
                for (var moves = 0; Crane.CurPointIndex != point; moves++)
                {
                    // Since only "right" is pressed, a way from 2 to 0 relies on the trolley
                    // coming round; if three moves have not brought it to the point, the test
                    // fails here.
                    Assert.True(moves < Points, $"The trolley does not come to point {point}.");
                    e.Order("right");
                }
                e.Order("e");
            }
        }

        // Until the crane is done, past what Ida has to say to it.
        private void Order(string key)
        {
            for (e.Press(key).RunSeconds(0.3); Crane.OrderExecuteConsole.IsLoseControl && IsShown("HandConsole/View"); e.RunSeconds(0.5))
            {
                if (IsShown("Lines/Box"))
                    e.Press("e");
            }
        }

        private void Plug(int order, int signal)
        {
            if (Routes.OutputLineList[order].ConnectedLine == Routes.InputLineList[signal])
                return;
            // With a mouse, orders 0 and 2 are dragged and orders 1 and 3 clicked, so both ways of
            // plugging are played.
            if (Player.Of(e).HasMouse && order % 2 == 0)
            {
                // A wire is pulled over, or taken and put.
                var panel = Need("MagnetCrane").Need("Routes/View");
                new Hand(e, hasMouse: true).Drag(EndOf(panel.Need("Orders/" + Routes.OutputLineList[order].Object.Name)), panel.Need("Signals/" + Routes.InputLineList[signal].Object.Name));
                e.Run(6);
                return;
            }
            Choose(() => Routes.CurOutputLineIndex, order, "Orders", Routes.OutputLineList[order]);
            Choose(() => Routes.CurInputLineIndex, signal, "Signals", Routes.InputLineList[signal]);

            // By what hangs from it, if it is cut.
            static SceneObject EndOf(SceneObject line) => line.Need("Cut") is { Active: true } cut ? cut : line;

            void Choose(Func<int> focus, int place, string column, Component line)
            {
                if (Player.Of(e).HasMouse)
                    e.Click(Need("MagnetCrane").Need($"Routes/View/{column}/{line.Object.Name}"));
                // Only "down" is pressed, so a place above the focus is reached by coming round.
                while (!Player.Of(e).HasMouse && focus() != place)
                    e.Press("down").Run(4);
                if (!Player.Of(e).HasMouse)
                    e.Press("e");
                e.Run(6);
            }
        }

        private void Slide(int connector, int way)
        {
            var (one, console) = (Program.LineConnectors[connector], Program);
            if (Player.Of(e).HasMouse)
            {
                e.Click(one.Object);
                e.Run(6);
                e.Click((way < 0 ? one.UpMoveButton : one.DownMoveButton)!.Object);
                e.Run(6);
                return;
            }
            while (console.CurSelectConnector != one)
                e.Press(one.Object.Position.Y > console.CurSelectConnector!.Object.Position.Y ? "up" : "down").Run(4);
            e.Press("e").Run(4);
            e.Press(way < 0 ? "up" : "down").Run(4);
            // The move may have completed the program, and then the connector needs no second "e"
            // to be let go.
            if (!console.IsRight)
                e.Press("e").Run(4);
        }
    }

    // The first of the shortest way: some sockets are taken while others are.
    private static (int Connector, int Way)? NextMove()
    {
        // A breadth-first search over the sockets of the connectors. Each state carries the first
        // move that led to it, and that move alone is returned.
        var (start, all) = (Program.LineConnectors.ConvertAll(static one => one.CurFittedSocketIndex), Program.SocketList);
        var (seen, open) = (new HashSet<string>(), new Queue<(List<int> At, (int, int)? First)>([(start, null)]));
        while (open.TryDequeue(out var state))
        {
            if (state.At.SequenceEqual(sockets))
                return state.First;
            // A state met again fails to add its move 0 and is left at once, so no state is
            // expanded twice.
            for (var move = 0; move < 2 * start.Count && seen.Add($"{string.Join(' ', state.At)}/{move}"); move++)
            {
                // Move 0 is connector 0 by -1, and move 5 is connector 2 by +1.
                var (connector, way) = (move / 2, 2 * (move % 2) - 1);
                var to = state.At[connector] + way;
                if (to >= 0 && to < all.Count && !state.At.Where((_, other) => other != connector).Any(taken => Share(all[taken], all[to])))
                    open.Enqueue(([.. state.At.Select((at, i) => i == connector ? to : at)], state.First ?? (connector, way)));
            }
        }
        throw new InvalidOperationException("The program cannot be set.");

        // Two connectors may not stand on sockets that have an order line or a signal line in
        // common.
        static bool Share(OrderOutputConsole.SocketInfo one, OrderOutputConsole.SocketInfo other) =>
            one.OrderOutputLineList.Intersect(other.OrderOutputLineList).Any() || one.SignalInputLineList.Intersect(other.SignalInputLineList).Any();
    }
}
