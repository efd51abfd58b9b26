/*
 * Saves at known places, loads from a list in play or on the title, and tells by Ida's position
 * which save came back. Tests that restart the game pass the same temporary folder to both
 * sessions and dispose the first before the second begins. Others stay in one session, and two
 * open a level through the StageManager instead of a save.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.UI;

public sealed class SaveListTests : IDisposable
{
    private const string Menu = "Title/LoginButtons/Entries";

    /// <summary>What is saved sooner takes the place of the last one.</summary>
    private const double AnotherMoment = 31;

    /// <summary>
    /// Belongs to one test, since xUnit makes a new instance of the class for each, and is removed
    /// with it.
    /// </summary>
    private readonly TempFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void AnOlderQuickSaveIsLoadedInPlayEvenWithABrokenPicture()
    {
        using var e = SaveTwice(Start(data).In(MailQuay));
        // The list has the newest first, so index 1 is the save made at 9.6.
        ArchiveManager.Instance.GetFastArchiveDataList()[1].ScreenShot = "not a picture";
        // Tab, three steps down and E open the list; right goes to the older save, E asks, left
        // goes from No to Yes and E confirms.
        e.Press("tab", "down", "down", "down", "e").UntilShown("FastArchiveView").Press("right", "e", "left", "e").Run(300);
        Assert.Equal((9.6f, false, true, 1), (Ida.GetPosition().X, Has(11010001), IsFree, Clock.TimeScale));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void TheSaveThatWasClickedIsLoadedAndNotTheOneBelowTheYes()
    {
        using var e = Start(data).In(MailQuay);
        // Five saves need five triggers of the same event, which the count of 9 leaves room for.
        AddRows(new EventExDefine { ID = 101, MaxTriggerCount = 9, SaveToArchive = true });
        for (var x = 3; x < 8; x++)
        {
            // Waits until the save is written and then beyond the span in which the next would
            // replace it, so that five entries remain.
            e.At(x).Push(101).Settle().UntilSaved();
            e.RunSeconds(AnotherMoment);
        }
        e.Press("tab", "down", "down", "down", "e").UntilShown("FastArchiveView").RunSeconds(1);
        Assert.Equal("1. Four minutes past six", Shown<LoadGameItem>().ElementAt(1).ChapterText.Content);
        var reader = new Reader(e);
        reader.Read(Need("FastArchiveView"));
        reader.HasNoComplaint();
        // The saves stand at 7, 6, 5, 4 and 3 from the newest on, so the second entry is the one
        // at 6. Had the Yes passed its click on to the list, another place would be loaded.
        e.Click(Shown<LoadGameItem>().ElementAt(1).Object);
        e.RunSeconds(0.5);
        e.Click(Shown<NewGameTipView>().Single().ConfirmButton.Object);
        e.Run(300);
        Assert.Equal(6, Ida.GetPosition().X, 0.1f);
    }

    [Fact]
    public void WhatTheOldGameSavesWhileTheListClosesDoesNotTakeThePlaceOfTheChosenSave()
    {
        using var e = SaveTwice(Start().In(MailQuay));
        // The short wait leaves the event pending when it is pushed under the open list, so its
        // save can come while that closes.
        AddRows(new EventExDefine { ID = 101, TriggerWaitTime = 0.01f, SaveToArchive = true });
        e.Press("tab", "down", "down", "down", "e").UntilShown("FastArchiveView").Push(101).Press("right", "e", "left", "e").Run(300);
        // Ida stands where the chosen save was made, while the entry in front holds 3, where the
        // old game stood.
        Assert.Equal((9.6f, 3), (Ida.GetPosition().X, ArchiveManager.Instance.GetFastArchiveDataList()[0].Data!.Player!.PlayerPosX));
    }

    [Theory]
    [InlineData("QuickSaves", "FastArchiveView", 3)]
    [InlineData("SavePoints", "NodeArchiveView", 9.6f)]
    public void TheTitleLoadsWhatIsChosenOnlyAfterAsking(string entry, string view, float x)
    {
        using (var first = Start(data).ToLevel())
            first.At(9.6f).Push(42).Settle().At(3).UntilSaved();
        using var e = Start(data).ToMenu();
        e.Click(Need($"{Menu}/{entry}"));
        // Takes the mouse off the entries, so that the keys alone decide what is chosen.
        e.Mouse.MoveTo(0, 0);
        // The first E asks and the second accepts No, which has the focus; so the question is gone
        // and the list still there.
        e.UntilShown(view).Press(entry == "SavePoints" ? ["right"] : []).Press("e", "e");
        Assert.Equal((true, false), (IsShown(view), IsShown($"{view}/Confirm")));
        e.Press("e", "left", "e").UntilLevelIsSeen().Settle();
        Assert.Equal((x, RoleClothes.CleanWithHat), (Ida.GetPosition().X, Ida.NowRoleClothes));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void SavePointsStandInTheOrderOfTheStoryWhateverWasPlayedFirst()
    {
        using (Start(data).ToLevel())
        {
            // Saved out of order on purpose. The fifth point that is expected, 11010001, is not
            // among these and comes from reaching the level.
            foreach (var node in (int[])[11004003, 11020002, 11010003, 11004001])
                PlayerSys.Instance.SaveArchieve(savePosition: true, node);
        }
        using var e = Start(data).ToMenu();
        e.Click(Need($"{Menu}/SavePoints"));
        e.UntilShown("NodeArchiveView");
        // The order is not that of the numbers: 11020002 stands before 11004001.
        Assert.Equal([11010001, 11010003, 11020002, 11004001, 11004003], Shown<NodeArchiveItem>().Select(static point => point.NodeDef!.ID));

        // Those that she has not come to yet have their places among them.
        Assert.Equal([3, 3, 3], Shown<NodeArchiveGroup>().Select(static group => group.Grid.Object.Children.Length));
    }

    [Fact]
    public void TheThirdChapterCanBeChosenAndLeadsToTheFourth()
    {
        const int TramStreet = 1104, Record = 11003001, TheEnd = 11103063;
        using var e = Start(data).ToMenu().Press("down", "e").UntilShown("ChapterSelectWin");
        // Two steps to the right lead from the first chapter to the third.
        for (var chapter = 1; chapter < 3; chapter++)
            e.Press("right").RunSeconds(1);
        e.Press("e").UntilLevelIsSeen().Settle();
        Assert.Equal((TramStreet, true, true), (LevelManager.Instance.LevelId, Has(11000001), Has(Record)));
        e.Push(TheEnd).RunUntil(() => LevelManager.Instance.LevelId == HarbourOffice, maxFrames: 3000);
        e.UntilLevelIsSeen();
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void ALevelCanBeOpenedByItsNumber()
    {
        using var e = Start().In(MailQuay);
        StageManager.Instance.Init();
        e.Run(4);
        // Return takes the level that the view proposes, which is PowerHouse.
        e.Press("space").UntilShown("StartView").Press("return");
        e.RunUntil(() => LevelManager.Instance.LevelId == PowerHouse);
        Assert.Empty(e.Settle().WalkTo(3).Errors());
    }

    [Fact]
    public void ALevelCanBeChosenFromTheirList()
    {
        using var e = Start().In(MailQuay);
        StageManager.Instance.Init();
        e.Run(4);
        e.Press("space").UntilShown("StartView").RunSeconds(0.5f);
        e.Click(Need("StartView/Choose"));
        e.Run(5);
        // This return only writes the chosen number into the field; the one after the check opens
        // the level.
        e.Press("down", "return").Run(5);
        Assert.Equal($"{HarbourOffice}", Need("StartView/Level").Need<InputField>().Text);
        e.Press("return").RunUntil(() => LevelManager.Instance.LevelId == HarbourOffice);
    }

    /// <summary>
    /// Leaves two quick saves, the one at 3 in front of the one at 9.6. The wait between them keeps
    /// the second from replacing the first.
    /// </summary>
    private static HeadlessSession SaveTwice(HeadlessSession e)
    {
        e.At(9.6f).Push(42).Settle().RunSeconds(AnotherMoment);
        return e.At(3).Push(52).Settle();
    }
}
