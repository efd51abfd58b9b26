/*
 * Turns the codes and text ids of a dossier into localized text, and sets the matching icon for
 * race and gender. Those two go through Coded, which uses the code as an index into a table; the
 * entries are joined from the rows of the history list.
 */
namespace Duskwharf;

/// <summary>How every view writes out what a file says.</summary>
internal static class DossierTexts
{
    public const int NameLabel = 112009, GenderLabel = 112010, RaceLabel = 112011, JobLabel = 112012, AddrLabel = 112014;

    private const int Unknown = 112008, AgeFormat = 112013;

    /// <summary>
    /// The position here is the code stored in the dossier, so the order must not change.
    /// </summary>
    private static readonly (int Text, string Icon)[] races =
        [(112001, "IconHi_Pepole"), (112002, "IconHi_Robot"), (112003, "IconHi_HumanRobot"), (112004, "IconHi_Animal")];

    private static readonly (int Text, string Icon)[] genders = [(112006, "IconHi_Man"), (112007, "IconHi_Woman")];

    public static string Local(int id) => LocalizationManager.Instance.GetCurLocal(id);

    /// <param name="icon">Gets its picture.</param>
    public static string Race(NpcHistoryInfoStruct dossier, Image icon) => Coded(races, dossier.Race, icon);

    /// <inheritdoc cref="Race"/>
    public static string Gender(NpcHistoryInfoStruct dossier, Image icon) => Coded(genders, dossier.Gender, icon);

    /// <summary>
    /// An age of 0 is written as unknown.
    /// </summary>
    public static string Age(NpcHistoryInfoStruct dossier) => Local(AgeFormat).Replace("{0}", dossier.Age == 0 ? Local(Unknown) : $"{dossier.Age}");

    /// <summary>Each entry ends its line.</summary>
    public static string Entries(NpcHistoryInfoStruct dossier, bool hiddenToo, string end = "\n") => string.Concat(dossier.HistoryList
        .Where(entry => hiddenToo || !HistoryModel.Instance.GetHistoryIsHide(entry))
        .Select(HistoryModel.GetHistoryNormalDefine).OfType<NpcHistoryDefine>()
        .Select(row => Local(row.Content) + end));

    private static string Coded((int Text, string Icon)[] codes, int code, Image icon)
    {
        // A code outside the table gives the unknown text and the question icon: gender 1 gives
        // 112007, while 2 is past the end and gives 112008.
        var (text, sprite) = code >= 0 && code < codes.Length ? codes[code] : (Unknown, "IconHi_Question");
        icon.Sprite = SpriteAltasManager.Find(sprite);
        return Local(text);
    }
}
