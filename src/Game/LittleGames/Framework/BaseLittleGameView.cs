using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A puzzle of widgets that are pressed, and whose result is checked in one go. It must stand on a canvas: it destroys
/// itself when it is switched off, and in the 2D layer that would be at its start.
/// </summary>
public abstract class BaseLittleGameView : GameComponent, IStartLittleGame
{
    private int _CurrentDialogIndex;
    private bool isAsked;

    protected LittleGameDefine _CurrentGameDefine { get; set; } = new();

    /// <summary>What follows each line, by its place in the row's list.</summary>
    protected Dictionary<int, Action> _DialogCallbacks { get; } = [];

    [NotData]
    public virtual bool IsLoseControl
    {
        get => field || isAsked;
        set
        {
            IsMoving = field = value;
            OnGameControlModify(IsLoseControl);
        }
    }

    public Debt? Owed { get; private set; }

    public bool IsMoving { get; private set; }

    public bool AsksBeforeLeaving => _CurrentGameDefine.SuccTriggerEvent is [_, ..];

    /// <summary>What is seen of it when it is solved; none where that has been seen already.</summary>
    protected abstract IEnumerator? GamePassEffectTask { get; }

    private bool TakesInput => !IsLoseControl && Owed is null && InputControl.IsOnTop(Object);

    public virtual void StartLittleGame(LittleGameDefine def, int templateId)
    {
        _CurrentGameDefine = def;
        Initialize();
        if (def.DialogTextList is [])
            return;

        // Said once, and read from then on.
        _DialogCallbacks[0] = OnInitiallyDialogViewClose;
        Say(0, PlayerSys.Instance.TakeFirstLine(def));
    }

    public virtual void ExitLittleGame() => LittleGameViewEx.AskToLeave();

    public void OnWidgetEnter<T>(T widget)
        where T : BaseLittleGameWidget
    {
        if (TakesInput)
            WidgetEnterHandle(widget);
    }

    public void OnWidgetClick<T>(T widget)
        where T : BaseLittleGameWidget
    {
        if (TakesInput)
            WidgetClickHandle(widget);
    }

    /// <summary>Passes once, however often it is asked for while the result is shown.</summary>
    public virtual void VerifyGameResult()
    {
        if (Owed is not null)
            return;
        if (!IsCorrect())
        {
            OnGameFailure();
            return;
        }
        Owed = EventTreeManager.Instance.Owe(_CurrentGameDefine.SuccTriggerEvent);
        _DialogCallbacks.Clear();
        OnGamePassed();
        RunNow(PuzzleEnding.Play(Object, _CurrentGameDefine, GamePassEffectTask));
    }

    protected abstract void Initialize();

    protected abstract bool IsCorrect();

    protected abstract void OnGamePassed();

    protected abstract void OnGameFailure();

    /// <summary>The puzzle's own keys. Called in every frame in which it has control.</summary>
    protected abstract void InputHandle();

    protected abstract void WidgetEnterHandle<T>(T widget)
        where T : BaseLittleGameWidget;

    protected abstract void WidgetClickHandle<T>(T widget)
        where T : BaseLittleGameWidget;

    protected abstract void OnGameControlModify(bool isLost);

    /// <summary>Does nothing for a place that the row's list does not have.</summary>
    protected virtual void DisplayDialog(int index)
    {
        if (index >= 0 && index < _CurrentGameDefine.DialogTextList.Count)
            Say(index, _CurrentGameDefine.DialogTextList[index]);
    }

    protected virtual void OnInitiallyDialogViewClose() => IsLoseControl = false;

    protected virtual void OnGameControlLose()
    {
        isAsked = true;
        OnGameControlModify(IsLoseControl);
    }

    protected virtual void OnGameControlRecover() => IsLoseControl = isAsked = false;

    protected override void OnListen()
    {
        Listen(OnDialogViewClose, () => _DialogCallbacks.GetValueOrDefault(_CurrentDialogIndex)?.Invoke());
        Listen(LoseGameControl, OnGameControlLose);
        Listen(RecoverGameControl, OnGameControlRecover);
    }

    protected override void OnFrame()
    {
        if (TakesInput)
            InputHandle();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Object.Destroy();
    }

    private void Say(int index, int line)
    {
        _CurrentDialogIndex = index;
        if (line == 0)
            _DialogCallbacks.GetValueOrDefault(index)?.Invoke();
        else
            EventDispatcher.TriggerEvent(DisplayDialogView, line);
    }
}

/// <summary>Something that the pointer presses, and that hands this on to its puzzle.</summary>
public class BaseLittleGameWidget : Component, IPointerClick, IPointerDown
{
    /// <summary>With none, the first above it.</summary>
    public BaseLittleGameView? GameController;

    public virtual void OnPointerClick(PointerInfo pointer) => GameController?.OnWidgetClick(this);

    public virtual void OnPointerDown(PointerInfo pointer) => GameController?.OnWidgetEnter(this);

    protected override void OnCreate() => GameController ??= Object.GetAbove<BaseLittleGameView>();
}
