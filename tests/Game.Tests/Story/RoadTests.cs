using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>Every chapter leads to its end, on foot and by the puzzles' own solutions. Each has classes, and so cores, of its own.</summary>
public abstract class RoadTests
{
    private const double Patience = 900;

    private static readonly string[] waysOut = ["return", "return", "right", "escape", "down"];

    private protected static void PlayAsWritten(Road road, string transcript, Controls controls, int[] savePoints, Action? end = null)
    {
        using var e = road.Open(controls: controls);
        var chapter = DataConfigContainer.Tables.GetChapterByID(road.Chapter)!;
        var told = chapter.Told.ToList();

        // Or the next chapter would make up for what this one has failed to tell.
        chapter.Told.Clear();
        var before = DataConfigContainer.Tables.LittleGame.Select(static game => game.ID).Where(SolvedPuzzles.Has).ToList();
        var solved = new HashSet<LittleGameDefine>();
        while (road.Next is { } errand)
        {
            solved.UnionWith(DataConfigContainer.Tables.LittleGame.Where(game => SolvedPuzzles.Has(game.ID) && !before.Contains(game.ID)));
            road.Said.Add($"[{string.Join("; ", MissionModel.Instance.GetAllIngMission().Select(row => LocalizationManager.Instance.GetCurLocal(row.Name)))}]");
            road.Do(e, errand, asTold: true);
            Assert.True(errand.IsDone() || road.IsOver, $"{errand.Name} leads to nothing.\n{string.Join('\n', road.Said)}\n{string.Join('\n', e.Errors())}");
        }
        Assert.Equal(Transcripts.Read(transcript), road.Said.Where((line, i) => i == 0 || line != road.Said[i - 1]));
        Assert.Equal(savePoints, ArchiveManager.Instance.MainArchive.NodeArchiveList.Where(point => point.Data!.CurrentChapterID == road.Chapter).Select(static point => point.NodeID));
        end?.Invoke();
        Assert.Empty(e.Errors());

        // Whoever begins with the next chapter must find the same ones solved.
        Assert.All(solved, game => Assert.Equal((road.Chapter, true), (game.Chapter, SolvedPuzzles.Has(game.ID))));

        // And know the same.
        var (files, talks) = (Files(), Notebook.SelectMany(static group => group.DialogList).ToHashSet());
        chapter.Told.AddRange(told);
        Notebook.Clear();
        ArchiveManager.Instance.MainArchive.HistoryGame = null;
        ChapterManager.Instance.LoadChapterInfoInArchive(chapter.NextChapterID);
        Assert.Equal(files, Files());
        Assert.NotEmpty(Notebook);
        Assert.All(Notebook, group => Assert.Contains(group.DialogList[0], talks));
    }

    private static List<GroupOfDilalogNotebookArchive> Notebook => PlayerSys.Instance.Archive!.DilalogNotebookList;

    private static string Files() => string.Join('\n', ArchiveManager.Instance.MainArchive.HistoryGame!.NpcHistoryDataList.OrderBy(static file => file.NpcId)
        .Select(static file => $"{file.NpcId}: {file.Job}, {file.Addr}, {string.Join(' ', file.HistoryList.Where(static entry => !HistoryModel.Instance.GetHistoryIsHide(entry)))}"));

    /// <summary>Each errand is first broken off so many seconds after its key, or after what it leads to, and then made again from what was saved.</summary>
    private protected static void BreakOffEveryErrand(Road road, double after, bool isDone)
    {
        using var data = new TempFolder();
        var (brokenOff, starts) = (new HashSet<string>(), 0);
        for (var isOver = false; !isOver;)
        {
            using var e = road.Open(data);
            Assert.True(++starts < 3 * road.Errands.Count, $"She goes in circles before {road.Next?.Name}.");
            for (e.GetOutOfIt(new(1)); !(isOver = road.Next is null);)
            {
                var errand = road.Next!;
                var isBegun = road.Begin(e, errand, asTold: true);
                var isFirst = brokenOff.Add(errand.Name);
                if (isFirst && isBegun && isDone)
                    errand.Do?.Invoke(e);
                if (isFirst)
                {
                    e.RunSeconds(after);
                    break;
                }
                if (isBegun)
                    road.Finish(e, errand);
                Assert.True(errand.IsDone() || road.IsOver, $"{errand.Name} leads to nothing any more.");
            }
            Assert.Empty(e.Errors());
        }
        Assert.True(brokenOff.Count >= road.Errands.Count - 2, string.Join(", ", brokenOff));
    }

