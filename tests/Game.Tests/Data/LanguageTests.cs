/*
 * Sets LocalizationManager.CurLanguage in a running headless game and checks what follows from it:
 * texts, fonts, pictures, the clean-up of table texts and the room on buttons. Each test opens its
 * own session at the point it needs, such as the menu or a level. Tests of the clean-up first load
 * a small table through AnalyzeConfig, then choose the language and read the row back by id.
 */
using Duskwharf.Tests.LittleGames;
using Duskwharf.Tests.LittleGames.Solutions;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Data;

public sealed class LanguageTests
{
    [Theory]
    [InlineData(GameLanguage.German, "Neues Spiel", "serif_western", "HAFENAMT", "Plain")]
    [InlineData(GameLanguage.Korean, "새 게임", "serif_korean", "항만 사무소", "Plain")]
    [InlineData(GameLanguage.ChineseTraditional, "新遊戲", "serif_traditional", "港 務 處", "Chinese")]
    public void TextsFontsAndPicturesOfTheTitleFollow(GameLanguage language, string entry, string font, string sign, string seal)
    {
        using var e = Start().ToMenu();
        // Passing through another language first makes the second assignment a real change, and
        // shows that nothing of the first one lingers.
        LocalizationManager.Instance.CurLanguage = GameLanguage.ChineseSimplified;
        LocalizationManager.Instance.CurLanguage = language;
        var label = Need("Entries/NewGame/Label").Need<Text>();
        Assert.Equal((entry, font, sign), (label.Content, label.Font!.Name, TextAt("Office/Sign")));
        // Single also fails when two seals are active at once, so the old one must be hidden as
        // the new one appears.
        Assert.Equal(seal, Need("Name/Seal").Children.Single(child => child.Active).Name);
    }

    /// <summary>
    /// A break tag becomes a newline, a written backslash-t a tab, and the wide space U+3000 a
    /// plain one, except in Chinese, where it stays. French has no text in this row and gets the
    /// English one, treated alike.
    /// </summary>
    [Theory]
    [InlineData(GameLanguage.English, "a\nb\tc d")]
    [InlineData(GameLanguage.ChineseSimplified, "甲\n\u3000乙")]
    [InlineData(GameLanguage.French, "a\nb\tc d")]
    public void MarksInATextAreReplaced(GameLanguage language, string expected)
    {
        using var e = Engine.Headless();
        var tables = new Config { LocalizationDefine = { new() { ID = 1, English = "a<br>b\\tc\u3000d", ChineseSimplified = "甲<br>\u3000乙" } } };
        DataConfigContainer.AnalyzeConfig(TableFile.Write(tables));
        LocalizationManager.Instance.CurLanguage = language;
        // Id 2 has no row, and asking for it does not throw.
        Assert.Equal((expected, ""), (LocalizationManager.Instance.GetCurLocal(1), LocalizationManager.Instance.GetCurLocal(2)));
    }

    /// <summary>
    /// Underscores stand for no-break spaces. They bind a number to its unit, an initial or title
    /// to the name, and French marks to their words; other spaces stay plain, as after "09,".
    /// </summary>
    [Theory]
    [InlineData(GameLanguage.French, "« 20 h 09, corne. » Et M. Pell ?", "«_20_h_09, corne._» Et M._Pell_?")]
    [InlineData(GameLanguage.German, "41 kg im Kran. J. D.", "41_kg im Kran. J._D.")]
    [InlineData(GameLanguage.ChineseSimplified, "T. 奥雷尔，十 点", "T._奥雷尔，十 点")]
    public void NoLineEndsWithinANameOrAMeasureOrBeforeAFrenchMark(GameLanguage language, string written, string expected)
    {
        using var e = Engine.Headless();
        var tables = new Config { LocalizationDefine = { new() { ID = 1, French = written, German = written, ChineseSimplified = written } } };
        DataConfigContainer.AnalyzeConfig(TableFile.Write(tables));
        LocalizationManager.Instance.CurLanguage = language;
        Assert.Equal(expected, LocalizationManager.Instance.GetCurLocal(1).Replace('\u00A0', '_'));
    }

    /// <summary>Its board of clues is read by marks that may lie elsewhere in each language.</summary>
    [Fact]
    public void ALanguageThatHasNothingYetIsPlayedInEnglish()
    {
        const int WhoSaidWhat = 12006350;
        using var e = Start(Controls.Mouse).In(MailQuay);
        // The cast is unchecked, so 99 serves as a language without texts. It is set before the
        // game opens, so the board is built from the fallback.
        LocalizationManager.Instance.CurLanguage = (GameLanguage)99;
        LittleGameManager.Instance.OpenGame(WhoSaidWhat);
        // Nothing is asserted: the test passes if the lines can be read and the solution played
        // without an exception.
        e.ReadLines().Solve(Solution.Of(WhoSaidWhat));
    }

    [Fact]
    public void WhatLivesThroughAResetStillFollows()
    {
        using var e = Start().ToLevel();
        LocalizationManager.Instance.CurLanguage = GameLanguage.ChineseSimplified;
        var seal = e.Make("""<object><Image sprite="title/seal"/><CompatibleImage/></object>""").Need<Image>();
        e.Step();
        Assert.Equal("seal_HX", seal.Sprite!.Name);

        Main.Instance!.ResetGameManagerState();
        // Instance is fetched again after the reset, so the change goes to the manager now in
        // charge. The seal made before the reset must still hear of it.
        LocalizationManager.Instance.CurLanguage = GameLanguage.Japanese;
        Assert.Equal(("seal", "serif_japanese"), (seal.Sprite.Name, Need("Office/Sign").Need<Text>().Font!.Name));
    }

    [Fact]
    public void EveryButtonHoldsItsLabelInEveryLanguage()
    {
        using var e = Start().ToMenu();
        foreach (var path in (string[])["StartSceneUI/Settings_Ui", "StartSceneUI/NewGme_Tips", "chapters/views"])
            Utility.MakeView(path, Need("Title"));
        // Hidden parts are switched on before the first change of language, so their labels are
        // active when measured.
        foreach (var part in Need("Title").AllBelow<Rect>(inactiveToo: true))
            part.Object.Active = true;
        foreach (var language in Enum.GetValues<GameLanguage>())
        {
            LocalizationManager.Instance.CurLanguage = language;
            var labels = Need("Title").AllBelow<Text>(inactiveToo: true).Where(text => text.Object.Name == "Label" && text.Object.Parent!.Get<Toggle>() is null);
            // The text must stay more than 40 units narrower than its own rectangle: in one 200
            // wide it must measure below 160. The content is the failure message, which tells
            // which label is too long.
            Assert.All(labels, label => Assert.True(label.PreferredWidth < label.Object.Rect.Width - 40, label.Content));
        }
    }
}
