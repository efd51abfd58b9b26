/*
 * Takes a game through title and menu choices that put another in its place, and checks that its
 * progress is still among the saves. PlayInto makes such a game in the folder that data holds;
 * each way then runs on a copy of that save file, and Deeds turns saves into sets that can be
 * compared. LiveThrough supplies the progress, with events it adds to the tables itself. The other
 * tests go to ChapterManager and ArchiveManager for how a chapter begins, what a save's card shows
 * and whether a quick save outlasts repeated loading.
 */
using Duskwharf.Tests.Story;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.UI;

/// <summary>Whatever title and menu put in the place of her game, she can have it back.</summary>
public sealed class KeptGameTests : IDisposable
{
    private const string Menu = "Title/LoginButtons/Entries";

    /// <summary>
    /// xUnit makes a new instance for each case, so no two cases share this folder.
    /// </summary>
    private readonly TempFolder data = new();

    private static List<ChapterDefine> Chapters => DataConfigContainer.Tables.Chapter;

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void NoWayThroughTitleOrMenuLosesAGame(int place)
    {
        var hers = PlayInto(place);
        // Each way stops at the question whether to go ahead; the loop below answers it for all of
        // them.
        var ways = new Dictionary<string, Action<HeadlessSession>>
        {
            ["New game"] = static e => e.ToMenu().Click(Need($"{Menu}/NewGame")),
            ["Quick saves, at the title"] = static e =>
            {
                e.ToMenu().Click(Need($"{Menu}/QuickSaves"));
                e.RunSeconds(1.5);
                e.Click(Shown<SaveEntry>().Last().Object);
            },
            ["Save points"] = static e =>
            {
                e.ToMenu().Click(Need($"{Menu}/SavePoints"));
                e.RunSeconds(1.5);
                e.Click(Shown<SaveEntry>().First().Object);
            },
            ["Quick saves, in the menu"] = static e =>
            {
                e.ToLevel().Settle().Press("tab", "down", "down", "down", "e").RunSeconds(1.5);
                e.Click(Shown<SaveEntry>().Last().Object);
            },
        };
        for (var chapter = 0; chapter < 5; chapter++)
        {
            // A for loop has one variable for all its rounds. Without this copy each action would
            // run after the loop and find 5 in it.
            var card = chapter;
            ways[$"Chapter {chapter + 1}"] = e =>
            {
                e.ToMenu().Click(Need($"{Menu}/Chapters"));
                e.UntilShown("ChapterSelectWin");
                Scene.FindComponent<ChapterSelectWindow>()!.FocusIndex = card;
                e.Run(2);
                e.Click(Shown<Chapter>().ElementAt(card).Object);
            };
        }

        var lost = new List<string>();
        foreach (var (way, take) in ways)
        {
            // Every way gets a fresh copy, so what one way overwrites cannot be missed or found by
            // the next.
            using var folder = new TempFolder();
            File.Copy(data.SaveFile, folder.SaveFile);
            using var e = Start(folder);
            take(e);
            e.RunSeconds(0.5);
            e.Click(Shortcuts.Yes!);
            e.RunSeconds(1);
            e.UntilLevelIsSeen().Settle();

            // She goes on from there for a while, though not as far.
            LiveThrough(e, events: 7);
            Closing.Close(e);
            // Read from disk after closing, so only what was really written counts. Quick saves
            // and save points are searched, not the running game. A save may hold more than her
            // deeds, but none of them may be lacking.
            var root = ProtobufUtility.LoadBinaryFile<Archive>(folder.SaveFile)!;
            if (!root.FastArchiveDataList.Select(static one => one.Data!).Concat(root.NodeArchiveList.Select(static one => one.Data!)).Any(game => Deeds(game).IsSupersetOf(hers)))
                lost.Add(way);
        }
        Assert.Equal([], lost);
    }

    [Fact]
    public void AChapterBeginsAsSheCameToIt()
    {
        using var e = Bare();
        // Ten or more distinct event ids serve as marks: the first five for the chapters, the
        // tenth for something done later.
        var beside = DataConfigContainer.Tables.LittleGame.Where(static game => game is { Chapter: 0, SuccTriggerEvent: [_, ..] }).Select(static game => game.SuccTriggerEvent[0]).Distinct().ToList();
        foreach (var (place, chapter) in Chapters.Index())
        {
            // Each chapter is entered and then marked three ways, with an event, a notebook line
            // and a board game, so that a later start shows which chapters it remembers.
            ChapterManager.Instance.LoadChapterInfoInArchive(chapter.ID);
            Add(beside[place]);
            PlayerSys.Instance.Archive!.DilalogNotebookList.Add(new() { DialogList = { 1 + place } });
            PlayerSys.Instance.Archive.WhiteBoardClueGameData = new() { GameList = { new() { GameID = place } } };
        }

        // Back and forth, as she likes. What she would bring along from the chapter before is there, too.
        foreach (var (place, brings) in new[] { (3, 0), (0, 0), (4, 0), (1, 0), (2, 1) })
        {
            Assert.True(ChapterManager.Instance.BeginAnew(Chapters[place].ID));
            var state = PlayerSys.Instance.Archive!;
            // For place 3 the marks of chapters 0, 1 and 2 must be there and no others. The last
            // round goes from 1 straight on to 2, so the tenth mark, added in 1 the round before,
            // comes along too.
            Assert.Equal([.. beside[..place], .. beside[9..(9 + brings)]], state.GameEvent!.DataList.Where(static one => one.TriggerCount > 0).Select(static one => one.EventId).Intersect(beside));
            Assert.Equal(Enumerable.Range(1, place), state.DilalogNotebookList.SelectMany(static group => group.DialogList).Where(static line => line < 100));
            // The board remembers only the chapter before: 2 for place 3, and nothing, taken as
            // -1, for place 0.
            Assert.Equal(place - 1, state.WhiteBoardClueGameData?.GameList[0].GameID ?? -1);
            Add(beside[9]);
        }

        static void Add(int id) => PlayerSys.Instance.Archive!.GameEvent!.DataList.Add(new() { EventId = id, TriggerCount = 1 });
    }

