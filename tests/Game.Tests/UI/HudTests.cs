/*
 * Plays the HUD as a player would and checks what it shows: item panel, menu, missions,
 * achievements, guides and notebook. A test gets a session from Start().In(level), sets story
 * events off with Push or Tell, gives input by key, pad or mouse, and lets frames pass with Run,
 * RunSeconds, Settle or UntilShown before it asserts. Those waits matter, because views open,
 * close and fade over several frames. Where input is not the point, the tests act on the game's
 * managers directly through their Instance.
 */
using Duskwharf.UI.Mission;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.UI;

public sealed class HudTests
{
    /// <summary>
    /// MoleKey is an item's id, the other three are ids of events. Pushing TakesTheKey puts the key
    /// in her bag, and GateIsOpen turns to Activity once the key has been used on the gate.
    /// </summary>
    private const int MoleKey = 11010001, TakesTheKey = 52, GateIsOpen = 62, ReadsTheBoard = 22;

    /// <summary>
    /// Searched anew at each reading, so a test can compare the list before and after a change. The
    /// order is that of the items in the view.
    /// </summary>
    private static IEnumerable<string> Missions => Need("MissionView").AllBelow<MissionGroupItemView>().Select(item => item.TextMissionTitle.Content);

    /// <summary>
    /// The same route for three devices. Using the first slot's item must bring the tip and leave
    /// the gate's event as it was; using the key must open the gate and take the key out of the
    /// bag.
    /// </summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void EachDeviceTakesTheKeyIsRefusedTheFormAndOpensTheGate(string device)
    {
        using var e = Start().In(MailQuay);
        var pad = e.Pad();
        e.Push(TakesTheKey).UntilShown("InquiryTip").RunSeconds(0.3);
        Assert.Equal("Mole key", TextAt("InquiryTip/Tips/Tips2"));
        Do("InquiryTip/Close", "A");
        e.Settle().At(-6).RunSeconds(2);

        Do("MoleGate/Lock/Tip/Plate", "A");
        Do("UseItemList/Items/Slot1", "A");
        Do("ItemInfoView/Buttons/Use", "A");
        Assert.Equal((true, EventState.InActivity), (IsShown("Tips/NoItemTip1"), StateOf(GateIsOpen)));
        e.RunSeconds(1);
        // The first slot has the focus when the list opens, so keys and pad need one step to the
        // right, while the mouse goes straight to the second slot.
        Do("UseItemList/Items/Slot2", "DPadRight", "A");
        Do("ItemInfoView/Buttons/Use", "A");
        Assert.Equal((false, EventState.Activity), (Has(MoleKey), StateOf(GateIsOpen)));
        Assert.Empty(e.Settle().Errors());

        // The mouse clicks the named object and ignores the buttons; keys and pad do the reverse.
        // On the keyboard "A" becomes "e" and any other button "right", so a new button name needs
        // a mapping of its own here.
        void Do(string clicked, params string[] buttons)
        {
            if (device == "mouse")
                e.Click(Need(clicked));
            foreach (var button in device == "mouse" ? [] : buttons)
            {
                (device == "pad" ? () => pad.Press(button) : (Action)(() => e.Keys.Press(button == "A" ? "e" : "right")))();
                e.Run(4);
            }
            e.RunSeconds(0.6);
        }
    }

    [Fact]
    public void TheMenuButtonOpensTheMenuAgainThatAClickBesideHasPutAway()
    {
        using var e = Start().In(MailQuay);
        // The place is taken once and clicked three times: the first click opens the menu, the
        // second puts it away, the third has to open it again.
        var button = Hand.PlaceOf(VituralInputManager.Instance!.PauseButton.Object);
        foreach (var isOpen in (bool[])[true, false, true])
        {
            e.ClickQuickly(button, times: 1).RunSeconds(1);
            Assert.Equal(isOpen, IsShown("UserOperView/BackGround"));
        }
    }

