/*
 * Runs the rounds of a match as a chain of routines. Shuffle leads to InitializeDeal, which hands
 * the turn to the player; DealCard and SwitchParticipator then start Deal or BankerDeal, and these
 * end in OnPlayerWin or OnBankerWin. Those count the victory and either go on to StartNextRound,
 * which shuffles again, or close the match. IsLoseControl is held whenever a routine is at work,
 * and together with _CurParticipator it decides whether the player's input counts.
 */
namespace Duskwharf;

// A round: the pack is shuffled, four cards are dealt, the player draws, and then the banker.
public sealed partial class BlackJackGame
{
    private const int SHUFFLE_TIME = 5;
    private const float DEAL_INTERVAL = 0.8f;
    private const float ShuffleSeconds = 0.5f, BankerThinksSeconds = 0.35f, WonSeconds = 2, LostSeconds = 1, ResultSeconds = 1.267f, ClosingSeconds = 0.5f;

    private readonly List<Poker> _PackOfCards =
        [.. from suit in Enum.GetValues<Poker.Suit>() from value in Enum.GetValues<Poker.Value>() select new Poker(suit, value)];

    private readonly Slot _DealTask = new(), _BankerDealTask = new();

    private BlackJackParticipator? _CurParticipator;
    /// <summary>
    /// Place of the next card. It runs down from the end of the pack, which keeps all its cards;
    /// Shuffle sets it back, so each round draws from the full pack.
    /// </summary>
    private int _DealIndex;

    /// <summary>
    /// Both tests are needed: after a round that ends on the player's turn, _CurParticipator is
    /// still Player while the next cards are dealt, and only IsLoseControl blocks input.
    /// </summary>
    private bool IsPlayersTurn => _CurParticipator == Player && !IsLoseControl;

    /// <summary>Hit.</summary>
    public void DealCard()
    {
        if (!IsPlayersTurn)
            return;
        // Taken before the routine starts, so a second hit cannot begin while this card is on its
        // way.
        IsLoseControl = true;
        _DealTask.Routine = Routines.Run(Deal(Player, isInit: false), this);
    }

    /// <summary>Stand. From now on nothing more can be drawn for either hand.</summary>
    public void SwitchParticipator()
    {
        if (!IsPlayersTurn)
            return;
        IsLoseControl = true;
        _CurViewTip = StandImageTip;
        GameAudio?.Play();
        _CurParticipator = Banker;
        _BankerDealTask.Routine = Routines.Run(BankerDeal(), this);
    }

    /// <summary>Another match.</summary>
    public void ContinueGame() => Routines.Run(StartNextRound(), this);

    private IEnumerator Shuffle()
    {
        IsLoseControl = true;
        for (var pass = 0; pass < SHUFFLE_TIME; pass++)
        {
            for (var i = 0; i < _PackOfCards.Count; i++)
            {
                var other = Rng.Int(0, _PackOfCards.Count);
                (_PackOfCards[i], _PackOfCards[other]) = (_PackOfCards[other], _PackOfCards[i]);
            }
        }
        _DealIndex = _PackOfCards.Count - 1;
        yield return Wait.Seconds(ShuffleSeconds);
        yield return InitializeDeal();
    }

    private IEnumerator InitializeDeal()
    {
        // The banker comes first, and his first card is the one laid face down. Between cards
        // there is a pause of 0.8 / 2 = 0.4 seconds.
        foreach (var hand in (BlackJackParticipator[])[Banker, Player, Banker, Player])
        {
            yield return Deal(hand, isInit: true);
            yield return Wait.Seconds(DEAL_INTERVAL / 2);
        }
        if (Player.CardNumSum == Poker.BLACK_JACK_NUM)
        {
            _CurViewTip = BlackJackImageTip;
            yield return OnPlayerWin();
            yield break;
        }
        _CurParticipator = Player;
        IsLoseControl = false;
    }

