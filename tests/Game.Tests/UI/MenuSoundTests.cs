/*
 * Presses keys through the title's pages and the HUD's menu, and notes each press that changes the
 * screen without a sound. Press does the comparing, with Look before and after; TryThePage sends a
 * fixed row of keys to the open page. Misses gather in silent, which each test checks once, after
 * it has gone back out of every page.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.UI;

/// <summary>Whatever a press changes in a menu is heard.</summary>
public sealed class MenuSoundTests
{
    private const string Menu = "Title/LoginButtons", Hud = "UserOperView/Function/Function";

    private readonly List<string> silent = [];

    private static SceneObject? Page => InputControl.Top?.Screen;

    [Fact]
    public void EachPressOnThePagesOfTheTitle()
    {
        using var data = new TempFolder();
        // A first game is started and closed in this folder, so the title meets its data.
        Start(data).In(MailQuay).Dispose();
        using var e = Start(data).ToMenu();
        foreach (var entry in Need(Menu + "/Entries").Children.Where(static entry => entry.Active && entry.Name is not ("Continue" or "Quit")).ToList())
        {
            while (!Focused(Menu).Contains(entry.Name))
                Press(e, "down");
            Press(e, "return");
            Assert.NotEqual("Title", Page!.Name);
            TryThePage(e);
            while (Page!.Name != "Title")
                Press(e, "escape");
        }
        Assert.True(silent.Count == 0, string.Join('\n', silent));
    }

    [Fact]
    public void EachPressOnThePagesOfTheHud()
    {
        using var e = Start().In(MailQuay);
        foreach (var entry in Need(Hud).Children.Where(static entry => entry.Active && entry.Get<KeyTarget>() is not null).ToList())
        {
            Press(e, "tab");
            Player.Of(e).Pick(entry);
            e.RunSeconds(1);
            // An entry that leaves her free has opened no page, so there is nothing to try.
            if (!Sleuth.IsFree)
                TryThePage(e);
            while (!Sleuth.IsFree)
                Press(e, "escape");
        }
        Assert.True(silent.Count == 0, string.Join('\n', silent));
    }

    private void TryThePage(HeadlessSession e)
    {
        foreach (var key in (string[])["down", "right", "down", "up", "left", "right"])
            Press(e, key);
    }

    private void Press(HeadlessSession e, string key)
    {
        // The page is noted before the press, which may leave it.
        var (page, before, heard) = (Page?.Path, Look(), e.Sounds.Count);
        e.Press(key).RunSeconds(0.5);
        // A looping sound is no answer to a press. All is true for an empty list as well, so
        // hearing nothing is caught too.
        if (Look() != before && e.Sounds.Skip(heard).All(static sound => sound.Loops))
            silent.Add($"{page ?? "the level"}: {key}");
    }

    /// <summary>
    /// Only sprites and words count as a change; a shift in colour or place goes unseen. Without a
    /// page the look is empty.
    /// </summary>
    private static string Look() => Page is not { } page ? "" : string.Join('\n',
    [
        page.Path,
        .. page.AllBelow<Image>(enabledOnly: true).Where(static image => image.Sprite is not null).Select(static image => $"{image.Object.Path} {image.Sprite!.Path}"),
        .. page.AllBelow<Text>(enabledOnly: true).Select(static text => text.Content),
    ]);
}
