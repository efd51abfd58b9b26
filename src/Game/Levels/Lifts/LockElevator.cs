/*
 * Builds a lift's panel from the template in the ElevatorInfo that UpdateUI receives, and sets
 * apart the floor where the lift stands from those on offer. Focus or a press on an offered floor
 * selects it through OnSelect; a click comes to OnclickStage, which either opens the floor's
 * refusal dialogue or starts the passage between the two doors and hides the panel. While a
 * dialogue is shown, LoseControl holds back selection, clicks and leaving.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>A lift's panel. It takes her to the floors for which she holds a pass, and says why not to the others.</summary>
[Needs("ObstaclePanel", "Audio_Press")]
public sealed class LockElevator : ManagedView
{
    public required KeyNavigator Keys;

    /// <summary>
    /// Static, so the passage is still known after this panel is hidden, and a click while it runs
    /// starts no other.
    /// </summary>
    private static readonly PerWorld<Slot> OpendoorTask = new(() => new());

    private readonly List<LockElevatorStage> StageList = [];
    private SceneObject? CurrentRoot;
    private LockElevatorStage? NowStage;

    [NotData]
    public LockElevatorStage? CurrentStage
    {
        get;
        set
        {
            // The old floor is cleared first, so setting the same floor again leaves it selected.
            field?.IsSelected = false;
            (field = value)?.IsSelected = true;
        }
    }

    /// <summary>Somebody is talking over the panel.</summary>
    private bool LoseControl { get; set; }

    private SceneObject ObstaclePanel => Object.Need("ObstaclePanel");

    public override void Show(bool isPlayTween, object[] param)
    {
        InputControl.TakeKeys<UIInput>(this);
        base.Show(isPlayTween, param);
    }

    public override void UpdateUI(object? data, object[] param)
    {
        if (data is ElevatorInfo lift)
            Init(lift);
    }

    public void OnDialogShow(bool isShown)
    {
        ObstaclePanel.Active = LoseControl = isShown;

        // A frame late, since the key that has closed the dialogue is still down.
        Later(0, () => Keys.Enabled = !LoseControl);
    }

    public void Exit()
    {
        if (!LoseControl)
            UIManager.Instance!.HideCurUI();
    }

    protected override void OnCreate() => Keys.OnBack = Exit;

    protected override void OnListen() => Listen<bool>(GameEvent.DialogSystem.OnDialogShow, OnDialogShow);

    protected override void OnActivate()
    {
        base.OnActivate();
        Keys.Enabled = !(ObstaclePanel.Active = LoseControl = false);
    }

    private void Init(ElevatorInfo lift)
    {
        CurrentRoot?.DestroyNow();
        // Emptied before the template is checked, so a lift without a panel keeps no floors of the
        // last one.
        StageList.Clear();
        (NowStage, CurrentStage) = (null, null);
        if (lift.ElevatorRootTemplate is null)
        {
            Debugger.LogError("The lift has no panel.");
            return;
        }
        CurrentRoot = Templates.Make(lift.ElevatorRootTemplate, Object);
        CurrentRoot.Name = "Root";
        CurrentRoot.Need<Button>("CloseBtn").Clicked.Add(Exit);
        foreach (var floor in CurrentRoot.Need("StageParent").AllBelow<LockElevatorStage>())
        {
            // The assignment is also the test. With a lift called by event 12 and floors for 11,
            // 12 and 13, 11 and 13 are offered, while 12 becomes NowStage, cannot be clicked and
            // gets no handlers.
            if (floor.Interactable = floor.ElevatorStageInfo_.AcceptEventID != lift.AcceptEventID)
                Offer(floor);
            else
                NowStage = floor;
        }
        CurrentStage = StageList.FirstOrDefault();
        ObstaclePanel.SetLast();
    }

    private void Offer(LockElevatorStage floor)
    {
        (floor.onEnter, floor.onClick) = (OnSelect, OnclickStage);
        StageList.Add(floor);
    }

    private void OnSelect(LockElevatorStage floor)
    {
        if (!LoseControl)
            CurrentStage = floor;
    }

    private void OnclickStage(bool hasPass, int doorId)
    {
        if (LoseControl)
            return;
        Object.Need<AudioSource>("Audio_Press").Play();
        if (!hasPass)
        {
            UIManager.Instance!.OpenUI(UIType.UI_DIALOG, CurrentStage!.ElevatorStageInfo_.FailDialogID, isSaveCurUI: true);
            return;
        }
        if (NowStage is null)
            Debugger.LogError("None of the panel's floors belongs to the event that has called the lift.");
        else if (!OpendoorTask.Value.Running)
            OpendoorTask.Value.Routine = GameRoutines.RunUntilReset(Door.OpenDoorAndTranslateByElevator(NowStage.ElevatorStageInfo_.DoorID, doorId));
        // Reached even when no passage was started, so the panel closes either way.
        Exit();
    }
}
