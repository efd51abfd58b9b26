namespace Duskwharf;

/// <summary>Tells the player of a save that has failed, wherever she is, and why.</summary>
[Needs("Words", In = $"templates/{TemplatePath}.xml")]
public sealed class SaveNotice : Component
{
    public const string TemplatePath = "notices/unsaved";

    private const int DiskFullText = 11000033, FolderRefusesText = 11000034, SaveIsHeldText = 11000035, PlaceIsGoneText = 11000036;

    /// <summary>The text that explains it to the player.</summary>
    public static int TextOf(SaveTrouble trouble) => trouble switch
    {
        SaveTrouble.RestoredFromBackup => 11000031,
        SaveTrouble.StartedAfresh => 11000032,
        SaveTrouble.DiskIsFull => DiskFullText,
        SaveTrouble.CannotBeWritten => FolderRefusesText,
        SaveTrouble.PlaceIsGone => PlaceIsGoneText,
        _ => SaveIsHeldText,
    };

    /// <summary>False when there is no room for it: another is shown, or there is no canvas yet. The title tells of it before its menu.</summary>
    public static bool Show(SaveTrouble trouble)
    {
        if (SaveIndicator.Instance?.Object.Parent is not { } canvas || canvas.GetBelow<SaveNotice>() is not null || Utility.MakeView(TemplatePath, canvas) is not { } notice)
            return false;
        notice.Need<Text>("Words").Content = LocalizationManager.Instance.GetCurLocal(TextOf(trouble));
        return true;
    }

    /// <summary>Its animation calls this at its end.</summary>
    public void Hide() => Object.Destroy();
}
