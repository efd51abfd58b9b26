/*
 * Gives the gramophone's single wave its own knob table and its own screen. The base view makes
 * the screen in Display, then asks QueryLevel for the level at each knob's first stop and writes
 * it there. Later clicks go the same way until the levels match.
 */
namespace Duskwharf;

public sealed class GramophoneAdjustView : GramophoneView
{
    // By knob, with a level for each stop.
    private static readonly (WaveProperty Property, int[] Levels)[] knobs =
    [
        (WaveProperty.Amplitude, [2, 1, 3, 4]),
        (WaveProperty.Frequency, [3, 1, 2, 4]),
        (WaveProperty.Velocity, [4, 1, 2, 3]),
    ];

    protected override WaveScreen MakeScreen() => new GramophoneOscillogram(_OscillogramRenderer);

    protected override (WaveProperty Property, int Level) QueryLevel(int knob, int stop) => (knobs[knob].Property, knobs[knob].Levels[stop]);
}

/// <summary>
/// Tuned means frequency 2, amplitude 3 and velocity 3, which the knobs reach at stops 2, 2 and 3,
/// counted from 0.
/// </summary>
public sealed class GramophoneOscillogram(SpriteRenderer renderer) : WaveScreen(renderer, tuned: [2, 3, 3])
{
    private const float AMPLITUDE_COEFFICIENT = 0.08f, FREQUENCY_COEFFICIENT = 0.15f;

    private static readonly Color _ColorRight = new(45 / 255f, 1, 17 / 255f, 180 / 255f);

    public override void OnWaveDebugOk(int wave)
    {
        base.OnWaveDebugOk(wave);
        Paint(wave, _ColorRight);
    }

    protected override float CoefficientOf(int wave, WaveProperty property) => property switch
    {
        WaveProperty.Amplitude => AMPLITUDE_COEFFICIENT,
        WaveProperty.Frequency => FREQUENCY_COEFFICIENT,
        _ => base.CoefficientOf(wave, property),
    };
}
