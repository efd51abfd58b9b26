/*
 * Opens a dialog row by id and announces its text, speaker and unread choices as events, keeping
 * the row as the current one. NextDialog or Call then leaves that row and opens a follower, so
 * Dialog has to come first. A row's events and read marks take effect on leaving it, not on
 * showing it.
 */
using static Duskwharf.EventDispatcher;
using static Duskwharf.GameEvent.DialogSystem;

namespace Duskwharf;

/// <summary>Walks the same rows as <see cref="ConversationManager"/>, for a view that only listens to the bus.</summary>
public sealed class DialogHandle : ASingleTonClass<DialogHandle>
{
    private const int PlayerNpcId = 610109;

    private DialogDefine? _CurDialog;

    private static DialogModel Model => DialogModel.Instance;

    /// <summary>A row with neither text nor choice is passed over to those that follow it.</summary>
    public bool Dialog(int id)
    {
        if (Model.GetDialogState(id))
        {
            Debugger.Log($"Dialog id : {id} is Read State");
            return false;
        }
        // Assigned even when the lookup fails, so an unknown id leaves no current row, while an id
        // already read keeps the previous one.
        if ((_CurDialog = DialogModel.GetNormalDialogDefine(id)) is not { } line)
        {
            Debugger.LogError($"Dialog id : {id} Don't Find Dialog Config Data");
            return false;
        }
        TriggerEvent(OnDialogViewReset);
        if (line.Text != 0 || line.IsChoose)
            Announce(line);
        else
            line.NextId.ForEach(next => Dialog(next));
        return true;
    }

    /// <summary>False when there is no single line to follow.</summary>
    public bool NextDialog()
    {
        // Leaving comes before the count is checked, so the row's events and marks are applied
        // even when this returns false.
        if (Leave() is not [var next])
            return false;
        Dialog(next);
        return true;
    }

    public void Call(int chooseId) => Dialog(Leave()[chooseId]);

    private static void Announce(DialogDefine line)
    {
        var texts = LocalizationManager.Instance;
        if (line.Text != 0)
            TriggerEvent(OnDialogViewSetText, texts.GetCurLocal(line.Text), line.NextId is not []);
        var speaker = HistoryModel.Instance.GetNpcInfoById(line.Npcid == 0 ? PlayerNpcId : line.Npcid, isCreate: true)!;
        TriggerEvent(OnDialogViewSetIcon, line.Npcid == 0, speaker.LittleIcon);
        // The place is taken before read choices are dropped, because Call indexes the full
        // NextId: with the first of three read, the others go out as 1 and 2.
        foreach (var (place, id) in line.NextId.Index().Where(next => line.IsChoose && !Model.GetDialogState(next.Item)))
        {
            if (DialogModel.GetNormalDialogDefine(id) is { } choice)
                TriggerEvent(OnDialogViewAddChooseText, place, texts.GetCurLocal(choice.FlagText));
        }
        TriggerEvent(OnDialogShow, true);
    }

    private List<int> Leave()
    {
        if (_CurDialog is not { } line)
            return [];
        // Marks are set before the caller opens a follower, so a row can close its own follower by
        // marking it read.
        line.EventId.ForEach(NewEventListener.Push);
        Model.ApplyMarks(line);
        return line.NextId;
    }
}
