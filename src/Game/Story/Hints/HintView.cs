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
    private bool isConfirmed;

    public void Show(BackgroundDialogDefine row) => playing.Routine = Routines.Run(Play(row), this);

    public void Dismiss()
    {
        playing.Stop();
        if (!Object.Active)
            return;
        Object.Active = false;

        // A view that has opened over the hint goes on with the keys, and gives them back itself.
        if (UIManager.Instance is { HaveUIOpenNow: true })
        {
            Log.Info("HintView:当前有其他UI界面打开了，不再切换输入监听类型!");
            return;
        }
        Log.Info("HintView:恢复输入监听类型!");
        InputControl.LeaveUIInput();
    }

    protected override void OnActivate() => VituralInputManager.Instance?.OnHintViewOpenOrClose(true);

    protected override void OnDeactivate() => VituralInputManager.Instance?.OnHintViewOpenOrClose(false);

    protected override void OnFrame()
    {
        // A view that was open over the hint has closed, and left the keys to her.
        if (InputControl.InputPlan is NormalInput)
            InputControl.ChangeUIInputEx();
        isConfirmed |= InputControl.GetAKeyDownInUI() || InputBase.IsClick(0);
    }

    private IEnumerator Play(BackgroundDialogDefine row)
    {
        // A menu may have opened in the frame between the request and this step. What she was to read is not lost by that.
        if (!Object.Active)
            yield return Wait.Until(static () => InputControl.InputPlan is NormalInput);
        InputControl.ChangeUIInputEx();
        var texts = row.MyDialogType switch
        {
            BackDialogType.Loop => row.TextList,
            BackDialogType.Random => [row.TextList[Rng.Int(0, row.TextList.Count)]],
            _ => row.TextList[..1],
        };
        foreach (var text in texts)
        {
            // Switched off and on, its animator opens it anew.
            Object.Active = false;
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

    private IEnumerator LiterallyPrintTask(string whole)
    {
        CloseTipObject.Active = isConfirmed = false;
        for (var typing = Conversation.Type(TextHintContent, whole, TYPER_SPEED_FACTOR); !isConfirmed && typing.MoveNext();)
            yield return null;
        (TextHintContent.Content, CloseTipObject.Active, isConfirmed) = (whole, true, false);
    }
}
