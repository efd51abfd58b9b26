/*
 * Draws one duct and passes its pointer events to the game that holds it. Its state decides the
 * body's picture, and CheckSingal decides those of the two ends by asking AirVentorRules about the
 * neighbours. Initialize has to run first, since the other calls use the host without a null
 * check.
 */
namespace Duskwharf;

/// <summary>A duct with a sign at each end: left and right, or top and bottom.</summary>
public sealed class AirVentorRetangle : Component, IPointerEnter, IPointerClick
{
    public required Image TargetGraphic, NegativeSignalGraphic, PositiveSignalGraphic;
    public Sprite? NormalSprite, FocusSprite, SelectedSprite;
    public SignalType NegativeSignal, PositiveSignal;
    public RetangleDirection Direction;

    /// <summary>Its place among those of its direction, row by row.</summary>
    public int PositionIndex;

    private AirVentorGame _HostGame = null!;
    /// <summary>
    /// Null for a duct that cannot be moved, or for a sign without pictures. Show then leaves the
    /// end as it is.
    /// </summary>
    private AirVentorSignalDic.SignalSpriteInfo? negative, positive;

    public enum RetangleDirection
    {
        Horizontal,
        Vertical,

        /// <summary>It cannot be moved, and needs nothing.</summary>
        None,
    }

    public enum RetangleState
    {
        Normal,
        Focus,
        Selected,
    }

    [NotData]
    public RetangleState State
    {
        get;
        set
        {
            field = value;
            TargetGraphic.Sprite = value == RetangleState.Selected ? SelectedSprite : value == RetangleState.Focus ? FocusSprite : NormalSprite;
        }
    }

    public void Initialize(AirVentorGame game)
    {
        _HostGame = game;
        // A duct without direction skips the lookup, which would log an error for a sign it has no
        // pictures for.
        if (Direction != RetangleDirection.None)
            (negative, positive) = (game.SignalDic.GetSignalByType(NegativeSignal), game.SignalDic.GetSignalByType(PositiveSignal));
    }

    /// <summary>Shows which ends are right.</summary>
    /// <returns>Whether both are.</returns>
    public bool CheckSingal()
    {
        // Counts as right, so it does not hold up the solution.
        if (Direction == RetangleDirection.None)
            return true;
        // The index counts three places a row for horizontal ducts and six for vertical ones.
        // Horizontal place 4 meets 3 and 5 beside it, vertical 2 and 3 above, and 8 and 9 below.
        // Vertical place 8 joins the left ends of horizontal 4 and 7.
        var (isNegativeRight, isPositiveRight) = Direction == RetangleDirection.Horizontal
            ? AirVentorRules.CheckHorizontal(PositionIndex, _HostGame.Across, _HostGame.Upright)
            : AirVentorRules.CheckVertical(PositionIndex, _HostGame.Across, _HostGame.Upright);
        Show(NegativeSignalGraphic, negative, isNegativeRight);
        Show(PositiveSignalGraphic, positive, isPositiveRight);
        return isNegativeRight && isPositiveRight;
    }

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (!_HostGame.IsLoseControl)
            _HostGame.FocusRetangle = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (!_HostGame.IsLoseControl)
            _HostGame.OnRetangleClicked(this);
    }

    private static void Show(Image graphic, AirVentorSignalDic.SignalSpriteInfo? signal, bool isRight)
    {
        if (signal is not null)
            graphic.Sprite = isRight ? signal.CorrectSprite : signal.WrongSprite;
    }
}
