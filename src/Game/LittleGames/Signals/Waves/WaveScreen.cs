namespace Duskwharf;

/// <summary>What a knob changes about a wave: how many lie side by side, how high they are, how fast they pass.</summary>
public enum WaveProperty
{
    Frequency,
    Amplitude,
    Velocity,
}

/// <summary>
/// Turns the levels that knobs set into values of a screen's material, from which a <see cref="WaveDisplay"/> draws. A wave
/// flickers until it is tuned.
/// </summary>
/// <param name="tuned">The levels of frequency, amplitude and velocity at which a wave lies on its pattern.</param>
public abstract class WaveScreen(SpriteRenderer renderer, int[] tuned)
{
    public const int SINUSOID_WAVE_INDEX = 0, SQUARE_WAVE_INDEX = 1, TRIANGLE_WAVE_INDEX = 2, WAVEFORM_COUNT = 3;

    private const float AMPLITUDE_COEFFICIENT = 0.036f, FREQUENCY_COEFFICIENT = 0.1f, VELOCITY_COEFFICIENT = 0.15f;
    private const float NOISE_STEP_QUALITY = 0.032f, BurstEnd = 0.25f;
    private const float ShortestPause = 2.25f, LongestPause = 4.5f;

    private readonly Wave[] waves = [new("Sinusoid"), new("Square"), new("Triangle")];

    /// <summary>True for levels that were never written too.</summary>
    public bool IsAllSame() => Array.TrueForAll(waves, wave => wave.Levels.AsSpan().SequenceEqual(waves[0].Levels));

    public bool IsWaveDebugOk(int wave) => Find(wave) is { } known && known.Levels.AsSpan().SequenceEqual(tuned);

    public void UpdateWaveform(int wave, WaveProperty property, int level)
    {
        if (Find(wave) is not { } known)
            return;
        known.Levels[(int)property] = level;
        Write(known.Values[(int)property], level * CoefficientOf(wave, property));
    }

    public void PrepareNosieWave(int wave)
    {
        if (Find(wave) is not { } known)
            return;
        Write(known.Values[(int)WaveProperty.Amplitude], AmplitudeOf(wave) / 1.5f);
        Write(known.NoiseAmplitude, AmplitudeOf(wave) / 2.5f);
    }

    /// <summary>Lets the second trace drift on.</summary>
    /// <returns>How far it has come.</returns>
    public float MakeNoise(int wave)
    {
        if (Find(wave) is not { } known)
            return 0;
        Write(known.NoisePhase, known.Noise += NOISE_STEP_QUALITY * Clock.Sixtieths);
        return known.Noise;
    }

    public void ResetNosieWave(int wave)
    {
        if (Find(wave) is not { } known)
            return;
        Write(known.NoiseAmplitude, 0);
        Write(known.Values[(int)WaveProperty.Amplitude], AmplitudeOf(wave));
        known.Noise = 0;
    }

    /// <summary>Flickers now and then, until the wave is tuned.</summary>
    public IEnumerator CalculateNoise(int wave)
    {
        while (!IsWaveDebugOk(wave))
        {
            yield return Wait.Seconds(Rng.Float(ShortestPause, LongestPause));
            PrepareNosieWave(wave);
            while (MakeNoise(wave) < BurstEnd)
                yield return null;
            ResetNosieWave(wave);
        }
    }

    /// <summary>The wave has just been tuned.</summary>
    public virtual void OnWaveDebugOk(int wave) => ResetNosieWave(wave);

    protected virtual float CoefficientOf(int wave, WaveProperty property) => property switch
    {
        WaveProperty.Frequency => FREQUENCY_COEFFICIENT,
        WaveProperty.Amplitude => AMPLITUDE_COEFFICIENT,
        _ => VELOCITY_COEFFICIENT,
    };

    protected void Paint(int wave, Color color) => PaintTrace(Find(wave)?.Color, color);

    protected void PaintRefer(int wave, Color color) => PaintTrace(Find(wave)?.ReferColor, color);

    private void PaintTrace(string? trace, Color color)
    {
        if (trace is not null)
            renderer.Material.SetColor(trace, color);
    }

    private Wave? Find(int wave) => waves.ElementAtOrDefault(wave);

    private float AmplitudeOf(int wave) => waves[wave].Levels[(int)WaveProperty.Amplitude] * CoefficientOf(wave, WaveProperty.Amplitude);

    private void Write(string property, float value) => renderer.Material.SetFloat(property, value);

    private sealed class Wave(string name)
    {
        // The material calls the number of waves their phase, and their speed a frequency.
        public readonly string[] Values = [$"_{name}_Phase", $"_{name}_Amplitude", $"_{name}_Frequency_X"];
        public readonly string Color = $"_{name}_Color", ReferColor = $"_Refer_{name}_Color";
        public readonly string NoiseAmplitude = $"_{name}_Amplitude_Noise", NoisePhase = $"_{name}_Phase_Noise";
        public readonly int[] Levels = new int[3];
        public float Noise;
    }
}
