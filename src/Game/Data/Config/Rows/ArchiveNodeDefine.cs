namespace Duskwharf.GameDef;

/// <summary>A save point.</summary>
public sealed class ArchiveNodeDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>A note for whoever edits the row.</summary>
    [Column(1)] public string backup { get; init; } = "";

    /// <summary>Sprite name of the node's picture; when empty the view shows the sprite "UINone".</summary>
    [Column(2), NamesSprite] public string IconNode { get; init; } = "";

    /// <summary>Text id of the node title (0: empty).</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public int Name { get; init; }

    /// <summary>Text id of the node text (0: empty).</summary>
    [Column(4), RefersTo<LocalizationDefineDefine>] public int TextNode { get; init; }

    /// <summary>Chapter under which the view groups the node.</summary>
    [Column(5), RefersTo<ChapterDefine>] public int ChapterID { get; init; }
}
