/*
 * Keeps the durations of the last 120 frames for each world and turns them into lines of overlay
 * text. NoteFrame takes the Stopwatch timestamp of a frame's start and stores the time elapsed
 * since, even while the overlay is hidden, so the figures are there once it is shown. Write reads
 * that queue and puts out the lines.
 */
using System.Diagnostics;

namespace Engine2D;

/// <summary>An overlay for developers: frame times, touching pairs, routines, and the waits that have lasted suspiciously long.</summary>
public static class FrameMonitor
{
    private const int FramesKept = 120;
    private const float TextSize = 22;

    private static readonly PerWorld<bool> visible = new();
    private static readonly PerWorld<Queue<double>> milliseconds = new(() => new(FramesKept));

    public static bool Visible
    {
        get => visible.Value;
        set => visible.Value = value;
    }

    internal static void NoteFrame(long startedAt)
    {
        var times = milliseconds.Value;
        if (times.Count == FramesKept)
            times.Dequeue();
        times.Enqueue(Stopwatch.GetElapsedTime(startedAt).TotalMilliseconds);
    }

    internal static void Write()
    {
        if (!Visible)
            return;
        // Before the first frame is noted this gives a single 0, since Average and Max throw on an
        // empty sequence.
        var times = milliseconds.Value.DefaultIfEmpty();
        string[] lines =
        [
            $"frame {times.Average():F1} ms, worst {times.Max():F1} ms",
            $"{Physics.World.Pairs.Count} pairs, {Routines.All.Count()} routines",
            .. Routines.LongWaits.Select(routine => $"waiting for {routine.Waited:F0} s: {routine}"),
        ];
        for (var i = 0; i < lines.Length; i++)
            Overlay.Text(TextSize, TextSize + i * Overlay.LineHeight(TextSize), TextSize, lines[i]);
    }
}