    /// <summary>And a chapter's start has its save point.</summary>
    [Fact]
    public void ACardShowsTheHourAndThePlaceOfItsOwnMoment()
    {
        using var e = Start(data).In(MailQuay);
        LiveThrough(e, events: 3);
        e.RunSeconds(40);
        var saves = ArchiveManager.Instance;
        var before = saves.MainArchive.DefaultArchive;
        ItemModel.Instance.GainItem(11067001, 1);
        // A save puts a new object in this place, so a changed reference tells that it has
        // happened. The hour is noted at once, and the 40 seconds after it keep the save's moment
        // apart from that of loading the chapter.
        e.RunUntil(() => saves.MainArchive.DefaultArchive != before);
        var hour = Clock.Local.ToString(LocalizationManager.Instance.CurLanguage.DateAndTime(), System.Globalization.CultureInfo.InvariantCulture);
        e.RunSeconds(40);
        ChapterManager.Instance.LoadChapter(Chapters[1].ID);
        var cards = saves.GetFastArchiveDataList();
        Assert.Equal([1, 1], cards.ConvertAll(static card => card.Data!.CurrentChapterID));
        Assert.Equal((hour, ""), (cards[0].Time, cards[0].ScreenShot));
    }

    [Fact]
    public void HoweverOftenSheTriesAgainFromAQuickSaveItIsThere()
    {
        const int Done = 900100;
        using var e = Start(data).In(MailQuay);
        // Nine ids well away from those of LiveThrough, one for each try, so that no try can be
        // mistaken for another.
        AddRows([.. Enumerable.Range(Done, 9).Select(static id => new EventExDefine { ID = id })]);
        e.At(9.6f);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.At(3).RunSeconds(1.1);
        for (var tries = 0; tries < 8; tries++)
        {
            e.Push(Done + tries).Press("tab", "down", "down", "down", "e").RunSeconds(1.5);
            // After the first try the newest card is what she had done since, kept by the load,
            // and her own save lies one to the right. One step has to be enough at every try.
            if (tries > 0)
                e.Press("right");
            e.Press("e").RunSeconds(0.5);
            e.Press("left", "e").Run(300);
            // Back at the saved place, with this try's event undone.
            Assert.Equal((9.6f, 0), (Ida.GetPosition().X, Triggers(Done + tries)));

            // What she had done since is kept as well.
            Assert.Contains(ArchiveManager.Instance.GetFastArchiveDataList()[0].Data!.GameEvent!.DataList, one => one.EventId == Done + tries);
        }
    }

    // From the first chapter on.
    private HashSet<string> PlayInto(int place)
    {
        // With place 3 she lives through chapters 1, 2 and 3, ten events in each. The level is
        // lost and loaded anew after each change of chapter, since the change is made in the
        // archive alone.
        using var e = Start(data).In(MailQuay);
        for (var chapter = 1; chapter <= place; chapter++)
        {
            if (chapter > 1)
            {
                ChapterManager.Instance.LoadChapterInfoInArchive(Chapters[chapter - 1].ID);
                ChapterManager.Instance.UnNewChapter();
                e.LoseLevel(isReload: true);
            }
            LiveThrough(e, events: 10);
        }
        Closing.Close(e);
        return Deeds(ArchiveManager.Instance.GetArchiveData(0)!);
    }

    /// <summary>
    /// Rows are added only if the first id is unknown, so repeated calls make no duplicates; later
    /// calls must not ask for more events than the first. PlayInto uses ten and the ways only
    /// seven, so a game begun anew lacks 900007 to 900009 and cannot pass for hers.
    /// </summary>
    private static void LiveThrough(HeadlessSession e, int events)
    {
        const int First = 900000;
        if (EventModel.GetNormalEventEx(First) is null)
            AddRows([.. Enumerable.Range(First, events).Select(static id => new EventExDefine { ID = id, SaveToArchive = true })]);
        for (var id = First; id < First + events; id++)
            e.Push(id).RunSeconds(1.1);
    }

    /// <summary>
    /// Counts of 0 are left out: chapter 2 with event 900003 set off once and item 5 held 0 times
    /// gives "chapter 2" and "event 900003".
    /// </summary>
    private static HashSet<string> Deeds(ArchiveData game) =>
    [
        $"chapter {game.CurrentChapterID}",
        .. game.GameEvent!.DataList.Where(static one => one.TriggerCount > 0).Select(static one => $"event {one.EventId}"),
        .. game.GameItem!.DataList.Where(static one => one.Count > 0).Select(static one => $"item {one.ItemId}"),
    ];
}
