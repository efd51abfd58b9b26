/*
 * Offers buttons that set a line working or resting, and reads StatusEventId to tell which already
 * holds. FunctionalButton passes pointer events on, and OnFrame turns keys into the same calls:
 * OnFocus, OnPressed and OnReleased. A button acts on release, and then either the tip is shown or
 * the puzzle is solved with the button's events. The status is read here but not written; the
 * change is left to those events. CurFuncBtnIndex and the buttons' CurStatus have to agree, so the
 * focus has to move through OnFocus.
 */
namespace Duskwharf;

/// <summary>A panel that sets a line to work or to rest. The button of what it does already only says so.</summary>
public sealed class LineArrangementGame : PlainLittleGame
{
    /// <summary>Active while the line works, inactive while it rests.</summary>
    [RefersTo<EventExDefine>] public int StatusEventId;

    public AudioSource? OnClickAudio;
    public required InquirySystemTip OperTips;

    /// <summary>From above.</summary>
    public List<FunctionalButton> FunctionalButtonList = [];

    /// <summary>What the tip says.</summary>
    [RefersTo<LocalizationDefineDefine>] public int WorksAlready, RestsAlready;

    /// <summary>
    /// An index into FunctionalButtonList, which therefore needs at least one button.
    /// </summary>
    private int CurFuncBtnIndex;

    private FunctionalButton CurSelectedFuncBtn => FunctionalButtonList[CurFuncBtnIndex];

    public void OnFocus(FunctionalButton button)
    {
        if (!TakesInput || button == CurSelectedFuncBtn)
            return;
        // Comes before the index changes, since CurSelectedFuncBtn follows it. A button left while
        // pressed is Unfocus from here on, so letting go afterwards does nothing.
        CurSelectedFuncBtn.CurStatus = FunctionalButton.Status.Unfocus;
        CurFuncBtnIndex = FunctionalButtonList.IndexOf(button);
        button.CurStatus = FunctionalButton.Status.Focus;
    }

    public void OnPressed()
    {
        if (TakesInput)
            CurSelectedFuncBtn.CurStatus = FunctionalButton.Status.Pressed;
    }

    public void OnReleased()
    {
        var button = CurSelectedFuncBtn;
        // A release counts if the press was made on the button that still has the focus.
        if (!TakesInput || button.CurStatus != FunctionalButton.Status.Pressed)
            return;
        button.CurStatus = FunctionalButton.Status.Focus;
        if (IsWhatItDoes(button))
        {
            // Nothing is solved or pushed in this case, so another button can still be chosen.
            OperTips.Show(button.ButtonType == FunctionalButton.Type.Work ? WorksAlready : RestsAlready);
            return;
        }
        // Set by hand, because IsPressed was worked out from the status in OnStart and doesn't
        // follow it by itself.
        FunctionalButtonList.ForEach(one => one.IsPressed = one == button);
        OnClickAudio?.Play();
        Solve(events: button.EventList);
    }

    protected override void OnStart()
    {
        foreach (var button in FunctionalButtonList)
        {
            button.HostGame = this;
            button.IsPressed = IsWhatItDoes(button);
        }
        CurSelectedFuncBtn.CurStatus = FunctionalButton.Status.Focus;
    }

    protected override void OnFrame()
    {
        var way = InputControl.ReadStepInUI().ToDirection();
        if (!TakesInput)
            return;
        // A step goes before the key in the same frame. Up is one back, as the list runs from
        // above.
        if (way is Direction.Up or Direction.Down)
            OnFocus(FunctionalButtonList[FunctionalButtonList.Wrap(CurFuncBtnIndex + (way == Direction.Up ? -1 : 1))]);
        else if (InputControl.GetAKeyDownInUI())
            OnPressed();
        else if (InputControl.GetAKeyUpInUI())
            OnReleased();
    }

    // Neither of them, in a state that is not about work.
    private bool IsWhatItDoes(FunctionalButton button) =>
        EventModel.Instance.GetEventState(StatusEventId) == (button.ButtonType == FunctionalButton.Type.Work ? EventState.Activity : EventState.InActivity);
}

public sealed class FunctionalButton : Component, IPointerEnter, IPointerDown, IPointerUp
{
    public Sprite? NormalUnpressSprite, NormalPressedSprite, FocusUnpressSprite, FocusPressedSprite;
    public SceneObject? ArrowTip, ContentTips;
    public Type ButtonType;

    /// <summary>Pushed when it has changed what the line does.</summary>
    [RefersTo<EventExDefine>] public List<int> EventList = [];

    public enum Type
    {
        Work,
        Rest,
    }

    /// <summary>
    /// What holds for the moment. What lasts is in IsPressed, so a button can be Unfocus and still
    /// be down.
    /// </summary>
    public enum Status
    {
        Unfocus,
        Focus,
        Pressed,
    }

    [NotData]
    public LineArrangementGame? HostGame { get; set; }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            field = value;
            ShowLook();
        }
    }

    /// <summary>It stays down while the line does what it says.</summary>
    [NotData]
    public bool IsPressed
    {
        get;
        set
        {
            field = value;
            ShowLook();
        }
    }

    public void OnPointerEnter(PointerInfo pointer) => HostGame?.OnFocus(this);

    // The pointer may have come while a line was read.
    public void OnPointerDown(PointerInfo pointer)
    {
        HostGame?.OnFocus(this);
        // Works on the button that has the focus, so OnFocus has to come first.
        HostGame?.OnPressed();
    }

    public void OnPointerUp(PointerInfo pointer) => HostGame?.OnReleased();

    private void ShowLook()
    {
        // Down for either reason: held at the moment, or standing for what the line does. In the
        // second case a button without focus shows NormalPressedSprite.
        var isDown = IsPressed || CurStatus == Status.Pressed;
        Object.Need<SpriteRenderer>().Sprite = CurStatus == Status.Unfocus
            ? isDown ? NormalPressedSprite : NormalUnpressSprite
            : isDown ? FocusPressedSprite : FocusUnpressSprite;
        ArrowTip?.Active = CurStatus != Status.Unfocus;
        ContentTips?.Active = CurStatus != Status.Unfocus;
    }
}