    private IEnumerator Deal(BlackJackParticipator hand, bool isInit)
    {
        if (!isInit && hand == Player)
        {
            _CurViewTip = HitImageTip;
            yield return Wait.Seconds(DEAL_INTERVAL);
        }
        var view = PokerViewPool.GetPokerView(_PackOfCards[_DealIndex--]);
        GameAudio?.Play();
        yield return hand.OnPokerBeDistributed(view);
        // Only a hit is judged here; InitializeDeal and BankerDeal look at the sums themselves.
        if (isInit || hand == Banker)
            yield break;
        // Reaching the number exactly wins at once, without a turn of the banker. Below it the
        // player gets control back and may hit again.
        if (Player.CardNumSum == Poker.BLACK_JACK_NUM)
        {
            _CurViewTip = TweentyOnePointsTip;
            yield return OnPlayerWin();
        }
        else if (Player.CardNumSum > Poker.BLACK_JACK_NUM)
        {
            _CurViewTip = BustImageTip;
            yield return OnBankerWin();
        }
        else
        {
            _CurViewTip = null;
            IsLoseControl = false;
        }
    }

    // He draws when it is equal, so no round ends in a tie.
    private IEnumerator BankerDeal()
    {
        yield return Wait.Seconds(BankerThinksSeconds);
        yield return Banker.OpenFirstCard();
        yield return Wait.Seconds(DEAL_INTERVAL);
        // Ends with the banker either ahead or bust. Against a player at 18, a banker at 18 draws:
        // with 20 he stops and wins, with 23 he is bust and the player wins.
        while (Banker.CardNumSum <= Poker.BLACK_JACK_NUM && Banker.CardNumSum <= Player.CardNumSum)
        {
            yield return Deal(Banker, isInit: false);
            yield return Wait.Seconds(DEAL_INTERVAL);
        }
        var isBust = Banker.CardNumSum > Poker.BLACK_JACK_NUM;
        _CurViewTip = isBust ? BustImageTip : null;
        yield return isBust ? OnPlayerWin() : OnBankerWin();
    }

    // Control comes back with the next deal, and not at all after the last.
    private IEnumerator OnPlayerWin()
    {
        IsLoseControl = true;
        yield return Wait.Seconds(WonSeconds);
        _PlayerVictorySum++;
        // With 3 rounds the target is 3 / 2 + 1 = 2, so a second victory ends the match and a
        // third round is played only at one all.
        if (_PlayerVictorySum < _TargetWinNum)
            yield return StartNextRound();
        else
            Solve(ShowResult(WinAnimator));
    }

    private IEnumerator OnBankerWin()
    {
        IsLoseControl = true;
        yield return Wait.Seconds(LostSeconds);
        _BankerVictorySum++;
        if (_BankerVictorySum < _TargetWinNum)
        {
            yield return StartNextRound();
            yield break;
        }
        yield return ShowResult(LoseAnimator);
        // Setting the sums to 0 also resets their texts and the count of completed rounds, so the
        // match that OptionView may start begins afresh.
        _BankerVictorySum = _PlayerVictorySum = 0;
        OptionView.Open();
    }

    /// <summary>
    /// The hands must be empty before the deal, since their old cards would count in the sums and
    /// the banker's first new card would not be his hidden one.
    /// </summary>
    private IEnumerator StartNextRound()
    {
        _CurViewTip = null;
        Banker.Recycle();
        Player.Recycle();
        yield return Shuffle();
    }

    /// <summary>
    /// Returns only after the result is hidden again and no exit question is open, which it checks
    /// every half second; what the caller does next waits for that.
    /// </summary>
    private IEnumerator ShowResult(Animator result)
    {
        _CurViewTip = null;
        result.Object.Active = true;
        yield return Wait.Seconds(ResultSeconds);
        result.Object.Active = false;

        // Whoever is just being asked whether to leave may do so first.
        while (CommonlyUseExitView.Instance is { IsOpening: true })
            yield return Wait.Seconds(ClosingSeconds);
    }
}
