namespace Duskwharf;

/// <summary>
/// One case as a board: its fixed gears, its bearings, and a home for every gear of the case. It knows what is focused and
/// where a gear fits. The run of the train has a file of its own.
/// </summary>
[Needs("BearingList", "GearRackList/Fixed/StartGear/Icon", "GearRackList/Fixed/EndGear/Icon", "GearRackList/Operational")]
public sealed partial class CaseReductionView : Component
{
    /// <summary>Set by the manager, which also adds this component.</summary>
    [NotData]
    public GearReasoningGraphDefine ConfigDataDefine = new();

    // Root circles that touch do not mesh; nor do gears whose teeth only just meet.
    private const float LeastGap = 0.001f, FarthestEdge = 3.205f;

    private readonly List<GearRack> _AllGearRackList = [];
    private readonly List<Bearing> _BearingList = [];
    private int _LoadedGearRackNum;
    private GearRack? focused, chosen;
    private Bearing? selected;

    public enum InputMode
    {
        Selecting,
        Fitting,
    }

    public GearReasoningGraphStruct? ArchiveData => field ??= CaseReductionDataModule.Instance.GetGraphArhiveDataByID(ConfigDataDefine.ID);

    [NotData]
    public bool IsInputDisable { get; set; }

    /// <summary>The movable gears that sit on a bearing, in the order in which they were fitted.</summary>
    public List<GearRack> RepairedGearList { get; } = [];

    /// <summary>Fitting while a gear is dragged.</summary>
    [NotData]
    public InputMode CurInputMode
    {
        get;
        set
        {
            if (value == InputMode.Selecting && field != value)
            {
                selected?.CurStatus = Bearing.Status.Unselected;
                CurSelectedBearing = null;
            }
            field = value;
            IsInputDisable = false;
        }
    }

    /// <summary>A gear waits for its place: it is dragged, or has been clicked.</summary>
    public bool HasGearInHand => CurInputMode == InputMode.Fitting || chosen is not null;

    /// <summary>The gear that is held. Meanwhile the board can be neither left nor explained.</summary>
    [NotData]
    public GearRack? CurFocusGearRack
    {
        get => focused;
        set
        {
            focused = value;
            if (value?.ConfigDataDefine is { } gear)
                ArchiveData?.LastFocusID = gear.ID;
            Manager.CloseButton.IsLoseControl = Manager.GuideButton.IsLoseControl = value is not null;
        }
    }

    /// <summary>The bearing under the dragged gear.</summary>
    [NotData]
    public Bearing? CurSelectedBearing
    {
        get => selected;
        set
        {
            if (selected == value)
                return;
            selected = value;
            if (value is not null)
                focused?.OnBearingSwitch(value, CheckGearCanFit());
        }
    }

    private GearRack _StartPointGear => field ??= Object.Need<GearRack>("GearRackList/Fixed/StartGear/Icon");

    private GearRack _EndPointGear => field ??= Object.Need<GearRack>("GearRackList/Fixed/EndGear/Icon");

    private static CaseReductionManager Manager => CaseReductionManager.Instance!;

    public void Open()
    {
        // Shown first: gears and bearings have no shapes to ask before that.
        Object.Active = true;
        LoadBoard();
        LoadAcquiredGears();
        if (focused is null && _AllGearRackList.Find(gear => gear.ConfigDataDefine?.ID == ArchiveData?.LastFocusID) is { CurStatus: not GearRack.Status.NotGet } last)
            last.CurStatus = GearRack.Status.Focused;
        AlignTrain();
        Manager.PassClock.Play("ClockRotation_P0");
        Manager.GearNotEnoughTip.Active = ArchiveData is null || ArchiveData.AcquiredList.Count < ConfigDataDefine.GearList.Count;
    }

    public void Close() => Object.Active = false;

    public void MarkAsPassed()
    {
        ArchiveData?.IsAlreadyPassed = true;
        if (CaseReductionDataModule.Instance.ArchiveData is { } all && all.CurrentGraphID == ConfigDataDefine.ID)
            all.CurrentGraphID = 0;
    }

