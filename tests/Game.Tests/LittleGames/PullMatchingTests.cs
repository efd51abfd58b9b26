/*
 * Judges series of pulls against a call of two long ones and a short one. No session is needed,
 * because PullMatching is handed the time by its caller.
 */
using static Duskwharf.PullMatching.Verdict;

namespace Duskwharf.Tests.LittleGames;

public sealed class PullMatchingTests
{
    private static readonly float[] call = [2, 2, 0.5f];

    // Each pull by the pause before it and its length.
    public static TheoryData<(double Pause, float Length)[], PullMatching.Verdict> Pulls => new()
    {
        { [(9, 2)], Accepted },
        { [(9, 2.3f)], Accepted },
        { [(9, 2.5f)], Wrong },
        { [(9, 2), (1, 2), (1, 0.5f)], Complete },
        { [(9, 2), (0.6, 2)], Ignored },
        { [(9, 2), (0.7, 2), (1, 0.5f)], Complete },
        { [(9, 2), (0.6, 2), (1, 2), (1, 2), (1, 0.5f)], Complete },

        // Far too long: it is taken for the first of a new try.
        { [(9, 2), (1, 4.5f), (1, 2), (1, 0.5f)], Complete },
    };

    [Theory]
    [MemberData(nameof(Pulls))]
    public void TheLastPullIsJudgedByAllBeforeIt((double Pause, float Length)[] pulls, PullMatching.Verdict expected)
    {
        var (matching, now, verdict) = (new PullMatching(), 0.0, Ignored);
        foreach (var (pause, length) in pulls)
        {
            // The clock runs on through pause and pull: (9, 2) and then (1, 2) begin at 9 and 12
            // and end at 11 and 14. The verdicts before the last are overwritten.
            matching.BeginPull(now += pause);
            verdict = matching.EndPull(length, now += length, call);
        }
        Assert.Equal(expected, verdict);
    }

    /// <summary>
    /// With a call of three, such a pull may begin a new try; here it must not complete the call.
    /// </summary>
    [Fact]
    public void ACallOfOnePullIsNotSoundedByHoldingFarTooLong() => Assert.Equal(Wrong, new PullMatching().EndPull(4.5f, now: 9, [2]));
}
