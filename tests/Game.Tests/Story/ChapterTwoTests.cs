/*
 * Plays the second chapter as a list of errands, each with a place, a verb, a condition that holds
 * once it is done, and often something to do there. The three tests walk that same list in
 * different ways: straight through with each kind of controls, broken off and resumed from the
 * save, and with everything tried before its turn. Open brings a session to the chapter's first
 * level, and journey.Next then yields errands until none is left. The transcript is shared by the
 * first test and by Solve, which both write to it.
 */
using static Duskwharf.Tests.Playing;
using static Duskwharf.Tests.Sleuth;

namespace Duskwharf.Tests;

/// <summary>The second chapter, from its card to its end.</summary>
public sealed class ChapterTwoTests
{
    private const int Chapter = 2104, TheEnd = 11052061;
    private const int Stub = 11067001, Record = 11058020;

    /// <summary>
    /// xUnit makes a new instance for each test case, so this begins empty and no lines carry over
    /// from another set of controls.
    /// </summary>
    private readonly List<string> transcript = [];
    private readonly Journey journey;

    /// <summary>
    /// Built in the constructor because some errands call the instance method Solve, which a field
    /// initializer could not reach. The condition in each row is what its errand brings about:
    /// "cupboard" is done once she has the Record, and the last row shares its condition with the
    /// whole journey.
    /// </summary>
    public ChapterTwoTests() => journey = new(
    [
        new("Pell", HarbourOffice, 0.8f, 0, "Talk", () => Holds(11022011)),
        new("board", HarbourOffice, 0.66f, 2.1f, "Examine", () => Holds(11022014), PuzzleTests.Leave),
        new("papers", HarbourOffice, 1.5f, 2.1f, "Examine", () => Holds(11022015), LeafThrough),
        new("tickets", TramStreet, 25.3f, 0, "Examine", () => Holds(11042011), e => Solve(e, 12003300)),
        new("Jory", CraneYard, 8.9f, 0, "Talk", () => Holds(11062011)),
        new("Lev", CraneYard, 20.9f, 0, "Talk", () => Holds(11062013)),
        new("boxes", CraneYard, 13, 0, "Operate the magnet", () => StateOf(11065001) == EventState.state2, e => AtTheCrane(e, CraneTests.SortTheBoxes)),
        new("crane", CraneYard, 11.4f, 0, "Operate the order lines", () => Holds(11062020), e => AtTheCrane(e, CraneTests.LiftTheChest)),
        new("band", CraneYard, 23.8f, 0, "Examine", () => Holds(11062022), e => Solve(e, 12001900)),
        new("chest", CraneYard, 23.8f, 0, "Examine", () => Holds(11062024), static e => e.SearchPicture()),
        new("balance", CraneYard, 10.24f, 0, "Examine", () => Holds(11062031), e => Solve(e, 12000700)),
        new("seat", CraneYard, 13, 3.66f, "Examine", () => Holds(11062032), HoldTheStubToIt),
        new("case", CraneYard, 13, 3.66f, "", () => Holds(11062040), static e => e.SolveGearBoard()),
        new("Bet", DryAnchor, 11, 0, "Talk", () => Holds(11052010)),
        new("darts", DryAnchor, 15.2f, 0, "Examine", () => Holds(11052030), e => Solve(e, 12004600)),
        new("bottles", DryAnchor, 11, 0, "Talk", () => Holds(11052031)),
        new("rack", DryAnchor, 15.9f, -2.6f, "Examine", () => Holds(11052040), e => Solve(e, 12004700)),
        new("cupboard", DryAnchor, 7, 0, "Take", () => Has(Record)),
        new("record", DryAnchor, 5.9f, 0, "Examine", () => IsOver, e => Solve(e, 12001000)),
    ], static () => IsOver);

    /// <summary>
    /// Either sign is enough: the end event has fired while the archive still names this chapter,
    /// or the archive has already moved on to another one.
    /// </summary>
    private static bool IsOver => PlayerSys.Instance.Archive!.CurrentChapterID != Chapter || Triggers(TheEnd) > 0;

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void ItIsPlayedToItsEndAsWritten(Controls controls)
    {
        using var e = Open(controls: controls);
        while (journey.Next is { } errand)
        {
            // The missions under way are noted before the errand, so the transcript shows which
            // errand changed them.
            transcript.Add($"[{string.Join("; ", MissionModel.Instance.GetAllIngMission().Select(row => LocalizationManager.Instance.GetCurLocal(row.Name)))}]");
            Journey.Begin(e, errand);
            errand.Do?.Invoke(e);
            e.Settle(transcript);
            // Checked only after Settle, since the talk or event that makes the condition true may
            // still be running when Do returns.
            Assert.True(errand.IsDone(), $"{errand.Name} leads to nothing.\n{string.Join('\n', transcript)}\n{string.Join('\n', e.Errors())}");
        }
        // Drops a line only if it equals the one just before it: A, A, B, A becomes A, B, A. An
        // errand that neither changes the missions nor has anything said would otherwise repeat
        // the bracketed line.
        var lines = transcript.Where((line, i) => i == 0 || line != transcript[i - 1]).ToList();
        Assert.Equal(Transcripts.Read("chapter2"), lines);
        // The order and the number count too: a save point reached twice or out of turn fails
        // here.
        Assert.Equal([11020001, 11020002, 11020003], ArchiveManager.Instance.MainArchive.NodeArchiveList.Where(static point => point.Data!.CurrentChapterID == Chapter).Select(static point => point.NodeID));
        Assert.Empty(e.Errors());
    }

