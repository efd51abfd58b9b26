namespace Duskwharf;

/// <summary>Finds sprites in the packages of templates/SpritePackage, for pictures that lie in no common atlas.</summary>
public sealed class SpriteManager : PlainSingleton<SpriteManager>
{
    private readonly List<SpritePackage> SpritePackageList = [];

    public SpriteManager() => Init();

    public Sprite? GetSprite(string name) => SpritePackageList.Select(package => package.GetSprite(name)).FirstOrDefault(sprite => sprite is not null);

    private void Init() => SpritePackageList.AddRange(Packages.In<SpritePackage>("SpritePackage"));
}

public sealed class SpritePackage : Component
{
    public List<Sprite?> IconPackage = [];

    private readonly Dictionary<string, Sprite> IconDic = [];

    public Sprite? GetSprite(string name)
    {
        if (IconDic.Count == 0)
            Rebuld();
        return IconDic.GetValueOrDefault(name);
    }

    public void Rebuld() => Packages.Index(IconPackage, IconDic, "Icon 名称冲突，存在同名");
}

/// <summary>What the packages of sprites and of sounds have in common.</summary>
internal static class Packages
{
    public static IEnumerable<T> In<T>(string folder)
        where T : class => Resources.LoadAll<Template>(folder).Select(template => template.Peek<T>()).OfType<T>();

    /// <summary>Of two with the same name, the first stays and the second is logged.</summary>
    public static void Index<T>(List<T?> resources, Dictionary<string, T> byName, string clash)
        where T : Resource
    {
        foreach (var resource in resources.OfType<T>().Where(resource => !byName.TryAdd(resource.Name, resource)))
            Log.Info(clash + resource.Name);
    }
}
