namespace Duskwharf.LevelEdit;

/// <summary>Dresses a figure: each of its sprites gives way to the one of the same name in another atlas, if that has one.</summary>
public sealed class Outfit : Component
{
    public required Atlas Wardrobe;

    protected override void OnCreate()
    {
        foreach (var part in Object.AllBelow<SpriteRenderer>(inactiveToo: true))
        {
            if (part.Sprite is { } worn && Wardrobe.Find(worn.Name) is { } other)
                part.Sprite = other;
        }
    }
}
