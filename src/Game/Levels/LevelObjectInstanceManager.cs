/*
 * Finds a level object by level and object number, from its start-up, when LevelObject adds it,
 * until its teardown, when it is removed.
 */
namespace Duskwharf.LevelEdit;

/// <summary>The live level objects by their identities.</summary>
public sealed class LevelObjectInstanceManager : PlainSingleton<LevelObjectInstanceManager>
{
    public const int MovieLevel = -1;

    private readonly Dictionary<LevelObjectID, LevelObject> objects = [];

    /// <summary>Of two with the same identity, the first stays.</summary>
    public void AddToDic(LevelObject levelObject)
    {
        // Objects without an identity would all share the key None.
        if (levelObject.MyLevelObjectID != LevelObjectID.None)
            objects.TryAdd(levelObject.MyLevelObjectID, levelObject);
    }

    public void RemoveFromDic(LevelObject levelObject)
    {
        // A duplicate was never added, so its teardown must not remove the first one.
        if (objects.GetValueOrDefault(levelObject.MyLevelObjectID) == levelObject)
            objects.Remove(levelObject.MyLevelObjectID);
    }

    public LevelObject? GetFromDic(LevelObjectID id)
    {
        // A miss is logged and gives null, which callers must handle.
        if (!objects.TryGetValue(id, out var found))
            Log.Warning($"未找到ID为{id}的物体");
        return found;
    }

    /// <summary>In the current level.</summary>
    public LevelObject? GetFromDic(int objectId) => GetFromDic(new LevelObjectID(LevelRoot.CurrentLevelRoot?.LevelID ?? 0, objectId));

    /// <summary>
    /// Number 5 is looked up as -1/5, apart from 12/5 of level 12.
    /// </summary>
    public LevelObject? GetMovieObjectFromDic(int objectId) => GetFromDic(new LevelObjectID(MovieLevel, objectId));
}
