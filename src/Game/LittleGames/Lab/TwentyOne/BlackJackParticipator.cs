/*
 * Holds the cards of a hand, lays them out and shows their points. The game hands over one card at
 * a time through OnPokerBeDistributed, and Recycle empties the hand before the next round. The
 * banker's first card stays hidden until OpenFirstCard, so the text and CardNumSum can differ.
 */
namespace Duskwharf;

/// <summary>One of the two hands.</summary>
public sealed class BlackJackParticipator : Component
{
    public Type ParticipatorType;

    /// <summary>The hand's cards are laid below it.</summary>
    public required SceneObject CardTransform;

    /// <summary>The points of the cards that lie open.</summary>
    public required Text TextPoints;

    private const float LaySeconds = 0.05f;

    private readonly List<PokerView> _CardList = [];
    private BlackJackGame? _GameController;

    public enum Type
    {
        Banker,
        Player,
    }

    public int AmountOfCard => _CardList.Count;

    /// <summary>Counts what lies face down too.</summary>
    public int CardNumSum => Poker.Sum(_CardList.Select(view => view.Value!));

    public void Initialize(BlackJackGame game) => _GameController = game;

    public IEnumerator OnPokerBeDistributed(PokerView view)
    {
        // Read before the card is added, so it counts from 0: the third card gets 2, lies two
        // spaces to the side and is drawn over the earlier ones.
        var place = AmountOfCard;
        view.Object.SetParent(CardTransform, keepWorld: false);
        view.Object.LocalPosition = new(view.SpaceBetween * place, 0, 0);
        view.CardFrontRenderer.Order = view.CardBackRenderer.Order = place;
        _CardList.Add(view);
        if (ParticipatorType == Type.Banker && place == 0)
        {
            view.IsTurnBack = true;
            yield return view.TurnOverCard(isTurnToFront: false);
        }
        else
        {
            UpdatePointText();
        }
        view.Object.Active = true;
        yield return Wait.Seconds(LaySeconds);
    }

    public IEnumerator OpenFirstCard()
    {
        if (_CardList is not [var first, ..])
            yield break;
        // Has to precede the text, which leaves out cards that are turned back.
        first.IsTurnBack = false;
        UpdatePointText();
        yield return first.TurnOverCard(isTurnToFront: true);
    }

    /// <summary>Gives all cards back.</summary>
    public void Recycle()
    {
        _CardList.ForEach(_GameController!.PokerViewPool.OnPokerRecycle);
        _CardList.Clear();
        UpdatePointText();
    }

    /// <summary>
    /// With a hidden ten beside an open seven, only the seven counts here, while CardNumSum takes
    /// both.
    /// </summary>
    public void UpdatePointText() => TextPoints.Content = $"{Poker.Sum(_CardList.Where(view => !view.IsTurnBack).Select(view => view.Value!))}";
}
