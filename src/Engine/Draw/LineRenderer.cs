using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine2D;

public enum LineEnds
{
    Flat,
    Round,
}

/// <summary>A line through points. Change the list whenever you like; the next frame shows it.</summary>
public sealed class LineRenderer : SortedDrawable
{
    private readonly SKPaint paint = new() { IsStroke = true, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private readonly List<Vector2> drawnPoints = [];
    private bool drawnClosed;
    private SKPath? path;

    /// <summary>On the object, or places in the world with <see cref="InWorld"/>.</summary>
    public List<Vector2> Points { get; } = [];

    public bool InWorld { get; set; }

    /// <summary>In the units of the points.</summary>
    public float Width { get; set; } = 0.05f;

    public LineEnds Ends { get; set; } = LineEnds.Round;

    /// <summary>Leads back from the last point to the first.</summary>
    public bool Closed { get; set; }

    internal override void Draw(Painter painter, float alpha)
    {
        var color = ShownColor(alpha) * (MaterialIfAny?.GetColor(Shader.TintColor) ?? Color.White);
        if (Points.Count < 2 || Width <= 0 || color.A <= 0)
            return;
        var points = CollectionsMarshal.AsSpan(Points);
        if (path is null || drawnClosed != Closed || !points.SequenceEqual(CollectionsMarshal.AsSpan(drawnPoints)))
            Trace(points);
        paint.Color = color.ToSkia();
        paint.BlendMode = (MaterialIfAny?.Blend ?? Blend.Normal).ToSkia();
        paint.StrokeWidth = Width;
        paint.StrokeCap = Ends == LineEnds.Round ? SKStrokeCap.Round : SKStrokeCap.Butt;
        painter.Canvas(InWorld ? Matrix3x2.Identity : Object.LocalToWorld).DrawPath(path, paint);
    }

    private void Trace(ReadOnlySpan<Vector2> points)
    {
        using var line = new SKPathBuilder();
        line.MoveTo(points[0].X, points[0].Y);
        foreach (var point in points[1..])
            line.LineTo(point.X, point.Y);
        if (Closed)
            line.Close();
        path?.Dispose();
        path = line.Detach();
        drawnPoints.Clear();
        drawnPoints.AddRange(points);
        drawnClosed = Closed;
    }
}
