namespace Duskwharf;

public enum DigitalGateBlockState
{
    Disable,

    /// <summary>It may be pressed next.</summary>
    Enable,

    Down,
}

/// <summary>A key with a number. An event remembers whether it is down.</summary>
[Needs("Enable")]
public sealed class DigitalGateBlock : Component, IPointerClick, IPointerEnter
{
    public AccessBoxPosition ABPos;
    public int DigitalValue;

    /// <summary>0 for a key that comes up whenever the gate is closed.</summary>
    [RefersTo<EventExDefine>] public int EventID;

    public Sprite? UpSprite, DownSprite;

    public Action<DigitalGateBlock>? onClick, onSelect;

    private DigitalGateBlockState _BlockState;

    [NotData]
    public bool IsSelected { get; set; }

    [NotData]
    public DigitalGateBlockState BlockState
    {
        get => _BlockState;
        set
        {
            var wasOffered = _BlockState == DigitalGateBlockState.Enable;
            Show(value);
            if (value == DigitalGateBlockState.Down)
                Remember(EventState.Activity);
            else if (value == DigitalGateBlockState.Disable && !wasOffered)
                Remember(EventState.InActivity);
        }
    }

    /// <summary>Its event says so.</summary>
    public bool IsKeptDown => EventModel.IsIn(EventID, EventState.Activity);

    /// <summary>As its event has it, and without touching that.</summary>
    public void InitBlockStateByEventState() => Show(IsKeptDown ? DigitalGateBlockState.Down : DigitalGateBlockState.Disable);

    public void Click() => onClick?.Invoke(this);

    public void Select() => onSelect?.Invoke(this);

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    // The keys are freed after each count. A mouse that only rests there must not take the focus from whoever plays by keys.
    public void OnPointerEnter(PointerInfo pointer)
    {
        if (Mouse.IsInHand)
            Select();
    }

    private void Show(DigitalGateBlockState state)
    {
        _BlockState = state;
        Object.Need<Image>().Sprite = state == DigitalGateBlockState.Down ? DownSprite : UpSprite;
        Object.Need("Enable").Active = state == DigitalGateBlockState.Enable;
    }

    private void Remember(EventState state)
    {
        if (EventID == 0)
            return;
        EventModel.Instance.SetEventState(EventID, state);
        NewEventListener.Push(EventID);
    }
}
