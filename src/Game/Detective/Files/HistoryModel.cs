namespace Duskwharf;

public sealed class HistoryModel : PlainSingleton<HistoryModel>
{
    /// <summary>The dossiers that the player has been given.</summary>
    public List<NpcHistoryInfoStruct> GetAllRequiredHistory() =>
        ArchiveManager.Instance.MainArchive.HistoryGame?.NpcHistoryDataList.FindAll(dossier => dossier.IsShow) ?? [];
}
