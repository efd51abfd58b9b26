/*
 * Counts down in a coroutine that lowers CurTime each frame, and setting CurTime redraws the six
 * digits. StartTimer resets and runs it, FastToZero only raises a flag that the running countdown
 * reads, and onTimeBeZero is raised once if the countdown isn't stopped first.
 */
namespace Duskwharf;

/// <summary>Minutes, seconds and hundredths, down to nothing.</summary>
public sealed class BombDisposalTimer : Component
{
    /// <summary>Where it starts: seconds, and hundredths of one.</summary>
    public int StartSec, StartMsec;

    /// <summary>How much faster it runs after a mistake.</summary>
    public float ToZeroRidio = 50;

    public required KeywardToImage NumberMinTens, NumberMinUnits, NumberSecTens, NumberSecUnits, NumberMsecTens, NumberMsecUnits;

    private readonly Slot _TimerTask = new();

    public event Action? onTimeBeZero;

    public float AllTime { get; private set; }

    [NotData]
    public float CurTime
    {
        get;
        set
        {
            field = value;
            // With 125.5 the digits read 02, 05 and 50.
            var seconds = (int)value;
            Show(NumberMinTens, seconds / 600);
            Show(NumberMinUnits, seconds / 60 % 10);
            Show(NumberSecTens, seconds % 60 / 10);
            Show(NumberSecUnits, seconds % 60 % 10);
            Show(NumberMsecTens, (int)(value * 10) % 10);
            Show(NumberMsecUnits, (int)(value * 100) % 10);
        }
    }

    public bool IsRacing { get; private set; }

    public void StartTimer()
    {
        IsRacing = false;
        ResetTimer();
        _TimerTask.Routine = RunNow(CountDown());
    }

    public void StopTimer() => _TimerTask.Stop();

    public void ResetTimer()
    {
        // Stopping first keeps an older countdown from running beside a new one.
        StopTimer();
        CurTime = AllTime = StartSec + StartMsec * 0.01f;
    }

    public void FastToZero() => IsRacing = true;

    private static void Show(KeywardToImage place, int digit)
    {
        var key = digit.ToString();
        if (place.Key != key)
            place.Key = key;
    }

    private IEnumerator CountDown()
    {
        while (true)
        {
            yield return null;
            // The end is judged by the unclamped value, while the display stops at 0. Racing at
            // 50, a minute is gone in 1.2 seconds.
            var left = CurTime - Clock.Step * (IsRacing ? ToZeroRidio : 1);
            CurTime = Math.Max(0, left);
            if (left >= 0)
                continue;
            onTimeBeZero?.Invoke();
            yield break;
        }
    }
}
