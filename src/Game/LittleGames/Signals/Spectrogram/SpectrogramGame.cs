namespace Duskwharf;

/// <summary>
/// The fog horn and the screen that shows what it says. Thursday's calls are to be sounded once more. The horn speaks only while
/// the machines of its house are set for it.
/// </summary>
public sealed class SpectrogramGame : BaseLittleGame
{
    /// <summary>Change to the sound room, tell that it is there, and change back. 0 where it stands there already.</summary>
    [RefersTo<EventExDefine>] public int SceneChangeEventID, SceneLoadCompleteEventID, SceneBackEventID;

    /// <summary>Pushed at the start when the horn can be heard.</summary>
    [RefersTo<EventExDefine>] public int CanReceiveSepectrumEventID;

    /// <summary>Whose states decide whether it can.</summary>
    [RefersTo<EventExDefine>] public int BoxStatusEventID, FogLightPowerSupplyEventID, FogLightDirEventID, SonarEnergyStatusEventID;

    [RefersTo<EventExDefine>] public int GearSystemRunningStatusEventID, GearSystemRotateDirEventID, ClutchEventID, LeftGearLoadStatusEventID;
    [RefersTo<EventExDefine>] public int FuelOilMachineEventID, SwithStatusEventID;

    /// <summary>Said when the rope is pulled and nothing happens.</summary>
    [RefersTo<DialogDefine>] public int CantReceiveSignalDialog;

    [RefersTo<EventExDefine>] public int OnOperKeyDownPushEventID, OnOperKeyUpPushEventID, OnSpectrumInputWrongEventID;

    /// <summary>All that is seen, once she is in the room.</summary>
    public required SceneObject Room;

    /// <summary>Hidden while somebody speaks.</summary>
    public SceneObject? _switchBtn;

    private const int HornEvent = 241217;

    /// <summary>What the horn says can be heard, so it counts.</summary>
    public bool IsSpectrumCanReceive =>
        EventModel.IsIn(SonarEnergyStatusEventID, EventState.Activity) && EventModel.IsIn(BoxStatusEventID, EventState.Activity)
        && EventModel.IsIn(FogLightPowerSupplyEventID, EventState.Activity) && EventModel.IsIn(FogLightDirEventID, EventState.Activity)
        && IsGearSet;

    /// <summary>The rope moves the horn.</summary>
    public bool IsCanReceiveSignal => IsGearSet && EventModel.IsIn(HornEvent, EventState.Activity) && EventModel.IsIn(SwithStatusEventID, EventState.InActivity);

    public AcousticSpectrumOperView _SpectrumOperView => field ??= Room.GetBelow<AcousticSpectrumOperView>(inactiveToo: true)!;

    public HistorySpectrogramView _HistoryView => field ??= Room.GetBelow<HistorySpectrogramView>(inactiveToo: true)!;

    /// <summary>Each call is kept.</summary>
    public override bool AsksBeforeLeaving => false;

    private bool IsGearSet =>
        EventModel.IsIn(GearSystemRunningStatusEventID, EventState.Activity) && EventModel.IsIn(GearSystemRotateDirEventID, EventState.InActivity)
        && EventModel.IsIn(ClutchEventID, EventState.state0) && EventModel.IsIn(LeftGearLoadStatusEventID, EventState.Activity);

    public override void StartLittleGame(LittleGameDefine def, int templateId) => RunNow(EnterRoom(def, templateId));

    public void ShowCantReceive() => DisplayDialog(CantReceiveSignalDialog, null);

    /// <summary>A call was sounded as it should be.</summary>
    /// <param name="done">How many have been by now.</param>
    public void OnSpectrogramPrinted(int done, bool isLast)
    {
        if (isLast)
            Solve();
        else
            DisplayDialog(Config.DialogTextList.ElementAtOrDefault(done), null);
    }

    protected override void GameInitialize()
    {
        _SpectrumOperView.Initialize(this);
        _HistoryView.Initialize(this);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.AxisRight, _HistoryView.CheckNextGraphic);
    }

    protected override void GameInputHandle()
    {
        _SpectrumOperView.InputHandle();
        _HistoryView.InputHandle();
    }

    protected override void OnGameReset() { }

    protected override void OnDialogDisplayed()
    {
        base.OnDialogDisplayed();
        _switchBtn?.Active = false;
    }

    protected override void OnDialogClosed()
    {
        base.OnDialogClosed();
        _switchBtn?.Active = true;
    }

    // Whatever lies over the puzzle takes the rope out of her hand.
    protected override void OnControlLosed() => _SpectrumOperView.OnCancel();

    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (SceneBackEventID == 0)
            return;
        InputControl.ForceLoseControl = false;
        NewEventListener.Push(SceneBackEventID);
    }

    private IEnumerator EnterRoom(LittleGameDefine def, int templateId)
    {
        NewEventListener.PushIfAny(SceneChangeEventID);
        if (IsSpectrumCanReceive)
            NewEventListener.PushIfAny(CanReceiveSepectrumEventID);
        yield return null;
        while (Global.Init is { IsLevelShown: false })
            yield return null;
        NewEventListener.PushIfAny(SceneLoadCompleteEventID);
        Room.Active = true;
        base.StartLittleGame(def, templateId);
    }
}
