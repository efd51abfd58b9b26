/*
 * Holds, for each layer, one bit mask of the layers it names as solid and one for areas, with the
 * masks for drawing and for queries beside them. Read gathers the names before it parses any mask,
 * because LayerMask.Parse turns names into bit numbers through Need. Meet then looks in the masks
 * of both layers.
 */
namespace Engine2D;

/// <summary>The file data/Layers. A pair counts when either of its layers names the other.</summary>
internal sealed class LayerTable
{
    private readonly int[] solid = new int[Layers.Capacity];
    private readonly int[] areas = new int[Layers.Capacity];

    public List<string> Names { get; } = ["Default"];
    public LayerMask Drawn { get; private set; } = LayerMask.All;
    public LayerMask Queried { get; private set; } = LayerMask.All;

    /// <summary>For a world without the file: everything meets everything.</summary>
    public static LayerTable Plain()
    {
        var table = new LayerTable();
        Array.Fill(table.solid, ~0);
        Array.Fill(table.areas, ~0);
        return table;
    }

    public static LayerTable Read(Markup file)
    {
        var table = new LayerTable();
        // Except also drops repeated names, so each layer gets one index. Default keeps 0, which
        // leaves room for 31 more.
        table.Names.AddRange(file.Children.Select(layer => layer.Required("name")).OfType<string>().Except(["Default"]));
        if (table.Names.Count > Layers.Capacity)
            throw new ContentException(file.Problem("", $"there can be {Layers.Capacity} layers at most"));
        foreach (var layer in file.Children.Where(layer => layer["name"] is not null))
        {
            var index = table.Need(layer.AllowOnly("name", "solid", "areas", "drawn", "queried")["name"]!);
            RecordReader.Attempt(layer, "solid", () => table.solid[index] = LayerMask.Parse(layer["solid"] ?? "", table.Need));
            RecordReader.Attempt(layer, "areas", () => table.areas[index] = LayerMask.Parse(layer["areas"] ?? "", table.Need));
            // A layer at index 2 that is not drawn clears bit 2 only.
            table.Drawn &= layer.Value("drawn", true) ? ~0 : ~(1 << index);
            table.Queried &= layer.Value("queried", true) ? ~0 : ~(1 << index);
        }
        return table;
    }

    public int Need(string name) => Names.IndexOf(name) is >= 0 and var index ? index : throw new FormatException($"there is no layer \"{name}\"");

    public bool Meet(int a, int b, bool asSolids)
    {
        var meets = asSolids ? solid : areas;
        // If only layer 1 names layer 3, Meet(3, 1) still finds bit 3 in meets[1] by the second
        // test.
        return (meets[a] & 1 << b) != 0 || (meets[b] & 1 << a) != 0;
    }
}
