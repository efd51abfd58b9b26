using System.ComponentModel;
using System.Diagnostics;

namespace Duskwharf.SaveStress;

internal sealed record Outcome(int Kills, int InsideWrite, int Saves, string? Fault = null);

/// <summary>Starts and kills one saver after the other, all in one folder. The folder stays if there is a fault.</summary>
internal static class Killer
{
    private const int LongestLifeMilliseconds = 250, LongestWriteMilliseconds = 5;

    public static Outcome Run(int kills)
    {
        var folder = Directory.CreateTempSubdirectory("duskwharf-stress-");
        var (saved, insideWrite) = (0, 0);

        // One start more than kills, to see what the last kill has left.
        for (var done = 0; done <= kills; done++)
        {
            var born = DateTime.UtcNow;
            var lines = LiveAndDie(folder, born);

            // A kill may fall between the end of a save and its report.
            if (lines is [] || !lines.All(line => int.TryParse(line, out _)) || int.Parse(lines[0]) - saved is not (0 or 1))
                return new(done, insideWrite, saved, $"{folder}: after state {saved}, the next start said \"{string.Join(' ', lines)}\"");
            saved = int.Parse(lines[^1]);
            insideWrite += done < kills && HoldsHalf(folder, born) ? 1 : 0;
        }
        folder.Delete(recursive: true);
        return new(kills, insideWrite, saved);
    }

    /// <summary>Saves on a disk that takes every byte and then fails at the flush, which strace can play. Gives what went wrong.</summary>
    public static string? FailAtFlush()
    {
        var folder = Directory.CreateTempSubdirectory("duskwharf-flush-");
        try
        {
            using var saver = Start(folder.FullName, "strace", "-f", "-qq", "-o", "/dev/null", "-e", "trace=fsync", "-e", "inject=fsync:error=EIO", "dotnet");
            var (found, then) = (saver.StandardOutput.ReadLine(), saver.StandardOutput.ReadLine());
            saver.Kill(entireProcessTree: true);
            return found is null ? "strace cannot run a program here"
                : int.TryParse(then, out _) || folder.GetFiles("*.sav") is not [] ? "a save was called saved although the disk had failed"
                : null;
        }
        catch (Win32Exception)
        {
            return "strace is not installed";
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static string[] LiveAndDie(DirectoryInfo folder, DateTime born)
    {
        using var saver = Start(folder.FullName, "dotnet");
        var first = saver.StandardOutput.ReadLine();
        Thread.Sleep(Random.Shared.Next(LongestLifeMilliseconds));

        // Left to chance, few kills would fall inside a write, and on a busy machine hardly any.
        while (!saver.HasExited && !HoldsHalf(folder, born))
            Thread.Yield();
        Thread.Sleep(TimeSpan.FromMilliseconds(Random.Shared.NextDouble() * LongestWriteMilliseconds));
        saver.Kill();
        saver.WaitForExit();
        return $"{first}\n{saver.StandardOutput.ReadToEnd()}".Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }

    /// <summary>A write has begun since then, and has not come to its end.</summary>
    private static bool HoldsHalf(DirectoryInfo folder, DateTime since) => folder.GetFiles("*.new").Any(half => half.LastWriteTimeUtc > since);

    private static Process Start(string folder, string program, params string[] arguments) =>
        Process.Start(new ProcessStartInfo(program, [.. arguments, typeof(Saver).Assembly.Location, Saver.Argument, folder]) { RedirectStandardOutput = true })!;
}
