using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

public sealed class HelpPageTests
{
    private const int SpringLock = 12002900, StationRoutes = 12003300;

    [Fact]
    public void ItLiesOverThePuzzleAndConfirmClosesItForGood()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(SpringLock);
        e.ReadLines();
        new Hand(e, hasMouse: true).Click("Strip/Ways/Help");
        Assert.True(HelpPanel.IsShown);

        // The second press is the puzzle's, and not that of the button which was clicked last.
        for (var presses = 0; presses < 2; presses++)
        {
            e.Press("e").Run(8);
            Assert.False(HelpPanel.IsShown);
        }
    }

    [Fact]
    public void APaperIsHeldUpByItsKeyAndPutBackWithoutLeaving()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(StationRoutes);
        e.ReadLines();
        var rule = new Hand(e, hasMouse: false).Board.GetBelow<LittleGameTip>()!;
        e.Keys.Hold("r");
        e.Run(20);
        Assert.False(rule.LineAnimator.Object.Active);
        e.Run(60);
        e.Keys.Release("r");
        Assert.True(rule.IsOpen);
        e.Press("escape").Run(60);
        Assert.Equal((false, false), (rule.IsOpen, CommonlyUseExitView.Instance is { IsOpening: true }));
    }
}
