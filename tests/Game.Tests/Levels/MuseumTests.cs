/*
 * Plays visits to the museum without a screen and checks what solved puzzles do to its labels.
 * Three of the tests bring the chapter event to state3 first, then set or push events and read the
 * outcome from event states and from how often an event has triggered. PuzzleOf follows a thing's
 * events to the puzzle behind them, and Open plays the way into that puzzle, so the test of the
 * tables needs both in that order. The last test leaves events alone and reads the counting board
 * in the street before and after a visit.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.LittleGames;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

public sealed class MuseumTests
{
    /// <summary>
    /// QuistSaysSo is expected only once the eight events in solved and LastSolved are all in.
    /// </summary>
    private const int ChapterOfThePeople = 11000401, ANewLabel = 11124080, QuistSaysSo = 11124085, LastSolved = 12001670;

    /// <summary>
    /// LastSolved is kept out, so that a test can choose when the ninth and last one comes.
    /// </summary>
    private static readonly int[] solved = [11009620, 11127020, 12000020, 12000123, 12000870, 12000970, 12001070, 12001145];

    [Theory]
    [InlineData("FirstTable")]
    [InlineData("SecondTable")]
    public void EachThingOnATableIsNewToHerOnceAndGetsANewLabelWhenItIsSolved(string table)
    {
        using var e = Start().In(Museum).Settle();
        EventModel.Instance.SetEventState(ChapterOfThePeople, EventState.state3);
        foreach (var thing in Need(table).AllBelow<ResearchTrigger>())
        {
            // A thing whose events lead to no puzzle gives 0 and is passed over; otherwise the
            // pattern also fills puzzle for the lines below.
            if (thing.Events.Select(PuzzleOf).FirstOrDefault(static puzzle => puzzle != 0) is not (not 0 and var puzzle))
                continue;
            var solution = Solution.Of(puzzle);
            solution.Prepare();
            // She leaves the puzzle unsolved and opens it again, so that what is checked next is a
            // second visit and not the first.
            Open(e, thing).LeaveForGood().Settle();
            Open(e, thing);
            Assert.True(Talk is null, $"{thing.Object.Name} is new to her again.");

            // The count is taken before the solution, as earlier things on the same table have
            // raised it already. Exactly one more is wanted: none fails, and so do two.
            var labels = Triggers(ANewLabel);
            e.Solve(solution).RunSeconds(2);
            e.Settle();
            Assert.True(Triggers(ANewLabel) == labels + 1, $"{thing.Object.Name} keeps its old label.");
        }
    }

    /// <summary>In an earlier version she could come so far without a word.</summary>
    [Fact]
    public void WhoeverHasSeenToAllLabelsBeforeHearsOfItAsSheComesIn()
    {
        // The states are set while she is still in the street, so that only her coming in can
        // bring the event about.
        using var e = Start().In(TramStreet).Settle();
        EventModel.Instance.SetEventState(ChapterOfThePeople, EventState.state3);
        Array.ForEach([.. solved, LastSolved], static id => EventModel.Instance.SetEventState(id, EventState.Activity));
        e.GoInto(Museum);
        Assert.Equal(EventState.Activity, StateOf(QuistSaysSo));
    }

    [Fact]
    public void EachOfThreeLabelsIsReadInItsTurnAndOfTheLastOneQuistSaysSo()
    {
        const int Lines = 3;
        using var e = Start().In(Museum).Settle();
        EventModel.Instance.SetEventState(ChapterOfThePeople, EventState.state3);
        Array.ForEach(solved, static id => EventModel.Instance.SetEventState(id, EventState.Activity));
        e.At(39);
        var labels = new List<string>();
        // Nine labels are read, which is three rounds of three. Settling after each one matters,
        // because a hint still on view would end the next RunUntil at once.
        while (labels.Count < 3 * Lines)
        {
            e.Push(ANewLabel).RunUntil(static () => Shown<HintView>().Any());
            labels.Add(Shown<HintView>().Single().TextHintContent.Content);
            e.Settle();
        }
        // The first three must differ, and so must each of the eight neighbouring pairs. The pair
        // of the third and the fourth shows that a new round does not begin with the label just
        // read.
        Assert.Equal(Lines, labels.Take(Lines).Distinct().Count());
        Assert.DoesNotContain(labels.Zip(labels.Skip(1)), static pair => pair.First == pair.Second);

        e.Push(LastSolved).RunUntil(static () => Shown<HintView>().Any());
        Assert.Equal(1, Triggers(QuistSaysSo));
        e.Settle();
    }

    [Fact]
    public void TheBoardInTheStreetCountsHer()
    {
        using var e = Start().In(TramStreet);
        Assert.Equal("0", Counted());
        // The board hangs in the street, so she has to come back from the museum before it can be
        // read again.
        foreach (var level in (int[])[Museum, TramStreet])
        {
            Global.Init!.ChangeLevel(level, true, new(PlayerSys.InvalidPosX, PlayerSys.InvalidPosY, 0));
            e.UntilLevelIsSeen().Settle();
        }
        Assert.Equal("1", Counted());

        // The texts of all the shown digits are joined, so a 0 left standing beside the 1 gives
        // two characters and fails.
        static string Counted() => string.Concat(Need("Houses2").AllBelow<ShowHideObject>().Where(static count => count.IsShow).Select(static count => count.Object.GetBelow<Text>()!.Content));
    }

    /// <summary>0 for none. Some say a line first.</summary>
    private static int PuzzleOf(int id)
    {
        // The row's own puzzle comes first, then those behind the events it triggers, then those
        // behind its dialog, each searched in the same way to its end. An id without a row ends
        // the search with 0. The events must not lead round in a circle.
        var tables = DataConfigContainer.Tables;
        return tables.GetEventExByID(id) is not { } row ? 0
            : row.StartSmallGame != 0 ? row.StartSmallGame
            : row.TriggerEventList.Concat(tables.GetDialogByID(row.ViewDialog)?.EventId ?? []).Select(PuzzleOf).FirstOrDefault(static puzzle => puzzle != 0);
    }

    /// <summary>
    /// Only for a thing with a puzzle, since the loop presses on until one is open. Lines are read
    /// twice with a second between, to catch those that begin only after the puzzle has opened.
    /// </summary>
    private static HeadlessSession Open(HeadlessSession e, ResearchTrigger thing)
    {
        foreach (var id in thing.Events)
            e.Push(id);
        e.RunSeconds(1);
        while (!PuzzlePlaying.IsOpen)
            e.Press("e").RunSeconds(0.3);
        e.ReadLines().RunSeconds(1);
        return e.ReadLines();
    }
}
