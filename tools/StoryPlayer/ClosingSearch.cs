using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.StoryPlay;

/// <summary>
/// Plays all there is to play, and ends the game whenever the keys have changed hands or she has begun a move. What she lacks when she has
/// gone on from there is a finding, and so is what she has to do again or what comes twice.
/// </summary>
/// <param name="asked">Only the moments whose names begin like one of these. With none, all. "sample" stands for one whenever something opens, one before each errand, and one for each kind of move.</param>
internal sealed class ClosingSearch(string[] asked)
{
    private readonly bool isSample = asked is ["sample"];

    private readonly Trials trials = new(Environment.ProcessorCount);
    private readonly HashSet<string> sampled = [];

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
            var (place, resumption) = (tour.Place, new Resumption(roads, course, tried, tour.Next?.Answer ?? 0, errands: isSample ? 1 : 3));
            watch = new(tour.Game, watch => EndIt(tour.Game, place, watch, resumption));
        }
    }

    private void EndIt(HeadlessSession game, string place, KeyWatch watch, Resumption resumption)
    {
        foreach (var moment in !isSample ? Moment.Now(place, watch).Where(IsAsked) : IsNew(place, watch) ? [Moment.OneOf(place, watch, trials.Count)] : [])
        {
            trials.Begin($"{moment} ({watch.LastChange})", () =>
            {
                watch.Dispose();
                return resumption.Try(game, moment);
            });
        }
    }

    // She is free before each errand, and her moves are much alike everywhere.
    private bool IsNew(string place, KeyWatch watch) =>
        watch.SecondsSince == 0 && sampled.Add(watch.IsAMove ? watch.LastChange : watch.IsFree ? place : $"{place}/{watch.Changes}");

    private bool IsAsked(Moment moment) => asked is [] || Array.Exists(asked, moment.ToString().StartsWith);
}
