using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Plays a chain of Dialog rows. It is opened with the id of the first as its data.</summary>
public sealed class ConversationManager : ManagedView
{
    // A press so soon after the last letter was meant to hurry the line, and must not skip it. Nor must the second click of a double one.
    private const float HurryGrace = 0.2f;

    /// <summary>The ordinary bubble, and that of cut-scenes.</summary>
    public required Conversation MyConversation, MyCGConversation;

    public AudioSource? AudioDialogStartTip;

    private static readonly PerWorld<ConversationManager?> speaking = new();

    private readonly Slot InputTask = new();
    private readonly SpeakerVoices voices = new();
    private Conversation? _CurrentConversation;
    private Action? giveButtonsBack;
    private List<int> eventsOnClose = [];
    private int firstLine;
    private SceneObject? partner;

    /// <summary>The line that is shown.</summary>
    public DialogDefine? CurrentDialog { get; private set; }

    /// <summary>Who stands in the level and says the line that is shown, or has said the last one before her own. Of two, whoever is nearer to her.</summary>
    public static SceneObject? Partner => speaking.Value?.partner is { ActiveInScene: true } figure ? figure : null;

    public static bool IsSheSpeaking => speaking.Value?.CurrentDialog is { IsRole: true };

    private static DialogModel Model => DialogModel.Instance;

    /// <summary>
    /// For the story. It lies over whatever she plays or looks at, but waits until what is being said has been said, and what she reads
    /// or is asked has been closed: cut short, neither would push its events.
    /// </summary>
    public static void Say(int dialogID) => GoOn(dialogID, dialogID);

    /// <summary>The rest of a talk. One that is still to come is not begun a second time, as by a level that she comes back to.</summary>
    /// <param name="first">Its first line; 0 if nobody knows that any more.</param>
    public static void GoOn(int first, int line)
    {
        if (first != 0 && EventTreeManager.Instance.ToCome?.TalkList.Contains(first) == true)
            return;
        EventTreeManager.Instance.When(
            static () => speaking.Value is null && !InputControl.IsAtAPage,
            () =>
            {
                UIManager.Instance?.OpenUI(UIType.UI_DIALOG, line, isSaveCurUI: true);
                speaking.Value?.Remember(first);
            },
            story => Note(story, first, line));
    }

    /// <summary>For a save: that line, and what follows it, are still to be said.</summary>
    public static void Note(StoryToCome story, int first, int line)
    {
        story.TalkList.Add(first);
        story.DialogList.Add(line);
    }

    public override void Show(bool isPlayTween, object[] param)
    {
        base.Show(isPlayTween, param);
        InputControl.TakeKeys<DialogInput>(this);
        Announce(true);
    }

    public override void Hide(bool isPlayTween)
    {
        base.Hide(isPlayTween);
        Announce(false);
    }

    public override void UpdateUI(object? data, object[] param)
    {
        if (data is int dialogID)
            StartTalk(dialogID);
    }

    /// <summary>Takes the place of a conversation that is running. One that is read, or has no row, only closes the view.</summary>
    public void StartTalk(int dialogID)
    {
        // One that was already closing has earned its events.
        PushEventOnClose();
        var first = Model.GetDialogState(dialogID) ? null : DialogModel.GetNormalDialogDefine(dialogID);
        if (first is null && !Model.GetDialogState(dialogID))
            Debugger.LogWarning($"未找到对话,ID : {dialogID}");
        if (first is not null)
            Begin(first);
        InputTask.Routine = RunNow(Talk(first));
        EventTreeManager.Instance.Await(InputTask.Routine, NoteRest);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Global.Init?.OnUIStatus(true);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        InputTask.Stop();
        speaking.Value = null;
        LeaveButtons();
        voices.Forget();
        MyConversation.Object.Active = MyCGConversation.Object.Active = false;
        (CurrentDialog, eventsOnClose) = (null, []);
        Global.Init?.OnUIStatus(false);
    }

    private static void Announce(bool isShown)
    {
        EventDispatcher.TriggerEvent(GameEvent.DialogSystem.OnDialogShow, isShown);
    }

    // Some only stand there, and cannot be talked to: their portrait is named like what they wear.
    private static SceneObject? FigureOf(DialogDefine line)
    {
        if (LevelManager.Instance.GetNowLevel() is not { } level)
            return null;
        var figures = level.AllBelow<NPCBase>().FindAll(npc => npc.NpcId == line.Npcid).ConvertAll(static npc => npc.Object);
        if (figures is [])
            figures = level.AllBelow<Outfit>().FindAll(outfit => outfit.IsOn(line.IconPath)).ConvertAll(static outfit => outfit.Object);
        return figures.MinBy(static figure => Vector3.Distance(figure.Position, RoleManager.Instance?.GetRole()?.GetPosition() ?? default));
    }

    private static bool IsOptionAllReaded(DialogDefine line) => line.NextId is [_, _, ..] && line.NextId.TrueForAll(Model.GetDialogState);

