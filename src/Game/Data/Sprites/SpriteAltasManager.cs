namespace Duskwharf;

/// <summary>Finds sprites by the names that tables and saves give. The title scene brings it, and it stays.</summary>
public sealed class SpriteAltasManager : SceneSingleton<SpriteAltasManager>
{
    /// <summary>The first that has a name wins.</summary>
    public List<Atlas?> AltasList = [];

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
        Object.KeepAcrossScenes();
    }
}
