namespace Duskwharf;

/// <summary>
/// Platforms on a closed ring of nodes, which all move on at once. A set of points takes the second node out of the ring,
/// with whatever hangs there. It is solved when the last two platforms hang at the third and the sixth node.
/// </summary>
[NeedsStates("TrackObj_1", "OpenDef", "Close")]
public sealed class TrackPlatformGame : PanelGame, IOrdered
{
    private const int PointsNode = 1;

    public required AdaptableUIButton TrackSwitchButton, MovePlatformButton, CloseButton;

    /// <summary>The ring; its piece over the second node; and the short cut past it.</summary>
    public required Animator TrackObj_1, TrackObj_2, TrackObj_3;

    public AudioSource? AudioTrackSwitch, AudioPlatformMove;

    /// <summary>Units a second.</summary>
    public float PlatformMoveSpeed = 1;

    /// <summary>Active while the points lead past the second node.</summary>
    [RefersTo<EventExDefine>] public int TrackModeEventID;

    [RefersTo<EventExDefine>] public int GamePassEvent;

    private List<RailNode> _RailNodeList = [], _ActiveRailNodeList = [];
    private List<TrackPlatform> _PlatformList = [];
    private int _LoseControlTime;

    public bool IsGamePassed => _PlatformList is [_, _, _, _, var fifth, var sixth, ..]
        && fifth.PlaceState is EventState.state2 or EventState.state5 && sixth.PlaceState is EventState.state2 or EventState.state5;

    /// <summary>Counted: each move under way writes true, and false at its end.</summary>
    [NotData]
    public bool IsLoseControl
    {
        get => _LoseControlTime > 0;
        set
        {
            var before = IsLoseControl;
            _LoseControlTime = Math.Max(0, _LoseControlTime + (value ? 1 : -1));
            if (IsLoseControl == before)
                return;
            TrackSwitchButton.IsLoseControl = MovePlatformButton.IsLoseControl = value;
            if (value)
                AudioPlatformMove?.Play();
            else
                EndMoves();
        }
    }

    [NotData]
    public AdaptableUIButton? FocusButton
    {
        get;
        set
        {
            if (field != value)
            {
                field?.CurrentState = AdaptableUIButton.State.Normal;
                AudioBtnChoose?.Play();
                field = value;
            }
            value?.CurrentState = AdaptableUIButton.State.Focus;
        }
    }

    public override bool IsAtAMove => IsLoseControl;

    public bool TakesOrders => !IsLoseControl;

    private bool IsSwitched => EventModel.IsIn(TrackModeEventID, EventState.Activity);

    public RailNode? GetNodeByEventState(EventState state) =>
        state is >= EventState.state0 and <= EventState.state5 ? _RailNodeList.ElementAtOrDefault(state - EventState.state0) : null;

    public EventState GetEventStateByNodeIndex(int index) => index is >= 0 and <= 5 ? EventState.state0 + index : EventState.InActivity;

    /// <summary>The button that moves every platform one node on.</summary>
    public void TranslatePlatform()
    {
        AudioBtnClicked?.Play();
        for (var i = 0; i < _ActiveRailNodeList.Count; i++)
            _ActiveRailNodeList[i].Tranlsate(_ActiveRailNodeList[_ActiveRailNodeList.Wrap(i + 1)]);
    }

    /// <summary>The button of the points.</summary>
    public void OnTrackModeChange()
    {
        AudioBtnClicked?.Play();
        AudioTrackSwitch?.Play();
        var switches = !IsSwitched;
        EventModel.SetIfAny(TrackModeEventID, switches ? EventState.Activity : EventState.InActivity);
        (switches ? TrackObj_2 : TrackObj_3).Play("Close");
        SetPoints(switches);
    }

    protected override void OnOpening()
    {
        CloseButton.IsLoseControl = true;
        FocusButton = TrackSwitchButton;
    }

    protected override void OnListen()
    {
        base.OnListen();
        Listen(GameEvent.LittleGameSystem.OnDialogViewClose, CloseGame);
        Listen(GameEvent.Camera.LookAtArrived, () => CloseButton.IsLoseControl = false);
    }

    protected override void OnCreate()
    {
        _RailNodeList = Object.AllBelow<RailNode>(inactiveToo: true);
        _PlatformList = Object.AllBelow<TrackPlatform>(inactiveToo: true);
        _RailNodeList.ForEach(node => node.Initialize(this));
        _PlatformList.ForEach(platform => platform.HostGame = this);

        // The nodes have named their platforms for the first start only. From here on the events say who hangs where.
        foreach (var node in _RailNodeList)
        {
            var named = node.Platform is { } first && GetNodeByEventState(first.PlaceState) is null ? first : null;
            node.Platform = _PlatformList.Find(platform => GetNodeByEventState(platform.PlaceState) == node) ?? named;
        }

        TrackObj_1.Play("OpenDef");
        SetPoints(IsSwitched);
        TrackSwitchButton.OnPointerClickAction = OnTrackModeChange;
        MovePlatformButton.OnPointerClickAction = TranslatePlatform;
        CloseButton.OnPointerClickAction = CloseGame;
        TrackSwitchButton.OnPointerEnterAction = () => FocusButton = TrackSwitchButton;
        MovePlatformButton.OnPointerEnterAction = () => FocusButton = MovePlatformButton;
    }

    protected override void OnFrame()
    {
        if (!Play.IsOn)
            return;
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem() || InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            FocusButton = FocusButton == TrackSwitchButton ? MovePlatformButton : TrackSwitchButton;
        else if (InputControl.GetAKeyDownInGamePlaySystem() && FocusButton is { IsLoseControl: false } chosen)
            Pointers.Click(chosen.Object);
        else if (InputControl.GetBKeyDownInGamePlaySystem() && !CloseButton.IsLoseControl)
            CloseGame();
    }

    // With the points switched, the first node leads straight to the third.
    private void SetPoints(bool areSwitched)
    {
        _ActiveRailNodeList = [.. _RailNodeList];
        _ActiveRailNodeList[0].PathwayIndex = areSwitched ? 1 : 0;
        if (areSwitched)
            _ActiveRailNodeList.RemoveAt(PointsNode);
        (areSwitched ? TrackObj_3 : TrackObj_2).Play("OpenDef");
    }

    private void EndMoves()
    {
        AudioPlatformMove?.Stop();
        _RailNodeList.ForEach(static node => node.KeepPlace());
        if (!IsGamePassed)
            return;
        CloseGame();
        NewEventListener.PushIfAny(GamePassEvent);
    }
}
