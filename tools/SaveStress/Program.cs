/*
 * Runs as parent or as child. Killer starts this same assembly with Saver.Argument and a folder,
 * which must be caught before the number of kills is parsed. The parent kills savers in eight
 * lanes, each in a folder of its own, and exits with 1 if there is a fault.
 */
using Duskwharf.SaveStress;

// Kills processes in the middle of saving, and sees that the next one always finds a complete state. Then it has the disk fail.
const int Lanes = 8, KillsForOneInsideWrite = 4;

if (args is [Saver.Argument, var folder])
    return Saver.Run(folder);

var kills = 1000;
if (args.Length > 1 || (args is [var given] && (!int.TryParse(given, out kills) || kills < Lanes)))
{
    Console.WriteLine($"usage: SaveStress [KILLS, at least {Lanes}]");
    return 2;
}

// The division drops the rest: 1005 kills make 125 in each of 8 lanes, so 1000 in all.
var lanes = await Task.WhenAll(Enumerable.Range(0, Lanes).Select(_ => Task.Factory.StartNew(() => Killer.Run(kills / Lanes), TaskCreationOptions.LongRunning)));
var faults = lanes.Select(lane => lane.Fault).OfType<string>().ToList();
var (killed, insideWrite) = (lanes.Sum(lane => lane.Kills), lanes.Sum(lane => lane.InsideWrite));
if (insideWrite < killed / KillsForOneInsideWrite)
    faults.Add($"Only {insideWrite} kills fell inside a write, where {killed / KillsForOneInsideWrite} are needed to say anything. Try again on a quieter machine.");
if (OperatingSystem.IsLinux() && Killer.FailAtFlush() is { } unnoticed)
    faults.Add($"With a disk that fails at the flush: {unnoticed}.");
faults.ForEach(Console.Error.WriteLine);
Console.WriteLine($"{killed} kills, {insideWrite} of them inside a write; {lanes.Sum(lane => lane.Saves)} saves; {faults.Count} faults");
return faults is [] ? 0 : 1;
