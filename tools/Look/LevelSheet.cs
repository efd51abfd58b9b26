namespace Duskwharf.Look;

/// <summary>Goes through every level, prints what each costs, and draws them all onto one sheet.</summary>
internal static class LevelSheet
{
    private const int MeasuredFrames = 120, MostFramesOfAWait = 60 * 60;

    public static void Draw(WindowSession game, string file)
    {
        var levels = DataConfigContainer.Tables.Level.Where(level => level.Resource != "").OrderBy(level => level.ID).ToList();
        using var sheet = new ContactSheet(levels.Count);
        Console.WriteLine("level                     median   99 in 100      work   loading   memory");
        foreach (var level in levels)
        {
            var (loading, peak) = Enter(game, level.ID);
            GoTo(game, CameraControl.Instance is { } camera ? (camera.MaxLeft + camera.MaxRight) / 2 : 0);
            var (times, before) = (new List<double>(), Work());
            for (var i = 0; i < MeasuredFrames; i++)
                times.Add(Steps.TimeOf(() => game.Step(Session.FrameSeconds)));
            var work = (Work() - before) / MeasuredFrames;
            times.Sort();
            Console.WriteLine($"{level.ID} {level.Resource,-18} {times[MeasuredFrames / 2],6:F1} ms {times[MeasuredFrames * 99 / 100],8:F1} ms {work,6:F0} ms {loading,6:F0} ms {Math.Max(peak, Memory()) - (sheet.Bytes >> 20),5} MB");
            sheet.Add(game, $"{level.ID} {level.Resource}");
        }
        sheet.Save(file);
    }

    /// <summary>Gives the milliseconds by which loading makes the passage longer, and the most memory in use meanwhile.</summary>
    public static (double Loading, long Peak) Enter(WindowSession game, int levelId)
    {
        var (global, loading, peak) = (Global.Init!, 0.0, 0L);
        global.ChangeScene(levelId, autoLoadRole: true, new(PlayerSys.InvalidPosX, PlayerSys.InvalidPosY, 0));
        Until(() => !global.IsFadingOut);
        var old = LevelManager.Instance.GetNowLevel();
        Until(() => LevelManager.Instance.GetNowLevel() is { } now && now != old, time => loading += time);

        // From here on the fade runs, and only what holds up a frame is felt.
        Until(() => global.IsLevelShown && !MovieScenesManager.IsInMovie, time => loading += Math.Max(0, time - Session.FrameSeconds * 1000));
        return (loading, peak);

        void Until(Func<bool> isThere, Action<double>? count = null)
        {
            for (var i = 0; !isThere(); i++)
            {
                if (i == MostFramesOfAWait)
                    throw new InvalidOperationException($"Level {levelId} does not open.");
                var time = Steps.TimeOf(() => game.Step(Session.FrameSeconds));
                count?.Invoke(time);

                // As in play, the other cores have the rest of the frame to decode what comes.
                Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, Session.FrameSeconds - time / 1000)));
                peak = Math.Max(peak, Memory());
            }
        }
    }

    /// <summary>And reads whatever greets her there.</summary>
    public static void GoTo(WindowSession game, float x)
    {
        const int FramesToSettle = 90, MostPresses = 20, FramesOfAPress = 30;
        if (RoleManager.Instance?.GetRole() is { } role)
            RoleManager.Instance.GetRole(role.GetPosition() with { X = x });
        Run(FramesToSettle);
        for (var presses = 0; presses < MostPresses && !InputControl.IsNormalInput(); presses++)
        {
            game.Keys.Press("e");
            Run(FramesOfAPress);
        }

        void Run(int frames)
        {
            for (var i = 0; i < frames; i++)
                game.Step(Session.FrameSeconds);
        }
    }

    /// <summary>The processor time of all cores, in milliseconds: a busy machine lengthens the frames, but hardly this.</summary>
    private static double Work() => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    private static long Memory() => Environment.WorkingSet >> 20;
}
