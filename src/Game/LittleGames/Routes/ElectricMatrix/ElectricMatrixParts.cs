/*
 * Holds the points and keys of the matrix puzzle, which show their state by overriding the sprite
 * of their own image. They decide nothing themselves: clicks go out through callbacks, and the
 * game sets IsTurnOn and ButtonState in return.
 */
namespace Duskwharf;

[NeedsStates("Found", "Found")]
public sealed class ElectricMatrixPoint : BoardPiece<ElectricMatrixPoint>
{
    public Sprite? HighlightSprite;
    /// <summary>
    /// Column and row. The game uses the pair as a dictionary key, so no two points may share it.
    /// </summary>
    public int ABPos_X, ABPos_Y;

    [NotData]
    public bool IsTurnOn
    {
        get;
        set
        {
            field = value;
            // Null takes the override away, so the image shows its own sprite again.
            Object.Need<Image>().OverrideSprite = value ? HighlightSprite : null;
        }
    }

    public void PlayFound()
    {
        IsTurnOn = true;
        Object.Need<Animator>("Found").PlayFromStart("Found");
        Object.Need<AudioSource>("Found").Play();
    }
}

public sealed class ElectricMatrixButton : Component, IPointerClick
{
    public Sprite? HighLightSprite, PressSprite;

    /// <summary>Its circuit.</summary>
    public List<ElectricMatrixPoint> ConnectPointList = [];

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
            Object.Need<Image>().OverrideSprite = value switch
            {
                ElectricMatrixButtonState.HighLight => HighLightSprite,
                ElectricMatrixButtonState.Press => PressSprite,
                _ => null,
            };
        }
    }

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke();
}
