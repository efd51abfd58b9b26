/*
 * Leads a traveller from the start station to the goal over links that cost tickets. OnStart
 * collects stations and links, and Init sets up a try, also after a reset. A click or a confirmed
 * focus reaches OnStationClick, which pays for the link and starts Ride; on arrival
 * UpdateSelectableStations marks the station as used and offers the next ones, or solves the game
 * at the goal. The last entries of UsedStationList and UsedTransportList tell where the traveller
 * stands and by which kind he came. _IsLock keeps input out during a ride.
 */
namespace Duskwharf;

/// <summary>
/// A map of stations, and a few tickets of each kind. Going on by the same kind is free, no station is visited twice, and the
/// goal ends the game.
/// </summary>
[Needs("Root/StationParent", "Root/TransportParent", "Root/Role")]
[NeedsStates("Root/TransportCount/Underground/Value", "NumWrong", "Subtract_Num")]
[NeedsStates("Root/TransportCount/Bus/Value", "NumWrong", "Subtract_Num")]
[NeedsStates("Root/TransportCount/Bike/Value", "NumWrong", "Subtract_Num")]
[NeedsStates("Tips", "TipNewOpen")]
public sealed class StationChoose : PlainLittleGame, IPointerDrop<StationChooseStation, StationChooseStation>
{
    public LittleGameTip? TipView;
    public LittleGameVirtualButton? ResetButton, ExitButton;
    public int UndergroundCount = 1, BusCount = 2, BikeCount = 2;

    /// <summary>Units a second.</summary>
    public float RoleSpeed = 100;

    /// <summary>
    /// The IDs of two stations on the map. Init looks the start up directly, so it has to exist.
    /// </summary>
    private const int StartID = 0, GoalID = 1;

    private readonly Dictionary<int, StationChooseStation> StationDic = [];
    private readonly List<StationChooseTransport> TransportList = [], UsedTransportList = [];
    private readonly List<StationChooseStation> UsedStationList = [], SelectableStationList = [];
    private readonly Dictionary<StationChooseTransportEnum, int> tickets = [];
    private readonly Slot InputTask = new();

    // None where every neighbour has been visited, or costs a ticket that is gone.
    private StationChooseStation? FocusStation
    {
        get;
        set
        {
            // The station that loses the focus gets back the look that the lists give it, so they
            // must be up to date first. A used one keeps its own.
            if (field is not null && SelectableStationList.Contains(field))
                field.StationState = StationChooseStationState.Selectable;
            else if (field is not null && !UsedStationList.Contains(field))
                field.StationState = StationChooseStationState.Normal;
            field = value;
            value?.StationState = StationChooseStationState.IsSelect;
        }
    }

    public StationChooseTransport? GetTransport(StationChooseStation from, StationChooseStation to) =>
        TransportList.Find(link => link.Other(from) == to);

    /// <summary>Whoever pulls the traveller to a stop has clicked that.</summary>
    public void OnPointerDrop(StationChooseStation piece, StationChooseStation target)
    {
        // OK marks only the station where the traveller stands; those before it are Down. Pulling
        // from any other does nothing.
        if (piece.StationState == StationChooseStationState.OK)
            target.Click();
    }

    protected override void OnStart()
    {
        // Stations come first, as the links look theirs up by ID. Two stations with one ID would
        // make Add throw.
        foreach (var station in Object.Need("Root/StationParent").AllBelow<StationChooseStation>())
        {
            StationDic.Add(station.ID, station);
            station.onClick = OnStationClick;
            station.onSelect = OnStationSelect;
        }
        foreach (var link in Object.Need("Root/TransportParent").AllBelow<StationChooseTransport>())
        {
            (link.Station1, link.Station2) = (StationDic[link.ID1], StationDic[link.ID2]);
            TransportList.Add(link);
        }
        ResetButton?.onClick += OnResetButtonDown;
        ExitButton?.onClick += OnExitButtonDown;
        Init();
    }

    /// <summary>
    /// ReadInput loops for ever, so it is stopped here.
    /// </summary>
    protected override void OnDeactivate() => InputTask.Stop();

    /// <summary>
    /// Keys are read only once the first line is over.
    /// </summary>
    protected override void Open() => ShowFirstLine(() => InputTask.Routine = RunNow(ReadInput()));

    /// <summary>
    /// The name of the kind is part of the path, so renaming a member of the enum breaks it.
    /// </summary>
    private SceneObject Counter(StationChooseTransportEnum type) => Object.Need($"Root/TransportCount/{type}/Value");

    private void SetTickets(StationChooseTransportEnum type, int count)
    {
        tickets[type] = count;
        Counter(type).Need<KeywardToImage>().Key = $"{count}";
    }

    private void Init()
    {
        SetTickets(StationChooseTransportEnum.Underground, UndergroundCount);
        SetTickets(StationChooseTransportEnum.Bus, BusCount);
        SetTickets(StationChooseTransportEnum.Bike, BikeCount);
        foreach (var station in StationDic.Values)
            station.StationState = StationChooseStationState.Normal;
        // The links have to lose their mark before the list that knows them is cleared. The
        // cleared list also makes the first ride cost a ticket again.
        UsedTransportList.ForEach(link => link.IsSelected = false);
        UsedStationList.Clear();
        UsedTransportList.Clear();
        FocusStation = StationDic[StartID];
        UpdateSelectableStations(StationDic[StartID]);
        Object.Need("Root/Role").Position = StationDic[StartID].Object.Position;
    }

