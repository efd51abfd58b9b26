namespace Duskwharf.Tests.LittleGames;

/// <summary>Back is back everywhere: Esc, a pad's B and the mouse's right button all close what lies on top, and then ask about the puzzle.</summary>
public sealed class BackPuzzleTests : PuzzleTests
{
    private const int MostPages = 6;

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void EachWayBackClosesWhatLiesOnTop(int puzzle)
    {
        using var e = Open(puzzle, out var solution);
        PlayHalfway(e, solution);
        var pad = e.Pad();
        foreach (var (way, press) in new (string, Action)[] { ("Esc", () => e.Keys.Press("escape")), ("B", () => pad.Press("B")), ("right button", () => e.Mouse.Click(1)) })
        {
            if (!IsOpen)
                Begin(e.Settle(), solution);
            for (var pages = 0; IsOpen && CommonlyUseExitView.Instance is not { IsOpening: true }; pages++)
            {
                Assert.True(pages < MostPages, $"The {way} does not lead out.");
                StripPuzzleTests.Settle(e);
                if (!IsOpen)
                    break;
                press();
                e.RunSeconds(0.6);
            }
            if (!IsOpen)
                continue;
            press();
            e.RunSeconds(0.6);
            Assert.False(CommonlyUseExitView.Instance!.IsOpening, $"The {way} does not answer the question.");
        }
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
}
