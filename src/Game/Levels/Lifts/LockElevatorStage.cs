namespace Duskwharf;

public sealed class ElevatorStageInfo
{
    /// <summary>Why she may not go there.</summary>
    [RefersTo<DialogDefine>] public int FailDialogID;

    /// <summary>The event that calls the lift on this floor.</summary>
    [RefersTo<EventExDefine>] public int AcceptEventID;

    /// <summary>The <see cref="LevelEdit.LevelObject.OwnNumber"/> of this floor's door.</summary>
    public int DoorID;

    /// <summary>Any of them will do, and none is used up. With an empty list nobody may go there.</summary>
    [RefersTo<ItemDefine>] public List<int> PassItemIDs = [];
}

/// <summary>A floor on a lift's panel, for the pointer and the keys.</summary>
[Needs("ArrowTip", "Info", "FocusGO")]
public sealed class LockElevatorStage : Component, IPointerDown, IPointerUp, IPointerClick
{
    public Sprite? HighlightedSprite, PressedSprite, DiabledSprite;
    public ElevatorStageInfo ElevatorStageInfo_ = new();

    /// <summary>Gets whether she may go there, and by which door.</summary>
    internal Action<bool, int>? onClick;

    internal Action<LockElevatorStage>? onEnter;

    private bool IsPressed;

    /// <summary>The lift does not stand there already.</summary>
    [NotData]
    public bool Interactable
    {
        get;
        set => Target.Enabled = field = value;
    } = true;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = Object.Need("ArrowTip").Active = Object.Need("Info").Active = value;
            IsPressed &= value;
        }
    }

    private KeyTarget Target => Object.Need<KeyTarget>();

    public void OnPointerDown(PointerInfo pointer)
    {
        if (IsPressed = Interactable)
            onEnter?.Invoke(this);
    }

    public void OnPointerUp(PointerInfo pointer) => IsPressed = false;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (!Interactable)
            return;
        var hasPass = ElevatorStageInfo_.PassItemIDs.Exists(item => ItemManager.Instance.GetItemCount(item) > 0);
        onClick?.Invoke(hasPass, hasPass ? ElevatorStageInfo_.DoorID : 0);
    }

    protected override void OnFrame()
    {
        Object.Need<Image>().Sprite = !Interactable ? DiabledSprite : IsPressed ? PressedSprite : HighlightedSprite;
        if (Target.HasFocus && !IsSelected)
            onEnter?.Invoke(this);
    }
}
