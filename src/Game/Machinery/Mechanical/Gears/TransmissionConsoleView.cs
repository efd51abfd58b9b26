using static Duskwharf.GearSystemConsoleButton;
using static Duskwharf.ThreeLooks;

namespace Duskwharf;

/// <summary>
/// A gear train with two chains. The left one ends at a dynamo, the right one lifts a platform; either needs a gear that is
/// missing at first. Events keep all of it, and the train runs whenever its level begins.
/// </summary>
[NeedsStatesIn(nameof(GearGroups), ANIM_GEAR_STATIC, ANIM_GEAR_CLOCKWISE, ANIM_GEAR_ANTICLOCKWISE)]
[NeedsStatesIn(nameof(GearGroupIndicators), "On", "Off")]
public sealed partial class TransmissionConsoleView : GameComponent, IOrdered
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

    public bool TakesOrders => !IsLoseControl;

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
        Set(SystemStatusEventID, EventState.Activity);
        ShowTrain();
        if (LiftingPlatformPosEventID != 0 && EventModel.Instance.GetEventState(LiftingPlatformPosEventID) is >= EventState.state0 and <= EventState.state2 and var floor)
            LiftingPlatform.LoadFloorIndex(floor - EventState.state0);
    }

    public void Open()
    {
        ConsoleUI.Active = true;
        Play.Begin(Close);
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
                NewEventListener.PushUnlessRunning(SwitchedOnThePanelEvent);
                break;
            case Function.Close:
                Close();
                break;
        }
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
        if (ConsoleUI.Active)
            IsLoseControl = LiftingPlatform.IsMoving || simulation.Running;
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
            Pointers.Click(button.Object);
        else if (InputControl.GetBKeyDownInGamePlaySystem())
            Close();
    }

    private void Step(int way)
    {
        do
            SelectButtonIndex += way;
        while (SelectedButton is { IsDisable: true });
    }
}
