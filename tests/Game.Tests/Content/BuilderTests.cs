/*
 * Runs the content Builder on small source folders written for each test, and checks both the
 * problems it reports and what it puts out. Write places a source file, Build runs the Builder and
 * turns each problem into a line of file, line number and field, and some tests then open a
 * headless engine on the output and look at pixels or tables. Sources must be written before
 * Build, and Build before the engine is opened. Source and output lie in one temporary folder,
 * which stays for the whole test, so a second Build meets what the first one left.
 */
using SkiaSharp;

namespace Duskwharf.Tests.Content;

public sealed class BuilderTests : IDisposable
{
    /// <summary>
    /// A frame of 400 by 300 that starts at -100, -300, with a red square at 100 to 200 across and
    /// -300 to -200 down. At 100 to the unit, and with Y turned upwards, the square covers 1 to 2
    /// across and 2 to 3 up.
    /// </summary>
    private const string Flag = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-100 -300 400 300"><rect x="100" y="-300" width="100" height="100" fill="red"/></svg>""";

    /// <summary>
    /// xunit makes a new instance for each test, so each has a folder of its own and starts with no
    /// earlier output.
    /// </summary>
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("duskwharf-");

    private string Source => Path.Combine(folder.FullName, "source");
    private string Output => Path.Combine(folder.FullName, "built");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void ASpriteHasTheFrameAndPivotOfItsFileAndIsDrawnThere()
    {
        Write("art/props/flag.svg", Flag);
        // A blue neighbour in the same folder: if the sprite took the wrong part of a shared
        // picture, blue would show.
        Write("art/props/other.svg", Flag.Replace("red", "blue"));
        Assert.Empty(Build());

        using var e = Engine.Headless(Output);
        var flag = e.Make("""<object><Camera/><SpriteRenderer sprite="props/flag"/></object>""").Need<SpriteRenderer>();
        // The frame divided by 100: left edge -1, lower edge 0, 4 wide and 3 high. The empty space
        // around the square counts, and the pivot is the zero point of the drawing.
        Assert.Equal(new Bounds(-1, 0, 4, 3), flag.Bounds);
        using var picture = e.Picture(192, 108);
        // The view has 10 pixels to the unit and its middle at 96, 54. The middle of the square,
        // 1.5 across and 2.5 up, is thus 15 to the right and 25 rows higher.
        Assert.Equal(SKColors.Red, picture.GetPixel(96 + 15, 54 - 25));
        // One unit square is 10 by 10 pixels, so more than 100 would mean a blurred edge or a
        // piece of the blue neighbour.
        Assert.Equal(100, picture.Pixels.Count(pixel => pixel != SKColors.Black));
    }

