namespace Duskwharf;

// These hold their places in the order of start-up and of an event's effects. They have nothing to manage yet.
public sealed class HistoryManager : ASingleTonClass<HistoryManager>
{
    public void Init() { }

    public void SetHistoryIsOpen(int historyId, bool isOpen) => Unbuilt.Skip("dossier entry", historyId);

    public void SetNpcHistoryItemIsShow(int npcId, HistoryType field, bool isShow) => Unbuilt.Skip("dossier field", field);

    public void OverrideNpcInfo(int oldNpcId, int newNpcId) => Unbuilt.Skip("replacing dossier", oldNpcId);

    public void AddNpcInfo(int npcId, List<int> events, bool isShow) => Unbuilt.Skip("dossier", npcId);
}

public sealed class HistoryModel : PlainSingleton<HistoryModel>
{
    /// <summary>The dossiers that the player has been given.</summary>
    public List<NpcHistoryInfoStruct> GetAllRequiredHistory() =>
        ArchiveManager.Instance.MainArchive.HistoryGame?.NpcHistoryDataList.FindAll(dossier => dossier.IsShow) ?? [];
}

public sealed class FileSystemView : SceneSingleton<FileSystemView>
{
    public bool IsHaveNewFiles => false;

    public void Open() => Unbuilt.Skip("the files");
}

public sealed class AlbumSystemView : SceneSingleton<AlbumSystemView>
{
    public void Open() => Unbuilt.Skip("the album");
}

public sealed class InquirySystemManager : PlainSingleton<InquirySystemManager>
{
    public void OpenInquiryByID(int inquiryId) => Unbuilt.Skip("investigation", inquiryId);
}

public sealed class FingerprintDataModule : PlainSingleton<FingerprintDataModule>
{
    public void OnPrintObtain(int printId) => Unbuilt.Skip("fingerprint", printId);
}

public sealed class CaseReductionDataModule : PlainSingleton<CaseReductionDataModule>
{
    /// <summary>The record of the board in progress, once it has been looked up.</summary>
    public GearReasoningGraphStruct? UnderwayGraphArchiveData { get; set; }

    public void OnGearObtain(int gearId) => Unbuilt.Skip("gear", gearId);
}

public sealed class CaseReductionManager : SceneSingleton<CaseReductionManager>
{
    /// <summary>The board that is open.</summary>
    public Component? UnderwayCaseView;

    public void OpenUnderwayGraph() { }

    public void HideGraphMark() { }

    public void ShowGraphMark() { }
}
