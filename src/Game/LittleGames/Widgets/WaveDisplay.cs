namespace Duskwharf;

/// <summary>
/// Draws the traces of an instrument over its glass, the sprite on the same object. A game sets them through that sprite's
/// material: "_Sinusoid_Amplitude", "_Square_Color" and so on. They are lines because a shader that finds out for each pixel
/// how far away the trace is takes a processor thirty times as long.
/// </summary>
public sealed class WaveDisplay : Component
{
    private const int Pieces = 160;
    private const float GlowWidth = 4;
    private const float GlowAlpha = 0.2f;

    private static readonly (string Name, Func<float, float> HeightAt)[] shapes =
    [
        ("Sinusoid", static turn => MathF.Sin(turn * MathF.Tau)),
        ("Square", static turn => turn - MathF.Floor(turn) < 0.5f ? 1 : -1),
        ("Triangle", static turn => 4 * Math.Abs(turn - 0.25f - MathF.Floor(turn + 0.25f)) - 1),
    ];

    /// <summary>In units of the object.</summary>
    public float LineWidth = 0.03f;

    /// <summary>How high the glass would have to be, to be filled by an amplitude of 1.</summary>
    public float HeightScale = 3;

    /// <summary>How many waves lie side by side with a phase of 1.</summary>
    public float PhaseScale = 10;

    /// <summary>Amplitude, phase and horizontal frequency of the traces that show what to aim at.</summary>
    public Vector3 Reference = new(0.108f, 0.3f, 0.45f);

    private readonly List<Trace> traces = [];
    private SpriteRenderer glass = null!;

    protected override void OnCreate()
    {
        glass = Object.Need<SpriteRenderer>();
        foreach (var (name, heightAt) in shapes)
        {
            traces.Add(new(heightAt, $"_Refer_{name}_Color", null, AddLine(GlowWidth), AddLine(1)));
            traces.Add(new(heightAt, $"_{name}_Color", new($"_{name}_Amplitude_Noise", $"_{name}_Phase_Noise", $"_{name}_Frequency_X_Noise"), AddLine(GlowWidth), AddLine(1)));
            traces.Add(new(heightAt, $"_{name}_Color", new($"_{name}_Amplitude", $"_{name}_Phase", $"_{name}_Frequency_X"), AddLine(GlowWidth), AddLine(1)));
        }
    }

    protected override void OnFrame()
    {
        var material = glass.Material;
        foreach (var trace in traces)
        {
            var form = trace.Values is { } names
                ? new(material.GetFloat(names.Amplitude), material.GetFloat(names.Phase), material.GetFloat(names.Frequency))
                : Reference;
            var color = material.GetColor(trace.ColorName);
            trace.Line.Enabled = trace.Glow.Enabled = color.A > 0 && form.X != 0;
            if (!trace.Line.Enabled)
                continue;
            (trace.Line.Color, trace.Glow.Color) = (color, color with { A = color.A * GlowAlpha });
            Lay(trace, form);
        }
    }

    private void Lay(Trace trace, Vector3 form)
    {
        var (size, points) = (glass.Size, trace.Line.Points);
        points.Clear();
        var start = (float)(Clock.Now * form.Z % 1);
        for (var i = 0; i <= Pieces; i++)
        {
            var across = (float)i / Pieces;
            var height = form.X * HeightScale * trace.HeightAt(across * form.Y * PhaseScale - start);
            points.Add(new Vector2(across - 0.5f, Math.Clamp(height, -0.5f, 0.5f)) * size);
        }
        trace.Glow.Points.Clear();
        trace.Glow.Points.AddRange(points);
    }

    private LineRenderer AddLine(float width)
    {
        var line = new SceneObject("Trace", Object).Add<LineRenderer>();
        (line.Width, line.SortingLayer, line.Order, line.Ends) = (LineWidth * width, glass.SortingLayer, glass.Order + 1, LineEnds.Flat);
        return line;
    }

    private sealed record Trace(Func<float, float> HeightAt, string ColorName, Names? Values, LineRenderer Glow, LineRenderer Line);

    private sealed record Names(string Amplitude, string Phase, string Frequency);
}
