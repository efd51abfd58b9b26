namespace Duskwharf;

/// <returns>Whether to go on.</returns>
public delegate bool VisitHandle<in TKey, in TValue>(TKey key, TValue value);

/// <summary>Values by their keys, for views that follow what comes and goes.</summary>
public sealed class ObservableCollection<TKey, TValue>
    where TKey : notnull
{
    private readonly Dictionary<TKey, TValue> _ItemMap = [];

    public event Action<TKey, TValue>? OnItemAdded;

    /// <summary>For a key that was not there too.</summary>
    public event Action<TKey>? OnItemRemoved;

    public event Action? OnItemTotalChanged;

    public int Count => _ItemMap.Count;

    /// <exception cref="ArgumentException">The key is there already.</exception>
    public void Add(TKey key, TValue element)
    {
        _ItemMap.Add(key, element);
        OnItemAdded?.Invoke(key, element);
    }

    public void Remove(TKey key)
    {
        _ItemMap.Remove(key);
        OnItemRemoved?.Invoke(key);
    }

    public TValue? Get(TKey key) => _ItemMap.GetValueOrDefault(key);

    public void Clear()
    {
        _ItemMap.Clear();
        OnItemTotalChanged?.Invoke();
    }

    public bool ContainsKey(TKey key) => _ItemMap.ContainsKey(key);

    public void Visit(VisitHandle<TKey, TValue> callback)
    {
        foreach (var (key, value) in _ItemMap)
        {
            if (!callback(key, value))
                return;
        }
    }
}
