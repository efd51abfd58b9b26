namespace Duskwharf;

/// <summary>Tells the player of a save that has failed, wherever she is, and why.</summary>
[Needs("Words", In = $"templates/{TemplatePath}.xml")]
public sealed class SaveNotice : Component
{
    public const string TemplatePath = "notices/unsaved";

    // What has happened, and what follows from it.
    private static readonly Dictionary<SaveTrouble, int[]> texts = new()
    {
        [SaveTrouble.RestoredFromBackup] = [11000031],
        [SaveTrouble.StartedAfresh] = [11000032],
        [SaveTrouble.IsHeld] = [11000035, 11000059],
        [SaveTrouble.MayNotBeRead] = [11000056, 11000059],
        [SaveTrouble.LeadsNowhere] = [11000057, 11000059],
        [SaveTrouble.DiskFails] = [11000058, 11000059],
        [SaveTrouble.IsKeptAside] = [11000060],
        [SaveTrouble.DiskIsFull] = [11000033, 11000037],
        [SaveTrouble.CannotBeWritten] = [11000034, 11000038],
        [SaveTrouble.PlaceIsGone] = [11000036],
    };

    /// <summary>Explains it to the player.</summary>
    /// <param name="outcome">The text to go on with, in place of the usual one.</param>
    public static string Explain(SaveTrouble trouble, int? outcome = null)
    {
        var lines = texts[trouble];
        var words = string.Join("\n\n", (outcome is { } other ? [lines[0], other] : lines).Select(LocalizationManager.Instance.GetCurLocal));
        return words.Replace("{0}", ArchiveManager.Instance.TroubleFile);
    }

    /// <summary>False when there is no room for it: another is shown, or there is no canvas yet. The title tells of it before its menu.</summary>
    public static bool Show(SaveTrouble trouble)
    {
        if (SaveIndicator.Instance?.Object.Parent is not { } canvas || canvas.GetBelow<SaveNotice>() is not null || Utility.MakeView(TemplatePath, canvas) is not { } notice)
            return false;
        notice.Need<Text>("Words").Content = Explain(trouble);
        return true;
    }

    /// <summary>Its animation calls this at its end.</summary>
    public void Hide() => Object.Destroy();
}
