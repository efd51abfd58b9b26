/*
 * Checks the files on people and cases: how the story fills them, how the folder in the game shows
 * them, and how the title menu and the album do. Triggers or HistoryManager put entries into the
 * model, and the tests then read either the model or the texts on the screen. Many tests walk
 * through the views by key, mouse or finger, with waits in which a page can open. Where something
 * has to outlast a session, a temporary folder is shared and the first session saves before it
 * ends.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Detective;

public sealed class FileTests
{
    private const int Pell = 11000002, Tam = 11000005, Claim = 11007910;
    private const int PellsFile = 11007600, TheTruthAboutPell = 11007620, TamsFile = 11007603, TamIsFound = 11007660, ClaimFound = 11007640;
    private const int AlibiOfPell = 11007103, TruthAboutPell = 11007104;

    private static HistoryModel Model => HistoryModel.Instance;

    private static FileSystemView Folder => FileSystemView.Instance!;

    [Fact]
    public void WhatTheStoryTellsGoesIntoTheFiles()
    {
        using var e = Start().In(MailQuay);
        Assert.Null(Model.GetNpcHistoryInfo(Pell));
        // The same trigger runs twice, and Single below holds only if that makes no second file.
        e.Push(PellsFile).Push(PellsFile);
        var file = Assert.Single(Model.GetAllShowNpcInfo());
        Assert.Equal((Pell, 61, true, true, false), (file.NpcId, file.Age, file.AgeIsShow, file.IsNew, file.IsHot));
        // The entry is already known to the model but hidden. Its own trigger uncovers it, and
        // marks the file as hot.
        Assert.True(Model.GetHistoryIsHide(TruthAboutPell));

        e.Push(TheTruthAboutPell);
        Assert.Equal((false, true), (Model.GetHistoryIsHide(TruthAboutPell), file.IsHot));

        e.Push(TamsFile);
        var tam = Model.GetNpcHistoryInfo(Tam)!;
        // The values are copied out first, because the trigger changes this same file object.
        // Compared with itself afterwards, it could show no difference.
        var (name, job, entries) = (tam.Name, tam.Job, tam.HistoryList.Count);
        e.Push(TamIsFound);
        Assert.Equal((name, entries, true), (tam.Name, tam.HistoryList.Count, tam.JobIsShow));
        Assert.NotEqual(job, tam.Job);
    }

    [Fact]
    public void AllThatIsKnownOfSomebodyFitsOnTheirPage()
    {
        using var e = Start().In(MailQuay);
        // The fullest case there can be: every entry is opened and every person whom an event adds
        // is put in, so that each page holds all it may ever have to show.
        foreach (var row in DataConfigContainer.Tables.NpcHistory)
            HistoryManager.Instance.SetHistoryIsOpen(row.ID, true);
        foreach (var found in DataConfigContainer.Tables.EventEx.Where(static row => row.AddNpcHistoryList.Count > 0).ToList())
            HistoryManager.Instance.AddNpcInfo(found.AddNpcHistoryList[0], [], true);
        Folder.Open();
        var tooLong = new List<string>();
        foreach (var language in Enum.GetValues<GameLanguage>())
        {
            LocalizationManager.Instance.CurLanguage = language;
            foreach (var file in Model.GetAllShowNpcInfo())
            {
                Folder.NpcInfoView.Lay(file.NpcId);
                // A text is too long when it wants over one unit more than its box has. In a box
                // 40 high, 41 passes and 41.5 doesn't. The texts are gathered with their language,
                // so one failure lists all of them.
                tooLong.AddRange(Folder.NpcInfoView.Object.AllBelow<Text>().Where(static text => text.PreferredHeight > text.Object.Rect.Height + 1).Select(text => $"{language}: {text.Content}"));
            }
        }
        Assert.Equal([], tooLong);
    }

    [Fact]
    public void ANewGameForgetsNobody()
    {
        using var e = Start().In(MailQuay).Push(PellsFile);
        ChapterManager.Instance.LoadChapterInfoInArchive(DataConfigContainer.Tables.Chapter[0].ID);
        // Loading the first chapter and resetting the managers is what could empty the files.
        // Pell, who was added before, must still be there.
        Main.Instance!.ResetGameManagerState();
        Assert.True(Model.HasNpcHistory(Pell));
        e.Run(1);
    }

    [Fact]
    public void WhatIsNotThereIsSaidAndChangesNothing()
    {
        using var e = Start().In(MailQuay);
        HistoryManager.Instance.AddNpcInfo(7, [], true);
        HistoryManager.Instance.SetHistoryIsOpen(7, true);
        HistoryManager.Instance.SetNpcHistoryItemIsShow(Pell, HistoryType.Open_Birthday, true);
        HistoryManager.Instance.OverrideNpcInfo(Pell, Tam);
        // Each of the four calls names something that isn't there: an unknown id, or a file on
        // Pell that has not been made. Each must report one error and return, leaving the model
        // empty.
        Assert.Equal(4, e.Errors().Length);
        Assert.Empty(Model.GetAllRequiredHistory());
    }

    [Fact]
    public void TheFolderIsReadWithKeysAlone()
    {
        using var e = Start().In(MailQuay).Push(PellsFile).Push(ClaimFound);
        Assert.True(Folder.IsHaveNewFiles);
        e.Press("tab");
        e.RunSeconds(0.5);
        e.Click(Need("FileSystem/Button/ClickRect"));
        e.RunSeconds(0.4);
        // Game time stands still while the folder is open. The end of the test checks that it runs
        // again.
        Assert.Equal(0, Clock.TimeScale);

        // Into the people; the first of them is Pell.
        e.Press("right", "e");
        e.RunSeconds(0.3);
        Assert.Equal("Osmund Pell", TextAt("Files/View/Person/Name"));
        e.Press("q");
        e.RunSeconds(0.4);

        // Back to the column, down to the case, and in.
        e.Press("left", "down", "right", "e");
        e.RunSeconds(0.3);
        Assert.Equal("Claim 4471", TextAt("Files/View/Document/Typed/Name"));
        // Two files were new, the person's and the claim's. The mark goes once both have been
        // opened.
        Assert.False(Folder.IsHaveNewFiles);

        // Steps back until nothing is open. If something were left that holds the time, the scale
        // below would not be 1 again.
        for (var presses = 0; presses < 5; presses++)
        {
            e.Press("q");
            e.RunSeconds(0.5);
        }
        e.Settle();
        Assert.Equal(1, Clock.TimeScale);
    }

    [Fact]
    public void AFingerPullsAPageOnThatIsLongerThanItsWindow()
    {
        using var e = Start(Controls.Gestures).In(MailQuay).Push(ClaimFound);
        Folder.Open();
        e.RunSeconds(0.5);
        // The second tab holds the cases, the first the people.
        var theCase = Folder.CategoryItemListView.ItemList[1];
        e.Click(theCase.ButtonGraphic.Object);
        e.RunSeconds(0.4);
        e.Click(theCase.ItemListView!.ItemList[0].Object);
        e.RunSeconds(0.4);
        var (window, text) = (Need("Typed/Window").Rect, Need("Typed/Window/Body").Rect);
        // Fifteen lines make the text longer than its window, whatever the document itself says.
        // The step after it comes before the drag, so that the page is pulled at its new length.
        text.Object.Need<Text>().Content = string.Join('\n', Enumerable.Repeat("See overleaf.", 15));
        e.Step();
        new Hand(e, hasMouse: true).Drag(window.Object, Need("Typed/Name"));
        // The page stops when its end meets the lower edge of the window. A text 500 high in a
        // window of 300 can move by 200 and no further, however far the finger goes.
        Assert.Equal(text.Height - window.Height, text.AnchoredPosition.Y, 0.5);
    }

    [Fact]
    public void ItOpensAtTheFirstFileOfEachTabAndNothingThatIsDrawnRunsThroughTheWords()
    {
        using var e = Start().In(MailQuay);
        foreach (var found in DataConfigContainer.Tables.EventEx.Where(static row => row.AddNpcHistoryList.Count > 0).ToList())
            HistoryManager.Instance.AddNpcInfo(found.AddNpcHistoryList[0], [], true);
        Folder.Open();
        e.RunSeconds(0.5);
        // No file has been clicked yet, so this is the one that the folder opens at by itself.
        Assert.Equal("Osmund Pell", TextAt("Files/View/Person/Name"));
        var reader = new Reader(e);
        foreach (var tab in Folder.CategoryItemListView.ItemList)
        {
            e.Click(tab.ButtonGraphic.Object);
            e.RunSeconds(0.4);
            // Read once for the tab and again for each of its files, as every click lays out
            // another page.
            reader.Read(Folder.Object);
            foreach (var file in tab.ItemListView!.ItemList)
            {
                e.Click(file.Object);
                e.RunSeconds(0.4);
                reader.Read(Folder.Object);
            }
        }
        reader.HasNoComplaint();
    }

    [Fact]
    public void TheTitleListsThemAsWell()
    {
        using var data = new TempFolder();
        using (var first = Start(data).In(MailQuay).Push(ClaimFound).Push(PellsFile).Push(TheTruthAboutPell))
        {
            HistoryManager.Instance.SetHistoryIsOpen(AlibiOfPell, true);
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            // The save must be complete before this session ends, or the second one would have
            // nothing to list at the title.
            first.UntilSaved();
        }
        using var e = Start(data).ToMenu();
        e.Click(Need("LoginButtons/Entries/History"));
        e.RunSeconds(1);
        Assert.Equal("Osmund Pell", Need("NpcHistoryNewView/NpcList").FindDeep("Content")!.Child(0).Need<Text>("Name").Content);
        // Somebody of whom nothing is known yet is listed without a name.
        Assert.Equal("???", Need("NpcHistoryNewView/NpcList").FindDeep("Content")!.Child(1).Need<Text>("Name").Content);
        var reader = new Reader(e);
        reader.Read(Need("NpcHistoryNewView"));

        // Over a text that is longer than its page, the wheel reads on, and does not turn to the next file.
        var text = Need("NpcHistoryNewView/NpcInfo/Scroll View").Need<ScrollView>();
        e.Mouse.MoveTo(text.Object);
        e.Run(2);
        e.Mouse.Wheel(-1);
        e.RunSeconds(0.3);
        // The wheel was turned over the text, so its offset has grown while the current file is
        // still Pell's. Had the list taken the wheel, the file would have changed.
        Assert.Equal((Pell, true), (Need("NpcHistoryNewView").Need<NpcHistoryNewView>().CurItem!.NPCDef.ID, text.Offset > 0));

        e.Press("x");
        e.RunSeconds(0.8);
        Assert.Equal((true, false), (IsShown("ImageTextHistoryView"), IsShown("NpcHistoryNewView")));
        reader.Read(Need("ImageTextHistoryView"));
        reader.HasNoComplaint();
        var documents = Need("ImageTextHistoryView");
        Assert.False(documents.Need("NpcList/Arrow/Slider").Active);
        // The slider is hidden while the groups are closed. Opening all of them makes the list
        // long enough to need it.
        documents.Need<ImageTextHistoryView>().GroupList.ForEach(static group => group.Click());
        e.RunSeconds(0.3);
        Assert.True(documents.Need("NpcList/Arrow/Slider").Active);

        // Back by the key that the button names, and here again.
        Assert.Equal("PgUp", documents.Need("Button_Character").GetBelow<BoundKeyLabel>()!.Object.Need<Text>().Content);
        e.Press("page up");
        e.RunSeconds(0.8);
        Assert.Equal((false, true), (IsShown("ImageTextHistoryView"), IsShown("NpcHistoryNewView")));
        e.Press("x");
        e.RunSeconds(0.8);
        e.Press("escape");
        e.RunSeconds(0.6);
        Assert.Equal((false, true, 1), (IsShown("ImageTextHistoryView"), IsShown("Title/LoginButtons"), Clock.TimeScale));
    }

    [Fact]
    public void TheAlbumOpensItsChaptersByTheSettingAndHandsOutAPicture()
    {
        using var data = new TempFolder();
        // A bare session writes the settings into the data folder, so they are there before the
        // real one starts.
        using (Bare(data))
        {
            Stored.SetInt("AgentId", Brask.AppInfo.DomesticHost);
            Stored.SetInt(AlbumSystemView.OpenGroupsKey, 9);
        }
        using var e = Start(data).In(MailQuay);
        var asked = 0;
        // Takes the place of the share panel and keeps the number of the picture it is asked to
        // share.
        Messenger.Lend(Messenger.OpenSharePanel, (int picture) => { asked = picture; });
        e.Press("tab");
        e.RunSeconds(0.5);
        e.Click(Need("Album/Button/ClickRect"));
        e.RunSeconds(0.5);
        // The setting asks for 9 groups, but 5 are shown, so a number that is too high must be cut
        // down and not cause a failure.
        Assert.Equal(5, Need("Album/View").AllBelow<AlbumGroup>().Count);

        Stored.SetInt(AlbumSystemView.OpenGroupsKey, 2);
        // Opened again because the setting was changed. Two groups of three pictures give the six
        // ids below.
        AlbumSystemView.Instance!.Open();
        e.Run(5);
        Assert.Equal([10011, 10012, 10013, 10021, 10022, 10023], Need("Album/View").AllBelow<AlbumItem>().Select(item => item.id));
        Assert.All(Need("Album/View").AllBelow<AlbumItem>(), item => Assert.NotNull(item.AlbumImage.Sprite));
        // The selection starts at the first picture, 10011, so one step to the right and the key
        // share 10012.
        e.Press("right", "e");
        Assert.Equal(10012, asked);
    }

    [Fact]
    public void ADocumentAndAnItemCanBeShownByThemselves()
    {
        using var e = Start().In(MailQuay).Push(ClaimFound);
        // The list holds a trigger that goes with the document. After it has been closed, that
        // trigger must have run once.
        UIManager.Instance!.OpenUI(UIType.UI_IMAGEFONTNEWVIEW, null, false, false, Claim, new List<int> { PellsFile });
        e.RunSeconds(0.4);
        Assert.Equal("Claim 4471", TextAt("ImageInfo/Information"));
        e.Press("escape").Settle();
        Assert.Equal(1, Triggers(PellsFile));

        var view = Templates.Make(Resources.Load<Template>("files/item_pages")!, Scene.Find("@ViewCanvas")).Need<InquiryView>();
        // An empty list gives the view nothing to show. It must report one error and leave the
        // player free, not stay open with no page.
        view.Show(true, []);
        Assert.Single(e.Errors());
        Assert.True(IsFree);
        // The test made this view itself, so it also removes it, and lets one step pass before the
        // session ends.
        view.Object.DestroyNow();
        e.Run(1);
    }
}
