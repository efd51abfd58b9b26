namespace Duskwharf;

public sealed class CaseReductionManager : SceneSingleton<CaseReductionManager>
{
    /// <summary>The board that is open.</summary>
    public Component? UnderwayCaseView;

    public void OpenUnderwayGraph() { }

    public void HideGraphMark() { }

    public void ShowGraphMark() { }
}
