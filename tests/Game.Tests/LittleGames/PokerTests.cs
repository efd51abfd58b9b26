using static Duskwharf.Poker.Value;

namespace Duskwharf.Tests.LittleGames;

public sealed class PokerTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(12, Ace, Ace)]
    [InlineData(21, Ace, King)]
    [InlineData(17, Ace, Six, Ten)]
    [InlineData(13, Ace, Ace, Ace, Queen)]
    [InlineData(26, Jack, Six, Ten)]
    public void AnAceCountsElevenUntilThatIsTooMuch(int sum, params Poker.Value[] cards) =>
        Assert.Equal(sum, Poker.Sum(cards.Select(value => new Poker(Poker.Suit.Heart, value))));
}
