namespace Duskwharf;

/// <summary>
/// Lifting prints from a thing. Light of the right colour, held for a moment, brings out the oil in a print; then it can be
/// brushed. The player taps to keep the light from falling, and changes over to the brush and back.
/// </summary>
[Needs("Canvas/Root/LightSpectrumSlider/Slider", "Canvas/Root/LightSpectrumSlider/Focus", "2D/CollectView/Cursor/ColourLine", "2D/CollectView/PrintParent", "Canvas/Scanning_Ani")]
public sealed class CollectFingerprint : PlainLittleGame
{
    /// <summary>With none, the reset key does nothing.</summary>
    public LittleGameTip? TipView;

    /// <summary>What she says to a print of somebody else, or one that shows no oil.</summary>
    [RefersTo<DialogDefine>] public int OhterNPCAndNoOilTip = 133010219;

    /// <summary>To a print of the right person that does not do.</summary>
    [RefersTo<DialogDefine>] public int IncorrectTip = 133010220;

    /// <summary>While there are more to lift.</summary>
    [RefersTo<DialogDefine>] public int SuccessTip = 133010221;

    [RefersTo<DialogDefine>] public int CollectedTip = 114097;

    public LittleGameVirtualButton? ExitButton, QTEButton, NormalViewButton, DetectiveViewButton;

    private readonly Slot listening = new();

    public enum InputMode
    {
        /// <summary>The light is held.</summary>
        QTE,

        /// <summary>The brush moves over the scene.</summary>
        Spy,
    }

    [NotData]
    public InputMode MyInputMode
    {
        get;
        set
        {
            field = value;
            var isBrushing = value == InputMode.Spy;
            (LightSlider.Interactable, CollectView.Interactable) = (!isBrushing, isBrushing);
            if (isBrushing)
                Scanning.Active = false;
            Mark(NormalViewButton, !isBrushing);
            Mark(DetectiveViewButton, isBrushing);
        }
    }

    /// <summary>Each move is kept at once.</summary>
    public override bool AsksBeforeLeaving => false;

    private CollectFingerprintSlider LightSlider => field ??= Object.Need<CollectFingerprintSlider>("Canvas/Root/LightSpectrumSlider");

    private CollectFingerprintCollect CollectView => field ??= Object.Need<CollectFingerprintCollect>("2D/CollectView");

    private SceneObject Scanning => field ??= Object.Need("Canvas/Scanning_Ani");

    protected override void Open() => ShowFirstLine(() => listening.Routine = Routines.Run(InputListen(), this));

    protected override void OnListen()
    {
        base.OnListen();
        LightSlider.onValueChange += OnSliderValueChanged;
        UndoWithListening(() => LightSlider.onValueChange -= OnSliderValueChanged);
    }

    protected override void OnStart()
    {
        MyInputMode = InputMode.QTE;
        CollectView.CollectingAnimation.Active = false;
        ExitButton?.onClick += OnExitButtonDown;
        QTEButton?.onClick += RaiseLight;
        LightSlider.onTaken += () => When(TakesInput, () => MyInputMode = InputMode.QTE);
        LightSlider.onClick += RaiseLight;
        NormalViewButton?.onClick += () => When(TakesInput, () => MyInputMode = InputMode.QTE);
        DetectiveViewButton?.onClick += () => When(TakesInput, () => MyInputMode = InputMode.Spy);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        listening.Stop();
        InquiryCursorVibrator.StopVibration();
    }

    private void RaiseLight() => When(TakesInput && MyInputMode == InputMode.QTE, LightSlider.Click);

    private static void When(bool isAllowed, Action action)
    {
        if (isAllowed)
            action();
    }

    // One key leads from either to the other, so it is named only beside the one that it would choose.
    private static void Mark(LittleGameVirtualButton? button, bool isChosen)
    {
        button?.SetSelected(isChosen);
        button?.Object.Find("Cap")?.Active = !isChosen;
    }

    // Under the brush the scene lies in plain light.
    private void OnSliderValueChanged(float value)
    {
        foreach (var print in CollectView.Prints)
            print.OilStain?.UpdateOilState(value);
        if (MyInputMode == InputMode.QTE)
            Scanning.Active = value > 0;
    }

    private IEnumerator InputListen()
    {
        // In an older save the last one could be lifted, and the board left before it said so.
        if (CollectView.CheckAllCollected())
            Solve();
        while (!IsSolved)
        {
            if (TakesInput && ReadKeys() is { } held)
                yield return held;
            yield return null;
        }
    }

    protected override void OnFrame() =>
        LightSlider.IsHeld = TakesInput && MyInputMode == InputMode.QTE && (SteeringKeys.IsConfirmHeld || QTEButton is { IsPressed: true } || LightSlider.IsPulledUp);

    /// <summary>Gives what goes on for as long as a key is held.</summary>
    private IEnumerator? ReadKeys()
    {
        if (TipView is not null && InputControl.GetResetKeyDownInUI())
            return HoldForHelpOrChange(TipView);
        var isPressed = InputControl.ReadConfirmInUI();

        // The light is worked beside the scene: a hand on the prints means the brush.
        if (CollectView.IsPointed)
            MyInputMode = InputMode.Spy;
        if (MyInputMode == InputMode.Spy)
            CollectView.FollowPointer();
        if (MyInputMode == InputMode.QTE && isPressed)
            LightSlider.Click();
        else if (MyInputMode == InputMode.Spy && (isPressed || CollectView.IsPointed) && CollectView.GetPrint() is { } print)
            return HoldToCollect(print, byPointer: !isPressed);
        else if (InputControl.GetLittleGameTab())
            MyInputMode = 1 - MyInputMode;
        else if (InputControl.GetBKeyDownInUI())
            LittleGameViewEx.AskToLeave();
        else if (MyInputMode == InputMode.Spy && SteeringKeys.Held is var way && way != Vector2.Zero)
            CollectView.Cursor.Move(way);
        return null;
    }

    // Held for long enough it opens the help; a short press changes over.
    private IEnumerator HoldForHelpOrChange(LittleGameTip help)
    {
        yield return HoldForHelp(help);
        if (!_LoseControl)
            MyInputMode = 1 - MyInputMode;
    }

    private IEnumerator HoldToCollect(CollectFingerprintPrint print, bool byPointer)
    {
        CollectView.CollectingAnimation.Active = true;
        var held = 0f;
        while ((byPointer ? Mouse.Held(0) : SteeringKeys.IsConfirmHeld) && (held += Clock.Step) <= CollectView.Cursor.CollectTime)
            yield return null;
        if (held > CollectView.Cursor.CollectTime)
            Answer(print.Collect());
        CollectView.CollectingAnimation.Active = false;
    }

    private void Answer(CollectFingerprintPrint.CollectTip? result)
    {
        if (CollectView.CheckAllCollected())
            Solve();
        else
            ShowLine(result switch
            {
                null => CollectedTip,
                CollectFingerprintPrint.CollectTip.Success => SuccessTip,
                CollectFingerprintPrint.CollectTip.OldManIncorrect_Oil => IncorrectTip,
                _ => OhterNPCAndNoOilTip,
            });
    }
}
