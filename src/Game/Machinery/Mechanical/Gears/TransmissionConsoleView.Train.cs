namespace Duskwharf;

// What turns, what that lifts and lights, and the events that keep it.
public sealed partial class TransmissionConsoleView
{
    /// <summary>The groups that the drive is joined to, as far as their gears are there.</summary>
    private bool[] DrivenGroups
    {
        get
        {
            var runs = IsEpEnough && IsSystemRunning;
            var (left, right) = (runs && TransmissionSelector.IsValid && !IsRightSide, runs && IsRightSide);
            return [runs, left, right, right && RightSideGearFitPosition.IsGearFitted, left && LeftSideGearFitPosition.IsGearFitted];
        }
    }

    /// <summary>
    /// All that is seen of the train follows from the states of its parts. Whoever changes one calls this, and so does the level
    /// as it begins, so it never matters what came last.
    /// </summary>
    public void ShowTrain()
    {
        UpdateGearRotationAnim(isIgnoreRightsideCondition: LiftingPlatform.IsMoving || simulation.Running);
        UpdateGearIndicator();
        ShowDirections();
        TransmissionSelector.ShowIndicator();
    }

    public void LaunchOrStopSystem()
    {
        Set(SystemStatusEventID, IsSystemRunning ? EventState.InActivity : EventState.Activity);
        ShowTrain();
    }

    public void SwitchGearRotationDir()
    {
        Set(GearRotationDirEventID, IsAnticlockwise ? EventState.InActivity : EventState.Activity);
        ShowTrain();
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
        ShowTrain();
    }

    /// <param name="isIgnoreRightsideCondition">The right chain turns only while the platform moves, or is to be seen turning in vain.</param>
    public void UpdateGearRotationAnim(bool isIgnoreRightsideCondition)
    {
        if (IsRightSide && !isIgnoreRightsideCondition)
            StopGearSystem();
        else
            Turn(DrivenGroups);
    }

    public void UpdateGearIndicator()
    {
        var driven = DrivenGroups;
        for (var i = 0; i < driven.Length; i++)
            GearGroupIndicators[i].Play(driven[i] ? "On" : "Off");
    }

    public void StopGearSystem() => Turn(new bool[GearGroups.Count]);

    public void LightOn() => Tell(LightOnOffEventID, EventState.Activity);

    public void LightOff() => Tell(LightOnOffEventID, EventState.InActivity);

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
        if (evtId == 0 || Is(evtId, state))
            return;
        Set(evtId, state);
        EventSubject.Instance.NotifyEx(evtId, state);
    }

    // The last group is the dynamo's. It gives light when it turns anticlockwise.
    private void Turn(bool[] areTurning)
    {
        for (var i = 0; i < areTurning.Length; i++)
            GearGroups[i].Play(!areTurning[i] ? ANIM_GEAR_STATIC : IsAnticlockwise ? ANIM_GEAR_ANTICLOCKWISE : ANIM_GEAR_CLOCKWISE);
        var shaft = !areTurning[^1] ? EventState.state0 : IsAnticlockwise ? EventState.state1 : EventState.state2;
        Tell(GearLightEventID, shaft);
        if (shaft == EventState.state1)
            LightOn();
        else
            LightOff();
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
