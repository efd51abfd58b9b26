using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>A question before leaving. It hides in real time, since the game may stand.</summary>
public abstract class ExitView : Component
{
    private const float HideSeconds = 0.333f;

    public required SceneObject ViewObject;

    private readonly Slot hiding = new();

    /// <summary>False while it hides.</summary>
    public bool IsOpening { get; private set; }

    /// <summary>A hide that is under way is forgotten, with its callback.</summary>
    protected void Appear()
    {
        hiding.Stop();
        ViewObject.Active = false;
        ViewObject.Active = IsOpening = true;
    }

    protected void Disappear(Animator? animator, Action? callback)
    {
        IsOpening = false;
        animator?.Play("OutuUiClose");
        hiding.Routine = Routines.Run(ChangeActive(), this);

        IEnumerator ChangeActive()
        {
            yield return Wait.RealSeconds(HideSeconds);
            ViewObject.Active = false;
            callback?.Invoke();
        }
    }
}

/// <summary>The game scene's one question with two answers.</summary>
public sealed class CommonlyUseExitView : ExitView
{
    private static readonly Latest<CommonlyUseExitView> instance = new();

    public required CustomUIButton PositiveButton, NegativeButton;
    public Animator? ViewAnimator;

    /// <summary>Asks with one of the two texts, by what becomes of her moves.</summary>
    public required UILocalizer Question;

    [RefersTo<LocalizationDefineDefine>] public required int StartsOverText, StaysText;

    public static CommonlyUseExitView? Instance => instance.Value;

    /// <summary>Ignored while it is open.</summary>
    public void Open(bool keepsWhatIsDone, Action positiveAction, Action negativeAction)
    {
        if (IsOpening)
            return;
        Question.Apply(keepsWhatIsDone ? StaysText : StartsOverText);
        (PositiveButton.OnclickAction, NegativeButton.OnclickAction) = (positiveAction, negativeAction);
        Appear();
    }

    /// <summary>Ignored, with its callback, while it is not open.</summary>
    public void Hide(Action? callback = null)
    {
        if (!IsOpening)
            return;
        PositiveButton.OnclickAction = NegativeButton.OnclickAction = null;
        Disappear(ViewAnimator, callback);
    }

    protected override void OnCreate() => instance.Value = this;
}

/// <summary>A question with up to three answers, of which each view that needs one has its own.</summary>
public sealed class LittleGameExitView : ExitView
{
    private static readonly PerWorld<LittleGameExitView?> _instance = new();

    public LittleGameExitViewButton? PositiveButton, NegativeButton, ThirdButton;

    /// <summary>The one that is shown. While there is one, puzzles take no input.</summary>
    public static LittleGameExitView? Instance => _instance.Value;

    [NotData]
    public LittleGameExitViewButton? FocusButton
    {
        get;
        set
        {
            field?.CurrentStatus = LittleGameExitViewButton.Status.Normal;
            (field = value)?.CurrentStatus = LittleGameExitViewButton.Status.Hilighted;
        }
    }

    public void Open() => Appear();

    public void Hide() => Disappear(Object.Get<Animator>(), null);

    public void SetPositiveBtnAction(Action action) => PositiveButton?.SetOnClickAction(this, action);

    public void SetNegativeBtnAction(Action action) => NegativeButton?.SetOnClickAction(this, action);

    public void SetThirdBtnAction(Action action) => ThirdButton?.SetOnClickAction(this, action);

    protected override void OnActivate() => _instance.Value = this;

    protected override void OnDeactivate() => _instance.Value = null;

    protected override void OnFrame()
    {
        if (IsOpening && Mouse.Up(0))
            FocusButton = null;
    }
}

public sealed class LittleGameExitViewButton : Component, IPointerDown, IPointerClick
{
    public required Image TargetGraphic;
    public Sprite? NormalSprite, HilightSprite, PressedSprite;
    public AudioSource? AudioChoose;

    private LittleGameExitView? _BelongsView;
    private Action? _OnClickAction;

    public enum Status
    {
        Normal,
        Hilighted,
        Pressed,
    }

    [NotData]
    public Status CurrentStatus
    {
        set
        {
            TargetGraphic.Sprite = value == Status.Pressed ? PressedSprite : value == Status.Hilighted ? HilightSprite : NormalSprite;
            if (value == Status.Hilighted)
                AudioChoose?.Play();
        }
    }

    public void SetOnClickAction(LittleGameExitView belongsView, Action action) => (_BelongsView, _OnClickAction) = (belongsView, action);

    public void OnPointerDown(PointerInfo pointer)
    {
        if (_BelongsView is { IsOpening: true })
            _BelongsView.FocusButton = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (_BelongsView is not { IsOpening: true })
            return;
        CurrentStatus = Status.Normal;
        _OnClickAction?.Invoke();
    }
}
