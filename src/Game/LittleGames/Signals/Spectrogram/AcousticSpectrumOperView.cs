namespace Duskwharf;

/// <summary>
/// The horn's rope, and the screen on which it prints. It takes a moment to come down; then each span of time for which it is
/// held is a unit on the screen.
/// </summary>
[NeedsStates("Rope", "UpDown", "DownUp", "UpDef")]
public sealed class AcousticSpectrumOperView : Component
{
    /// <summary>Over the screen while it has no power.</summary>
    public SceneObject? SpectrumMask;

    /// <summary>Where units leave the screen and where they enter it.</summary>
    public required SceneObject ViewLeftBoundary, ViewRightBoundary;

    /// <summary>What running machines add to the screen, by how the gears are set.</summary>
    public SceneObject? GearSystemWave1, GearSystemWave2, GearSystemWave3, GearSystemWave4;

    public SceneObject? FuelOilMachineWave1, FuelOilMachineWave2;
    public AudioSource? SirenAudio;

    /// <summary>Seconds for one unit.</summary>
    public float MinSpectrumTimeUnit = 0.5f;

    /// <summary>Seconds after a release in which the rope cannot be pulled again.</summary>
    public float OperColdDownInterval = 0.2f;

    private const float RopeSeconds = 0.2f, Margin = 0.05f;

    private readonly List<AcousticSpectrumUnit> _SpectrumUnitPool = [];
    private readonly Slot _FogHornSwitchTask = new();
    private SpectrogramGame _HostGame = null!;
    private InputType _CurInputType, waiting;
    private double _BehaviourStartTime, lastRelease = double.NegativeInfinity;
    private int printed;

    // Within a call it rests for as long as two pulls of that have to lie apart, or a quick hand would lose the call.
    private bool IsRopeResting =>
        _FogHornSwitchTask.Running || Clock.Now - lastRelease < (_HostGame._HistoryView.IsWithinACall ? PullMatching.ShortestPause - RopeSeconds + Margin : OperColdDownInterval);

    private enum InputType
    {
        None,
        Mouse,
        Keyboard,
    }

    /// <summary>It is printing.</summary>
    public bool IsSounding => _BehaviourStartTime > 0;

    /// <summary>Pixels a second, so that units touch.</summary>
    public float SpectrumTranslateSpeed => AcousticSpectrumUnit.UnitWidth / MinSpectrumTimeUnit;

    public void Initialize(SpectrogramGame game)
    {
        _HostGame = game;
        SpectrumMask?.Active = game.SonarEnergyStatusEventID != 0 && !EventModel.IsIn(game.SonarEnergyStatusEventID, EventState.Activity);
        _SpectrumUnitPool.AddRange(Object.AllBelow<AcousticSpectrumUnit>());
        _SpectrumUnitPool.ForEach(unit => unit.Initialize(this));
        ShowInterference();
    }

    /// <summary>The pointer takes the rope.</summary>
    public void OnPressDown() => Pull(InputType.Mouse);

    /// <summary>The rope is let go, whoever holds it.</summary>
    public void OnCancel()
    {
        // She has let go before it came down.
        if (waiting != InputType.None)
            PuzzleSounds.Wrong();
        waiting = InputType.None;
        if (_CurInputType == InputType.None)
            return;
        _CurInputType = InputType.None;
        if (!IsSounding)
            return;
        if (_HostGame.IsSpectrumCanReceive)
            NewEventListener.PushIfAny(_HostGame.OnOperKeyUpPushEventID);
        (_BehaviourStartTime, lastRelease) = (0, Clock.Now);
        _FogHornSwitchTask.Routine = RunNow(RestoreRope(isSlowly: true));
        _HostGame._HistoryView.OnPrintStop(printed * MinSpectrumTimeUnit);
    }

    public void InputHandle()
    {
        if (_CurInputType == InputType.None && InputControl.GetAKeyDownInGamePlaySystem())
            Pull(InputType.Keyboard);
        else if ((_CurInputType == InputType.Keyboard || waiting == InputType.Keyboard) && InputControl.GetAKeyUpInGamePlaySystem())
            OnCancel();
        else if (waiting != InputType.None && !IsRopeResting)
            Pull(waiting);
    }

    public void OnSpectrumUnitRecycle(AcousticSpectrumUnit unit) => _SpectrumUnitPool.Add(unit);

