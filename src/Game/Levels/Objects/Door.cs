namespace Duskwharf.LevelEdit;

/// <summary>
/// Opens when its event's state says so, and carries the player through its passage. One that is open when its level
/// starts lets her out, and closes. It has no prompt and no lock of its own.
/// </summary>
public sealed class Door : BackGroundObject
{
    public TargetPosition MyTargetPosition = new();

    /// <summary>States of its animator; each may be left empty.</summary>
    public string OpenHoldingName = "", CloseHoldingName = "", OpenAniName = "", CloseAniName = "";

    /// <summary>Research rows that she plays on her way in and out; 0 for none.</summary>
    public int PlayerInDoorAnimID, PlayerOutDoorAnimID;

    public DoorInfoModel MyDoorModel = new();

    private ControlRequest? untilCameraArrives;

    public override LevelObjectModel MyDataModel => MyDoorModel;

    private bool LeadsOut => MyTargetPosition.LevelID != 0 && MyTargetPosition.LevelID != MyLevelObjectID.LevelID;

    /// <summary>The passage of a lift. It outlasts its level, and whatever is missing, she is shown and has control in the end.</summary>
    public static IEnumerator OpenDoorAndTranslateByElevator(int entryDoorId, int chosenDoorId)
    {
        if (Find(entryDoorId) is not { } entry || Find(chosenDoorId) is not { } exit)
            yield break;
        var control = entry.MyDoorModel.LoseControl ? InputControl.TakeControl(Global.Init!) : null;
        yield return entry.Play(entry.OpenAniName);
        yield return entry.LetHerPass(entry.PlayerInDoorAnimID);
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);
        yield return entry.Play(entry.CloseAniName);