    /// <summary>Whether the held gear fits on the selected bearing. Notes with which others it would mesh there.</summary>
    public bool CheckGearCanFit()
    {
        var (gear, place) = (focused!, selected!.Object.Position.XY);
        gear.ClampingCacheList.Clear();
        if (Vector2.Distance(place, Manager.Chassis.Position.XY) + gear.Radius + gear.ClampingLength > FarthestEdge)
            return false;
        foreach (var other in (IEnumerable<GearRack>)[_StartPointGear, _EndPointGear, .. RepairedGearList])
        {
            var gap = Vector2.Distance(place, other.Object.Position.XY) - gear.Radius - other.Radius;
            if (other == gear)
                continue;
            if (gap < 0)
                return false;
            if (gap > LeastGap && gap < gear.ClampingLength + other.ClampingLength)
                gear.ClampingCacheList.Add(other);
        }
        return true;
    }

    public void OnGearRepaired(GearRack gear)
    {
        if (!RepairedGearList.Contains(gear))
            RepairedGearList.Add(gear);
        Manager.ReductionButton.IsEnable = RepairedGearList.Count == ConfigDataDefine.GearList.Count;
    }

    public void OnGearRevocation(GearRack gear)
    {
        if (RepairedGearList.Remove(gear))
            Manager.ReductionButton.IsEnable = false;
    }

    /// <summary>It has been clicked: it can be read about, and the next click says where it goes. Another one on it puts it back.</summary>
    public void Choose(GearRack gear)
    {
        var wasChosen = chosen == gear;
        LetGo();
        if (wasChosen)
            return;
        chosen = gear;
        gear.IsChosen = true;
        Manager.GearDetailView.SetDeatil(gear.ConfigDataDefine!);
        Manager.GearDetailView.Object.Active = true;
        IsInputDisable = true;
    }

    /// <summary>Puts back what she has chosen. False if that was nothing.</summary>
    public bool LetGo()
    {
        if (chosen is not { } gear)
            return false;
        chosen = null;
        gear.IsChosen = false;
        return true;
    }

    /// <summary>Puts the teeth of all gears that mesh into each other, from the start gear on.</summary>
    public void AlignTrain()
    {
        var aligned = new List<GearRack> { _StartPointGear };
        for (var i = 0; i < aligned.Count; i++)
        {
            foreach (var partner in aligned[i].ClampingList.Except(aligned).ToList())
            {
                partner.AlignTo(aligned[i]);
                aligned.Add(partner);
            }
        }
    }

    protected override void OnFrame()
    {
        if (!Pointers.IsPressBesideAllOn(Manager.Object) || Pointers.PressIsSecond || focused is not null || chosen is not { } gear || !Manager.TakesPress())
            return;
        LetGo();
        gear.PutAt(Manager.ViewCamera.ToWorld(Mouse.Position));
    }

    private void LoadBoard()
    {
        if (_BearingList is not [])
            return;
        _BearingList.AddRange(Object.Need("BearingList").Children.Select(static child => child.Need<Bearing>()));
        foreach (var (id, home) in ConfigDataDefine.GearList.Zip(Object.Need("GearRackList/Operational").Children))
        {
            var gear = home.GetBelow<GearRack>(inactiveToo: true) ?? throw new InvalidOperationException($"{home} has no {nameof(GearRack)}.");
            gear.ConfigDataDefine = DataConfigContainer.Tables.GetGearInfoByID(id);
            gear.Hide();
            _AllGearRackList.Add(gear);
        }
    }

    private void LoadAcquiredGears()
    {
        for (; _LoadedGearRackNum < ArchiveData?.AcquiredList.Count; _LoadedGearRackNum++)
        {
            var record = ArchiveData.AcquiredList[_LoadedGearRackNum];
            if (_AllGearRackList.Find(gear => gear.ConfigDataDefine?.ID == record.ID) is not { } gear)
                continue;
            if (ArchiveData.LastFocusID == 0)
                ArchiveData.LastFocusID = record.ID;
            gear.Show();
            gear.CurStatus = GearRack.Status.Unfocused;
            if (_BearingList.ElementAtOrDefault(record.FittedBearingIndex) is { } bearing)
                FitAsSaved(gear, bearing);
        }
    }

    // Without the effects of the setters: nobody holds the gear.
    private void FitAsSaved(GearRack gear, Bearing bearing)
    {
        (focused, selected) = (gear, bearing);
        CheckGearCanFit();
        Cover(gear, bearing);
        gear.CurPairBearing = bearing;
        (focused, selected) = (null, null);
    }

    private void Cover(GearRack gear, Bearing bearing)
    {
        gear.UncoverBearings();
        foreach (var covered in _BearingList.Where(other => other.IsCanRepair && Vector2.Distance(other.Object.Position.XY, bearing.Object.Position.XY) <= gear.Radius))
        {
            covered.IsBeCovered = true;
            gear.CoveredBearings.Add(covered);
        }
    }
}
