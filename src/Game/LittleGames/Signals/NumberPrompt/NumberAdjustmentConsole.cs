/*
 * Keeps a running sum of what its knobs add, and a pointer that slides to match it. Initialize has
 * to come first, as it hands over the manager, ties the widgets to this console and builds the sum
 * from the knobs' starting levels. Clicks and keys both end in OnWidgetClicked, which turns a
 * knob, offers the sum to the manager or closes the view. A number that is taken sets IsPassed,
 * which shuts out further input and switches the trigger off.
 */
namespace Duskwharf;

/// <summary>
/// Knobs add up to a number, which a switch offers to the <see cref="PromptAdjustmentGameManager"/>. It takes one number, and is
/// shut then.
/// </summary>
public sealed class NumberAdjustmentConsole : Component
{
    /// <summary>Plays "WrongRight" when its number is taken.</summary>
    public required Animator ResultAnimator;

    /// <summary>Shown while it is open.</summary>
    public required SceneObject ViewContent;

    /// <summary>Slides along the scale.</summary>
    public required SceneObject CurNumIndicatrix;

    /// <summary>In the order in which they are chosen.</summary>
    public List<BaseAjustmentGameWidget> WidgetList = [];

    /// <summary>Lit in the level once its number is taken.</summary>
    public required SceneObject RightLight;

    private const float IndicatrixOffset = 0.0075f, ScaleStart = -1.95f, SlideFactor = 0.2f, ResultSeconds = 2.2f;

    private readonly Slot TranslateIndicatrixTask = new(), closing = new();
    private PromptAdjustmentGameManager GameManager = null!;
    private float CurNumValue;

    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    [NotData]
    public bool IsPassed
    {
        get;
        set
        {
            field = value;
            BindedTrigger?.IsActive = !value;
        }
    }

    [NotData]
    public AdjustmentConsoleTrigger? BindedTrigger
    {
        get;
        // The trigger registers itself when it starts up, so it is brought into line here as well
        // as in IsPassed, whichever is set first.
        set => (field = value)?.IsActive = !IsPassed;
    }

    /// <summary>
    /// Starts at -1, so that the 0 set by Initialize counts as a change and lights the first
    /// widget.
    /// </summary>
    [NotData]
    public int CurFocusIndex
    {
        get;
        set
        {
            if (value == field)
                return;
            WidgetList.ElementAtOrDefault(field)?.IsFocused = false;
            field = WidgetList.Wrap(value);
            WidgetList[field].IsFocused = true;
        }
    } = -1;

    /// <summary>
    /// A sum of 0 stands at -1.95, and a sum of 100 at 100 * 0.0075 - 1.95 = -1.2.
    /// </summary>
    private Vector3 IndicatrixPlace => new(CurNumValue * IndicatrixOffset + ScaleStart, CurNumIndicatrix.LocalPosition.Y, 0);

    /// <summary>Makes it ready for the numbers that its manager has chosen.</summary>
    public void Initialize(PromptAdjustmentGameManager manager)
    {
        (GameManager, CurNumValue) = (manager, 0);
        foreach (var (index, widget) in WidgetList.Index())
        {
            widget.BelongToConsole = this;
            if (widget is not AdjustmentRotaryKnob knob)
                continue;
            // Levels are looked up by place among all widgets, not among knobs: a knob behind one
            // other widget reads entry 1.
            knob.Place(manager.CurNumberConfig.KnobInitialLevel[index]);
            CurNumValue += knob.Value;
        }
        CurNumIndicatrix.LocalPosition = IndicatrixPlace;
        RightLight.Active = false;
        CurFocusIndex = 0;
    }

    public void Open()
    {
        if (IsPassed)
            return;
        ViewContent.Active = true;
        Play.Begin(Close);
    }

    public void Close()
    {
        // Several ways lead here, and a second call must not end the play or ask the manager
        // again.
        if (!ViewContent.Active)
            return;
        closing.Stop();
        ViewContent.Active = false;
        Play.End();
        GameManager.CheckGameIsPassed();
    }

    public void OnFocusWidgetUpdate(BaseAjustmentGameWidget widget)
    {
        if (!IsPassed)
            CurFocusIndex = WidgetList.IndexOf(widget);
    }

    public void OnWidgetClicked(BaseAjustmentGameWidget widget)
    {
        if (IsPassed)
            return;
        switch (widget)
        {
            case AdjustmentRotaryKnob knob:
                Turn(knob);
                break;
            case NumberVerifySwitch lever:
                Verify(lever);
                break;
            default:
                Close();
                break;
        }
    }

    protected override void OnFrame()
    {
        if (IsPassed || !ViewContent.Active)
            return;
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            CurFocusIndex--;
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            CurFocusIndex++;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            OnWidgetClicked(WidgetList[CurFocusIndex]);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Close();
    }

    private void Turn(AdjustmentRotaryKnob knob)
    {
        // Takes out the knob's old share before the turn and adds the new one after it. With 10 a
        // stop, going from stop 2 to 3 makes a sum of 30 into 30 - 20 + 30 = 40.
        CurNumValue -= knob.Value;
        knob.Turn();
        CurNumValue += knob.Value;
        // Only the picture lags: the sum is already new, so the switch can be used during the
        // slide.
        TranslateIndicatrixTask.Routine = RunNow(TranslateIndicatrix(IndicatrixPlace));
    }

    private void Verify(NumberVerifySwitch lever)
    {
        if (!GameManager.VerifyNumber(CurNumValue))
        {
            lever.PlayWrongAnim();
            return;
        }
        lever.PlayRightAnim();
        ResultAnimator.Play("WrongRight");
        // Set before the wait, so that nothing can be turned or offered again while the result
        // plays.
        IsPassed = RightLight.Active = true;
        closing.Routine = RunNow(CloseLater());
    }

    private IEnumerator CloseLater()
    {
        yield return Wait.Seconds(ResultSeconds);
        Close();
    }

    private IEnumerator TranslateIndicatrix(Vector3 target)
    {
        while (CurNumIndicatrix.ActiveInScene && !Mathx.Approximately(CurNumIndicatrix.LocalPosition.X, target.X))
        {
            CurNumIndicatrix.LocalPosition = Vector3.Lerp(CurNumIndicatrix.LocalPosition, target, Clock.Share(SlideFactor));
            yield return null;
        }
        // The loop stops when the pointer is merely close, or hidden, so this puts it exactly in
        // place.
        CurNumIndicatrix.LocalPosition = target;
    }
}
