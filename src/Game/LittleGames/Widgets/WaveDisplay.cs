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

    /// <summary>How wide the traces are, in units of the object; the whole glass without it.</summary>
    public float Width;

    /// <summary>How far the square lies below the sinusoid, and the triangle below the square.</summary>
    public float RowHeight;

    /// <summary>How high the glass would have to be, to be filled by an amplitude of 1.</summary>
    public float HeightScale = 3;

    /// <summary>Strengthens faint traces.</summary>
    public float Light = 1;

    /// <summary>How many waves lie side by side with a phase of 1.</summary>
    public float PhaseScale = 10;

    /// <summary>Amplitude, phase and horizontal frequency of the traces that show what to aim at.</summary>
    public Vector3 Reference = new(0.108f, 0.3f, 0.45f);

    /// <summary>The phase of the square's, where it has one of its own.</summary>
    public float SquareReferencePhase;

    private readonly List<Trace> traces = [];
    private SpriteRenderer glass = null!;

    protected override void OnCreate()
    {
        glass = Object.Need<SpriteRenderer>();
        for (var row = 0; row < shapes.Length; row++)
        {
            var (name, heightAt) = shapes[row];
            traces.Add(AddTrace(row, heightAt, $"_Refer_{name}_Color", null));
            traces.Add(AddTrace(row, heightAt, $"_{name}_Color", new($"_{name}_Amplitude_Noise", $"_{name}_Phase_Noise", $"_{name}_Frequency_X_Noise")));
            traces.Add(AddTrace(row, heightAt, $"_{name}_Color", new($"_{name}_Amplitude", $"_{name}_Phase", $"_{name}_Frequency_X")));
        }
    }

    protected override void OnFrame()
    {
        var material = glass.Material;
        foreach (var trace in traces)
        {
            var form = trace.Values is { } names
                ? new(material.GetFloat(names.Amplitude), material.GetFloat(names.Phase), material.GetFloat(names.Frequency))
                : trace.Row == 1 && SquareReferencePhase > 0 ? Reference with { Y = SquareReferencePhase } : Reference;
            var color = material.GetColor(trace.ColorName);
            color = color with { A = Math.Min(color.A * Light, 1) };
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
        if (Width > 0)
            size.X = Width;
        points.Clear();
        var start = (float)(Clock.Now * form.Z % 1);
        var middle = (1 - trace.Row) * RowHeight;
        for (var i = 0; i <= Pieces; i++)
        {
            var across = (float)i / Pieces;
            var height = form.X * HeightScale * trace.HeightAt(across * form.Y * PhaseScale - start);
            points.Add(new Vector2((across - 0.5f) * size.X, middle + Math.Clamp(height, -0.5f, 0.5f) * size.Y));
        }
        trace.Glow.Points.Clear();
        trace.Glow.Points.AddRange(points);
    }

    private Trace AddTrace(int row, Func<float, float> heightAt, string colorName, Names? values) => new(row, heightAt, colorName, values, AddLine(GlowWidth), AddLine(1));

    private LineRenderer AddLine(float width)
    {
        var line = new SceneObject("Trace", Object).Add<LineRenderer>();
        (line.Width, line.SortingLayer, line.Order, line.Ends) = (LineWidth * width, glass.SortingLayer, glass.Order, LineEnds.Flat);
        return line;
    }

    private sealed record Trace(int Row, Func<float, float> HeightAt, string ColorName, Names? Values, LineRenderer Glow, LineRenderer Line);

    private sealed record Names(string Amplitude, string Phase, string Frequency);
}
