/*
 * Turns a press into a request to the console, which takes units from the PowerSupplySwitch or
 * returns them, and sets IsSwitchOn. That setter moves no units: it changes the sprite, lamps and
 * sound, writes the state of the event and pushes the events that follow from it. Initialize reads
 * the same event back, so a consumer that was left on claims its units again.
 */
using static Duskwharf.ConsoleButtonSignalLight.ElectricStatus;
using static Duskwharf.ConsolePowerIndicator.Status;

namespace Duskwharf;

/// <summary>Gives one consumer its units, or takes them back. What is on stands in its event alone.</summary>
public sealed class PowerDistributionButton : ConsoleOperButton
{
    /// <summary>With this event active, a consumer that is switched on can be heard.</summary>
    private const int CanHearConnection = 241470;

    private const float SecondsBetweenClicks = 0.5f;

    public Image? BtnGraphic;
    public Sprite? SwitchOnNormalSprite, SwitchOnFocusSprite, SwitchOffNormalSprite, SwitchOffFocusSprite;

    /// <summary>Shown for a moment when there is too little power.</summary>
    public SceneObject? TargetAnimator;

    public AudioSource? OnclickAudio, OnConnectedAudio;
    public int RequiredPowerNum;

    /// <summary>Nobody is connected here.</summary>
    public bool IsOffLine;

    [RefersTo<EventExDefine>] public int SwitchStatusEventID;
    [RefersTo<EventExDefine>] public List<int> SwitchOnPushEvents = [], SwitchOffPushEvents = [];

    private ConsoleButtonSignalLight? _SignalLight;
    private List<ConsolePowerIndicator> _PowerIndicators = [];
    /// <summary>
    /// Starting below zero lets an early first press through: at 0.1 seconds the difference is 0.6,
    /// which is more than 0.5.
    /// </summary>
    private double _LastClickTime = -SecondsBetweenClicks;

    public enum BtnStatus
    {
        Unselect,
        Selected,
    }

    [NotData]
    public BtnStatus Status
    {
        get;
        set
        {
            // Stored without a comparison, so each assignment draws the sprite again.
            field = value;
            UpdateSpriteBySwitchStatus();
        }
    }

    [NotData]
    public bool IsSwitchOn
    {
        get;
        set
        {
            if (field == value)
                return;
            // Stored before the two calls, because both read the new value through the property.
            field = value;
            UpdateSpriteBySwitchStatus();
            OnSwitchStatusUpdate();
        }
    }

    public override void Initialize()
    {
        _SignalLight = Object.GetBelow<ConsoleButtonSignalLight>();
        _PowerIndicators = Object.AllBelow<ConsolePowerIndicator>();
        if (IsOffLine)
            return;
        if (EventModel.IsIn(SwitchStatusEventID, EventState.Activity))
        {
            // Whoever sets IsSwitchOn has to claim the units, so they are taken here, just as the
            // console does it for a press.
            HostConsole!.PowerSupplySwitch?.TryGetPower(RequiredPowerNum);
            IsSwitchOn = true;
        }
        else
        {
            _SignalLight?.Status = PowerDisconnect;
        }
    }

    public override void OnSelect() => Status = BtnStatus.Selected;

    public override void OnUnselect() => Status = BtnStatus.Unselect;

    public override void OnClicked()
    {
        if (Clock.Now - _LastClickTime <= SecondsBetweenClicks)
            return;
        // Only an accepted press sets the time, so pressing again too early does not lengthen the
        // wait.
        _LastClickTime = Clock.Now;
        if (IsOffLine)
            HostConsole!.TellOffLine();
        else
            HostConsole!.OnDistributionBtnClicked(this);
    }

    public IEnumerator CantDistributePower()
    {
        // Shorter than SecondsBetweenClicks, so the sign is due to vanish before this button can
        // be refused again.
        const float ShownSeconds = 0.4f;
        TargetAnimator?.Active = true;
        yield return Wait.Seconds(ShownSeconds);
        TargetAnimator?.Active = false;
    }

    private void UpdateSpriteBySwitchStatus() => BtnGraphic?.Sprite = (IsSwitchOn, Status) switch
    {
        (true, BtnStatus.Selected) => SwitchOnFocusSprite,
        (true, _) => SwitchOnNormalSprite,
        (_, BtnStatus.Selected) => SwitchOffFocusSprite,
        _ => SwitchOffNormalSprite,
    };

    private void OnSwitchStatusUpdate()
    {
        if (IsSwitchOn && EventModel.Instance.GetEventState(CanHearConnection) == EventState.Activity)
            OnConnectedAudio?.Play();
        if (!IsOffLine)
            _SignalLight?.Status = IsSwitchOn ? InPowerSupply : PowerDisconnect;
        _PowerIndicators.ForEach(lamp => lamp.IndicatorStatus = IsSwitchOn ? HavePower : NoPower);

        var state = IsSwitchOn ? EventState.Activity : EventState.InActivity;
        // A state that already stands is neither written nor pushed again. This keeps Initialize
        // from repeating the events of a consumer that it finds switched on.
        if (SwitchStatusEventID == 0 || EventModel.Instance.GetEventState(SwitchStatusEventID) == state)
            return;
        // Written before the push, so that whatever answers those events finds the new state.
        EventModel.Instance.SetEventState(SwitchStatusEventID, state);
        NewEventListener.PushAll(IsSwitchOn ? SwitchOnPushEvents : SwitchOffPushEvents);
    }
}
