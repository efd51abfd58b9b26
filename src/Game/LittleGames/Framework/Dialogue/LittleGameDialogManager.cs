using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>Shows the lines that puzzles and boards ask for, in a box of their own.</summary>
public sealed class LittleGameDialogManager : SceneSingleton<LittleGameDialogManager>
{
    public required LittleGameDialogView GameDialogView;

    /// <summary>Does nothing: it listens again by itself after a reset.</summary>
    public void Init() { }

    /// <summary>A line that does not exist counts as read at once.</summary>
    public void DisplayDialog(int dialogID)
    {
        if (DataConfigContainer.Tables.GetDialogByID(dialogID) is not { } line)
        {
            Log.Error($"There is no Dialog row {dialogID} for a puzzle to show.");
            EventDispatcher.TriggerEvent(OnDialogViewClose);
            return;
        }

        // Whoever asked to leave just then reads first: both at once would have kept the keys from each other.
        CommonlyUseExitView.Instance?.Hide();
        GiveButtonsBack();
        GameDialogView.Show(dialogID, isLoadTextCotent: true, isPlayTipSound: true);
        VituralInputManager.Instance?.OnDialogOpenOrClose(true, line.AutoNext, line.IsCG);
    }

    /// <summary>Until it has been read, with all that follows on it.</summary>
    public IEnumerator Say(int dialogID)
    {
        DisplayDialog(dialogID);
        yield return Wait.Until(() => !GameDialogView.Object.Active);

        // Whoever listens for its end is told in the next frame.
        yield return null;
    }

    /// <summary>For whatever goes while a line of it is shown: nobody waits for the end.</summary>
    public void BreakOff()
    {
        GiveButtonsBack();
        GameDialogView.SetActive(false);
    }

    protected override void OnListen()
    {
        Listen<int>(DisplayDialogView, DisplayDialog);
        Listen(GameEvent.GameSystem.OnResetGameManager, BreakOff);
    }

    // Also when the next line takes the place of one that has not been read to its end.
    private void GiveButtonsBack()
    {
        if (GameDialogView.Object.Active)
            VituralInputManager.Instance?.OnDialogOpenOrClose(false, isAutoNext: true, isCgDialog: false);
    }
}
