using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// The panel from which a level's power is shared out. It has no end but its close button: the level reads the events of its
/// buttons. It can be opened from other levels too, and then waits until the one that it stands in has been loaded.
/// </summary>
public sealed class ElectricConsoleGame : BaseLittleGame
{
    private const int OffLineText = 136010517, TooLittlePowerText = 136010518;

    public required Animator GameViewAnimator;
    public required CustomUIButton CloseButton;
    public required InquirySystemTip GameTip;

    public ConsoleOperBtnNameTips? NameTips;

    /// <summary>The level that the panel stands in.</summary>
    [RefersTo<LevelDefine>] public int GameHostLevelID;

    /// <summary>Pushed when that level has been loaded for the console.</summary>
    [RefersTo<EventExDefine>] public int OnSceneLoadedPushEventID;

    /// <summary>One entry for each level from which it may be opened.</summary>
    public List<LevelEventInfo> LevelEventConfig = [];

    /// <summary>With none, the first below the game.</summary>
    public PowerSupplySwitch? PowerSupplySwitch;

    private readonly List<PowerDistributionButton> _ConsoleButtonList = [];
    private LevelEventInfo? _CurLevelEventInfo;
    private Action? stopWaiting;

    /// <summary>Takes the place of the base's start: the panel has neither a help page nor a strip.</summary>
    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        Config = def;
        stopWaiting = EventDispatcher.Lend(GameEvent.Level.LevelLoadedSuccessfully, OnSceneLoadComplete);
        var level = PlayerSys.Instance.Archive!.Player!.CurrentLevelID;
        _CurLevelEventInfo = LevelEventConfig.Find(entry => entry.LevelID == level && entry.GameStartEventID != 0);
        if (_CurLevelEventInfo is null)
        {
            Debugger.LogError("电力控制台小游戏打开失败!没有查找到从当前场景开启小游戏的事件相关配置!");
            LittleGameViewEx.ClosePuzzle();
            return;
        }
        NewEventListener.Push(_CurLevelEventInfo.GameStartEventID);
        if (level == GameHostLevelID)
            RealStartGame();
    }

    public void OnDistributionBtnClicked(PowerDistributionButton clickedBtn)
    {
        if (!clickedBtn.IsSwitchOn && PowerSupplySwitch?.TryGetPower(clickedBtn.RequiredPowerNum) != true)
        {
            RunNow(clickedBtn.CantDistributePower());
            GameTip.Show(TooLittlePowerText);
            return;
        }
        clickedBtn.OnclickAudio?.Play();
        clickedBtn.IsSwitchOn = !clickedBtn.IsSwitchOn;
        if (!clickedBtn.IsSwitchOn)
            PowerSupplySwitch?.ReturnPowerSource(clickedBtn.RequiredPowerNum);
    }

    public void OnResetButtonClicked()
    {
        PowerSupplySwitch?.ReturnAllPower();
        _ConsoleButtonList.ForEach(button => button.IsSwitchOn = false);
    }

    public void TellOffLine() => GameTip.Show(OffLineText);

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseButton.OnclickAction = OpenGameExitView;
    }

    protected override void OnListen()
    {
        base.OnListen();
        Listen(GameEvent.Camera.LookAtArrived, () =>
        {
            GameViewAnimator.Play("Open");
        });
    }

    protected override void GameInitialize()
    {
        _ConsoleButtonList.Clear();
        foreach (var button in Object.AllBelow<ConsoleOperButton>(inactiveToo: true))
        {
            button.HostConsole = this;
            button.Initialize();
            if (button is PowerDistributionButton consumer)
                _ConsoleButtonList.Add(consumer);
            else
                PowerSupplySwitch ??= button as PowerSupplySwitch;
        }
    }

    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    // The button bears the name of that key, and there is nothing to lose.
    protected override void OpenGameExitView() => LittleGameViewEx.ClosePuzzle();

    protected override void OnControlLosed() => CloseButton.IsLoseControl = true;

    protected override void OnControlRecover() => CloseButton.IsLoseControl = false;

    protected override void OnTeardown()
    {
        base.OnTeardown();
        stopWaiting?.Invoke();
        if (_CurLevelEventInfo is not { } entry)
            return;
        if (entry.LevelID != GameHostLevelID)
            InputControl.ForceLoseControl = false;
        NewEventListener.PushIfAny(entry.GameCloseEventID);
    }

    private void OnSceneLoadComplete()
    {
        NewEventListener.PushIfAny(OnSceneLoadedPushEventID);
        RealStartGame();
    }

    private void RealStartGame()
    {
        TakeKeys();
        GameInitialize();
        Object.Active = true;
        DisplayStartDialog(OnGameStarted);
    }

    public sealed class LevelEventInfo
    {
        [RefersTo<LevelDefine>] public int LevelID;

        /// <summary>It must bring the camera to the panel, which opens when that has arrived.</summary>
        [RefersTo<EventExDefine>] public int GameStartEventID;

        [RefersTo<EventExDefine>] public int GameCloseEventID;
    }
}
