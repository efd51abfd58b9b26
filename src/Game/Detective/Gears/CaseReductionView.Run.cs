namespace Duskwharf;

// The train runs, jams, or solves the case.
public sealed partial class CaseReductionView
{
    private const int JammedTip = 114036, IncompleteTip = 114037, NotReachedTip = 114038;
    private const float JamSeconds = 0.5f;

    [NotData]
    public bool IsInTransmission { get; private set; }

    /// <summary>In the order in which they began to turn.</summary>
    public List<GearRack> RotatingGearList { get; } = [];

    /// <summary>All that the start gear reaches.</summary>
    public List<GearRack> CanRotateGearList { get; } = [];

    public void TurnOnTheSystem()
    {
        Manager.StartSwitch.PlayFromStart("ChassisButton");
        if (IsInTransmission)
            return;
        LetGo();
        IsInTransmission = Manager.CloseButton.IsLoseControl = true;
        CurInputMode = InputMode.Selecting;
        CanRotateGearList.Clear();
        GetCanRotateGearRacks(_StartPointGear);
        _StartPointGear.StartRotate(from: null);
    }

    public void OnRotationStalling()
    {
        CancelLater();
        Manager.SystemTip.Show(JammedTip);
        for (var i = RotatingGearList.Count - 1; i >= 0; i--)
            RotatingGearList[i].OnRotateStalling();
        Later(JamSeconds, TurnOffTheSystem);
    }

    /// <summary>
    /// The case is solved when the end gear turns, and every gear of the case turns and hands its motion on.
    /// </summary>
    public void CheckSystemRunningStatus()
    {
        if (!IsInTransmission)
            return;
        if (_EndPointGear.CurRotateStatus == GearRack.RotateStatus.Rotating && RepairedGearList.Count == ConfigDataDefine.GearList.Count && RepairedGearList.TrueForAll(TakesPart))
        {
            OnCasePassed();
            return;
        }
        var tip = _EndPointGear.CurRotateStatus == GearRack.RotateStatus.Rotating ? IncompleteTip : NotReachedTip;
        TurnOffTheSystem();
        Manager.SystemTip.Show(tip);
    }

    /// <summary>The gears go on turning, and the board takes no input until it has closed.</summary>
    public void OnCasePassed()
    {
        IsInTransmission = true;
        Manager.ReductionButton.IsEnable = false;
        Manager.SystemMarkView.Reset();
        Manager.PlayEnding(this);
    }

    protected override void OnDeactivate()
    {
        CancelLater();
        TurnOffTheSystem();
    }

    private static bool TakesPart(GearRack gear)
    {
        var name = gear.Object.Parent?.Name;
        if (gear.CurRotateStatus == GearRack.RotateStatus.Static)
            Debugger.Log(name + " 没有转动 ");
        else if (gear is { IsWorkRight: true, ClampingList: [_] })
            Debugger.Log(name + " 没有参与传动 ");
        else
            return true;
        return false;
    }

    private void GetCanRotateGearRacks(GearRack gear)
    {
        CanRotateGearList.Add(gear);
        foreach (var partner in gear.ClampingList)
        {
            if (!CanRotateGearList.Contains(partner))
                GetCanRotateGearRacks(partner);
        }
    }

    private void TurnOffTheSystem()
    {
        foreach (var gear in CanRotateGearList)
            gear.StopRotate();
        RotatingGearList.Clear();
        CanRotateGearList.Clear();
        IsInTransmission = false;
        if (Is.Alive(Manager))
            Manager.CloseButton.IsLoseControl = false;
    }
}