    [Fact]
    public void TheRightButtonOpensTheBagAndPressesNothing()
    {
        using var e = Start().In(MailQuay).OnAStageWith("Pell").At(4.6f);
        Assert.Equal("Talk", Prompt);
        // The pointer is laid on the prompt's plate first, so a right click that got through to it
        // would start the talk and Talk would no longer be null.
        e.Mouse.MoveTo(LevelObjectTipManager.Instance.ActiveTips[0].Object.Need("Plate"));
        e.Mouse.Click(1);
        e.RunSeconds(1);
        Assert.Equal((true, null), (IsShown("UserOperView/BackGround"), Talk));
    }

    /// <summary>
    /// The movie starts once with the menu open and once just after escape, while the menu is still
    /// on its way out. Time has to run during the movie, and afterwards the HUD is back without the
    /// menu.
    /// </summary>
    [Theory]
    [InlineData("tab")]
    [InlineData("tab", "escape")]
    public void AMovieThatComesWithTheMenuPlaysAndTheMenuDoesNotComeBackAfterIt(params string[] keys)
    {
        using var e = Start().In(MailQuay).Press(keys);
        MovieScenesManager.ChangeToMovieScene(11030001);
        e.RunSeconds(1);
        Assert.Equal((1, false), (Clock.TimeScale, IsShown("UserOperView")));
        MovieScenesManager.RevertToNormalScene();
        e.RunSeconds(3);
        e.Settle();
        Assert.Equal((true, false), (IsShown("UserOperView"), IsShown("UserOperView/Function/Function")));
    }

    [Fact]
    public void AMenuThatWasClosingDoesNotComeBackWithTheHud()
    {
        using var e = Start().In(MailQuay).Press("tab");
        e.RunSeconds(0.5);
        e.Press("escape");
        // Hidden in the middle of the menu's closing, with no frames left to finish it. Showing
        // the HUD again must not bring the half-closed menu along.
        UIManager.Instance!.HideResidentUI();
        e.RunSeconds(0.5);
        UIManager.Instance!.ShowResidentUI();
        e.RunSeconds(0.5);
        Assert.Equal((true, false), (IsFree, IsShown("UserOperView/Function/Function")));
    }

    [Fact]
    public void WhoeverCarriesEverythingSeesAndUsesAllOfIt()
    {
        using var e = Start().In(MailQuay);
        // The key is left out here because the pushed event brings it later. It then lies behind
        // everything else, in the last filled slot, which is the one clicked below.
        foreach (var item in DataConfigContainer.Tables.Item.Where(item => item is { IsHide: false } && item.ID != MoleKey))
            ItemModel.Instance.GainItem(item.ID, 1);
        e.Press("tab").RunSeconds(1);
        var panel = Need("CheckItemList").Rect.Bounds;
        // Only slots with an active icon hold an item. Their number must match the bag's visible
        // items, and both corners of each must lie inside the panel, so nothing is missing or cut
        // off.
        var slots = Shown<UseItemView>().Select(static slot => slot.Object).Where(static slot => slot.Need("Icon").Active).ToList();
        Assert.Equal(ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().Count, slots.Count);
        Assert.All(slots, slot => Assert.True(panel.Contains(slot.Rect.Bounds.Min) && panel.Contains(slot.Rect.Bounds.Max), slot.Name));
        e.Press("escape").RunSeconds(1);
        e.Push(TakesTheKey).Settle().At(-6).Do("Unlock").UntilShown("UseItemList").RunSeconds(0.6);
        e.Click(Shown<UseItemView>().Last(static slot => slot.Object.Need("Icon").Active).Object);
        e.RunSeconds(0.6);
        e.Work("ItemInfoView/Buttons/Use", "e").Settle();
        Assert.Equal(EventState.Activity, StateOf(GateIsOpen));
    }

    /// <summary>
    /// She moves to another slot and then leaves with escape. The key is still hers, time runs
    /// again and the gate offers the same prompt.
    /// </summary>
    [Fact]
    public void LeavingTheItemPanelUsesNothingAndTheGateAsksAgain()
    {
        using var e = Start().In(MailQuay).Push(TakesTheKey).Settle().At(-6).Do("Unlock").UntilShown("UseItemList").Press("right", "escape").Settle();
        Assert.Equal((true, 1, "Unlock"), (Has(MoleKey), Clock.TimeScale, Prompt));
    }

