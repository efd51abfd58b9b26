/*
 * Tests that puzzles which cannot start, and lines that come at an awkward moment, do not leave
 * her stuck. Rows with a mistake are added to the tables and opened like real ones, while the
 * other tests bring up a line as help closes or as she leaves.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class BrokenPuzzleTests
{
    private const int Broken = 900030;

    /// <summary>
    /// The text that the error must contain, and the row that causes it.
    /// </summary>
    public static TheoryData<string, LittleGameDefine> Rows => new()
    {
        { "LittleGame 900030: there is no template", new() { ID = Broken, Type = LittleGameType.Game_SpringLock, TemplateName = "Nope" } },
        { "没有找到启动小游戏接口: LittleGame 900030", new() { ID = Broken, Type = LittleGameType.Game_SpringLock, TemplateName = "kit/lamp" } },
        { "LittleGame 900030 cannot start with template id 7", new() { ID = Broken, Type = LittleGameType.Game_Circuit, UseTemplateId = 7 } },
        { "900031", new() { ID = Broken, Type = LittleGameType.Game_SpringLock, DialogTextList = { 900031 } } },
    };

    [Theory]
    [MemberData(nameof(Rows))]
    public void ARowThatCannotBePlayedIsOneErrorAndSheIsFree(string told, LittleGameDefine row)
    {
        using var e = Start().In(MailQuay).Settle();
        DataConfigContainer.Tables.LittleGame.Add(row);
        // The tables are written out and read in again, so the added row is found like any other.
        DataConfigContainer.AnalyzeConfig(TableFile.Write(DataConfigContainer.Tables));
        LittleGameManager.Instance.OpenGame(Broken);
        e.RunSeconds(1);
        // Single demands exactly one error, so a second one that follows from the first fails too.
        Assert.Contains(told, Assert.Single(e.Errors()));

        // A missing line costs the line, and not the puzzle.
        if (row.DialogTextList is not [])
            e.LeaveForGood().RunSeconds(1);
        // That she walks while the key is held shows that she has her controls back.
        var x = Ida.GetPosition().X;
        e.Keys.Hold("right");
        e.RunSeconds(1);
        Assert.True(Ida.GetPosition().X > x);
    }

    [Fact]
    public void ALineThatIsAskedForAsThePageOfHelpClosesCanBeRead()
    {
        const int FogHorn = 12005900;
        using var e = Start().In(MailQuay).Settle();
        LittleGameManager.Instance.OpenGame(FogHorn);
        e.RunSeconds(3);
        e.ReadLines().Press("h").RunSeconds(1);
        Assert.True(HelpPanel.IsShown);
        // No time is run here, so that the wait below catches the first moment without help.
        e.Press("escape");

        // The horn is not set, and says so when its rope is pulled.
        e.RunUntil(() => !HelpPanel.IsShown);
        for (var i = 0; i < 20; i++)
            e.Press("e");
        e.RunSeconds(1);
        Assert.True(e.ReadLines() is not null && LittleGameViewEx.Instance is { Playing: not null });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALineThatComesWhileSheIsLeavingDoesNotTakeHerKeys(bool hasSaidYes)
    {
        const int Clock = 12004500, LastLine = 12003211;
        using var e = Start().In(MailQuay).Settle();
        LittleGameManager.Instance.OpenGame(Clock);
        e.ReadLines().Touch().Press("escape").RunSeconds(0.6);
        // Either she has already answered and is on her way out, or the question is still open
        // when the line comes.
        if (hasSaidYes)
            e.Click(CommonlyUseExitView.Instance!.PositiveButton.Object);
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.DisplayDialogView, LastLine);
        e.RunSeconds(1);
        e.ReadLines();
        if (!hasSaidYes)
            e.LeaveForGood();
        // In both cases the world has to come to rest with the puzzle left.
        e.Settle();
    }
}
