/*
 * Plays one hint row as a coroutine: for each chosen text it restarts the object, types the text,
 * waits for a confirmation and plays the closing animation. HintManager calls Show, then waits
 * until the object is inactive before it shows the next row. OnFrame sets isConfirmed, and the
 * coroutine reads and clears it. The row's events are pushed only when the coroutine reaches its
 * end; a Dismiss from outside stops it before that.
 */
namespace Duskwharf;

/// <summary>Types a hint out. Confirming first completes the text, and then goes on to the next or closes.</summary>
public sealed class HintView : Component
{
    private const float TYPER_SPEED_FACTOR = 12;
    private const float CloseSeconds = 0.217f;
    private const string CLOSE_ANIM_NAME = "HintClose";

    public required Animator ViewAnimator;
    public required Text TextHintContent;

    /// <summary>Invites the player to go on.</summary>
    public required SceneObject CloseTipObject;

    private readonly Slot playing = new();
    private readonly Dictionary<int, List<int>> said = [];
    private bool isConfirmed;

    /// <summary>What is shown, or was shown last.</summary>
    public BackgroundDialogDefine Row { get; private set; } = new();

    public void Show(BackgroundDialogDefine row)
    {
        Row = row;
        Object.Active = true;
        InputControl.TakeKeys<UIInput>(this, isPage: true);
        playing.Routine = RunNow(Play(row));
    }

    public void Dismiss()
    {
        playing.Stop();
        if (!Object.Active)
            return;
        Object.Active = false;
        Log.Info(UIManager.Instance is { HaveUIOpenNow: true } ? "HintView:当前有其他UI界面打开了，不再切换输入监听类型!" : "HintView:恢复输入监听类型!");
    }

    protected override void OnActivate() => VituralInputManager.Instance?.OnHintViewOpenOrClose(true);

    protected override void OnDeactivate() => VituralInputManager.Instance?.OnHintViewOpenOrClose(false);

    /// <summary>
    /// A press is kept until the coroutine clears it. It is cleared once typing ends, so the press
    /// that completes a text does not also close it.
    /// </summary>
    protected override void OnFrame() => isConfirmed |= InputControl.HasKeys(Object) && (InputControl.GetAKeyDownInUI() || InputBase.IsClickAnywhere);

    private IEnumerator Play(BackgroundDialogDefine row)
    {
        var texts = row.MyDialogType switch
        {
            BackDialogType.Loop => row.TextList,
            BackDialogType.Random => [PickAnother(row)],
            _ => row.TextList[..1],
        };
        foreach (var text in texts)
        {
            // Switched off and on, its animator opens it anew.
            Object.Active = false;
            // No yield lies between the two switches, so HintManager does not take the first for
            // the end of the hint.
            Object.Active = true;
            yield return LiterallyPrintTask(LocalizationManager.Instance.GetCurLocal(text));
            yield return Wait.Until(() => isConfirmed);
            ViewAnimator.Play(CLOSE_ANIM_NAME);
            yield return Wait.Seconds(CloseSeconds);
        }
        EventDispatcher.TriggerEvent(GameEvent.HintView.OnHintViewClose);
        row.EventId.ForEach(NewEventListener.Push);
        Dismiss();
    }

    // None comes again before she has read them all, nor twice in a row.
    private int PickAnother(BackgroundDialogDefine row)
    {
        if (!said.TryGetValue(row.ID, out var before))
            said[row.ID] = before = [];
        var others = row.TextList.FindAll(text => !before.Contains(text));
        if (others is [])
        {
            // The last text must be read before the list is cleared. With texts 1, 2, 3 all shown
            // and 3 the latest, the choice is 1 or 2; if 1 is picked, the next choice is 2 or 3. A
            // row with a single text leaves nothing here, and that text is repeated.
            others = row.TextList.FindAll(text => text != before[^1]);
            before.Clear();
        }
        var text = others is [] ? row.TextList[0] : others[Rng.Int(0, others.Count)];
        before.Add(text);
        return text;
    }

    private IEnumerator LiterallyPrintTask(string whole)
    {
        CloseTipObject.Active = isConfirmed = false;
        TextHintContent.Content = whole;
        for (var typing = Conversation.Type(TextHintContent, TYPER_SPEED_FACTOR); !isConfirmed && typing.MoveNext();)
            yield return null;
        (TextHintContent.Typed, CloseTipObject.Active, isConfirmed) = (null, true, false);
    }
}
