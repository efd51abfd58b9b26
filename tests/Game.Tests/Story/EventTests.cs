/*
 * Checks how events from the tables run: their conditions, waits, limits and effects, and what a
 * save, a load, a reset, a failure or a new chapter does to them. A test adds its own rows with
 * AddRows, pushes one by its number and lets the session run, since a push takes effect later.
 * Play and Outcome wait for a tree to end and return its record as text, with a node's children in
 * brackets. Listeners write the effects they catch into heard. Session and list belong to one
 * test, as xUnit makes a new instance for each.
 */
using static Duskwharf.GameDef.EventState;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Story;

public sealed class EventTests : IDisposable
{
    /// <summary>
    /// An item of which she has one at the start: a gain of two makes three in the test of the
    /// effects, and a condition that wants two fails.
    /// </summary>
    private const int Form = 11000001;

    private readonly HeadlessSession e = Start().ToLevel();
    private readonly List<string> heard = [];

    private static EventModel Model => EventModel.Instance;

    public void Dispose() => e.Dispose();

    /// <summary>
    /// 103 fails, as it wants two of Form, and its failure runs 104. That one starts in state0,
    /// which is second in AllStateEnum, so it takes the second of SuccCaseStateEnum, state1. When
    /// 102 has waited its second, it finds 104 in state1 and succeeds. This works because 103 does
    /// not wait for 102 to finish.
    /// </summary>
    [Fact]
    public void AChainRunsItsBranchesSideBySideAndCanBeReadAfterwards()
    {
        AddRows(
            new() { ID = 101, TriggerEventList = [102, 103], FailTriggerEventList = [109] },
            new() { ID = 102, TriggerWaitTime = 1, IF_Event = [104], IF_EventExecuteEnum = [state1], TriggerEventList = [109] },
            new() { ID = 103, IF_Item = [Form], IF_ItemCount = [2], TriggerEventList = [109], FailTriggerEventList = [104] },
            new() { ID = 104, InitState = state0, AllStateEnum = [state1, state0], SuccCaseStateEnum = [state2, state1] },
            new() { ID = 109 });
        NewEventListener.Push(101);
        Assert.Equal(0, Model.GetEventTriggerCount(101));
        e.RunSeconds(0.5);
        // 101 is still running, since 102 waits, so this push is turned away with an error and
        // starts no second tree.
        NewEventListener.Push(101);
        Assert.Equal(["事件过滤 : 101"], e.Errors());

        Assert.Equal("101 SUCC (102 SUCC (109 SUCC), 103 FAIL (104 SUCC))", Outcome(101));
        // The five nodes are 101, 102, 109, 103 and 104. The failed 103 does not count as
        // triggered.
        Assert.Equal((5, 0), (EventTreeRecord.Instance.GetTreeRecord(101)!.EventNodeCount, Model.GetEventTriggerCount(103)));
    }

    /// <summary>
    /// Nothing has run yet, so the tree follows the lists for success, failure and completion
    /// alike. The 101 among its own children is reported and left out, while 404, which has no row,
    /// is reported too but keeps its node. That leaves four: 101, 102, 103 and 404.
    /// </summary>
    [Fact]
    public void ATreeMadeAheadEndsWhereEventsLeadRoundInACircle()
    {
        AddRows(
            new() { ID = 101, TriggerEventList = [101, 102], FailTriggerEventList = [404] },
            new() { ID = 102, CompleteEventList = [103] },
            new() { ID = 103 },
            new() { ID = 104, TriggerEventList = [105] },
            new() { ID = 105, TriggerEventList = [104] });
        var tree = new EventTree(GenEventTree.GenNode(101)) { EventNodeCount = 0 };
        GenEventTree.AddNextNode(tree, tree.Root);
        Assert.Equal((4, "101 waiting (102 waiting (103 waiting), 404 waiting)"), (tree.EventNodeCount, tree.Root.ToString()));
        Assert.Equal(["出现递归事件 : 101", "生成事件树失败 : 事件 404 不存在"], e.Errors());

        // 104 and 105 lead to each other, so a walk that did not notice the circle would not
        // return. Errors hands over what came since it was last asked, hence one here and not
        // three.
        GenEventTree.AddNextNode(new(GenEventTree.GenNode(104)), GenEventTree.GenNode(104));
        Assert.Single(e.Errors());
    }

