using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>
/// Twenty-one against a banker, who draws until the player is beaten. Whoever wins more than half of the rounds has the match.
/// Its rounds have a file of their own.
/// </summary>
[NeedsStatesIn("TipAnimator", "P1")]
public sealed partial class BlackJackGame : BaseLittleGame
{
    /// <summary>Heard for each card, and when the player stands.</summary>
    public AudioSource? GameAudio;

    public required BlackJackParticipator Banker, Player;
    public required PokerViewPool PokerViewPool;
    public required Text TextRoundNum, TextCompletedRoundNum, TextBankerVictoryNum, TextPlayerVictoryNum;
    public int RoundNum = 3;

    /// <summary>Shown after a lost match.</summary>
    public required BlackJackOptionView OptionView;

    /// <summary>Shown for a moment when a match has ended.</summary>
    public required Animator WinAnimator, LoseAnimator;

    public required Animator TipAnimator;
    public required SceneObject BlackJackImageTip, HitImageTip, StandImageTip, BustImageTip, TweentyOnePointsTip;
    public required CustomUIButton HitButton, StandButton;

    /// <summary>Whoever takes a card from it has hit.</summary>
    public required SceneObject Pack;

    /// <summary>Its state remembers that the first line has been said.</summary>
    private const int FirstGameEvent = 201535;

    private int _TargetWinNum, _CompleteRoundNum;

    /// <summary>The player may leave while cards are dealt too.</summary>
    [NotData]
    public override bool IsLoseControl
    {
        get => OptionView.Object.Active || base.IsLoseControl;
        set
        {
            base.IsLoseControl = value;
            CloseBtn?.Interactable = !IsUIOpen;
        }
    }

    public override bool IsForGood => true;

    private int _BankerVictorySum
    {
        get;
        set => field = CountVictories(TextBankerVictoryNum, field, value);
    }

    private int _PlayerVictorySum
    {
        get;
        set => field = CountVictories(TextPlayerVictoryNum, field, value);
    }

    private SceneObject? _CurViewTip
    {
        get;
        set
        {
            if (value == field)
                return;
            field?.Active = false;
            field = value;
            if (value is null)
                return;
            value.Active = true;
            TipAnimator.Play("P1");
        }
    }

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        SetUp(def, templateId);
        StartWithLineOnce(FirstGameEvent);
    }

    protected override void GameInitialize()
    {
        HitButton.OnclickAction = DealCard;
        Pack.Add<EventTrigger>().On(UiEvent.PointerClick, DealCard);
        StandButton.OnclickAction = SwitchParticipator;
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, DealCard);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Q, SwitchParticipator);
        OptionView.Initialize(this);
        Banker.Initialize(this);
        Player.Initialize(this);
        _TargetWinNum = RoundNum / 2 + 1;
        TextCompletedRoundNum.Content = "0";
        TextRoundNum.Content = $"{RoundNum}";
    }

    protected override void OnGameStarted() => Routines.Run(Shuffle(), this);

    protected override void GameInputHandle()
    {
        if (!IsPlayersTurn)
            return;
        if (InputControl.GetAKeyDownInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.E);
        else if (InputControl.GetTurnOverGearSystemKeyDownInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.Q);
    }

    protected override void OnGameReset() { }

    protected override void OnControlLosed() => HitButton.IsLoseControl = StandButton.IsLoseControl = true;

    protected override void OnControlRecover() => HitButton.IsLoseControl = StandButton.IsLoseControl = false;

    private int CountVictories(Text shown, int before, int now)
    {
        if (now == before)
            return now;
        shown.Content = $"{now}";
        _CompleteRoundNum = now == 0 ? 0 : _CompleteRoundNum + 1;
        TextCompletedRoundNum.Content = $"{_CompleteRoundNum}";
        return now;
    }
}
