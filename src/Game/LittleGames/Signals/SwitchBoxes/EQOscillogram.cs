/*
 * Drives the wave on the switch box's screen by writing noise values and a colour to its
 * renderer's material. While the sum is wrong, the caller repeats MakeNoise frame by frame and
 * ends the sweep with ResetNosieWave. OnCorrect flattens the noise and flashes, and OnWrong takes
 * both back.
 */
namespace Duskwharf;

/// <summary>The box's screen: a wave with a second one that wanders about it until the sum is right. Then it flashes green.</summary>
public sealed class EQOscillogram(SpriteRenderer renderer)
{
    /// <summary>
    /// Go by the strings: the key named for frequency writes the phase property, and the one named
    /// for velocity writes the X frequency.
    /// </summary>
    private const string SIN_AMPLITUDE_NOISE_KEY = "_Sinusoid_Amplitude_Noise", SIN_FREQUENCY_NOISE_KEY = "_Sinusoid_Phase_Noise";
    private const string SIN_VELOCITY_NOISE_KEY = "_Sinusoid_Frequency_X_Noise", SIN_COLOR = "_Sinusoid_Color";
    private const float NOISE_STEP_QUALITY = 0.015f, FlashSeconds = 0.06f;

    private static readonly Color _ColorRight = new(45 / 255f, 1, 17 / 255f, 80 / 255f);
    /// <summary>
    /// Has to stay below _ColorRight, since static fields are initialised in the order they are
    /// written.
    /// </summary>
    private static readonly Color _ColorRightAlphLow = _ColorRight with { A = 0 };
    private static readonly Color _ColorWrong = new(246 / 255f, 34 / 255f, 117 / 255f, 80 / 255f);

    private float _SinNoiseFrequency;

    public void PrepareNosieWave() => renderer.Material.SetFloat(SIN_FREQUENCY_NOISE_KEY, 0.06f);

    /// <returns>How far the second wave has come.</returns>
    public float MakeNoise()
    {
        renderer.Material.SetFloat(SIN_FREQUENCY_NOISE_KEY, _SinNoiseFrequency += NOISE_STEP_QUALITY * Clock.Sixtieths);
        return _SinNoiseFrequency;
    }

    public void ResetNosieWave()
    {
        // New random values let the wave settle differently after each sweep, and the sweep's
        // counter goes back to 0.
        Wander();
        _SinNoiseFrequency = 0;
    }

    /// <summary>It was right, and is no more.</summary>
    public void OnWrong()
    {
        renderer.Material.SetColor(SIN_COLOR, _ColorWrong);
        Wander();
    }

    public IEnumerator OnCorrect()
    {
        // An amplitude of 0 takes the second wave away before the flashing begins.
        WriteNoise(0.1f, 0, 0);
        // Both loops have an odd count, so each ends on _ColorRight and that colour stays. The 12
        // flashes take about 0.72 seconds.
        for (var i = 1; i <= 7; i++)
            yield return Flash(i % 2 == 1 ? _ColorRight : _ColorWrong);
        for (var i = 1; i <= 5; i++)
            yield return Flash(i % 2 == 1 ? _ColorRight : _ColorRightAlphLow);
    }

    private object Flash(Color color)
    {
        renderer.Material.SetColor(SIN_COLOR, color);
        return Wait.Seconds(FlashSeconds);
    }

    private void Wander() => WriteNoise(Rng.Float(0.075f, 0.5f), 0.5f, Rng.Float(0.04f, 0.07f));

    private void WriteNoise(float phase, float speed, float amplitude)
    {
        renderer.Material.SetFloat(SIN_FREQUENCY_NOISE_KEY, phase);
        renderer.Material.SetFloat(SIN_VELOCITY_NOISE_KEY, speed);
        renderer.Material.SetFloat(SIN_AMPLITUDE_NOISE_KEY, amplitude);
    }
}
