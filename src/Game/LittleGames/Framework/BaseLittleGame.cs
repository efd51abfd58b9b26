using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// The full protocol of a puzzle: a line before it, control while nothing lies over it, and the keys to leave and to start again.
/// A puzzle says what it does at each step. Its dialogues and keys have files of their own.
/// </summary>
public abstract partial class BaseLittleGame : BaseHelpGame
{
    private bool _IsLoseControl;

    public override bool IsMoving => _IsLoseControl;

    protected LittleGameDefine _GameDefine => Config;

    /// <summary>The on-screen keys, if the template has them.</summary>
    protected LittleGameMouseOperView? _MouseOperView { get; private set; }

    /// <summary>True also while anything lies over the puzzle.</summary>
    [NotData]
    public virtual bool IsLoseControl
    {
        get => IsSolved || IsUIOpen || _IsLoseControl || !InputControl.IsOnTop(Object);
        set
        {
            // Once it is solved, nothing gives it back.
            value |= IsSolved;
            Debugger.Log("IsLoseControl:" + value);
            EnableBtn(!value);
            if (value == _IsLoseControl)
                return;
            _IsLoseControl = value;
            _MouseOperView?.IsLoseControl = value;
            if (value)
            {
                OnControlLosed();
                return;
            }
            _MouseOperView?.IsInvalid = false;
            OnControlRecover();
        }
    }

    /// <summary>A dialogue or view of its own lies over the puzzle.</summary>
    [NotData]
    public virtual bool IsUIOpen
    {
        get;
        set
        {
            // Control is asked for through this too, so it must be right before anybody is told.
            field = value;
            IsLoseControl = value;
        }
    }

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        SetUp(def, templateId);
        DisplayStartDialog(OnGameStarted);
    }

    /// <summary>All that comes before the first line. A puzzle that begins in another way calls it by itself.</summary>
    protected void SetUp(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        TakeKeys();
        MouseOperViewInitialize();
        GameInitialize();
    }

    /// <summary>For a puzzle that reads other keys than most.</summary>
    protected virtual void TakeKeys() => InputControl.TakeKeys<GamePlaySystemInput>(this);

    /// <summary>Sets the puzzle up. Runs before the first line is shown.</summary>
    protected abstract void GameInitialize();

    /// <summary>Play begins.</summary>
    protected virtual void OnGameStarted() { }

    /// <summary>The puzzle's own keys. Called in every frame in which it has control.</summary>
    protected abstract void GameInputHandle();

    /// <summary>The player wants to begin anew.</summary>
    protected abstract void OnGameReset();

    protected virtual void OnControlLosed() { }

    protected virtual void OnControlRecover() { }

    protected virtual void MouseOperViewInitialize()
    {
        _MouseOperView = Object.GetBelow<LittleGameMouseOperView>();
        _MouseOperView?.Initialize();
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Quit, OpenGameExitView);
    }

    protected virtual void OpenGameExitView() => LittleGameViewEx.AskToLeave();

    protected override void OnSolved() => IsLoseControl = true;

    protected override void OnListen()
    {
        Listen(OnDialogViewClose, OnDialogClosed);
        Listen(GameEvent.LittleGameSystem.RecoverGameControl, RecoverGameControl);
        CatchUpWithDialog();
    }
}
