namespace Duskwharf;

/// <summary>Which template each family of puzzles opens. It is only read, never placed.</summary>
public sealed class LittleGameTemplateRepository : Component
{
    public List<LittleGameConfig> Configs = [];
}

public sealed class LittleGameConfig
{
    public LittleGameType GameType;
    public string TemplatePath = "";

    /// <summary>Hosted on the canvas and not in the 2D layer.</summary>
    public bool IsUI;
}
