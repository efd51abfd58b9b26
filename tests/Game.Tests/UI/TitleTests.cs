/*
 * Plays the title from the notice about saving to the menu, the settings, the chapters and a new
 * game, and reads what is shown, focused or stored. What has to outlast the game is checked with
 * two sessions over the same temporary folder, the first of which is disposed before the second
 * starts. With an empty folder the title asks for a language, and with saves in it the menu gets
 * more entries, so the steps to an entry depend on what the first session left. GoTo and the local
 * methods spare the tests from counting steps or naming devices each time.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.UI;

public sealed class TitleTests : IDisposable
{
    private const string Menu = "Title/LoginButtons/Entries";

    private readonly TempFolder data = new();

    /// <summary>
    /// Evaluated at each use, in the order of the children; entries that are switched off are left
    /// out.
    /// </summary>
    private static IEnumerable<string> Entries => Need(Menu).Children.Where(entry => entry.Active).Select(entry => entry.Name);

    private static Color Motto => Need("Title/LoginView/Motto").Need<Text>().Color;

    public void Dispose() => data.Dispose();

    [Fact]
    public void OnlyTheFirstStartAsksForTheLanguage()
    {
        using (var first = Start(data).UntilShown("SaveNotice/View").UntilShown("Title/Languages"))
        {
            // The notice has to be gone by the time the languages are there.
            Assert.False(IsShown("SaveNotice/View"));
            first.Press("up", "down");
            Assert.Equal(["German"], Focused("Title"));
            first.Press("return").UntilShown(Menu);
            // With nothing saved there is no Continue, and no list of saves.
            Assert.Equal(["NewGame", "Chapters", "Credits", "Settings", "Quit"], Entries);
            Assert.Contains(first.Sounds, sound => sound is { Name: "music_title", Loops: true });
        }
        using var e = Start(data).UntilShown("SaveNotice/View");
        // The notice comes before the menu, so German words here show that the choice was stored
        // and is read early. The menu then comes without a press, so nothing was asked.
        Assert.Equal("Das Spiel speichert von selbst", TextAt("SaveNotice/View/Heading"));
        Assert.Empty(e.UntilShown(Menu).Log.Failures);
    }

    [Fact]
    public void TheMottoIsLightInTheEveningAndDarkOnTheLastMorning()
    {
        const int TheWholeStory = 402;
        using (var evening = Start(data).ToMenu())
        {
            Assert.InRange(Motto.G, 0.8f, 1);
            // The finished story is feigned by its record alone, and saved so that the next start
            // finds it.
            AchievementManager.Records.Add(new() { ID = TheWholeStory });
            ArchiveManager.Instance.SaveArchive();
            // The save goes on in the background; the session must not end before it is through.
            evening.RunUntil(static () => !ArchiveManager.Instance.IsBusy());
        }
        using var e = Start(data).ToMenu();
        Assert.InRange(Motto.G, 0, 0.2f);
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void APressEndsTheNoticeAndTheNextOneBringsTheMenu(string device)
    {
        // Gets the question of the language out of the way, which would otherwise stand between
        // the notice and the menu.
        Start(data).ToMenu().Dispose();
        using var e = Start(data).UntilShown("SaveNotice/View");
        Press();
        Assert.Equal((false, true), (IsShown("SaveNotice/View"), IsShown("Title/LoginView")));
        Press();
        // The menu has to follow the second press shortly, with a count of 20 at most, and not
        // after the whole opening.
        Assert.InRange(e.RunUntil(() => IsShown(Menu)), 0, 20);

        // The key, the button and the click are not ones that choose an entry in these tests; any
        // press should do.
        void Press()
        {
            if (device == "keys")
                e.Keys.Press("f");
            else if (device == "pad")
                e.Pad().Press("Y");
            else
                e.Mouse.Click(1);
            e.Run(4);
        }
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void EachDeviceOpensAndClosesTheSettingsAndQuitsWithAFocusAlwaysInSight(string device)
    {
        using var e = Start().ToMenu();
        var pad = e.Pad();
        // A fresh menu starts at NewGame, so three steps down reach Settings, the fourth entry.
        Do($"{Menu}/Settings", ["down", "down", "down", "return"], ["DPadDown", "DPadDown", "DPadDown", "A"]);
        Assert.Equal((true, false), (IsShown("Title/Settings_Ui"), IsShown(Menu)));
        Assert.Single(Focused("Title"));
        Do("Settings_Ui/Close", ["escape"], ["B"]);
        Assert.False(IsShown("Title/Settings_Ui"));
        // The focus has to come back to one entry, because the steps to Quit start from there.
        Assert.Single(Focused(Menu));
        Do($"{Menu}/Quit", ["s", "s", "e"], ["DPadDown", "A"]);
        Assert.True(App.IsQuitting);
        Assert.Empty(e.Errors());

        // One device acts at a time: the others get an empty list or are passed over. The pad runs
        // four frames after each button, so that presses do not merge.
        void Do(string clicked, string[] keys, string[] buttons)
        {
            if (device == "mouse")
                e.Click(Need(clicked));
            e.Press(device == "keys" ? keys : []);
            foreach (var button in device == "pad" ? buttons : [])
            {
                pad.Press(button);
                e.Run(4);
            }
            e.RunSeconds(0.5);
        }
    }

    [Fact]
    public void SettingsApplyAndSurviveARestart()
    {
        using (var first = Start(data).ToMenu().Press("down", "down", "down", "return").UntilShown("Title/Settings_Ui"))
        {
            GoTo(first, "FPS").Press("left");
            Assert.Equal((true, false), (IsShown("Foreign/FPS/LowFPS/Plate"), IsShown("Foreign/FPS/HighFPS/Plate")));
            GoTo(first, "Language").Press("right");
            GoTo(first, "Volume").Press("left", "left");
            // The label is already Japanese while the panel is open, so the language applies at
            // once and not after a restart.
            Assert.Equal((0.6, "音量"), (Math.Round(Audio.MasterVolume, 3), TextAt("Foreign/Volume/Name")));

            // The window is closed over the panel.
            first.Press("f11");
        }
        using var e = Start(data).ToMenu();
        // Low FPS means 30 frames. The window mode is the one that F11 left.
        Assert.Equal((30, GameLanguage.Japanese, 0.6f, false), (Display.FrameRate, LocalizationManager.Instance.CurLanguage, Audio.MasterVolume, Display.FullScreen));
    }

    [Fact]
    public void TheWindowKeepsTheSizeThatThePlayerHasGivenIt()
    {
        var hers = new PixelSize(1000, 600);
        using (var first = Start(data).UntilShown("Title/Languages"))
        {
            Display.SetSize(hers.Width, hers.Height);
            // Entering a level, returning to the title and starting anew are the moments at which
            // the size could be set back.
            first.ToLevel();
            Main.Instance!.BackToStartScene();
            Assert.Equal(hers, Display.Size);
            first.UntilShown("Title/LoginButtons");
            Assert.Equal(hers, Display.Size);
        }
        using var e = Start(data).ToMenu();
        Assert.Equal(hers, Display.Size);
    }

    [Fact]
    public void ThePageAboutTheDeviceInHandComesFirst()
    {
        using var e = Start().ToMenu();
        e.Click(Need($"{Menu}/Settings"));
        e.UntilShown("Title/Settings_Ui").Click(Need("Settings_Ui/Controls"));
        e.Run(4);
        // The settings were opened with the mouse, so its page is in front, and the keyboard's
        // follows to the right.
        Assert.True(IsShown("ControlsPage/Mouse"));
        e.Press("right");
        Assert.Equal((true, false), (IsShown("ControlsPage/Keyboard"), IsShown("ControlsPage/Mouse")));
    }

    [Fact]
    public void APageOverTheSettingsTakesTheKeysUntilItIsClosed()
    {
        using var e = Start().ToMenu().Press("down", "down", "down", "return").UntilShown("Title/Settings_Ui");

        // The mouse rests on another line when they open again.
        e.Mouse.MoveTo(Need("Settings_Ui").FindDeep("Privacy")!);
        e.Press("escape").RunSeconds(0.5);
        e.Press("return").UntilShown("Title/Settings_Ui");
        // Opened by a key, the page starts at the keyboard, and right turns to the pad. The down
        // after it must not move the line underneath.
        GoTo(e, "Controls").Press("return", "right", "down");
        Assert.Equal((true, false), (IsShown("ControlsPage/GamePad"), IsShown("ControlsPage/Keyboard")));
        // Down leads from Controls to Privacy, and return opens that page. Had the page let an
        // earlier down through, another line would be reached.
        e.Press("escape", "down", "return", "down");
        Assert.Equal((false, true), (IsShown("ControlsPage"), IsShown("Settings_Ui/PrivacyPage")));
        e.Press("escape").RunSeconds(0.5);
        // The focus is still on Privacy, so the last down did not pass through the page either.
        Assert.Equal(["Privacy"], Focused("Title"));
        e.Press("right", "down");
        Assert.Equal(["Close"], Focused("Title"));
    }

    [Fact]
    public void ANewGameAsksFirstWhenThereAreSavePoints()
    {
        // One saved position is enough to bring up Continue, the lists of saves and the question.
        using (Start(data).ToLevel())
            PlayerSys.Instance.SaveArchiveWithPosition(new(3, 0));
        using var e = Start(data).ToMenu();
        Assert.Equal(["Continue", "QuickSaves", "NewGame", "Chapters", "SavePoints", "History", "Credits", "Settings", "Quit"], Entries);

        // The menu now starts with Continue, so NewGame is two steps down.
        e.Press("down", "down", "return");
        Assert.Equal(["No"], Focused("NewGme_Tips"));
        e.Press("return").RunSeconds(0.5);
        Assert.Equal(["NewGame"], Focused("Title"));

        // A mouse that rests where the answer comes does not choose it.
        e.Mouse.MoveTo(Need("NewGme_Tips/Panel/Yes"));
        e.Press("return").RunSeconds(0.5);
        Assert.Equal(["No"], Focused("NewGme_Tips"));
        e.Press("left", "return").UntilShown("Views/Prologue").UntilLevelIsSeen();
        // The start of a new game and not the saved 3.
        Assert.Equal(13.6f, RoleManager.Instance!.GetRole()!.GetPosition().X);
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void AChapterAsksFirstToo(Controls controls)
    {
        using (Start(data).In(MailQuay).At(3))
            PlayerSys.Instance.SaveArchieve(savePosition: true);
        using var e = Start(controls, data).ToMenu();
        // Work is given both what to click and which keys lead there, so one line serves the three
        // devices. With a save in place Chapters is the fourth entry, three steps down.
        e.Work($"{Menu}/Chapters", "down", "down", "down", "e").UntilShown("ChapterSelectWin").Work("ChapterSelectWin/Right", "right").RunSeconds(0.5);
        Choose();
        Assert.Equal(["No"], Focused("NewChapter_Tips"));
        // Asking alone must not touch the save, which still has the position 3.
        Assert.Equal(3, ArchiveManager.Instance.GetArchiveData(0)!.Player!.PlayerPosX);
        e.Work("NewChapter_Tips/Panel/No", "e").RunSeconds(0.5);
        // No leads back to the same chapter, so choosing it again needs no further step.
        Assert.Equal((true, true), (IsShown("ChapterSelectWin"), Shown<Chapter>().ElementAt(1).IsFocus));
        Choose();
        e.Work("NewChapter_Tips/Panel/Yes", "left", "e").UntilLevelIsSeen();
        Assert.Equal(2104, PlayerSys.Instance.Archive!.CurrentChapterID);

        void Choose() => e.Work(Shown<Chapter>().ElementAt(1).Object, "e").RunSeconds(0.5);
    }

    [Fact]
    public void TheDomesticChannelIsChineseWithoutAsking()
    {
        // Stored in a bare session beforehand, because the channel has to be known when the game
        // starts.
        using (Bare(data))
            Stored.SetInt("AgentId", Brask.AppInfo.DomesticHost);
        using var e = Start(data).ToMenu().Press("down", "down", "down", "return").UntilShown("Function/Domestic");
        Assert.Equal(("Domestic", "简体中文", false), (Stored.GetText("Version"), TextAt("Domestic/Language/Text"), IsShown("Function/Foreign")));
    }

    [Fact]
    public void UnreadableTablesAreExplained()
    {
        var content = Directory.CreateDirectory(Path.Combine(data.Path, "content")).FullName;
        // Copies the content with its folders but without the .bytes files, so that the tables are
        // missing while the title can still be shown.
        foreach (var file in Directory.GetFiles(GameSetup.Options.ContentFolder!, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(".bytes")))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(GameSetup.Options.ContentFolder!, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        using var e = Engine.Headless(GameSetup.Options with { ContentFolder = content }).UntilShown("Title/BrokenContent");
        // Exactly one error: the first table that fails is named, and no others pile up behind it.
        Assert.Contains("config.bytes cannot be read", Assert.Single(e.Errors()));
    }

    [Fact]
    public void TheMenuAndTheLevelMakeNoGarbage()
    {
        using var e = Start().ToMenu();
        // The mouse is put in a fixed place, so that the frames that are measured have no movement
        // of it.
        e.Mouse.MoveTo(900, 500);
        AssertIdleFramesAreClean();
        e.Press("return").UntilLevelIsSeen().PastTheLanding();

        // Each leg of his round is a new routine.
        Need("Pim").Need<LevelEdit.NPCBase>().ChangeToIdel();
        AssertIdleFramesAreClean();

        void AssertIdleFramesAreClean()
        {
            // Eight seconds let the screen come to rest. Of the next hundred frames two may
            // allocate, which leaves room for a rare routine but not for garbage in every frame.
            const int Frames = 100, MostWithGarbage = 2;
            e.RunSeconds(8);
            Assert.InRange(Enumerable.Range(0, Frames).Count(_ => !e.StepsCleanly()), 0, MostWithGarbage);
        }
    }

    /// <summary>To a line of the settings, however many there are.</summary>
    private static HeadlessSession GoTo(HeadlessSession e, string line)
    {
        // Gives up after twenty presses, so a line that the keys cannot reach fails with its name
        // instead of looping without end.
        for (var steps = 0; !Focused("Settings_Ui").Contains(line); steps++)
        {
            Assert.True(steps < 20, $"The keys do not reach {line}.");
            e.Press("down");
        }
        return e;
    }
}
