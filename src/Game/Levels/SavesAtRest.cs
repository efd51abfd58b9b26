namespace Duskwharf;

/// <summary>
/// Closing the window saves, like leaving by the settings, whatever she has open. So does coming to another place and coming back from
/// what she has played: no crash costs more than what was done since. Not in a passage, a staged moment or a failure, though: the state
/// is then one that nobody could go on from, and the last save stands.
/// </summary>
public sealed class SavesAtRest : GameComponent
{
    private const float SecondsOfRest = 0.7f;

    /// <summary>What she has begun is brought to its end, but little more than that happens without her. The crane takes longest.</summary>
    private const float LongestMove = 60, LongestWay = 4;

    private double restsSince;
    private bool isDue;

    /// <summary>One could go on from a save of this moment.</summary>
    public static bool IsAtRest => Global.Init is { IsLevelShown: true } && !IsStaged && !EventTreeManager.Instance.IsHalted;

    /// <summary>Somebody leads her, and it is no game or film: those can be begun again.</summary>
    private static bool IsStaged => InputControl.IsLed && AutoSaveArchive.CanSave() && Scene.FindComponent<UserOperView>() is not { IsBrowsing: true };

    private static bool IsOnHerWay => !IsAtRest && !EventTreeManager.Instance.IsHalted && !ChapterManager.Instance.IsNewChapter;

    private static bool IsPlaying => !AutoSaveArchive.CanSave();

    private static List<IPlayed> AllPlayed => [.. Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(static root => root.AllBelow<IPlayed>())];

    public static void SaveIfAtRest()
    {
        if (IsAtRest && PlayerSys.Instance.LastSaveFrame != Clock.FrameCount)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
    }

    protected override void OnListen() => Listen(GameEvent.Level.LevelShowedOver, () => isDue = true);

    // Only when nothing at all goes on: what the story does saves by itself.
    protected override void OnFrame()
    {
        isDue |= IsPlaying;
        if (!isDue || IsPlaying || !IsAtRest || !InputControl.IsNormalInput() || EventTreeManager.Instance.IsAnyRunning)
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
        App.GoOnUnseen(static () => !IsOnHerWay, LongestWay);
        if (!IsAtRest)
            return;
        AllPlayed.ForEach(static played => played.LeaveAtOnce());
        PlayerSys.Instance.SaveArchieve(savePosition: true);
    }
}
