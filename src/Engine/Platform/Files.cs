namespace Engine2D;

public static class Files
{
    private static readonly PerWorld<string> persistent = new(() => World.Current.Options.DataFolder ?? World.Current.Host.DefaultDataFolder);
    private static readonly PerWorld<string?> assets = new(() => World.Current.Options.ContentFolder);

    public static string ProductName => World.Current.Options.ProductName;

    /// <summary>The folder for saves and settings. It may not exist before the first write.</summary>
    public static string Persistent
    {
        get => persistent.Value;
        set => persistent.Value = value;
    }

    /// <summary>The read-only folder of the built content.</summary>
    public static string? Assets
    {
        get => assets.Value;
        set => assets.Value = value;
    }
}
