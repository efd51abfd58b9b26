namespace Duskwharf;

/// <summary>
/// An automaton's head, opened in four stages. An event remembers the stage that was reached, and the next opening goes on there.
/// </summary>
public sealed class RobotSkullGame : FinaleGame
{
    /// <summary>0 to begin anew each time.</summary>
    [RefersTo<EventExDefine>] public int GameStatusEventID;

    public List<RobotSkullGameStage> GameStageList = [];

    /// <summary>There while the plates are marked.</summary>
    public Button? _resetbtn;

    private const int ShellStage = 1, SearchStage = 3;

    private RobotSkullGameStage? _CurPlayingStage;

    public override bool KeepsWhatIsDone => GetCurGameStageIndex() > 0;

    /// <summary>The stage to begin with.</summary>
    public int GetCurGameStageIndex() => GameStatusEventID == 0 ? 0 : EventModel.Instance.GetEventState(GameStatusEventID) switch
    {
        EventState.state1 => 1,
        EventState.state2 => 2,
        EventState.state3 => 3,
        _ => 0,
    };

    /// <summary>Called by a stage when it is solved and over.</summary>
    public void OnStageComplete(RobotSkullGameStage stage)
    {
        var index = GameStageList.IndexOf(stage);
        if (index < SearchStage)
        {
            stage.Object.Active = false;
            EventModel.SetIfAny(GameStatusEventID, EventState.state1 + index);
        }
        ShowResetButton(index + 1);
        if (index + 1 >= GameStageList.Count)
        {
            Solve(PlayFinale());
            return;
        }
        _CurPlayingStage = GameStageList[index + 1];
        if (_CurPlayingStage.HelpViewTextID != 0)
            HelpIndex++;
        else
            HelpBtn?.Object.Active = false;
        _CurPlayingStage.OnStageStart();
    }

    /// <summary>A stage shows something over the game.</summary>
    public void OpenUI() => OnUIOpened();

    protected override void GameInitialize()
    {
        VFXAniamtor.Object.Active = false;
        foreach (var stage in GameStageList)
        {
            stage.GameManager = this;
            stage.Initialize();
        }
        var first = GetCurGameStageIndex();
        GameStageList.Take(first).ToList().ForEach(stage => stage.Object.Active = false);
        HelpIndex = GameStageList.Skip(1).Take(first).Count(static stage => stage.HelpViewTextID != 0);
        if (first == SearchStage)
            HelpBtn?.Object.Active = false;
        _resetbtn?.Clicked.Add(OnGameReset);
        ShowResetButton(first);
    }

    protected override void OnGameStarted() => Routines.Run(StartFirstStage(), this);

    protected override void GameInputHandle() => _CurPlayingStage?.InputHandle();

    protected override void OnGameReset() => _CurPlayingStage?.Reset();

    protected override void OnControlLosed() => GameStageList.ForEach(stage => stage.OnControlLosed());

    protected override void OnControlRecover() => GameStageList.ForEach(stage => stage.OnControlRecover());

    protected override void OnUIOpened()
    {
        GameStageList.ForEach(stage => stage.OnUIOpened());
        base.OnUIOpened();
    }

    // The lines are the stages' business.
    protected override void OnListen() => Listen(GameEvent.LittleGameSystem.RecoverGameControl, RecoverGameControl);

    private void ShowResetButton(int stage) => _resetbtn?.Object.Active = stage == ShellStage;

    // It is told to start before the host has shown it.
    private IEnumerator StartFirstStage()
    {
        yield return Wait.Until(() => Object.ActiveInScene);
        _CurPlayingStage = GameStageList[GetCurGameStageIndex()];
        _CurPlayingStage.Object.Active = true;
        _CurPlayingStage.OnStageStart();
    }
}
