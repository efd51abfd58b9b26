using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>One of the four steps into the head. It has a line at its start and one at its end, and plays what is seen between.</summary>
public abstract class RobotSkullGameStage : GameComponent
{
    public required Animator GameStageAnimator;

    /// <summary>0 without a line.</summary>
    [RefersTo<DialogDefine>] public int StageStartDialogID, StageCompleteDialogID;

    /// <summary>Says how it works, while it is played.</summary>
    public SceneObject? OperationTip;

    /// <summary>Not 0 if the row has a help text of its own for it.</summary>
    [RefersTo<LocalizationDefineDefine>] public int HelpViewTextID;

    /// <summary>Keys of its own on the strip, if it has any.</summary>
    public LittleGameMouseOperView? MouseOperView;

    private bool hearsDialogs;
    private int _CurDisplayDialogID;

    protected enum StageDialogType
    {
        StageStartDialog,
        StageCompletedDialog,
    }

    [NotData]
    public RobotSkullGame GameManager { get; set; } = null!;

    /// <summary>Sets it up. Runs once, before the first stage begins.</summary>
    public virtual void Initialize() => MouseOperView?.Initialize();

    public abstract void OnStageStart();

    /// <summary>Its own keys. Called in every frame in which it has control.</summary>
    public virtual void InputHandle() { }

    public virtual void OnControlLosed() => MouseOperView?.IsLoseControl = true;

    public virtual void OnControlRecover()
    {
        MouseOperView?.IsLoseControl = false;
        MouseOperView?.IsInvalid = false;
    }

    public virtual void OnUIOpened() => MouseOperView?.IsInvalid = true;

    public virtual void Reset() { }

    protected abstract void OnStageStartDialogClose();

    protected abstract void OnStageCompleteDialogClose();

    protected void RegisteEvent() => hearsDialogs = true;

    protected static IEnumerator WaitForAnimPlayOver(Animator? animator) => AnimatorUtil.WaitForAnimPlayOver(animator);

    /// <summary>Goes on at once where there is no line.</summary>
    protected void DisplayDialog(int dialogID, StageDialogType type)
    {
        if (dialogID != 0)
        {
            GameManager.OpenUI();
            _CurDisplayDialogID = dialogID;
            EventDispatcher.TriggerEvent(DisplayDialogView, dialogID);
        }
        else if (type == StageDialogType.StageStartDialog)
        {
            OnStageStartDialogClose();
        }
        else
        {
            OnStageCompleteDialogClose();
        }
    }

    protected override void OnListen() => Listen(GameEvent.LittleGameSystem.OnDialogViewClose, OnDialogViewClose);

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        hearsDialogs = false;
    }

    private void OnDialogViewClose()
    {
        if (!hearsDialogs)
            return;
        GameManager.IsUIOpen = false;

        // Other lines may follow, and must not count as this one.
        (var closed, _CurDisplayDialogID) = (_CurDisplayDialogID, 0);
        if (closed == 0)
            return;
        if (closed == StageStartDialogID)
            OnStageStartDialogClose();
        else if (closed == StageCompleteDialogID)
            OnStageCompleteDialogClose();
    }
}
