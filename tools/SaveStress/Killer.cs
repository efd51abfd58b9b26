using System.Diagnostics;

namespace Duskwharf.SaveStress;

internal sealed record Outcome(int Kills, int InsideWrite, int Saves, string? Fault = null);

/// <summary>Starts and kills one saver after the other, all in one folder. The folder stays if there is a fault.</summary>
internal static class Killer
{
    private const int LongestLifeMilliseconds = 250;

    public static Outcome Run(int kills)
    {
        var folder = Directory.CreateTempSubdirectory("duskwharf-stress-");
        var (saved, insideWrite) = (0, 0);

        // One start more than kills, to see what the last kill has left.
        for (var done = 0; done <= kills; done++)
        {
            var born = DateTime.UtcNow;
            var lines = LiveAndDie(folder.FullName);

            // A kill may fall between the end of a save and its report.
            if (lines is [] || !lines.All(line => int.TryParse(line, out _)) || int.Parse(lines[0]) - saved is not (0 or 1))
                return new(done, insideWrite, saved, $"{folder}: after state {saved}, the next start said \"{string.Join(' ', lines)}\"");
            saved = int.Parse(lines[^1]);
            insideWrite += done < kills && folder.GetFiles("*.new").Any(half => half.LastWriteTimeUtc > born) ? 1 : 0;
        }
        folder.Delete(recursive: true);
        return new(kills, insideWrite, saved);
    }

    private static string[] LiveAndDie(string folder)
    {
        string[] arguments = [typeof(Saver).Assembly.Location, Saver.Argument, folder];
        using var saver = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var first = saver.StandardOutput.ReadLine();
        Thread.Sleep(Random.Shared.Next(LongestLifeMilliseconds));
        saver.Kill();
        saver.WaitForExit();
        return $"{first}\n{saver.StandardOutput.ReadToEnd()}".Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }
}
