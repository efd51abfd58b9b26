using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>
/// Ends a game and starts it again. Then all must be as if she had put away what was open, and after the next errands as if nothing had been.
/// </summary>
/// <param name="course">The same, undisturbed.</param>
/// <param name="tried">By any of them.</param>
/// <param name="answer">What she says in the talk that she may be in.</param>
/// <param name="errands">As many she does then, or more until the course knows where she is.</param>
internal sealed class Resumption(IReadOnlyList<Road> roads, Course course, Tried tried, int answer, int errands)
{
    private const int MostNamed = 20;
    private const string Left = "left", Rested = "rested", Seen = "seen";

    /// <summary>Whoever has been free for so long has rested, and all is kept. It is more than the game itself waits.</summary>
    private const double Rest = 1;

    private static readonly TimeSpan MostWork = TimeSpan.FromSeconds(4);

    // Not a question, which she would have to answer, nor a remark, while the machines around her work on.
    private static bool IsSomethingToLeave => !IsFree && Choice is null && !Shown<HintView>().Any();

    /// <summary>Gives what is wrong.</summary>
    public IEnumerable<string> Try(HeadlessSession game, Moment moment)
    {
        game.Log.Entries.Clear();
        game.LetGo();
        if (moment.Way.IsInHerBag)
            game.Keys.Press("tab");
        var isRested = Idle(game, moment.Way.Idle) >= Rest;
        NoteWhatIsThere(game, moment, isRested);
        var isKept = moment.Way.End != End.Crash || isRested;
        var (chapter, done) = (PlayerSys.Instance.Archive!.CurrentChapterID, EventTreeManager.Instance.IsHalted || !isKept ? [] : Deeds.Of(PlayerSys.Instance.Archive).ToList());
        var before = Environment.CpuUsage.TotalTime;
        Close(game, moment.Way.End);
        var work = Environment.CpuUsage.TotalTime - before;
        if (work > MostWork)
            return [$"Ending it takes {work.TotalSeconds:0} seconds of work."];
        if (ProtobufUtility.LoadBinaryFile<Archive>(Disk.SaveFile)?.DefaultArchive is not { } saved)
            return isKept ? ["There is no save."] : [];
        if (saved.CurrentChapterID == chapter && saved.MissingOf(done).ToList() is { Count: > 0 } missing)
            return ["It was done, and has to be done again:", .. missing.Take(MostNamed)];
        if (!tried.Add(Encode(saved)))
            return [];
        var again = Start(Disk).ToLevel();
        return [.. ChangedByTheLoad(again), .. GoOn(again, new Tour(again, roads)), .. again.Errors()];
    }

    private static TempFolder Disk => new(".");

    // Gives for how long she has been left to herself by the end.
    private static double Idle(HeadlessSession game, double seconds)
    {
        var (end, restsSince) = (Clock.RealNow + seconds, Clock.RealNow);
        while (Clock.RealNow < end)
        {
            game.Step();
            if (!(IsFree || Scene.FindComponent<UserOperView>() is { IsBrowsing: true }) || EventTreeManager.Instance.IsAnyRunning || !AutoSaveArchive.CanSave() || !SavesAtRest.CanGoOnFromHere)
                restsSince = Clock.RealNow;
        }
        return Clock.RealNow - restsSince;
    }

    private static void Close(HeadlessSession game, End end)
    {
        var disk = end == End.Crash && File.Exists(Disk.SaveFile) ? File.ReadAllBytes(Disk.SaveFile) : null;
        if (end == End.Window)
            Closing.Close(game);
        game.Dispose();
        if (disk is not null)
            File.WriteAllBytes(Disk.SaveFile, disk);
    }

    // Under her bag the story waits, and goes on after the load.
    private void NoteWhatIsThere(HeadlessSession game, Moment moment, bool isRested)
    {
        var (isSame, isCrash) = (isRested && !moment.Way.IsInHerBag, moment.Way.End == End.Crash);
        if (isSame || (moment.IsLongAfter && !isCrash && Talk is not null))
        {
            Note(() =>
            {
                var seen = Standing.InSight(game);
                if (isSame)
                {
                    Leave(game);
                    Standing.InFull.Write(Rested);
                }
                seen.Write(Seen);
            });
        }
        if (moment.IsLongAfter && !isCrash && IsSomethingToLeave)
        {
            Note(() =>
            {
                Leave(game);
                Standing.Now.Write(Left);
            });
        }
    }

    // It takes some time of the game, and so it is done in a process of its own. Some things end only when they are played.
    private static void Note(Action note) => Fork.Try(() =>
    {
        try
        {
            note();
        }
        catch (Xunit.Sdk.TrueException)
        {
        }
    });

    private IEnumerable<string> ChangedByTheLoad(HeadlessSession again)
    {
        var inSight = Compare(Seen, before => Standing.InSight(again).ContradictionsTo(before)).ToList();
        GetFree(again);
        return [.. inSight, .. Compare(Rested, Standing.InFull.DifferenceTo), .. Compare(Left, Standing.Now.MissingOf)];
    }

    private static IEnumerable<string> Compare(string file, Func<Standing, IEnumerable<string>> with) => File.Exists(file) ? with(Standing.Read(file)).Take(MostNamed) : [];

    // A step to the side makes no difference.
    private static byte[] Encode(ArchiveData state)
    {
        if (state.Player is { } player)
            (player.PlayerPosX, player.PlayerPosY) = (MathF.Round(player.PlayerPosX), MathF.Round(player.PlayerPosY));
        state.LastSafe = null;
        return [.. ProtobufUtility.Encode(state), .. new[] { Left, Rested, Seen }.Where(File.Exists).SelectMany(File.ReadAllBytes)];
    }

    private void GetFree(HeadlessSession game)
    {
        try
        {
            Leave(game);
        }
        catch (Xunit.Sdk.TrueException)
        {
            new Tour(game, roads).Finish();
        }
    }

    private void Leave(HeadlessSession game)
    {
        Closing.Leave(game, answer);
        game.Settle(null, answer);
    }

    private IEnumerable<string> GoOn(HeadlessSession game, Tour tour)
    {
        for (var done = 0; tour.Next is { } errand && !(done >= errands && course.Has(tour.Place)); done++)
        {
            var (place, fault) = (tour.Place, "");
            try
            {
                tour.Insist(errand, () => GetFree(game));
                if (tour.Place == place)
                    fault = "It leads to nothing any more.";
            }
            catch (Exception failure)
            {
                fault = $"{failure}";
            }
            if (fault != "")
                return [$"She cannot do \"{place}\".", .. Standing.Now.DifferenceTo(course.After(place)).Take(MostNamed), fault];
        }
        return Standing.Now.DifferenceTo(course.At(tour.Place));
    }
}
