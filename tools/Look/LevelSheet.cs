using System.Diagnostics;
using SkiaSharp;

namespace Duskwharf.Look;

/// <summary>Goes through every level, prints what each costs, and draws them all onto one sheet.</summary>
internal static class LevelSheet
{
    private const double FrameSeconds = 1.0 / 60;
    private const int MeasuredFrames = 240, MostFramesOfAWait = 60 * 60;
    private const int Columns = 4, Width = 640, Height = 360;

    public static void Draw(WindowSession game, string file)
    {
        var levels = DataConfigContainer.Tables.Level.Where(level => level.Resource != "").OrderBy(level => level.ID).ToList();
        using var sheet = new SKBitmap(Columns * Width, (levels.Count + Columns - 1) / Columns * Height);
        using var canvas = new SKCanvas(sheet);
        Console.WriteLine("level                     median   99 in 100      work   loading   memory");
        foreach (var (place, level) in levels.Index())
        {
            var (loading, peak) = Enter(game, level.ID);
            GoToTheMiddle(game);
            var (times, before) = (new List<double>(), Work());
            for (var i = 0; i < MeasuredFrames; i++)
                times.Add(TimeOf(() => game.Step(FrameSeconds)));
            var work = (Work() - before) / MeasuredFrames;
            times.Sort();
            Console.WriteLine($"{level.ID} {level.Resource,-18} {times[MeasuredFrames / 2],6:F1} ms {times[MeasuredFrames * 99 / 100],8:F1} ms {work,6:F0} ms {loading,6:F0} ms {Math.Max(peak, Memory()),5} MB");

            using var picture = game.Picture() ?? throw new InvalidOperationException("The window has no picture.");
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, SKRect.Create(place % Columns * Width, place / Columns * Height, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var output = File.Create(file);
        sheet.Encode(output, file.EndsWith(".png", StringComparison.Ordinal) ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, 90);
    }

    /// <summary>Gives the milliseconds by which loading makes the passage longer, and the most memory in use meanwhile.</summary>
    private static (double Loading, long Peak) Enter(WindowSession game, int levelId)
    {
        var (global, loading, peak) = (Global.Init!, 0.0, 0L);
        global.ChangeScene(levelId, autoLoadRole: true, new(PlayerSys.InvalidPosX, PlayerSys.InvalidPosY, 0));
        Until(() => !global.IsFadingOut);
        var old = LevelManager.Instance.GetNowLevel();
        Until(() => LevelManager.Instance.GetNowLevel() is { } now && now != old, time => loading += time);

        // From here on the fade runs, and only what holds up a frame is felt.
        Until(() => global.IsLevelShown && !MovieScenesManager.IsInMovie, time => loading += Math.Max(0, time - FrameSeconds * 1000));
        return (loading, peak);

        void Until(Func<bool> isThere, Action<double>? count = null)
        {
            for (var i = 0; !isThere(); i++)
            {
                if (i == MostFramesOfAWait)
                    throw new InvalidOperationException($"Level {levelId} does not open.");
                var time = TimeOf(() => game.Step(FrameSeconds));
                count?.Invoke(time);
                peak = Math.Max(peak, Memory());
            }
        }
    }

    private static void GoToTheMiddle(WindowSession game)
    {
        const int FramesToSettle = 90;
        if (CameraControl.Instance is { } camera && RoleManager.Instance?.GetRole() is { } role)
            RoleManager.Instance.GetRole(role.GetPosition() with { X = (camera.MaxLeft + camera.MaxRight) / 2 });
        for (var i = 0; i < FramesToSettle; i++)
            game.Step(FrameSeconds);
    }

    private static double TimeOf(Action step)
    {
        var start = Stopwatch.GetTimestamp();
        step();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>The processor time of all cores, in milliseconds: a busy machine lengthens the frames, but hardly this.</summary>
    private static double Work() => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    private static long Memory() => Environment.WorkingSet >> 20;
}
