namespace Duskwharf;

/// <summary>Compares pulls of the horn's rope with a call: the length of each, in its order, and the pauses between them.</summary>
public sealed class PullMatching
{
    /// <summary>Seconds after a pull in which the next must have begun, and before which it must not.</summary>
    public const float LongestPause = 1.6f, ShortestPause = 0.7f;

    private const float Tolerance = 0.3f, NewStart = 2.25f, Rounding = 1e-4f;

    private double lastEnd;
    private bool isTooEarly;

    public enum Verdict
    {
        /// <summary>It came too soon after the last.</summary>
        Ignored,
        Wrong,

        /// <summary>It fits, or it counts as the first of a new try.</summary>
        Accepted,
        Complete,
    }

    /// <summary>How many pulls have been accepted.</summary>
    public int CurSpectrumIndex { get; private set; }

    public void StartOver() => CurSpectrumIndex = 0;

    public void BeginPull(double now)
    {
        if (CurSpectrumIndex == 0 || now - lastEnd >= ShortestPause)
            return;
        isTooEarly = true;
        StartOver();
    }

    public Verdict EndPull(float length, double now, IReadOnlyList<float> call)
    {
        lastEnd = now;
        if (isTooEarly)
        {
            isTooEarly = false;
            return Verdict.Ignored;
        }
        var error = Math.Abs(length - call[CurSpectrumIndex]);

        // A far too long pull begins a new try, unless it would end that as well.
        if (error > Tolerance + Rounding && (error < NewStart - Rounding || call.Count == 1))
        {
            StartOver();
            return Verdict.Wrong;
        }
        CurSpectrumIndex = error > Tolerance + Rounding ? 1 : CurSpectrumIndex + 1;
        if (CurSpectrumIndex < call.Count)
            return Verdict.Accepted;
        StartOver();
        return Verdict.Complete;
    }
}