    /// <summary>Before each errand, and in the Power House on all its floors, since each of its machines feeds or starves the others. Those outside the light have tests of their own.</summary>
    internal static void TryEverythingOutOfTurn(Road road)
    {
        using var e = road.Open();
        for (var (tried, steps) = (new HashSet<string>(), 0); road.Next is { } errand; steps++)
        {
            Assert.True(steps < 4 * road.Errands.Count, $"She goes in circles before {errand.Name}.");
            Player.Of(e).LosesPatienceAt = Clock.Now + Patience;
            if (errand.Level == OutsideTheLight || !tried.Add(errand.Name))
            {
                road.Do(e, errand);
                continue;
            }
            road.Go(e, errand);
            var from = Ida.GetPosition().XY;
            foreach (var place in errand.Level == PowerHouse ? [new(26, 0), new(26, 2.1f), new(26, 4.2f)] : new[] { from })
            {
                e.At(place.X, place.Y);
                TryEverything(e);
            }
            e.At(from.X, from.Y).Settle();
        }
        Assert.Empty(e.Errors());
    }

    private protected static void TryEveryFloor(HeadlessSession e)
    {
        var floors = LevelManager.Instance.GetNowLevel()!.AllBelow<PromptTrigger>().Select(static prompt => prompt.Object.Position.XY).DistinctBy(static place => MathF.Round(place.Y));
        foreach (var place in floors.ToList())
        {
            e.At(place.X, place.Y);
            TryEverything(e);
        }
    }

    // All on her floor that is no way out of it. She keeps away from the crane, whose moves could not be taken back.
    private static void TryEverything(HeadlessSession e)
    {
        var (from, consoles) = (Ida.GetPosition(), LevelManager.Instance.GetNowLevel()!.AllBelow<ElectromagneticConsoleTrigger>());
        var spots = LevelManager.Instance.GetNowLevel()!.AllBelow<Shape>().Where(static shape => shape.Area && shape.Object.Layer != Def.Layer.MoveTrigger && shape.Object.Get<Detail>() is null)
            .Select(static shape => new Vector2(shape.Bounds.Center.X, shape.Bounds.Min.Y + 0.05f))
            .Where(spot => Math.Abs(spot.Y - from.Y) < 1 && !consoles.Exists(console => Math.Abs(console.Object.Position.X - spot.X) < 1)).Distinct().ToList();
        var level = LevelManager.Instance.LevelId;
        foreach (var spot in spots)
        {
            e.At(spot.X, spot.Y);
            if (Prompt is { } verb && !Travels.Verbs.Contains(verb))
                LetGo(e.Press("e"), $"{verb} at {spot}");

            // The hoist has carried her away.
            if (LevelManager.Instance.LevelId != level)
                e.GoInto(level);
        }
        e.Mouse.MoveTo(0, 0);
        e.At(from.X, from.Y);

        // What has seen her on the way, such as the sorter, may only now have taken her.
        LetGo(e, "all that she has tried");
    }

    private static void LetGo(HeadlessSession e, string what)
    {
        var luck = new Random(1);
        e.RunSeconds(0.7);
        for (var (tries, calm) = (0, 0); calm < 4; tries++, calm = IsFree ? calm + 1 : 0)
        {
            Assert.True(tries < 200, $"She is not let go by \"{what}\": {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}");
            if (Shortcuts.Yes is { } yes)
                e.Click(yes);
            else if (!IsFree)
                e.Press(waysOut[luck.Next(waysOut.Length)]);
            e.RunSeconds(0.25);
        }
    }
}
