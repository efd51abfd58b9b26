using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A part of an instrument that is turned, one stop at a time. A press gives it the focus, and letting go there turns it.</summary>
public abstract class BaseGameWidget : Component, IPointerDown, IPointerClick
{
    /// <summary>Shown while it has the focus.</summary>
    public SceneObject? _Cursor;

    public AudioSource? _AudioSource;

    private TuningView? _BelongsView;
    private int _IndexInGroup;

    /// <summary>The stop at which it stands, from 0.</summary>
    public int CurrentLevel { get; protected set; }

    [NotData]
    public bool IsOnFocus
    {
        get;
        set => _Cursor?.Active = field = value;
    }

    protected abstract int MAX_LEVEL { get; }

    public virtual void Init(TuningView view, int index)
    {
        (_BelongsView, _IndexInGroup, CurrentLevel) = (view, index, 0);
        IsOnFocus = false;
    }

    public void OnPointerDown(PointerInfo pointer) => AskForFocus();

    public void OnPointerClick(PointerInfo pointer)
    {
        if (IsOnFocus)
            OnClick();
    }

    /// <summary>Turns it on by one stop, and from the last back to the first.</summary>
    public void OnClick()
    {
        if (_BelongsView is not { HasControl: true } || !_BelongsView.CanTurn(_IndexInGroup))
            return;
        _AudioSource?.Play();
        CurrentLevel = CurrentLevel == MAX_LEVEL ? 0 : CurrentLevel + 1;
        OnTurned();
        EventDispatcher.TriggerEvent(OnWidgetClicked, CurrentLevel);
    }

    protected virtual void OnTurned() { }

    private void AskForFocus()
    {
        if (_BelongsView is { HasControl: true })
            EventDispatcher.TriggerEvent(OnWidgetFocusChanged, _IndexInGroup);
    }
}

/// <summary>A knob of a few stops.</summary>
public sealed class WaveformRotaryKnob : BaseGameWidget
{
    public required StopDial Dial;

    protected override int MAX_LEVEL => Dial.Stops - 1;

    public override void Init(TuningView view, int index)
    {
        base.Init(view, index);
        Dial.Set(0);
    }

    protected override void OnTurned() => Dial.Stop = CurrentLevel;
}
