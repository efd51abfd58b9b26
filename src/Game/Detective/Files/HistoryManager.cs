/*
 * Passes calls about dossiers and their entries on to HistoryModel, which holds them, and adds
 * what the screen needs: tips, the folder's list, and the events that fill and show the history
 * view. Init has to come before the rest, because it loads the model's maps from the save and
 * starts listening for the view's input handler.
 */
using static Duskwharf.GameEvent.HistorySystem;

namespace Duskwharf;

/// <summary>The door to the files: what the story tells of people and papers comes in here.</summary>
public sealed class HistoryManager : ASingleTonClass<HistoryManager>
{
    private Func<bool>? _ViewInputHandleCall;

    public void Init()
    {
        // Taken off first, so that a second Init doesn't leave the handler registered twice.
        EventDispatcher.UnRegEventListener<Func<bool>>(OnHistorySetViewInputHandleCall, SetViewInputHandleCall);
        EventDispatcher.RegEventListener<Func<bool>>(OnHistorySetViewInputHandleCall, SetViewInputHandleCall);
        HistoryModel.Instance.Init();
    }

    /// <summary>Announces it also when she has it already.</summary>
    public void AddNpcInfo(int npcId, List<int> itemCloseTriggerEvt, bool isShow)
    {
        // isShow counts only when the file is created; one she has already keeps its own.
        if (!HistoryModel.Instance.AddNpcHistoryInfo(npcId, isShow))
            return;
        TipsManager.Instance.AddNpcInfo(npcId);
        FileSystemView.Instance?.CategoryItemListView.OnNewFileAcquire(npcId);
    }

    public void SetHistoryIsOpen(int history, bool isOpen) => HistoryModel.Instance.SetHistoryIsHide(history, !isOpen);

    public void SetNpcHistoryItemIsShow(int npcId, HistoryType type, bool isShow) => HistoryModel.Instance.SetNpcHistoryItemIsShow(npcId, type, isShow);

    public void OverrideNpcInfo(int oldNpcId, int newNpcId) => HistoryModel.Instance.OverrideNpcHistoryInfo(oldNpcId, newNpcId);

    public void SetNpcHistoryHot(int npcId, bool isHot) => HistoryModel.Instance.SetNpcHistoryHot(npcId, isHot);

    public void SetNpcHistoryNew(int npcId, bool isNew) => HistoryModel.Instance.SetNpcHistoryNew(npcId, isNew);

    /// <summary>
    /// Asking can write: an entry without a state gets one from its row. One without a row counts
    /// as hidden.
    /// </summary>
    public bool GetHistoryIsHide(int historyId) => HistoryModel.Instance.GetHistoryIsHide(historyId);

    public void OpenHistoryView()
    {
        // The people go first, so the view has its list before it is enabled.
        EventDispatcher.TriggerEvent(OnHistoryViewInit, HistoryModel.Instance.GetAllShowNpcInfo());
        EventDispatcher.TriggerEvent(OnHistoryViewSetEnable, true);
    }

    public void CloseHistoryView() => EventDispatcher.TriggerEvent(OnHistoryViewSetEnable, false);

    /// <summary>
    /// True while no handler has been set.
    /// </summary>
    public bool ViewInputHandle() => _ViewInputHandleCall?.Invoke() ?? true;

    private void SetViewInputHandleCall(Func<bool> call) => _ViewInputHandleCall = call;
}
