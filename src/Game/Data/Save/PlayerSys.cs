using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Holds the working game state, which every model reads and changes, and is the one door through which it is saved.</summary>
public sealed class PlayerSys : PlainSingleton<PlayerSys>
{
    /// <summary>Either coordinate at this value means "at the level's start point".</summary>
    public const float InvalidPosX = 9999, InvalidPosY = 9999;

    public const int NowArchiveVersion = 1;

    /// <summary>None until a game has been started or resumed.</summary>
    public ArchiveData? Archive { get; private set; }

    /// <summary>At the title, too, as long as there is one.</summary>
    public ArchiveData? LastGame => Archive ??= Slots.GetArchiveData(0);

    /// <summary>A switch for the developer console. Saving does not depend on it.</summary>
    public bool ArchiveDebug { get; set; }

    private static ArchiveManager Slots => ArchiveManager.Instance;

    // Clearing the file drops the options, and an old file may have none.
    private static GameOptionData Options => Slots.MainArchive.GameOption ??= new() { OpenMusic = true };

    private ArchiveData Working => Archive ?? throw new InvalidOperationException("No game has been started or resumed.");
    private PlayerData Player => Working.Player ??= new();

    /// <summary>A copy of a save point, or for 0 of the default state, becomes the working state. With no default state, a new game does.</summary>
    public void BindArchieve(int nodeID)
    {
        if (Slots.GetArchiveData(nodeID) is { } state)
        {
            Arrears.Note(state);
            state.LastSafe = null;
            Archive = state;
            if (nodeID != 0)
                Slots.AddArchiveData(state);
        }
        else if (nodeID == 0)
        {
            Slots.AddArchiveData(Archive = CreateEmptyArchiveData());
        }
        else
        {
            Debugger.LogError($"找不到ID={nodeID}的节点存档");
        }
    }

    /// <param name="nodeID">A save point that gets the state as well; 0 for none.</param>
    public void SaveArchieve(bool savePosition, int nodeID = 0)
    {
        if (!savePosition || RoleManager.Instance is not { } roles)
        {
            Debugger.Log("本次保存没有保存Varnel的位置信息");
        }
        else if (roles.GetRole() is { } role)
        {
            NotePlace(role.StateMachine.FirmPlace.XY);
            Debugger.Log("存档中.....Varnel位置已保存");
        }
        else
        {
            Debugger.LogError("本次存档请求保存Varnel的位置，但是当前Varnel的信息为空");
        }
        Store(nodeID);
        Debugger.Log("保存存档");
    }

    public void SaveArchiveWithPosition(Vector2 pos, int nodeID = 0)
    {
        NotePlace(pos);
        Store(nodeID);
    }

    /// <summary>A chapter's start has its save point, and needs no quick save: that would show where she comes from.</summary>
    public void SaveAtStart(int nodeID) => Store(isSafe: true, state =>
    {
        Slots.UpdateArchiveData(state, nodeID);
        Slots.GoOnFrom(state);
    });

    /// <summary>The moment becomes the one to go on from, but no quick save of its own.</summary>
    /// <param name="isSafe">A failure leads back here from now on. Else it is only done if anything would be lost, and without a word.</param>
    public void SaveInPassing(bool isSafe) => SaveHere(isSafe, state =>
    {
        if (isSafe || !Slots.HasWritten(state))
            Slots.GoOnFrom(state, isTold: isSafe);
    });

    /// <summary>It becomes a quick save as well, if anything has happened since the last one.</summary>
    public void SaveOnLeaving(bool isSafe) => SaveHere(isSafe, static state => Slots.GoOnFrom(state, isKept: true));

    /// <summary>Sets the working state back for a chapter's start. The notebook and the whiteboards stay. Nothing is written.</summary>
    public void DeleteArchive() => Slots.AddArchiveData(Archive = StartOver(LastGame));

    /// <summary>A chapter's start keeps the notebook and the whiteboards, which may know what is still to come.</summary>
    public void ForgetLastGame()
    {
        LastGame?.DilalogNotebookList.Clear();
        LastGame?.WhiteBoardClueGameData = null;
    }