    /// <summary>
    /// A limit of 0 is none. With 2, the first play succeeds and shows the icon, the second, being
    /// the last allowed, ends as COMPLATE without it, and the third gives NONE. At -1 the three
    /// plays end as COMPLATE and yet show the icon.
    /// </summary>
    [Theory]
    [InlineData(0, 3, "SUCC SUCC SUCC")]
    [InlineData(1, 0, "COMPLATE NONE NONE")]
    [InlineData(2, 1, "SUCC COMPLATE NONE")]
    [InlineData(-1, 3, "COMPLATE COMPLATE COMPLATE")]
    public void TheLastTimeThatALimitAllowsOnlyCompletes(int limit, int effects, string results)
    {
        AddRows(new EventExDefine { ID = 101, MaxTriggerCount = limit, ViewIcon = "!" });
        EventDispatcher.RegEventListener<string>(GameEvent.Player.ShowHeadIcon, heard.Add);
        // The number and the space are cut off, so that "101 SUCC" becomes "SUCC".
        Assert.Equal(results, string.Join(' ', Enumerable.Range(0, 3).Select(_ => Play(101)["101 ".Length..])));
        Assert.Equal(effects, heard.Count);
    }

    /// <summary>
    /// Counted from the first push, 103 is due at 0.5 + 1 = 1.5 seconds, 104 at 1.2 + 0.5 = 1.7,
    /// 105 from 101 at 2, and 102 at 3. The save lists them by that time and not by the order of
    /// the pushes. After the load 105 comes three times, once each from 101, 103 and 102.
    /// </summary>
    [Fact]
    public void WhatWaitsAtTheSameTimeKeepsItsOrderThroughASave()
    {
        AddRows(
            new() { ID = 101, TriggerEventList = [105] },
            new() { ID = 102, TriggerWaitTime = 3, TriggerEventList = [105] },
            new() { ID = 103, TriggerWaitTime = 1, ViewIcon = "there", TriggerEventList = [105] },
            new() { ID = 104, TriggerWaitTime = 0.5f, ViewIcon = "back" },
            new() { ID = 105, TriggerWaitTime = 2, ViewIcon = "once more" });
        e.Push(102).Push(101).RunSeconds(0.5);
        e.Push(103).RunSeconds(0.7);
        e.Push(104);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Assert.Equal([103, 104, 105, 102], ArchiveManager.Instance.GetArchiveData(0)!.StoryToCome!.EventList);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        EventDispatcher.RegEventListener<string>(GameEvent.Player.ShowHeadIcon, heard.Add);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal(["there", "back", "once more", "once more", "once more"], heard);
    }

    /// <summary>
    /// Push turns away a number that is still running, but GoOn takes a list of what is to come, in
    /// which a number may rightly stand twice.
    /// </summary>
    [Fact]
    public void TheSameNumberTwiceComesTwice()
    {
        AddRows(new EventExDefine { ID = 101, ViewIcon = "there" }, new EventExDefine { ID = 102, ViewIcon = "back" });
        EventDispatcher.RegEventListener<string>(GameEvent.Player.ShowHeadIcon, heard.Add);
        EventTreeManager.Instance.GoOn(new() { EventList = { 101, 102, 101 } });
        e.Settle();
        Assert.Equal(["there", "back", "there"], heard);
    }

    /// <summary>
    /// 404 ends as NONE and its sibling still runs. The listener throws when 102 shows its icon,
    /// and 102 still ends as SUCC and leads on to 103.
    /// </summary>
    [Fact]
    public void NeitherAMissingChildNorAFailingEffectBlocksTheStory()
    {
        AddRows(new() { ID = 101, TriggerEventList = [404, 102] }, new() { ID = 102, ViewIcon = "!", TriggerEventList = [103] }, new() { ID = 103 });
        EventDispatcher.RegEventListener<string>(GameEvent.Player.ShowHeadIcon, _ => throw new IOException("jammed"));
        Assert.Equal("101 SUCC (404 NONE, 102 SUCC (103 SUCC))", Play(101));
        Assert.Contains("事件 : 404 没有配置", e.Errors());
    }

    /// <summary>
    /// After five frames 101 has been triggered, but its steps wait for a second, and the reset
    /// falls in between. So its count stays 1, while the loss of control, the film mask and 102 do
    /// not come. 103 goes back from Stop to Work, its InitState, because its state is not one that
    /// is saved.
    /// </summary>
    [Fact]
    public void AResetStopsWaitingNodesAndDelayedStepsAndForgetsPassingStates()
    {
        AddRows(
            new() { ID = 101, ExecuteWaitTime = 1, ExecuteLoseCtrl = LoseCtrlType.LoseCtrl_True, ShowSceneAniMask = 1, TriggerEventList = [102] },
            new() { ID = 102, TriggerWaitTime = 1 },
            new() { ID = 103, IsNotSaveState = true, InitState = Work });
        Model.SetEventState(103, Stop);
        NewEventListener.Push(101);
        e.Run(5);
        Main.Instance!.ResetGameManagerState();
        RoleManager.Instance!.GetRole(Vector3.Zero);
        e.RunSeconds(2);
        Assert.Equal((1, 0, Work, false), (Model.GetEventTriggerCount(101), Model.GetEventTriggerCount(102), Model.GetEventState(103), InputControl.ForceLoseControl));
        Assert.Equal(0, ScreenMaskManager.Instance!.ShowFilmCount);
        // The stopped 101 is not turned away as still running, and the control it takes now is the
        // step that the reset held back before.
        Assert.Equal("101 SUCC (102 SUCC)", Play(101));
        Assert.True(InputControl.ForceLoseControl);
    }

