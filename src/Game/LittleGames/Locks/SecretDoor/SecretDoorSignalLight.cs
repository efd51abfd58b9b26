/*
 * Draws one lamp of the panel and passes the pointer on to the game that owns it. Initialize gives
 * it that game and its row and column, by which IsLightContinuous compares two lamps. Entering a
 * lamp makes it the game's SelectedLight; a click only calls OnLightClicked without naming a lamp,
 * so it counts on the enter that came before. Setting either status redraws the Focus child.
 */
namespace Duskwharf;

/// <summary>A lamp that is its own button. Its place among its siblings is its place on the panel.</summary>
[Needs("Focus")]
public sealed class SecretDoorSignalLight : Component, IPointerEnter, IPointerClick
{
    public Sprite? LightOffSprite, RightLightSprite, WrongLightSprite;

    /// <summary>The mark over an unlit and over a lit lamp.</summary>
    public Sprite? OnFocusNormalSprite, OnFocusLightedSprite;

    /// <summary>
    /// Place 7 is row 1, column 2: 7 / 5 and 7 % 5.
    /// </summary>
    private const int LIGHT_SUM_SINGLE_ROW = 5;

    private NoContinuousSecretDoorGame? HostGame;
    private int RowNumber, ColumnNumber;

    public enum Status
    {
        Normal,
        Focus,
    }

    public enum LightStatus
    {
        LightOff,
        RedLight,
        GreenLight,
    }

    public bool IsLit => CurLightStatus != LightStatus.LightOff;

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            field = value;
            ShowFocus();
        }
    }

    [NotData]
    public LightStatus CurLightStatus
    {
        get;
        set
        {
            field = value;
            Object.Need<SpriteRenderer>().Sprite =
                value == LightStatus.GreenLight ? RightLightSprite : value == LightStatus.RedLight ? WrongLightSprite : LightOffSprite;
            // The mark's sprite depends on IsLit, so a change of light has to redraw it too.
            ShowFocus();
        }
    }

    public void Initialize(NoContinuousSecretDoorGame game, int place) =>
        (HostGame, RowNumber, ColumnNumber) = (game, place / LIGHT_SUM_SINGLE_ROW, place % LIGHT_SUM_SINGLE_ROW);

    /// <summary>They stand in each other's way.</summary>
    public bool IsLightContinuous(SecretDoorSignalLight other)
    {
        // True in the same row, column or diagonal. Places 0 and 6 differ by 1 and 1, so they
        // count; 0 and 7 differ by 1 and 2 and do not.
        var (rows, columns) = (Math.Abs(other.RowNumber - RowNumber), Math.Abs(other.ColumnNumber - ColumnNumber));
        return other != this && (rows == 0 || columns == 0 || rows == columns);
    }

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false })
            HostGame.SelectedLight = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false })
            HostGame.OnLightClicked();
    }

    private void ShowFocus()
    {
        var mark = Object.Need("Focus");
        mark.Active = ViewStatus == Status.Focus;
        mark.Need<SpriteRenderer>().Sprite = IsLit ? OnFocusLightedSprite : OnFocusNormalSprite;
    }
}
