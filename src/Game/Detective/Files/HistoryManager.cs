namespace Duskwharf;

public sealed class HistoryManager : ASingleTonClass<HistoryManager>
{
    public void Init() { }

    public void OpenHistoryView() => Unbuilt.Skip("the files on people");

    public void SetHistoryIsOpen(int historyId, bool isOpen) => Unbuilt.Skip("dossier entry", historyId);

    public void SetNpcHistoryItemIsShow(int npcId, HistoryType field, bool isShow) => Unbuilt.Skip("dossier field", field);

    public void OverrideNpcInfo(int oldNpcId, int newNpcId) => Unbuilt.Skip("replacing dossier", oldNpcId);

    public void AddNpcInfo(int npcId, List<int> events, bool isShow) => Unbuilt.Skip("dossier", npcId);
}
