/*
 * Shows cards as scene objects and reuses those objects. Setting a view's Value loads the matching
 * face, and front and back are switched as a pair. The pool makes a view from the template when it
 * holds none for the card, and holds a view once it is handed back through OnPokerRecycle.
 */
namespace Duskwharf;

/// <summary>A card on the table.</summary>
public sealed class PokerView : Component
{
    public required SpriteRenderer CardFrontRenderer, CardBackRenderer;

    /// <summary>From one card of a hand to the next.</summary>
    public float SpaceBetween;

    private const string SPRITE_PATH = "Sprites/LittleGame/BlackJackGame/";
    private const float TurnSeconds = 0.05f;

    /// <summary>It lies face down.</summary>
    [NotData]
    public bool IsTurnBack { get; set; }

    [NotData]
    public Poker? Value
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            // The suit and value name the picture: the ace of hearts loads
            // "Sprites/LittleGame/BlackJackGame/Heart_Ace". If nothing is found, the former face
            // stays.
            if (Resources.Load<Sprite>(SPRITE_PATH + GetCardSpriteName()) is { } face)
                CardFrontRenderer.Sprite = face;
        }
    }

    public string? GetCardSpriteName() => Value?.ToString();

    public IEnumerator TurnOverCard(bool isTurnToFront)
    {
        ShowSide(isTurnToFront);
        yield return Wait.Seconds(TurnSeconds);
    }

    public void Recycle()
    {
        ShowSide(isFront: true);
        IsTurnBack = false;
    }

    private void ShowSide(bool isFront) => (CardFrontRenderer.Object.Active, CardBackRenderer.Object.Active) = (isFront, !isFront);
}

/// <summary>Keeps one view for each card that has been dealt.</summary>
public sealed class PokerViewPool : Component
{
    private const string CARD_TEMPLATE_PATH = "LittleGames/2D/BlackJackGame/PokerView";

    private readonly Dictionary<Poker, PokerView> _RecycleCardDic = [];

    public PokerView GetPokerView(Poker card)
    {
        // A kept view was deactivated and put under the pool when it was handed back, so the
        // caller has to place and activate it.
        if (_RecycleCardDic.TryGetValue(card, out var kept))
            return kept;
        var view = Templates.Make(Resources.Load<Template>(CARD_TEMPLATE_PATH)!).Need<PokerView>();
        view.Value = card;
        return view;
    }

    public void OnPokerRecycle(PokerView view)
    {
        _RecycleCardDic.TryAdd(view.Value!, view);
        view.Recycle();
        view.Object.SetParent(Object, keepWorld: false);
        view.Object.Active = false;
    }
}
