using static Duskwharf.GameEvent.Audio;

namespace Duskwharf;

/// <summary>
/// The watchmaker's bench on which a case is put together. It builds the board in progress, opens it over the walking game,
/// and gives everything back when it closes. What lies over the board has a file of its own.
/// </summary>
[NeedsStates("Screen/Canvas/Curtain", "CaseReductionClose")]
public sealed partial class CaseReductionManager : SceneSingleton<CaseReductionManager>, IPlayed
{
    /// <summary>Boards are made below it.</summary>
    public required SceneObject TemplateRoot;

    /// <summary>All that is seen of a board. Active only while it is open.</summary>
    public required SceneObject GamePlayViewRoot;

    public required StartReductionButton ReductionButton;
    public required GearMarkView SystemMarkView;
    public required GearTipView TipsView;

    /// <summary>The middle of the board. Gears must stay within its circle.</summary>
    public required SceneObject Chassis;

    public required Camera ViewCamera;
    public required AudioSource AudioGearFitted, AudioGearSelected;

    /// <summary>Has the states "ClockRotation_P0" and "ClockRotation".</summary>
    public required Animator PassClock;

    /// <summary>Has the state "ChassisButton".</summary>
    public required Animator StartSwitch;

    /// <summary>Has the state "CaseReductionClose".</summary>
    public required Animator ScreenAnimator;

    private const string Folder = "CaseReductionSystem/";
    private const float BuildAfterSeconds = 0.5f, HintAfterSeconds = 0.45f;

    private readonly Dictionary<int, CaseReductionView> _OpenedViewCache = [];
    private List<AudioSource> _PassClockSounds = [];

    /// <summary>The board that is built. There is never more than one.</summary>
    [NotData]
    public CaseReductionView? UnderwayCaseView
    {
        get => Is.Alive(field) ? field : null;
        private set;
    }

    /// <summary>Gears, bearings and buttons ask before they act.</summary>
    public bool IsCanControl => !IsUIOpen && InputControl.IsOnTop(GamePlayViewRoot) && UnderwayCaseView is null or { IsInTransmission: false, IsInputDisable: false };

    private static CaseReductionDataModule Data => CaseReductionDataModule.Instance;

    /// <summary>Asked by whatever is pressed. Whoever goes on has read the note on the last gear.</summary>
    public bool TakesPress()
    {
        if (GearDetailView.Object.Active)
            GearDetailView.Close();
        return IsCanControl;
    }

    /// <summary>Not under the card of a new gear, after which another may come.</summary>
    public void OpenUnderwayGraph()
    {
        if (Data.ArchiveData.CurrentGraphID is not 0 and var id && !GamePlayViewRoot.Active && !TipsView.Object.Active)
        {
            if (_OpenedViewCache.TryGetValue(id, out var built) && Is.Alive(built))
                UnderwayCaseView = built;
            else
                LoadGraphGO();
            if (UnderwayCaseView?.ConfigDataDefine.ID == id)
                SetViewActive(true);
        }
    }

    /// <summary>Builds the board in progress, unless it is there already. It is not shown yet.</summary>
    public void LoadGraphGO()
    {
        var id = Data.ArchiveData.CurrentGraphID;
        if (id == 0 || UnderwayCaseView?.ConfigDataDefine.ID == id)
            return;
        DropBoard();
        if (DataConfigContainer.Tables.GetGearReasoningGraphByID(id) is not { } row)
            return;
        if (Resources.Load<Template>(Folder + row.TemplateName) is not { } template)
        {
            Debugger.LogError($"GearReasoningGraph {id}: there is no template \"{Folder}{row.TemplateName}\"");
            return;
        }
        var board = Templates.Make(template, TemplateRoot);
        board.Active = false;
        (UnderwayCaseView = board.Add<CaseReductionView>()).ConfigDataDefine = row;
        _OpenedViewCache[id] = UnderwayCaseView;
    }

    /// <summary>Closes the board behind its curtain.</summary>
    public void CloseUnderwayGraph()
    {
        ScreenAnimator.Play("CaseReductionClose");
        Later(StepSeconds, CloseAfterAnim);
    }

