using Duskwharf.LittleGame.UI.Widget;
using Duskwharf.UI.Mission;

namespace Duskwharf;

/// <summary>
/// The resident HUD: items, missions and the function menu. Browsing stops game time; choosing an item for a place does
/// not. The menu and the card of a new item have files of their own.
/// </summary>
[Needs("Keys", "BackGround", "SceneNameTips", "Function/Function/CloseButton", "BackHomeConfirmView", "HelpView")]
[Needs("InquiryTip/Icon", "InquiryTip/Description", "InquiryTip/Tips/Tips2", "InquiryTip/Close")]
[Needs("ItemView/Tips/NoItemTip1", "ItemView/UseItemList/Items", "ItemView/UseItemList/Bg/Di_A", "ItemView/CheckItemList/Items")]
[NeedsStates("Function/Function", "Open", "OpenDef", "Close")]
[NeedsStates("InquiryTip", "InquiryTipOpen", "InquiryTipIng", "InquiryTipClose")]
[NeedsStates("ItemView/ItemInfoView", "InquiryTipOpen", "InquiryTipIng", "InquiryTipClose")]
[NeedsStates("ItemView/UseItemList", "Close")]
[NeedsStates("BackHomeConfirmView", "OutuUiClose")]
public sealed partial class UserOperView : EventObserver, IResidentUIBase
{
    /// <summary>The HUD is there while this event is active.</summary>
    public const int StateChangeEventID = 500003;

    public bool MyIsUIMask;
    public float SetOpenAnimaDelay, SetCloseAnimaDelay;

    /// <summary>Is kept in front of the camera.</summary>
    public SceneObject? GlassBg;

    private readonly Queue<MisEvent> MisQueue = [];
    private readonly Slot emptyHandedTask = new();
    private ControlRequest? pause;
    private bool IsUse, IsTemporary, isStarted;

    /// <summary>The first element of every parameter array.</summary>
    public enum OperCode
    {
        /// <summary>Then: show, use mode, and perhaps "list only what the cat carries".</summary>
        Root,

        /// <summary>Then: an item id, and the events to push when its card closes.</summary>
        INQUIRYVIEW,

        /// <summary>Then: a <see cref="MissionState"/> and a mission id.</summary>
        MISSIONUPDATE,

        /// <summary>Then: mission ids, and the events to push afterwards.</summary>
        ClearSideMission,
    }

    public enum MissionState
    {
        ADD,
        COMPLETE,
    }

    [NotData]
    public UIType type { get; set; } = UIType.UI_USEROPERVIEW;

    [NotData]
    public bool IsActive { get; set; }

    [NotData]
    public bool IsForceClosed { get; set; }

    public bool IsUIMask => MyIsUIMask;

    public float OpenAnimaDelay => SetOpenAnimaDelay;

    public float CloseAnimaDelay => SetCloseAnimaDelay;

    public bool IsViewShowing { get; private set; }

    /// <summary>She has paused the game herself.</summary>
    public bool IsBrowsing => IsViewShowing && !IsUse;

    protected override bool ListensWhileInactive => true;

    private bool IsSwitchedOn => !IsForceClosed && EventModel.Instance.GetEventState(StateChangeEventID) == EventState.Activity;

    private ItemView ItemView_ => field ??= Object.GetBelow<ItemView>(inactiveToo: true)!;

    private MissionView MissionView_ => field ??= Object.GetBelow<MissionView>(inactiveToo: true)!;

    private KeyNavigator Navigator => field ??= Object.Need<KeyNavigator>("Keys");

    private CustomUIButton CloseButton => field ??= Object.Need<CustomUIButton>("Function/Function/CloseButton");

    /// <summary>Without parameters it closes.</summary>
    public void Show(bool isPlayTween, object[] param)
    {
        if (param is [OperCode.INQUIRYVIEW, int item, List<int> events])
            OpenInquiry(item, events);
        else if (param is [OperCode.Root, true, bool use, ..])
            Open(use, param);
        else if (param is [] or [OperCode.Root, ..])
            Close();
        if (param is [] && IsActive)
            ComeBackToTop();
        SetEnable();
    }

    /// <summary>Does nothing: the view manager closes it by an empty <see cref="Show"/>.</summary>
    public void Hide(bool isPlayTween) { }

    public void UpdateUI(object? data, object[] param)
    {
        switch (param)
        {
            case [OperCode.Root, bool show, bool use, ..]:
                NoteOutfit(param);
                if (show && IsViewShowing)
                    Init(use);
                else if (IsBrowsing)
                    ClosePanels(isViewUpdate: true);
                SetEnable();
                break;
            case [OperCode.MISSIONUPDATE, MissionState state, int misId]:
                PushMisEvent(misId, state);
                break;
            case [OperCode.ClearSideMission, List<int> missions, List<int> events]:
                OnMisUpdate();
                WhenNothingIsOpen(() =>
                {
                    MissionView_.TryClearSideMission(missions, events);
                    SetEnable();
                }, story => story.EventList.AddRange(events));
                break;
        }
    }

    /// <summary>Shown from the next frame on in which the HUD is active.</summary>
    public void PushMisEvent(int misId, MissionState state)
    {
        Debugger.Log($"任务操作 : {state} {misId}");
        MisQueue.Enqueue(new(misId, state));
    }

    public void ShowHideDirectly(bool show)
    {
        IsForceClosed = !show;
        if (IsForceClosed)
            GiveWay();
        SetEnable();
    }

