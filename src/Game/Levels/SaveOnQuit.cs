namespace Duskwharf;

/// <summary>
/// Closing the window saves, like leaving by the settings. Not in a passage, a staged moment or a failure, though: the
/// state is then one that nobody could go on from, and the last save stands.
/// </summary>
public sealed class SaveOnQuit : Component
{
    public static void SaveIfAtRest()
    {
        var isFree = !InputControl.IsLed || Scene.FindComponent<UserOperView>() is { IsBrowsing: true };
        if (isFree && Global.Init is { IsLevelShown: true } && AutoSaveArchive.CanSave() && PlayerSys.Instance.LastSaveFrame != Clock.FrameCount)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
    }

    protected override void OnQuit() => SaveIfAtRest();
}
