using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;

namespace Duskwharf.StoryPlay;

/// <summary>Roads one after the other, from wherever a game stands.</summary>
internal sealed class Tour(HeadlessSession game, IReadOnlyList<Road> roads)
{
    private Road road = RoadNow(roads);

    public HeadlessSession Game => game;

    public Errand? Next
    {
        get
        {
            while (road.Next is null && road != roads[^1])
                GoOnToTheNextChapter();
            return road.Next;
        }
    }

    /// <summary>Names the next errand.</summary>
    public string Place => Next is { } next ? $"{road.GetType().Name}/{next.Name}" : "the end";

    /// <summary>Gives the tour before each errand, which is done as the next one is asked for. It has a folder of its own, which is the current one meanwhile.</summary>
    public static IEnumerable<Tour> Play(params Road[] roads)
    {
        var before = Environment.CurrentDirectory;
        using var folder = new TempFolder();
        Environment.CurrentDirectory = folder.Path;
        try
        {
            // As ".", since each copy of the game goes on in another folder.
            using var game = roads[0].Open(new TempFolder("."));
            var tour = new Tour(game, roads);
            for (; tour.Next is { } errand; tour.Do(errand))
                yield return tour;
            yield return tour;
        }
        finally
        {
            Environment.CurrentDirectory = before;
        }
    }

    public void Do(Errand errand) => road.Do(game, errand);

    /// <summary>Plays what the next errand has opened.</summary>
    public void Finish() => road.Finish(game, Next!);

    public void Insist(Errand errand, Action getFree) => road.Insist(game, errand, getFree);

    private static Road RoadNow(IReadOnlyList<Road> roads) => roads.First(static road => road.Chapter == PlayerSys.Instance.Archive!.CurrentChapterID);

    private void GoOnToTheNextChapter()
    {
        game.RunUntil(() => PlayerSys.Instance.Archive!.CurrentChapterID != road.Chapter, maxFrames: 6000);
        game.UntilLevelIsSeen().PastTheLanding().Settle();
        road = RoadNow(roads);
    }
}