    /// <summary>Each errand is first broken off so many seconds after its key, or after what it leads to, and then made again from what was saved.</summary>
    [Theory]
    [InlineData(0.1, false)]
    [InlineData(2.4, false)]
    [InlineData(0.1, true)]
    [InlineData(1.5, true)]
    public void TheProgramMayEndInEveryStepAndTheEndIsStillReached(double after, bool isDone)
    {
        // Declared outside the loop, so that each new session goes on from what the last one left
        // in the folder.
        using var data = new TempFolder();
        var brokenOff = new HashSet<string>();
        for (var isOver = false; !isOver;)
        {
            using var e = Open(data);
            // The condition also sets isOver. A break leaves it false, and the outer loop opens
            // another session; only a journey with nothing left ends both loops.
            while (!(isOver = journey.Next is null))
            {
                var errand = journey.Next!;
                Journey.Begin(e, errand);
                // Add gives true just once per name, so an errand is cut short the first time and
                // played out if it comes up again.
                var isFirst = brokenOff.Add(errand.Name);
                // With isDone false the first try stops after Begin alone; with true it stops
                // after what Begin leads to.
                if (isDone || !isFirst)
                    errand.Do?.Invoke(e);
                if (isFirst)
                {
                    e.RunSeconds(after);
                    break;
                }
                e.Settle();
            }
            Assert.Empty(e.Errors());
        }
        // The list has 19 errands. Up to two may be missing here, having been fulfilled before
        // their own turn came.
        Assert.True(brokenOff.Count >= 17, string.Join(' ', brokenOff));
    }

    [Fact]
    public void NothingThatSheTriesOutOfTurnShutsTheRoad()
    {
        using var e = Open();
        // An errand normally comes round twice, first to try everything at its place and then to
        // be done. Settle stands in the loop header so that it also runs after the continue.
        for (var tried = new HashSet<string>(); journey.Next is { } errand; e.Settle())
        {
            Journey.Go(e, errand);
            if (tried.Add(errand.Name))
            {
                Journey.TryEverything(e);
                e.Settle();
                continue;
            }
            Journey.Begin(e, errand);
            errand.Do?.Invoke(e);
        }
        Assert.Empty(e.Errors());
    }

    private static HeadlessSession Open(TempFolder? data = null, Controls controls = Controls.Keys)
    {
        var e = Start(controls, data).ToLevel();
        // A folder whose save is already in this chapter skips the jump. Loading the chapter again
        // would throw away the progress that the resumed sessions rely on.
        if (PlayerSys.Instance.Archive!.CurrentChapterID < Chapter)
        {
            ChapterManager.Instance.LoadChapter(Chapter);
            e.RunUntil(() => LevelManager.Instance.LevelId == HarbourOffice, maxFrames: 3000);
            e.UntilLevelIsSeen().PastTheLanding();
        }
        return e.Settle();
    }

    private static bool Holds(int evtId) => StateOf(evtId) == EventState.Activity;

    private void Solve(HeadlessSession e, int puzzle) => e.ReadLines().Solve(Solution.Of(puzzle), transcript: transcript);

    // Its console is open already, and the crane's own player begins there.
    private static void AtTheCrane(HeadlessSession e, Action<HeadlessSession> play)
    {
        e.RunSeconds(1.5);
        // One escape may only close the topmost thing, so it is pressed until she is free.
        while (!IsFree)
            e.Press("escape").RunSeconds(1.5);
        e.Settle();
        play(e);
    }

    private static void LeafThrough(HeadlessSession e)
    {
        e.RunSeconds(0.5);
        e.Work("Pictures/View/Next", "right").RunSeconds(0.5);
        e.Press("escape").RunSeconds(0.5);
    }

    private static void HoldTheStubToIt(HeadlessSession e)
    {
        e.RunSeconds(0.5);
        // The key opens the seat first; only then is there something to use the Stub on.
        e.Press("e").UseItem(Stub).RunSeconds(1);
        e.Press("escape").RunSeconds(0.5);
    }
}