    [Fact]
    public void OnlyASoftPictureIsStoredSmallAndItLooksTheSame()
    {
        const string Fade = """<linearGradient id="f"><stop stop-color="red"/><stop offset="1" stop-color="blue"/></linearGradient>""";
        // FADE and MORE are replaced below, so the two drawings differ in nothing but the white
        // line, whose sharp edge keeps the second one large.
        const string Picture = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 600"><defs>FADE</defs><rect width="800" height="600" fill="url(#f)"/>MORE</svg>""";
        Write("art/soft/fade.svg", Picture.Replace("FADE", Fade).Replace("MORE", ""));
        Write("art/sharp/fade.svg", Picture.Replace("FADE", Fade).Replace("MORE", """<path d="M0 0L800 600" stroke="white"/>"""));
        Assert.Empty(Build());

        using var e = Engine.Headless(Output);
        var (soft, sharp) = (Resources.Load<Sprite>("soft/fade")!, Resources.Load<Sprite>("sharp/fade")!);
        // The soft picture is stored at an eighth of the width, 1040 / 8 = 130.
        Assert.Equal((130, 1040), (soft.Texture.Width, sharp.Texture.Width));
        // The size in the world must not follow the size of the texture, or the small picture
        // would be drawn small.
        Assert.Equal(sharp.Bounds, soft.Bounds);
        // The picture is 8 by 6 units and hangs down to the right from its zero point, so -4, 3
        // brings its middle to the middle of the view.
        e.Make("""<object><Camera/><object pos="-4 3"><SpriteRenderer sprite="soft/fade"/></object></object>""");
        using var picture = e.Picture(192, 108);
        // 20 pixels left of the middle is 2 units, which is a quarter of the way from red to blue:
        // 255 * 0.75 is about 191, with 3 allowed either way.
        Assert.InRange(picture.GetPixel(96 - 20, 54).Red, 188, 194);
    }

    [Fact]
    public void AllMistakesComeInOneRunAndAgainInTheNext()
    {
        Write("art/props/cut.svg", "<svg");
        Write("art/props/frameless.svg", "<svg/>");
        Write("art/props/sign.svg", Flag.Replace("<rect", "\n<text>Shut</text><rect"));
        Write("templates/sign.xml", "<template><object>\n<SpriteRenderer sprite=\"props/sing\"/>\n<Text content=\"ᚠ\"/></object></template>");
        // A problem that names no field ends in a blank, as with the drawing that cannot be read
        // and the one that holds a text element. The order is the ordinal one that Build gives.
        string[] expected = ["art/props/cut.svg 1 ", "art/props/frameless.svg 1 viewBox", "art/props/sign.svg 2 ", "templates/sign.xml 2 sprite", "templates/sign.xml 3 content"];
        Assert.Equal(expected, Build());
        // Nothing has changed since the first run, yet the mistakes must come again: a file with a
        // problem may not be passed over as already done.
        Assert.Equal(expected, Build());
    }

    [Fact]
    public void MistakesInRowsAreReportedWithTheirPlace()
    {
        Write("tables/Level.xml", """
            <table>
             <row ID="1" Nmae="2"/>
             <row ID="2" InitCloseState="perhaps"/>
             <row ID="2"/>
             <row ID="3" TriggerEvents="8" Resource="Attic"/>
            </table>
            """);
        // A table may also be a folder of files. LevelID 3 is found in Level.xml and is not
        // reported, while item 4 does not exist.
        Write("tables/Chapter/first.xml", """<table><row ID="1" LevelID="3"><ItemList><item ItemID="4"/></ItemList></row></table>""");
        Write("tables/Item.xml", """<table><row ID="5" ItemIcon="lnatern"/></table>""");
        // Levels is no table, so the file itself is the problem, and the field stays empty.
        Write("tables/Levels.xml", "<table/>");
        string[] expected =
        [
            "tables/Chapter/first.xml 1 ItemID", "tables/Item.xml 1 ItemIcon", "tables/Level.xml 2 Nmae", "tables/Level.xml 3 InitCloseState", "tables/Level.xml 4 ID",
            "tables/Level.xml 5 Resource", "tables/Level.xml 5 TriggerEvents", "tables/Levels.xml 1 ",
        ];
        Assert.Equal(expected, Build());

        Write("texts/signs.xml", """<texts><text id="1"><English>Shut</English><German>"Zu"</German></text></texts>""");
        // The mistakes in the tables are still there and are reported again, so only those of the
        // new file are counted.
        Assert.Equal(7, Build().Count(problem => problem.StartsWith("texts/signs.xml")));
    }

    [Fact]
    public void ACharacterThatOnlyAnotherLanguagesFontHasIsReported()
    {
        foreach (var font in new[] { "sans_western", "sans_japanese" })
        {
            // Writing an empty file makes the fonts folder, which File.Copy would not do. The copy
            // then replaces it, hence overwrite.
            Write($"fonts/{font}.otf", "");
            File.Copy(Path.Combine(ContentTests.SourceFolder, $"fonts/{font}.otf"), Path.Combine(Source, $"fonts/{font}.otf"), overwrite: true);
        }
        // The Japanese font is a fallback, so the letter could be drawn in German too. The check
        // must still report it, as the font of the language itself lacks it.
        Write("data/Fonts.xml", """<asset type="Fonts"><fallbacks><item>sans_japanese</item></fallbacks></asset>""");
        Write("tables/MultiLanguageSetting.xml", """<table><row Language="German" Font="sans_western"/><row Language="Japanese" Font="sans_japanese"/></table>""");
        Write("texts/signs.xml", """
            <texts>
             <text id="1"><Japanese>港</Japanese></text>
             <text id="2"><German>港</German></text>
            </texts>
            """);
        Assert.Equal(["texts/signs.xml 3 "], Build().Where(static problem => problem.EndsWith(' ')));
    }

    /// <summary>A state comes from the row itself, from another, from a machine or from code. A trigger only pushes.</summary>
    [Fact]
    public void ARowThatWaitsForWhatNeverHappensIsReported()
    {
        Write("tables/story.xml", """
            <rows>
             <EventEx ID="12990001" Name="solved" MaxTriggerCount="1"/>
             <EventEx ID="12990002" Name="solved, and says so" AllStateEnum="InActivity" SuccCaseStateEnum="Activity" ChangeStateEvtId="12990003" ChangeEvtState="state4"/>
             <EventEx ID="12990003" Name="held by a machine" InitState="Close"/>
             <EventEx ID="12990004" IF_Event="12990001 12990001 12990002 12990003 12990003 12990003" IF_EventExecuteEnum="InActivity Complate Activity state4 Close Work"/>
             <EventEx ID="12990005" IF_Event="12990001" IF_EventExecuteEnum="Activity"/>
             <EventEx ID="12990006" IF_Event="12990002 12990002" IF_EventExecuteEnum="Activity state1"/>
             <Mission ID="12990007" EventNeeds="12990002 12990001" EventState="2 2"/>
            </rows>
            """);
        // The trigger starts the first two events without giving them a state, while the console
        // holds the third and so accounts for its Work.
        Write("templates/hall.xml", """<template><object><ResearchTrigger eventIDList="12990001 12990002"/><TransmissionConsole isEpEnoughEventID="12990003"/></object></template>""");
        Assert.Equal(["tables/story.xml 6 IF_Event", "tables/story.xml 7 IF_Event", "tables/story.xml 8 EventNeeds"], Build().Where(static problem => problem.EndsWith("IF_Event") || problem.EndsWith("EventNeeds")));
    }

    [Fact]
    public void WhatACopiedRowStillSaysOfTheOldOneIsReported()
    {
        Write("tables/story.xml", """
            <rows>
             <EventEx ID="12990001" Name="told once" FailTriggerEventList="12990001"/>
             <Dialog ID="12990002" NextId="12990003"/>
             <Dialog ID="12990003" NextId="12990002"/>
             <Dialog ID="12990004" NextId="12990005"/>
             <Dialog ID="12990005"/>
             <LittleGame ID="12990100" SuccTriggerEvent="12990001"/>
             <LittleGame ID="12990200" SuccTriggerEvent="12990001"/>
            </rows>
            """);
        string[] fields = ["FailTriggerEventList", "NextId", "SuccTriggerEvent"];
        // The field is the last word of a problem, so the split keeps what these tiny tables are
        // reported for on other grounds out of the comparison.
        Assert.Equal(["tables/story.xml 2 FailTriggerEventList", "tables/story.xml 3 NextId", "tables/story.xml 4 NextId", "tables/story.xml 8 SuccTriggerEvent"],
            Build().Where(problem => fields.Contains(problem.Split(' ')[^1])));
    }

    [Fact]
    public void ACopiedPuzzleIsReportedWhoseEventStillOpensTheOldOne()
    {
        Write("tables/story.xml", """
            <rows>
             <LittleGame ID="12990100"/>
             <LittleGame ID="12990200"/>
             <EventEx ID="12990121" StartSmallGame="12990100"/>
             <EventEx ID="12990221" StartSmallGame="12990100"/>
            </rows>
            """);
        // Both events are set off from here, so neither is an event that nothing starts, and the
        // puzzle is the one ID left to report.
        Write("templates/hall.xml", """<template><object><ResearchTrigger eventIDList="12990121 12990221"/></object></template>""");
        Assert.Equal(["tables/story.xml 3 ID"], Build().Where(static problem => problem.EndsWith(" ID")));
    }

    [Fact]
    public void AnEntryWithoutItsPartnerIsReported()
    {
        Write("tables/story.xml", """
            <rows>
             <EventEx ID="12990001" IF_Event="12990002 12990002" IF_EventExecuteEnum="InActivity"/>
             <EventEx ID="12990002" LinkItem="1" LinkItemCount="1"/>
             <Mission ID="12990003" EventNeeds="12990001 12990002" EventState="1"/>
             <Mission ID="12990004" ItemNeeds="1 1" MaxProgress="1"/>
             <Item ID="1"/>
            </rows>
            """);
        string[] fields = ["IF_EventExecuteEnum", "LinkItemCount", "EventState", "MaxProgress"];
        Assert.Equal(["tables/story.xml 2 IF_EventExecuteEnum", "tables/story.xml 4 EventState", "tables/story.xml 5 MaxProgress"],
            Build().Where(problem => fields.Contains(problem.Split(' ')[^1])));
    }

    [Fact]
    public void ATalkThatKeepsTheViewIsReportedAtTheAnswerThatDoes()
    {
        Write("tables/story.xml", """
            <rows>
             <EventEx ID="2" CameraSizeRevert="true"/>
             <EventEx ID="3" CameraSize="3.7 0.05"/>
             <EventEx ID="12990001" ViewDialog="12990001" TriggerEventList="3"/>
             <Dialog ID="12990001" NextId="12990002 12990003"/>
             <Dialog ID="12990002" EventId="2"/>
             <Dialog ID="12990003"/>
            </rows>
            """);
        Assert.Equal(["tables/story.xml 7 EventId"], Build().Where(static problem => problem.EndsWith("EventId")));
    }

    [Fact]
    public void WhatCanNeverBeGivenShownOrEarnedIsReported()
    {
        // The graph lists clews 3 and 4, but its template has one place below Clews. Factor 5 says
        // that it belongs to the graph, which does not list it. The achievement's icon is reported
        // although a picture of that name lies in the icons folder.
        Write("tables/things.xml", """
            <rows>
             <Item ID="1" IsNotUse="true"/>
             <EventEx ID="12990001"/>
             <ReasoningGraph ID="2" TemplateName="Case" ClewList="3 4"/>
             <ReasoningFactor ID="3" BelongsID="2" Type="TextClew"/>
             <ReasoningFactor ID="4" BelongsID="2" Type="TextClew"/>
             <ReasoningFactor ID="5" BelongsID="2" Type="TextClew"/>
             <AchievementAPI ID="6" Icon="flag"/>
            </rows>
            """);
        Write("art/icons/flag.svg", Flag);
        Write("templates/ui/atlases.xml", """<template><object><SpriteAltasManager altasList="icons"/></object></template>""");
        // Two items stand against one event, which is reported at eventIDList, and item 1 is
        // marked as not to be used, which is reported at itemIDs.
        Write("templates/door.xml", """<template><object><ItemUseTrigger itemIDs="1 1" eventIDList="12990001"/></object></template>""");
        Write("templates/ReasoningSystem/Case.xml", """<template><object><object name="Clews"><object/></object></object></template>""");
        string[] expected =
        [
            "tables/things.xml 4 ClewList", "tables/things.xml 7 BelongsID", "tables/things.xml 8 Icon",
            "templates/door.xml 1 eventIDList", "templates/door.xml 1 itemIDs",
        ];
        // Several rows here are used by nothing, so problems that end in ID are left out.
        Assert.Equal(expected, Build().Where(static problem => !problem.EndsWith(" ID")).Order());
    }

    [Fact]
    public void OnlyWhatChangedIsMadeAgainAndWhatIsGoneIsRemoved()
    {
        foreach (var name in new[] { "kept", "changed", "gone" })
            Write($"art/{name}/flag.svg", Flag);
        Build();
        // The built pictures are overwritten with a mark. After the next run the mark is still in
        // those that were not made again, which needs no look at file times.
        foreach (var picture in Directory.GetFiles(Output, "*.pixels", SearchOption.AllDirectories))
            File.WriteAllText(picture, "old");
        Write("art/changed/flag.svg", Flag.Replace("red", "blue"));
        File.Delete(Path.Combine(Source, "art/gone/flag.svg"));
        Build();
        // One source changed, so its picture has lost the mark. The kept one still has it, and the
        // picture of the deleted source is gone from the output.
        Assert.Equal(
            [("changed.0.pixels", false), ("kept.0.pixels", true)],
            Directory.GetFiles(Output, "*.pixels", SearchOption.AllDirectories).Order().Select(file => (Path.GetFileName(file), File.ReadAllText(file) == "old")));
    }

    [Fact]
    public void APictureShowsAPartOfAnotherAndFollowsItsChanges()
    {
        Write("art/large/flag.svg", Flag);
        // The frame shows 200 to 300 across and 0 to 100 down of the large picture as it is placed
        // here. That picture starts at -100, -300, so this is 100 to 200 and -300 to -200 in its
        // own numbers: the red square.
        Write("art/small/part.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="200 0 100 100"><image href="../large/flag.svg" width="400" height="300"/></svg>""");
        Assert.Empty(Build());
        Assert.Equal(SKColors.Red, Middle());
        Write("art/large/flag.svg", Flag.Replace("red", "blue"));
        // The small drawing itself has not changed, so it is made again only if the Builder also
        // follows what it refers to.
        Assert.Empty(Build());
        Assert.Equal(SKColors.Blue, Middle());
        File.Delete(Path.Combine(Source, "art/large/flag.svg"));
        // The part was built well before. A deleted source must bring the problem up at the
        // drawing that refers to it, and not leave the old picture standing.
        Assert.Equal(["art/small/part.svg 1 href"], Build());

        SKColor Middle()
        {
            using var e = Engine.Headless(Output);
            // The frame from 200 to 300 across and 0 to 100 down has its middle at 2.5, -0.5.
            // Moving it by -2.5, 0.5 puts that on the middle pixel.
            e.Make("""<object><Camera/><object pos="-2.5 0.5"><SpriteRenderer sprite="small/part"/></object></object>""");
            using var picture = e.Picture(192, 108);
            return picture.GetPixel(96, 54);
        }
    }

    [Fact]
    public void WhatBelongsToOnePuzzleLiesTogether()
    {
        Write("puzzles/lock/pin.svg", Flag);
        Write("puzzles/lock/board.xml", """<template><object name="Lock"><Image sprite="puzzles/lock/pin"/><UILocalizer localizerID="7"/></object></template>""");
        Write("puzzles/lock/rows.xml", """
            <rows>
             <Audio ID="1" Resource="lock/click"/>
             <Audio ID="2"/>
             <LittleGame ID="3" SuccTriggerEvent="4"/>
             <Lock ID="5"/>
             <text id="6"><English>Shut</English></text>
            </rows>
            """);
        // The languages come from the enum, so a new one is expected without a change here.
        // English is given and Chinese is not demanded.
        Assert.Equal(
            [
                "puzzles/lock/board.xml 1 localizerID", "puzzles/lock/rows.xml 2 Resource", "puzzles/lock/rows.xml 4 SuccTriggerEvent", "puzzles/lock/rows.xml 5 ",
                .. Enum.GetNames<GameLanguage>().Where(language => language is not ("English" or "Chinese")).Select(language => "puzzles/lock/rows.xml 6 " + language).Order(StringComparer.Ordinal),
            ],
            Build());
        using var e = Engine.Headless(Output);
        Assert.NotNull(Resources.Load<Sprite>("puzzles/lock/pin"));
        // The tables are written in spite of the mistakes, and the two sounds, the puzzle and the
        // text reach their tables from the one file.
        DataConfigContainer.AnalyzeConfig(File.ReadAllBytes(Path.Combine(Output, DataConfigContainer.FileName)));
        Assert.Equal((2, 1, 1), (DataConfigContainer.Tables.Audio.Count, DataConfigContainer.Tables.LittleGame.Count, DataConfigContainer.Tables.LocalizationDefine.Count));
    }

    // These small folders lack the files that the game's code asks for, and the letters that it writes.
    private string[] Build() => [.. new Builder(Source, Output).Run().Where(problem => problem.File != "src/Game" && !problem.Message.EndsWith("asks for this file")).Select(problem => $"{problem.File} {problem.Line} {problem.Field}").Order(StringComparer.Ordinal)];

    /// <summary>
    /// Path is relative to the source folder. Missing folders are made, and a file that exists is
    /// replaced, which the tests use to change a source between two builds.
    /// </summary>
    private void Write(string file, string text)
    {
        var path = Path.Combine(Source, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
