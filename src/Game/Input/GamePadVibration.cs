/*
 * Makes every pad in Pads.All vibrate, by a configured row or by given strengths, and runs a
 * routine of the same length so that a later call can tell that one is still going.
 */
namespace Duskwharf;

public static class GamePadVibration
{
    private static readonly PerWorld<Slot> _VibrateTask = new(() => new());

    public static void Vibrate(int id)
    {
        if (DataConfigContainer.Tables.GetGamePadVibrationByID(id) is { } row)
            Vibrate(row.LeftMotion, row.RightMotion, row.Duration);
        else
            Debugger.LogError($"未找到震动配置,ID:{id}");
    }

    /// <summary>Takes the place of one that is running.</summary>
    public static void Vibrate(float leftMotion, float rightMotion, float time)
    {
        if (_VibrateTask.Value.Running)
            Debugger.LogWarning("新的震动覆盖掉了老的震动");
        foreach (var pad in Pads.All)
            pad.Vibrate(leftMotion, rightMotion, time);
        _VibrateTask.Value.Routine = Routines.Run(Last(time));
    }

    private static IEnumerator Last(float time)
    {
        // With a physics step of 0.02, a time of 0.05 waits three steps; zero or less ends at
        // once.
        for (var elapsed = 0f; elapsed < time; elapsed += Clock.PhysicsStep)
            yield return Wait.PhysicsStep;
    }
}
