/*
 * Builds a flat mesh that widens or narrows evenly from top to bottom and fades through the alpha
 * of its points. OnCreate finds or adds the renderer and runs Build once. After that, the property
 * setters go through Change, which stores the value and builds again only while IsModifyingMesh is
 * on. Writing to Settings or LightColor directly shows only at the next Build.
 */
namespace Duskwharf;

/// <summary>The measures of a beam of light.</summary>
public sealed class LightbeamSettings
{
    public float RadiusTop = 1;
    public float RadiusBottom = 5;
    public float Length = 10;

    /// <summary>Pieces across the beam.</summary>
    public int Subdivisions = 25;

    /// <summary>Pieces along it.</summary>
    public int SubdivisionsHeight = 6;
}

/// <summary>A cone of light that falls from its object, strongest in its middle and at its top.</summary>
public sealed class Lightbeam : Component
{
    /// <summary>The beam follows changes of its settings. Otherwise it stays as it was made.</summary>
    public bool IsModifyingMesh;

    public Material? DefaultMaterial;
    public LightbeamSettings Settings = new();
    public Color LightColor = Color.White;

    private MeshRenderer mesh = null!;

    public float RadiusTop { get => Settings.RadiusTop; set => Change(ref Settings.RadiusTop, value); }
    public float RadiusBottom { get => Settings.RadiusBottom; set => Change(ref Settings.RadiusBottom, value); }
    public float Length { get => Settings.Length; set => Change(ref Settings.Length, value); }
    public int Subdivisions { get => Settings.Subdivisions; set => Change(ref Settings.Subdivisions, value); }
    public int SubdivisionsHeight { get => Settings.SubdivisionsHeight; set => Change(ref Settings.SubdivisionsHeight, value); }

    protected override void OnCreate()
    {
        mesh = Object.Get<MeshRenderer>() ?? Object.Add<MeshRenderer>();
        if (DefaultMaterial is not null)
            mesh.Material = DefaultMaterial;
        Build();
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        if (IsModifyingMesh && Exists)
            Build();
    }

    private void Build()
    {
        // With one column there would be only the two edges, whose alpha is 0, and with no rows
        // the division below would be 0 / 0. The settings keep their unclamped values.
        var (across, along) = (Math.Max(2, Subdivisions), Math.Max(1, SubdivisionsHeight));
        mesh.Points.Clear();
        mesh.Colors.Clear();
        mesh.Triangles.Clear();
        for (var row = 0; row <= along; row++)
        {
            var down = (float)row / along;
            for (var column = 0; column <= across; column++)
            {
                var side = 2f * column / across - 1;
                // Radii are half widths: by default, halfway down reaches 3 to either side at y =
                // -5.
                mesh.Points.Add(new(side * Mathx.Lerp(RadiusTop, RadiusBottom, down), -Length * down));
                // Halfway down and halfway out, this leaves 0.5 * 0.75 = 0.375 of the colour's
                // alpha.
                mesh.Colors.Add(LightColor with { A = LightColor.A * (1 - down) * (1 - side * side) });
                var corner = row * (across + 1) + column;
                // The last row and column only close the cells before them. With 25 across, the
                // first cell joins points 0, 1, 26 and 27.
                if (row < along && column < across)
                    mesh.Triangles.AddRange([corner, corner + 1, corner + across + 1, corner + 1, corner + across + 2, corner + across + 1]);
            }
        }
    }
}
