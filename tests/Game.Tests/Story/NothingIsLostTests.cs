/*
 * Checks that what the story has begun survives menus, saves, reloads and changes of level, and
 * happens once instead of twice or not at all. The usual path is to push an event row, interrupt
 * it by a save and LoadLastArchive, let the session settle, and compare trigger counts. The
 * largest test does this with the game's own rows, running each with and without a reload in
 * between and comparing the events left behind. A few smaller ones cover control during a fade,
 * prompts, a new game's save points and typed text.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

public sealed class NothingIsLostTests
{
    /// <summary>
    /// Pushing TakesTheKey gives her MoleKey, and AndNowTheGate follows it. After and After + 1 are
    /// both used as IDs of added rows.
    /// </summary>
    private const int MoleKey = 11010001, Form = 11000001, TakesTheKey = 52, AndNowTheGate = 53, After = 900002, Saves = 900005;

    /// <summary>Else it would catch her before she has looked round, again after each new try.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoClosedTheGameBesideTheSorterBeginsThereOnlyOnceItIsBroken(bool isBroken)
    {
        const int Broken = 11085120;
        using var e = Start().In(FurnaceRow).Settle();
        if (isBroken)
            EventModel.Instance.SetEventState(Broken, EventState.Activity);
        Ida.SetBodyPosition(new(20.8f, 3.21f, 0));
        e.Run(2);
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(8);
        // She was saved at 20.8, so beyond 20 she has begun where she was saved. With the sorter
        // unbroken she must have been put elsewhere, and she is free in both cases.
        Assert.Equal((true, isBroken), (IsFree, Ida.GetPosition().X > 20));
    }

    [Fact]
    public void TheCardOfAnItemWaitsForTheMenu()
    {
        using var e = Start().In(MailQuay);
        NewEventListener.Push(TakesTheKey);
        // Pressed before the pushed event gets any time to run, so the menu is already there when
        // the card is due.
        e.Keys.Press("tab");
        e.RunSeconds(1);
        Assert.False(IsShown("UserOperView/InquiryTip"));
        e.Press("tab").UntilShown("UserOperView/InquiryTip").Settle();
        Assert.Equal((true, 1), (Has(MoleKey), Triggers(AndNowTheGate)));
    }

    [Fact]
    public void TwoItemsAtOnceHaveACardEachAndWhatFollowsBoth()
    {
        using var e = Start().In(MailQuay);
        AddRows(
            new EventExDefine { ID = 900000, LinkItem = { MoleKey }, LinkItemCount = { 1 }, TriggerEventList = { After } },
            new EventExDefine { ID = 900001, LinkItem = { Form }, LinkItemCount = { 1 }, TriggerEventList = { After + 1 } },
            new EventExDefine { ID = After }, new EventExDefine { ID = After + 1 });
        // Each row has a follow-up of its own, so a card swallowed by the other would show as a
        // count of 0 for just that one.
        NewEventListener.PushAll([900000, 900001]);
        e.RunSeconds(0.1);
        e.Settle();
        Assert.Equal((1, 1), (Triggers(After), Triggers(After + 1)));
    }

    [Fact]
    public void WhatASignOverAHeadWillPushIsNotLostToASave()
    {
        using var e = Start().In(MailQuay);
        // Nothing may be running beforehand, or the same check after Show would prove nothing
        // about the sign.
        Assert.False(EventTreeManager.Instance.IsAnyRunning);
        var sign = e.Make("<object/>").Add<EmojiView>();
        sign.Show(new EmojiDefine { LevelObjectID = 0, AnimDuration = 1, SuccEventList = { AndNowTheGate } });
        Assert.True(EventTreeManager.Instance.IsAnyRunning);
        // Just past the sign's duration of 1, when its event is due. Until then the sign itself
        // has to count as something running.
        e.RunSeconds(1.2);
        e.Settle();
        Assert.Equal((1, false), (Triggers(AndNowTheGate), EventTreeManager.Instance.IsAnyRunning));
    }

    [Fact]
    public void ARemarkWaitsForHerThroughAnOpenMachineAndAReloadAndIsMadeOnce()
    {
        const int AboutTheDamp = 11062062;
        using var e = Start().In(CraneYard);
        var said = new List<string>();
        // Holding control stands for an open machine: the remark becomes due below, but Talk stays
        // null as long as this is held.
        var machine = InputControl.TakeControl(Ida.Root);
        EventModel.Instance.SetEventState(AboutTheDamp, EventState.Activity);
        e.RunSeconds(1);
        Assert.Null(Talk);

        SaveAndReload();
        // The first reload brings the remark's two lines. The second adds none, since by then the
        // save knows that they were said.
        Assert.Equal(2, said.Count);
        SaveAndReload();
        Assert.Equal(2, said.Count);

        // The order matters: the save is made first, so the first one is taken while the machine
        // still has control and the remark is unsaid. Settle adds what is spoken after the load to
        // the list.
        void SaveAndReload()
        {
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            machine.Release();
            Main.Instance!.LoadLastArchive();
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen().Settle(said);
        }
    }

    /// <summary>
    /// Each row saves and then leads to After by another way: directly, through After + 1 with its
    /// wait of 1, or by a card, a film, a talk or a thought. The text only names the case when it
    /// fails.
    /// </summary>
    public static TheoryData<string, EventExDefine> Chains => new()
    {
        { "it follows the save", new() { ID = Saves, SaveToArchive = true, TriggerEventList = { After } } },
        { "it follows after a while", new() { ID = Saves, SaveToArchive = true, TriggerEventList = { After + 1 } } },
        { "it follows the card of an item", new() { ID = Saves, SaveToArchive = true, LinkItem = { Form }, LinkItemCount = { 1 }, TriggerEventList = { After } } },
        { "it follows a film", new() { ID = Saves, SaveToArchive = true, VideoName = "MusicNight", VideoOverEvent = After } },
        { "it follows what is said", new() { ID = Saves, SaveToArchive = true, ViewDialog = After } },
        { "it follows a thought", new() { ID = Saves, SaveToArchive = true, OpenHintID = { After } } },
    };

    // A save keeps states, and what the story was about to do.
    [Theory]
    [MemberData(nameof(Chains))]
    public void WhatWasToFollowASaveFollowsItsReload(string how, EventExDefine saves)
    {
        using var e = Start().In(MailQuay);
        // After is the ID of a dialog, a background dialog and an event alike, and both dialogs
        // name the event, so ViewDialog and OpenHintID end at the same counter as
        // TriggerEventList.
        DataConfigContainer.Tables.Dialog.Add(new() { ID = After, Text = 11000001, Npcid = 610109, IsRole = true, EventId = { After } });
        DataConfigContainer.Tables.BackgroundDialog.Add(new() { ID = After, TextList = { 11000001 }, EventId = { After } });
        AddRows(saves, new EventExDefine { ID = After }, new EventExDefine { ID = After + 1, TriggerWaitTime = 1, TriggerEventList = { After } });
        e.Push(Saves);
        // The second load shows whether the follow-up is made once more on top of the first, which
        // would give 2. The count of Saves shows that the saving row itself is not run again.
        for (var loads = 0; loads < 2; loads++)
        {
            Main.Instance!.LoadLastArchive();
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen().GetOutOfIt(new(1));
            Assert.Equal((1, 1), (Triggers(Saves), Triggers(After)));
        }
        Assert.False(EventTreeManager.Instance.IsAnyRunning, how);
    }

    /// <summary>
    /// The game's own rows that save, and those that anybody may save while they wait for their time or show what they give: each is loaded
    /// at once, and leads where it would have led.
    /// </summary>
    [Theory]
    [InlineData(1, 11050000)]
    [InlineData(11050000, 11080000)]
    [InlineData(11080000, 11110000)]
    [InlineData(11110000, int.MaxValue)]
    public void WhatFollowsARowFollowsASaveInBetweenToo(int from, int before)
    {
        // Where nobody waits for her.
        using var e = Start().In(FairStore);
        // This one state is where both runs of each row begin, so that no row builds on what
        // another has changed.
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        var (start, lost) = (ArchiveManager.Instance.GetArchiveData(0)!, new List<string>());
        // The lower bound belongs to the range and the upper does not, so a row with ID 11050000
        // is followed in the second case only.
        foreach (var row in DataConfigContainer.Tables.EventEx.Where(row => (row.SaveToArchive || row.TriggerWaitTime > 0 || ShowsWhatItGives(row)) && row.ID >= from && row.ID < before).ToList())
        {
            // In the message, what the reload has lost stands before the slash and what it has
            // added after it.
            var (straight, reloaded) = (Follow(row, isReloaded: false), Follow(row, isReloaded: true));
            if (!straight.SetEquals(reloaded))
                lost.Add($"{row.ID} {row.Name}: {string.Join(", ", straight.Except(reloaded))} / {string.Join(", ", reloaded.Except(straight))}");
        }

        // The camera looks for things that are in other levels.
        e.Errors();
        // Differences are gathered first, so one failure names each differing row of the range.
        Assert.True(lost is [], string.Join('\n', lost));

        // Runs one row from the common start and returns the events it has left changed, one text
        // for each, such as "53 Activity 1" for ID, state and trigger count.
        HashSet<string> Follow(EventExDefine row, bool isReloaded)
        {
            // Either way she comes here twice.
            Load(start);
            if (!isReloaded)
            {
                // The straight run reloads before the row is pushed and the other one after it, so
                // whatever a second arrival sets off is in both results and cancels out.
                PlayerSys.Instance.SaveArchieve(savePosition: true);
                Load(null);
            }
            // Puts in place the states and items the row asks for, so that its conditions do not
            // hold it back. An ID of 0 names no event and is skipped.
            foreach (var (id, state) in row.IF_Event.Zip(row.IF_EventExecuteEnum).Where(static need => need.First != 0))
                EventModel.Instance.SetEventState(id, state);
            foreach (var item in row.IF_Item)
                ItemModel.Instance.GainItem(item, 1);
            NewEventListener.Push(row.ID);
            // A row that saves is followed until it has triggered, as its own save is the one to
            // load. Any other gets only a moment, so that it is still under way when the save
            // below is made.
            if (row.SaveToArchive)
                e.RunUntil(() => Triggers(row.ID) > 0, 300);
            else
                e.Run(6);
            if (isReloaded && !row.SaveToArchive)
                PlayerSys.Instance.SaveArchieve(savePosition: true);
            if (isReloaded)
                Load(null);
            // Both runs use the same seed, so a difference cannot come from other random choices
            // on the way out.
            e.GetOutOfIt(new(1));
            return [.. PlayerSys.Instance.Archive!.GameEvent!.DataList.Where(static one => one.TriggerCount > 0 || one.State != FirstStateOf(one.EventId)).Select(static one => $"{one.EventId} {(EventState)one.State} {one.TriggerCount}")];
        }

        // From a failure she comes back to her last save, whatever she was shown.
        static bool ShowsWhatItGives(EventExDefine row) =>
            (row is { ClewID: not 0 } or { ResearchAnimID: not 0 } or { QTEID: not 0 } or { AddNpcHistoryList: [_] } || row.LinkItemCount.Exists(static count => count > 0))
            && !EventModel.Ahead([row.ID], asThingsStand: false).Any(static next => next.FailureID != 0);

        // An event that has only been looked at is recorded, too.
        static int FirstStateOf(int id) => (int)(EventModel.GetNormalEventEx(id) is { InitState: not EventState.Unknown and var first } ? first : EventState.InActivity);

        void Load(ArchiveData? state)
        {
            // Given null it goes back to the latest save, otherwise to the state handed in.
            Main.Instance!.LoadLastArchive(state);
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen();
        }
    }

    [Fact]
    public void AMissionThatIsFullBeforeItsStoryIsCompletedByTheNextProgress()
    {
        using var e = Bare();
        PlayerSys.Instance.BindArchieve(0);
        AddRows(new EventExDefine { ID = After });
        // Full at 1 of 1, but it also needs After to be active, so the first update must leave it
        // running.
        var mission = new MissionDefine { ID = 900010, Type = MissionType.Mission_Obtain, MaxProgress = { 1 }, EventNeeds = { After }, EventState = { (int)EventState.Activity } };
        DataConfigContainer.Tables.Mission.Add(mission);
        // The mission is added after AddRows, so the tables are written and analysed once more to
        // take it in.
        DataConfigContainer.AnalyzeConfig(TableFile.Write(DataConfigContainer.Tables));
        var missions = MissionManager.Instance;
        missions.AddMission(mission.ID);
        missions.UpdateMission(mission.ID, 1);
        Assert.Equal(mission.ID, Assert.Single(MissionModel.Instance.GetAllIngMission()).ID);
        EventModel.Instance.SetEventState(After, EventState.Activity);
        // The progress was full already; this update only gives the mission another chance to be
        // checked, now that its event is active.
        missions.UpdateMission(mission.ID, 1);
        Assert.Empty(MissionModel.Instance.GetAllIngMission());
        // It has just been completed, so completing it by hand must report that there was nothing
        // left to do.
        Assert.False(missions.ComplateMission(mission.ID, setProgress: false));
    }

    [Fact]
    public void ANewGameRemembersNothingOfTheLastOneInItsSavePointEither()
    {
        // Declared before the session and so disposed after it, which keeps the folder there until
        // the game has ended.
        using var data = new TempFolder();
        using var e = Start(data).In(MailQuay);
        // Marks the old game with a notebook group and clue data, which would show up in the new
        // game's save points if anything were carried over.
        PlayerSys.Instance.Archive!.DilalogNotebookList.Add(new() { GroupID = 6 });
        PlayerSys.Instance.Archive.WhiteBoardClueGameData = new();
        PlayerSys.Instance.SaveArchieve(savePosition: true, 11010001);
        Main.Instance!.BackToStartScene();
        e.UntilShown("Title/LoginButtons");
        // Has to come before the chapter is loaded, as loading it is what fills the save points
        // checked below.
        PlayerSys.Instance.ForgetLastGame();
        ChapterManager.Instance.LoadChapterInfoInArchive(1);
        // Node 11010001 is left out because the old game saved its marks there itself.
        Assert.All(ArchiveManager.Instance.MainArchive.NodeArchiveList.Where(node => node.Data!.CurrentChapterID == 1 && node.NodeID != 11010001),
            node => Assert.Equal((0, null), (node.Data!.DilalogNotebookList.Count, node.Data.WhiteBoardClueGameData)));
    }

    [Fact]
    public void SheHasNoControlWhileTheOldLevelFades()
    {
        using var e = Start().In(MailQuay).At(5);
        // Stays held from before the load until after the second reading, so only the loss of
        // control can keep her where she is.
        e.Keys.Hold("right");
        Main.Instance!.LoadLastArchive();
        e.Run(3);
        var x = Ida.GetPosition().X;
        e.Run(20);
        Assert.Equal(x, Ida.GetPosition().X, 0.02f);
        e.Keys.Release("right");
        e.UntilLevelIsSeen().Settle();
    }

    [Fact]
    public void ChangingIntoTheCatInsideAPromptsAreaKeepsThePrompt()
    {
        using var e = Start().In(MailQuay).At(11.3f);
        // Makes sure that she stands in the prompt's area before the change; the same verb must
        // still be offered half a second after it.
        Assert.Equal("Read", Prompt);
        EventDispatcher.TriggerEvent(GameEvent.Player.ChangeClothes, RoleClothes.Cat);
        e.RunSeconds(0.5);
        Assert.Equal("Read", Prompt);
    }

    /// <summary>
    /// Tags do not count as letters: 3 of "ab&lt;br&gt;cd" are a, b and c, and br is not closed
    /// since it never encloses anything. In the second case 2 letters end inside b, so its closing
    /// tag is added.
    /// </summary>
    [Theory]
    [InlineData("ab<br>cd", 3, "ab<br>c")]
    [InlineData("a<b>bc</b>", 2, "a<b>b</b>")]
    public void ATextThatIsTypedOutClosesOnlyWhatIsOpen(string whole, int count, string shown) =>
        Assert.Equal(shown, Conversation.PlusWords(whole, "", count));
}
