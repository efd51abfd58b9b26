/*
 * Lends out objects of one class and takes them back, with a pool for each T behind the inherited
 * Instance. An object is busy from getObject until ReleseObject or closeObjectPool frees it. Its
 * contents are not reset in between.
 */
namespace Duskwharf;

public sealed class ObjectPool<T> : PlainSingleton<ObjectPool<T>>
    where T : class, new()
{
    private const int FirstCount = 6;
    private const int KeptCount = 24;

    private readonly List<PoolObject> ObjectsList = [.. Enumerable.Range(0, FirstCount).Select(_ => new PoolObject())];

    public T getObject()
    {
        if (findFreeObject() is { } free)
            return free;
        ObjectsList.Add(new PoolObject { Busy = true });
        return ObjectsList[^1].Objection;
    }

    /// <summary>Takes the first free one; none when all are busy.</summary>
    public T? findFreeObject()
    {
        var free = ObjectsList.Find(entry => !entry.Busy);
        free?.Busy = true;
        return free?.Objection;
    }

    /// <summary>
    /// Compares references; an object that the pool does not hold is ignored.
    /// </summary>
    public void ReleseObject(T released) => ObjectsList.Find(entry => entry.Objection == released)?.Busy = false;

    /// <summary>Frees them all, and drops those beyond the first two dozen.</summary>
    public void closeObjectPool()
    {
        // Of 30 entries the last 6 go, busy or not.
        if (ObjectsList.Count > KeptCount)
            ObjectsList.RemoveRange(KeptCount, ObjectsList.Count - KeptCount);
        ObjectsList.ForEach(entry => entry.Busy = false);
    }

    private sealed class PoolObject
    {
        public readonly T Objection = new();
        public bool Busy;
    }
}
