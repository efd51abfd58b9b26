namespace Duskwharf;

/// <summary>
/// A piece of a deduction board. It holds the selection, so keys and pads move from piece to piece, and so does a mouse that points at one: she
/// reads it, and a click acts on it. A finger can't point, and so its first tap only selects. A double click is one.
/// </summary>
public abstract class DeductionPiece : Selectable, IPointerClick, ISteered
{
    protected const float SELECT_INTERVAL = 0.25f;

    private double _OnSelectTime = double.MinValue;
    private int selectedInFrame;
    private bool _IsInClickCooldown;

    [NotData]
    public ReasoningFactorStruct? ArchiveData { get; set; }

    /// <summary>False from its selection until it loses that.</summary>
    [NotData]
    public bool IsDeselect { get; protected set; } = true;

    protected bool IsUnderPointer { get; private set; }

    /// <summary>It is in her hand, as the first of a pair.</summary>
    protected abstract bool IsHeld { get; }

    /// <summary>Not among readings, which fold away when they lose the selection, nor while something else has the keys.</summary>
    protected abstract bool FollowsPointer { get; }

    public override void OnPointerEnter(PointerInfo pointer)
    {
        base.OnPointerEnter(pointer);
        IsUnderPointer = true;
        if (FollowsPointer)
            Select();
    }

    public override void OnPointerExit(PointerInfo pointer)
    {
        base.OnPointerExit(pointer);
        IsUnderPointer = false;
    }

    public override void OnSelected()
    {
        base.OnSelected();
        (IsDeselect, selectedInFrame) = (false, Clock.FrameCount);
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        IsDeselect = true;
    }

    public override void OnPointerDown(PointerInfo pointer)
    {
        base.OnPointerDown(pointer);
        if (selectedInFrame == Clock.FrameCount && KeyName.IsForFinger)
            _OnSelectTime = Clock.Now;
        _IsInClickCooldown = Clock.Now - _OnSelectTime >= SELECT_INTERVAL;
    }

    public virtual void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button != PointerButton.Left || !_IsInClickCooldown)
            return;
        _OnSelectTime = Clock.Now;
        if (IsHeld)
            PutBack();
        else
            Act();
    }

    /// <summary>The confirm key does the same.</summary>
    public abstract void Act();

    /// <summary>Whoever clicks on what she holds wants it no longer, or another reading of it.</summary>
    protected abstract void PutBack();

    /// <summary>A result does not say what it will be before it is complete.</summary>
    protected void ShowWords(bool isShown) => Object.Find("Words")?.Active = isShown;

    /// <summary>Whether the selection comes here by itself when the player steers.</summary>
    protected void LetKeysCome(bool isOn) => LinksOnly = !isOn;
}
