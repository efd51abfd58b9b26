namespace Duskwharf;

/// <summary>
/// Lets the picture on a mesh waver like a reflection: it lays a sheet of rows over <see cref="Area"/>, upside down, and
/// slides them to and fro. A shader would look the same and take the processor ten times as long.
/// </summary>
public sealed class Ripples : Component
{
    public Bounds Area;
    public int Rows = 24;

    /// <summary>In units: how far the rows slide at the bottom of the sheet.</summary>
    public float Reach = 0.06f;

    /// <summary>How much of the picture is left at the waterline, and at the bottom.</summary>
    public Vector2 Alpha = new(0.7f, 0);

    private MeshRenderer mesh = null!;

    protected override void OnCreate()
    {
        mesh = Object.Need<MeshRenderer>();
        for (var row = 0; row <= Rows; row++)
        {
            var down = (float)row / Rows;
            mesh.Points.AddRange([default, default]);
            mesh.SpritePoints.AddRange([new(0, down), new(1, down)]);
            var color = Color.White with { A = Mathx.Lerp(Alpha.X, Alpha.Y, down) };
            mesh.Colors.AddRange([color, color]);
            var first = 2 * row;
            if (row < Rows)
                mesh.Triangles.AddRange([first, first + 1, first + 2, first + 1, first + 3, first + 2]);
        }
        OnFrame();
    }

    protected override void OnFrame()
    {
        for (var row = 0; row <= Rows; row++)
        {
            var down = (float)row / Rows;
            var turn = (float)(Clock.Now * 1.7 % MathF.Tau) - row * 1.1f;
            var slide = (MathF.Sin(turn) + 0.5f * MathF.Sin(2 * turn + row)) * Reach * (0.2f + 0.8f * down);
            var y = Mathx.Lerp(Area.Max.Y, Area.Min.Y, down);
            (mesh.Points[2 * row], mesh.Points[2 * row + 1]) = (new(Area.Min.X + slide, y), new(Area.Max.X + slide, y));
        }
    }
}
