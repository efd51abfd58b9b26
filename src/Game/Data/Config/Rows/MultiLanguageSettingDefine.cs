namespace Duskwharf.GameDef;

/// <summary>How one language is shown.</summary>
public sealed class MultiLanguageSettingDefine
{
    /// <summary>The language's name as the platform's system-language names spell it (for example "English").</summary>
    [Column(0)] public string Language { get; init; } = "";

    /// <summary>Typing speed of dialogue in this language.</summary>
    [Column(1)] public float DialogSpeed { get; init; }

    /// <summary>Font loaded by the resource path "Font/" + Font.</summary>
    [Column(2), NamesFile("fonts/{0}.otf")] public string Font { get; init; } = "";

    /// <summary>Font size.</summary>
    [Column(3)] public int Size { get; init; }
}
