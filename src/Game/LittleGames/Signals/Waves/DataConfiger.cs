namespace Duskwharf;

/// <summary>What the three knobs of the newer instruments do at each stop. No two waves want the same.</summary>
public static class DataConfiger
{
    // Levels by wave and stop. Where all three are 3, the wave is tuned.
    private static readonly (WaveProperty Property, int[][] Levels)[] knobs =
    [
        (WaveProperty.Velocity, [[2, 3, 1, 4], [3, 1, 2, 4], [4, 2, 3, 1]]),
        (WaveProperty.Amplitude, [[4, 2, 3, 1], [4, 1, 2, 3], [3, 4, 1, 2]]),
        (WaveProperty.Frequency, [[2, 4, 1, 3], [2, 3, 4, 1], [1, 2, 3, 4]]),
    ];

    public static (WaveProperty Property, int Level) QueryModifyData(int wave, int knob, int stop) => (knobs[knob].Property, knobs[knob].Levels[wave][stop]);
}
