namespace Duskwharf;

/// <summary>A manager or model that gets a fresh state between games. Derive from <see cref="ASingleTonClass{T}"/>.</summary>
public abstract class ASingleTonClass
{
    protected ASingleTonClass() => SingleTonManager.AddSingleTon(this);

    public abstract ASingleTonClass GetInstance();

    /// <summary>Gives the instance that is current afterwards.</summary>
    public abstract ASingleTonClass ResetInstance();

    public abstract Type GetInstanceType();
}

/// <summary>Made at its first use, and replaced by a new one at each reset unless it overrides that.</summary>
public abstract class ASingleTonClass<T> : ASingleTonClass
    where T : ASingleTonClass<T>, new()
{
    private static readonly PerWorld<T> instance = new(() => new());

    public static T Instance => instance.Value;

    public override ASingleTonClass GetInstance() => Instance;

    public override ASingleTonClass ResetInstance() => instance.Value = new();

    public override Type GetInstanceType() => GetType();
}

public static class SingleTonManager
{
    private static readonly PerWorld<List<ASingleTonClass>> all = new(() => []);

    /// <summary>In the order of registration.</summary>
    public static IReadOnlyList<ASingleTonClass> AllSingleTonClass => all.Value;

    public static void AddSingleTon(ASingleTonClass singleton)
    {
        if (!all.Value.Contains(singleton))
            all.Value.Add(singleton);
    }

    public static void ResetAllSingleTon()
    {
        foreach (var singleton in all.Value.ToArray())
        {
            all.Value.Remove(singleton);
            singleton.ResetInstance();
        }
    }

    public static T? GetSingleTonAtType<T>()
        where T : ASingleTonClass => (T?)all.Value.Find(singleton => singleton.GetType() == typeof(T));
}
