/*
 * Leads the player through a list of processes, one after another, under a shared countdown.
 * StartProcess sets up the bar and lets it run, and OnFrame turns taps into a push speed for it. A
 * process that ends well stops the clock, shows its result and calls GoOn, which starts the next
 * one or solves the game. When the time is up, StartAnew resets the processes and begins with the
 * first. Input and clock both stand still unless IsPlaying holds.
 */
namespace Duskwharf;

/// <summary>The earlier bench: a fixed row of processes on one bar, against one clock. When it has run out, all begins anew.</summary>
public sealed class PharmacyGameManager : PlainLittleGame
{
    public required PharmacyProgressBar ProgressBar;

    /// <summary>The key to tap.</summary>
    public required LittleGameQTEObject QTEObject;

    public required Text TextGameTime;

    /// <summary>Seconds for all processes together.</summary>
    public float GameTime;

    private const float PushSeconds = 0.25f, NewRoundSeconds = 0.5f;

    /// <summary>
    /// Seconds left on the clock, and seconds since the last tap.
    /// </summary>
    private float _CurRemainTime, _QTEChillingTimes;
    private bool isRunning;

    /// <summary>Bar and clock run.</summary>
    public bool IsPlaying => isRunning && !_LoseControl;

    /// <summary>Something lies over the game.</summary>
    public bool IsCovered => _LoseControl;

    /// <summary>A process that has ended well leads on to the next, or to the reward.</summary>
    public override bool IsMoving => Processes[CurProcessIndex].IsProcessCompleted || base.IsMoving;

    private List<PharmacyProcessGamePlay> Processes => field ??= Object.AllBelow<PharmacyProcessGamePlay>();

    private int CurProcessIndex { get; set; }

    /// <summary>A process has ended well.</summary>
    public void GoOn()
    {
        // With three processes, indexes 0 and 1 lead on to the next and index 2 solves the game.
        if (CurProcessIndex < Processes.Count - 1)
            StartProcess(CurProcessIndex + 1);
        else
            Solve();
    }

    public void StopPlaying() => isRunning = false;

    /// <summary>Shows or hides what the player works with.</summary>
    public void ShowOperationArea(bool isShown) => ProgressBar.Object.Active = QTEObject.Object.Active = isShown;

    protected override void Open()
    {
        InputControl.TakeKeys<GamePlaySystemInput>(this);
        _CurRemainTime = GameTime;
        ShowTime();
        if (Processes is [])
        {
            Debugger.LogError("未配置任何制药过程");
            LittleGameViewEx.ClosePuzzle();
            return;
        }
        // Has to come before StartProcess, since OnProcessStart reaches the bar through
        // GameManager.
        Processes.ForEach(process => process.GameManager = this);
        ShowFirstLine(() => StartProcess(0));
    }

    protected override void OnFrame()
    {
        // The check below returns early while the game is covered, so work animation and sound are
        // stopped here.
        if (IsCovered)
            Processes[CurProcessIndex].ShowWork(false);
        if (!IsPlaying)
            return;
        // A tap pushes for 0.25 s: 5 taps a second, 0.2 s apart, keep the bar pushed, while 3 a
        // second, 0.33 s apart, let it go in between.
        if (InputControl.GetAKeyDownInGamePlaySystem() || Mouse.Down(0))
            (_QTEChillingTimes, QTEObject.IsOnPreStatus, ProgressBar.CurPushSpeed) = (0, false, ProgressBar.ActualQTEPushSpeed);
        else if ((_QTEChillingTimes += Clock.Step) > PushSeconds)
            (QTEObject.IsOnPreStatus, ProgressBar.CurPushSpeed) = (true, 0);
        Processes[CurProcessIndex].ShowWork(!QTEObject.IsOnPreStatus);
    }

    protected override void OnPhysicsStep()
    {
        // The countdown stands still while the game is covered and during the pause after a
        // process.
        if (!IsPlaying)
            return;
        ShowTime();
        if (_CurRemainTime <= 0)
            StartAnew();
        _CurRemainTime -= Clock.PhysicsStep;
    }

    private void StartProcess(int index)
    {
        // Set first, since OnFrame and IsMoving look up the running process by this index.
        CurProcessIndex = index;
        Processes[index].OnProcessStart();
        ProgressBar.StartIndicatorMove();
        isRunning = true;
    }

    private void StartAnew()
    {
        Processes[CurProcessIndex].OnProcessFailed();
        // Resets the finished ones too, because play goes back to index 0 whichever process was
        // running.
        Processes.ForEach(static process => process.Reset());
        StartProcess(0);
        // The extra half second makes up for the restart: with a GameTime of 60 the clock shows 01
        // : 00 for about half a second longer.
        _CurRemainTime = GameTime + NewRoundSeconds;
    }

    private void ShowTime()
    {
        // Fractions are cut off, so 125.7 shows as 02 : 05, and 0.4 shows as 00 : 00 although the
        // round still runs. The value can fall below 0, which is shown as 0.
        var left = (int)Math.Max(0, _CurRemainTime);
        TextGameTime.Content = $"{left / 60:00} : {left % 60:00}";
    }
}

/// <summary>One of the processes. They are played in the order in which they stand in the template.</summary>
[NeedsStatesIn(nameof(ViewAnimator), "Wait", "Rest", "Work", "Done")]
public sealed class PharmacyProcessGamePlay : Component
{
    public required PharmacyProgressBarDataDefine DataDefine;
    public required Animator ViewAnimator;
    public required AudioSource WorkAudio, DoneAudio;

    private const float PauseSeconds = 1.25f;

    private readonly Slot ProcessCompletedTask = new();
    private bool isAtWork;

    [NotData]
    public PharmacyGameManager GameManager { get; set; } = null!;

    public bool IsProcessCompleted { get; private set; }

    public void OnProcessStart()
    {
        GameManager.ProgressBar.InitOrReset(this);
        GameManager.ShowOperationArea(true);
        ViewAnimator.Play("Rest");
    }

    public void OnProcessCompleted()
    {
        // Keeps the game's IsMoving true through the pause, until GoOn moves to another process.
        IsProcessCompleted = true;
        // Stops the clock, so that time cannot run out while the result is shown.
        GameManager.StopPlaying();
        ProcessCompletedTask.Routine = Routines.Run(Complete(), this);

        IEnumerator Complete()
        {
            // Must precede "Done", as it may play "Rest". Afterwards isAtWork is false, so further
            // ShowWork(false) calls from OnFrame return early and leave "Done" playing.
            ShowWork(false);
            ViewAnimator.Play("Done");
            DoneAudio.Play();
            GameManager.ShowOperationArea(false);
            yield return Wait.Seconds(PauseSeconds);
            yield return InputControl.UntilHandsRest();
            // Holds the next process back while something lies over the game.
            yield return Wait.Until(() => !GameManager.IsCovered);
            GameManager.GoOn();
        }
    }

    // Losing is part of the game, and no error.
    public void OnProcessFailed() => Debugger.LogWarning(Object.Name + " 失败了");

    public void Reset()
    {
        IsProcessCompleted = false;
        // Comes before "Wait" for the same reason: a process still at work would otherwise end in
        // "Rest".
        ShowWork(false);
        ViewAnimator.Play("Wait");
    }

    public void ShowWork(bool isWorking)
    {
        // Called in every frame, so without this check animation and sound would start over each
        // time.
        if (isWorking == isAtWork)
            return;
        isAtWork = isWorking;
        ViewAnimator.Play(isWorking ? "Work" : "Rest");
        if (isWorking)
            WorkAudio.Play();
        else
            WorkAudio.Stop();
    }
}