    /// <summary>
    /// ChangeNormalInputEx must not take the keys from the failure view, so UIInput stays. The
    /// second failure is opened 0.8 seconds after the press, on the way back, and is dropped: in
    /// the end she is at 5, the saved place, with no view shown.
    /// </summary>
    [Fact]
    public void AFailureKeepsTheKeysAndASecondOneOnTheWayBackIsNone()
    {
        const int AnyFailure = 11000076;
        PlayerSys.Instance.SaveArchiveWithPosition(new(5, 0));
        e.UntilSaved();
        var screens = ChapterProcessUI.ChapterProcessViewManager.Instance!;
        screens.OpenViewByType(ChapterProcessUI.ViewType.Failure, AnyFailure);
        e.RunSeconds(0.5);
        InputControl.ChangeNormalInputEx();
        e.RunSeconds(1);
        Assert.True(InputControl.InputPlan is UIInput);
        e.Press("e").RunSeconds(0.8);
        screens.OpenViewByType(ChapterProcessUI.ViewType.Failure, AnyFailure);
        e.RunSeconds(4);
        e.Settle();
        Assert.Equal((5, true, false), (Ida.GetPosition().X, Sleuth.IsFree, IsShown("Views/Failure")));
    }

    /// <summary>
    /// 102 waits half a second, so within three it would speak and save if the failure did not hold
    /// it. Coming back at 5 shows that the save made before the failure is the one loaded.
    /// </summary>
    [Fact]
    public void AfterAFailureNobodySpeaksAndNothingIsSavedUntilSheIsBackAtTheLastSave()
    {
        AddRows(
            new() { ID = 101, FailureID = 11000076, TriggerEventList = [102] },
            new() { ID = 102, TriggerWaitTime = 0.5f, ViewDialog = 11010101, SaveToArchive = true });
        PlayerSys.Instance.SaveArchiveWithPosition(new(5, 0));
        NewEventListener.Push(101);
        e.RunSeconds(3);
        Assert.Null(Sleuth.Talk);
        e.Press("e").RunSeconds(3);
        e.Settle();
        Assert.Equal((5, true), (Ida.GetPosition().X, Sleuth.IsFree));
    }

    /// <summary>
    /// ChangeNormalInputEx stands for a view that closes during the failure. The card comes 0.2
    /// seconds after the press, on the way back, and has to hold the keys itself when she is there;
    /// the press that closes it frees her.
    /// </summary>
    [Fact]
    public void AFailureKeepsTheKeysFromAViewThatClosesAndLeavesThemToACardOfTheNextTry()
    {
        AddRows(new EventExDefine { ID = 101, FailureID = 11000076 });
        PlayerSys.Instance.SaveArchiveWithPosition(new(5, 0));
        NewEventListener.Push(101);
        e.RunSeconds(2);
        InputControl.ChangeNormalInputEx();
        e.Run(2);
        Assert.False(Sleuth.IsFree);

        e.Press("e").RunSeconds(0.2);
        UserOperView.PresentItem(11000001, []);
        e.RunSeconds(3);
        Assert.Equal((true, false), (IsShown("UserOperView/InquiryTip"), Sleuth.IsFree));
        e.Press("e").RunSeconds(1);
        Assert.True(Sleuth.IsFree);
    }

    /// <summary>
    /// The first observer detaches itself while Work is being told. If that shifted the list being
    /// walked through, the second would be passed over and Work would be missing from heard.
    /// </summary>
    [Fact]
    public void AnObserverThatLeavesWhileItIsToldDoesNotCostTheNextItsTurn()
    {
        AddRows(new() { ID = 101, ChangeStateEvtId = [102, 102], ChangeEvtState = [Work, Stop] }, new() { ID = 102 });
        // Declared ahead, because the callback needs the observer itself to detach it.
        Observer? once = null;
        EventSubject.Instance.Attach(once = new(_ => EventSubject.Instance.Detach(once!, [102])), [102]);
        EventSubject.Instance.Attach(new Observer(state => heard.Add($"{state}")), [101, 102]);
        Play(101);
        Assert.Equal(["InActivity", "Work", "Stop"], heard);
    }

