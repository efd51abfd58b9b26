/*
 * Checks what goes on around the dart throwing: reading the help must neither move the sight nor
 * throw a dart, the buttons answer to mouse and gestures, and leaving an untouched game raises no
 * question. AtTheBoard prepares and opens the game and reads its first lines away, so each test
 * starts with the board in play.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class DartsTests
{
    [Fact]
    public void TheSightStaysWhereItIsWhileTheHelpIsRead()
    {
        using var e = AtTheBoard(Controls.Keys);
        // The sight is moved first and given time to rest, so that its place is one she chose and
        // not the one it starts from.
        e.Keys.Hold("right");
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

    [Fact]
    public void TheKeyOfTheHelpThrowsNoDart()
    {
        using var e = AtTheBoard(Controls.Keys);
        // Brings the sight over the board, where a key taken for a throw would really send the
        // dart.
        e.Hold("right", until: static () => Button("Sight").LocalPosition.X > -1);
        e.Keys.Hold("h");
        e.Run(4);
        e.Keys.Release("h");
        e.RunSeconds(1);
        Assert.True(HelpPanel.IsShown);
        Assert.False(Dart.Active);
    }

    [Theory]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void TheButtonUnderTheHandIsTheOneThatAnswers(Controls controls)
    {
        using var e = AtTheBoard(controls);
        e.Touch().Click(Button("Exit"));
        e.RunSeconds(0.5);
        Assert.True(CommonlyUseExitView.Instance is { IsOpening: true });
        // Refusing to leave shuts the question and keeps the game open, which the click on the
        // help button needs.
        e.Click(CommonlyUseExitView.Instance!.NegativeButton.Object);
        e.RunSeconds(1);
        e.Click(Button("Help"));
        e.RunSeconds(0.5);
        Assert.True(HelpPanel.IsShown);
    }

    [Fact]
    public void KeysThatDoNothingAreNoReasonToAskWhoeverLeaves()
    {
        using var e = AtTheBoard(Controls.Keys);
        e.Press("tab", "q").RunSeconds(1);
        // No game is being played any more, so the q has led straight out although tab was pressed
        // before it.
        Assert.Null(LittleGameViewEx.Instance!.Playing);
    }

    private static SceneObject Dart => Button("Nail/Board/Dart");

    private static SceneObject Button(string name) => Need("Darts(Clone)/" + name);

    private static HeadlessSession AtTheBoard(Controls controls)
    {
        const int Darts = 12004600;
        var e = Start(controls).In(MailQuay);
        Solution.Of(Darts).Prepare();
        LittleGameManager.Instance.OpenGame(Darts);
        return e.ReadLines();
    }
}
