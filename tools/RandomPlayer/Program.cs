using Duskwharf.RandomPlay;

// Plays at random without a window. Nothing may be logged as wrong, and whenever it stops, Ida must still be able to walk.
const int LongestSitting = 20_000;

var (seed, frames) = (1, 200_000);
if (args.Length > 2 || (args is [var first, ..] && !int.TryParse(first, out seed)) || (args is [_, var second] && !int.TryParse(second, out frames)))
{
    Console.WriteLine("usage: RandomPlayer [SEED [FRAMES]]");
    return 2;
}

var (luck, seen) = (new Random(seed), new SortedDictionary<string, int>());
var data = Directory.CreateTempSubdirectory("duskwharf-random-");
try
{
    // Each sitting goes on from what the one before has saved.
    for (var played = 0; played < frames;)
    {
        using var sitting = new Sitting(data.FullName, luck, seen);
        played += sitting.Play(Math.Min(frames - played, luck.Next(1, LongestSitting)));
        if (sitting.Fault() is { } fault)
        {
            Console.Error.WriteLine($"seed {seed}, after {played} frames: {fault}");
            return 1;
        }
    }
    Console.WriteLine($"seed {seed}, {frames} frames, no fault: {string.Join(", ", seen.Select(each => $"{each.Value} × {each.Key}"))}");
    return 0;
}
finally
{
    data.Delete(recursive: true);
}
