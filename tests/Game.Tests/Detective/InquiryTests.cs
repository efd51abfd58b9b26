/*
 * Opens investigations in a headless session, holds the lens over their areas and checks what is
 * found, shown, rewarded and saved. Open starts a picture and reads its lines until it can be
 * played, SearchAll or Hold looks for clues, and Leave closes it and settles the session. Point
 * underlies every search and reaches a place by mouse, by finger or by keys. Screen and Picture
 * are read from the manager's static instance, and Picture needs an investigation that is open.
 * Read, Leave, SearchAll and Search are internal, so other tests of the assembly can use them.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Detective;

/// <summary>Looks through every investigation of the game as a player would: by what the screen shows.</summary>
public sealed class InquiryTests
{
    /// <summary>
    /// LinesAndHelp is the most presses Read makes before it gives up, so that something which
    /// never closes fails the test instead of hanging it.
    /// </summary>
    private const int Chest = 11067000, Brake = 11077000, LinesAndHelp = 40;

    public static TheoryData<int, Controls> Investigations
    {
        get
        {
            // The rows and templates can be read only within a world, and this one is gone again
            // before the tests start their own.
            using var world = Bare();
            var all = new TheoryData<int, Controls>();
            // A row whose template cannot be loaded is left out; the others are paired with every
            // kind of controls.
            foreach (var row in DataConfigContainer.Tables.CorpseInquiry.Where(row => Resources.Load<Template>(InquirySystemManager.TemplateFolder + row.TemplateName) is not null))
            {
                foreach (var controls in Enum.GetValues<Controls>())
                    all.Add(row.ID, controls);
            }
            return all;
        }
    }

    private static InquirySystemManager Screen => InquirySystemManager.Instance!;

    /// <summary>
    /// Set while an investigation is open; before that, its use throws.
    /// </summary>
    private static InquiryGameView Picture => Screen.UnderwayInquiryView!;

    [Theory]
    [MemberData(nameof(Investigations))]
    public void EveryClueIsFoundAndTheRewardComesOnce(int inquiry, Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        var row = DataConfigContainer.Tables.GetCorpseInquiryByID(inquiry)!;
        // Has to come before the search, which answers a clue that asks for an item by using that
        // item.
        GiveWhatIsNeeded(inquiry);
        Open(e, inquiry);
        SearchAll(e, Player.Of(e).HasMouse);
        Assert.Equal(row.ClewCount, Picture.AcquireResultCount);
        Assert.True(Screen.CombinationButton.Object.Active);

        // The mark of the keys has gone to the button that ends it, and no ring promises more.
        e.RunSeconds(0.5);
        Assert.DoesNotContain(Picture.Object.AllBelow<ClewAreaTrigger>(), static area => area.Ring is { Active: true });
        // With keys or pad the mark is already on the button, so the usual key presses it; the
        // other controls use its own key.
        e.Press(controls is Controls.Keys or Controls.Pad ? "e" : "g");
        e.RunSeconds(1);
        Read(e);
        e.RunSeconds(1);
        e.Settle();
        Assert.False(Screen.IsShown);
        // The id stands on both sides, so that a failure names the reward that is missing or
        // doubled.
        row.SuccEventIds.ForEach(reward => Assert.Equal((reward, 1), (reward, Triggers(reward))));

        // All that was found can be read again, and there is nothing more to say.
        Open(e, inquiry);
        Assert.Equal((row.ClewCount, false), (Picture.CompleteResult.Count, Screen.CombinationButton.Object.Active));
        Assert.All(Picture.CompleteResult, static clue => Assert.True(clue.Object.ActiveInScene));
        Leave(e);
        // The second visit must leave the count at one.
        row.SuccEventIds.ForEach(reward => Assert.Equal((reward, 1), (reward, Triggers(reward))));
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Gestures)]
    public void WhoeverHasNothingForAClueLetsItBe(Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        Open(e, Brake);
        e.Press("c");
        // Nothing has been given to her here, so the area opens the choice of items without one
        // that fits.
        Hold(e, Area("Print"), Player.Of(e).HasMouse, seconds: 2.6);
        Assert.True(Screen.ItemView.IsOpen);
        e.Work(Screen.CloseButton.Object, "escape").RunSeconds(0.6);
        // Escape or the button closes the choice alone; the picture stays open and can be played.
        Assert.Equal((false, true), (Screen.ItemView.IsOpen, Screen.IsPlayable));
        Leave(e);
    }

    /// <summary>Also once all has been found by the plain lens.</summary>
    [Fact]
    public void WhateverGlowsUnderTheLampAnswers()
    {
        using var e = Start().In(MailQuay);
        var silent = new List<string>();
        // The data holds each investigation once for every kind of controls, so Distinct leaves
        // one visit for each.
        foreach (var inquiry in Investigations.Select(static row => (int)row[0]).Distinct().ToList())
        {
            Open(e, inquiry);
            // Counts as an answer: an area of type 0, one with a ring, or one whose single entry
            // is for the lamp. The shapes are gathered before Glows, which changes layers and
            // switches sprites off.
            var answers = Picture.Object.AllBelow<ClewAreaTrigger>().FindAll(static area => area.AreaType == 0 || area.Ring is not null
                || area.InquiryConfigs is [{ InquiryType: InquiryPattern.Detective }]).ConvertAll(static area => area.Object.Need<Shape>());
            // Places are noted relative to the middle of the picture and gathered over all
            // investigations, so one run lists every silent glow.
            silent.AddRange(Glows(e).Where(glow => !answers.Exists(area => area.Contains(glow))).Select(glow => $"{inquiry}: {glow - Picture.Object.Position.XY}"));
            Leave(e);
        }
        Assert.True(silent.Count == 0, string.Join('\n', silent));
    }

    /// <summary>
    /// The same area is held equally long in both cases, so the lamp alone decides.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGlowAnswersOnlyUnderTheLamp(bool hasLamp)
    {
        using var e = Start().In(MailQuay);
        Open(e, Brake);
        if (hasLamp)
            e.Press("c");
        Hold(e, Area("Fingers"), hasMouse: true, seconds: 2.6);
        Assert.Equal(hasLamp, Screen.ClewInfoTipsView.Object.Active);
        Leave(e);
    }

    /// <summary>What is seen by any light, and only read by the lamp, asks for that.</summary>
    [Theory]
    [InlineData(Brake, "Print")]
    [InlineData(Chest, "Marks")]
    [InlineData(Chest, "Bitten")]
    public void NothingThatIsPlainlySeenIsSilent(int inquiry, string spot)
    {
        using var e = Start().In(MailQuay);
        Open(e, inquiry);
        // The lamp is not lit here, and words are expected all the same.
        Hold(e, Area(spot), hasMouse: true, seconds: 2.6);
        Assert.True(Screen.ClewInfoTipsView.Object.Active);
        Leave(e);
    }

    [Fact]
    public void TheLensLiesWhereKeysPointAlsoTheSecondTime()
    {
        using var e = Start().In(MailQuay);
        for (var time = 0; time < 2; time++)
        {
            Open(e, Chest);
            e.RunSeconds(0.5);
            Assert.Equal(Mouse.Position.X, Screen.GameCursor.GameCamera.ToScreen(Screen.GameCursor.Object.Position).X, 1f);
            // Moves the lens off before leaving, so that the second round would show a lens and
            // pointer that no longer agree on opening.
            e.Keys.Hold("left");
            e.RunSeconds(0.4);
            e.Keys.Release("left");
            Leave(e);
        }
    }

    [Fact]
    public void ADoubleClickLightsTheLamp()
    {
        using var e = Start().In(MailQuay);
        Open(e, Brake);
        // The pattern must have changed after two quick clicks; if each of them switched it, the
        // lamp would be off again.
        e.ClickQuickly(Screen.PatternIcon.Object).RunSeconds(0.5);
        Assert.Equal(InquiryPattern.Detective, Screen.PatternIcon.Pattern);
        Leave(e);
    }

    [Fact]
    public void TheLensStaysWhereTheMouseHoldsItAsTheLampIsLit()
    {
        using var e = Start().In(MailQuay);
        Open(e, Brake);
        Hold(e, Area("Nut"), hasMouse: true, seconds: 0.5);
        var place = Screen.GameCursor.Object.Position;
        e.Press("c").RunSeconds(1);
        // Compares the exact position, so even a small jump of the lens when the pattern changes
        // fails.
        Assert.Equal((InquiryPattern.Detective, place), (Screen.PatternIcon.Pattern, Screen.GameCursor.Object.Position));
        Leave(e);
    }

    [Theory]
    [InlineData("Nut")]
    [InlineData("Rules")]
    public void ItsWordsDoNotLieOverWhatTheyAreAbout(string spot)
    {
        using var e = Start().In(MailQuay);
        Open(e, Brake);
        Hold(e, Area(spot), hasMouse: true, seconds: 2.6);
        var words = Screen.ClewInfoTipsView.Object;
        Assert.True(words.Active);
        // Opposite signs mean opposite halves: with the lens above the middle, at a positive Y,
        // the words have to be anchored at a negative one.
        Assert.NotEqual(float.Sign(Screen.GameCursor.Object.LocalPosition.Y), float.Sign(words.Rect.AnchoredPosition.Y));
        Leave(e);
    }

    [Fact]
    public void WhatWasFoundIsThereAgainAfterALoad()
    {
        using var e = Start().In(MailQuay);
        Open(e, Chest);
        // Long enough to find the clue, but its words are still open when the game is saved.
        Hold(e, Area("Lining"), hasMouse: true, seconds: 2.4);

        // Before she has even read it.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.False(Screen.IsShown);

        Open(e, Chest);
        Assert.Equal(["Lining"], Picture.CompleteResult.Select(clue => clue.Object.Name));
        // One clue found fills a fifth of the bar, so progress is restored along with the clue.
        Assert.Equal(0.2f, Screen.ImageProgressBar.Fill, 0.001f);
        Leave(e);
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void ItsHelpOpensWithOnePress(Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        Open(e, Chest);
        // The same help has its own key on the pad; Work is given both the button and the key.
        e.Work(Screen.Root.FindDeep("Help")!, controls == Controls.Pad ? "Start" : "h").RunSeconds(0.6);
        Assert.Equal((true, true), (Screen.TipView.Object.Active, Screen.IsShown));
        e.Press("escape").RunSeconds(0.6);
        Assert.True(Screen.IsPlayable);
    }

    [Fact]
    public void AFinishedPictureBringsNoHelp()
    {
        using var e = Start().In(MailQuay);
        GiveWhatIsNeeded(Brake);
        Open(e, Brake);
        SearchAll(e, hasMouse: false);
        e.Press("g").RunSeconds(1);
        // Puts away the closing lines with at most four presses. If the dialogue is still open
        // after that, the next check fails.
        for (var presses = 0; presses < 4 && LittleGameDialogManager.Instance!.GameDialogView.Object.Active; presses++)
            e.Press("e").RunSeconds(0.5);
        Assert.True(Screen.IsPlayable);
        Assert.False(Screen.TipView.Object.Active);

        e.Press("escape").RunSeconds(1);
        Assert.False(Screen.IsShown);
    }

    [Fact]
    public void APictureThatIsLeftWithAllFoundLeavesTheLampToTheNext()
    {
        using var e = Start().In(MailQuay);
        GiveWhatIsNeeded(Brake);
        Open(e, Brake);
        SearchAll(e, hasMouse: false);
        // With everything found the lamp's icon is hidden, and the next picture has to bring it
        // back.
        Assert.False(Screen.PatternIcon.Object.Active);
        Leave(e);

        Open(e, Chest);
        e.Press("c");
        Assert.Equal(InquiryPattern.Detective, Screen.PatternIcon.Pattern);
        Leave(e);
    }

    [Fact]
    public void ALookThatIsCutShortFindsNothing()
    {
        using var e = Start().In(MailQuay);
        Open(e, Chest);
        // Each look is shorter than the 2.4 seconds that find this clue elsewhere, but together
        // they last 3.6. Time carried over from the first area to the second would therefore find
        // something.
        Hold(e, Area("Lining"), hasMouse: true, seconds: 1.8);
        Hold(e, Area("Biscuits"), hasMouse: true, seconds: 1.8);
        Assert.Empty(Picture.ArchiveData!.AcquireListNew);
        Leave(e);
    }

    [Fact]
    public void AGearThatAClueGivesIsShownOverThePictureAndGivesItBack()
    {
        using var e = Start().In(MailQuay);
        var bench = CaseReductionManager.Instance!;
        Open(e, Chest);
        e.GainGear().RunSeconds(0.6);
        // While the card is open the picture cannot be played; closing it must give control back,
        // which the search below confirms.
        Assert.True(bench.TipsView.Object.Active && !Screen.IsPlayable);
        e.Press("e").RunSeconds(0.6);
        Assert.True(Screen.IsPlayable);

        // Its mark belongs to the HUD, and waits for that.
        Assert.False(bench.SystemMarkView.Object.Active);
        Hold(e, Area("Lining"), hasMouse: true, seconds: 2.6);
        Assert.NotEmpty(Picture.ArchiveData!.AcquireListNew);
        Leave(e);
        Assert.True(bench.SystemMarkView.Object.Active);
    }

    [Fact]
    public void AnInvestigationThatThereIsNotTakesNothingFromHer()
    {
        using var e = Start().In(MailQuay);
        // No investigation has this id. The attempt must leave one error and a player who can
        // still move.
        Screen.OpenInquiryByID(7);
        e.Run(5);
        Assert.True(IsFree);
        Assert.Single(e.Errors());
    }

    private static void GiveWhatIsNeeded(int inquiry)
    {
        var template = Resources.Load<Template>(InquirySystemManager.TemplateFolder + DataConfigContainer.Tables.GetCorpseInquiryByID(inquiry)!.TemplateName)!;
        // The needs stand in the areas of the template, so a copy is made just to read them. It is
        // destroyed at once, before the real picture is opened.
        var copy = Templates.Make(template, Screen.Pictures);
        // Inactive areas are included, since they may be shown later. A need of 0 means none, and
        // an item that two entries ask for is gained twice.
        foreach (var needed in copy.AllBelow<ClewAreaTrigger>(inactiveToo: true).SelectMany(area => area.InquiryConfigs).Select(config => config.RequiredItemID).Where(item => item != 0))
            ItemManager.Instance.GainItem(needed, 1);
        copy.DestroyNow();
    }

    private static void Open(HeadlessSession e, int inquiry)
    {
        Screen.OpenInquiryByID(inquiry);
        e.RunSeconds(0.7);
        // A picture may begin with lines, which keep it from being played until they are read.
        Read(e);
        Assert.True(Screen.IsPlayable);
    }

    // The lines, and the help that follows the very first.
    internal static void Read(HeadlessSession e)
    {
        // Ends as soon as nothing is open or the screen itself has closed, which the last line may
        // bring about.
        for (var presses = 0; Screen is { IsShown: true, IsUIOpened: true }; presses++)
        {
            Assert.True(presses < LinesAndHelp, "Something stays open.");
            e.Press("e");
            e.RunSeconds(0.5);
        }
    }

    internal static void Leave(HeadlessSession e)
    {
        // Once all has been said, it closes by itself.
        if (Screen.IsShown)
            e.LeaveForGood();
        Assert.False(Screen.IsShown);
        e.Settle();
    }

    // The middle of each. What only the lens shows is shown to all for a moment.
    private static List<Vector2> Glows(HeadlessSession e)
    {
        // LeastLight is how much redder a pixel must become to count as lit, and Gap is how far
        // apart two lit pixels may lie, across and up, and still belong to one glow.
        const int Width = 480, Height = 270, LeastLight = 24, Gap = 6;
        var hidden = Picture.Object.AllBelow<SpriteRenderer>().FindAll(static sprite => sprite.Object.Layer == Layers.Index(nameof(Def.Layer.IgnoreRender)));
        // The other sprites are switched off and the lens hidden, so that the two pictures differ
        // by the hidden sprites alone.
        Picture.Object.Need("Content").AllBelow<SpriteRenderer>().Except(hidden).ToList().ForEach(static sprite => sprite.Enabled = false);
        Screen.GameCursor.Object.Active = false;
        using var without = e.Picture(Width, Height);
        // Has to happen between the two pictures: the first is taken without the hidden sprites,
        // the second with them on the visible layer.
        hidden.ForEach(static sprite => sprite.Object.Layer = Picture.Object.Layer);
        using var with = e.Picture(Width, Height);

        // A pixel that goes from 40 to 70 in red gains 30 and is lit; one that goes from 60 to 84
        // gains 24 and is not.
        var lit = (from x in Enumerable.Range(0, Width) from y in Enumerable.Range(0, Height) where with.GetPixel(x, y).Red - without.GetPixel(x, y).Red > LeastLight select (X: x, Y: y)).ToHashSet();
        var glows = new List<Vector2>();
        while (lit.Count > 0)
        {
            var (glow, edge) = (new List<(int X, int Y)>(), new Queue<(int X, int Y)>([lit.First()]));
            // A point leaves the set as it enters the queue, so none is counted twice and the
            // outer loop comes to an end.
            lit.Remove(edge.Peek());
            while (edge.TryDequeue(out var point))
            {
                glow.Add(point);
                // Copied to a list because the loop removes from the set it was picked from.
                // Points at x 10 and 16 of one row are joined; 10 and 17 are not, unless another
                // lies between.
                foreach (var next in lit.Where(next => Math.Abs(next.X - point.X) <= Gap && Math.Abs(next.Y - point.Y) <= Gap).ToList())
                {
                    lit.Remove(next);
                    edge.Enqueue(next);
                }
            }
            // Turns the mean pixel into a share of the screen. Rows are counted from the top and
            // screen height from the bottom, hence the 1 minus: row 27 of 270 becomes 0.9.
            glows.Add(Screen.GameCursor.GameCamera.ToWorld(new Vector2((float)glow.Average(static point => point.X) / Width, 1 - (float)glow.Average(static point => point.Y) / Height) * Engine2D.Screen.Size));
        }
        return glows;
    }

    private static ClewAreaTrigger Area(string name) => Picture.Object.FindDeep(name)!.Need<ClewAreaTrigger>();

    internal static void SearchAll(HeadlessSession e, bool hasMouse)
    {
        foreach (var pattern in Enum.GetValues<InquiryPattern>())
        {
            // The key switches between patterns, so it is pressed only if the wanted one is not
            // already set.
            if (Screen.PatternIcon.Pattern != pattern)
                e.Press("c");
            Search(e, hasMouse);
        }
    }

    internal static void Search(HeadlessSession e, bool hasMouse)
    {
        // The condition is tested as each area's turn comes, not beforehand, so areas are passed
        // over once the last clue has brought up the closing button.
        foreach (var area in Picture.Object.AllBelow<ClewAreaTrigger>().Where(area => area.IsCanInvestigateNow && !Screen.CombinationButton.Object.Active))
        {
            Hold(e, area, hasMouse, seconds: 2.6);
            // The area asks for an item, and its current entry says which one.
            if (Screen.ItemView.IsOpen)
                e.UseItem(area.CurInquiryConfig!.RequiredItemID);
            e.RunSeconds(1.5);
        }
        // Looked up after the areas, so that buttons which their clues have brought up are
        // included.
        foreach (var button in Picture.Object.AllBelow<InquiryCompositeButton>())
        {
            Point(e, button.Object, hasMouse);
            if (hasMouse)
                e.Mouse.Click();
            else
                e.Press("e");
            e.RunSeconds(2);
        }
    }

    /// <summary>
    /// Resting on an area is what finds a clue: 2.4 seconds are enough for one, and 1.8 are not.
    /// </summary>
    private static void Hold(HeadlessSession e, ClewAreaTrigger area, bool hasMouse, double seconds)
    {
        Point(e, area.Object, hasMouse);
        e.RunSeconds(seconds);
    }

    // It is seen where the finger has brought it, and brought nearer.
    private static void DragTheLens(HeadlessSession e, Vector2 place)
    {
        var finger = Engine2D.Screen.Size / 2;
        e.Mouse.MoveTo(finger);
        e.Mouse.Down();
        for (var moves = 0; moves < 20; moves++)
        {
            e.Run(2);
            // Each move covers half of what the lens still lacks: 80 to go moves the finger by 40.
            // The clamp keeps it one unit inside the screen when the place lies near the edge.
            finger = Vector2.Clamp(finger + (place - Screen.GameCursor.GameCamera.ToScreen(Screen.GameCursor.Object.Position)) / 2, Vector2.One, Engine2D.Screen.Size - Vector2.One);
            e.Mouse.MoveTo(finger);
        }
        e.Run(2);
        e.Mouse.Up();
    }

    private static void Point(HeadlessSession e, SceneObject thing, bool hasMouse)
    {
        // Things below no Canvas have a place in the world and are converted by the camera; for
        // those on one, the middle of their rectangle serves as it is.
        var place = thing.GetAbove<Canvas>() is null ? Screen.GameCursor.GameCamera.ToScreen(thing.Position) : thing.Rect.Bounds.Center;
        // The finger drags the lens only to things in the picture; a button on a canvas is reached
        // by the branches below.
        if (e.Mouse.IsFinger && thing.GetAbove<Canvas>() is null)
        {
            DragTheLens(e, place);
        }
        else if (hasMouse)
        {
            e.Mouse.MoveTo(place.X, place.Y);
        }
        else
        {
            // Each axis is steered in turn, and the distance is measured again while the key is
            // held, as the pointer moves meanwhile.
            Steer(place.X - Mouse.Position.X, "left", "right", () => place.X - Mouse.Position.X);
            Steer(place.Y - Mouse.Position.Y, "down", "up", () => place.Y - Mouse.Position.Y);
        }

        void Steer(float way, string back, string on, Func<float> left)
        {
            var player = Player.Of(e);
            player.Hold(way < 0 ? back : on);
            // The sign makes the distance positive whichever way it goes: from 500 to 300 it
            // starts at 200 and stops at 8 or less. Passing the place makes it negative, which
            // stops it as well, and a distance of zero ends at once.
            e.RunUntil(() => left() * Math.Sign(way) <= 8);
            player.Release(way < 0 ? back : on);
            e.Run(2);
        }
    }
}
