using Duskwharf.ReasoningSystem;

namespace Duskwharf.Tests.Detective;

/// <summary>What a chapter asks of a detective: to search a picture, and to put the findings together.</summary>
internal static class CaseWork
{
    extension(HeadlessSession e)
    {
        /// <summary>Finds all there is, with both of her eyes, and leaves.</summary>
        public void SearchPicture()
        {
            var presses = 0;
            for (e.RunSeconds(0.7); !InquirySystemManager.Instance!.IsShown; e.RunSeconds(0.7))
            {
                Assert.True(presses++ < 30, "There is no picture.");
                e.Press("e");
            }
            foreach (var pattern in Enum.GetValues<InquiryPattern>())
            {
                InquiryTests.Read(e);

                // Whoever has searched before has less to find.
                if (InquirySystemManager.Instance!.CombinationButton.Object.Active)
                    break;
                if (InquirySystemManager.Instance.PatternIcon.Pattern != pattern)
                    e.Press("c");
                InquiryTests.Search(e, Player.Of(e).HasMouse);
            }
            InquiryTests.Read(e);
            e.Press("g").RunSeconds(1);
            InquiryTests.Read(e);
            InquiryTests.Leave(e);
        }

        public HeadlessSession SolveGearBoard()
        {
            e.StartTheRightTrain().RunUntil(static () => !CaseReductionManager.Instance!.GamePlayViewRoot.Active, 3000);
            return e;
        }

        /// <summary>Each gear goes to the bearing of its own place. What she has tried before is in the way.</summary>
        public HeadlessSession StartTheRightTrain()
        {
            var bench = CaseReductionManager.Instance!;
            e.Press("c").RunSeconds(1);
            if (bench.IsUIOpen)
                e.Press("e").RunSeconds(1);
            var (hand, board) = (new Hand(e, Player.Of(e).HasMouse), bench.UnderwayCaseView!);
            var homes = board.Object.Need("GearRackList/Operational").Children.Take(board.ConfigDataDefine.GearList.Count).ToList();
            var bearings = board.Object.Need("BearingList").Children;
            var misplaced = homes.Index().Where(home => home.Item.GetBelow<GearRack>()!.CurPairBearing?.Object != bearings[home.Index]).ToList();
            foreach (var (_, home) in misplaced.Where(static home => home.Item.GetBelow<GearRack>()!.CurPairBearing is not null))
                hand.Drag(home.GetBelow<GearRack>()!.Object, home);
            foreach (var (place, home) in misplaced)
            {
                if (Device.IsPhone)
                    e.DragBesideTheFinger(home.GetBelow<GearRack>()!, bearings[place].Position.XY);
                else
                    hand.Drag(home.GetBelow<GearRack>()!.Object, bearings[place]);
            }
            hand.Click(bench.ReductionButton.Object);
            return e;
        }

        // The gear rides up and to the left of the finger, which would hide it.
        private void DragBesideTheFinger(GearRack gear, Vector2 place)
        {
            var aside = gear.Radius + 0.2f / gear.Radius;
            e.Mouse.MoveTo(gear.Object);
            e.Run(2);
            e.Mouse.Down();
            e.Run(2);
            for (var part = 0; part < 2; part++)
            {
                e.Mouse.MoveTo(CaseReductionManager.Instance!.ViewCamera.ToScreen(place + new Vector2(aside, -aside)));
                e.Run(5);
            }
            e.Mouse.Up();
            e.Run(5);
        }

        public HeadlessSession SolveTheCaseOfTheBarge()
        {
            e.RunSeconds(1);
            foreach (var piece in (string[])["Weight", "Friday", "Brake", "Print", "OldCall", "OldCall/Analyze/Reading0", "NewBook", "FundGone", "LightOut", "Debt", "NobodyMeant"])
            {
                e.Choose(piece);
                e.RunSeconds(0.8);
            }
            return e.ReadLines();
        }

        // A finger's first tap selects a piece, and the next one acts on it.
        private void Choose(string piece)
        {
            var board = ReasoningSystemManager.Instance!.UnderwayGraph!.Object;
            var found = new[] { "Clews/", "Inferences/", "Conclusions/" }.Select(container => board.Find(container + piece)).First(one => one is not null)!;

            // The readings stay folded once she has chosen one.
            if (found.Parent!.Get<CanvasGroup>() is { BlocksPointer: false })
                return;
            if (!Player.Of(e).HasMouse)
            {
                e.Steer(found).Press("e").RunSeconds(0.5);
                return;
            }
            for (var clicks = !e.Mouse.IsFinger || Selection.Current == found ? 1 : 2; clicks > 0; clicks--)
            {
                e.Click(found);
                e.RunSeconds(0.8);
            }
        }
    }
}
