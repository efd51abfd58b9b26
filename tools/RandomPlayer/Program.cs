using Duskwharf.RandomPlay;

// Plays at random without a window. Nothing may be logged as wrong, and whenever it stops, Ida must still be able to walk.
const int LongestSitting = 20_000;

// With "from" it goes on from the save that lies in a folder, and leaves that one as it is.
var given = args is ["from", var folder, ..] ? folder : null;
if (given is not null)
    args = args[2..];

// With "levels" it begins in each of them in turn, and the frames are for each.
var everyLevel = args is ["levels", ..];
if (everyLevel)
    args = args[1..];

// With "story" it goes on from games of every chapter, and rows of the story are thrown in.
var isStormy = args is ["story", ..];
if (isStormy)
    args = args[1..];
var (seed, frames) = (1, everyLevel ? 3_000 : 200_000);
if (args.Length > 2 || (args is [var first, ..] && !int.TryParse(first, out seed)) || (args is [_, var second] && !int.TryParse(second, out frames)))
{
    Console.WriteLine("usage: RandomPlayer [from FOLDER | levels | story] [SEED [FRAMES]]");
    return 2;
}

var (luck, seen) = (new Random(seed), new SortedDictionary<string, int>());
var data = Directory.CreateTempSubdirectory("duskwharf-random-");
try
{
    foreach (var file in given is null ? [] : Directory.GetFiles(given))
        File.Copy(file, Path.Combine(data.FullName, Path.GetFileName(file)));

    if (everyLevel)
    {
        using var tour = new Sitting(data.FullName, luck, seen);
        if (tour.VisitEveryLevel(frames) is { } fault)
        {
            Console.Error.WriteLine($"seed {seed}, {fault}");
            return 1;
        }
    }

    for (var played = 0; played < frames && isStormy;)
    {
        var stored = luck.GetItems(Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "StoredGames")), 1)[0];
        File.Copy(stored, Path.Combine(data.FullName, "Duskwharf.sav"), overwrite: true);
        using var sitting = new Sitting(data.FullName, luck, seen, onlyGoesOn: true);
        if (sitting.Weather(Math.Min(frames - played, LongestSitting), out var more) is { } fault)
        {
            Console.Error.WriteLine($"seed {seed}, after {played + more} frames, from {Path.GetFileName(stored)}: {fault}");
            return 1;
        }
        played += more;
    }

    // Each sitting goes on from what the one before has saved.
    for (var played = 0; played < frames && !everyLevel && !isStormy;)
    {
        using var sitting = new Sitting(data.FullName, luck, seen, onlyGoesOn: given is not null);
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
