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
internal sealed class Resumption(IReadOnlyList<Road> roads, Course course, Tried tried, int answer)
{
    private const int Errands = 3, MostNamed = 20;
    private const string Left = "left";

    private static readonly TimeSpan MostWork = TimeSpan.FromSeconds(4);

    // Not a question, which she would have to answer, nor a remark, while the machines around her work on.
    private static bool IsSomethingToLeave => !IsFree && Choice is null && !Shown<HintView>().Any();

    /// <summary>Gives what is wrong.</summary>
    public IEnumerable<string> Try(HeadlessSession game, Moment moment)
    {
        game.Log.Entries.Clear();
        game.LetGo();
        game.RunSeconds(moment.Idle);

        if (moment.IsLongAfter && IsSomethingToLeave)
        {
            Fork.Do(() => NoteWhatLeavingKeeps(game));
            Fork.AwaitOne();
        }
        var (chapter, done) = (PlayerSys.Instance.Archive!.CurrentChapterID, EventTreeManager.Instance.IsHalted ? [] : Deeds.Of(PlayerSys.Instance.Archive).ToList());
        var before = Environment.CpuUsage.TotalTime;
        if (!moment.IsTold)
            Closing.Close(game);
        game.Dispose();
        var work = Environment.CpuUsage.TotalTime - before;
        if (work > MostWork)
            return [$"Ending it takes {work.TotalSeconds:0} seconds of work."];
        var saved = ProtobufUtility.LoadBinaryFile<Archive>(new TempFolder(".").SaveFile)!.DefaultArchive!;
        if (saved.CurrentChapterID == chapter && saved.MissingOf(done).ToList() is { Count: > 0 } missing)
            return ["It was done, and has to be done again:", .. missing.Take(MostNamed)];
        if (!tried.Add(Encode(saved)))
            return [];
        var again = Start(new TempFolder(".")).ToLevel();
        GetFree(again);
        return [.. LostByNotLeaving(), .. GoOn(again, new Tour(again, roads)), .. again.Errors()];
    }

    // A step to the side makes no difference.
    private static byte[] Encode(ArchiveData state)
    {
        if (state.Player is { } player)
            (player.PlayerPosX, player.PlayerPosY) = (MathF.Round(player.PlayerPosX), MathF.Round(player.PlayerPosY));
        return [.. ProtobufUtility.Encode(state), .. File.Exists(Left) ? File.ReadAllBytes(Left) : []];
    }

    // Some things end only when they are played.
    private void NoteWhatLeavingKeeps(HeadlessSession game)
    {
        try
        {
            Leave(game);
            Standing.Now.Write(Left);
        }
        catch (Xunit.Sdk.TrueException)
        {
        }
    }

    private static IEnumerable<string> LostByNotLeaving() => File.Exists(Left) ? Standing.Now.MissingOf(Standing.Read(Left)) : [];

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
        for (var done = 0; tour.Next is { } errand && !(done >= Errands && course.Has(tour.Place)); done++)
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
