using static Duskwharf.GearSystemConsoleButton;

namespace Duskwharf;

/// <summary>
/// A gear train with two chains. The left one ends at a dynamo, the right one lifts a platform; either needs a gear that is
/// missing at first. Events keep all of it, and the train runs whenever its level begins.
/// </summary>
[NeedsStatesIn(nameof(GearGroups), ANIM_GEAR_STATIC, ANIM_GEAR_CLOCKWISE, ANIM_GEAR_ANTICLOCKWISE)]
[NeedsStatesIn(nameof(GearGroupIndicators), "On", "Off")]
public sealed class TransmissionConsoleView : GameComponent
{
    public const string ANIM_GEAR_STATIC = "Ready", ANIM_GEAR_CLOCKWISE = "P1", ANIM_GEAR_ANTICLOCKWISE = "P2";

    /// <summary>It has to be told: the switch on the panel turns nothing but its own lamp.</summary>
    private const int SwitchedOnThePanelEvent = 141227;

    private const int AtTheTop = 110481, AtTheBottom = 110482;
    private const float SimulationSeconds = 2.5f;

    /// <summary>Shown while the panel is open.</summary>
    public required SceneObject ConsoleUI;

    public required InquirySystemTip OperTip;

    /// <summary>The first three are the direction of the drive, the direction in which the gears turn, and the platform.</summary>
    public required List<GearSystemConsoleButton> ButtonList;

    public required GearFitPosition LeftSideGearFitPosition, RightSideGearFitPosition;
    public required ConnectSelector TransmissionSelector;
    public required FreightLiftingPlatform LiftingPlatform;

    /// <summary>Five each: the first drives, the second and the fifth are the left chain, the third and the fourth the right one.</summary>
    public required List<Animator> GearGroups, GearGroupIndicators;

    public SceneObject? LeftTransmissionIndicator, RightTransmissionIndicator, GearClockwiseIndicator, GearAnticlockwiseIndicator;
    public SceneObject? PlatformUpMoveIndicator, PlatformDownMoveIndicator;

    /// <summary>Active while the gears turn anticlockwise, and while they turn at all.</summary>
    [RefersTo<EventExDefine>] public required int GearRotationDirEventID, SystemStatusEventID;

    /// <summary>The floor of the platform, from <c>state0</c> at the bottom.</summary>
    [RefersTo<EventExDefine>] public int LiftingPlatformPosEventID;

    /// <summary>Active while the dynamo gives light.</summary>
    [RefersTo<EventExDefine>] public int LightOnOffEventID;

    /// <summary>How the last gear of the left chain turns: not, anticlockwise, or clockwise.</summary>
    [RefersTo<EventExDefine>] public int GearLightEventID;

    [RefersTo<EventExDefine>] public int OnStatusChangePushEventID;

    /// <summary>For the big switches, and for the other buttons.</summary>
    public AudioSource? AudioGate, AudioButton;

    /// <summary>Why the platform stays.</summary>
    [RefersTo<LocalizationDefineDefine>] public required int NotConnectedTip, BoxInTheWayTip;

    private readonly Slot simulation = new();
    private int _SelectButtonIndex = -1;

    /// <summary>The buttons do not answer.</summary>
    [NotData]
    public bool IsLoseControl { get; set; }

    [NotData]
    public bool IsEpEnough { get; set; }

    public bool IsSystemRunning => Is(SystemStatusEventID, EventState.Activity);
    public bool IsAnticlockwise => Is(GearRotationDirEventID, EventState.Activity);

    [NotData]
    public int SelectButtonIndex
    {
        get => _SelectButtonIndex;
        set
        {
            if (value != _SelectButtonIndex)
            {
                SelectedButton?.ButtonStatus = Status.Normal;
                _SelectButtonIndex = ButtonList.Wrap(value);
            }
            SelectedButton?.ButtonStatus = Status.Focus;
        }
    }

    private GearSystemConsoleButton? SelectedButton => ButtonList.ElementAtOrDefault(_SelectButtonIndex);
    private GearSystemConsoleSwithButton? TransmissionDirSwitch => ButtonList[0] as GearSystemConsoleSwithButton;
    private GearSystemConsoleSwithButton? RotationDirSwitch => ButtonList[1] as GearSystemConsoleSwithButton;
    private bool IsRightSide => TransmissionSelector.IsConnectRightSide;
    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    public void Initialize()
    {
        if (!IsSystemRunning)
            LaunchOrStopSystem();
        else
            ShowTrain();
        ShowDirections();
        if (LiftingPlatformPosEventID != 0 && EventModel.Instance.GetEventState(LiftingPlatformPosEventID) is >= EventState.state0 and <= EventState.state2 and var floor)
            LiftingPlatform.LoadFloorIndex(floor - EventState.state0);
    }

