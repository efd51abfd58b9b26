namespace Duskwharf;

/// <summary>The player character's portraits follow what she wears, so that a line only has to name her mood.</summary>
internal static class HerPortrait
{
    private const string Begins = "ida_", Calm = "level";

    private static readonly Dictionary<RoleClothes, string> painted = new()
    {
        [RoleClothes.DirtyWithoutHat] = "sooty_",
        [RoleClothes.Severe] = "burnt_",

        // She waits outside, right after the blast.
        [RoleClothes.Cat] = "burnt_",
        [RoleClothes.CleansWithoutHat] = "bare_",
        [RoleClothes.MinorWound] = "hurt_",
        [RoleClothes.SevereWound] = "hurt_",
    };

    /// <summary>Names that say already how she looks, and those of others, stay as they are.</summary>
    public static string InClothes(string name)
    {
        if (!name.StartsWith(Begins, StringComparison.Ordinal) || name.IndexOf('_', Begins.Length) >= 0
            || !painted.TryGetValue((RoleClothes)PlayerSys.Instance.GetClothes(), out var clothes))
            return name;
        var dressed = Begins + clothes + name[Begins.Length..];
        return SpriteAltasManager.Find(dressed) is null ? Begins + clothes + Calm : dressed;
    }
}
