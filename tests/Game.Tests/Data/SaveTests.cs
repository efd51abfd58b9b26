/*
 * Follows saves from the encoded bytes through writing, backup and recovery to what the player is
 * told about them. A typical test opens a session on a temporary folder, saves, closes the
 * session, and then reads the files directly or opens another session on the same folder. Closing
 * comes first because it waits for writes still to be done. SaveAs and MarkIn put a number into
 * PlayTimes and read it back from a file, which tells one write from another. Some tests go below
 * the sessions and call the file format or the folder claim themselves.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Data;

public sealed class SaveTests : IDisposable
{
    // Field 99, a number.
    private static readonly byte[] unknownField = [0x98, 0x06, 0x2A];

    private readonly TempFolder data = new();

    /// <summary>
    /// Looked up at each use, because a test may run several sessions in a row and a kept reference
    /// could belong to one already closed.
    /// </summary>
    private static ArchiveManager Saves => ArchiveManager.Instance;

    public void Dispose() => data.Dispose();

    [Fact]
    public void EveryFieldOfEveryRecordSurvivesSaveQuitAndStart()
    {
        var root = Samples.Full<Archive>();
        using (Bare(data))
            Saves.UpdateArchive(root);
        using var e = Bare(data);
        Assert.Equal(Samples.Dump(root), Samples.Dump(Saves.MainArchive));
        Assert.Equal(Samples.Dump(root.DefaultArchive), Samples.Dump(Saves.GetArchiveData(0)));
    }

    [Fact]
    public void ADeepCopySharesNoRecordAndNoList()
    {
        var state = Samples.Full<ArchiveData>();
        // Walks both object trees and compares the lists and records found in them. Other values,
        // such as strings and numbers, yield nothing, so a string that both copies share does not
        // count.
        Assert.Empty(PartsOf(state).Intersect(PartsOf(ArchiveDeepCloneHelper.CustomDeepClone(state))));

        static IEnumerable<object> PartsOf(object? part) => part switch
        {
            IList list => list.Cast<object>().SelectMany(PartsOf).Append(list),
            SaveRecord => part.GetType().GetProperties().SelectMany(field => PartsOf(field.GetValue(part))).Append(part),
            _ => [],
        };
    }

    [Fact]
    public void FieldsOfALaterVersionSurviveTheFileButNotTheDeepCopy()
    {
        // The unknown field stands here twice: once inside a nested record, whose length byte is
        // taken from the array, and once at the top level behind it. Both places have to survive
        // the file.
        byte[] file = [0x12, (byte)unknownField.Length, .. unknownField, .. unknownField];
        File.WriteAllBytes(data.SaveFile, file);
        using var e = Bare(data);
        Saves.SaveArchive();
        e.UntilSaved();
        Assert.True(File.Exists(data.SaveFile + ".bak"));
        // The bytes before CheckedFrom are added by the save and are left out of the comparison.
        // The file made above has none of them and still loads.
        Assert.Equal(file, File.ReadAllBytes(data.SaveFile)[ArchiveFile.CheckedFrom..]);
        Assert.Empty(ProtobufUtility.Encode(Saves.GetArchiveData(0)));
    }

    [Fact]
    public void RequestsDuringAWriteBecomeOneMoreWriteForWhichQuittingWaits()
    {
        // The first request starts a write, and the other two arrive while it runs. They end in
        // one write with the latest mark, so the save holds 3 and the backup the file before it,
        // 1. Three separate writes would have left 2 in the backup.
        using (Bare(data))
            Array.ForEach([1, 2, 3], SaveAs);
        Assert.Equal((3, 1), (MarkIn(data.SaveFile), MarkIn(data.SaveFile + ".bak")));
    }

    [Fact]
    public void ALoadComesAfterWhatIsStillToBeWritten()
    {
        using var e = Bare(data);
        Array.ForEach([1, 2], SaveAs);
        // Asked for while mark 2 may still be waiting to be written. A load that ran at once could
        // bring back an older state, so the result 2 proves the order.
        Saves.LoadArchive();
        e.UntilSaved();
        Assert.Equal(2, Saves.MainArchive.PlayTimes);
    }

    /// <summary>
    /// The two saves leave mark 2 in the save and mark 1 in the backup. With only the save damaged,
    /// the game goes on from 1; with both damaged, it starts again from 0.
    /// </summary>
    [Theory]
    [InlineData("", SaveTrouble.RestoredFromBackup, 1, ".sav")]
    [InlineData("\u0012\u007F", SaveTrouble.RestoredFromBackup, 1, ".sav")]
    [InlineData("\u0012\u007F", SaveTrouble.StartedAfresh, 0, ".sav", ".sav.bak")]
    public void AnUnreadableFileIsNamedAndSetAsideAndTheBackupIsTried(string damage, SaveTrouble trouble, int mark, params string[] endings)
    {
        using (Bare(data))
            Array.ForEach([1, 2], SaveAs);
        // ChangeExtension replaces the last extension, so ".sav" gives the save itself and
        // ".sav.bak" gives its backup.
        var files = Array.ConvertAll(endings, ending => Path.ChangeExtension(data.SaveFile, ending));
        Array.ForEach(files, file => File.WriteAllText(file, damage));

        using (var e = Bare(data))
        {
            Assert.Equal((trouble, mark), (Saves.Trouble, Saves.MainArchive.PlayTimes));
            var errors = e.Errors();
            Assert.All(files, file => Assert.Contains(errors, text => text.StartsWith(file + " cannot be read")));
            Assert.All(files, file => Assert.Equal(damage, File.ReadAllText(file + ".unreadable-1")));
        }
        // The trouble is reported once. The next start finds the recovered state as an ordinary
        // save, since the damaged files no longer stand in its way.
        using (Bare(data))
            Assert.Equal((SaveTrouble.None, mark), (Saves.Trouble, Saves.MainArchive.PlayTimes));
    }

    [Fact]
    public void ThePlayerIsToldOfARestoredSaveBeforeTheMenu()
    {
        using (var first = Start(data).ToMenu())
            Saves.SaveArchive();
        File.WriteAllText(data.SaveFile, "");

        using var e = Start(data).UntilShown("Title/Message_Tips");
        Assert.EndsWith("it is empty", Assert.Single(e.Errors()));
        Assert.StartsWith("Your last save could not be read", TextAt("Message_Tips/Panel/English/Viewport/Text"));
        // The message comes before the menu, whose buttons appear only after it has been
        // confirmed.
        Assert.False(IsShown("Title/LoginButtons"));
        e.Press("return").UntilShown("Title/LoginButtons");
    }

    [Fact]
    public void AFailedWriteIsLoggedAndKeepsTheOldFileAndTheNextOneWorks()
    {
        using var e = Bare(data);
        SaveAs(1);
        e.UntilSaved();
        // A save is first written under the ".new" name. A folder there makes the write fail
        // before the old file is touched, which is why mark 1 is still readable afterwards.
        var obstacle = Directory.CreateDirectory(data.SaveFile + ".new");
        SaveAs(2);
        Assert.Contains("Save arhive error !!!", e.UntilSaved().Errors());
        Assert.Equal(1, MarkIn(data.SaveFile));
        obstacle.Delete();
        SaveAs(3);
        Assert.Equal(3, MarkIn(data.SaveFile));
    }

    [Fact]
    public void WhatCannotBeWrittenIsKeptAndThePlayerIsToldOnceAndAgainAtTheTitle()
    {
        using (var e = Start(data).ToLevel())
        {
            var obstacle = Directory.CreateDirectory(data.SaveFile + ".new");
            PlayerSys.Instance.SaveArchiveWithPosition(new(4, 0));
            // The eight seconds let the first notice go away. Were one visible after the next
            // failed save, it would have to be a new one.
            e.UntilShown("Saving/unsaved").RunSeconds(8);
            PlayerSys.Instance.SaveArchiveWithPosition(new(5, 0));
            e.RunSeconds(1);
            Assert.False(IsShown("Saving/unsaved"));
            Main.Instance!.BackToStartScene();
            e.UntilShown("Title/Message_Tips");
            Assert.StartsWith("Not saved:", TextAt("Message_Tips/Panel/English/Viewport/Text"));
            // Position 5 never reached the disk, so it can only come from the archive kept in
            // memory.
            Assert.Equal(5, Saves.GetArchiveData(0)!.Player!.PlayerPosX);
            Assert.NotEmpty(e.Errors());
            // Removed while the session is still open, so that closing it can write what was kept.
            // The session below then finds position 5.
            obstacle.Delete();
        }
        using (Bare(data))
            Assert.Equal(5, Saves.GetArchiveData(0)!.Player!.PlayerPosX);
    }

    [Fact]
    public void ASaveThatAnotherProgramHoldsIsNotWrittenOver()
    {
        using (Bare(data))
            SaveAs(7);
        using (File.Open(data.SaveFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // Declared inside the block, so the session closes while the file is still held. Its
            // last chance to write mark 8 passes as well, and 7 remains.
            using var e = Bare(data);
            SaveAs(8);
            Assert.Equal(SaveTrouble.IsHeld, Saves.Trouble);
            Assert.NotEmpty(e.Errors());
        }
        Assert.Equal(7, MarkIn(data.SaveFile));
    }

    /// <summary>
    /// A folder in place of the save forces the backup with mark 1 into use. One in place of the
    /// backup does no harm to loading, so mark 2 is read without trouble.
    /// </summary>
    [Theory]
    [InlineData(".sav", SaveTrouble.RestoredFromBackup, 1)]
    [InlineData(".sav.bak", SaveTrouble.None, 2)]
    public void AFolderInThePlaceOfASaveIsSetAside(string ending, SaveTrouble trouble, int mark)
    {
        using (Bare(data))
            Array.ForEach([1, 2], SaveAs);
        var place = Path.ChangeExtension(data.SaveFile, ending);
        File.Delete(place);
        // The file inside the folder shows at the end that the folder was moved with its contents
        // and not deleted.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(place).FullName, "hers"), "");
        using (var e = Bare(data))
        {
            Assert.Equal((trouble, mark), (Saves.Trouble, Saves.MainArchive.PlayTimes));
            SaveAs(3);
            e.UntilSaved().Errors();
        }
        Assert.Equal((3, true), (MarkIn(data.SaveFile), File.Exists(place + ".unreadable-1/hers")));
    }

    [Fact]
    public void ASaveThatLeadsNowhereIsNamedAndKeptBesideTheNextGame()
    {
        var target = Path.Combine(data.Path, "elsewhere");
        // The target does not exist, so the link is there but opening it fails. This must not pass
        // for a player without a save.
        File.CreateSymbolicLink(data.SaveFile, target);
        using (var e = Start(data).UntilShown("Title/Languages").Press("return").UntilShown("Title/Message_Tips"))
        {
            Assert.StartsWith($"Your save cannot be read: {data.SaveFile} is a link", TextAt("Message_Tips/Panel/English/Viewport/Text"));
            // Showing the message leaves the link where it is. It is found under the
            // ".unreadable-1" name after the new game has been saved.
            Assert.NotNull(new FileInfo(data.SaveFile).LinkTarget);
            e.Press("return").ToLevel();
            RoleManager.Instance!.GetRole(new(4, 0, 0));
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            e.UntilShown("Saving/unsaved");
            Assert.StartsWith("Your new game is saved.", TextAt("Saving/unsaved/Words"));
            Assert.Contains("cannot be read now", e.Errors()[0]);
        }
        Assert.Equal(target, new FileInfo(data.SaveFile + ".unreadable-1").LinkTarget);
        using (Bare(data))
            Assert.Equal(4, Saves.GetArchiveData(0)!.Player!.PlayerPosX);
    }

    [Fact]
    public void ASaveMayLieElsewhereBehindALink()
    {
        var target = Path.Combine(Directory.CreateDirectory(Path.Combine(data.Path, "cloud")).FullName, "mine.sav");
        using (Bare(data))
            SaveAs(1);
        File.Move(data.SaveFile, target);
        File.CreateSymbolicLink(data.SaveFile, target);
        using (Bare(data))
            SaveAs(2);
        // The write goes through the link: the target holds mark 2 and the link still points to
        // it. The backup with mark 1 lies beside the link, not beside the target.
        Assert.Equal((2, 1, target), (MarkIn(target), MarkIn(data.SaveFile + ".bak"), new FileInfo(data.SaveFile).LinkTarget));
    }

    [Fact]
    public void NobodyElseCanReadWhatTheGameWrites()
    {
        // Saving twice creates a backup too, so the loop below checks both files.
        using (Bare(data))
            Array.ForEach([1, 2], SaveAs);
        // Windows has no Unix file modes, and asking for one there throws.
        if (OperatingSystem.IsWindows())
            return;
        foreach (var file in Directory.GetFiles(data.Path))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void NoFlippedBitGivesAnotherGame()
    {
        var root = new Archive { DefaultArchive = Samples.Full<ArchiveData>() };
        // The fixed seed makes each run flip the same bits, so a failure can be repeated.
        var (file, whole, luck) = (ArchiveFile.Seal(ProtobufUtility.Encode(root)), Samples.Dump(root), new Random(1));
        for (var i = 0; i < 500; i++)
        {
            var damaged = file.ToArray();
            damaged[luck.Next(file.Length)] ^= (byte)(1 << luck.Next(8));
            // There are three outcomes. No exception means the flip did no harm, and an exception
            // from Open means the file was refused; both are fine. An EqualException means that
            // Open accepted the file but gave different contents, which is the one result the test
            // forbids.
            var read = Record.Exception(() => Assert.Equal(whole, Samples.Dump(ArchiveFile.Open(damaged))));
            Assert.IsNotType<Xunit.Sdk.EqualException>(read);
        }
    }

    [Fact]
    public void SavesFromBeforeTheSecondChapterWasRenumberedStillLoad()
    {
        var root = new Archive { DefaultArchive = new() { CurrentChapterID = 2 }, NodeArchiveList = { new() { Data = new() { CurrentChapterID = 2 } }, new() { Data = new() { CurrentChapterID = 1 } } } };
        var read = ArchiveFile.Open(ArchiveFile.Seal(ProtobufUtility.Encode(root)));
        // Prepend puts the default archive first. Chapter 2 becomes 2104 there and in the first
        // node, while chapter 1 in the second node stays as it is.
        Assert.Equal([2104, 2104, 1], read.NodeArchiveList.Select(point => point.Data!.CurrentChapterID).Prepend(read.DefaultArchive!.CurrentChapterID));
    }

    [Fact]
    public void OnlyOneGameAtATimeHasAFolder()
    {
        // A claim lasts until it is disposed. Take answers null while another is held, and works
        // again after this block.
        using (FolderClaim.Take(data.Path))
            Assert.Null(FolderClaim.Take(data.Path));
        using var next = FolderClaim.Take(data.Path);
        Assert.NotNull(next);
    }

    [Fact]
    public void NoDamageCrashesOrHangsTheLoadOrMakesItGreedy()
    {
        using var e = Engine.Headless(GameSetup.Options with { FirstScene = null, DataFolder = data.Path });
        var (file, loads) = (new CommonIOArchiveDelegate(loadPause: 0), 0);
        file.OnLoaded += (_, _) => loads++;
        var whole = ProtobufUtility.Encode(new Archive { DefaultArchive = Samples.Full<ArchiveData>() });
        // Decoded once before measuring, so that memory needed only at first use is not charged to
        // the first damaged file.
        ProtobufUtility.Decode<Archive>(whole);
        foreach (var bytes in Samples.Damaged(whole, 900))
        {
            File.WriteAllBytes(data.SaveFile, bytes);
            var before = GC.GetAllocatedBytesForCurrentThread();
            file.LoadArchive();
            // Two frames are the limit for one load, so a load that hangs is caught here.
            e.RunUntil(() => !file.IsBusy(), maxFrames: 2);
            // A damaged length could ask for a huge buffer. The limit of two million bytes for
            // this thread catches that.
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2_000_000);
        }
        // Each file must either load or be named in an error, so the two counts have to add up to
        // the 900 files.
        Assert.Equal(900, loads + e.Errors().Count(text => text.StartsWith(data.SaveFile)));
    }

    [Fact]
    public void ASaveInPlayKeepsFiveQuickSavesAndContinueGoesOnFromIt()
    {
        using (var first = Start(data).ToLevel())
        {
            first.IsOneOfMany = false;
            for (var x = 1; x <= 7; x++)
            {
                // Two rows of the story save in the same moment.
                first.RunSeconds(31);
                // In each round this save still has the position of the round before, and the
                // second one has x. The list 7, 6, 5, 4, 3 below shows that such a pair leaves one
                // quick save with the later position, that the newest comes first, and that the
                // two oldest were dropped.
                PlayerSys.Instance.SaveArchieve(savePosition: true);
                RoleManager.Instance!.GetRole(new Vector3(x, 0, 0));
                PlayerSys.Instance.SaveArchieve(savePosition: true);
            }
            Assert.Contains("Save_Open", first.Tree("Saving"));
        }
        using var e = Start(data).ToLevel();
        Assert.Equal(7, RoleManager.Instance!.GetRole()!.GetPosition().X);
        Assert.Equal([7, 6, 5, 4, 3], Saves.GetFastArchiveDataList().Select(quick => quick.Data!.Player!.PlayerPosX));
        using var picture = SkiaSharp.SKBitmap.Decode(Convert.FromBase64String(Saves.GetFastArchiveDataList()[0].ScreenShot));
        // More than 500 different colours rule out a picture that is blank or filled evenly.
        Assert.Equal((384, 216, true), (picture.Width, picture.Height, picture.Pixels.Distinct().Count() > 500));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void WhoGoesOnForTheFirstTimeIsNowhereElseBefore()
    {
        using (Start(data).ToLevel().At(7))
            PlayerSys.Instance.SaveArchieve(savePosition: true);
        using var e = Start(data).ToMenu();
        // Put in place at the menu, before the level loads, so that it also sees the first frames
        // in which she exists. A single entry means she was never seen at a starting place before
        // moving to 7.
        var seen = Utility.Kept<Lookout>("Lookout").SeenAt;
        e.Press("return").UntilLevelIsSeen();
        Assert.Equal(7, Assert.Single(seen));
    }

    [Fact]
    public void AQuickSaveWhosePictureCannotBeDrawnIsSavedWithoutIt()
    {
        using (var e = Start(data).ToLevel().At(7))
        {
            e.IsOneOfMany = false;
            var thing = e.Place("<object pos='7 1'/>");
            thing.Add<Undrawable>().Sprite = Shown<SpriteRenderer>().First(static one => one.Sprite is not null).Sprite;
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            // Removed at once, so that its colour cannot throw again when later frames are drawn.
            thing.DestroyNow();
            Assert.Equal("", Saves.GetFastArchiveDataList()[0].ScreenShot);
            Assert.StartsWith("The quick save has no picture", Assert.Single(e.UntilSaved().Errors()));
        }
        using (Start(data).ToLevel())
            Assert.Equal(7, Ida.GetPosition().X);
    }

    [Fact]
    public void AChapterStartsOverButKeepsTheNotebookAndUnknownIdsLoseNothing()
    {
        using var e = Bare();
        ChapterManager.Instance.LoadChapterInfoInArchive(1);
        var state = PlayerSys.Instance.Archive!;
        state.GameEvent!.DataList.Add(new() { EventId = 5 });
        state.DilalogNotebookList.Add(new() { GroupID = 6 });
        // Taken after the event and the note were added, so the comparison also proves that an
        // unknown id drops neither of them.
        var before = Samples.Dump(state);
        Assert.False(ChapterManager.Instance.LoadChapterInfoInArchive(77));
        PlayerSys.Instance.BindArchieve(77);
        Assert.Equal(["There is no chapter 77.", "找不到ID=77的节点存档"], e.Errors());
        Assert.Equal(before, Samples.Dump(PlayerSys.Instance.Archive));

        ChapterManager.Instance.LoadChapterInfoInArchive(2104);
        state = Saves.GetArchiveData(11020001)!;
        // The event list is empty again, while notebook group 6 has been carried into the new
        // chapter.
        Assert.Equal((2104, 1102, 0, 6), (state.CurrentChapterID, state.Player!.CurrentLevelID, state.GameEvent!.DataList.Count, state.DilalogNotebookList[0].GroupID));
        Assert.Equal([11000001, 11030001], state.GameItem!.DataList.Select(static item => item.ItemId));
    }

    [Fact]
    public void EverySettingIsKept()
    {
        using var e = Bare();
        var chosen = Samples.Full<Settings>();
        GameSettingManager.Instance.DoSetting(chosen);
        Assert.Equal(Samples.Dump(chosen), Samples.Dump(GameSettingManager.Instance.Settings));
    }

    [Fact]
    public void OnlyWhatIsNamedHereOutlivesItsGame()
    {
        using var e = Bare();
        Saves.AddArchiveData(Samples.Full<ArchiveData>());
        PlayerSys.Instance.BindArchieve(0);
        PlayerSys.Instance.DeleteArchive();
        var (state, fresh) = (PlayerSys.Instance.Archive!, PlayerSys.Instance.CreateEmptyArchiveData());
        // Compares the emptied archive with a fresh one, property by property. Since it was filled
        // before, whatever still differs has outlived the deletion. A new field that does so fails
        // the test until its name is added below, in the order of the properties.
        var kept = typeof(ArchiveData).GetProperties().Where(field => Samples.Dump(field.GetValue(state)) != Samples.Dump(field.GetValue(fresh))).Select(static field => field.Name);
        Assert.Equal(["WhiteBoardClueGameData", "PlayTimes", "SpaceTunnelScore", "TowerClimbScore", "DilalogNotebookList"], kept);
    }

    private static void SaveAs(int mark)
    {
        // The mark goes into the one archive in memory, so a later call replaces it even if the
        // earlier save has not been written yet.
        Saves.MainArchive.PlayTimes = mark;
        Saves.SaveArchive();
    }

    /// <summary>
    /// Reads the file itself and not the manager's archive, so it shows what was really written.
    /// </summary>
    private static int MarkIn(string file) => ProtobufUtility.LoadBinaryFile<Archive>(file)!.PlayTimes;

    /// <summary>
    /// Notes her position in each frame and nothing while there is no role. Being a set, it keeps
    /// one entry for as long as she stands still.
    /// </summary>
    private sealed class Lookout : Component
    {
        public HashSet<float> SeenAt { get; } = [];

        protected override void OnFrame()
        {
            if (RoleManager.Instance?.GetRole() is { } role)
                SeenAt.Add(role.GetPosition().X);
        }
    }

    /// <summary>
    /// Throws as soon as its colour is asked for, which makes drawing the quick save's picture
    /// fail.
    /// </summary>
    private sealed class Undrawable : SpriteRenderer
    {
        public override Color Color => throw new NotSupportedException("It has no colour.");
    }
}
