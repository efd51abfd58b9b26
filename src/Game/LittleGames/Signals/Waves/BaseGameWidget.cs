using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A part of an instrument that is turned from stop to stop. A press gives it the focus, and letting go there turns it.</summary>
public abstract class BaseGameWidget : Component, IPointerDown, IPointerClick
{
    public required StopControl Dial;

    /// <summary>Shown while it has the focus.</summary>
    public SceneObject? _Cursor;

    public AudioSource? _AudioSource;

    private TuningView? _BelongsView;
    private int _IndexInGroup;

    /// <summary>The stop at which it stands, from 0.</summary>
    public int CurrentLevel => Dial.Stop;

    [NotData]
    public bool IsOnFocus
    {
        get;
        set
        {
            field = value;
            _Cursor?.Active = value;
        }
    }

    public virtual void Init(TuningView view, int index)
    {
        (_BelongsView, _IndexInGroup) = (view, index);
        Dial.Set(0);
        IsOnFocus = false;
    }

    public void OnPointerDown(PointerInfo pointer) => AskForFocus();

    public void OnPointerClick(PointerInfo pointer)
    {
        if (IsOnFocus)
            OnClick();
    }

    /// <summary>Turns it to the stop that is meant.</summary>
    public void OnClick()
    {
        if (_BelongsView is not { HasControl: true } || !_BelongsView.CanTurn(_IndexInGroup))
            return;
        _AudioSource?.Play();
        Dial.Turn();
        EventDispatcher.TriggerEvent(OnWidgetClicked, CurrentLevel);
    }

    private void AskForFocus()
    {
        if (_BelongsView is { HasControl: true })
            EventDispatcher.TriggerEvent(OnWidgetFocusChanged, _IndexInGroup);
    }
}

/// <summary>A knob of a few stops.</summary>
public sealed class WaveformRotaryKnob : BaseGameWidget;
