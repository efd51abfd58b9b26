/*
 * Lets one set of knobs tune three waves in turn. The selector picks a wave, and a knob's click
 * looks up the level for that wave and stop and writes it to the screen. When a knob tunes a wave,
 * that wave is locked and the next is selected; once all three are right, Pass ends the game. The
 * knobs keep their stops through a change of wave, so an untuned wave takes its levels from where
 * they stand.
 */
namespace Duskwharf.OscillogramGame;

/// <summary>Three waves on one screen. A selector says which of them the three knobs work on.</summary>
public sealed class GamePlayView : TuningView
{
    /// <summary>One for each wave; that of the selected one is shown.</summary>
    public List<SceneObject> _WaveIndexLights = [];

    /// <summary>
    /// Widget 0 is the selector, so widgets 1 to 3 are knobs 0 to 2.
    /// </summary>
    private const int FirstKnob = 1, Knobs = 3;

    private int _CurrentWaveIndex;
    private OscillogramView _OscillogramView = null!;

    protected override WaveScreen Waves => _OscillogramView;

    public override void Display()
    {
        base.Display();
        _OscillogramView = new(_OscillogramRenderer);
        for (var wave = 0; wave < WaveScreen.WAVEFORM_COUNT; wave++)
        {
            WriteKnobs(wave);
            StartNoise(wave);
        }
        // Comes after the levels are written, since Select asks whether the wave is tuned.
        Select(0);
    }

    /// <summary>A tuned wave stays as it is.</summary>
    public override bool CanTurn(int widget) => widget < FirstKnob || !Waves.IsWaveDebugOk(_CurrentWaveIndex);

    protected override void OnWidgetClick(int widget, int level)
    {
        if (widget < FirstKnob)
        {
            OnIndexerClick(level);
            return;
        }
        WriteKnob(_CurrentWaveIndex, widget - FirstKnob, level);
        if (!ShowWave(_CurrentWaveIndex))
            return;
        // This wave has just been tuned, so if all levels are the same, all waves are tuned.
        if (Waves.IsAllSame())
            Pass();
        else
            OnIndexerClick((_CurrentWaveIndex + 1) % WaveScreen.WAVEFORM_COUNT);
    }

    private void OnIndexerClick(int wave)
    {
        _OscillogramView.SetReferWaveToggle(_CurrentWaveIndex, isShow: false, isUpdateWaveColor: false);
        _WaveIndexLights[_CurrentWaveIndex].Active = false;
        var wasTuned = Waves.IsWaveDebugOk(wave);
        Select(wave);
        // Writing the knobs' stops to a tuned wave could put it out of tune again.
        if (wasTuned)
            return;
        // The same stops mean other levels here: 1, 2 and 3 tune wave 0, but give wave 1 velocity
        // 1, amplitude 2 and frequency 1.
        WriteKnobs(wave);
        // The knobs may already stand right for this wave. Asking first keeps ShowWave from
        // playing its change effect for one that is still wrong.
        if (Waves.IsWaveDebugOk(wave) && ShowWave(wave) && Waves.IsAllSame())
            Pass();
    }

    // A tuned wave stays green.
    private void Select(int wave)
    {
        _CurrentWaveIndex = wave;
        (GameWidgets[0] as KnobIndexController)?.PointAt(wave);
        _OscillogramView.SetReferWaveToggle(wave, isShow: true, isUpdateWaveColor: !Waves.IsWaveDebugOk(wave));
        _WaveIndexLights[wave].Active = true;
    }

    private void Pass()
    {
        _OscillogramView.SetReferWaveToggle(_CurrentWaveIndex, isShow: false, isUpdateWaveColor: false);
        Finish();
    }

    private void WriteKnobs(int wave)
    {
        for (var knob = 0; knob < Knobs; knob++)
            WriteKnob(wave, knob, GameWidgets[FirstKnob + knob].CurrentLevel);
    }

    private void WriteKnob(int wave, int knob, int stop)
    {
        var (property, level) = DataConfiger.QueryModifyData(wave, knob, stop);
        Waves.UpdateWaveform(wave, property, level);
    }
}

/// <summary>Its traces: pink while it is selected, faint while it is not, green when it is tuned. The pattern is blue.</summary>
public sealed class OscillogramView : WaveScreen
{
    private static readonly Color _ColorReferShow = new(0.003921568f, 0.4355556f, 1, 0.6784314f);
    private static readonly Color _ColorReferHide = _ColorReferShow with { A = 0 };
    private static readonly Color _ColorRight = new(45 / 255f, 1, 17 / 255f, 200 / 255f);
    private static readonly Color _ColorWaveSelected = new(0.9647059f, 0.1333333f, 0.4588235f);
    private static readonly Color _ColorWaveUnSelected = new(0.441f, 0.06173999f, 0.3019379f, 0.8f);

    /// <summary>
    /// The sinusoid is left out, because Display selects it and so paints it.
    /// </summary>
    public OscillogramView(SpriteRenderer renderer)
        : base(renderer, tuned: [3, 3, 3])
    {
        Paint(SQUARE_WAVE_INDEX, _ColorWaveUnSelected);
        Paint(TRIANGLE_WAVE_INDEX, _ColorWaveUnSelected);
    }

    /// <summary>
    /// Without isUpdateWaveColor only the pattern changes, which keeps a tuned trace green.
    /// </summary>
    public void SetReferWaveToggle(int wave, bool isShow, bool isUpdateWaveColor)
    {
        PaintRefer(wave, isShow ? _ColorReferShow : _ColorReferHide);
        if (isUpdateWaveColor)
            Paint(wave, isShow ? _ColorWaveSelected : _ColorWaveUnSelected);
    }

    public override void OnWaveDebugOk(int wave)
    {
        base.OnWaveDebugOk(wave);
        Paint(wave, _ColorRight);
    }
}
