namespace Duskwharf.GameDef;

/// <summary>An achievement.</summary>
public sealed class AchievementAPIDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>Unused.</summary>
    [Column(2)] public string AchievementAPI { get; init; } = "";

    /// <summary>Sprite name of the earned picture; the same name followed by this is the picture not yet earned.</summary>
    public const string NotYetSuffix = "_N";

    /// <inheritdoc cref="NotYetSuffix"/>
    [Column(3), NamesSprite(suffixOfSecond: NotYetSuffix)] public string Icon { get; init; } = "";

    /// <summary>Text id of the title.</summary>
    [Column(4), RefersTo<LocalizationDefineDefine>] public int Title { get; init; }

    /// <summary>Text id of the description.</summary>
    [Column(5), RefersTo<LocalizationDefineDefine>] public int Description { get; init; }

    /// <summary>The achievement view's category.</summary>
    [Column(6)] public AchievementType Type { get; init; }
}