    /// <summary>Forgets the board of the old game, and builds that of the one that has been loaded.</summary>
    public void Reset()
    {
        CancelLater();
        ending.Stop();
        if (GamePlayViewRoot.Active)
            CloseAfterAnim();
        TipsView.Drop();
        DropBoard();
        SystemMarkView.Reset();
        HideGraphMark();
        Data.UnderwayGraphArchiveData = null;
        if (Data.GetGraphArhiveDataByID(Data.ArchiveData.CurrentGraphID) is { IsAlreadyPassed: false })
            LoadGraphGO();
    }

    public void OnNewGearObtain(GearInfoDefine gear) => TipsView.ShowTip(gear, () =>
    {
        LoadGraphGO();
        ShowGraphMark();
    });

    /// <summary>Tells the player that a board is waiting, if one is. It belongs to the HUD, and a gear may come while that is hidden.</summary>
    public void ShowGraphMark()
    {
        if (UnderwayCaseView?.ArchiveData is not { IsAlreadyPassed: false, AcquiredList: not [] } board || UIManager.Instance is { IsResidentShown: false } || ScreenMaskManager.IsFilming)
        {
            HideGraphMark();
            return;
        }
        SystemMarkView.Object.Active = true;
        if (board.AcquiredList.Count == UnderwayCaseView.ConfigDataDefine.GearList.Count)
            SystemMarkView.OnGearAllGetted();
    }

    public void HideGraphMark() => SystemMarkView.Object.Active = false;

    protected override void OnCreate()
    {
        base.OnCreate();
        _PassClockSounds = PassClock.Object.AllBelow<AudioSource>(inactiveToo: true);
    }

    protected override void OnStartup()
    {
        CloseButton.OnclickAction = PutAway;
        Later(BuildAfterSeconds, LoadGraphGO);
    }

    protected override void OnListen()
    {
        Listen(GameEvent.GameSystem.OnResetGameManager, Reset);
        Listen(GameEvent.GameSystem.OnGameFailure, TipsView.Drop);
        if (GamePlayViewRoot.Active)
            ListenToOverlays();
    }

    private void SetViewActive(bool active)
    {
        (GamePlayViewRoot.Active, ReductionButton.Object.Active) = (active, active);
        if (active)
            ShowBoard();
        else
            HideBoard();
        if (active)
            InputControl.TakeKeys<GamePlaySystemInput>(GamePlayViewRoot);
        VituralInputManager.Instance?.IsViewHide = active;
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, active);
    }

    private void ShowBoard()
    {
        var board = UnderwayCaseView!;
        ListenToOverlays();
        UIManager.Instance?.HideResidentUI();
        EventDispatcher.TriggerEvent(ReduceListenAudioVolume);
        _PassClockSounds.ForEach(sound => sound.Enabled = true);
        board.Open();
        (GuideButton.Object.Active, CloseButton.Object.Active) = (true, true);
        if (board.ArchiveData is { IsFirstTimeOpen: true } record && Data.ArchiveData.GraphList[0] == record)
        {
            (IsUIOpen, record.IsFirstTimeOpen) = (true, false);
            Later(HintAfterSeconds, ShowTipView);
        }
        Later(HintAfterSeconds, ShowOperationTip);
    }

    private void HideBoard()
    {
        StopListeningToOverlays();
        _PassClockSounds.ForEach(sound => sound.Enabled = false);
        UnderwayCaseView?.Close();
        GearNotEnoughTip.Active = false;
        UIManager.Instance?.ShowResidentUI();
        EventDispatcher.TriggerEvent(RestoreListenAudioVolume);
    }

    private void CloseAfterAnim()
    {
        (GuideButton.Object.Active, CloseButton.Object.Active) = (false, false);
        HideOverlays();
        SetViewActive(false);
        (CloseButton.IsLoseControl, GuideButton.IsLoseControl) = (false, false);
        UnderwayCaseView?.IsInputDisable = false;
        HideOperationTip();
        ClearMask();
    }

    private void DropBoard()
    {
        if (UnderwayCaseView is not { } board)
            return;
        _OpenedViewCache.Remove(board.ConfigDataDefine.ID);
        board.Object.Destroy();
        UnderwayCaseView = null;
    }
}
