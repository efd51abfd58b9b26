using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class DartsTests
{
    [Fact]
    public void TheSightStaysWhereItIsWhileTheHelpIsRead()
    {
        const int Darts = 12004600;
        using var e = Start().In(MailQuay);
        Solution.Of(Darts).Prepare();
        LittleGameManager.Instance.OpenGame(Darts);
        e.ReadLines().Keys.Hold("right");
        e.RunSeconds(0.4);
        e.Keys.Release("right");
        e.RunSeconds(0.2);
        var sight = new Hand(e, hasMouse: false).Board.GetBelow<DartsSightVane>()!;
        var place = sight.Object.Position;
        e.Press("h").RunSeconds(1);
        Assert.True(HelpPanel.IsShown);
        e.ReadLines().RunSeconds(0.5);
        Assert.Equal(place, sight.Object.Position);
    }
}
