namespace Duskwharf;

/// <summary>
/// Closing the window saves, like leaving by the settings, and so does coming to another place: no crash costs more than what
/// was done there. Not in a passage, a staged moment or a failure, though: the state is then one that nobody could go on from,
/// and the last save stands.
/// </summary>
public sealed class SavesAtRest : GameComponent
{
    private const float SecondsToArrive = 0.7f;

    private static bool IsAtRest =>
        (!InputControl.IsLed || Scene.FindComponent<UserOperView>() is { IsBrowsing: true })
        && Global.Init is { IsLevelShown: true } && AutoSaveArchive.CanSave() && PlayerSys.Instance.LastSaveFrame != Clock.FrameCount;

    public static void SaveIfAtRest()
    {
        if (IsAtRest)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
    }

    // Only when nothing at all goes on: what begins on arrival saves by itself.
    protected override void OnListen() => Listen(GameEvent.Level.LevelShowedOver, () => Later(SecondsToArrive, () =>
    {
        if (IsAtRest && InputControl.IsNormalInput() && !EventTreeManager.Instance.IsAnyRunning)
            PlayerSys.Instance.SaveInPassing();
    }));

    protected override void OnQuit() => SaveIfAtRest();
}