    private void UpdateSelectableStations(StationChooseStation reached)
    {
        reached.StationState = StationChooseStationState.OK;
        // Read before the new station is added, while the last entry is still the one just left.
        if (UsedStationList is [.., var before])
            before.StationState = StationChooseStationState.Down;
        UsedStationList.Add(reached);
        // Offers that were not taken become plain again; used stations keep their look.
        foreach (var station in SelectableStationList.Except(UsedStationList))
            station.StationState = StationChooseStationState.Normal;
        SelectableStationList.Clear();
        if (reached.ID == GoalID)
        {
            reached.StationState = StationChooseStationState.Down;
            Solve();
            return;
        }

        // After a ride by bus with 0 bus tickets left, another bus link costs 0 and is still
        // offered, while a bike link needs 1 ticket. Links that don't touch the station drop out
        // in OfType.
        SelectableStationList.AddRange(TransportList.Where(link => Costs(link) <= tickets[link.TransportType])
            .Select(link => link.Other(reached)).OfType<StationChooseStation>().Except(UsedStationList));
        SelectableStationList.ForEach(station => station.StationState = StationChooseStationState.Selectable);
        FocusStation = SelectableStationList.FirstOrDefault();
    }

    private void OnStationSelect(StationChooseStation station)
    {
        if (TakesInput && station != FocusStation && SelectableStationList.Contains(station))
            FocusStation = station;
    }

    private void OnStationClick(StationChooseStation station)
    {
        if (!TakesInput)
            return;
        var from = UsedStationList[^1];
        // A station that was visited or has no direct link is refused outright. One with a link
        // but no ticket for it goes on, and gets the tip below.
        if (UsedStationList.Contains(station) || GetTransport(from, station) is not { } link)
        {
            PuzzleSounds.Wrong();
            return;
        }
        // Has to come before the lock, since it asks TakesInput. A station that can be paid for is
        // among the selectable ones, so it now has the focus, and Ride relies on that for its
        // goal.
        OnStationSelect(station);
        _IsLock = true;
        if (TryUseTransport(link))
        {
            RunNow(Ride(link.GetPointList(from.ID)));
            return;
        }
        ShowTip();
        // Input stays locked until the station has finished its refusal.
        station.PlayWrong(() => _IsLock = false);
        Debugger.Log("交通工具使用次数不足");
    }

    /// <summary>In tickets of its kind. Going on by the same kind is free.</summary>
    private int Costs(StationChooseTransport link) => UsedTransportList is [.., var last] && last.TransportType == link.TransportType ? 0 : 1;

    private bool TryUseTransport(StationChooseTransport link)
    {
        // The cost is taken before the link joins UsedTransportList, or it would be compared with
        // itself and be free. With 2 tickets each, the rides bus, bus, bike, bus leave 1, 1, 1 and
        // 0 bus tickets.
        var (type, cost) = (link.TransportType, Costs(link));
        var counter = Counter(type);
        if (cost > tickets[type])
        {
            counter.Need<Animator>().PlayFromStart("NumWrong");
            return false;
        }
        SetTickets(type, tickets[type] - cost);
        counter.Need<KeywardToImage>("ValueAni").Key = $"{cost}";
        counter.Need<Animator>().PlayFromStart("Subtract_Num");
        link.IsSelected = true;
        UsedTransportList.Add(link);
        return true;
    }

    private IEnumerator Ride(List<Vector2> points)
    {
        var role = Object.Need("Root/Role");
        foreach (var (from, to) in points.Zip(points.Skip(1)))
        {
            // Each stretch starts from 0, and what the last step went too far is dropped. At 100
            // units a second, a stretch of 50 takes about half a second. One without length is
            // skipped, so nothing is divided by 0.
            var (ridden, length) = (0f, Vector2.Distance(from, to));
            while (ridden < length)
            {
                ridden += RoleSpeed * Clock.Step;
                role.Position = new(Vector2.Lerp(from, to, Math.Min(1, ridden / length)), role.Position.Z);
                yield return null;
            }
        }
        _IsLock = false;
        // The focus is still the station that was clicked, as neither selecting nor resetting gets
        // past TakesInput during the ride.
        UpdateSelectableStations(FocusStation!);
    }

    // As seen from where the traveller stands. The same arrow once more goes on to the next stop that way.
    private StationChooseStation? Next(Vector2 way)
    {
        var next = SelectableStationList.Towards(UsedStationList[^1], way);
        // Null if no other stop lies that way; the focus then stays where it is.
        return next is null || next != FocusStation ? next : SelectableStationList.FindAll(station => station != next).Towards(UsedStationList[^1], way);
    }

    private void Confirm()
    {
        if (FocusStation is { } focus)
            focus.Click();
        else
            PuzzleSounds.Wrong();
    }

    private void OnResetButtonDown()
    {
        if (TakesInput)
            Init();
    }

    private IEnumerator ReadInput()
    {
        while (true)
        {
            // Waits first, so that the continue below can't spin within one frame.
            yield return null;
            if (!TakesInput)
                continue;
            // Read before the help may be held open, which takes several frames; the outcome of
            // that then replaces it.
            var isReset = InputControl.GetLittleGameTab();
            if (TipView is not null && InputControl.GetResetKeyDownInUI())
            {
                yield return HoldForHelp(TipView);
                // Held until the help had opened, it does not start over.
                isReset = !_LoseControl;
            }
            // One action a frame: starting over goes before confirming, and that before the
            // arrows.
            if (isReset)
                Init();
            else if (InputControl.GetAKeyDownInUI())
                Confirm();
            else if (InputControl.GetAxisDownInUI() is var way && way.Length() > Menus.Push)
                Next(way)?.Select();
        }
    }
}