    /// <summary>
    /// The order heard is not that of the fields in the row. Puzzle 7 does not exist, hence the
    /// error, and still the effects after the zoom are cut off. The save is complete in both cases:
    /// OpenLevel counts in thousandths, so 12500 and -3000 give 12.5 and -3. The row names no zoom
    /// speed; 0.02 is what then comes.
    /// </summary>
    [Theory]
    [InlineData(0, "clothes, zoom 4.5 0.02, top 2, bottom 3, way Left")]
    [InlineData(7, "clothes, zoom 4.5 0.02")]
    public void EffectsComeInTheirOrderAndAPuzzleEndsThemAfterTheSave(int puzzle, string expected)
    {
        AddRows(new EventExDefine
        {
            ID = 101,
            MoveDirMode = 1,
            CameraUpDownRange = [2, 3],
            CameraSize = [4.5f],
            PlayerChangeState = RoleClothes.Cat,
            StartSmallGame = puzzle,
            SaveToArchive = true,
            OpenLevel = [12500, -3000],
            LinkItem = [Form],
            LinkItemCount = [2],
        });
        EventDispatcher.RegEventListener(GameEvent.Player.ChangeClothes, (RoleClothes _) => heard.Add("clothes"));
        EventDispatcher.RegEventListener(GameEvent.Camera.CameraZoomChange, (float size, float speed) => heard.Add(FormattableString.Invariant($"zoom {size} {speed}")));
        EventDispatcher.RegEventListener(GameEvent.Camera.SetLookAtTopValue, (float top) => heard.Add($"top {top}"));
        EventDispatcher.RegEventListener(GameEvent.Camera.SetLookAtBottomValue, (float bottom) => heard.Add($"bottom {bottom}"));
        EventDispatcher.RegEventListener(GameEvent.Player.MoveDirMode, (Role.MoveDirMode way) => heard.Add($"way {way}"));
        Play(101);
        Assert.Equal(expected, string.Join(", ", heard));
        var saved = ArchiveManager.Instance.GetArchiveData(0)!;
        Assert.Equal((12.5f, -3, (int)RoleClothes.Cat, 3), (saved.Player!.PlayerPosX, saved.Player.PlayerPosY, saved.Player.ClothesState, saved.GameItem!.DataList[0].Count));
        Assert.Equal(puzzle == 0 ? [] : ["LittleGameManager : OpenGame => Hasn't The Game . Id : 7"], e.Errors());
    }

    /// <summary>
    /// 101 has just run and brought chapter 2104, yet its count is 0, since the counts do not go
    /// along into the next chapter.
    /// </summary>
    [Fact]
    public void AChaptersEndStartsTheNextAndForgetsTheEvents()
    {
        AddRows(new EventExDefine { ID = 101, IsChapterEnd = true });
        NewEventListener.Push(101);
        e.UntilShown("Views/Prologue");
        Assert.Equal((2104, 0), (PlayerSys.Instance.Archive!.CurrentChapterID, Model.GetEventTriggerCount(101)));
        Assert.Empty(e.Errors());
    }

    /// <summary>
    /// 101 still has its two seconds to wait when 103 ends the chapter. The three seconds in the
    /// prologue, and the three after the load, are long enough for it to come if anything had kept
    /// it.
    /// </summary>
    [Fact]
    public void WhatTheOldChapterWasAboutToSayIsNotToldInTheNextNorAfterALoad()
    {
        AddRows(new EventExDefine { ID = 101, TriggerWaitTime = 2, TriggerEventList = { 102 } }, new EventExDefine { ID = 102 }, new EventExDefine { ID = 103, IsChapterEnd = true });
        e.Push(101).Push(103).UntilShown("Views/Prologue").RunSeconds(3);
        Assert.Null(ArchiveManager.Instance.GetArchiveData(0)!.StoryToCome);
        e.UntilLevelIsSeen();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(1);
        e.UntilLevelIsSeen().RunSeconds(3);
        Assert.Equal((2104, 0, 0), (PlayerSys.Instance.Archive!.CurrentChapterID, Model.GetEventTriggerCount(101), Model.GetEventTriggerCount(102)));
        Assert.Empty(e.Errors());
    }

    private string Play(int id)
    {
        NewEventListener.Push(id);
        return Outcome(id);
    }

    /// <summary>
    /// IsFilterEvent holds while the tree of that number runs, so this waits for its last node. The
    /// record outlasts the run, and its root writes out the whole tree.
    /// </summary>
    private string Outcome(int id)
    {
        e.RunUntil(() => !EventTreeManager.Instance.IsFilterEvent(id));
        return $"{EventTreeRecord.Instance.GetTreeRecord(id)!.Root}";
    }

    /// <summary>
    /// Passes on the state alone, so whoever listens to several events with it cannot tell which
    /// one changed.
    /// </summary>
    private sealed record Observer(Action<EventState> Hear) : IObserver
    {
        public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => Hear(evtState);
    }
}
