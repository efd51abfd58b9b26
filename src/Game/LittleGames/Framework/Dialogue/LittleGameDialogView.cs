/*
 * Runs one dialogue line at a time from Show to its closing. Show looks the row up, records the
 * event owed for it, announces the line and starts _PrintTask; a key, a click or _TimerTask then
 * calls Hide. Hide fills in the rest of the text, calls Show for the next row, or starts
 * HideAfterAnimPlayed, which switches the object off before it tells listeners that the dialogue
 * has closed. These steps share the current row, the chain counter and the owed event.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>The dialogue box of puzzles and boards. It types a line, follows its chain, and gives control back when it has closed.</summary>
[NeedsStates("", "DialogClose")]
public class LittleGameDialogView : Component, IPage
{
    public required Animator ViewAnimator;

    /// <summary>The player character speaks from the left, everybody else from the right.</summary>
    public required DialogObject LeftDialogObject, RightDialogObject;

    public required Text TextDialogContent;

    /// <summary>Shows that the line is complete.</summary>
    public required SceneObject PrintOverTag;

    public AudioSource? AudioDialogStartTip;

    private const float CloseSeconds = 0.34f;

    /// <summary>
    /// While _HideTask runs the box is closing: Hide ignores further calls, and OnDeactivate leaves
    /// the debt to the closing routine.
    /// </summary>
    private readonly Slot _HideTask = new(), _TimerTask = new();
    private readonly SpeakerVoices voices = new();
    private int _NextIndex;
    private DialogDefine? _CurrentDialogDefine;
    /// <summary>
    /// Owed for the events of the line on show, and paid when another line replaces it, when the
    /// box has closed, or when it is switched off early. Payment does not clear the field, so Pay
    /// can be reached again for the same debt.
    /// </summary>
    private Debt? after;

    protected Slot _PrintTask { get; } = new();

    protected string _CurrentPrintText { get; set; } = "";

    /// <param name="isLoadTextCotent">False types what <see cref="_CurrentPrintText"/> holds, in place of the row's text.</param>
    public void Show(int dialogID, bool isLoadTextCotent, bool isPlayTipSound)
    {
        _CurrentDialogDefine = DataConfigContainer.Tables.GetDialogByID(dialogID);
        if (_CurrentDialogDefine is not { } line)
        {
            EventDispatcher.TriggerEvent(OnDialogViewClose);
            return;
        }
        // A closing still under way would switch the box off under the new line, and an old timer
        // would cut that line short.
        _HideTask.Stop();
        _TimerTask.Stop();
        after?.Pay();
        after = line.EventId is [] ? null : EventTreeManager.Instance.Owe(line.EventId);
        TextDialogContent.Content = "";
        Object.Active = true;
        if (isPlayTipSound)
            AudioDialogStartTip?.Play();
        EventDispatcher.TriggerEvent(OnDialogViewOpen);
        EventDispatcher.TriggerEvent(LoseGameControl);
        EventDispatcher.TriggerEvent(OnTargetDialogShow, dialogID);
        Debugger.Log($"ID为[{dialogID}]的对话正在打印!");
        InputControl.TakeKeys<UIInput>(this, isPage: true);
        DialogModel.Instance.ApplyMarks(line);

        PrintOverTag.Active = false;
        if (isLoadTextCotent)
            _CurrentPrintText = LocalizationManager.Instance.GetCurLocal(line.Text);
        _PrintTask.Routine = Routines.Run(PrintContentLiterally(_CurrentPrintText), this);
        ShowSpeaker(line, DataConfigContainer.Tables.GetNpcInfoByID(line.Npcid));
    }

    /// <summary>Completes the line that is being typed; else goes on to the next, or closes.</summary>
    public virtual void Hide()
    {
        if (_PrintTask.Running)
        {
            _PrintTask.Stop();
            (TextDialogContent.Content, PrintOverTag.Active) = (_CurrentPrintText, true);
            return;
        }
        if (_CurrentDialogDefine is not { } line || _HideTask.Running)
            return;
        // With successors [12, 13] and counter 0, row 12 follows; the counter then becomes 1, and
        // returns to 0 if row 12 has at most one successor. Min is needed because a Show from
        // outside does not reset the counter: 2 with a single successor takes entry 0.
        if (line.NextId is [] || DataConfigContainer.Tables.GetDialogByID(line.NextId[Math.Min(_NextIndex, line.NextId.Count - 1)]) is not { } next)
        {
            _HideTask.Routine = Routines.Run(HideAfterAnimPlayed(line), this);
            return;
        }
        PrintOverTag.Active = false;
        Show(next.ID, isLoadTextCotent: true, isPlayTipSound: false);

        // One counter for the whole chain, so what follows a branch depends on how far the chain has run.
        if (++_NextIndex >= next.NextId.Count)
            _NextIndex = 0;
    }

    public void PutAway() => Hide();

    /// <summary>
    /// Switching off this way plays no closing animation and raises neither OnDialogViewClose nor
    /// RecoverGameControl.
    /// </summary>
    public void SetActive(bool isActive) => Object.Active = isActive;

    public void ClearAudioCache() => voices.Forget();

    protected virtual IEnumerator PrintContentLiterally(string dialogContent)
    {
        TextDialogContent.Content = dialogContent;
        yield return Conversation.Type(TextDialogContent, LocalizationManager.Instance.TypeSpeed);
        yield return null;
        PrintOverTag.Active = true;
        if (_CurrentDialogDefine is { AutoNext: true } line)
            _TimerTask.Routine = Routines.Run(KeepTime(line.NextTime), this);
    }

    protected override void OnFrame()
    {
        // Lines with AutoNext ignore keys and clicks here; their timer calls Hide.
        if (_CurrentDialogDefine is { AutoNext: false } && InputControl.HasKeys(Object) && (InputControl.GetAKeyDownInUI() || InputBase.IsClickAnywhere))
            Hide();
    }

    protected override void OnDeactivate()
    {
        _PrintTask.Stop();
        _TimerTask.Stop();

        // Cut short, it counts as read.
        if (!_HideTask.Running)
            after?.Pay();
    }

    private IEnumerator KeepTime(float seconds)
    {
        if (seconds > 0)
            yield return Wait.Seconds(seconds);
        Hide();
    }

    private void ShowSpeaker(DialogDefine line, NpcInfoDefine? speaker)
    {
        var (shown, hidden) = line.IsRole ? (LeftDialogObject, RightDialogObject) : (RightDialogObject, LeftDialogObject);
        (shown.ViewObject.Active, hidden.ViewObject.Active) = (true, false);
        (shown.ObjectIcon.Sprite, shown.ObjectName.Content) = (Conversation.Portrait(line.IconPath), DialogModel.NameOf(speaker));
        voices.Play(line, speaker);
    }

    private IEnumerator HideAfterAnimPlayed(DialogDefine last)
    {
        // Kept apart because a listener of OnDialogViewClose may call Show, which puts the next
        // line's debt into the field.
        var owed = after;
        _PrintTask.Stop();
        ViewAnimator.Play("DialogClose");
        PrintOverTag.Active = false;
        yield return Wait.Seconds(CloseSeconds);
        Object.Active = false;
        voices.Forget();
        (_NextIndex, _CurrentDialogDefine) = (0, null);
        yield return null;

        VituralInputManager.Instance?.OnDialogOpenOrClose(false, !last.AutoNext, last.IsCG);
        EventDispatcher.TriggerEvent(OnDialogViewClose);
        Routines.Run(WaitTwoFrames(), this);
        owed?.Pay();

        // Another line may have come up meanwhile.
        IEnumerator WaitTwoFrames()
        {
            // Despite the name this waits one frame, the second since the box was switched off. If
            // a listener or the paid event opens another line by then, the game stays without
            // control.
            yield return null;
            if (!Object.Active)
                EventDispatcher.TriggerEvent(RecoverGameControl);
        }
    }

    public sealed class DialogObject
    {
        public required SceneObject ViewObject;
        public required Image ObjectIcon;
        public required Text ObjectName;
    }
}
