/*
 * Carries out one event row for its node: GameEventHandle runs the helpers in a fixed order, and
 * each reads its own fields of the row and passes them to managers or dispatcher events. The
 * outcome leaves through two things, _RunRes and node.Following. A helper that hands the row's
 * follow-up events to a view empties node.Following, so that the tree does not push them as well.
 * Rows that start a small game or QTE, or add a dossier, skip the accompanying effects. Saving
 * comes after all other effects.
 */
using Duskwharf.Brask.NetWork;
using Duskwharf.ChapterProcessUI;
using Duskwharf.GameBase;
using Duskwharf.ReasoningSystem;
using static Duskwharf.EventDispatcher;
using CameraEvent = Duskwharf.GameEvent.Camera;
using PlayerEvent = Duskwharf.GameEvent.Player;

namespace Duskwharf;

// What a row does when its conditions hold. The order is fixed, and the story's rows rely on it.
public sealed partial class NewEventHandle
{
    /// <summary>
    /// EndChapter loads the chapter with this ID directly, even when somebody listens for
    /// Messenger.NextChapter.
    /// </summary>
    private const int ChapterWithoutSharing = 1005;

    private void GameEventHandle()
    {
        var row = _EvtDef;
        // A completed event only reports that result. None of the effects below happens, not even
        // the save.
        if (State == EventState.Complate)
        {
            _RunRes = EventRunResult.EVENT_RUN_COMPLATE;
            return;
        }
        PoseAndControl(row.QuestOperation, row.LoseCtrl);
        ChangeStates(row);
        // A row may add one dossier at most. One with more stops here, when its pose, control and
        // state changes have already taken effect, but before items, scenes or a save.
        if (row.AddNpcHistoryList.Count > 1)
        {
            Debugger.LogError($"事件每次只能增加一个档案信息 : 请检查 {{ {row.ID} }} 事件");
            return;
        }
        OpenDossiers(row);
        MissionHandle(row);
        ItemHandle(row);
        ViewHandle(row);
        ChangeLevelHandle(row);
        StartScenes(row);
        EndPlay(row);
        Stage(row);
        GiveKnowledge(row);
        ShowNewItem(row);
        // A single item with a count of at least 1 and an InquiryItem leaves the follow-up to
        // somebody else, so the node gets none. Such a row also skips Accompany: vibration, camera
        // framing, film, mission removal and move limits do not happen.
        if (row is { LinkItem: [_], LinkItemCount: [>= 1, ..], InquiryItem: not 0, StartSmallGame: 0, QTEID: 0 })
            node.Following = [];
        else if (row is { StartSmallGame: 0, QTEID: 0, AddNpcHistoryList: [] })
            Accompany(row);

        // Last, so that it also knows of the film that has begun.
        Save(row);
    }

    private void Accompany(EventExDefine row)
    {
        With(row.Vibrate, GamePadVibration.Vibrate);
        Frame(row);
        Present(row);
        LimitMoves(row);
    }

    /// <summary>She arrives at the level's start point, unless the row names a place.</summary>
    private static void ChangeLevelHandle(EventExDefine row)
    {
        // OpenLevel is in thousandths and needs exactly two entries: [12500, -3000] gives the
        // place (12.5, -3, 0).
        if (row is { ChangeLevel: not 0, OpenLevel: [var thousandthsX, var thousandthsY] })
        {
            LevelEdit.LevelRoot.TransformWithDoor = true;
            Global.Init?.ChangeLevel(row.ChangeLevel, true, new(thousandthsX / 1000f, thousandthsY / 1000f, 0));
        }
        else
        {
            // Rows with ChangeLevel 0 come through here too, so this call is made with 0 as well.
            Global.Init?.ChangeLevel(row.ChangeLevel, false, Vector3.Zero);
        }
    }

    /// <summary>A field at 0 means that the row has no such effect.</summary>
    private static void With(int number, Action<int> effect)
    {
        // Only 0 is left out. A negative number still reaches the effect.
        if (number != 0)
            effect(number);
    }

    /// <summary>
    /// The Normal values leave things as they are. Otherwise Quest_Begin and LoseCtrl_True send
    /// true, and the remaining values send false.
    /// </summary>
    private static void PoseAndControl(QuestType pose, LoseCtrlType control)
    {
        if (pose != QuestType.Quest_Normal)
            TriggerEvent(PlayerEvent.PlayResearchAnimation, pose == QuestType.Quest_Begin);
        if (control != LoseCtrlType.LoseCtrl_Normal)
            TriggerEvent(PlayerEvent.LoseControl, control == LoseCtrlType.LoseCtrl_True);
    }

