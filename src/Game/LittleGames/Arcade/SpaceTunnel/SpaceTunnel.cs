/*
 * Moves between start, playing and fail, and ties the plane, the level manager, the score and the
 * panels together. A button or the confirm key leads to Begin, which has a road drawn, puts the
 * plane on it and starts the run. The plane then reports back through its events: a hole brings
 * the next road, a star or hole brings points, a crash ends the run. MyControlState decides what
 * input does and whether the plane is paused.
 */
namespace Duskwharf;

/// <summary>
/// A parcel on its way to the moon. It flies along one road after another by itself, and is steered around whatever drifts there
/// into the hole at the end.
/// </summary>
[Needs("Canvas/FailPanel/RestartButton", "Canvas/StartPanel/StartButton", "Canvas/StartPanel/TopScore/Text", "Canvas/PlayingPanel/Score/Text",
    "Canvas/PlayingPanel/TopScore/Text", "Plane", "Level")]
public sealed class SpaceTunnel : ArcadeGame
{
    /// <summary>The tune of a run, and the sounds of a crash, a hole, a star and a button.</summary>
    public required AudioSource AudioLoop, AudioOver, AudioHole, AudioStar, AudioClub;

    /// <summary>The two halves of the screen, for whoever steers by pointing.</summary>
    public required LittleGameVirtualButton LeftHalf, RightHalf;

    private const float LeastPush = 0.3f;

    /// <summary>
    /// Filled in OnAwake. The level manager reads the score through it and takes 0 without it; the
    /// plane reaches the star count and the star's sound this way.
    /// </summary>
    private static readonly Latest<SpaceTunnel> instance = new();

    public enum ControlState
    {
        Start,
        Playing,
        Fail,
    }

    public enum TouchStatus
    {
        NoTouch,
        Left,
        Right,
        MoreThanOneTouch,
    }

    public static SpaceTunnel? Instance => instance.Value;

    public ControlState MyControlState { get; private set; }

    /// <summary>The score of this run.</summary>
    public int LastScore { get; private set; }

    /// <summary>Stars since the last one that was worth five points.</summary>
    [NotData]
    public int AwardTimes { get; set; }

    public SpaceTunnelPlane MyPlane => field ??= Object.Need<SpaceTunnelPlane>("Plane");

    public SpaceTunnelLevelManager MyLevelManager => field ??= Object.Need<SpaceTunnelLevelManager>("Level");

    protected override bool IsInRun => MyControlState == ControlState.Playing;

    protected override int BestScore
    {
        get => Scores.SpaceTunnelScore;
        set => Scores.SpaceTunnelScore = value;
    }

    private SceneObject StartPanel => field ??= Object.Need("Canvas/StartPanel");
    private SceneObject FailPanel => field ??= Object.Need("Canvas/FailPanel");
    private Text Score => field ??= Object.Need<Text>("Canvas/PlayingPanel/Score/Text");
    private Text Best => field ??= Object.Need<Text>("Canvas/PlayingPanel/TopScore/Text");
    private Text StartBest => field ??= StartPanel.Need<Text>("TopScore/Text");

    private TouchStatus Touch => (LeftHalf.IsPressed, RightHalf.IsPressed) switch
    {
        (true, true) => TouchStatus.MoreThanOneTouch,
        (true, _) => TouchStatus.Left,
        (_, true) => TouchStatus.Right,
        _ => TouchStatus.NoTouch,
    };

    public void OnStartButtonClick() => Begin(ControlState.Start, StartPanel);

    public void OnRestartButtonClick() => Begin(ControlState.Fail, FailPanel);

    /// <summary>Counts from nothing again. The pace of the last run stays.</summary>
    public void Init()
    {
        AwardTimes = LastScore = 0;
        Score.Content = "0";
        MyPlane.Init();
    }

    public void OnFail()
    {
        // Only the first crash of a run counts. Pausing the plane below also makes it ignore
        // whatever else it touches.
        if (MyControlState != ControlState.Playing)
            return;
        AudioLoop.Stop();
        AudioOver.Play();
        FailPanel.Active = true;
        MyPlane.PauseStatusEvent(true);
        MyControlState = ControlState.Fail;
        SaveBestScore();
    }

