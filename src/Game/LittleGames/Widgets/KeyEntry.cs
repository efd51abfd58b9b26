namespace Duskwharf;

/// <summary>The four keys of a code, and the cells that show them: the newest always stands rightmost.</summary>
public sealed class KeyEntry<T>(IReadOnlyList<Image> cells, Sprite? empty, Func<T, Sprite?> look)
{
    public const int Length = 4;

    private readonly List<T> keys = [];

    public bool IsFull => keys.Count >= Length;

    /// <summary>True for the key that completes the code. More are not taken.</summary>
    public bool Push(T key)
    {
        if (IsFull)
            return false;
        keys.Add(key);
        Show();
        return IsFull;
    }

    public void Pop()
    {
        if (keys is [])
            return;
        keys.RemoveAt(keys.Count - 1);
        Show();
    }

    public void Clear()
    {
        keys.Clear();
        Show();
    }

    /// <summary>A code may be shorter than what is entered; then the rest does not count. An empty one opens nothing.</summary>
    public bool Matches(List<int> code, Func<T, int> value) => code is not [] && code.Count <= keys.Count && code.Zip(keys).All(pair => pair.First == value(pair.Second));

    private void Show()
    {
        var unused = cells.Count - keys.Count;
        for (var i = 0; i < cells.Count; i++)
            cells[i].Sprite = i < unused ? empty : look(keys[i - unused]);
    }
}