    public ArchiveData CreateEmptyArchiveData() => StartOver(null);

    public void DelectAllNodeArchive() => Slots.MainArchive.NodeArchiveList.Clear();

    /// <summary>What was about to come when the game was saved. Given once.</summary>
    public StoryToCome? TakeStoryToCome()
    {
        var story = Archive?.StoryToCome;
        Archive?.StoryToCome = null;
        return story;
    }

    public bool HasEntered(int levelId) => Archive?.LoadedLevelList.Contains(levelId) == true;

    public void NoteLevelEntered(int levelId)
    {
        if (!HasEntered(levelId))
            Archive?.LoadedLevelList.Add(levelId);
    }

    /// <summary>The first line of a puzzle is said once. 0 from then on, or without one.</summary>
    public int TakeFirstLine(LittleGameDefine puzzle)
    {
        if (puzzle.DialogTextList is not [> 0 and var first, ..] || Archive?.GreetedPuzzleList.Contains(puzzle.ID) == true)
            return 0;
        Archive?.GreetedPuzzleList.Add(puzzle.ID);
        return first;
    }

    public bool IsMusicOn() => Options.OpenMusic;

    public void SetMusicOn(bool on) => Options.OpenMusic = on;

    public int GetClothes() => Player.ClothesState;

    public void ModifyClothes(int clothIndex) => Player.ClothesState = clothIndex;

    /// <summary>Has no effect: the working state is changed in place.</summary>
    public void UpdateArchive(ArchiveData archiveData) { }

    /// <summary>All else of the last state goes, so that nothing can be forgotten here which a new game should forget.</summary>
    private static ArchiveData StartOver(ArchiveData? last)
    {
        var first = DataConfigContainer.Tables.Chapter[0];
        var state = new ArchiveData
        {
            ArchiveVersion = NowArchiveVersion,
            CurrentChapterID = first.ID,
            Player = new()
            {
                CurrentLevelID = first.LevelID,
                PlayerPosX = InvalidPosX,
                PlayerPosY = InvalidPosY,
                ClothesState = (int)RoleClothes.SevereWound,
            },
            GameItem = new(),
            GameMission = new(),
            GameEvent = new(),
            DialogGame = new(),
            LittleGame = new(),
            LevelInfos = new(),
        };
        if (last is null)
            return state;
        state.DilalogNotebookList.AddRange(last.DilalogNotebookList);
        state.WhiteBoardClueGameData = last.WhiteBoardClueGameData;
        (state.PlayTimes, state.SpaceTunnelScore, state.TowerClimbScore) = (last.PlayTimes, last.SpaceTunnelScore, last.TowerClimbScore);
        return state;
    }

    private void SaveHere(bool isSafe, Action<ArchiveData> keep)
    {
        if (RoleManager.Instance?.GetRole() is not { } role)
            return;
        NotePlace(role.StateMachine.FirmPlace.XY);
        Store(isSafe, keep);
    }

    private void NotePlace(Vector2 place) => (Player.PlayerPosX, Player.PlayerPosY) = (place.X, place.Y);

    // The story does that only where she is safe.
    private void Store(int nodeID) => Store(isSafe: true, state =>
    {
        Slots.UpdateArchiveData(state, nodeID);
        if (nodeID != 0)
            Slots.UpdateArchiveData(state, 0);
    });

    private void Store(bool isSafe, Action<ArchiveData> keep)
    {
        BoxManager.Instance.SaveToArchive();
        var view = Working.View;
        (Working.StoryToCome, Working.LastSafe) = (EventTreeManager.Instance.ToCome, isSafe ? null : Slots.LastSafe);

        // After a load nobody plays what she is at, and so nobody would call the camera back from there.
        if (AutoSaveArchive.IsAt(AutoSaveArchive.OperType.LittleGame))
            Working.View = null;
        keep(Working);

        // Here the story comes by itself, and the slot knows the way back.
        (Working.StoryToCome, Working.LastSafe, Working.View) = (null, null, view);
    }
}
