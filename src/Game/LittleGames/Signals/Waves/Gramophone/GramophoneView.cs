/*
 * Ties the knobs to one wave by looking up each stop through QueryLevel and writing the level to
 * the screen. Display has to run before any click, since it creates that screen. A click that
 * tunes the wave ends the game.
 */
namespace Duskwharf;

/// <summary>One wave and three knobs.</summary>
public abstract class GramophoneView : TuningView
{
    private const int Wave = WaveScreen.SINUSOID_WAVE_INDEX;

    private WaveScreen screen = null!;

    protected override WaveScreen Waves => screen;

    public override void Display()
    {
        base.Display();
        screen = MakeScreen();
        for (var knob = 0; knob < GameWidgets.Count; knob++)
            WriteKnob(knob, 0);
        StartNoise(Wave);
    }

    protected abstract WaveScreen MakeScreen();

    /// <summary>What a knob sets at one of its stops.</summary>
    protected abstract (WaveProperty Property, int Level) QueryLevel(int knob, int stop);

    protected override void OnWidgetClick(int widget, int level)
    {
        WriteKnob(widget, level);
        // The other two waves keep levels of 0 here, so IsAllSame could not tell when this one is
        // tuned.
        if (ShowWave(Wave))
            Finish();
    }

    private void WriteKnob(int knob, int stop)
    {
        var (property, level) = QueryLevel(knob, stop);
        Waves.UpdateWaveform(Wave, property, level);
    }
}
