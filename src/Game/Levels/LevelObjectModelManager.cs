namespace Duskwharf.LevelEdit;

/// <summary>The models of level objects by their identity.</summary>
public sealed class LevelObjectModelManager : PlainSingleton<LevelObjectModelManager>
{
    private readonly Dictionary<LevelObjectID, LevelObjectModel> models = [];

    public void Init() => ClearModelList();

    public void ClearModelList() => models.Clear();

    public LevelObjectModel? GetModelByID(LevelObjectID id) => models.GetValueOrDefault(id);

    /// <summary>The first with an identity stays.</summary>
    public void AddModel(LevelObjectID id, LevelObjectModel model) => models.TryAdd(id, model);
}
