namespace Duskwharf;

/// <summary>
/// Closing the window saves, like leaving by the settings. Not in a passage, a staged moment or a failure, though: the
/// state is then one that nobody could go on from, and the last save stands.
/// </summary>
public sealed class SaveOnQuit : Component
{
    public static void SaveIfAtRest()
    {
        var isFree = !InputControl.ForceLoseControl || Scene.FindComponent<UserOperView>() is { IsBrowsing: true };

        // A save keeps states and not chains: what a running one has yet to do would be lost.
        if (isFree && Global.Init is { IsLevelShown: true } && AutoSaveArchive.CanSave() && !EventTreeManager.Instance.IsAnyRunning
            && PlayerSys.Instance.LastSaveFrame != Clock.FrameCount)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
    }

    protected override void OnQuit() => SaveIfAtRest();
}
