using System.Collections.Concurrent;
using Duskwharf.Tests.Story;
using Duskwharf.Tests.Story.Roads;
using Duskwharf.Tests.Support;

// Plays chapters to their ends by many wandering players, and tells which of them got stuck, and where.
if (args is not ([_] or [_, _] or [_, _, _] or [_, _, _, _]) || !Array.TrueForAll(args[..Math.Min(3, args.Length)], static arg => int.TryParse(arg, out _)))
{
    Console.WriteLine("usage: StoryPlayer CHAPTER [GAMES [FIRST-SEED [FOLDER-FOR-PICTURES]]]");
    return 2;
}
int[] numbers = [.. args.Take(3).Select(int.Parse)];
var (chapter, games, first) = (numbers[0], numbers.ElementAtOrDefault(1) is > 0 and var count ? count : 1, numbers.ElementAtOrDefault(2));
var (ended, stuck) = (new ConcurrentDictionary<Controls, int>(), new ConcurrentBag<int>());
var threads = Enumerable.Range(0, Environment.ProcessorCount / 2).Select(thread => new Thread(() =>
{
    for (var seed = first + thread; seed < first + games; seed += Environment.ProcessorCount / 2)
    {
        var controls = (Controls)(seed % 3);
        try
        {
            new Wanderer(Road.To(chapter), controls, seed, args.ElementAtOrDefault(3)).Play();
            ended.AddOrUpdate(controls, 1, static (_, sum) => sum + 1);
        }
        catch (InvalidOperationException fault)
        {
            stuck.Add(seed);
            Console.Error.WriteLine($"{fault.Message}\n");
        }
    }
})).ToList();
threads.ForEach(static thread => thread.Start());
threads.ForEach(static thread => thread.Join());
Console.WriteLine($"Chapter {chapter}: {string.Join(", ", ended.Select(static one => $"{one.Value} by {one.Key}"))} reached the end, {stuck.Count} did not{(stuck.IsEmpty ? "" : $": seeds {string.Join(' ', stuck.Order())}")}");
return stuck.IsEmpty ? 0 : 1;
