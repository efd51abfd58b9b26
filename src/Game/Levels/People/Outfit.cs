namespace Duskwharf.LevelEdit;

/// <summary>Dresses a figure: each of its sprites gives way to the one of the same name in another atlas, if that has one.</summary>
public sealed class Outfit : Component
{
    public required Atlas Wardrobe;

    /// <summary>Whoever wears this is the one on that portrait.</summary>
    public bool IsOn(string portrait) => portrait.StartsWith(Path.GetFileName(Wardrobe.Path) + '_', StringComparison.Ordinal);

    protected override void OnCreate()
    {
        foreach (var part in Object.AllBelow<SpriteRenderer>(inactiveToo: true))
        {
            if (part.Sprite is { } worn && Wardrobe.Find(worn.Name) is { } other)
                part.Sprite = other;
        }
    }
}
