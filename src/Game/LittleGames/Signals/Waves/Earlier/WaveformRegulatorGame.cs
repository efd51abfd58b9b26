namespace Duskwharf;

/// <summary>The regulator from before Pim's. It fits whatever chips there are as soon as its first line has been read.</summary>
public sealed class WaveformRegulatorGame : RegulatorGame
{
    protected override bool TakeFirstLook() => true;

    protected override void OnFirstVisitOver() => SetChips();
}

/// <summary>Four knobs, of which each works on two waves at once. One setting tunes all three.</summary>
public sealed class WaveformRegulatorView : TuningView
{
    private const int Sinusoid = WaveScreen.SINUSOID_WAVE_INDEX, Square = WaveScreen.SQUARE_WAVE_INDEX, Triangle = WaveScreen.TRIANGLE_WAVE_INDEX;

    // By knob, with a level for each stop.
    private static readonly (int Wave, WaveProperty Property, int[] Levels)[][] _ModifyDataDic =
    [
        [(Sinusoid, WaveProperty.Frequency, [2, 3, 1, 4]), (Triangle, WaveProperty.Amplitude, [4, 1, 2, 3])],
        [(Square, WaveProperty.Frequency, [2, 3, 4, 1]), (Triangle, WaveProperty.Velocity, [4, 1, 2, 3])],
        [(Sinusoid, WaveProperty.Amplitude, [4, 2, 3, 1]), (Square, WaveProperty.Velocity, [4, 3, 2, 1])],
        [(Square, WaveProperty.Amplitude, [1, 2, 4, 3]), (Triangle, WaveProperty.Frequency, [3, 1, 4, 2])],
    ];

    private Oscillogram _Oscillogram = null!;

    protected override WaveScreen Waves => _Oscillogram;

    public override void Display()
    {
        base.Display();
        _Oscillogram = new(_OscillogramRenderer);
        for (var knob = 0; knob < GameWidgets.Count; knob++)
            WriteKnob(knob, 0);
        for (var wave = 0; wave < WaveScreen.WAVEFORM_COUNT; wave++)
            StartNoise(wave);
    }

    protected override void OnWidgetClick(int widget, int level)
    {
        WriteKnob(widget, level);
        foreach (var (wave, _, _) in _ModifyDataDic[widget])
            ShowWave(wave);
        if (Waves.IsAllSame())
            Finish();
    }

    private void WriteKnob(int knob, int stop)
    {
        foreach (var (wave, property, levels) in _ModifyDataDic[knob])
        {
            // The last stop of the last knob is wired to the triangle's height, so its frequency stays what it was.
            var isCrossed = property == WaveProperty.Frequency && wave == Triangle && stop == levels.Length - 1;
            Waves.UpdateWaveform(wave, isCrossed ? WaveProperty.Amplitude : property, levels[stop]);
        }
    }
}

public sealed class Oscillogram : WaveScreen
{
    private const float FREQUENCY_COEFFICIENT = 0.13f, SQUARE_FREQUENCY_COEFFICIENT = 0.16f;

    // No knob changes how fast the sinusoid passes.
    public Oscillogram(SpriteRenderer renderer)
        : base(renderer, tuned: [1, 2, 3]) => UpdateWaveform(SINUSOID_WAVE_INDEX, WaveProperty.Velocity, 3);

    protected override float CoefficientOf(int wave, WaveProperty property) =>
        property != WaveProperty.Frequency ? base.CoefficientOf(wave, property) : wave == SQUARE_WAVE_INDEX ? SQUARE_FREQUENCY_COEFFICIENT : FREQUENCY_COEFFICIENT;
}