    public void Open()
    {
        ConsoleUI.Active = true;
        Play.Begin();
        SelectButtonIndex = Math.Max(0, _SelectButtonIndex);
    }

    public void Close()
    {
        ConsoleUI.Active = false;
        Play.End();
    }

    public void OnButtonClicked(GearSystemConsoleButton clickedButton)
    {
        switch (clickedButton.ButtonFunction)
        {
            case Function.GearRotationDirSwitch:
                AudioGate?.Play();
                ReportChange();
                SwitchGearRotationDir();
                break;
            case Function.GearSystemLaunchStop:
                AudioGate?.Play();
                ReportChange();
                LaunchOrStopSystem();
                break;
            case Function.LiftingPlatformControl:
                AudioButton?.Play();
                TranslateLiftingPlatform();
                break;
            case Function.TranmissionDirSwith:
                NewEventListener.Push(SwitchedOnThePanelEvent);
                break;
            case Function.Close:
                Close();
                break;
        }
    }

    public void LaunchOrStopSystem()
    {
        Set(SystemStatusEventID, IsSystemRunning ? EventState.InActivity : EventState.Activity);
        if (IsSystemRunning)
        {
            TransmissionSelector.ShowIndicator();
            if (!IsRightSide && LeftSideGearFitPosition.IsGearFitted && IsAnticlockwise)
                LightOn();
        }
        else
        {
            LightOff();
            TransmissionSelector.HideIndicator();
        }
        ShowDirections();
        ShowTrain();
    }

    public void SwitchGearRotationDir()
    {
        Set(GearRotationDirEventID, IsAnticlockwise ? EventState.InActivity : EventState.Activity);
        ShowDirections();
        if (IsSystemRunning)
            ShowTrain();
        if (!IsRightSide && LeftSideGearFitPosition.IsGearFitted)
            SetLight(IsAnticlockwise && IsSystemRunning);
    }

    /// <summary>Clockwise lifts it, anticlockwise lets it down.</summary>
    public void TranslateLiftingPlatform()
    {
        var isUp = !IsAnticlockwise;
        if (!IsSystemRunning || !TransmissionSelector.IsValid || !IsRightSide)
        {
            OperTip.Show(NotConnectedTip);
        }
        else if (!RightSideGearFitPosition.IsGearFitted)
        {
            OperTip.Show(NotConnectedTip);
            simulation.Routine = GameRoutines.RunUntilReset(SimulateRightsideRotation(), this);
        }
        else if (LiftingPlatform.IsCanTranlste(isUp))
        {
            OperTip.Show(BoxInTheWayTip);
        }
        else if (LiftingPlatform.CurFloorIndex == (isUp ? FreightLiftingPlatform.MAX_FLOOR_INDEX : 0))
        {
            OperTip.Show(isUp ? AtTheTop : AtTheBottom);
        }
        else if (isUp)
        {
            LiftingPlatform.DoUpTranslate();
        }
        else
        {
            LiftingPlatform.DoDownTranslate();
        }
    }

    public void OnSelectorDirUpdated(bool isPushEvent)
    {
        if (isPushEvent)
            ReportChange();
        ShowDirections();
        if (IsSystemRunning)
            ShowTrain();
        if (IsRightSide)
            LightOff();
        else if (LeftSideGearFitPosition.IsGearFitted && IsAnticlockwise && IsSystemRunning)
            LightOn();
    }

    /// <summary>What turns, and the lamps that say so.</summary>
    public void ShowTrain()
    {
        UpdateGearRotationAnim(isIgnoreRightsideCondition: false);
        UpdateGearIndicator();
    }

    /// <param name="isIgnoreRightsideCondition">The right chain turns only while the platform moves, or is to be seen turning in vain.</param>
    public void UpdateGearRotationAnim(bool isIgnoreRightsideCondition)
    {
        if (!IsEpEnough || !IsSystemRunning)
        {
            StopGearSystem();
        }
        else if (!TransmissionSelector.IsValid)
        {
            Turn(1);
        }
        else if (!IsRightSide)
        {
            Turn(1, 2);
            Rest(3, 4);
            if (LeftSideGearFitPosition.IsGearFitted)
            {
                Turn(5);
                TellGearLight(IsAnticlockwise ? EventState.state1 : EventState.state2);
            }
        }
        else if (!isIgnoreRightsideCondition)
        {
            StopGearSystem();
        }
        else
        {
            Turn(1, 3);
            Rest(2, 5);
            TellGearLight(EventState.state0);
            if (RightSideGearFitPosition.IsGearFitted)
                Turn(4);
        }
    }

