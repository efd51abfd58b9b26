namespace Duskwharf;

[NeedsStates("Found", "Found")]
public sealed class ElectricMatrixPoint : BoardPiece<ElectricMatrixPoint>
{
    public Sprite? HighlightSprite;
    public int ABPos_X, ABPos_Y;

    private Sprite? NormalSprite;

    [NotData]
    public bool IsTurnOn
    {
        get;
        set
        {
            field = value;
            var image = Object.Need<Image>();
            NormalSprite ??= image.Sprite;
            image.Sprite = value ? HighlightSprite : NormalSprite;
        }
    }

    public void PlayFound()
    {
        IsTurnOn = true;
        Object.Need<Animator>("Found").PlayFromStart("Found");
    }
}

public sealed class ElectricMatrixButton : Component, IPointerClick
{
    public Sprite? HighLightSprite, PressSprite;

    /// <summary>Its circuit.</summary>
    public List<ElectricMatrixPoint> ConnectPointList = [];

    private Sprite? NormalSprite;

    public enum ElectricMatrixButtonState
    {
        Normal,
        HighLight,
        Press,
    }

    /// <summary>Shows the circuit whose turn it is, whichever key was clicked.</summary>
    [NotData]
    public Action? onClick { get; set; }

    [NotData]
    public ElectricMatrixButtonState ButtonState
    {
        get;
        set
        {
            field = value;
            var image = Object.Need<Image>();
            NormalSprite ??= image.Sprite;
            image.Sprite = value switch
            {
                ElectricMatrixButtonState.HighLight => HighLightSprite,
                ElectricMatrixButtonState.Press => PressSprite,
                _ => NormalSprite,
            };
        }
    }

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();
}
