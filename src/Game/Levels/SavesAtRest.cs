namespace Duskwharf;

/// <summary>
/// No crash costs more than what she is at: whenever something has happened and she is left to herself again, the game is saved. So it is when
/// the window closes and when she leaves by the settings, whatever she is at then. A failure leads further back, to where nothing threatened her:
/// to a place that she came to, or what she played there.
/// </summary>
public sealed class SavesAtRest : SceneSingleton<SavesAtRest>
{
    private const float SecondsOfRest = 0.7f;

    /// <summary>While she rests, what she works on in her bag changes, too, and machines go on.</summary>
    private const float SecondsBetween = 5;

    /// <summary>What she has begun is brought to its end. The crane takes longest.</summary>
    private const float LongestMove = 60;

    /// <summary>What the story does in this very moment may be the end of a move. What takes longer goes on after a load.</summary>
    private const float LongestMoment = 0.1f;

    /// <summary>Little more than that happens without her: from a long climb or ride she comes back to where it began.</summary>
    private const float LongestWay = 4;

    // By the real clock: under her bag the game's time stands still.
    private double nextLook;
    private bool isSafe;

    /// <summary>She is somewhere, whatever she does there. Between two levels, and after a failure, there is no moment to go on from.</summary>
    public static bool CanGoOnFromHere => Global.Init is { IsLevelShown: true } && !EventTreeManager.Instance.IsHalted;

    /// <summary>She goes back to where she was safe, or the chapter has just been saved.</summary>
    private static bool DoesLastSaveStand => EventTreeManager.Instance.IsHalted || ChapterManager.Instance.IsNewChapter;

    /// <summary>Somebody leads her, and it is no game or film: those can be begun again.</summary>
    private static bool IsStaged => InputControl.IsLed && !IsPlaying && !IsInHerBag;

    private static bool IsInHerBag => Scene.FindComponent<UserOperView>() is { IsBrowsing: true };

    private static bool IsPlaying => !AutoSaveArchive.CanSave();

    // Under her bag the story waits, and is saved as what is to come.
    private static bool IsAtRest => CanGoOnFromHere && !IsPlaying && !IsStaged && (InputControl.IsNormalInput() ? !EventTreeManager.Instance.IsAnyRunning : IsInHerBag);

    /// <summary>She has not come to this level: a load has brought her back.</summary>
    private static bool IsWhereSheWasSaved => ArchiveManager.Instance.MainArchive.DefaultArchive?.Player is { PlayerPosX: not PlayerSys.InvalidPosX } player
        && player.CurrentLevelID == LevelManager.Instance.LevelId;

    private static List<IPlayed> AllPlayed => [.. Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(static root => root.AllBelow<IPlayed>())];

    /// <summary>Whatever she is at.</summary>
    public static void SaveNow()
    {
        if (CanGoOnFromHere && ArchiveManager.Instance.LastSaveFrame != Clock.FrameCount)
            Instance!.Save();
    }

    protected override void OnListen() => Listen(GameEvent.Level.LevelShowedOver, () => isSafe = !IsWhereSheWasSaved);

    protected override void OnFrame()
    {
        isSafe |= IsPlaying;
        if (!IsAtRest)
            nextLook = Clock.RealNow + SecondsOfRest;
        if (Clock.RealNow < nextLook)
            return;
        nextLook = Clock.RealNow + SecondsBetween;
        PlayerSys.Instance.SaveInPassing(isSafe);
        isSafe = false;
    }

    // Whoever opens the door. What is pushed as she leaves is in the save.
    protected override void OnQuit()
    {
        App.GoOnUnseen(static () => !EventTreeManager.Instance.IsAnyDue, LongestMoment);

        // What lies over something that she plays is put away first: the game goes on when it has gone.
        App.GoOnUnseen(static () => !(IsPlaying && InputControl.PutsPageAway()) && !AllPlayed.Exists(static played => played.IsAtAMove), LongestMove);
        PushBoxState.Instance.Leave();
        App.GoOnUnseen(static () => !IsStaged || DoesLastSaveStand, LongestWay);
        App.GoOnUnseen(static () => CanGoOnFromHere || DoesLastSaveStand, LongestMove);
        if (CanGoOnFromHere)
        {
            AllPlayed.ForEach(static played => played.LeaveAtOnce());
            Save();
        }
    }

    private void Save()
    {
        PlayerSys.Instance.SaveOnLeaving(isSafe);
        isSafe = false;
    }
}
