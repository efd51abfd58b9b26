using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.StoryPlay;

/// <summary>
/// Plays all there is to play, and ends the game whenever the keys have changed hands or she has begun a move. What she lacks when she has
/// gone on from there is a finding, and so is what she has to do again or what comes twice.
/// </summary>
/// <param name="asked">Only the moments whose names begin like one of these. With none, all. "sample" stands for one whenever something opens in a chapter, and one for each kind of move.</param>
internal sealed class ClosingSearch(string[] asked)
{
    private readonly bool isSample = asked is ["sample"];

    private readonly Trials trials = new(Environment.ProcessorCount);
    private readonly HashSet<string> moves = [];

    public int Run()
    {
        using var folder = new TempFolder();
        Environment.CurrentDirectory = folder.Path;
        Search(new ChapterOne(), new ChapterTwo(), new ChapterThree(), new ChapterFour(), new ChapterFive());
        if (!isSample)
            Search(new Pastimes());
        return trials.Report();
    }

    private void Search(params Road[] roads)
    {
        if (!isSample && asked is not [] && !Array.Exists(asked, one => Array.Exists(roads, road => one.StartsWith(road.GetType().Name, StringComparison.Ordinal))))
            return;
        var (course, tried, watch) = (new Course(), new Tried(), default(KeyWatch));
        foreach (var tour in Tour.Play(roads))
            course.Note(tour.Place);

        // Once here, so that not each of the others has to compile it.
        Start(new TempFolder(".")).ToLevel().Dispose();
        foreach (var tour in Tour.Play(roads))
        {
            watch?.Dispose();
            Console.Error.WriteLine($"{trials.Count} moments before {tour.Place}");
            var (place, resumption) = (tour.Place, new Resumption(roads, course, tried, tour.Next?.Answer ?? 0));
            watch = new(tour.Game, watch => EndIt(tour.Game, place, watch, resumption));
        }
    }

    private void EndIt(HeadlessSession game, string place, KeyWatch watch, Resumption resumption)
    {
        foreach (var moment in Moment.Now(place, watch).Where(isSample ? moment => watch.IsAMove ? moves.Add(watch.Name) : moment.IsInSample && watch.IsSomethingOpen : IsAsked))
        {
            trials.Begin($"{moment} ({watch.LastChange})", () =>
            {
                watch.Dispose();
                return resumption.Try(game, moment);
            });
        }
    }

    private bool IsAsked(Moment moment) => asked is [] || Array.Exists(asked, moment.ToString().StartsWith);
}