    /// <summary>
    /// The plane raises this before it adds the hole's point, so the road is drawn with the old
    /// score. The first hole still sees 0, which gives the middle road a second time; the sixth
    /// sees 5, the least at which a star may appear.
    /// </summary>
    public void ToNextLevel()
    {
        AudioHole.Play();
        FlyAlong(MyLevelManager.CreatNewLevel());
    }

    public void AddAward(int points)
    {
        LastScore += points;
        Score.Content = $"{LastScore}";
        NoteScore(LastScore);
    }

    protected override void OnAwake()
    {
        StartPanel.Need<LittleGameVirtualButton>("StartButton").onClick += OnStartButtonClick;
        FailPanel.Need<LittleGameVirtualButton>("RestartButton").onClick += OnRestartButtonClick;
        MyPlane.onFail += OnFail;
        MyPlane.onNext += ToNextLevel;
        MyPlane.addAward += AddAward;
        instance.Value = this;
    }

    protected override void OnStart()
    {
        Init();
        ShowBestScore();
    }

    /// <summary>
    /// The pause follows the state anew on each call, so a pause set elsewhere lasts only while the
    /// state agrees with it.
    /// </summary>
    protected override void OnFrame() => MyPlane.PauseStatusEvent(MyControlState != ControlState.Playing);

    protected override void HandleState()
    {
        if (MyControlState == ControlState.Playing)
        {
            Steer();
            return;
        }
        var isDown = InputControl.ReadConfirmInUI();
        if (isDown && MyControlState == ControlState.Start)
            OnStartButtonClick();
        else if (isDown)
            OnRestartButtonClick();
    }

    protected override void ShowBestScore() => StartBest.Content = Best.Content = $"{BestScore}";

    /// <summary>
    /// A push beyond 0.3 to either side goes before the halves of the screen. With no push, and
    /// neither or both halves pressed, the plane returns to the middle of its road.
    /// </summary>
    private void Steer()
    {
        var push = InputControl.ReadHeldInUI().X;
        MyPlane.TouchStatusEvent(push < -LeastPush ? TouchStatus.Left : push > LeastPush ? TouchStatus.Right : Touch);
    }

    /// <summary>
    /// Does nothing unless the game is in the state that the button belongs to, so a second click
    /// cannot start a run over while it is going.
    /// </summary>
    private void Begin(ControlState from, SceneObject panel)
    {
        if (!TakesInput || MyControlState != from)
            return;
        // The score must be 0 before the road is drawn, because CreatNewLevel reads it: 0 gives
        // the middle road and no star.
        if (from == ControlState.Fail)
            Init();
        AudioClub.Play();
        AudioLoop.Play();
        FlyAlong(MyLevelManager.CreatNewLevel());
        panel.Active = false;
        MyPlane.PauseStatusEvent(false);
        MyControlState = ControlState.Playing;
    }

    private void FlyAlong(SpaceTunnelLevelManager.Level level)
    {
        MyPlane.SetPosition(level.IsUp, level.Location);
        KeepOff((SpaceTunnelLevelManager.Road)level.Location);
    }

    // Each score has a corner of its own, until the road with its hole runs there.
    private void KeepOff(SpaceTunnelLevelManager.Road road)
    {
        // On the left road the score moves to 300, beside the best at 464. On the right road the
        // best moves to -270, beside the score at -440. On the middle road both keep to their own
        // sides.
        const float ScoreLeft = -440, ScoreRight = 300, BestLeft = -270, BestRight = 464;
        Move(Score, road == SpaceTunnelLevelManager.Road.left ? ScoreRight : ScoreLeft);
        Move(Best, road == SpaceTunnelLevelManager.Road.right ? BestLeft : BestRight);

        static void Move(Text score, float x) => score.Object.Parent!.Rect.AnchoredPosition = score.Object.Parent.Rect.AnchoredPosition with { X = x };
    }
}
