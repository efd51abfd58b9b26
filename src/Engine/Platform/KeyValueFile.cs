/*
 * Keeps settings in memory and writes the whole XML file anew at each change. Get, GetInt and Set
 * all pass through Open, which loads the file at first use and again when Files.Persistent names
 * another folder. With a cipher, the bytes are sealed before writing and opened after reading.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;

namespace Engine2D;

/// <summary>Texts by key, in a file of the data folder. A file that cannot be read is set aside, never overwritten.</summary>
internal sealed class KeyValueFile(string name, FileCipher? cipher)
{
    /// <summary>
    /// Ordinal order keeps the file's order independent of the order of setting. Source is the
    /// element a value was read from, and null once Set has replaced it.
    /// </summary>
    private readonly SortedDictionary<string, (string Text, Markup? Source)> values = new(StringComparer.Ordinal);
    private string? folder;

    private string FilePath => Path.Combine(Files.Persistent, name);

    public string? Get(string key)
    {
        Open();
        return values.TryGetValue(key, out var value) ? value.Text : null;
    }

    public int GetInt(string key, int absent)
    {
        if (Get(key) is not { } text)
            return absent;
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var number))
            return number;
        // What lies in an encrypted file stays out of the log.
        values[key].Source?.Report("value", $"expected a whole number for \"{key}\"" + (cipher is null ? $", found \"{text}\"" : ""));
        return absent;
    }

    public void SetInt(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, string? text)
    {
        // Get loads the file first, so Write keeps the other settings. An equal text, or null for
        // an absent key, writes nothing.
        if (Get(key) == text)
            return;
        if (text is null)
            values.Remove(key);
        else
            values[key] = (text, null);
        Write();
    }

    private void Open()
    {
        if (folder == Files.Persistent)
            return;
        // Noted before reading, so a file that fails is not tried again at each Get; the values
        // just stay empty.
        folder = Files.Persistent;
        values.Clear();
        if (!File.Exists(FilePath))
            return;
        if (ContentProblems.Catch(FilePath, Read) is not { } file)
        {
            TryFileWork(() => SafeFile.SetAside(FilePath));
            return;
        }
        foreach (var setting in file.Children)
        {
            // A setting without key or value is skipped, and of two with the same key the later
            // one wins.
            if (setting.Required("key") is { } key && setting.Required("value") is { } text)
                values[key] = (Unescape(text), setting);
        }
    }

    private Markup Read()
    {
        var bytes = File.ReadAllBytes(FilePath);
        return Markup.Parse(FilePath, cipher?.Open(bytes) ?? bytes).Expect("settings");
    }

    private void Write() => TryFileWork(() =>
    {
        var settings = values.Select(entry => new XElement("setting", new XAttribute("key", entry.Key), new XAttribute("value", Escape(entry.Value.Text))));
        var bytes = Encoding.UTF8.GetBytes(new XElement("settings", settings) + "\n");
        SafeFile.Write(FilePath, cipher?.Seal(bytes) ?? bytes);
    });

    // XML cannot hold control characters, and a setting may.
    private static string Escape(string text) =>
        string.Concat(text.EnumerateRunes().Select(rune =>
            rune.Value is < ' ' or '%' or 0xFFFE or 0xFFFF ? Uri.EscapeDataString(rune.ToString()) : rune.ToString()));

    /// <summary>
    /// Escape also encodes the percent sign, so "%41" is stored as "%2541" and comes back as "%41",
    /// not as "A".
    /// </summary>
    private static string Unescape(string text) => Uri.UnescapeDataString(text);

    /// <summary>
    /// Failures are logged and not thrown: after a failed Write the new value still holds in
    /// memory.
    /// </summary>
    private void TryFileWork(Action work)
    {
        try
        {
            work();
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused) || refused is CryptographicException)
        {
            Log.Error($"{FilePath} cannot be written: {refused.Message}");
        }
    }
}
