namespace Duskwharf;

/// <summary>A playing card. Its text is the name of its face's picture.</summary>
public sealed record Poker(Poker.Suit CardSuit, Poker.Value CardValue)
{
    public const int BLACK_JACK_NUM = 21;

    private const int AceDiscount = 10;

    public enum Suit
    {
        Heart,
        Club,
        Demand,
        Spade,
    }

    public enum Value
    {
        Ace,
        Two,
        Three,
        Four,
        Five,
        Six,
        Seven,
        Eight,
        Nine,
        Ten,
        Jack,
        Queen,
        King,
    }

    public int NumberValue => CardValue switch
    {
        Value.Ace => 11,
        >= Value.Two and <= Value.Ten => (int)CardValue + 1,
        Value.Jack or Value.Queen or Value.King => 10,
        _ => 0,
    };

    /// <summary>The points of a hand. An ace counts 1 where 11 would be too much.</summary>
    public static int Sum(IEnumerable<Poker> cards)
    {
        var (sum, aces) = (0, 0);
        foreach (var card in cards)
        {
            sum += card.NumberValue;
            aces += card.CardValue == Value.Ace ? 1 : 0;
        }
        for (; sum > BLACK_JACK_NUM && aces > 0; aces--)
            sum -= AceDiscount;
        return sum;
    }

    public override string ToString() => $"{CardSuit}_{CardValue}";
}
