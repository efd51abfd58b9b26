namespace Duskwharf;

/// <summary>Which template each family of puzzles opens. It is only read, never placed.</summary>
public sealed class LittleGameTemplateRepository : Component
{
    public List<LittleGameConfig> Configs = [];
}

public sealed class LittleGameConfig
{
    /// <summary>Where the templates of puzzles lie.</summary>
    public const string Folder = "puzzles/";

    public LittleGameType GameType;
    public string TemplatePath = "";

    /// <summary>Hosted on a canvas, and not in the 2D layer. The template tells: its root then has a rectangle.</summary>
    [NotData]
    public bool IsUI { get; set; }

    public static LittleGameConfig? Of(LittleGameDefine row) => GlobalGameDataManager.Instance.LittleGameConfig?.Find(config => config.GameType == row.Type);

    /// <summary>A row can have a template of its own, in place of its family's.</summary>
    public static string TemplateOf(LittleGameDefine row) => Folder + (row.TemplateName != "" ? row.TemplateName : Of(row)?.TemplatePath);
}
