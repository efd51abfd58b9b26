namespace Duskwharf;

/// <summary>The text in this field is a sprite that <see cref="SpriteAltasManager"/> finds, or one at a path. An empty one names none.</summary>
/// <param name="path">Such as "icons/{0}".</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NamesSpriteAttribute(string? path = null, string suffixOfSecond = "") : ValueCheckAttribute
{
    public override string? WhatIsWrong(object value) => value is "" || Array.Find([$"{value}", $"{value}{suffixOfSecond}"], name => Find(name) is null) is not { } missing
        ? null
        : $"there is no sprite \"{string.Format(path ?? "{0}", missing)}\"{(path is null ? " in the atlases of templates/ui/atlases.xml" : "")}";

    private Sprite? Find(string name) =>
        path is null ? Atlas.Find(SpriteAltasManager.ListInContent, name) : Resources.Load<Sprite>(string.Format(path, name));
}

/// <summary>Finds sprites by the names that tables and saves give. The title scene brings it, and it stays.</summary>
public sealed class SpriteAltasManager : SceneSingleton<SpriteAltasManager>
{
    /// <summary>The first that has a name wins. The portraits of all people join it by themselves.</summary>
    public List<Atlas?> AltasList = [];

    /// <summary>What the list holds once the title scene has brought it.</summary>
    internal static List<Atlas?> ListInContent => [.. Resources.Load<Template>("ui/atlases")?.Peek<SpriteAltasManager>()?.AltasList ?? [], .. PortraitsOfPeople];

    private static IEnumerable<Atlas> PortraitsOfPeople => Resources.LoadAll<Atlas>("people").Where(static atlas => atlas.Path.EndsWith("/portraits", StringComparison.Ordinal));

    /// <summary><see cref="GetSprite"/> for callers that may run before the manager exists.</summary>
    public static Sprite? Find(string name) => Instance?.GetSprite(name);

    /// <summary>A miss is no error, so that a caller can try one name after the other.</summary>
    public Sprite? GetSprite(string name) => Atlas.Find(AltasList, name);

    protected override void OnCreate()
    {
        if (Instance is not null)
        {
            Object.Destroy();
            return;
        }
        base.OnCreate();
        AltasList.AddRange(PortraitsOfPeople);
        Object.KeepAcrossScenes();
    }
}
