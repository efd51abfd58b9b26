namespace Duskwharf.LevelEdit;

/// <summary>Where the boxes stand that the player has pushed, and what else doesn't lie where a level puts it.</summary>
public sealed class BoxManager : PlainSingleton<BoxManager>
{
    private readonly Dictionary<LevelObjectID, BoxInfo> boxes = [];

    public void ClearInfos() => boxes.Clear();

    public BoxInfo? GetBoxInfo(LevelObjectID id) => boxes.GetValueOrDefault(id);

    public void SaveBoxInfo(LevelObjectID id, Vector2 position) =>
        boxes[id] = new() { LevelID = id.LevelID, ObjectID = id.ObjectID, X = position.X, Y = position.Y };

    public void LoadBoxInfoFromArchive()
    {
        boxes.Clear();
        foreach (var box in PlayerSys.Instance.Archive?.LevelInfos?.BoxInfos ?? [])
            boxes[new(box.LevelID, box.ObjectID)] = box;
    }

    public void SaveToArchive()
    {
        var saved = (PlayerSys.Instance.Archive!.LevelInfos ??= new()).BoxInfos;
        saved.Clear();
        saved.AddRange(boxes.Values);
    }
}