    public void UpdateGearIndicator()
    {
        var runs = IsEpEnough && IsSystemRunning;
        var (left, right) = (runs && TransmissionSelector.IsValid && !IsRightSide, runs && TransmissionSelector.IsValid && IsRightSide);
        bool[] areLit = [runs, left, right, right && RightSideGearFitPosition.IsGearFitted, left && LeftSideGearFitPosition.IsGearFitted];
        for (var i = 0; i < areLit.Length; i++)
            GearGroupIndicators[i].Play(areLit[i] ? "On" : "Off");
    }

    public void StopGearSystem()
    {
        Rest(1, 2, 3, 4, 5);
        TellGearLight(EventState.state0);
    }

    public void LightOn() => SetLight(true);

    public void LightOff() => SetLight(false);

    /// <summary>Which side drives, which way it turns, and where the platform would go.</summary>
    public void ShowDirections()
    {
        LeftTransmissionIndicator?.Active = !IsRightSide;
        RightTransmissionIndicator?.Active = IsRightSide;
        GearClockwiseIndicator?.Active = !IsAnticlockwise;
        GearAnticlockwiseIndicator?.Active = IsAnticlockwise;
        PlatformUpMoveIndicator?.Active = IsSystemRunning && IsRightSide && !IsAnticlockwise;
        PlatformDownMoveIndicator?.Active = IsSystemRunning && IsRightSide && IsAnticlockwise;
        ButtonList[2].IsDisable = !IsRightSide;
        TransmissionDirSwitch?.IsSwithOn = !IsRightSide;
        RotationDirSwitch?.IsSwithOn = !IsAnticlockwise;
    }

    /// <summary>Two changes at once are one to the story.</summary>
    public void ReportChange()
    {
        if (!EventTreeManager.Instance.IsFilterEvent(OnStatusChangePushEventID))
            NewEventListener.PushIfAny(OnStatusChangePushEventID);
    }

    // The parts of the train ask it for things as they start up.
    protected override void OnCreate()
    {
        LeftSideGearFitPosition.HostConsole = RightSideGearFitPosition.HostConsole = this;
        TransmissionSelector.HostConsole = this;
        LiftingPlatform.HostConsole = this;
        ButtonList.ForEach(button => button.HostConsole = this);
    }

    protected override void OnListen() => Listen(GameEvent.LittleGameSystem.OnDialogViewClose, () =>
    {
        if (!ConsoleUI.Active)
            return;
        IsLoseControl = LiftingPlatform.IsMoving || simulation.Running;
        InputControl.ChangeGamePlayInputEx();
    });

    protected override void OnFrame()
    {
        if (!Play.IsOn || IsLoseControl)
            return;
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            Step(-1);
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            Step(1);
        else if (InputControl.GetAKeyDownInGamePlaySystem() && SelectedButton is { } button)
            KeyNavigator.Click(button.Object);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Close();
    }

    private static bool Is(int evtId, EventState state) => EventModel.Instance.GetEventState(evtId) == state;

    private static void Set(int evtId, EventState state) => EventModel.Instance.SetEventState(evtId, state);

    private static void Tell(int evtId, EventState state)
    {
        if (evtId == 0)
            return;
        Set(evtId, state);
        EventSubject.Instance.NotifyEx(evtId, state);
    }

    private void Step(int way)
    {
        do
            SelectButtonIndex += way;
        while (SelectedButton is { IsDisable: true });
    }

    private void SetLight(bool isOn) => Tell(LightOnOffEventID, isOn ? EventState.Activity : EventState.InActivity);

    // What the dynamo's shaft drives follows it.
    private void TellGearLight(EventState state)
    {
        if (GearLightEventID != 0 && !Is(GearLightEventID, state))
            Tell(GearLightEventID, state);
    }

    private void Turn(params ReadOnlySpan<int> groups) => PlayOn(groups, IsAnticlockwise ? ANIM_GEAR_ANTICLOCKWISE : ANIM_GEAR_CLOCKWISE);

    private void Rest(params ReadOnlySpan<int> groups) => PlayOn(groups, ANIM_GEAR_STATIC);

    private void PlayOn(ReadOnlySpan<int> groups, string state)
    {
        foreach (var group in groups)
            GearGroups[group - 1].Play(state);
    }

    private IEnumerator SimulateRightsideRotation()
    {
        IsLoseControl = true;
        UpdateGearRotationAnim(isIgnoreRightsideCondition: true);
        yield return Wait.Seconds(SimulationSeconds);
        StopGearSystem();
        IsLoseControl = false;
    }
}
