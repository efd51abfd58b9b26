/*
 * Runs one climbing arcade game as a state machine: Start shows the login page, Ready waits at the
 * bottom, Playing is a run, and Fail follows a crash and leads back to Ready. Buttons and keys end
 * in the same three click handlers, each of which checks the state first, so a repeated call does
 * nothing. During a run HandleState only tells the goat whether to climb, and the goat reports
 * back through its events, which add a star or end the run. Other components read the state, the
 * score and the goat through Instance.
 */
namespace Duskwharf;

/// <summary>A goat in an endless chimney. It climbs while a key or the pointer is held, and sinks when that is let go.</summary>
[Needs("GameLogin/Canvas/Bg/HighScore/Text", "GameMain/Canvas/HighScore/Text", "GameMain/Canvas/CurScore/Text", "GameMain/Canvas/GameBegin",
    "GameMain/Canvas/GameOver/Point/HighScore/Text", "GameMain/Canvas/GameOver/Point/CurScore/Text", "GameMain/BgSpowner", "GameMain/TrapSpowner")]
public sealed class TowerClimb : ArcadeGame
{
    /// <summary>The tune of a run, and the sounds of a crash, a star and a button.</summary>
    public required AudioSource AudioLoop, AudioOver, AudioStar, AudioClub;

    public required SceneObject GameCamera;
    public required TowerClimbHero MyHero;
    public required LittleGameVirtualButton StartButton, BeginButton, RestartButton;

    private const float CrashSeconds = 1;

    private static readonly Vector3 cameraAtStart = new(0, 2.5f, -10);
    private static readonly Latest<TowerClimb> instance = new();

    public enum TowerClimbGameState
    {
        Start,
        /// <summary>
        /// The goat's own movement already runs here, but it sinks against the floor at height 0
        /// and so stays put.
        /// </summary>
        Ready,
        Playing,
        Fail,
    }

    public static TowerClimb? Instance => instance.Value;

    public TowerClimbGameState MyGameState { get; private set; }

    /// <summary>The stars of this run.</summary>
    public int CurrentScore { get; private set; }

    protected override bool IsInRun => MyGameState == TowerClimbGameState.Playing;

    protected override int BestScore
    {
        get => Scores.TowerClimbScore;
        set => Scores.TowerClimbScore = value;
    }

    private SceneObject Login => field ??= Object.Need("GameLogin");
    private SceneObject Main => field ??= Object.Need("GameMain");
    private SceneObject GameBegin => field ??= Main.Need("Canvas/GameBegin");
    private SceneObject GameOver => field ??= Main.Need("Canvas/GameOver");
    private Text LoginBest => field ??= Login.Need<Text>("Canvas/Bg/HighScore/Text");
    private Text Best => field ??= Main.Need<Text>("Canvas/HighScore/Text");
    private Text Current => field ??= Main.Need<Text>("Canvas/CurScore/Text");
    private TowerClimbBgSpowner Background => field ??= Main.Need<TowerClimbBgSpowner>("BgSpowner");
    private TowerClimbTrapSpowner Traps => field ??= Main.Need<TowerClimbTrapSpowner>("TrapSpowner");

    public void OnStartButtonClick()
    {
        if (!TakesInput || MyGameState != TowerClimbGameState.Start)
            return;
        AudioClub.Play();
        Login.Active = false;
        Main.Active = true;
        MyGameState = TowerClimbGameState.Ready;
        Init();
    }

    public void OnBeginButtonClick()
    {
        if (!TakesInput || MyGameState != TowerClimbGameState.Ready)
            return;
        AudioClub.Play();
        AudioLoop.Play();
        // Init has set the column back to height 2, below the limit of 4, so this stacks the first
        // two traps.
        Traps.UpdateSpowner(add: false);
        MyGameState = TowerClimbGameState.Playing;
        GameBegin.Active = false;
    }

    public void OnRestartButtonClick()
    {
        if (!TakesInput || MyGameState != TowerClimbGameState.Fail)
            return;
        AudioClub.Play();
        GameOver.Active = false;
        MyGameState = TowerClimbGameState.Ready;
        Init();
    }

    /// <summary>Makes everything ready for a new run.</summary>
    public void Init()
    {
        GameCamera.LocalPosition = cameraAtStart;
        MyHero.Init();
        Background.Init();
        Traps.Init();
        // Traps take their pace from this score when they are put up, so it must be 0 before the
        // first ones are stacked.
        CurrentScore = 0;
        (Current.Content, Best.Content) = ("0", $"{BestScore}");
        GameBegin.Active = true;
    }

    public void AddScore()
    {
        AudioStar.Play();
        // Raised before the stacking below, since new traps read it for their pace: the 11th star
        // brings a windmill cycle of 3.5 seconds instead of 4, while traps already standing keep
        // theirs.
        Current.Content = $"{++CurrentScore}";
        Traps.UpdateSpowner(add: true);
        NoteScore(CurrentScore);
    }

    public void OnFail()
    {
        AudioLoop.Stop();
        AudioOver.Play();
        // Held until ShowGameOver has waited out the crash, because the state is Fail from here on
        // and a restart would already pass its state check.
        SetLock(true);
        MyHero.Object.Active = false;
        MyGameState = TowerClimbGameState.Fail;
        SaveBestScore();
        RunNow(ShowGameOver());
    }

    protected override void OnAwake() => instance.Value = this;

    protected override void OnStart()
    {
        StartButton.onClick += OnStartButtonClick;
        BeginButton.onClick += OnBeginButtonClick;

        // Whoever goes on holding climbs at once, as with the key.
        BeginButton.onPress += OnBeginButtonClick;
        RestartButton.onClick += OnRestartButtonClick;
        MyHero.onHitStar += AddScore;
        // The goat marks itself dead before it raises this, so a run fails only once until Init
        // revives it.
        MyHero.onHitTrap += OnFail;
        LoginBest.Content = $"{BestScore}";
    }

    protected override void HandleState()
    {
        var isDown = InputControl.GetAKeyDownInUI();
        var isHeld = InputControl.GetAKeyMoveInUI();
        InputControl.GetAKeyUpInUI();
        // Move acts only when the value changes, so it can be told in every frame.
        if (MyGameState == TowerClimbGameState.Playing)
            MyHero.Move(isDown || isHeld || Mouse.Held(0) ? 1 : 0);
        else if (isDown)
            Press();
    }

    protected override void ShowBestScore() => LoginBest.Content = Best.Content = $"{BestScore}";

    private void Press()
    {
        // Playing has no case, because HandleState deals with it before it gets here.
        switch (MyGameState)
        {
            case TowerClimbGameState.Start: OnStartButtonClick(); break;
            case TowerClimbGameState.Ready: OnBeginButtonClick(); break;
            case TowerClimbGameState.Fail: OnRestartButtonClick(); break;
        }
    }

    private IEnumerator ShowGameOver()
    {
        yield return Wait.Seconds(CrashSeconds);
        SetLock(false);
        GameOver.Active = true;
        GameOver.Need<Text>("Point/CurScore/Text").Content = Current.Content;
        GameOver.Need<Text>("Point/HighScore/Text").Content = Best.Content;
    }
}