    [Fact]
    public void TheListFollowsTheMissionsAndIsTheSameAfterAReload()
    {
        using var e = Start().In(MailQuay).Push(ReadsTheBoard).Push(34).Settle().Push(42).Settle().Press("tab");
        string[] expected = ["Get into the light, past the mole gate", "Take the mole key, from the hook under the gallery", "Examine T.\u00A0Orrel’s postcard, by the door of the light"];
        Assert.Equal(expected, Missions);
        Assert.Equal([true, false], Need("MissionView").AllBelow<MissionNodeView>().Select(line => line.IsCompleted));

        // The 240 frames let the load finish before the menu is opened and the list compared
        // again.
        Main.Instance!.LoadLastArchive();
        e.Run(240);
        e.Press("tab");
        Assert.Equal(expected, Missions);
        e.Press("tab").Push(TakesTheKey).Settle().Press("tab");
        // Taking the key ends the second mission, so the first and third close ranks in their old
        // order.
        Assert.Equal([expected[0], expected[2]], Missions);
    }

    [Fact]
    public void GoingHomeAsksFirstAndSaves()
    {
        // Five steps down reach the way home. The question opens with "No" in focus, so a second
        // press of the same key would not leave; "left" moves to the other answer. Coming back at
        // 9.6 shows that the place was saved on leaving.
        using var e = Start().In(MailQuay).At(9.6f).Press("tab", "down", "down", "down", "down", "down", "e").UntilShown("BackHomeConfirmView");
        Assert.Equal(["No"], Focused("BackHomeConfirmView"));
        e.Press("left", "e").UntilShown("Title/LoginButtons").ToLevel();
        Assert.Equal((9.6f, 1, true), (Ida.GetPosition().X, Clock.TimeScale, IsFree));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void AchievementsAreAnnouncedOnceOutlastALoadAndTheLastBringsOneMore()
    {
        using var e = Start().In(MailQuay).Push(ReadsTheBoard);
        e.RunUntil(() => IsShown("Notices/Achievement"), maxFrames: 900);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
        e.Settle();
        // 12 comes first because reading the board has already earned it. The rest are the table's
        // ids without 0, 12 and the two domestic ones: rows 0, 3, 12, 76 would give [12, 3].
        int[] domestic = [76, 77], all = [12, .. DataConfigContainer.Tables.AchievementAPI.Select(row => row.ID).Except([0, 12, .. domestic])];
        // 12 is unlocked a second time here, and 999 and 76 are slipped in before the last. None
        // of the three may add a record; the final id brings 0 after it.
        foreach (var id in (int[])[.. all[..^1], 999, 76, all[^1]])
            AchievementManager.Instance.UnlockAchievement(id);
        Assert.Equal([.. all, 0], AchievementManager.Records.Select(record => record.ID));

        e.Press("tab");
        Assert.True(IsShown("Function/Achievement/New"));
        e.Press("down", "down", "e").UntilShown("Achievements/View");
        // One more than the list holds, as 0 is counted too.
        Assert.Equal(($"{all.Length + 1}", $"{all.Length + 1}"), (TextAt("All/Numbers/Held"), TextAt("All/Numbers/Total")));
        e.Press("escape").Run(30);
        Assert.False(IsShown("Function/Achievement/New"));
    }

    [Fact]
    public void TheDomesticHelpViewTakesOnlyItsOwnCodes()
    {
        using var data = new TempFolder();
        // The setting is written in a session of its own on the same folder, which is closed
        // before the real one starts and reads it.
        using (Bare(data))
            Stored.SetInt("AgentId", Brask.AppInfo.DomesticHost);
        using var e = Start(data).In(MailQuay).Press("tab", "down", "down", "down", "down", "down", "down", "e").UntilShown("HelpView");
        var code = Resources.Load<HelpSettings>(HelpSettings.Path)!.RedeemCodes.Split(',')[7];
        Redeem(code[..7]);
        Assert.Equal(("您输入的兑换码有误请重新输入", false), (TextAt("ErrorMsg/Text"), AchievementManager.Instance.IsGetAchieve(76)));
        // Only the rest of the code is typed, so this counts on the field still holding the seven
        // characters that were refused before.
        Redeem(code[7..]);
        Assert.True(AchievementManager.Instance.IsGetAchieve(76));

        void Redeem(string typed)
        {
            e.Press("up", "left", "return").Keys.Type(typed);
            e.Press("q", "return", "right", "return");
        }
    }

    [Fact]
    public void ATriggersMenuCanBeLeftOrChosenFrom()
    {
        using var e = Start().In(HarbourOffice).At(0);
        StepUp().Press("escape").Settle();
        // 11020004 is counted when the choice in focus is taken, 11020005 belongs to the other.
        // Leaving with escape must count neither, and the same trigger must then open again.
        Assert.Equal(0, Triggers(11020004));
        StepUp().Press("e").Settle();
        Assert.Equal((1, 0), (Triggers(11020004), Triggers(11020005)));
        Assert.Empty(e.Errors());

        // And to him, whichever way she has come.
        HeadlessSession StepUp()
        {
            // From 0 to -0.1 she walks left, yet she has to face right, towards him, once the menu
            // is open.
            e.WalkTo(-0.1f).Press("e").RunSeconds(1);
            Assert.Equal(1, Ida.StateMachine.Facing.X);
            return e;
        }
    }

    [Fact]
    public void AMissionTellsItsNeedsInTurnAndTicksThemOffOnlyWhileTheyAreMet()
    {
        const int PowerLog = 11083301, LineWorks = 12002422;
        using var e = Start().In(MailQuay).Settle();
        MissionManager.Instance.AddMission(PowerLog);
        // The second need appears only when the first is met. Taking the event back to InActivity
        // must untick the first and hide the second again, so ticks follow the present state and
        // not the past.
        foreach (var (state, lines) in ((EventState, bool[])[])[(EventState.InActivity, [false]), (EventState.Activity, [true, false]), (EventState.InActivity, [false])])
        {
            EventModel.Instance.SetEventState(LineWorks, state);
            e.Press("tab").RunSeconds(0.5);
            Assert.Equal(lines, Need("MissionView").AllBelow<MissionNodeView>().Select(static line => line.IsCompleted));
            e.Press("escape").RunSeconds(0.5);
        }
    }

    /// <summary>It need not stand right below the key, as long as that can be reached from it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheGuideToTheKeySaysWhatIsLeftToDo(bool isPushedFirst)
    {
        const int SheCanWalk = 13, PimHasTold = 42, PellLooksAway = 11011911;
        using var e = Start().In(MailQuay).Push(SheCanWalk);
        // Two orders of the same deeds. Told first, she is guided to push the crate; with the
        // crate already in place, the guide must begin at climbing.
        if (!isPushedFirst)
        {
            e.Push(PimHasTold).Settle();
            Assert.Equal("Push", Guide());
        }
        // The crate is set down at 5.85 instead of being pushed there; the frames after it let the
        // guide take notice.
        Need("MailQuay(Clone)/Crate").Position = new(5.85f, 0, 0);
        e.Run(2);
        if (isPushedFirst)
            e.Push(PimHasTold).Settle();
        Assert.Equal("ClimbOn", Guide());
        e.At(5.85f).RunSeconds(0.5);
        // Standing at the crate is not enough: the event stays as it was until she has climbed on.
        Assert.Equal(EventState.InActivity, StateOf(PellLooksAway));
        e.Do("Climb on").RunSeconds(1.5);
        Assert.Equal((null, EventState.Activity), (Guide(), StateOf(PellLooksAway)));
        e.Push(TakesTheKey).Settle().At(8).RunSeconds(0.5);
        Assert.Null(Guide());

        // Names the guide above the one key label on show, or gives null when there is none.
        // SingleOrDefault throws on two, so each call also checks that guides do not overlap.
        static string? Guide() => Need("MailQuay(Clone)/Guides").AllBelow<KeyLabel>().SingleOrDefault()?.Object.GetAbove<GameGuideTipObject>()!.Object.Name;
    }

    [Fact]
    public void AGuideShowsUntilItsLessonIsLearnt()
    {
        using var e = Start().In(MailQuay);
        // No pad is in use here, so the guide shows its computer version only.
        Assert.Equal((true, false), (IsShown("Guides/Walk/Computer"), IsShown("Guides/Walk/Pad")));
        e.WalkTo(10);
        Assert.False(IsShown("Guides/Walk/Computer"));

        e.Push(38).Settle();
        Assert.True(IsShown("Guides/Climb/Computer"));
        e.At(7.1f).Do("Climb up").RunSeconds(2);
        Assert.False(IsShown("Guides/Climb/Computer"));
    }

    [Theory]
    [MemberData(nameof(Story.SolvedTests.Levels), MemberType = typeof(Story.SolvedTests))]
    public void AGuideGoesAfterAMinuteAtTheLatest(int level)
    {
        using var e = Start().In(level);
        var guides = LevelManager.Instance.GetNowLevel()!.AllBelow<GameGuideTipObject>();
        // Each guide's own event is set, so they are all called up together; 61 seconds is just
        // past the minute they may stay.
        guides.ForEach(guide => e.Tell(guide.ActiveTipEventID, EventState.Activity));
        e.Settle().RunSeconds(61);
        Assert.All(guides, static guide => Assert.Empty(guide.Object.AllBelow<KeyLabel>()));
    }

    [Fact]
    public void TheGuideToTheFilesGoesWhenTheyHaveBeenOpened()
    {
        using var e = Start().In(HarbourOffice);
        e.Tell(11022030, EventState.Activity);
        Assert.True(IsShown("FilesGuide/Computer"));
        // Opened directly and not by the key the guide teaches: the opening itself has to put the
        // guide away.
        FileSystemView.Instance!.Open();
        e.RunSeconds(0.5);
        e.Press("escape").RunSeconds(1);
        Assert.Equal((true, false), (IsFree, IsShown("FilesGuide/Computer")));
    }

    [Theory]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void TheNotebookFollowsTheHandThatIsOnIt(Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        // Forty lines make the page longer than its window, so that there is something to scroll.
        DataConfigContainer.Tables.Dialog.Take(40).ToList().ForEach(static row => NoteBookSystemManager.Instance!.AddItem(row.ID));
        NoteBookSystemManager.Instance!.Open();
        e.Run(5);
        var page = NoteBookSystemManager.Instance.ContentView;
        var (lastLine, middle) = (page.AnchoredPosition.Y, page.Object.Parent!.Rect.Bounds.Center);
        e.Mouse.MoveTo(middle);
        e.Run(1);
        // Press, move and release each get frames of their own, or the drag would not be seen as
        // one. Pulling the hand down by 120 must lower the page by 120, give or take 1: from 500
        // to 380.
        e.Mouse.Down();
        e.Run(2);
        e.Mouse.MoveTo(middle - new Vector2(0, 120));
        e.Run(2);
        e.Mouse.Up();
        e.Run(2);
        Assert.Equal(lastLine - 120, page.AnchoredPosition.Y, 1f);
    }

    [Fact]
    public void AtHalfTheFramesPagesScrollAndSoundsFadeAsFast()
    {
        var (usual, slow) = (AfterHalfASecond(60), AfterHalfASecond(30));
        // Makes sure that the page moved at all; otherwise two pages standing still would count as
        // equal.
        Assert.InRange(usual.Scrolled, 100, 1000);
        Assert.Equal(usual.Scrolled, slow.Scrolled, 30f);
        Assert.Equal(usual.Volume, slow.Volume, 0.03f);

        static (float Scrolled, float Volume) AfterHalfASecond(int framesASecond)
        {
            using var e = Start().In(MailQuay);
            DataConfigContainer.Tables.Dialog.Take(40).ToList().ForEach(static row => NoteBookSystemManager.Instance!.AddItem(row.ID));
            NoteBookSystemManager.Instance!.Open();
            e.Run(5);
            var (page, ambience) = (NoteBookSystemManager.Instance.ContentView, Shown<AudioController>().First());
            var lastLine = page.AnchoredPosition.Y;
            ambience.ChangeVolume(0);
            e.Keys.Hold("up");
            // Half a second either way: 30 frames of 1/60 at the usual rate, 15 frames of 1/30 at
            // the slow one. Scrolling and fading by frame instead of by time would give about half
            // as much in the second case.
            e.Run(framesASecond / 2, 1.0 / framesASecond);
            // The notebook opens at its last line and "up" moves the page down, so the difference
            // is positive.
            return (lastLine - page.AnchoredPosition.Y, ambience.Object.Need<AudioSource>().Volume);
        }
    }
}