    /// <summary>
    /// IDs and states are paired by position, and surplus entries of the longer list are ignored:
    /// IDs [7, 8, 9] with two states leave 9 untouched.
    /// </summary>
    private static void ChangeStates(EventExDefine row)
    {
        foreach (var (id, state) in row.ChangeStateEvtId.Zip(row.ChangeEvtState))
        {
            // SetEventState tells no observer, so the notification is made here, and only after
            // the change, so that an observer asking the model finds the new state. States later
            // in the list are not yet set at that moment.
            Model.SetEventState(id, state);
            EventSubject.Instance.NotifyEx(id, state);
        }
    }

    private static void OpenDossiers(EventExDefine row)
    {
        row.OpenHistoryList.ForEach(entry => HistoryManager.Instance.SetHistoryIsOpen(entry, true));
        // The list is read as pairs of numbers, and a lone last one is dropped: [4, 9, 6]
        // overrides once, with 4 and 9.
        foreach (var pair in row.OverrideHistory.Chunk(2).Where(pair => pair.Length == 2))
            HistoryManager.Instance.OverrideNpcInfo(pair[0], pair[1]);
    }

    private static void MissionHandle(EventExDefine row)
    {
        // Items are reported before missions are added, so a mission that this same row adds does
        // not get that report.
        foreach (var (item, count) in row.LinkItem.Zip(row.LinkItemCount))
            MissionManager.Instance.UpdateAllMissionItemId(item, count);
        foreach (var mission in row.LinkMission.Where(mission => mission != 0))
        {
            // A mission she already has moves on by 1 only if the row gives no items. With items,
            // its progress is left to the item report above.
            if (!MissionModel.Instance.HasMission(mission))
                MissionManager.Instance.AddMission(mission);
            else if (row.LinkItem is [])
                MissionManager.Instance.UpdateMission(mission, 1);
        }
    }

    private static void ItemHandle(EventExDefine row)
    {
        foreach (var (item, count) in row.LinkItem.Zip(row.LinkItemCount))
            ItemManager.Instance.GainItem(item, count);

        // While she is asked for an item, only her answer ends that.
        if (row.LinkItem is not [] && Scene.FindComponent<UserOperView>() is not { IsViewShowing: true, IsBrowsing: false })
            ItemManager.Instance.MinimumItemView();
    }

    private static void ViewHandle(EventExDefine row)
    {
        With(row.ViewDialog, ConversationManager.Say);
        if (row.ViewIcon != "")
            TriggerEvent(PlayerEvent.ShowHeadIcon, row.ViewIcon);
    }

    private static void StartScenes(EventExDefine row)
    {
        if (row.PlayerChangeState != RoleClothes.Normal)
            TriggerEvent(PlayerEvent.ChangeClothes, row.PlayerChangeState);
        With(row.ChangeAniScene, MovieScenesManager.ChangeToMovieScene);
        if (row.IsEnforceChangeDir != RoleToType.Turn_Normal)
            TriggerEvent(PlayerEvent.TransformFromDoor, row.IsEnforceChangeDir == RoleToType.Turn_Right);
        With(row.StartSmallGame, LittleGameManager.Instance.OpenGame);
        // The lambda looks for the manager only when there is an ID, and does nothing if there is
        // no manager. A method group, as in the line above, fetches its Instance for every row,
        // even with 0.
        With(row.SceneLittleGameID, id => SceneLittleGameManager.Instance?.StartGame(id));
        With(row.QTEID, id => TriggerEvent(PlayerEvent.QTE, id));
    }

    // None of these stops the row: after a chapter's end, its later effects act on the next chapter.
    private static void EndPlay(EventExDefine row)
    {
        if (row.FailureID != 0)
            Fail(row);
        if (row.IsChapterEnd && DataConfigContainer.Tables.GetChapterByID(PlayerSys.Instance.Archive!.CurrentChapterID) is { } chapter)
            EndChapter(chapter.NextChapterID);
        if (row.LoadFromArchive)
            Main.Instance!.LoadLastArchive();
    }

