namespace Engine2D;

/// <summary>A name from data/SortingLayers. Later names lie in front; the default is the one called "Default".</summary>
/// <param name="Rank">How many places it stands after "Default".</param>
public readonly record struct SortingLayer(int Rank)
{
    private static readonly PerWorld<List<string>> names = new(() => Resources.Load<SortingLayers>("SortingLayers")?.Names ?? ["Default"]);

    public string Name => names.Value[Rank + DefaultIndex];

    private static int DefaultIndex => Math.Max(0, names.Value.IndexOf("Default"));

    public static SortingLayer? Find(string name) => names.Value.IndexOf(name) is >= 0 and var index ? new(index - DefaultIndex) : null;
}

/// <summary>The file data/SortingLayers: the names from back to front.</summary>
public sealed class SortingLayers
{
    public List<string> Names { get; } = [];
}
