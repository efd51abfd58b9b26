using Duskwharf.ChapterProcessUI;

namespace Duskwharf;

/// <summary>
/// A timed puzzle in a level. A station shows numbers, and each has to be dialled on a console of its own before the last one's
/// time is up.
/// </summary>
public sealed class PromptAdjustmentGameManager : EventObserver
{
    /// <summary>Played when the time is running out, and with each new number.</summary>
    public AudioSource? AudioCountDown, AudioUpdateNumber;

    /// <summary>Shows what the ticking says: its animator runs for the last half minute.</summary>
    public SceneObject? TimeLeft;

    public required PromptGameDataConfig GameDataConfig;
    public required NumberDisplayStation NumberDisplayStation_;
    public List<NumberAdjustmentConsole> AjustmentConsoleList = [];

    private const int QuickAchievement = 5;
    private const float WarningSeconds = 30, QuickSeconds = 120;

    private readonly List<float> GeneratedNumberList = [], VerifiedNumberList = [];
    private readonly Timer CountDownTimer = new();
    private int CurNumberGroupIndex;
    private double GameStartTime;
    private bool isFailed;

    public PromptGameDataConfig.NumberConfig CurNumberConfig => GameDataConfig.GameNumberConfig[CurNumberGroupIndex];

    /// <summary>Its consoles are shut then.</summary>
    [NotData]
    public bool IsGamePassed
    {
        get;
        set
        {
            field = value;
            foreach (var console in AjustmentConsoleList)
            {
                // One that is shut takes no key, not even the one that leaves it.
                if (value)
                    console.Close();
                console.IsPassed = value;
            }
        }
    }

    private bool IsAllVerified => VerifiedNumberList.Count >= CurNumberConfig.NumberGroup.Count;

    private float GameTotalTime => CurNumberConfig.NumberGroup.Sum(static number => number.ViewDuration + number.SwitchToNextInterval);

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.Complate)
            IsGamePassed = true;
        else if (evtState == EventState.Activity)
            StartGame();
    }

    public void OnNewNumberGenerated(float number)
    {
        AudioUpdateNumber?.Play();
        GeneratedNumberList.Add(number);
    }

    /// <summary>Takes a number that has been shown, once.</summary>
    public bool VerifyNumber(float number)
    {
        if (isFailed || !GeneratedNumberList.Contains(number) || VerifiedNumberList.Contains(number))
            return false;
        VerifiedNumberList.Add(number);
        return true;
    }

    /// <summary>Called whenever a console closes.</summary>
    public void CheckGameIsPassed()
    {
        if (IsGamePassed || isFailed || !IsAllVerified)
            return;
        IsGamePassed = true;
        EventModel.SetIfAny(GameDataConfig.GameStatusEventID, EventState.Complate);
        if (Clock.Now - GameStartTime <= QuickSeconds)
            AchievementManager.Instance.UnlockAchievement(QuickAchievement);
        if (GameDataConfig.PassEventID != 0)
            NewEventListener.Push(GameDataConfig.PassEventID);
        else
            Debugger.LogError("游戏通过");
        CountDownTimer.Disable();
        Warn(false);
    }

    /// <summary>The last number's time is up.</summary>
    public void OnTimeOver()
    {
        Warn(false);
        if (IsAllVerified)
            return;

        // The story may have passed her.
        if (IsGamePassed)
            return;
        isFailed = true;
        AjustmentConsoleList.ForEach(static console => console.Close());
        if (GameDataConfig.FailureEventID != 0)
        {
            NewEventListener.Push(GameDataConfig.FailureEventID);
            return;
        }
        InputControl.ForceLoseControl = true;
        ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Failure, -1);
    }

    protected override void OnListen() => Observe(GameDataConfig.GameStatusEventID);

    protected override void OnStartup()
    {
        NumberDisplayStation_.GameManager = this;
        Prepare();
        var status = GameDataConfig.GameStatusEventID;
        if (status == 0)
            StartGame();
        else
            AcceptGameEventEx(status, EventModel.Instance.GetEventState(status), null);
    }

    protected override void OnFrame()
    {
        if (CountDownTimer.TimeOver())
            Warn(true);
    }

    private void Warn(bool isOn)
    {
        TimeLeft?.Active = isOn;
        if (isOn)
            AudioCountDown?.Play();
        else
            AudioCountDown?.Stop();
    }

    private void Prepare()
    {
        CurNumberGroupIndex = Rng.Int(0, GameDataConfig.GameNumberConfig.Count);
        AjustmentConsoleList.ForEach(console => console.Initialize(this));
    }

    // A run that is over is followed by one with other numbers; one that is under way only goes on faster.
    private void StartGame()
    {
        if (isFailed || IsGamePassed)
        {
            isFailed = IsGamePassed = false;
            GeneratedNumberList.Clear();
            VerifiedNumberList.Clear();
            NumberDisplayStation_.StartOver();
            Prepare();
        }
        GameStartTime = Clock.Now;
        NumberDisplayStation_.StartDisplayNumber();
        CountDownTimer.Startup(GameTotalTime - WarningSeconds);
    }
}
