namespace Duskwharf;

/// <summary>What is loaded once on the first way into the game, and kept.</summary>
[Needs(In = $"templates/{RepositoryPath}.xml")]
public sealed class GlobalGameDataManager : Component
{
    public const string RepositoryPath = "LittleGames/LittleGameTemplateRepository";

    private static readonly Latest<GlobalGameDataManager> _Instance = new();

    public static GlobalGameDataManager Instance => _Instance.Value ??= Utility.Kept<GlobalGameDataManager>("@GlobalDataManager");

    /// <summary>The loading scene has run, so a title shown now is a return to it.</summary>
    public bool IsAlreadyInit { get; private set; }

    /// <summary>Which template each family of puzzles opens. None before the first load, empty after a failed one.</summary>
    public List<LittleGameConfig>? LittleGameConfig { get; private set; }

    public void Initialize() => IsAlreadyInit = true;

    public IEnumerator LoadTemplateConfig()
    {
        if (LittleGameConfig is [_, ..])
            yield break;
        LittleGameConfig = [];
        var loading = Resources.LoadAsync<Template>(RepositoryPath);
        yield return loading;
        if (loading.Result?.Peek<LittleGameTemplateRepository>() is { } repository)
            LittleGameConfig.AddRange(repository.Configs);
        else if (loading.Result is not null)
            Debugger.LogError("未读取到小游戏模板库");
    }
}
