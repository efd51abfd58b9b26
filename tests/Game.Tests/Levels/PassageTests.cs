/*
 * Checks the ways between levels: the passage from the quay to the light, a house door, the saves
 * made on the way, and the doors that story events open. AtTheGate brings a session to the point
 * where one press starts the passage. Sessions begun with the same data folder share their saves,
 * so a test can break off in one session and go on in another, or load the last archive within the
 * same one. The last test plays no passage but gathers the doors of all levels and compares them
 * with the event table.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class PassageTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so no case finds the saves of another.
    /// </summary>
    private readonly TempFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void TheMoleGateLeadsIntoTheLightAndBackAgainAndAgain()
    {
        using var e = AtTheGate();
        // Over, back and over again: a passage that works only once, or only in one direction,
        // fails on the second or third trip.
        foreach (var (level, x) in (ReadOnlySpan<(int, float)>)[(KnuckleLight, 13.4f), (MailQuay, -6), (KnuckleLight, 13.4f)])
        {
            e.Press("e", "e");
            // RunUntil's result is divided by 60 to give seconds, so 132 to 162 frames from the
            // press to her regaining control will pass.
            Assert.InRange(e.RunUntil(() => !InputControl.ForceLoseControl) / 60.0, 2.2, 2.7);
            Assert.Equal((level, x), (LevelManager.Instance.LevelId, Ida.GetPosition().X));
            e.Run(3);
        }
        Assert.Empty(e.Errors());
    }

    [Theory]
    [InlineData(-0.4f)]
    [InlineData(0.4f)]
    public void SheGoesThroughTheDoorAndNotDarkBesideIt(float beside)
    {
        const float pharmacy = 28.18f;
        using var e = Start().In(TramStreet);
        // Stops as soon as the screen is wholly covered and the level is still the street. By then
        // she must stand exactly at the door, though she pressed at 27.78 or 28.58.
        e.At(pharmacy + beside).Press("e").RunUntil(static () => Need("Global/Image").Need<Image>().Color.A == 1);
        Assert.Equal((TramStreet, pharmacy), (LevelManager.Instance.LevelId, Ida.GetPosition().X));
        e.RunUntil(static () => Sleuth.IsFree);
        // Once she is free again her avatar must have its full scale, whatever the passage did to
        // it.
        Assert.Equal((Pharmacy, Vector2.One), (LevelManager.Instance.LevelId, Ida.Root.Need("Avatar").LocalScale));
    }

    /// <summary>
    /// Counts the saves twice: first in the file on the disk, then in memory after that archive was
    /// loaded and played for five seconds. An event that ran again after loading would make two.
    /// </summary>
    [Fact]
    public void TheQuaysFirstEventSavesOnce()
    {
        using var e = Start(data).ToLevel();
        Assert.Single(ProtobufUtility.LoadBinaryFile<Archive>(data.SaveFile)!.FastArchiveDataList);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        Assert.Single(ArchiveManager.Instance.GetFastArchiveDataList());
    }

    /// <summary>
    /// Whenever she breaks off, early, halfway or after the passage is over, the next session must
    /// find her at the far end and in control.
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(1.3)]
    [InlineData(3)]
    public void WhoGoesInTheMiddleOfAPassageBeginsAtItsEnd(double after)
    {
        // The first session is closed by its block before the second one opens the same folder.
        using (var first = AtTheGate())
            first.Press("e").RunSeconds(after);
        using var e = Start(data).ToLevel().Settle();
        Assert.Equal((KnuckleLight, 13.4f, false), (LevelManager.Instance.LevelId, Ida.GetPosition().X, InputControl.ForceLoseControl));
    }

    /// <summary>
    /// Here the game goes on running while the archive is loaded, so whatever the passage had begun
    /// must not reach into the loaded level. The moments are spread from just after the press to
    /// near its end.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.7)]
    [InlineData(1.07)]
    [InlineData(1.3)]
    [InlineData(2.2)]
    public void AReloadInTheMiddleOfAPassageLeavesHerFreeAtTheLastSave(double after)
    {
        using var e = AtTheGate();
        e.Press("e").RunSeconds(after);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        e.Settle();
        // She stands at 13.6 and not at -6, where AtTheGate had put her: the place comes from the
        // archive.
        Assert.Equal((MailQuay, 13.6f, false), (LevelManager.Instance.LevelId, Ida.GetPosition().X, InputControl.ForceLoseControl));
        Assert.Equal(0, Ida.GetPosition().Y, 0.01);
        Assert.Empty(e.Errors());
    }

    /// <summary>Else she stands before a door that has neither moved nor made a sound.</summary>
    [Fact]
    public void TheDoorThatSheComesOutOfOpensAsWell()
    {
        using var e = Start().In(MailQuay);
        // Kept as tuples, which compare by value, so that the query below can tell whether an exit
        // is the very door it looks at.
        var doors = new List<(int Level, float X, int Event, Door.TargetPosition To, bool IsPainted)>();
        foreach (var level in DataConfigContainer.Tables.Level)
        {
            Global.Init!.ChangeLevel(level.ID, false, new(9999, 9999, 0));
            // The id is awaited first, so that IsLevelShown is asked of the new level.
            e.RunUntil(() => LevelManager.Instance.LevelId == level.ID);
            e.RunUntil(static () => Global.Init!.IsLevelShown);
            // Doors without a positive first event are left out, as no event could be matched to
            // them. A door counts as painted when it has an opening animation.
            doors.AddRange(LevelManager.Instance.GetNowLevel()!.AllBelow<Door>(inactiveToo: true).Where(static door => door.StateChangeIDs is [> 0, ..])
                .Select(door => (level.ID, door.Object.Position.X, door.StateChangeIDs[0], door.MyTargetPosition, door.OpenAniName != "")));
        }
        // For each event, opened holds what it sets to Activity. If it opens door 5, and 5 leads
        // to the painted door 7, it must open 7 too. A door that is itself the exit of another
        // opened one is not asked again. ExitOf takes the nearest door within 0.7 of the target;
        // where there is none it gives an empty tuple, which is not painted and so raises no
        // complaint.
        var shut = from row in DataConfigContainer.Tables.EventEx
                   let opened = row.ChangeStateEvtId.Zip(row.ChangeEvtState).Where(static change => change.Second == EventState.Activity).Select(static change => change.First).ToList()
                   from way in doors
                   where opened.Contains(way.Event) && !doors.Exists(other => opened.Contains(other.Event) && ExitOf(other) == way)
                   let exit = ExitOf(way)
                   where exit.IsPainted && !opened.Contains(exit.Event)
                   select $"{row.ID} ({row.Name}) leaves {exit.Event} shut";
        Assert.Empty(shut);

        (int Level, float X, int Event, Door.TargetPosition To, bool IsPainted) ExitOf((int Level, float X, int Event, Door.TargetPosition To, bool IsPainted) way) =>
            doors.Where(exit => exit.Level == way.To.LevelID && Math.Abs(exit.X - way.To.WorldPosition.X) < 0.7f).OrderBy(exit => Math.Abs(exit.X - way.To.WorldPosition.X)).FirstOrDefault();
    }

    /// <summary>
    /// Whoever calls this disposes of the session. The row has to be added before 101 is pushed,
    /// since it is what turns 60 off and 62 on. She is then set down at -6, the same place where
    /// the way back from the light ends.
    /// </summary>
    private HeadlessSession AtTheGate()
    {
        var e = Start(data).ToLevel();
        AddRows(new EventExDefine { ID = 101, ChangeStateEvtId = [60, 62], ChangeEvtState = [EventState.InActivity, EventState.Activity] });
        LeaveOutTheMovie();
        e.Push(101);
        RoleManager.Instance!.GetRole(new(-6, 0, 0));
        e.RunSeconds(0.3);
        return e;
    }
}