        var (floor, changesLevel) = (exit.MyTargetPosition, exit.MyTargetPosition.LevelID != entry.MyLevelObjectID.LevelID);
        if (changesLevel && floor.LevelID != 0)
        {
            LevelRoot.TransformWithDoor = true;
            Global.Init!.ChangeLevel(floor.LevelID, false, new(floor.WorldPosition, 0));

            // The flag is cleared as the new level starts up, and also when it cannot be loaded.
            yield return Wait.Until(() => !LevelRoot.TransformWithDoor);
        }
        yield return ComeOutOfLift(!changesLevel ? exit : LevelManager.Instance.GetNowLevelId() == floor.LevelID ? Find(floor.TargetDoorID) : null, changesLevel);
        control?.Release();
    }

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (StateChangeIDs.Contains(evtId))
            ChangeDoorState(ObjectStateAsset.Map<ObjectState_Door>(evtState));
    }

    public void ChangeDoorState(ObjectState_Door state)
    {
        if (state == ObjectState_Door.Close)
            CloseDoor();
        else if (state == ObjectState_Door.Open)
            Start(OpenDoorAndTranslate(), MyDoorModel.LoseControl);
    }

    public void CloseDoor() => PlayState(CloseAniName);

    /// <summary>It only looks closed the next time that its level starts.</summary>
    public void AutoClose() => KeepState(ObjectState_Door.Close);

    protected override void OnListen() => Listen(GameEvent.Camera.ArriveAtRole, () => untilCameraArrives?.Release());

    protected override void LoadDataFromEvent()
    {
        if (LoadedState<ObjectState_Door>() is (ObjectState_Door.Open or ObjectState_Door.Close) and var state)
            MyDoorModel.IsOpen = state == ObjectState_Door.Open;
        PlayState(MyDoorModel.IsOpen ? OpenHoldingName : CloseHoldingName);
        if (MyDoorModel.IsOpen)
            Start(CloseDoorAffterPlayerAnim(), takesControl: true);
    }

    private static Door? Find(int objectId) => LevelObjectInstanceManager.Instance.GetFromDic(objectId) as Door;

    private static IEnumerator ComeOutOfLift(Door? exit, bool movesCamera)
    {
        if (exit is not null)
        {
            RoleManager.Instance!.GetRole(new(exit.MyTargetPosition.WorldPosition, 0));
            if (movesCamera)
                EventDispatcher.TriggerEvent(GameEvent.Camera.CameraImmediatelyMove);
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, 1);
            yield return exit.Play(exit.OpenAniName);
        }
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, -1);
        if (exit is null)
            yield break;
        yield return exit.LetHerPass(exit.PlayerOutDoorAnimID);
        yield return exit.Play(exit.CloseAniName);
    }

    private void Start(IEnumerator steps, bool takesControl)
    {
        var routine = GameRoutines.RunUntilReset(steps, this);
        if (takesControl)
            InputControl.TakeControl(routine);
    }

    private IEnumerator OpenDoorAndTranslate()
    {
        RoleManager.Instance!.GetRole()?.FowardByPoint(Object.Position);
        yield return Play(OpenAniName);
        if (LeadsOut)
            SendHerThrough();
        yield return LetHerPass(PlayerInDoorAnimID);
        if (MyDoorModel.AutoClose)
        {
            yield return null;
            AutoClose();
        }
        if (LeadsOut)
            LeaveLevel();
        else if (MyTargetPosition.LevelID != 0)
            PassWithinLevel();
    }

    private void PassWithinLevel()
    {
        RoleManager.Instance!.GetRole(new(MyTargetPosition.WorldPosition, 0));
        if (MyDoorModel.LoseControl)
        {
            untilCameraArrives?.Release();
            untilCameraArrives = InputControl.TakeControl(this);
            EventDispatcher.TriggerEvent(GameEvent.Camera.StartArriveAtRole);
        }
        if (Find(MyTargetPosition.TargetDoorID) is { } exit)
            exit.Start(exit.LetHerOut(), takesControl: false);
    }

    // This door goes with its level, so the request is a counted one, which the next level gives back.
    private void LeaveLevel()
    {
        LevelRoot.TransformWithDoor = true;
        if (MyDoorModel.LoseControl && !LevelRoot.TransformWithDoorLoseControl)
            InputControl.PlayerLoseCtrl(LevelRoot.TransformWithDoorLoseControl = true);
        Global.Init!.ChangeLevel(MyTargetPosition.LevelID, true, new(MyTargetPosition.WorldPosition, 0));
    }

    private void SendHerThrough()
    {
        DoorwayState.Instance.X = Object.Position.X;
        RoleManager.Instance!.GetRole()?.StateMachine.ChangeState(DoorwayState.Instance);
    }

    private IEnumerator LetHerOut()
    {
        yield return Play(OpenAniName);
        yield return LetHerPass(PlayerOutDoorAnimID);
        CloseDoor();
    }

    private IEnumerator CloseDoorAffterPlayerAnim()
    {
        yield return LetHerPass(PlayerOutDoorAnimID);
        if (!MyDoorModel.AutoClose)
            yield break;
        AutoClose();
        yield return Play(CloseAniName);
    }

    private IEnumerator LetHerPass(int researchId)
    {
        if (researchId != 0)
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleResearch, researchId);
        yield return Wait.Seconds(MyTargetPosition.WaitTime);
    }

    private IEnumerator Play(string state) => AnimatorUtil.WaitForAnimPlayOver(MyAnimator, state);

    public sealed class TargetPosition
    {
        /// <summary>Where the passage ends; 0 for a door without one.</summary>
        [RefersTo<LevelDefine>] public int LevelID;

        public Vector2 WorldPosition;

        /// <summary>Seconds for her way in or out.</summary>
        public float WaitTime = 0.3f;

        /// <summary>The object id of the door that lets her out, in a passage within the level.</summary>
        public int TargetDoorID;
    }

    public sealed class DoorInfoModel : LevelObjectModel
    {
        /// <summary>At the level's start, unless its event says otherwise.</summary>
        public bool IsOpen;

        public bool LoseControl = true;
        public bool AutoClose = true;
    }
}
