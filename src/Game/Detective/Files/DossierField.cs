/*
 * Ties each dossier field to the delegates that read its values from a person's row and write its
 * value and visibility into the record, so the fields can be handled as a table. Of gives a list,
 * while Write takes the single value that its caller has chosen.
 */
namespace Duskwharf;

/// <summary>One of the eight things that a file says of somebody: where its value stands in the row and in the record.</summary>
internal sealed record DossierField(
    HistoryType Type,
    Func<NpcInfoDefine, List<int>> Of,
    Action<NpcHistoryInfoStruct, int> Set,
    Action<NpcHistoryInfoStruct, bool> Reveal)
{
    /// <summary>
    /// Two types are named differently from the members they serve: Open_Interest goes with Addr,
    /// and Open_Birthday with Age.
    /// </summary>
    public static readonly DossierField[] All =
    [
        new(HistoryType.Open_Name, row => row.Name, (to, value) => to.Name = value, (to, isShow) => to.NameIsShow = isShow),
        new(HistoryType.Open_FormerName, row => row.FormerName, (to, value) => to.FormerName = value, (to, isShow) => to.FormerNameIsShow = isShow),
        new(HistoryType.Open_Gender, row => row.Gender, (to, value) => to.Gender = value, (to, isShow) => to.GenderIsShow = isShow),
        new(HistoryType.Open_Job, row => row.Job, (to, value) => to.Job = value, (to, isShow) => to.JobIsShow = isShow),
        new(HistoryType.Open_Identity, row => row.Identity, (to, value) => to.Identity = value, (to, isShow) => to.IdentityIsShow = isShow),
        new(HistoryType.Open_Interest, row => row.Addr, (to, value) => to.Addr = value, (to, isShow) => to.AddrIsShow = isShow),
        new(HistoryType.Open_Race, row => row.Race, (to, value) => to.Race = value, (to, isShow) => to.RaceIsShow = isShow),
        new(HistoryType.Open_Birthday, row => row.Age, (to, value) => to.Age = value, (to, isShow) => to.AgeIsShow = isShow),
    ];

    /// <param name="isShow">None leaves it as it is.</param>
    public void Write(NpcHistoryInfoStruct dossier, int value, bool? isShow)
    {
        // The value is stored even if the field stays hidden. False hides the field, and null
        // keeps its former visibility.
        Set(dossier, value);
        if (isShow is { } shown)
            Reveal(dossier, shown);
    }
}
