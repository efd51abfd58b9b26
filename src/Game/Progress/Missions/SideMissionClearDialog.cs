/*
 * Asks the player about missions that are about to go: the text is built from a list of mission
 * ids, typed out, and followed by two answers. Show starts the typing, and both its end and a call
 * to Hide lead to OptionGroup.Open. From then on the group reads the keys and the dialog's own
 * frame handling rests. Picking an answer closes the dialog through Close and then runs the action
 * that was set for that answer.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>Names the side missions that the story is about to drop, and lets the player decide.</summary>
public sealed class SideMissionClearDialog : LittleGameDialogView
{
    [RefersTo<LocalizationDefineDefine>] public int _DialogPrefixID = 110305, _DialogSuffixID = 110306;
    public required SideMissionClearDialogOptionGroup OptionGroup;

    private const int Speaker = 100000101;

    public void Show(List<int> missions)
    {
        var texts = LocalizationManager.Instance;
        // Completed missions are left out, and OfType drops ids for which no mission row is found.
        // Line breaks are taken out of each name, so the titles run on in one line. If none
        // remain, the prefix is followed directly by the suffix.
        var titles = missions.Where(id => !MissionModel.Instance.IsComplate(id)).Select(id => MissionModel.Instance.GetNormalMission(id)).OfType<MissionDefine>()
            .Select(row => $"<color=#F39800>{texts.CurLanguage.Quote(texts.GetCurLocal(row.Name).Replace("<br>", "").ReplaceLineEndings(""))}</color>");
        // Kept in the field because Hide needs the whole text again when it cuts the typing short.
        _CurrentPrintText = texts.GetCurLocal(_DialogPrefixID) + string.Concat(titles) + texts.GetCurLocal(_DialogSuffixID);
        Show(Speaker, isLoadTextCotent: false, isPlayTipSound: true);
    }

    /// <summary>In place of closing, it offers the answers.</summary>
    public override void Hide()
    {
        // Called during typing, this completes the text at once and goes on to open the answers in
        // the same call.
        if (_PrintTask.Running)
        {
            _PrintTask.Stop();
            (TextDialogContent.Content, PrintOverTag.Active) = (_CurrentPrintText, true);
        }
        // Open resets the focus, so calling it while the answers are up would lose the player's
        // choice.
        if (!OptionGroup.Object.Active)
            OptionGroup.Open();
    }

    /// <summary>
    /// The real way out, since Hide only leads to the answers. The group is switched off too, or
    /// the next Hide would take it for open already and offer nothing.
    /// </summary>
    public void Close()
    {
        OptionGroup.Close();
        SetActive(false);
        ClearAudioCache();

        // Those who have hidden for the question come back.
        EventDispatcher.TriggerEvent(OnDialogViewClose);
        EventDispatcher.TriggerEvent(RecoverGameControl);
    }

    public void SetConfirmOptionAction(Action action) => OptionGroup.SetConfirmBtnAction(action);

    public void SetCancelOptionAction(Action action) => OptionGroup.SetCancelBtnAction(action);

    // The answers have keys of their own.
    protected override void OnFrame()
    {
        if (!OptionGroup.Object.Active)
            base.OnFrame();
    }

    protected override IEnumerator PrintContentLiterally(string dialogContent)
    {
        TextDialogContent.Content = dialogContent;
        yield return Conversation.Type(TextDialogContent, LocalizationManager.Instance.TypeSpeed);
        yield return null;
        Routines.Run(Offer(), this);

        // After this routine has ended, or it would count as typing still.
        IEnumerator Offer()
        {
            Hide();
            yield break;
        }
    }
}

/// <summary>The two answers, confirm above cancel.</summary>
public sealed class SideMissionClearDialogOptionGroup : Component
{
    public required SideMissionClearDialogOption ConfirmOptionBtn, CancelOptionBtn;

    /// <summary>
    /// No answer has the focus. The setter keeps this value as it is and does not wrap it.
    /// </summary>
    private const int None = -1;

    /// <summary>
    /// The order counts: 0 is confirm and 1 is cancel, and OnPointerEnter relies on the same
    /// numbers.
    /// </summary>
    private SideMissionClearDialogOption[] Options => [ConfirmOptionBtn, CancelOptionBtn];

    /// <summary>The focus wraps around.</summary>
    [NotData]
    public int OptionIndex
    {
        get;
        set
        {
            field = value == None ? None : Options.Wrap(value);
            for (var i = 0; i < Options.Length; i++)
                Options[i].ViewStatus = i == field ? SideMissionClearDialogOption.Status.Focus : SideMissionClearDialogOption.Status.Normal;
        }
    } = None;

    public void Open()
    {
        Object.Active = true;
        // With no focus the A key does nothing, so a press meant for the text cannot answer by
        // accident.
        OptionIndex = None;
        InputControl.TakeKeys<GamePlaySystemInput>(this);
    }

    public void Close() => Object.Active = false;

    /// <summary>
    /// Replaces the former action. Close does not clear it, so it stays for the next showing unless
    /// it is set again.
    /// </summary>
    public void SetConfirmBtnAction(Action action) => ConfirmOptionBtn.OnclickAction = action;

    public void SetCancelBtnAction(Action action) => CancelOptionBtn.OnclickAction = action;

    protected override void OnFrame()
    {
        // Going up from 0 gives -1, which the setter would take for None, so it is wrapped to 1
        // here first. Going down needs no such care: None becomes 0, and 2 is wrapped by the
        // setter.
        if (InputControl.GetUpAxisSingleTimeInGamePlaySystem() && OptionIndex != None)
            OptionIndex = Options.Wrap(OptionIndex - 1);
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            OptionIndex++;
        else if (OptionIndex != None && InputControl.GetAKeyDownInGamePlaySystem())
            Options[OptionIndex].OnClick();
    }
}

public sealed class SideMissionClearDialogOption : Component, IPointerEnter, IPointerClick
{
    /// <summary>Shown while it has the focus.</summary>
    public required SceneObject SelectMark;

    public enum Status
    {
        Normal,
        Focus,
    }

    public Action? OnclickAction { get; set; }

    [NotData]
    public Status ViewStatus
    {
        get;
        set => SelectMark.Active = (field = value) == Status.Focus;
    }

    public void OnPointerEnter(PointerInfo pointer)
    {
        var group = Object.GetAbove<SideMissionClearDialogOptionGroup>()!;
        group.OptionIndex = group.ConfirmOptionBtn == this ? 0 : 1;
    }

    public void OnPointerClick(PointerInfo pointer) => OnClick();

    public void OnClick()
    {
        // Closing comes first, so that whatever the action opens or changes is not undone by the
        // close and its events. Without an action the answer merely closes the dialog.
        Object.GetAbove<SideMissionClearDialog>()!.Close();
        OnclickAction?.Invoke();
    }
}
