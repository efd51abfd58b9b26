namespace Duskwharf.LevelEdit;

/// <summary>What is shown over a table: how to leave it, and a bubble for what is said of a thing.</summary>
public sealed class TableUI : ManagedView
{
    public required Button CloseBtn;
    public SceneObject? ExitDialog;
    public required SceneObject TableTalkGO;
    public required TableTalk MyTableTalk;
    public required Animator MyTalkAnimator;
    public string OpenAnimName = "", CloseAnimName = "";

    /// <summary>Shown once a key or click puts the line away. Before that, a hasty one would leave it unread.</summary>
    public SceneObject? NextMark;

    public const float SecondsToRead = 1;

    private readonly Slot CloseTask = new();

    public override void Show(bool isPlayTween, object[] param)
    {
        InputControl.TakeKeys<TableInput>(this);
        base.Show(isPlayTween, param);
    }

    public void ShowTalk(int textId)
    {
        // Or the close of the line before would hide this one.
        CloseTask.Stop();
        TableTalkGO.Active = true;
        MyTalkAnimator.Play(OpenAnimName);
        MyTableTalk.SetText(LocalizationManager.Instance.GetCurLocal(textId));
        NextMark?.Active = false;
        CancelLater();
        Later(SecondsToRead, () => NextMark?.Active = true);
    }

    public void HideTalk()
    {
        if (!CloseTask.Running)
            CloseTask.Routine = Routines.Run(Close(), this);
    }

    public void ShowExitDialog(bool isShown) => ExitDialog?.Active = isShown;

    protected override void OnCreate() => CloseBtn.Clicked.Add(() => (InputControl.InputPlan as TableInput)?.Cancel());

    protected override void OnListen()
    {
        Listen<int>(GameEvent.TableUI.OnOpenTalkTableUI, ShowTalk);
        Listen(GameEvent.TableUI.OnCloseTalkTableUI, HideTalk);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        MyTableTalk.SetText("");
        TableTalkGO.Active = false;
    }

    private IEnumerator Close()
    {
        MyTalkAnimator.Play(CloseAnimName);
        yield return Def.Time.SECOND_1;
        TableTalkGO.Active = false;
    }
}

public sealed class TableTalk : Component
{
    public required Text TalkText;

    public void SetText(string text) => TalkText.Content = text;
}
