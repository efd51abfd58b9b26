namespace Engine2D;

/// <summary>Small settings apart from the save. Each change is on the disk when its call returns.</summary>
public static class Stored
{
    private static readonly PerWorld<KeyValueFile> file = new(() => new("settings.xml", cipher: null));

    public static int GetInt(string key, int absent = 0) => file.Value.GetInt(key, absent);

    public static string GetText(string key, string absent = "") => file.Value.Get(key) ?? absent;

    public static void SetInt(string key, int value) => file.Value.SetInt(key, value);

    public static void SetText(string key, string value) => file.Value.Set(key, value);

    public static bool Has(string key) => file.Value.Get(key) is not null;

    public static void Delete(string key) => file.Value.Set(key, null);
}

/// <summary>Like <see cref="Stored"/>, in an encrypted file that only the user can read. No value ever reaches the log.</summary>
public static class Secrets
{
    private static readonly PerWorld<KeyValueFile> file = new(() => new("secrets.bin", new FileCipher("secrets.key")));

    public static int GetInt(string key, int absent = 0) => file.Value.GetInt(key, absent);

    public static string GetText(string key, string absent = "") => file.Value.Get(key) ?? absent;

    public static void SetInt(string key, int value) => file.Value.SetInt(key, value);

    public static void SetText(string key, string value) => file.Value.Set(key, value);

    public static bool Has(string key) => file.Value.Get(key) is not null;

    public static void Delete(string key) => file.Value.Set(key, null);
}
