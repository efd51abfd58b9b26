namespace Duskwharf.GameDef;

/// <summary>A piece of music or a sound.</summary>
public sealed class AudioDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>The sound's role; code that plays a sound by role finds its row through this column.</summary>
    [Column(1)] public AudioType Type { get; init; }

    /// <summary>The audio clip, loaded by the resource path "Audio/" + Resource.</summary>
    [Column(2), NamesFile("audio/{0}.ogg")] public string Resource { get; init; } = "";
}
