using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

public sealed class HelpPageTests
{
    private const int SpringLock = 12002900;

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
}
