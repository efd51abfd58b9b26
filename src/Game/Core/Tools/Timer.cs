namespace Duskwharf;

/// <summary>An interval that its owner asks about. It runs on game time, and so stands still in a pause of the game.</summary>
public sealed class Timer
{
    private const float Off = -1;

    // Moments are doubles: after some hours of play a float could no longer tell one frame from the next.
    private double m_updateTime = Off;
    private double? PauseTime;

    public float IntervalTime { get; set; } = Off;

    /// <summary>Does not end a pause.</summary>
    public void Startup(float seconds) => (IntervalTime, m_updateTime) = (seconds, Clock.Now);

    public void Restart() => m_updateTime = Clock.Now;

    public void Disable() => (IntervalTime, m_updateTime) = (Off, Off);

    public bool IsEnable() => m_updateTime != Off;

    /// <summary>True for a timer that was never started, too.</summary>
    public bool IsTimeOut() => PauseTime is null && IsTimeOut(IntervalTime);

    /// <summary>Ignores a pause.</summary>
    public bool IsTimeOut(float seconds) => Clock.Now >= m_updateTime + seconds;

    /// <summary>True once for each start.</summary>
    public bool TimeOver()
    {
        if (!IsEnable() || !IsTimeOut())
            return false;
        Disable();
        return true;
    }

    public bool ToNextTime() => PauseTime is null && ToNextTime(IntervalTime);

    /// <summary>When the time has passed, starts it anew from now.</summary>
    public bool ToNextTime(float seconds)
    {
        if (!IsTimeOut(seconds))
            return false;
        Restart();
        return true;
    }

    /// <summary>Like <see cref="ToNextTime(float)"/>, but keeps the beat. Ticks that were missed are dropped.</summary>
    public bool ToNextTick(float seconds)
    {
        if (!IsTimeOut(seconds))
            return false;
        m_updateTime = IsTimeOut(2 * seconds) ? Clock.Now : m_updateTime + seconds;
        return true;
    }

    public void IncInterval(float seconds, float floor) => IntervalTime = Math.Max(IntervalTime + seconds, floor);

    public void DecInterval(float seconds, float ceiling) => IntervalTime = Math.Min(IntervalTime - seconds, ceiling);

    public float GetRemain() => Math.Min(Math.Max(IntervalTime - (float)((PauseTime ?? Clock.Now) - m_updateTime), 0), IntervalTime);

    public void Pause() => PauseTime = Clock.Now;

    /// <summary>Makes the interval longer by the pause. Does nothing to a timer that runs.</summary>
    public void UnPause()
    {
        if (PauseTime is { } since)
            IncInterval((float)(Clock.Now - since), 0);
        PauseTime = null;
    }
}
