using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.StoryPlay;

/// <summary>
/// Plays chapters to their ends, and before each errand goes to every level that is open by then. Wherever something has changed, what keys can
/// do there is tried by one click as well. What that doesn't do is a finding.
/// </summary>
/// <param name="asked">Only the moments whose names begin like one of these, such as "3" for a chapter. With none, all. "sample" stands for one of each kind of way.</param>
internal sealed class ClickSearch(string[] asked)
{
    private const int Chapters = 5;

    // A crate below a key, a lift, crates on a line that stands for a while, and platforms that move.
    private static readonly string[] sample = ["1/key/1101", "3/truck/1107", "3/sorter/1108", "4/saltwort/1115"];

    private readonly string[] asked = asked is ["sample"] ? sample : asked;
    private readonly float region = asked is ["sample"] ? 100 : 5;

    private readonly Trials trials = new(Environment.ProcessorCount);

    public int Run()
    {
        using var folder = new TempFolder();
        Environment.CurrentDirectory = folder.Path;
        var (visited, clicked) = (new Tried("visited"), new Tried("clicked"));
        Warm();
        for (var chapter = 1; chapter <= Chapters; chapter++)
        {
            if (asked is not [] && !Array.Exists(asked, one => one.StartsWith($"{chapter}", StringComparison.Ordinal)))
                continue;
            foreach (var tour in Tour.Play(Road.To(chapter)))
            {
                Console.Error.WriteLine($"{trials.Count} visits before {tour.Place}");
                if (tour.Next is { } errand)
                    GoEverywhere($"{chapter}/{errand.Name}", new(tour.Game, visited, clicked, region));
            }
        }
        var code = trials.Report();
        Console.WriteLine($"{clicked.Count} clicks");
        return code;
    }

    // Once here, so that not each of the others has to compile it.
    private static void Warm()
    {
        using var game = Start(new TempFolder(".")).In(MailQuay);
        foreach (var target in Target.InView())
            new Click(target, Hand.Quick).Try(game);
    }

    private void GoEverywhere(string moment, Stroll stroll)
    {
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID))
        {
            var visit = $"{moment}/{level}";
            if ((asked is [] || Array.Exists(asked, visit.StartsWith)) && !stroll.HasBeenIn(level))
                trials.Begin(visit, () => stroll.In(level, isOpen: asked.Contains(visit)));
        }
    }
}