    protected override void OnLateFrame()
    {
        if (!IsSounding || Clock.Now - _BehaviourStartTime < printed * MinSpectrumTimeUnit || _SpectrumUnitPool is not [var unit, ..])
            return;
        _SpectrumUnitPool.RemoveAt(0);
        unit.StartTranslate();
        printed++;
        _HostGame._HistoryView.OnSpecturmPrint(isFirst: printed == 1);
    }

    private void Pull(InputType input)
    {
        if (_HostGame.IsLoseControl || _CurInputType != InputType.None)
            return;
        if (!_HostGame.IsCanReceiveSignal)
        {
            _HostGame.ShowCantReceive();
            return;
        }

        // Whoever takes it again too soon has it in hand once it has rested.
        waiting = IsRopeResting ? input : InputType.None;
        if (waiting != InputType.None)
        {
            Debugger.Log("拉下绳索的时间太短，不足以输入声谱图形!");
            return;
        }
        _CurInputType = input;
        _FogHornSwitchTask.Routine = RunNow(PullRope());
    }

    private IEnumerator PullRope()
    {
        SirenAudio?.Play();
        Object.Need<Animator>("Rope").Play("UpDown");
        yield return Wait.Seconds(RopeSeconds);
        if (_CurInputType == InputType.None)
        {
            yield return RestoreRope(isSlowly: false);
            yield break;
        }
        if (_HostGame.IsSpectrumCanReceive)
            NewEventListener.PushIfAny(_HostGame.OnOperKeyDownPushEventID);
        (_BehaviourStartTime, printed) = (Clock.Now, 0);
    }

    private IEnumerator RestoreRope(bool isSlowly)
    {
        SirenAudio?.Stop();
        Object.Need<Animator>("Rope").Play(isSlowly ? "DownUp" : "UpDef");
        if (isSlowly)
            yield return Wait.Seconds(RopeSeconds);
    }

    private void ShowInterference()
    {
        if (EventModel.IsIn(_HostGame.GearSystemRunningStatusEventID, EventState.Activity))
        {
            var shown = !EventModel.IsIn(_HostGame.ClutchEventID, EventState.state0) ? GearSystemWave4
                : !EventModel.IsIn(_HostGame.LeftGearLoadStatusEventID, EventState.Activity) ? GearSystemWave3
                : EventModel.IsIn(_HostGame.GearSystemRotateDirEventID, EventState.Activity) ? GearSystemWave2 : GearSystemWave1;
            shown?.Active = true;
        }
        if (!EventModel.IsIn(_HostGame.FuelOilMachineEventID, EventState.state2))
            return;
        FuelOilMachineWave1?.Active = true;
        FuelOilMachineWave2?.Active = true;
    }
}

/// <summary>The end of the rope, for the pointer.</summary>
public sealed class FogHornRope : Component, IPointerDown, IPointerUp
{
    public required AcousticSpectrumOperView OperView;

    public void OnPointerDown(PointerInfo pointer) => OperView.OnPressDown();

    public void OnPointerUp(PointerInfo pointer) => OperView.OnCancel();
}

/// <summary>One span of time on the screen, on its way from right to left.</summary>
public sealed class AcousticSpectrumUnit : Component
{
    public const float UnitWidth = 44;

    /// <summary>Any of these, at random.</summary>
    public List<Sprite> SpriteList = [];

    private AcousticSpectrumOperView _HostView = null!;

    public void Initialize(AcousticSpectrumOperView view)
    {
        _HostView = view;
        Object.Active = false;
    }

    public void StartTranslate()
    {
        Object.Need<Image>().Sprite = SpriteList[Rng.Int(0, SpriteList.Count)];

        // Whole at once: she lets go when she has seen it, and by then it counts.
        PlaceAt(_HostView.ViewRightBoundary.LocalPosition.X - UnitWidth / 2);
        Object.Active = true;
    }

    protected override void OnLateFrame()
    {
        PlaceAt(Object.LocalPosition.X - _HostView.SpectrumTranslateSpeed * Clock.Step);
        if (Object.LocalPosition.X > _HostView.ViewLeftBoundary.LocalPosition.X - UnitWidth / 2)
            return;
        Object.Active = false;
        _HostView.OnSpectrumUnitRecycle(this);
    }

    private void PlaceAt(float x) => Object.LocalPosition = Object.LocalPosition with { X = x };
}
