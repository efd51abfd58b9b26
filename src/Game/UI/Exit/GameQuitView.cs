using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>Quit or cancel, inside a puzzle's own template. Its children "Yes1" and "No2" mark the cursor.</summary>
public sealed class GameQuitView : GameComponent
{
    private const int CancelWidget = 1;

    private bool _CursorOnCancel
    {
        get;
        set => (Object.Need("Yes1").Active, Object.Need("No2").Active) = (!value, field = value);
    }

    protected override void OnListen()
    {
        Listen<int>(OnWidgetFocusChanged, widget => _CursorOnCancel = widget == CancelWidget);
        Listen(OnWidgetClicked, Answer);
    }

    protected override void OnFrame()
    {
        if (!InputControl.HasKeys(Object))
            return;
        if (InputControl.GetBKeyDownInUI())
            CloseView();
        else if (InputControl.GetAKeyDownInUI())
            Answer();
        else if (InputControl.ReadStepInUI().X != 0)
            _CursorOnCancel ^= true;
    }

    // Quitting closes the puzzle without its success events.
    private void Answer()
    {
        if (_CursorOnCancel)
            CloseView();
        else
            LittleGameViewEx.ClosePuzzle();
    }

    private void CloseView()
    {
        Object.Active = false;
        Object.Parent?.Active = false;
        Routines.Run(WaitTwoFrames(), this);

        // So that the puzzle does not take the same press.
        static IEnumerator WaitTwoFrames()
        {
            yield return null;
            EventDispatcher.TriggerEvent(RecoverGameControl);
        }
    }
}

/// <summary>One of the answers of a <see cref="GameQuitView"/>.</summary>
public sealed class QuitViewButton : Component, IPointerEnter, IPointerClick
{
    /// <summary>1 cancels, and any other quits.</summary>
    public int Type;

    public void OnPointerEnter(PointerInfo pointer) => EventDispatcher.TriggerEvent(OnWidgetFocusChanged, Type);

    public void OnPointerClick(PointerInfo pointer) => EventDispatcher.TriggerEvent(OnWidgetClicked);
}

/// <summary>A puzzle's close button in the scene, with a shape.</summary>
public sealed class BtnExitLittleGame : Component, IPointerDown, IPointerClick
{
    public bool IsLoseControl;
    public Sprite? _pressSprite;

    private SpriteRenderer _view = null!;
    private Sprite? _normalSprite;

    public void OnPointerDown(PointerInfo pointer) => _view.Sprite = IsLoseControl ? _view.Sprite : _pressSprite;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (!IsLoseControl)
            LittleGameViewEx.AskToLeave();
    }

    protected override void OnCreate() => _normalSprite = (_view = Object.Need<SpriteRenderer>()).Sprite;

    protected override void OnFrame()
    {
        if (Mouse.Up(0))
            _view.Sprite = _normalSprite;
    }
}

/// <summary>A puzzle's close button on a canvas.</summary>
public sealed class UIExitButton : Component
{
    /// <summary>It raises <see cref="_otherClose"/> in place of asking the puzzle to close.</summary>
    public bool _useOtherClose;

    public Signal _otherClose { get; } = new();

    protected override void OnCreate() =>
        (Object.Get<Button>() ?? Object.Add<Button>()).Clicked.Add(_useOtherClose ? _otherClose.Raise : LittleGameViewEx.AskToLeave);
}
