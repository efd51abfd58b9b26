/*
 * Checks that settings, secrets and file requests hold up against restarts, damaged files and odd
 * paths. Tests work in the world's Files.Persistent folder, where WriteData plants files before
 * the stores are first used. A test that provokes an error collects it through Errors, as the base
 * class would otherwise fail it at the end.
 */
namespace Engine2D.Tests;

public sealed class StorageTests : EngineTest
{
    [Fact]
    public void SettingsAndSecretsSurviveARestart()
    {
        // XML cannot hold a NUL even when escaped, an unescaped newline in an attribute reads back
        // as a space, and "%41" would turn into "A" under percent decoding.
        const string Awkward = "a\n\0<%41> 港😀";
        Stored.SetInt("Page", -3);
        Stored.SetText("Name", Awkward);
        Stored.SetText("Gone", "x");
        Stored.Delete("Gone");
        Secrets.SetText("Token", "swordfish");
        var id = Device.Id;

        // The first engine is still running, so whatever was stored must already be in the folder
        // for the second to find it.
        using var again = Engine.Headless(dataFolder: Files.Persistent);
        Assert.Equal((-3, Awkward, false, 9), (Stored.GetInt("Page"), Stored.GetText("Name"), Stored.Has("Gone"), Stored.GetInt("Gone", 9)));
        Assert.Equal(("swordfish", id), (Secrets.GetText("Token"), Device.Id));
        Assert.All(Directory.GetFiles(Files.Persistent), file => Assert.DoesNotContain("swordfish", File.ReadAllText(file)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Files.Persistent, "secrets.key")));
    }

    [Fact]
    public void AnUnreadableSettingIsNamedAndTheOthersHold()
    {
        WriteData("settings.xml", "<settings>\n<setting key=\"Page\" value=\"two\"/>\n<setting key=\"Best\" value=\"40\"/></settings>");
        Assert.Equal((1, 40), (Stored.GetInt("Page", 1), Stored.GetInt("Best")));
        Assert.Contains("settings.xml(2,21): <setting> value: expected a whole number for \"Page\"", Assert.Single(Errors()));
    }

    [Theory]
    [InlineData("settings.xml")]
    [InlineData("secrets.bin")]
    public void ABrokenFileIsSetAsideAndNotOverwritten(string name)
    {
        const string Broken = "<settings><setting key=\"cut off in the middle";
        var path = WriteData(name, Broken);
        Stored.SetInt("Page", 1);
        Secrets.SetInt("Pin", 1);
        // Both stores are used in each row, but just the planted file may cause an error.
        Assert.Contains(name, Assert.Single(Errors()));
        Assert.Equal(Broken, File.ReadAllText(path + ".unreadable-1"));
    }

    [Fact]
    public void AFileRequestTakesOddPathsAndReportsFailure()
    {
        var path = WriteData("a #1 %20.bytes", "ok");
        // The path is taken literally: "#" starts no fragment and "%20" is not decoded.
        Assert.Equal("ok"u8.ToArray(), new FileRequest("file://" + path).Bytes);
        Assert.True(new FileRequest("file://" + path + "x") is { Done: true, Error: not null, Bytes: null });
    }

    private static string WriteData(string name, string text)
    {
        var path = Path.Combine(Files.Persistent, name);
        File.WriteAllText(path, text);
        return path;
    }
}