    private static void Fail(EventExDefine row)
    {
        // The position is logged in whole units, (12.6, -3.2) as "13,-3". The invariant format
        // keeps the text the same under every culture. Without a role nothing is logged, but the
        // failure view opens all the same.
        if (PlatformHelper.IsUsingOtherFunc() && RoleManager.Instance?.GetRole()?.GetPosition() is { } at)
            HttpLogic.instance.RecordUserLog(Account.UserId, LogType.PlayerDead, row.ID, FormattableString.Invariant($"{(int)MathF.Round(at.X)},{(int)MathF.Round(at.Y)}"));
        ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Failure, row.FailureID);
    }

    /// <summary>
    /// With 0 there is no next chapter, and the staff view is shown instead. Otherwise a listener
    /// may take over the change of chapter, but only where IsUsingOtherFunc holds and the chapter
    /// is not the excepted one; in all other cases it is loaded at once.
    /// </summary>
    private static void EndChapter(int next)
    {
        var isDomestic = PlatformHelper.IsUsingOtherFunc();
        if (next == 0)
            ProductionStaffViewAuto.Instance?.Show();
        else if (isDomestic && next != ChapterWithoutSharing && Messenger.HasListener(Messenger.NextChapter))
            Messenger.Broadcast(Messenger.NextChapter, next);
        else
            ChapterManager.Instance.LoadChapter(next);
        // Set whichever way the next chapter is reached, but not when there is none.
        if (isDomestic && next != 0)
            Stored.SetInt(UserOperView.HelpMarkKey, 1);
    }

    /// <summary>
    /// The entries of ClosenHintID are only counted, their values are not read: [3, 5] calls
    /// CloseHint twice. Hints are closed before new ones open, or the row would close its own.
    /// </summary>
    private static void Stage(EventExDefine row)
    {
        // What it closes is what was there before.
        row.ClosenHintID.ForEach(_ => HintManager.Instance?.CloseHint());
        row.OpenHintID.ForEach(hint => HintManager.Instance?.OpenHint(hint));
        With(row.RoleHide, value => TriggerEvent(PlayerEvent.RoleHide, value));
        With(row.RoleFakeHide, value => TriggerEvent(PlayerEvent.RoleFakeHide, value));
        row.OpenEmojiID.ForEach(emoji => EmojiManager.Instance?.OpenEmoji(emoji));
        With(row.ResearchAnimID, id => TriggerEvent(PlayerEvent.RoleResearch, id));
        With(row.CameraMoveTarget, CameraMoveTargetManager.Instance.TriggerMoveTarget);
        // The second entry is the speed: [8, 2] zooms to 8 at speed 2, while [8] uses the default
        // coefficient.
        if (row.CameraSize is [var size, ..])
            TriggerEvent(CameraEvent.CameraZoomChange, size, row.CameraSize is [_, var speed, ..] ? speed : CameraControl.ZOOM_COEFFICIENT_DEFAULT);
        if (row.CameraSizeRevert)
            TriggerEvent(CameraEvent.CameraZoomReturn);
    }

    private static void GiveKnowledge(EventExDefine row)
    {
        // BelongsID decides where the clue goes: to the case reduction data if it is set, to the
        // fingerprints if it is 0. An unknown ClewID has no effect.
        if (row.ClewID != 0 && DataConfigContainer.Tables.GetGearInfoByID(row.ClewID) is { } clue)
            With(clue.ID, clue.BelongsID != 0 ? CaseReductionDataModule.Instance.OnGearObtain : FingerprintDataModule.Instance.OnPrintObtain);
        row.GainClueList.ForEach(clue => ReasoningSystemManager.Instance?.DataModule.GainClue(clue));
        With(row.InquiryGameID, id => InquirySystemManager.Instance?.OpenInquiryByID(id));
        if (row.AddNpcHistoryList is [var person])
            HistoryManager.Instance.AddNpcInfo(person, row.TriggerEventList, true);
    }

    private void ShowNewItem(EventExDefine row)
    {
        // Picks the first item that is really gained and not hidden: items [5, 6] with counts [-1,
        // 2] show 6. If none fits, the default pair yields 0. Further items are gained without
        // being shown.
        var shown = row.LinkItem.Zip(row.LinkItemCount)
            .FirstOrDefault(given => given.Second > 0 && DataConfigContainer.Tables.GetItemByID(given.First) is { IsHide: false }).First;
        if (shown == 0)
            return;
        // The view receives the follow-up events in the next line. If the node kept them too, they
        // would be pushed twice.
        node.Following = [];
        UserOperView.PresentItem(shown, row.TriggerEventList);
    }

    private static void Save(EventExDefine row)
    {
        // With exactly two entries in OpenLevel, the save gets that place, in thousandths, instead
        // of her present position.
        if (row is { SaveToArchive: true, OpenLevel: [var thousandthsX, var thousandthsY] })
            PlayerSys.Instance.SaveArchiveWithPosition(new Vector2(thousandthsX, thousandthsY) / 1000, row.ArchiveNode);
        else if (row.SaveToArchive)
            PlayerSys.Instance.SaveArchieve(savePosition: true, row.ArchiveNode);
    }

    // A last entry of 1 means "back to the level's own".
    private static void Frame(EventExDefine row)
    {
        // The third entry decides: [5, 2, 1] returns to the level's own range and ignores 5 and 2,
        // while [5, 2] or [5, 2, 0] sets top 5 and bottom 2. Fewer than two entries change
        // nothing.
        if (row.CameraUpDownRange is [_, _, 1, ..])
        {
            TriggerEvent(CameraEvent.ReturnLookAtValue);
        }
        else if (row.CameraUpDownRange is [var top, var bottom, ..])
        {
            TriggerEvent(CameraEvent.SetLookAtTopValue, top);
            TriggerEvent(CameraEvent.SetLookAtBottomValue, bottom);
        }
        // Here it is the second entry: [4, 1] returns to the level's own value, [4] sets 4.
        if (row.CameraCenterY is [_, 1, ..])
            TriggerEvent(CameraEvent.ReturnYGainValue);
        else if (row.CameraCenterY is [var gain, ..])
            TriggerEvent(CameraEvent.SetYGainValue, gain);

        // The flag in Story keeps the bars from being shown again while they are there. Without a
        // camera control they count as absent.
        if (row.ShowSceneAniMask == 1 && CameraControl.Instance is not { Story.HasFilmBars: true })
        {
            Log.Info("触发显示黑边，事件ID为: " + row.ID);
            ScreenMaskManager.Instance?.ShowFilmMask();
            CameraControl.Instance?.Story.HasFilmBars = true;
        }
        else if (row.ShowSceneAniMask == -1 && ScreenMaskManager.IsFilming)
        {
            // In an older save, the rest of a talk comes without its beginning.
            ScreenMaskManager.Instance!.HideFilmMask();
            CameraControl.Instance?.Story.HasFilmBars = false;
        }
    }

    private void Present(EventExDefine row)
    {
        if (row.AchievementID > 0)
            AchievementManager.Instance.UnlockAchievement(row.AchievementID);
        if (row.VideoName != "")
            ShowFilm(row.ID);
        if (row.DeleteMission is not [])
        {
            // The follow-up events go along with the request to clear the missions, so the tree
            // must not push them itself.
            node.Following = [];
            UIManager.Instance?.UpdateUIByType(UIType.UI_USEROPERVIEW, null, UserOperView.OperCode.ClearSideMission, row.DeleteMission, row.TriggerEventList);
        }
        With(row.AudioOpen, sound => AudioManager.Instance?.PlaySound(sound));
    }

    /// <summary>The film of a row. A save keeps it until it is over.</summary>
    /// <param name="from">The second at which it begins.</param>
    internal static void ShowFilm(int evtId, float from = 0)
    {
        // A film that is still owed is not started a second time. ToCome is null when nothing is
        // to come, which counts as not owed.
        if (EventModel.GetNormalEventEx(evtId) is not { } row || EventTreeManager.Instance.ToCome?.FilmList.Contains(evtId) == true)
            return;
        // Owed before playback begins, so that a save made meanwhile notes the film itself and not
        // the event after it. That event is pushed when the player calls Pay.
        var debt = EventTreeManager.Instance.Owe([row.VideoOverEvent], story => story.FilmList.Add(evtId));
        // Only the event directly after the film is looked at. If it ends the chapter, the player
        // is told not to go back to the scene.
        var endsTheChapter = EventModel.GetNormalEventEx(row.VideoOverEvent) is { IsChapterEnd: true };
        GameVideoPlayer4MobileDevice.PlayVideo(row.VideoName, debt.Pay, isBackToScene: !endsTheChapter, from);
    }

    private static void LimitMoves(EventExDefine row)
    {
        // Numbers outside the range, 0 among them, leave the present mode as it is. The same goes
        // for the speed below.
        if (row.MoveDirMode is >= 1 and <= 3)
            TriggerEvent(PlayerEvent.MoveDirMode, (Role.MoveDirMode)row.MoveDirMode);
        if (row.MoveSpeedMode is >= 1 and <= 4)
            TriggerEvent(PlayerEvent.MoveSpeedMode, (Role.MoveSpeedMode)row.MoveSpeedMode);
        // -1 hides the pause button and 1 lifts that again. Other values change nothing.
        if (row.CloseButtonHide is -1 or 1)
            VituralInputManager.Instance?.IsHidePauseButtonByEvent = row.CloseButtonHide == -1;
    }
}
