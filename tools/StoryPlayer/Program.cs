/*
 * Picks a mode by the first argument: closing, clicks and boards each run their own search, or
 * hand the whole command line to Fork where forking is not possible. Anything else must be a
 * chapter with a number of games or the word for saves. Then threads take seeds from one shared
 * queue until it is empty, and the main thread reports only after joining them all.
 */
using System.Collections.Concurrent;
using Duskwharf.StoryPlay;
using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;

const string FromSaves = "saves";

if (args is ["closing", .. var moments])
    return Fork.IsPossible ? new ClosingSearch(moments).Run() : Fork.RunPrepared(args);

if (args is ["clicks", .. var clicks])
    return Fork.IsPossible ? new ClickSearch(clicks).Run() : Fork.RunPrepared(args);

if (args is ["boards", .. var boards])
    return Fork.IsPossible ? new BoardSearch(boards).Run() : Fork.RunPrepared(args);

// Plays chapters to their ends by many wandering players, and tells which of them got stuck, and where.
if (args is not [_, _, ..] || !int.TryParse(args[0], out var chapter) || !(int.TryParse(args[1], out var games) || args[1] == FromSaves) || !int.TryParse(args.ElementAtOrDefault(2) ?? "0", out var first))
{
    Console.WriteLine($"usage: StoryPlayer CHAPTER GAMES|{FromSaves} [FIRST-SEED [FOLDER-FOR-PICTURES]], StoryPlayer closing [MOMENT...], StoryPlayer clicks [MOMENT...], or StoryPlayer boards [MOMENT...]");
    return 2;
}
var goesBack = args[1] == FromSaves;
// The queue is full before any thread starts, so an empty one means that no work is left. From
// seed 5, 4 games are seeds 5 to 8.
var seeds = new ConcurrentQueue<int>(Enumerable.Range(first, goesBack ? Enum.GetValues<Controls>().Length : games));
var (ended, stuck) = (new ConcurrentDictionary<Controls, int>(), new ConcurrentBag<int>());
var threads = Enumerable.Range(0, Environment.ProcessorCount / 2).Select(_ => new Thread(Play)).ToList();
threads.ForEach(static thread => thread.Start());
threads.ForEach(static thread => thread.Join());
Console.WriteLine($"Chapter {chapter}: {string.Join(", ", ended.Select(static one => $"{one.Value} by {one.Key}"))} reached the end, {stuck.Count} did not{(stuck.IsEmpty ? "" : $": seeds {string.Join(' ', stuck.Order())}")}");
return stuck.IsEmpty ? 0 : 1;

void Play()
{
    while (seeds.TryDequeue(out var seed))
    {
        // The seed alone settles the controls, so a stuck game can be repeated by its number: seed
        // 7 gives value 1.
        var controls = (Controls)(seed % 3);
        var player = new Wanderer(Road.To(chapter), controls, seed, args.ElementAtOrDefault(3));
        try
        {
            var count = 1;
            if (goesBack)
                count = player.PlayFromItsSaves();
            else
                player.Play();
            // From saves, one seed may add more than one to the sum.
            ended.AddOrUpdate(controls, count, (_, sum) => sum + count);
        }
        catch (InvalidOperationException fault)
        {
            // A stuck player costs only its own seed, and the thread goes on with the next.
            stuck.Add(seed);
            Console.Error.WriteLine($"{fault.Message}\n");
        }
    }
}
