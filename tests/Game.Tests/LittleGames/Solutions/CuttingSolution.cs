namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class CuttingSolution() : Solution(12001900)
{
    private static readonly (string Way, string Corner)[] edges = [("Right", "RightTop"), ("Down", "RightBottom"), ("Left", "LeftBottom"), ("Up", "LeftTop")];

    // The torch comes to the last corner after the last press.
    public override bool GoesOnByItself => true;

    // The arrow that was pressed last leads the gun, and a press anywhere pushes.
    public override void Play(Hand hand)
    {
        foreach (var (way, corner) in edges)
        {
            // Half of the way by the arrows on the band.
            hand.Tap(corner switch { "RightTop" => "Arrows/TopLeftToRight", "RightBottom" => "Arrows/RightTopToBottom", _ => "Screen/Strip/Keys/" + way });
            Push(hand, corner);
        }
    }

    public override void PlayByKeys(Hand hand)
    {
        foreach (var (way, corner) in edges)
        {
            hand.HoldKey(way.ToLowerInvariant(), () =>
            {
                Push(hand, corner);
                return true;
            });
        }
    }

    // While the marker lies before the middle of the zone.
    private static void Push(Hand hand, string corner)
    {
        var (gun, end) = (hand.Find("Gun"), hand.Find("Corners/" + corner));
        hand.TapWhile("Tap", () => hand.Find("Bar/Indicator").Position.X < hand.Find("Bar/Zone").Position.X, () => gun.Position.XY == end.Position.XY);
    }
}
