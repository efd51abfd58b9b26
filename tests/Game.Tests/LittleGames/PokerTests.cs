/*
 * Checks how a hand of cards is summed and how the card table of row 12005100 takes the mouse. The
 * sums need no session. Each table test starts one with a mouse at MailQuay, opens the row, reads
 * its lines and then reaches the table's objects by path through a Hand.
 */
using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.Poker.Value;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class PokerTests
{
    private const int TwentyOne = 12005100;

    /// <summary>
    /// An ace falls to one when the sum would pass 21: ace, six and ten would be 27 and so make 17.
    /// Of two aces one stays at eleven, which gives 12.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12, Ace, Ace)]
    [InlineData(21, Ace, King)]
    [InlineData(17, Ace, Six, Ten)]
    [InlineData(13, Ace, Ace, Ace, Queen)]
    [InlineData(26, Jack, Six, Ten)]
    public void AnAceCountsElevenUntilThatIsTooMuch(int sum, params Poker.Value[] cards) =>
        Assert.Equal(sum, Poker.Sum(cards.Select(value => new Poker(Poker.Suit.Heart, value))));

    [Theory]
    [InlineData("Screen/Plate/Hit")]
    [InlineData("Top2")]
    public void WhoeverClicksTwiceDrawsOneCard(string from)
    {
        using var e = Start(Controls.Mouse).In(MailQuay);
        LittleGameManager.Instance.OpenGame(TwentyOne);
        e.ReadLines();
        var hand = new Hand(e, hasMouse: true);
        var player = hand.Find("PlayerHand").Need<BlackJackParticipator>();
        // Before the second card is dealt and the button takes input, a click would prove nothing.
        hand.Until(() => player.AmountOfCard == 2 && !hand.Find("Screen/Plate/Hit").Need<CustomUIButton>().IsLoseControl);
        e.Click(hand.Find(from));
        e.RunSeconds(0.15);
        e.Mouse.Click();
        hand.Until(() => player.AmountOfCard == 3);
        // Watches for two more seconds, so that a second card that comes late is noticed too.
        for (var looks = 0; looks < 20; looks++)
        {
            e.RunSeconds(0.1);
            Assert.InRange(player.AmountOfCard, 0, 3);
        }
    }

    [Fact]
    public void TheQuestionForAnotherMatchCoversTheStrip()
    {
        using var e = Start(Controls.Mouse).In(MailQuay);
        LittleGameManager.Instance.OpenGame(TwentyOne);
        e.ReadLines();
        var hand = new Hand(e, hasMouse: true);
        var help = hand.Find("Screen/Strip/Ways/Help");
        e.Mouse.MoveTo(Hand.PlaceOf(help));
        e.Run(2);
        // Shows that the strip can be reached here at first, so that the null below is the work of
        // the opened view.
        Assert.Same(help, Pointers.UnderMouse);
        hand.Find("Screen/Option").Need<BlackJackOptionView>().Open();
        e.Run(2);
        Assert.Null(Pointers.UnderMouse);
    }
}
