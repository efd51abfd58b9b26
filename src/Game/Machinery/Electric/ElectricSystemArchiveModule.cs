namespace Duskwharf;

/// <summary>Equipment with a save record that is named by its level and its place among its siblings.</summary>
public interface IRecordOwner
{
    /// <summary>Two of one kind with the same place among their siblings would write into each other's record.</summary>
    string RecordKind { get; }

    string ID { get; }
}

/// <summary>Of two pieces that would write into one record, the content check reports the second.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NeedsOwnRecordAttribute : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from)
    {
        var top = from;
        while (top.Parent is { } above)
            top = above;
        var mine = from.Need<IRecordOwner>();
        return top.AllBelow<IRecordOwner>(inactiveToo: true).TakeWhile(owner => owner != mine).Where(owner => owner.RecordKind == mine.RecordKind)
            .Select(owner => ((Component)owner).Object).Where(other => other.SiblingIndex == from.SiblingIndex)
            .Select(other => $"it would share its save record with {other.Name} of {other.Parent?.Name}: give it another place among its siblings");
    }
}

/// <summary>Gives packs, brakes and boxes their records in the working game state, which they then write themselves.</summary>
public sealed class ElectricSystemArchiveModule : PlainSingleton<ElectricSystemArchiveModule>
{
    public static ElectricSystemData ArchiveData => PlayerSys.Instance.Archive!.ElectricSystemData ??= new();

    /// <summary>The record of that name, made if need be.</summary>
    public static T RecordOf<T>(List<T> records, string id, Action<T>? fill = null)
        where T : class, IElectricRecord, new()
    {
        if (records.Find(record => record.ID == id) is { } known)
            return known;
        var made = new T { ID = id };
        fill?.Invoke(made);
        records.Add(made);
        return made;
    }

    public ElectricLevelData GetCurLevelArchiveData(int levelID)
    {
        if (ArchiveData.LevelList.Find(level => level.LevelID == levelID) is { } known)
            return known;
        var made = new ElectricLevelData { LevelID = levelID };
        ArchiveData.LevelList.Add(made);
        return made;
    }
}
