namespace Engine2D;

/// <summary>A set of layers. Files write names with blanks between them; "*" is all, and "-Name" takes one out.</summary>
public readonly record struct LayerMask(int Bits)
{
    public static readonly LayerMask All = new(~0);

    public static implicit operator LayerMask(int bits) => new(bits);

    public static implicit operator int(LayerMask mask) => mask.Bits;

    public bool Has(int layer) => (Bits & 1 << layer) != 0;

    internal static LayerMask Parse(string text) => Parse(text, Layers.Need);

    internal static LayerMask Parse(string text, Func<string, int> indexOf) => Values.Words(text).Aggregate(0, (bits, word) =>
        word == "*" ? ~0 : word.StartsWith('-') ? bits & ~(1 << indexOf(word[1..])) : bits | 1 << indexOf(word));
}

/// <summary>The layers of data/Layers: who is solid to whom, whose areas meet, who is drawn. Layer 0 is "Default".</summary>
public static class Layers
{
    public const int Capacity = 32;

    private static readonly PerWorld<LayerTable> table = new(() => Resources.Load<LayerTable>("Layers") ?? LayerTable.Plain());

    /// <summary>What a camera draws unless it is told otherwise.</summary>
    public static LayerMask Drawn => table.Value.Drawn;

    /// <summary>What a query finds when it is given no mask.</summary>
    public static LayerMask Queried => table.Value.Queried;

    internal static LayerTable Table => table.Value;

    /// <summary>Gives -1 for an unknown name.</summary>
    public static int Index(string name) => table.Value.Names.IndexOf(name);

    /// <summary>Unknown names add nothing.</summary>
    public static LayerMask Mask(params ReadOnlySpan<string> names)
    {
        var bits = 0;
        foreach (var name in names)
            bits |= Index(name) is >= 0 and var index ? 1 << index : 0;
        return bits;
    }

    public static string Name(int index) => table.Value.Names.ElementAtOrDefault(index) ?? "";

    internal static int Need(string name) => table.Value.Need(name);
}
