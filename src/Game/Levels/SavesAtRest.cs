namespace Duskwharf;

/// <summary>
/// Closing the window saves, like leaving by the settings, whatever she is at. So does coming to another place and coming back from
/// what she has played: no crash costs more than what was done since.
/// </summary>
public sealed class SavesAtRest : GameComponent
{
    private const float SecondsOfRest = 0.7f;

    /// <summary>What she has begun is brought to its end. The crane takes longest.</summary>
    private const float LongestMove = 60;

    /// <summary>Little more than that happens without her: from a long climb or ride she comes back to where it began.</summary>
    private const float LongestWay = 4;

    private double restsSince;
    private bool isDue;

    /// <summary>Whatever she does. Only between two levels there is no place to go on from.</summary>
    public static bool CanSave => Global.Init is { IsLevelShown: true } && !EventTreeManager.Instance.IsHalted;

    /// <summary>She goes back to the last save, or the chapter has just been saved.</summary>
    private static bool DoesLastSaveStand => EventTreeManager.Instance.IsHalted || ChapterManager.Instance.IsNewChapter;

    /// <summary>Somebody leads her, and it is no game or film: those can be begun again.</summary>
    private static bool IsStaged => InputControl.IsLed && !IsPlaying && Scene.FindComponent<UserOperView>() is not { IsBrowsing: true };

    private static bool IsPlaying => !AutoSaveArchive.CanSave();

    private static List<IPlayed> AllPlayed => [.. Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(static root => root.AllBelow<IPlayed>())];

    public static void SaveIfAtRest()
    {
        if (CanSave && ArchiveManager.Instance.LastSaveFrame != Clock.FrameCount)
            PlayerSys.Instance.SaveOnLeaving();
    }

    protected override void OnListen() => Listen(GameEvent.Level.LevelShowedOver, () => isDue = true);

    // Only when nothing at all goes on: what the story does saves by itself.
    protected override void OnFrame()
    {
        isDue |= IsPlaying;
        if (!isDue || IsPlaying || IsStaged || !CanSave || !InputControl.IsNormalInput() || EventTreeManager.Instance.IsAnyRunning)
            restsSince = Clock.Now;
        if (Clock.Now - restsSince < SecondsOfRest)
            return;
        isDue = false;
        PlayerSys.Instance.SaveInPassing();
    }

    // Whoever opens the door. What is pushed as she leaves is in the save.
    protected override void OnQuit()
    {
        // What lies over something that she plays is put away first: the game goes on when it has gone.
        App.GoOnUnseen(static () => !(IsPlaying && InputControl.PutsPageAway()) && !AllPlayed.Exists(static played => played.IsAtAMove), LongestMove);
        PushBoxState.Instance.Leave();
        App.GoOnUnseen(static () => !IsStaged || DoesLastSaveStand, LongestWay);
        App.GoOnUnseen(static () => CanSave || DoesLastSaveStand, LongestMove);
        if (!CanSave)
            return;
        AllPlayed.ForEach(static played => played.LeaveAtOnce());
        PlayerSys.Instance.SaveOnLeaving();
    }
}
