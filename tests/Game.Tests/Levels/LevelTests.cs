/*
 * Follows her from the title through prologues, level changes, failures, the pause menu, a movie
 * and the notices on the screen. Each test starts its own session and steps it frame by frame,
 * since many of the rules concern what happens while something else is still going on. Three
 * things are checked again and again: the level and x at which she ends up, whether time runs, and
 * whether control has been given back. On Mail Quay she stands at x = 13.6 by default, so any
 * other x shows that a given or saved position was used.
 */
using Duskwharf.ChapterProcessUI;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class LevelTests
{
    /// <summary>
    /// Its x of 9 differs from the entrance at 13.6, so the two cannot be confused in a check.
    /// </summary>
    private static readonly Vector3 byTheLamp = new(9, 0, 0);

    private static float X => Ida.GetPosition().X;
    private static ChapterProcessViewManager Views => ChapterProcessViewManager.Instance!;

    [Fact]
    public void OnAPassageNoOtherPlaceIsNamed()
    {
        using var e = Start().In(MailQuay).Push(Shortcuts.EveryDoorIsOpen);
        // The list is a route, as each entry starts in the level where the one before it ended.
        foreach (var (x, verb, next) in new[] { (4.7f, "Enter", HarbourOffice), (-5.5f, "Leave", MailQuay), (4.7f, "Enter", HarbourOffice), (-5.5f, "Leave", MailQuay), (-0.1f, "Go", TramStreet) })
        {
            e.Settle().At(x).Do(verb).RunUntil(() => LevelManager.Instance.LevelId == next, maxFrames: 600);
            // Checked in each of 200 frames. A name that is almost faded out passes, and so does
            // one that is the beginning of the next level's name.
            for (var frames = 0; frames < 200; frames++, e.Step())
                Assert.True(Need("SceneName").Need<CanvasGroup>().Alpha < 0.2f || LocalizationManager.Instance.GetCurLocal(DataConfigContainer.Tables.GetLevelByID(next)!.Name).StartsWith(TextAt("SceneName/Name")), $"{TextAt("SceneName/Name")} is shown on the way to {next}.");
        }
    }

    [Fact]
    public void ANewGameLeadsThroughEightSecondsOfPrologueToTheQuay()
    {
        using var e = Start().ToMenu().Press("return").UntilShown("Loading");
        e.RunUntil(() => IsShown("Views/Prologue"));
        Assert.Equal(("1. Four minutes past six", "The first time, it was a moth."), (TextAt("Prologue/Title/Text"), TextAt("Prologue/Card2/Caption")));
        // Neither key may cut the prologue short; the number of frames that RunUntil returns shows
        // that it still ran on.
        e.Press("escape", "return");
        Assert.InRange(e.RunUntil(() => !IsShown("Views/Prologue")), 470, 476);

        e.UntilLevelIsSeen().PastTheLanding().RunSeconds(1.5);
        Assert.Equal((MailQuay, 13.6f, false), (LevelManager.Instance.LevelId, X, InputControl.ForceLoseControl));
        Assert.Equal(("Mail Quay", "Mind the gangway"), (TextAt("SceneName/Name"), TextAt("SceneName/Time")));
        Assert.Empty(e.Errors());
    }

    [Theory]
    [InlineData(9999, "未找到相关配置表: level 9999")]
    [InlineData(1199, "没找到地图资源: level 1199")]
    public void AMissingLevelIsNamedAndLeavesHerWhereSheWas(int levelId, string error)
    {
        using var e = Start().ToLevel();
        // Level 1199 has a row but no resource behind it, while 9999 has no row at all, so the
        // change fails at two different points.
        DataConfigContainer.Tables.Level.Add(new() { ID = 1199, Resource = "Nowhere" });
        AddRows();
        var (level, itemsEnabled) = (LevelManager.Instance.GetNowLevel(), new List<bool>());
        EventDispatcher.RegEventListener<bool>(GameEvent.ItemSystem.OnItemSystemSetEnable, itemsEnabled.Add);
        // Sets both door flags and takes her control away, as if she were on her way through a
        // door. The failed change has to undo this.
        InputControl.PlayerLoseCtrl(LevelEdit.LevelRoot.TransformWithDoor = LevelEdit.LevelRoot.TransformWithDoorLoseControl = true);
        Global.Init!.ChangeScene(levelId, true, byTheLamp);
        e.RunSeconds(0.3);
        e.UntilLevelIsSeen();
        Assert.Contains(e.Errors(), text => text.StartsWith(error));
        Assert.Equal((level, MailQuay, 13.6f), (LevelManager.Instance.GetNowLevel(), PlayerSys.Instance.Archive!.Player!.CurrentLevelID, X));
        // The item system must be switched off once and on again once, even though no level was
        // loaded.
        Assert.Equal([false, true], itemsEnabled);
        Assert.False(InputControl.ForceLoseControl || LevelEdit.LevelRoot.TransformWithDoor);
    }

    [Fact]
    public void ASaveInAMissingLevelOrOutsideOneLeadsToAnEntrance()
    {
        using var e = Start().ToLevel();
        PlayerSys.Instance.Archive!.Player!.CurrentLevelID = 9999;
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        GoOn();
        // No number at all, far below the level, and far to the side of it: from each of them she
        // must be brought to the entrance.
        foreach (var place in (Vector2[])[new(float.NaN, 0), new(3, -500), new(9000, 0)])
        {
            PlayerSys.Instance.SaveArchiveWithPosition(place);
            GoOn();
        }

        // Goes back to the title and continues from the last save, so each round tests the place
        // that was saved just before.
        void GoOn()
        {
            Main.Instance!.BackToStartScene();
            e.UntilShown("Title/LoginButtons").Press("return").UntilShown("Saving/unsaved").UntilLevelIsSeen();
            Assert.Equal((MailQuay, 13.6f), (LevelManager.Instance.LevelId, X));
        }
    }

    [Fact]
    public void AChangeAskedForDuringALoadFollowsItAndARiderSurvivesHerPlatform()
    {
        using var e = Start().ToLevel();
        var role = Ida;
        // She becomes a child of the level, like a rider on a platform. The change removes that
        // level, and she must not go with it.
        role.Root.SetParent(LevelManager.Instance.GetNowLevel());
        Global.Init!.ChangeScene(MailQuay, true, new(3, 0, 0));
        // She is put at 3 while the load is still going on, so this is the moment to ask for the
        // next change.
        e.RunUntil(() => X == 3);
        Global.Init.ChangeScene(MailQuay, true, byTheLamp);
        e.RunUntil(() => X == byTheLamp.X);
        e.UntilLevelIsSeen();
        Assert.Same(role, Ida);
        // A single child means that no earlier level was left behind.
        Assert.Single(Need("LevelRoot").Children);
    }

    [Fact]
    public void AChangeAskedForJustAsALoadEndsIsNotLost()
    {
        using var e = Start().ToLevel();
        Global.Init!.ChangeScene(KnuckleLight, true, byTheLamp);
        // Assigned in two steps because the handler has to name itself to be taken off.
        Action onward = null!;
        EventDispatcher.RegEventListener(GameEvent.Level.LevelLoadedSuccessfully, onward = () =>
        {
            // The second load raises the same event. Without this the handler would ask for
            // another change each time.
            EventDispatcher.UnRegEventListener(GameEvent.Level.LevelLoadedSuccessfully, onward);
            Global.Init.ChangeScene(MailQuay, true, new(3, 0, 0));
        });
        e.RunUntil(() => X == 3);
        e.UntilLevelIsSeen();
    }

    [Fact]
    public void ALevelsPrologueIsShownOnlyBeforeItsFirstVisit()
    {
        using var e = Start().ToLevel();
        var changes = 0;
        Views.OpenLevelPrologueView(1102, () => changes++);
        // The callback comes after about 180 frames, while the view is still to be seen.
        Assert.InRange(e.RunUntil(() => changes == 1), 180, 182);
        e.RunUntil(() => !IsShown("Views/LevelPrologue"));
        Views.OpenLevelPrologueView(1102, () => changes++);
        // The second time the callback has already run when the call returns, and neither the view
        // nor the loss of control occurs.
        Assert.Equal((2, false, false), (changes, IsShown("Views/LevelPrologue"), InputControl.ForceLoseControl));
    }

    [Fact]
    public void AFailureUnderALevelsPrologueLeadsBackAndNotOnward()
    {
        using var e = Start().ToLevel();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        var changes = 0;
        Views.OpenLevelPrologueView(1102, () => changes++);
        e.RunSeconds(1);
        // The failure opens after one second, before the callback is due. The four seconds after
        // the key leave enough time for it to come, so a count of 0 shows that it was dropped.
        Views.OpenViewByType(ViewType.Failure, 11000076);
        e.RunSeconds(1.5);
        e.Press("return").RunSeconds(4);
        Assert.Equal((0, false, false), (changes, IsShown("Views/Failure"), InputControl.ForceLoseControl));
    }

    [Fact]
    public void AFailureStopsTimeAndTryingAgainGoesBackToTheLastSave()
    {
        using var e = Start().ToLevel();
        // The saved place is not where she stands, so x = 9 afterwards can only come from the
        // save.
        PlayerSys.Instance.SaveArchiveWithPosition(byTheLamp.XY);
        Views.OpenViewByType(ViewType.Failure, 11000076);
        e.RunSeconds(1.2);
        Assert.Equal(0, Clock.TimeScale);
        e.Press("return").RunSeconds(3);
        Assert.Equal((byTheLamp.X, 1, false, false), (X, Clock.TimeScale, IsShown("Views/Failure"), InputControl.ForceLoseControl));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void ThePauseViewClosesByItsKeyAndLeadsToTheTitle()
    {
        using var e = Start().ToLevel();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Views.OpenViewByType(ViewType.Quit, 0);
        e.Step();
        e.Press("escape");
        Assert.Equal((1, false), (Clock.TimeScale, IsShown("Settings_Ui")));
        Views.OpenViewByType(ViewType.Quit, 0);
        e.Press("up", "return").UntilShown("Title/LoginButtons");
        // There is a save from the beginning of the test, so the title offers to continue, and the
        // next key press does so.
        Assert.Equal(["Continue"], Focused("Title"));
        Assert.Empty(e.Press("return").UntilLevelIsSeen().Errors());
        Assert.False(InputControl.ForceLoseControl);
    }

    [Fact]
    public void TheMenuLeadsToTheSettingsAndQuittingThereSaves()
    {
        using var data = new TempFolder();
        // The inner block ends the first session before the second opens the same folder, so the
        // second knows only what was written there.
        using (var first = Start(data).ToLevel().Press("escape", "down", "down", "down", "down", "e").UntilShown("Settings/Settings_Ui"))
        {
            first.Press("escape").RunSeconds(0.5);
            // The first escape leads from the settings back to the pause menu, where time still
            // stands. Only the second returns to the game.
            Assert.Equal(0, Clock.TimeScale);
            first.Press("escape").RunSeconds(0.5);
            Assert.Equal((1, false, false), (Clock.TimeScale, IsShown("Settings/Settings_Ui"), InputControl.ForceLoseControl));
            // She is moved after the level has begun and nothing is saved by hand, so only
            // quitting can have stored x = 9.
            RoleManager.Instance!.GetRole(byTheLamp);
            first.Press("escape", "down", "down", "down", "down", "e").UntilShown("Settings/Settings_Ui").Click(Need("Settings_Ui/Exit"));
            Assert.True(App.IsQuitting);
        }
        using var e = Start(data).ToLevel();
        Assert.Equal(byTheLamp.X, X);
    }

    [Theory]
    [InlineData(EventState.InActivity, KnuckleLight)]
    [InlineData(EventState.Work, MailQuay)]
    public void AfterAMovieSheIsFreeInTheNextLevelOrHereIfItsConditionDoesNotHold(EventState needed, int endsIn)
    {
        using var e = Start().ToLevel();
        LeaveOutTheMovie();
        DataConfigContainer.Tables.LevelMovie.Add(new() { ID = 900, Resource = "Mole", BlackScreen = true, End_EventID = 101, MovieOverEventID = 102 });
        // Event 102 follows the movie and changes the level only if 101 is in the needed state.
        // Event 101 is told InActivity below, so the first case goes on to KnuckleLight and the
        // second stays on MailQuay.
        AddRows(new() { ID = 101 }, new() { ID = 102, ChangeLevel = KnuckleLight, IF_Event = [101], IF_EventExecuteEnum = [needed] });
        MovieScenesManager.ChangeToMovieScene(900);
        e.RunSeconds(1);
        e.Tell(101, EventState.InActivity);
        e.RunUntil(() => !InputControl.ForceLoseControl);
        Assert.Equal((endsIn, false, 0), (LevelManager.Instance.LevelId, MovieScenesManager.IsInMovie, ScreenMaskManager.Instance!.ShowFilmCount));
    }

    [Fact]
    public void FilmBarsStayUntilTheLastRequestIsTakenBackAndAMessageRemovesItself()
    {
        using var e = Start().ToLevel();
        var (masks, message) = (ScreenMaskManager.Instance!, Utility.MakeView("ErrorMsg", Need("@ViewCanvas"))!);
        // Requests are counted: two to show and one to hide leave one, so the bars keep their
        // height of 110 until the second is taken back.
        masks.ShowFilmMask();
        masks.ShowFilmMask();
        masks.HideFilmMask();
        e.RunSeconds(4);
        Assert.Equal((110, false), (Need("Mask/Top").Rect.Height, message.Exists));
        masks.HideFilmMask();
        e.RunSeconds(1);
        Assert.Equal(0, Need("Mask/Top").Rect.Height);
    }

    [Fact]
    public void TheLevelsNameAndWhatIsToDoGiveWayToTheFilmBarsAndComeAgain()
    {
        using var e = Start().ToLevel();
        bool AreShown() => Need("SceneName").Need<CanvasGroup>().Alpha == 1 && IsShown("Notices/Memo");
        // Both must have been there first, or their absence under the bars would prove nothing.
        e.RunUntil(AreShown);
        ScreenMaskManager.Instance!.ShowFilmMask();
        e.RunSeconds(6);
        Assert.Equal((0, false), (Need("SceneName").Need<CanvasGroup>().Alpha, IsShown("Notices/Memo")));

        // What waits is told in the language of the moment when it comes.
        LocalizationManager.Instance.CurLanguage = GameLanguage.German;
        ScreenMaskManager.Instance.HideFilmMask();
        e.RunUntil(AreShown);
        Assert.Equal("Postkai", TextAt("SceneName/Name"));
    }

    [Fact]
    public void WhatThereIsToDoChimesOnceThoughSheHadNoTimeToReadIt()
    {
        using var e = Start().In(MailQuay);
        e.RunSeconds(8);
        // Only sounds after this count are looked at, so whatever was heard in the first eight
        // seconds does not matter.
        var heard = e.Sounds.Count;
        TipsManager.Instance.AddMission(11010002);
        e.UntilShown("Notices/Memo");
        ScreenMaskManager.Instance!.ShowFilmMask();
        e.RunSeconds(2);
        Assert.False(IsShown("Notices/Memo"));
        ScreenMaskManager.Instance.HideFilmMask();
        e.UntilShown("Notices/Memo");
        // The memo was shown twice, before and after the bars, but may have sounded only once.
        Assert.Single(e.Sounds.Skip(heard), static sound => sound.Name == "ui_mission");
    }

    [Fact]
    public void WhatThereIsToDoIsSaidBeforeWhoIsOnFileAndWhatSheHasEarned()
    {
        using var e = Start().In(MailQuay);
        e.RunSeconds(8);
        // Added in the reverse of the expected order, so the result cannot come from the order of
        // the calls.
        TipsManager.Instance.AddAchievementInfo(12);
        TipsManager.Instance.AddNpcInfo(11000002);
        TipsManager.Instance.AddMission(11010002);
        var (notices, seen) = (Need("Notices"), new List<SceneObject>());
        // The condition also collects: in each frame it appends notices that have just become
        // active, so the list keeps the order of their first appearance.
        e.RunUntil(() =>
        {
            seen.AddRange(notices.Children.Where(notice => notice.Active && !seen.Contains(notice)));
            return seen.Count == 3;
        }, maxFrames: 2000);
        Assert.Equal(["Memo", "Record", "Achievement"], seen.Select(static notice => notice.Name));
    }
}
