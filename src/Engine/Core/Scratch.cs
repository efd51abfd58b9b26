namespace Engine2D;

/// <summary>A list borrowed for the length of a <c>using</c>, for walks that must not allocate and may be entered again.</summary>
internal readonly ref struct Scratch<T>
{
    [ThreadStatic] private static Stack<List<T>>? spare;

    private Scratch(List<T> list) => List = list;

    public List<T> List { get; }

    public static Scratch<T> Rent() => new((spare ??= []).TryPop(out var list) ? list : []);

    public void Dispose()
    {
        List.Clear();
        spare!.Push(List);
    }
}
