/*
 * Runs a box whose knob values are summed and compared with a wanted sum, shown by two bars on a
 * scale and by the wave of EQOscillogram. Each knob click recomputes the sum, starts the bar
 * moving and chooses between wandering noise and the flashing for a right sum. A right sum alone
 * does not pass the game; clicking a switch calls for the verdict. Keys and mouse buttons go
 * through the same OnWidgetEnter and OnWidgetClick as the pointer, and _CurWidgetIndex remembers
 * the focus.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// Knobs add up to a level, which has to meet the mark on a scale. A switch tries whether it does; if not, it springs back.
/// </summary>
[Needs("GameComponent/Rotarys", "GameComponent/AirSwitchs")]
public sealed class SwitchBoxGameNew : BaseLittleGameView
{
    /// <summary>The bars on the scale: the present sum, and the wanted one.</summary>
    public required SceneObject CurEQIndicatrix, CorrectEQIndicatrix;

    /// <summary>Has the state "WrongRight".</summary>
    public required Animator ResultIndicatorAnimator;

    public required SpriteRenderer OscillogramRender;

    /// <summary>Locked while somebody speaks.</summary>
    public Button? CloseGameButton;

    /// <summary>Where the scale begins, and how far it goes for each unit.</summary>
    public float ScaleStart = -2.03f, _IndicatrixOffset = 0.06708334f;

    private const float EffectSeconds = 1.8f, PauseSeconds = 1.2f, SweepEnd = 0.25f, BarFactor = 0.2f;

    /// <summary>
    /// Knobs come first and then switches, in the order that the focus moves through them.
    /// </summary>
    private readonly List<BaseSwitchBoxWidget> WidgetList = [];
    private readonly Slot _TranslateIndicatrixTask = new(), _NoiseTask = new(), _OnCorrectTask = new();
    private EQOscillogram _Oscillogram = null!;
    private int _CorrectEQ, _CurEQ, _CurWidgetIndex;

    protected override IEnumerator? GamePassEffectTask => ShowPassed();

    private IEnumerable<RotaryKnobNew> Knobs => WidgetList.OfType<RotaryKnobNew>();

    protected override void Initialize()
    {
        _Oscillogram = new(OscillogramRender);
        WidgetList.AddRange(Object.Need("GameComponent/Rotarys").AllBelow<BaseSwitchBoxWidget>());
        WidgetList.AddRange(Object.Need("GameComponent/AirSwitchs").AllBelow<BaseSwitchBoxWidget>());
        foreach (var knob in Knobs)
        {
            // Sets the dial to its first stop, and so has to run before GetCurLevelEQ reads it.
            knob.InitData();
            _CorrectEQ += knob.GetCorrectLevelEQ();
            _CurEQ += knob.GetCurLevelEQ();
        }
        PlaceBar(CorrectEQIndicatrix, _CorrectEQ);
        PlaceBar(CurEQIndicatrix, _CurEQ);
        WidgetList[0].IsFocused = true;
        LittleGameMouseOperView.Bind(Object, (MouseOperKeyMap.E, UseFocused), (MouseOperKeyMap.AxisRight, () => StepFocus(1)));
        // If the sums already agree, the routine ends at once.
        _NoiseTask.Routine = RunNow(CalculateNoise());
    }

    protected override bool IsCorrect() => _CorrectEQ == _CurEQ;

    protected override void OnGamePassed() => IsLoseControl = true;

    protected override void OnGameFailure() { }

    protected override void OnGameControlModify(bool isLost) { }

    protected override void InputHandle()
    {
        var step = InputControl.ReadStepInUI();
        // Only sideways steps move the focus, as all widgets form one line that wraps at both
        // ends.
        if (step.X != 0)
            StepFocus(Math.Sign(step.X));
        else if (InputControl.GetAKeyDownInUI())
            UseFocused();
    }

    protected override void WidgetEnterHandle<T>(T widget)
    {
        if (widget is BaseSwitchBoxWidget part)
            MoveFocus(WidgetList.IndexOf(part));
    }

    protected override void WidgetClickHandle<T>(T widget)
    {
        if (widget is RotaryKnobNew knob)
        {
            knob.ChangeLevel();
            OnKnobClickedHandle();
        }
        else if (widget is AirSwitchNew lever)
        {
            // The switch shows holding or springing back by the same test that decides the game.
            lever.TrySwitch(IsCorrect());
            VerifyGameResult();
        }
    }

    protected override void OnListen()
    {
        base.OnListen();
        Listen(OnDialogViewOpen, () => CloseGameButton?.Interactable = false);
        Listen(OnDialogViewClose, () => CloseGameButton?.Interactable = true);
    }

    private void UseFocused() => OnWidgetClick(WidgetList[_CurWidgetIndex]);

    private void StepFocus(int way) => OnWidgetEnter(WidgetList[WidgetList.Wrap(_CurWidgetIndex + way)]);

    private void MoveFocus(int widget)
    {
        // Unfocusing comes first, so that entering the widget that already has the focus keeps its
        // indicator on.
        WidgetList[_CurWidgetIndex].IsFocused = false;
        WidgetList[_CurWidgetIndex = widget].IsFocused = true;
    }

    private void OnKnobClickedHandle()
    {
        // Summed afresh over all knobs, so no click can leave a drift in the total.
        _CurEQ = Knobs.Sum(knob => knob.GetCurLevelEQ());
        if (IsCorrect())
        {
            // CalculateNoise looks at the sum only between rounds. Left running, it could write
            // noise over the flattened wave.
            _NoiseTask.Stop();
            _OnCorrectTask.Routine = RunNow(_Oscillogram.OnCorrect());
        }
        else
        {
            // OnCorrect has changed the colour and flattened the wave, so both are put back before
            // its routine is stopped. A step from one wrong sum to another skips this.
            if (_OnCorrectTask.Routine is not null)
                _Oscillogram.OnWrong();
            _OnCorrectTask.Stop();
            // A round in progress goes on, so that quick clicks do not begin its pause anew.
            if (!_NoiseTask.Running)
                _NoiseTask.Routine = RunNow(CalculateNoise());
        }
        _TranslateIndicatrixTask.Routine = RunNow(TranslateIndicatrix(ScalePlace(_CurEQ)));
    }

    /// <summary>
    /// With the default values a sum of 0 lies at -2.03, 30 at about -0.018 and 60 at about 1.995.
    /// </summary>
    private float ScalePlace(int sum) => ScaleStart + _IndicatrixOffset * sum;

    private void PlaceBar(SceneObject bar, int sum) => bar.LocalPosition = bar.LocalPosition with { X = ScalePlace(sum) };

    private IEnumerator TranslateIndicatrix(float target)
    {
        // About 0.005 with the default offset. Each step covers only a share of what is left, so
        // the loop ends when close and the last line sets the exact place.
        var near = _IndicatrixOffset / 13;
        while (Math.Abs(CurEQIndicatrix.LocalPosition.X - target) > near)
        {
            CurEQIndicatrix.LocalPosition = CurEQIndicatrix.LocalPosition with { X = Mathx.Lerp(CurEQIndicatrix.LocalPosition.X, target, Clock.Share(BarFactor)) };
            yield return null;
        }
        CurEQIndicatrix.LocalPosition = CurEQIndicatrix.LocalPosition with { X = target };
    }

    private IEnumerator CalculateNoise()
    {
        while (!IsCorrect())
        {
            yield return Wait.Seconds(PauseSeconds);
            _Oscillogram.PrepareNosieWave();
            // MakeNoise adds 0.015 for each sixtieth, so a sweep from 0 passes 0.25 at the 17th,
            // with 0.255.
            while (_Oscillogram.MakeNoise() < SweepEnd)
                yield return null;
            _Oscillogram.ResetNosieWave();
        }
    }

    private IEnumerator ShowPassed()
    {
        ResultIndicatorAnimator.Play("WrongRight");
        yield return Wait.Seconds(EffectSeconds);
    }
}
