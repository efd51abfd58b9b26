using Duskwharf.ChapterProcessUI;
using Duskwharf.Tests.LittleGames;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>She closes the window over something. Whatever leaving it first would have kept is there when she goes on.</summary>
public sealed class ClosedPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void ClosingOverAPuzzleKeepsWhatLeavingItWouldHave(int puzzle) => Closing.AssertLikeLeaving(data =>
    {
        var e = Open(puzzle, out var solution, data: data);
        PlayHalfway(e, solution);
        return Closing.Read(e);
    });

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void WhoClosesWithTheLastMoveHasTheReward(int puzzle)
    {
        using var data = new TempFolder();
        using (var e = Open(puzzle, out var solution, data: data))
        {
            if (solution.IsInLevel || solution.IsReached is not null)
                return;
            solution.Play(new Hand(e, hasMouse: true));
            Closing.Close(e);
        }
        using var again = Start(data).ToLevel();
        again.GetOutOfIt(new Random(1));
        Assert.All(DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent, static reward => Assert.Equal(1, Triggers(reward)));
    }
}

public sealed class ClosingTests
{
    public static TheoryData<int> Levels
    {
        get
        {
            using var world = Bare();
            return [.. DataConfigContainer.Tables.Level.Select(static level => level.ID)];
        }
    }

    /// <summary>Each machine, picture, box or table that a level's prompts open.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void ClosingOverWhateverAPromptOpensKeepsWhatLeavingItWouldHave(int level)
    {
        var things = new Dictionary<string, Vector2>();
        using (var e = Start().In(level).Push(Shortcuts.EveryDoorIsOpen).Settle())
        {
            SavesAtRest.SaveIfAtRest();
            var start = ArchiveManager.Instance.GetArchiveData(0)!;
            foreach (var place in LevelManager.Instance.GetNowLevel()!.AllBelow<Shape>().Where(static shape => shape.Area).Select(static shape => new Vector2(shape.Bounds.Center.X, shape.Bounds.Min.Y + 0.05f)).Distinct().ToList())
            {
                Work(e, place);
                if (LevelManager.Instance.LevelId == level && InputControl.Requests.LastOrDefault(static one => one.Plan is not null) is { Owner: not FailureView } top)
                    things.TryAdd($"{top.Owner}, from {top.Place}", place);
                if (IsShown("Views/Failure"))
                {
                    ArchiveManager.Instance.AddArchiveData(start);
                    e.Press("return").RunSeconds(2);
                }
                Main.Instance!.LoadLastArchive(start);
                e.RunSeconds(0.5);
                e.UntilLevelIsSeen().Settle();
            }
            e.Errors();
        }
        File.AppendAllText("/tmp/team/saves-things.txt", $"{level}: {string.Join("\n   ", things)}\n");
        foreach (var (thing, place) in things)
            Closing.AssertLikeLeaving(data => Work(Start(data).In(level).Push(Shortcuts.EveryDoorIsOpen).Settle(), place), thing);
    }

    private static HeadlessSession Work(HeadlessSession e, Vector2 place)
    {
        e.At(place.X, place.Y);
        if (Prompt is not null)
            e.Press("e").RunSeconds(1.5);
        return Closing.Read(e);
    }
}

internal static class Closing
{
    public static void AssertLikeLeaving(Func<TempFolder, HeadlessSession> open, string what = "")
    {
        var (closed, left) = (GoOn(open, leaves: false), GoOn(open, leaves: true));
        Assert.True(closed.SetEquals(left), $"{what}\nClosed: {string.Join("; ", closed.Except(left))}\nLeft: {string.Join("; ", left.Except(closed))}");
    }

    /// <summary>By the button of the window.</summary>
    public static void Close(HeadlessSession e)
    {
        App.Quit();
        e.RunUntil(static () => App.IsQuitting, maxFrames: 600);
    }

    /// <summary>Who leaves has to read the lines that lie over a thing, and the game notes that.</summary>
    public static HeadlessSession Read(HeadlessSession e)
    {
        e.RunSeconds(1);
        while (IsShown("Lines/Box"))
            e.Press("e").RunSeconds(0.3);
        return e;
    }

    private static HashSet<string> GoOn(Func<TempFolder, HeadlessSession> open, bool leaves)
    {
        using var data = new TempFolder();
        using (var e = open(data))
        {
            for (var tries = 0; leaves && !IsFree && tries < 20; tries++)
                Read(e).LeaveForGood();
            if (leaves)
                e.GetOutOfIt(new Random(1));
            Close(e);
        }
        using var again = Start(data).ToLevel();
        again.GetOutOfIt(new Random(1));
        var facts = new HashSet<string>();
        Note("", PlayerSys.Instance.Archive, facts);
        return facts;
    }

    // An event that has only been looked at is recorded, too.
    private static int FirstStateOf(int id) => (int)(EventModel.GetNormalEventEx(id) is { InitState: not EventState.Unknown and var first } ? first : EventState.InActivity);

    private static void Note(string path, object? value, HashSet<string> facts)
    {
        if (value is EventStruct one)
            facts.Add(one.TriggerCount == 0 && one.State == FirstStateOf(one.EventId) ? "" : $"event {one.EventId}: {(EventState)one.State} {one.TriggerCount}");
        else if (value is string or ValueType)
            facts.Add($"{path} = {value}");
        else if (value is System.Collections.IEnumerable many)
            many.Cast<object>().Select((item, place) => (item, place)).ToList().ForEach(next => Note($"{path}[{next.place}]", next.item, facts));
        else
            value?.GetType().GetProperties().Where(static field => !field.Name.StartsWith("PlayerPos", StringComparison.Ordinal)).ToList().ForEach(field => Note($"{path}.{field.Name}", field.GetValue(value), facts));
    }
}
