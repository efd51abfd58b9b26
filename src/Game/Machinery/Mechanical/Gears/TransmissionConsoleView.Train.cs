namespace Duskwharf;

// What turns, what that lifts and lights, and the events that keep it.
public sealed partial class TransmissionConsoleView
{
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

        // A dynamo that stands gives no light, whichever way it would turn.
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
    public void ReportChange() => NewEventListener.PushUnlessRunning(OnStatusChangePushEventID);

    private static bool Is(int evtId, EventState state) => EventModel.Instance.GetEventState(evtId) == state;

    private static void Set(int evtId, EventState state) => EventModel.Instance.SetEventState(evtId, state);

    private static void Tell(int evtId, EventState state)
    {
        if (evtId == 0)
            return;
        Set(evtId, state);
        EventSubject.Instance.NotifyEx(evtId, state);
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
