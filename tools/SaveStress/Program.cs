using Duskwharf.SaveStress;

// Kills processes in the middle of saving, and sees that the next one always finds a complete state.
const int Lanes = 8;

if (args is [Saver.Argument, var folder])
    return Saver.Run(folder);

var kills = 1000;
if (args.Length > 1 || (args is [var given] && (!int.TryParse(given, out kills) || kills < Lanes)))
{
    Console.WriteLine($"usage: SaveStress [KILLS, at least {Lanes}]");
    return 2;
}

var lanes = await Task.WhenAll(Enumerable.Range(0, Lanes).Select(_ => Task.Factory.StartNew(() => Killer.Run(kills / Lanes), TaskCreationOptions.LongRunning)));
var faults = lanes.Select(lane => lane.Fault).OfType<string>().ToList();
faults.ForEach(Console.Error.WriteLine);
Console.WriteLine($"{lanes.Sum(lane => lane.Kills)} kills, {lanes.Sum(lane => lane.InsideWrite)} of them inside a write; {lanes.Sum(lane => lane.Saves)} saves; {faults.Count} faults");
return faults is [] ? 0 : 1;
