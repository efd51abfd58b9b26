namespace Duskwharf;

// These hold their places in the order of start-up and reset. They have nothing to manage yet.
public sealed class ItemManager : ASingleTonClass<ItemManager>
{
    public void Init() { }

    public void OpenItemView() { }
}

public sealed class HistoryManager : ASingleTonClass<HistoryManager>
{
    public void Init() { }
}

public sealed class CaseReductionDataModule : PlainSingleton<CaseReductionDataModule>
{
    /// <summary>The record of the board in progress, once it has been looked up.</summary>
    public GearReasoningGraphStruct? UnderwayGraphArchiveData { get; set; }
}

public sealed class CaseReductionManager : SceneSingleton<CaseReductionManager>
{
    public void OpenUnderwayGraph() { }

    public void HideGraphMark() { }

    public void ShowGraphMark() { }
}