    private static DialogDefine? Following(DialogDefine line)
    {
        if (line.NextId is not [var id, ..] || Model.GetDialogState(id))
            return null;
        var next = DialogModel.GetNormalDialogDefine(id);
        if (next is null)
            Debugger.Log("未找到下一句对话");
        return next;
    }

    // Whoever has answered her before a save is still in the picture.
    private void Remember(int first)
    {
        firstLine = first;
        if (CurrentDialog?.ID != first && DialogModel.FirstAnswer(first) is { } answer)
            partner ??= FigureOf(answer);
    }

    private void Begin(DialogDefine first)
    {
        (speaking.Value, firstLine, partner) = (this, first.ID, null);
        HintManager.Instance?.ForceClose();
        AudioDialogStartTip?.Play();
        NoteBookSystemManager.Instance?.BeginGroup();
        LeaveButtons();
        var isInMovie = MovieScenesManager.IsInMovie;
        VituralInputManager.Instance?.OnDialogOpenOrClose(true, first.AutoNext, first.IsCG, isInMovie);
        giveButtonsBack = () => VituralInputManager.Instance?.OnDialogOpenOrClose(false, !first.AutoNext, first.IsCG, isInMovie);
    }

    private IEnumerator Talk(DialogDefine? line)
    {
        while (line is not null && !IsOptionAllReaded(line))
        {
            yield return InputListen(line, ShowTalk(line));
            if (IsOptionAllReaded(line))
                break;
            if (line.NextId is [_, _, ..])
            {
                // A choice is never shown as a line: its first follower is the answer.
                yield return Choose(line, picked => line = picked);
                Model.ApplyMarks(line);
            }
            var next = Following(line);
            if (next is null)
                eventsOnClose = line.EventId;
            else
                line.EventId.ForEach(NewEventListener.Push);
            line = next;
        }
        eventsOnClose = line?.IsReadEventID ?? eventsOnClose;
        speaking.Value = null;
        if (_CurrentConversation is { Object.Active: true } bubble)
            yield return bubble.CloseAnim();
        if (!IsActive)
            yield return Wait.Until(() => IsActive);

        var events = eventsOnClose;
        UIManager.Instance!.HideCurUI();
        events.ForEach(NewEventListener.Push);
    }

    private Conversation ShowTalk(DialogDefine line)
    {
        NoteBookSystemManager.Instance?.AddItem(line.ID);
        var bubble = line.IsCG ? MyCGConversation : MyConversation;
        if (bubble != _CurrentConversation)
            _CurrentConversation?.Object.Active = false;
        (CurrentDialog, _CurrentConversation, partner) = (line, bubble, line.IsRole ? partner : FigureOf(line));

        var name = DataConfigContainer.Tables.GetNpcInfoByID(line.Npcid);
        bubble.SetConversationData(line, DialogModel.NameOf(name));
        voices.Play(line, name);
        Model.ApplyMarks(line);
        return bubble;
    }

    // It begins with a frame's wait, so the press that has brought this line is not taken for the next.
    private IEnumerator InputListen(DialogDefine line, Conversation bubble)
    {
        var hurriedAt = double.MinValue;
        while (true)
        {
            yield return null;
            if (!InputControl.IsOnTop(Object) || !(line.AutoNext ? bubble.TypeOverTime >= line.NextTime : InputControl.GetDialogNextKeyDown()))
                continue;
            if (bubble.IsTyping)
            {
                bubble.TypeOver();
                hurriedAt = Clock.Now;
            }
            else if (line.AutoNext || Clock.TimeScale == 0 || (bubble.TypeOverTime is < 0 or >= HurryGrace && !(Mouse.Down(0) && Clock.Now - hurriedAt < HurryGrace)))
            {
                yield break;
            }
        }
    }

    private IEnumerator Choose(DialogDefine line, Action<DialogDefine> onPicked)
    {
        var choices = line.NextId.Where(id => !Model.GetDialogState(id)).Select(id => DialogModel.GetNormalDialogDefine(id) ?? new()).ToList();
        var labels = choices.ConvertAll(choice => new OptionInfo { Discription = choice.FlagText, EventID = choice.ID });
        int? picked = null;
        _CurrentConversation!.NextDialogMark.Active = false;
        OptionView.Open(UIType.UI_OPTIONGROUP_TALK, labels, _CurrentConversation.Object.Position.XY, index => picked = index);
        yield return Wait.Until(() => picked is not null && IsActive);
        line.EventId.ForEach(NewEventListener.Push);
        onPicked(choices[picked!.Value]);
    }

    // While its last line closes, only the events are left.
    private void NoteRest(StoryToCome story)
    {
        if (speaking.Value == this && CurrentDialog is { } line)
            Note(story, firstLine, line.ID);
        else
            story.EventList.AddRange(eventsOnClose);
    }

    private void PushEventOnClose()
    {
        eventsOnClose.ForEach(NewEventListener.Push);
        eventsOnClose = [];
    }

    private void LeaveButtons()
    {
        giveButtonsBack?.Invoke();
        giveButtonsBack = null;
    }
}
