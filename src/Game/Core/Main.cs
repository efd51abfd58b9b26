using Duskwharf.ChapterProcessUI;
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The root of the game scene: it brings the managers up in their order, starts play, and resets between games.</summary>
[Needs("@ViewCanvas/GUIFace_Di", "Global/Image", "Masks/FullScreenImage", "@ViewCanvas/SceneName/Name", "@ViewCanvas/SceneName/Time", In = "scenes/main.xml")]
[NeedsStates("Masks/FilmMask/Mask", "FilmMaskOpen", "FilmMaskClose", In = "scenes/main.xml")]
[NeedsStates("@ViewCanvas/SceneName", "Open", "Def", In = "scenes/main.xml")]
[NeedsStates("Saving/Icon", "Save_Open", "Out", In = "scenes/main.xml")]
[NeedsStates("Chapters/Views/Prologue", "PrologueClose", In = "scenes/main.xml")]
[NeedsStates("Chapters/Views/LevelPrologue", "PrologueClose", In = "scenes/main.xml")]
public sealed class Main : SceneSingleton<Main>
{
    private SceneObject? _canvas;

    /// <summary>Opens the prologue of a new chapter, or else goes to the saved level and position.</summary>
    public void LoadCurrentLevel()
    {
        // It was closed between two chapters.
        if (PlayerSys.Instance.Archive?.StoryToCome is { NextChapterID: not 0 and var next })
        {
            PlayerSys.Instance.TakeStoryToCome();
            ChapterManager.Instance.LoadChapterInfoInArchive(next);
        }
        var state = PlayerSys.Instance.Archive;
        if (ChapterManager.Instance.IsNewChapter && state is not null)
        {
            ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Prologue, state.CurrentChapterID);
        }
        else if (state?.Player is { CurrentLevelID: not 0 } player)
        {
            if (DataConfigContainer.Tables.GetLevelByID(player.CurrentLevelID) is null)
                GoToChapterStart(state.CurrentChapterID, player);
            Global.Init!.ChangeScene(player.CurrentLevelID, true, new Vector3(player.PlayerPosX, player.PlayerPosY, 0));
        }
        else
        {
            Log.Error("加载关卡失败");
            BackToStartScene();
        }
    }

    /// <summary>Makes every manager forget the old game and read the working state anew. Scene and level stay.</summary>
    public void ResetGameManagerState()
    {
        // First: whatever closes now must not pay the next game what the last one owed.
        EventTreeManager.Instance.Init();
        EventDispatcher.TriggerEvent(GameEvent.GameSystem.OnResetGameManager);
        EventDispatcher.Reset();
        SingleTonManager.ResetAllSingleTon();
        RoleManager.Reset();
        InputControl.OnLoadGame();
        MissionManager.Instance.Init();
        BoxManager.Instance.LoadBoxInfoFromArchive();
        ItemManager.Instance.Init();
        LittleGameManager.Instance.Init();
        LittleGameDialogManager.Instance?.Init();
        DialogManager.Instance.Init();
        HistoryManager.Instance.Init();
        MovieScenesManager.Reset();
        NoteBookSystemManager.Instance?.Reset();
        ListenAgainAfterReset();
    }

    /// <summary>Goes back to the last save, once the save system is idle.</summary>
    /// <param name="state">Takes the place of the last save first.</param>
    public void LoadLastArchive(ArchiveData? state = null) => Routines.Run(LoadLastArchiveTask(state));

    public void BackToStartScene() => Routines.Run(ReStartThread());

    /// <summary>Out of a level that is seen. It saves, like closing the window: leaving by a menu should not cost more than that.</summary>
    public void LeaveForStartScene()
    {
        SavesAtRest.SaveNow();
        Routines.Run(LeaveLevel());
    }

    public void QuitGame() => App.Quit();

    /// <summary>The back-quote key shows and hides the developer console.</summary>
    public void CheckKeyDownUp()
    {
        if (Keys.Up("backquote") && ConsoleView.Instance is { Object: var console })
            console.Active = !console.Active;
    }

    protected override void OnCreate()
    {
        _canvas = Scene.Find("@ViewCanvas");
        base.OnCreate();
        RoleManager.Init();
        LevelManager.Instance.Init();
        MissionManager.Instance.Init();
        EventManager.Instance.Init();
        BoxManager.Instance.LoadBoxInfoFromArchive();
        ItemManager.Instance.Init();
        LittleGameManager.Instance.Init();
        DialogManager.Instance.Init();
        HistoryManager.Instance.Init();
        AudioListenerDestroyer.Instance?.RegRoleCreatedEvent();

        // It hears clicks, and the first may come before the first prompt.
        _ = LevelObjectTipManager.Instance;
        CaseReductionDataModule.Instance.UnderwayGraphArchiveData = null;
    }

    protected override void OnStartup()
    {
        if (ChapterManager.Instance.IsNewChapter && PlayerSys.Instance.Archive?.CurrentChapterID == DataConfigContainer.Tables.Chapter[0].ID)
            OperationMode.Show(_canvas!);
        else
            LoadCurrentLevel();
    }

    protected override void OnFrame()
    {
        if (App.IsForDevelopers)
            CheckKeyDownUp();
    }

    private static void GoToChapterStart(int chapterId, PlayerData player)
    {
        Log.Warning($"There is no level {player.CurrentLevelID}, where the game was saved; she goes back to the start of the chapter.");
        SaveNotice.Show(SaveTrouble.PlaceIsGone);
        var chapters = DataConfigContainer.Tables.Chapter;
        player.CurrentLevelID = (chapters.Find(chapter => chapter.ID == chapterId) ?? chapters[0]).LevelID;
        (player.PlayerPosX, player.PlayerPosY) = (PlayerSys.InvalidPosX, PlayerSys.InvalidPosY);
    }

    private IEnumerator LoadLastArchiveTask(ArchiveData? state)
    {
        while (ArchiveManager.Instance.IsBusy())
            yield return null;
        if (state is not null)
            ArchiveManager.Instance.AddArchiveData(state);
        PlayerSys.Instance.BindArchieve(0);
        ResetGameManagerState();
        LevelRoot.TransformWithDoor = true;
        LoadCurrentLevel();
        yield return null;
    }

    private IEnumerator LeaveLevel()
    {
        if (Global.Init is { } picture)
            yield return picture.FadeForGood();
        yield return ReStartThread();
    }

    private IEnumerator ReStartThread()
    {
        ResetGameManagerState();
        SceneLoader.LoadScene(SceneLoader.Title);
        yield return null;
    }
}
