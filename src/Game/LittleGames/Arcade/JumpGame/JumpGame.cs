namespace Duskwharf;

/// <summary>What may come while the play time is within a range, and how fast.</summary>
public sealed class JumpGameRangeConfig
{
    /// <summary>From and to, in seconds; both count.</summary>
    public Vector2 Range;

    /// <summary>Pixels a second.</summary>
    public float Speed;

    public List<Template> Templates = [];

    /// <summary>Seconds from one chance to the next, and how often a chance is taken.</summary>
    public float RandomInvert, RandomRate;
}

/// <summary>A runner on a quay, who jumps what comes. It is played for its score: ten points a second.</summary>
public sealed partial class JumpGame : BaseHelpGame
{
    public required JumpGameScrollGround _gameGround;
    public required JumpGameBackground _gameBackground;
    public required JumpGameStartPanel _startGamePanel;
    public required JumpGameGameOverPanel _gameOverPanel;
    public required Template PlayerTemplate;

    /// <summary>Shown during a run; and the field that holds the runner and what comes.</summary>
    public required SceneObject _playing, _gameParent;

    public required Text _maxScoreText, _currentScoreText;
    public required AudioSource _audioSource;
    public AudioClip? _backgroundMusic, _jumpAudioEffect, _startAudioEffect, _deadAudioEffect;

    /// <summary>Speeds of the low and the high jump.</summary>
    public float MinJumpForce, MaxJumpForce;

    /// <summary>Held longer than the first, a jump is a high one; after the second it comes by itself.</summary>
    public float SwitchJumpTime, MaxPressTime;

    public List<JumpGameRangeConfig> RangeConfig = [];
    public List<Sprite> GroundSprite = [], BackgroundSprite = [];

    private const string ScoreKey = "jump_game_score";
    private const int PointsASecond = 10;

    private static readonly Latest<JumpGame> instance = new();

    private int? _maxScore;
    private float _floatScore;
    private bool _isPlayingGame;

    public static JumpGame? Instance => instance.Value;

    public override bool AsksBeforeLeaving => _isPlayingGame && !_gameOverPanel.Object.Active;

    public JumpGamePlayer? Player { get; private set; }

    public JumpGameScrollGround GameGround => _gameGround;

    /// <summary>The world stands still.</summary>
    [NotData]
    public bool IsPause { get; set; }

    /// <summary>Of this row. It is on the disk when a run ends, is left or is cut off by the end of the program, not ten times a second.</summary>
    [NotData]
    public int MaxScore
    {
        get => _maxScore ??= Stored.GetInt(ScoreKey + Config.ID);
        set
        {
            if (value == MaxScore)
                return;
            _maxScore = value;
            _maxScoreText.Content = $"{value}";
        }
    }

    [NotData]
    public int CurrentScore
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            _currentScoreText.Content = $"{value}";
            MaxScore = Math.Max(MaxScore, value);
        }
    }

    /// <summary>But it runs on while she is asked whether to leave.</summary>
    public override bool StandsStill => !InputControl.IsOnTop(Object) && CommonlyUseExitView.Instance is not { IsOpening: true };

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        base.StartLittleGame(def, templateId);
        _startGamePanel.Object.Active = true;
        AudioManager.Instance?.PauseMusic();
    }

    public void StartGame()
    {
        DestoryGame();
        IsPause = false;
        _playing.Active = true;
        Player = Templates.Make(PlayerTemplate, _gameParent).Need<JumpGamePlayer>();
        Player.Object.Active = true;
        _startGameTime = _floatScore = 0;
        _isPlayingGame = true;
        CurrentScore = 0;
        (_maxScoreText.Content, _currentScoreText.Content) = ($"{MaxScore}", "0");
        (_gameBackground.Sprites, _gameGround.Sprites) = (BackgroundSprite, GroundSprite);
    }

    /// <summary>Clears the field.</summary>
    public void DestoryGame()
    {
        _isPlayingGame = false;
        if (Is.Alive(Player))
            Player.Object.DestroyNow();
        for (var i = _obstacleList.Count - 1; i >= 0; i--)
            _obstacleList[i].Object.DestroyNow();
        _playing.Active = false;
    }

    /// <summary>The run is over.</summary>
    public void Dead()
    {
        Array.Clear(_ColdDownArray);
        StoreScore();
        _gameOverPanel.Show();
    }

    public void PlayJumpSoundEffect() => _audioSource.PlayOnce(_jumpAudioEffect);

    public void PlayDeadSoundEffect() => _audioSource.PlayOnce(_deadAudioEffect);

    public void PlayStartSoundEffect() => _audioSource.PlayOnce(_startAudioEffect);

    protected override void OnAwake()
    {
        base.OnAwake();
        instance.Value = this;
        _audioSource.Clip = _backgroundMusic;
        _audioSource.Play();
    }

    protected override void OnFrame()
    {
        if (!_isPlayingGame || IsPause)
            return;
        _startGameTime += Clock.Step;
        SpawnWhatIsDue();
        _floatScore += Clock.Step;
        CurrentScore = (int)(_floatScore * PointsASecond);
    }

    protected override void OnDestroying()
    {
        StoreScore();
        AudioManager.Instance?.UnPauseMusic();
    }

    protected override void OnQuit() => StoreScore();

    private void StoreScore()
    {
        if (_maxScore is { } best && best != Stored.GetInt(ScoreKey + Config.ID))
            Stored.SetInt(ScoreKey + Config.ID, best);
    }
}
