namespace Duskwharf.LevelEdit;

/// <summary>
/// A puzzle whose parts stand in the level. What it takes from the rest of the game is the manager's business; only the camera is its own.
/// </summary>
public abstract class BaseSceneLittleGame : PromptedObject, ISceneLittleGame
{
    public EntranceType GameEntranceType;

    /// <summary>Where the camera looks while it is played; 0 0 leaves the camera alone.</summary>
    public Vector2 GameViewAngelPosition;

    public LittleGameMouseOperView? MouseOperView;

    /// <summary>Its state opens and closes the entrance; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int StateChangeEventId;

    /// <summary>What the game pushes when it is solved.</summary>
    [RefersTo<EventExDefine>] public List<int> SuccEventIds = [];

    public enum EntranceType
    {
        /// <summary>From its prompt.</summary>
        Trigger,

        /// <summary>From an event row only.</summary>
        Event,
    }

    /// <summary>The number that event rows use; 0 for none.</summary>
    public int GameID { get; set; }

    [NotData]
    public bool IsTriggerActive { get; set; }

    protected sealed override bool CanBeUsed => IsTriggerActive;

    public abstract void OpenGame();

    public abstract void CloseGame();

    public virtual void OnGamePause() { }

    /// <summary>May come twice.</summary>
    public virtual void OnGameResume() { }

    public override void SendOperationType(OperationType type) => SceneLittleGameManager.Instance?.StartGame(this);

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == StateChangeEventId)
            SetEntrance(evtState);
    }

    protected void InvokeCameraMove() => PlayInPlace.LookAt(GameViewAngelPosition);

    protected void InvokeCameraMoveBack() => PlayInPlace.LookBackFrom(GameViewAngelPosition);

    protected override void OnCreate()
    {
        if (GameID != 0)
            SceneLittleGameManager.Instance?.OnLittleGameRegiste(this);
        MouseOperView?.Initialize();
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Quit, () => SceneLittleGameManager.Instance?.OpenExitView());
    }

    protected override void OnStartup()
    {
        if (GameEntranceType != EntranceType.Trigger)
            return;
        base.OnStartup();
        if (StateChangeEventId != 0)
            SetEntrance(EventModel.Instance.GetEventState(StateChangeEventId));
    }

    protected override void OnListen()
    {
        if (GameEntranceType == EntranceType.Trigger)
            Observe(StateChangeEventId);
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        SceneLittleGameManager.Instance?.OnLittleGameUnRegiste(this);
    }

    private void SetEntrance(EventState state)
    {
        switch (ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(state))
        {
            case ObjectState_LevelEventTrigger.Active:
                IsTriggerActive = true;
                break;
            case ObjectState_LevelEventTrigger.InActive:
                IsTriggerActive = false;
                ShowOperationTips(false);
                break;
        }
    }
}
