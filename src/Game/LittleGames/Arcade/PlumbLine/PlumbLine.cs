/*
 * Runs the game from the start panel through the cellars to the fail panel, with MyGameState
 * deciding which events count. Begin starts a run, OnTap scores and has GoOn build the next
 * cellar, and OnFail ends the run and shows its panel after a pause. While playing, CurrentScore
 * is also the number of the present cellar, counted from 0. OnFrame gives the keys to the figure
 * or takes them back when the state has changed.
 */
namespace Duskwharf;

/// <summary>A plumb bob in a house full of running taps. It turns off one cellar's tap after the other; each is a point.</summary>
public sealed class PlumbLine : ArcadeGame
{
    /// <summary>The tune of a run, and the sounds of its end, a tap and a button.</summary>
    public required AudioSource AudioLoop, AudioOver, AudioStar, AudioClub;

    public required PlatformGameManager Manager;
    public required PlayerStateController Controls;
    public required PlumbBob Bob;
    public required PlumbLineCellar Cellar;
    public required SceneObject StartPanel, FailPanel;
    public required LittleGameVirtualButton StartButton, RestartButton;
    public required Text Score, Best, StartBest, FailScore, FailBest;

    /// <summary>Covers the glass while a cellar is built.</summary>
    public required Animator Shutter;

    /// <summary>What remains of the bob, and what flies from a tap.</summary>
    public required ParticleSystem Bang, Drops;

    private const string ScoreKey = "platform_game_score";
    private const int FirstOfLaterRounds = 2;
    private const float Hurry = 0.12f, MostHurry = 0.5f, CrashSeconds = 0.9f, JoySeconds = 0.35f, ShutterSeconds = 0.16f;

    private int? best;
    private bool isPlaying;

    public enum PlumbLineState
    {
        Start,
        Playing,

        /// <summary>On its way from one cellar to the next.</summary>
        Between,
        Fail,
    }

    public PlumbLineState MyGameState { get; private set; }

    /// <summary>The taps of this run.</summary>
    public int CurrentScore { get; private set; }

    protected override bool IsInRun => MyGameState is PlumbLineState.Playing or PlumbLineState.Between;

    protected override int BestScore
    {
        // Read from Stored once and then kept; a value that is set waits here until StoreBestScore
        // writes it.
        get => best ??= Stored.GetInt(ScoreKey);
        set => best = value;
    }

    public void OnStartButtonClick() => Begin(PlumbLineState.Start, StartPanel);

    public void OnRestartButtonClick() => Begin(PlumbLineState.Fail, FailPanel);

    protected override void StoreBestScore() => Stored.SetInt(ScoreKey, BestScore);

    protected override void OnStart()
    {
        StartButton.onClick += OnStartButtonClick;
        RestartButton.onClick += OnRestartButtonClick;
        Manager.OnPlayerLost += OnFail;
        Bob.OnTap += OnTap;
        Controls.TargetCamera = LittleGameViewEx.Instance?.Camera2D;
        ShowBestScore();
        Enter(0);
        // Play(false) would return early here, since isPlaying is false already, so the controls
        // are turned off directly.
        Controls.Enabled = false;
    }

    protected override void OnFrame() => Play(MyGameState == PlumbLineState.Playing);

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Play(false);
    }

    protected override void HandleState()
    {
        if (MyGameState is PlumbLineState.Playing or PlumbLineState.Between)
            return;
        var isDown = InputControl.ReadConfirmInUI();
        if (isDown && MyGameState == PlumbLineState.Start)
            OnStartButtonClick();
        else if (isDown)
            OnRestartButtonClick();
    }

    protected override void ShowBestScore() => Best.Content = StartBest.Content = FailBest.Content = $"{BestScore}";

    private void Begin(PlumbLineState from, SceneObject panel)
    {
        // A click and the confirm key can both ask for a start; the second finds the state changed
        // and does nothing.
        if (!TakesInput || MyGameState != from)
            return;
        AudioClub.Play();
        AudioLoop.Play();
        panel.Active = false;
        CurrentScore = 0;
        Score.Content = "0";
        // After the start panel the cellar that OnStart has built is still unused.
        if (from == PlumbLineState.Fail)
            Enter(0);
        MyGameState = PlumbLineState.Playing;
    }

    // While it is played the keys are those of the platform game. Whatever lies over it needs those of a menu.
    private void Play(bool isPlaying)
    {
        if (this.isPlaying == isPlaying)
            return;
        this.isPlaying = Controls.Enabled = isPlaying;
        if (isPlaying)
            Manager.OnLoadConfigOver(true);
        else
            Manager.LetGoOfKeys();
    }

    private void Enter(int cellar)
    {
        // The first two maps come once in a run, the others repeat, and the second argument of
        // Build grows with each round up to 1.5. With 6 maps, cellar 5 is map 5 at 1, and cellar 6
        // is map 2 at 1.12. Maps must hold more than two, as the divisor is their count less two.
        var (round, later) = Math.DivRem(Math.Max(0, cellar - FirstOfLaterRounds), Cellar.Maps.Count - FirstOfLaterRounds);
        // A moving platform may still have the bob as its child, so it is taken back before the
        // next cellar is built.
        Bob.Object.SetParent(Object);
        Cellar.Build(Math.Min(cellar, FirstOfLaterRounds) + later, 1 + Math.Min(MostHurry, round * Hurry));
        Bob.Object.Active = true;
        Bob.Moves.Restart(Cellar.Entrance);
    }

    private void OnTap()
    {
        if (MyGameState != PlumbLineState.Playing)
            return;
        MyGameState = PlumbLineState.Between;
        AudioStar.Play();
        Drops.Object.Position = Bob.Object.Position;
        Drops.Play();
        Score.Content = $"{++CurrentScore}";
        NoteScore(CurrentScore);
        RunNow(GoOn());
    }

    private IEnumerator GoOn()
    {
        // The controls are off while Between, so a run to the side has to be ended here. During a
        // jump the wish is refused, and the jump goes on.
        Bob.Moves.OnStateChange(PlayerStateController.State.Idle);
        yield return Wait.Seconds(JoySeconds);
        Shutter.Play("Close");
        yield return Wait.Seconds(ShutterSeconds);
        Enter(CurrentScore);
        Shutter.Play("Open");
        MyGameState = PlumbLineState.Playing;
    }

    private void OnFail()
    {
        // A hit on the way to the next cellar costs nothing, and a second hit does not end the run
        // twice.
        if (MyGameState != PlumbLineState.Playing)
            return;
        MyGameState = PlumbLineState.Fail;
        AudioLoop.Stop();
        AudioOver.Play();
        Bang.Object.Position = Bob.Object.Position;
        Bang.Object.AllBelow<ParticleSystem>().ForEach(static particles => particles.Play());
        Bob.Object.Active = false;
        // The state is Fail already, in which the confirm key asks for a restart; the lock stays
        // on for 0.9 s, until the panel shows.
        SetLock(true);
        SaveBestScore();
        RunNow(ShowFailure());
    }

    private IEnumerator ShowFailure()
    {
        yield return Wait.Seconds(CrashSeconds);
        SetLock(false);
        FailScore.Content = $"{CurrentScore}";
        FailPanel.Active = true;
    }
}
