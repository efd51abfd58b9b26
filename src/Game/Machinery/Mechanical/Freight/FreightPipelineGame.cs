using static Duskwharf.PipelineRotaryKnob;

namespace Duskwharf;

/// <summary>
/// Arrows in the pipes say which way the freight turns, and knobs turn the arrows, several at once. Each place that the
/// freight can come to is a row of directions; any other row refuses the launch.
/// </summary>
public sealed class FreightPipelineGame : EventObserver
{
    private const float StripSeconds = 0.5f;

    public LittleGameMouseOperView? MouseOperView;
    public KnobNavigationType NavigationType;
    public List<PipelineKnobRotateData> RotateDataConfig = [];
    public List<PipelineDirEventConfig> PipelineDirEventConfigs = [];

    /// <summary>The arrows are there while it is active. With 0 they always are.</summary>
    [RefersTo<EventExDefine>] public int ArrowShowHideEventID;

    public AudioSource? AudioCross, AudioButtonClick;
    public Button? _closeBtn;

    /// <summary>Sent when the arrows lead nowhere that anybody waits.</summary>
    public FreightCapsule? Stray;

    /// <summary>With none given, those below it, in the order of the tree.</summary>
    public List<PipelineRotaryKnob> _KnobList = [];

    /// <inheritdoc cref="_KnobList"/>
    public List<FreightDirectionArrow> _PipelineArrowList = [];

    private readonly List<PipelineRotaryKnob> _SelectedKnobList = [];
    private readonly Slot stripTask = new();
    private PipelineKnobRotateData? _CurRotateData;
    private int knobIndex;

    /// <summary>It is being played.</summary>
    public bool _IsCanControl { get; private set; }

    [NotData]
    public int _KnobIndex
    {
        get => knobIndex;
        set
        {
            if (value != knobIndex)
                CurFocusKnob = _KnobList[knobIndex = _KnobList.Wrap(value)];
        }
    }

    [NotData]
    public PipelineRotaryKnob? CurFocusKnob
    {
        get;
        set
        {
            if (field == value || value is null)
                return;
            if (IsSingleMove)
            {
                field?.Status = ViewStatus.Unfocus;
                _SelectedKnobList.Clear();
            }
            field = value;
            value.Status = ViewStatus.Focus;
            if (!_SelectedKnobList.Contains(value))
                _SelectedKnobList.Add(value);
            _CurRotateData = RotateDataConfig.Find(data =>
                data.KnobList.Count == _SelectedKnobList.Count && _SelectedKnobList.TrueForAll(data.KnobList.Contains)) ?? _CurRotateData;
        }
    }

    private bool IsSingleMove => NavigationType == KnobNavigationType.SingleMove;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) =>
        _PipelineArrowList.ForEach(arrow => arrow.Object.Active = evtState == EventState.Activity);

    public void StartGame()
    {
        CurFocusKnob ??= _KnobList.FirstOrDefault();
        if (IsSingleMove)
            CurFocusKnob?.Status = ViewStatus.Focus;
        else
            _SelectedKnobList.ForEach(static knob => knob.Status = ViewStatus.Focus);
        ShowStrip(true);
        _IsCanControl = true;
    }

    public void OnKnobFocusSwitched(PipelineRotaryKnob knob)
    {
        if (_IsCanControl)
            CurFocusKnob = knob;
    }

    /// <summary>Turns what the chosen knobs turn.</summary>
    public void OnAKeyDown()
    {
        if (!_IsCanControl)
            return;
        AudioButtonClick?.Play();
        _SelectedKnobList.ForEach(static knob => knob.Turn());
        _CurRotateData?.RotateDataConfig.ForEach(static data => data.RelatedArrow.OnRotate(data.RotateInfo));
    }

    public void TryStartFreight()
    {
        if (!_IsCanControl)
            return;
        AudioCross?.Play();
        var ways = PipelineDirEventConfigs.FindAll(config => _PipelineArrowList.Select(static arrow => arrow.CurDirection).SequenceEqual(config.PipelineDirComposite));
        if (ways is [var way])
        {
            way.EventIds.ForEach(NewEventListener.PushIfAny);
            RunNow(Pass());
        }
        else if (ways is [])
        {
            // A wrong try is part of the game, and no error.
            Log.Warning("当前的运输方向组合没有可以推送的事件，做出失败表现");
            Stray?.Send();
        }
        else
        {
            Debugger.LogError("当前的运输方向组合有多个事件推送配置结果，请检查!");
        }
    }

    /// <summary>The arrows stay as they are.</summary>
    public void OnBKeyDown()
    {
        if (!_IsCanControl)
            return;
        Stop();
        FreightPipelineManager.Instance?.CloseGame(isNeedCameraMoveBack: true);
    }

    protected override void OnCreate()
    {
        if (_KnobList is [])
            _KnobList = Object.AllBelow<PipelineRotaryKnob>(inactiveToo: true);
        if (_PipelineArrowList is [])
            _PipelineArrowList = Object.AllBelow<FreightDirectionArrow>(inactiveToo: true);
        _closeBtn?.Clicked.Add(OnBKeyDown);
        MouseOperView?.Initialize();
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Reset, ChooseNextKnob);
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, OnAKeyDown);
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Quit, OnBKeyDown);
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Q, TryStartFreight);
    }

    protected override void OnListen() => Observe(ArrowShowHideEventID);

    protected override void OnStartup()
    {
        if (ArrowShowHideEventID != 0)
            AcceptGameEventEx(ArrowShowHideEventID, EventModel.Instance.GetEventState(ArrowShowHideEventID), null);
    }

    protected override void OnFrame()
    {
        if (!_IsCanControl)
            return;
        if (InputControl.GetResetKeyDownInGamePlaySystem())
            Do(MouseOperKeyMap.Reset, () => _KnobIndex++);
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            Do(MouseOperKeyMap.E, OnAKeyDown);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Do(MouseOperKeyMap.Quit, OnBKeyDown);
        else if (InputControl.GetTurnOverGearSystemKeyDownInGamePlaySystem())
            Do(MouseOperKeyMap.Q, TryStartFreight);
    }

    // With a strip the key presses its button, which shows it and does the rest.
    private void Do(MouseOperKeyMap key, Action otherwise)
    {
        if (MouseOperView?.GetButtonByKeyMap(key) is null)
            otherwise();
        else
            MouseOperView.OnButtonClicked(key);
    }

    private void ChooseNextKnob()
    {
        AudioButtonClick?.Play();
        _KnobIndex++;
    }

    private void Stop()
    {
        _KnobList.ForEach(static knob => knob.Reset());
        Stray?.PutAway();
        _IsCanControl = false;
        ShowStrip(false);
    }

    private IEnumerator Pass()
    {
        Stop();
        yield return null;
        FreightPipelineManager.Instance?.CloseGame(isNeedCameraMoveBack: false);

        // Called back and put in its place, the camera ends its move at once. Otherwise it would keep her control for good.
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMoveBack);
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraImmediatelyMove);
        InputControl.ForceLoseControl = false;
    }

    private void ShowStrip(bool isShown)
    {
        if (MouseOperView is not null)
            stripTask.Routine = Routines.Run(Steps(MouseOperView.Object), this);

        IEnumerator Steps(SceneObject strip)
        {
            strip.Active |= isShown;
            strip.Get<Animator>()?.Play(isShown ? "Open" : "Close");
            if (isShown)
                yield break;
            yield return Wait.Seconds(StripSeconds);
            strip.Active = false;
        }
    }
}