    /// <summary>She may open the menu in the very moment in which something comes by itself. Its pause would hold that still.</summary>
    public void GiveWay()
    {
        if (IsBrowsing && IsActive)
            UIManager.Instance!.HideCurUI();
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => SetEnable();

    protected override void OnListen()
    {
        Observe(StateChangeEventID);
        Listen(GameEvent.GameSystem.OnResetGameManager, BreakOff);
        Listen(GameEvent.GameSystem.OnGameFailure, BreakOff);
        if (isStarted)
            ReadGameState();
    }

    protected override void OnStartup()
    {
        isStarted = true;
        ItemView_.OnItemInfoViewShowHideAction = OnItemInfoViewShowHide;
        CloseButton.OnclickAction = Navigator.OnBack = () => UIManager.Instance!.HideCurUI();
        InitInquiry();
        InitFunction();
        EventDispatcher.TriggerEvent<IResidentUIBase>(GameEvent.UIManager.OnRegisterResidentUI, this);
        if (PlayerSys.Instance.Archive is not null)
            ReadGameState();
    }

    // The animation that would put the menu away ends here, and the menu would come back with the HUD.
    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        if (!IsBrowsing)
            FunctionAni.Object.Active = false;
    }

    protected override void OnFrame()
    {
        OnMisUpdate();
        UpdateInquiry();
        if (IsViewShowing && !IsActive)
        {
            // Another view has come to the top. Left below it, the pause would hold that view still.
            UIManager.Instance!.HideUI(this);
            Show(false, []);
        }
        else if (IsBrowsing)
        {
            UpdateMarks();
        }
        SetEnable();
    }

    private void ReadGameState()
    {
        IsTemporary = PlayerSys.Instance.GetClothes() == (int)RoleClothes.Cat;
        MisQueue.Clear();
        MissionView_.ClearMission();
        MissionModel.Instance.GetAllIngMission().ForEach(row => MissionView_.AddMisGroupItem(row, isRestoreData: true));
        SetEnable();
    }

    // What it has been asked to show stays visible even while it is switched off: unseen, nobody could close it.
    private void SetEnable() => Object.Active = IsSwitchedOn || IsViewShowing || InquiryRootGo.Active || MissionView_.IsAsking;

    private void BreakOff()
    {
        DropInquiry();
        MissionView_.StopAsking();
    }

    private void NoteOutfit(object[] param) => IsTemporary = param is [_, _, _, bool isCat] ? isCat : IsTemporary;

    private void Open(bool use, object[] param)
    {
        NoteOutfit(param);
        if (!use && !IsSwitchedOn)
        {
            UIManager.Instance!.HideCurUI();
            return;
        }
        Object.Active = Navigator.Object.Active = IsViewShowing = true;
        Init(use);
        if (use)
            return;
        Object.Need<UILocalizer>("SceneNameTips").Apply(DataConfigContainer.Tables.GetLevelByID(LevelManager.Instance.LevelId)?.ArchiveName ?? 0);
        if (Camera.Main is { } camera)
            GlassBg?.Position = GlassBg.Position.WithXY(camera.Object.Position.XY);
        Cover(true);
        if (RoleManager.Instance?.GetRole()?.NowRoleClothes != RoleClothes.QTE)
            EventDispatcher.TriggerEvent(GameEvent.Player.ChangeIdleMoveMode, RoleStateMachine.ParallelState.Idle);
    }

    // A talk over it has ended. The menu does not open again, but a card has still to be read.
    private void ComeBackToTop()
    {
        if (!InquiryRootGo.Active)
            UIManager.Instance!.HideCurUI();
    }

    private void Close()
    {
        if (!IsViewShowing)
            return;
        emptyHandedTask.Stop();
        Navigator.Object.Active = IsViewShowing = false;
        ClosePanels(isViewUpdate: false);
        Cover(false);
    }

    private void Cover(bool isPaused)
    {
        Object.Need("BackGround").Active = Object.Need("SceneNameTips").Active = isPaused;
        CloseButton.IsLoseControl = !isPaused;
        pause?.Release();
        pause = isPaused ? InputControl.StopTime(Navigator) : null;

        // The watch would not answer beside the menu.
        if (isPaused)
            CaseReductionManager.Instance?.HideGraphMark();
        else
            CaseReductionManager.Instance?.ShowGraphMark();
    }

    private void Init(bool use)
    {
        IsUse = use;
        var items = IsTemporary ? ItemModel.Instance.GetTempoaryItemsToItemDefInfo() : ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo();
        ItemView_.OpenView(items, use);
        if (use && items is [])
            emptyHandedTask.Routine = RunNow(SayThereIsNothing());
        if (use)
            return;
        OnMisUpdate();
        MissionView_.Open();
        OpenFunction();
    }

    private void ClosePanels(bool isViewUpdate)
    {
        ItemView_.Reset();
        ItemView_.Close(showVituralOperView: !isViewUpdate);
        CloseFunction();
        MissionView_.Close();
    }

    private IEnumerator SayThereIsNothing()
    {
        ItemView_.CantUseItemTip1.Active = true;
        yield return Wait.Seconds(ItemView.RefusalSeconds);
        UIManager.Instance!.HideCurUI();
    }

    private void OnMisUpdate()
    {
        while (MisQueue.TryDequeue(out var notice))
            MissionView_.OnMissionGroupUpdate(notice.MisId, notice.State);
        MissionView_.UpdateMissionNode();
    }

    private readonly record struct MisEvent(int MisId, MissionState State);
}
