using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>Back is back everywhere: Esc, a pad's B and the mouse's right button all close what lies on top, and then ask about the puzzle.</summary>
public sealed class BackPuzzleTests : PuzzleTests
{
    private const int MostPages = 6, FramesOfAPress = 9;

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void EachWayBackClosesWhatLiesOnTop(int puzzle)
    {
        using var e = Open(puzzle, out var solution);
        PlayHalfway(e, solution);
        var pad = e.Pad();
        foreach (var (way, down, up) in new (string, Action, Action)[]
        {
            ("Esc", () => e.Keys.Hold("escape"), () => e.Keys.Release("escape")),
            ("B", () => pad.Hold("B"), () => pad.Release("B")),
            ("right button", () => e.Mouse.Down(1), () => e.Mouse.Up(1)),
        })
        {
            if (!IsOpen)
                Begin(e.Settle(), solution);
            for (var pages = 0; IsOpen && CommonlyUseExitView.Instance is not { IsOpening: true }; pages++)
            {
                Assert.True(pages < MostPages, $"The {way} does not lead out.");
                StripPuzzleTests.Settle(e);
                if (!IsOpen)
                    break;
                Press();
            }
            if (!IsOpen)
                continue;
            Press();
            Assert.False(CommonlyUseExitView.Instance!.IsOpening, $"The {way} does not answer the question.");

            // As hands do: it lasts, and the mouse moves meanwhile.
            void Press()
            {
                down();
                for (var frame = 0; frame < FramesOfAPress; frame++)
                {
                    e.Mouse.MoveTo(Screen.Width / 2 + frame, Screen.Height / 2);
                    e.Run(1);
                }
                up();
                e.RunSeconds(0.6);
            }
        }
    }

    [Fact]
    public void APuzzleThatBeginsAnewWhileSheIsAskedCanStillBeLeft()
    {
        var asked = 0;
        VisitEach<RebuiltGame>((e, _) =>
        {
            LittleGameViewEx.AskToLeave();
            e.RunSeconds(0.4);
            if (LittleGameViewEx.Instance!.Playing is not { } row || CommonlyUseExitView.Instance is not { IsOpening: true })
                return;
            asked++;

            // A line that it begins with would take the question's place.
            row.DialogTextList.Clear();
            EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnResetLittleGame, row, row.UseTemplateId);
            e.ReadLines();
        });
        Assert.True(asked > 4, $"Asked in {asked}.");
    }

    [Fact]
    public void WhoPullsAtTheWayOutPressesNothing()
    {
        var boards = new HashSet<Type>();
        VisitEach<IPointerDrop>((e, board) =>
        {
            boards.Add(board.GetBelow<IPointerDrop>()!.GetType());
            StripPuzzleTests.Settle(e);
            var hand = new Hand(e, hasMouse: true);
            var things = VirtualPointer.FindTargets(board).ConvertAll(static target => target.Thing);
            var ways = things.FindAll(static thing => thing.Parent!.Name == "Ways" && thing.Get<Button>() is not null);
            var pieces = things.FindAll(static thing => thing.GetAbove<LittleGameMouseOperView>() is null);
            Assert.NotEmpty(ways);
            foreach (var way in ways)
            {
                foreach (var thing in pieces.Take(3).Concat(ways).Where(thing => thing != way))
                {
                    hand.Drag(way, thing);
                    hand.Drag(thing, way);
                    Assert.False(HelpPanel.IsShown || CommonlyUseExitView.Instance!.IsOpening, $"{way.Name} and {thing.Path}");
                }
            }
        });
        Assert.True(boards.Count >= 7, string.Join(", ", boards));
    }

    [Fact]
    public void BackFromThePrintsOnlyLeadsToTheFrames()
    {
        using var e = Open(12003200, out _);
        StripPuzzleTests.Settle(e);
        e.Press("e").RunSeconds(0.6);
        var game = Scene.FindComponent<FingerprintInvestigationGame>()!;
        Assert.Equal(FingerprintInvestigationGame.InputType.OnPrintViewSelect, game.CurInputType);

        e.Press("escape").RunSeconds(0.6);

        Assert.Equal(FingerprintInvestigationGame.InputType.OnVerifyViewSelect, game.CurInputType);
        Assert.False(CommonlyUseExitView.Instance is { IsOpening: true });
    }

    /// <summary>Opens all puzzles of that kind, one after the other, and leaves them again.</summary>
    internal static void VisitEach<T>(Action<HeadlessSession, SceneObject> visit)
        where T : class
    {
        using var e = Start(Controls.Mouse).In(MailQuay);
        foreach (var row in DataConfigContainer.Tables.LittleGame.Where(static row => Resources.Load<Template>(LittleGameConfig.TemplateOf(row))!.Peek<T>() is not null).ToList())
        {
            var solution = Solution.Of(row.ID);
            solution.Prepare();
            Begin(e, solution);
            visit(e, new Hand(e, hasMouse: true).Board);
            Leave(e);
            e.Settle();
        }
    }
}
