/*
 * Plays the signal mast, the album shelf and the storage pots by walking her to each part and
 * using its prompt. The tests check the rules of each puzzle, and then that its state outlasts a
 * saved game, a reloaded level or a rebuilt shelf without being solved twice. Progress is read
 * from three places: the archive for the lights, event states and trigger counts for the albums
 * and for what is solved, and the scene itself for open albums and floats.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

/// <summary>The puzzles that stand in levels, played with the keys.</summary>
public sealed class LevelPuzzleTests : IDisposable
{
    private const int MastIsOpen = 11018030, CallIsUp = 11018002;
    /// <summary>
    /// The state of a single album is kept under AlbumsAreOpen plus its place, so 11128011 to
    /// 11128015 belong to the five albums and the next number to the solved shelf.
    /// </summary>
    private const int AlbumsAreOpen = 11128010, AlbumsAreSolved = 11128016, AlbumTooEarly = 11128018;
    private const int PotsAreOpen = 11118010, PotsAreSolved = 11118016;

    /// <summary>
    /// Where she has to stand for each cord, from left to right. The gaps are uneven, so the places
    /// cannot be computed from an index.
    /// </summary>
    private static readonly float[] cords = [-4.66f, -3.86f, -2.86f, -1.86f, -1.06f];

    private readonly TempFolder data = new();
    private readonly HeadlessSession e;

    public LevelPuzzleTests() => e = Start(data).In(MailQuay);

    /// <summary>
    /// Looked up through the archive at each use, so that after a load it is the loaded list that
    /// is read.
    /// </summary>
    private static List<int> Lights => PlayerSys.Instance.Archive!.SignalLightData!.SignalLightList[0].CurrentAnswers;

    public void Dispose()
    {
        // The session goes first, since it was started on the folder that is deleted next.
        e.Dispose();
        data.Dispose();
    }

    [Fact]
    public void TheEveningCallIsHoistedCordByCordAndAnsweredOnce()
    {
        e.At(cords[1]);
        Assert.NotEqual("Pull", Prompt);
        e.At(0).Push(MastIsOpen).At(cords[0]);
        // Each pull raises a light by one from 0, so cords 0 to 3 end at 5, 4, 3 and 2, and the
        // last is left at 0 for the save in between.
        for (var cord = 0; cord < 4; cord++)
            Pull(cord, 5 - cord);

        SaveAndLoad();
        Assert.Equal([5, 4, 3, 2, 0], Lights);
        Assert.True(Need("SignalMast/Lights").Child(0).Need("Blue").Active);

        Pull(4, 1);
        // The row is complete with the single pull on the last cord. Further key presses must not
        // change it.
        e.Press("e", "e");
        Assert.Equal([5, 4, 3, 2, 1], Lights);
        Assert.Equal(0, Triggers(CallIsUp));

        // It is hoisted, and has yet to be answered.
        SaveAndLoad();
        e.Settle();
        Assert.Equal((1, true), (Triggers(CallIsUp), IsShown("SignalMast/Flags")));
        Assert.NotEqual("Pull", Prompt);
    }

    [Fact]
    public void ASaveFromAShorterRowLeavesTheNewLightsAsTheyWereDesigned()
    {
        PlayerSys.Instance.Archive!.SignalLightData!.SignalLightList[0].CurrentAnswers.Clear();
        // The saved row has two entries for five lights. The 2 is kept, the 99 comes out as 0, and
        // so do the three that are missing.
        Lights.AddRange([2, 99]);
        Global.Init!.ChangeScene(MailQuay, true, Vector3.Zero);
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen();
        Assert.Equal([2, 0, 0, 0, 0], Lights);
    }

    [Fact]
    public void TheAlbumsTellTheirDayInOneOrderAndAWrongOneClosesThemAll()
    {
        var shelf = e.Push(AlbumsAreOpen).Make("<use template=\"things/album_shelf/shelf\" pos=\"0 0\"/>", LevelManager.Instance.GetNowLevel());
        // The right order is 2, 4, 3, 5, 1. Album 5 in third place is wrong, so 2 and 4 close
        // again as well and the next attempt has to begin anew.
        Open(2, 4, 5);
        Assert.Empty(OpenAlbums(shelf));

        // And she is told so.
        Assert.Equal(1, Triggers(AlbumTooEarly));
        e.Settle();
        Open(2, 4);
        Assert.Equal([2, 4], OpenAlbums(shelf));

        Open(3, 5, 1);
        Assert.Equal(1, Triggers(AlbumsAreSolved));
        e.Settle().At(0);
        Assert.NotEqual("Open", Prompt);

        shelf.DestroyNow();
        // A new shelf knows only the event states. It must stand open at once and must not trigger
        // the solved event a second time.
        shelf = e.Make("<use template=\"things/album_shelf/shelf\" pos=\"0 0\"/>", LevelManager.Instance.GetNowLevel());
        e.RunSeconds(0.5);
        Assert.Equal([1, 2, 3, 4, 5], OpenAlbums(shelf));
        Assert.Equal(("OpenLoop", 1), (shelf.Need<Animator>("Row").State, Triggers(AlbumsAreSolved)));
    }

    [Theory]
    [InlineData(new[] { 2, 4 }, new[] { 2, 4 })]
    [InlineData(new[] { 2, 5 }, new int[0])]
    [InlineData(new[] { 4 }, new int[0])]
    public void AShelfStartsWithOpenAlbumsOnlyIfTheyAreARightBeginning(int[] saved, int[] open)
    {
        e.Push(AlbumsAreOpen);
        // 2, 4 is a beginning of the right order. 2, 5 goes wrong at the second album, and 4 alone
        // lacks the 2 before it, so in both cases nothing may stay open.
        foreach (var album in saved)
            EventModel.Instance.SetEventState(AlbumsAreOpen + album, EventState.Activity);
        var shelf = e.Make("<use template=\"things/album_shelf/shelf\"/>", LevelManager.Instance.GetNowLevel());
        e.RunSeconds(0.3);
        Assert.Equal(open, OpenAlbums(shelf));
        // It is not enough that the albums look closed: their saved events must be taken back too.
        Assert.All(saved.Except(open), album => Assert.Equal(EventState.InActivity, StateOf(AlbumsAreOpen + album)));
    }

    [Fact]
    public void ThePotsAreSetFromLeftToRightAndSolvedOnlyAtRest()
    {
        e.Push(PotsAreOpen).Make("<use template=\"things/storage_pots/pots\" pos=\"0 0\"/>", LevelManager.Instance.GetNowLevel());
        e.At(2);
        for (var pot = 0; pot < 5; pot++)
        {
            e.At(-1.04f + 0.52f * pot);
            // Each pot is turned until its float stands at the step equal to its index. The wait
            // of 0.8 seconds runs after every turn and before the step is read again, so a float
            // on its way is not mistaken for one at rest.
            for (var turns = 0; Step(pot) != pot; turns++, e.RunSeconds(0.8))
            {
                Assert.True(turns < 8);
                Assert.Equal(0, Triggers(PotsAreSolved));
                e.Do("Turn");
            }
        }
        e.Settle();
        Assert.Equal(1, Triggers(PotsAreSolved));

        Global.Init!.ChangeScene(MailQuay, true, Vector3.Zero);
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Make("<use template=\"things/storage_pots/pots\" pos=\"0 0\"/>", LevelManager.Instance.GetNowLevel());
        e.RunSeconds(0.3);
        Assert.Equal([0, 1, 2, 3, 4], Enumerable.Range(0, 5).Select(Step));
    }

    private void SaveAndLoad()
    {
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        // The load must not begin before the save is written, or it would bring back an older
        // state.
        e.UntilSaved();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
    }

    // Where its float is seen to be.
    private static int Step(int pot) => (int)Math.Round((Need($"StoragePots/Pot{pot + 1}/Float").LocalPosition.Y - 0.46f) / 0.24f);

    private static int[] OpenAlbums(SceneObject shelf) => [.. shelf.AllBelow<AlbumTrigger>().Where(album => album.Object.Need("Open").Active).Select(album => album.Place)];

    private void Pull(int cord, int times)
    {
        e.At(cords[cord]);
        for (var i = 0; i < times; i++)
            e.Do("Pull");
    }

    private void Open(params int[] albums)
    {
        foreach (var album in albums)
        {
            // Album 1 stands at -0.62 and album 5 at 0.62, which fits only a shelf placed at x =
            // 0.
            e.At(-0.93f + 0.31f * album).Do("Open");
            e.RunSeconds(2);
        }
    }
}
