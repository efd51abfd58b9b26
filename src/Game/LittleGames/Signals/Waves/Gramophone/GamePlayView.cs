/*
 * Runs a gramophone on the regulator's first row of levels, with a pattern that vanishes on
 * success. The base view builds the screen, whose constructor shows the pattern, and feeds it
 * levels from DataConfiger. Once all three are 3, ShowWave calls OnWaveDebugOk, which hides the
 * pattern.
 */
namespace Duskwharf.GramophoneGame;

public sealed class GamePlayView : GramophoneView
{
    protected override WaveScreen MakeScreen() => new OscillogramView(_OscillogramRenderer);

    // Its wave is the regulator's first.
    protected override (WaveProperty Property, int Level) QueryLevel(int knob, int stop) =>
        DataConfiger.QueryModifyData(WaveScreen.SINUSOID_WAVE_INDEX, knob, stop);
}

/// <summary>The pattern goes when the wave lies on it.</summary>
public sealed class OscillogramView : WaveScreen
{
    private static readonly Color _ColorReferShow = new(0.137f, 0.458f, 0.784f, 0.274f);

    public OscillogramView(SpriteRenderer renderer)
        : base(renderer, tuned: [3, 3, 3]) => SetReferWaveToggle(isShow: true);

    public override void OnWaveDebugOk(int wave)
    {
        base.OnWaveDebugOk(wave);
        SetReferWaveToggle(isShow: false);
    }

    public void SetReferWaveToggle(bool isShow) => PaintRefer(SINUSOID_WAVE_INDEX, isShow ? _ColorReferShow : _ColorReferShow with { A = 0 });
}
