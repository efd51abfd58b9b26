namespace Duskwharf;

/// <summary>
/// Closing the window saves, like leaving by the settings. Not in a passage, a staged moment or a failure, though: the
/// state is then one that nobody could go on from, and the last save stands.
/// </summary>
public sealed class SaveOnQuit : Component
{
    public required PauseKey Pause;

    protected override void OnQuit()
    {
        if (Pause.IsAtRest && AutoSaveArchive.CanSave() && PlayerSys.Instance.LastSaveFrame != Clock.FrameCount)
            PlayerSys.Instance.SaveArchieve(savePosition: true);
    }
}
