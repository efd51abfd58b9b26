namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class CuttingSolution() : Solution(12001900)
{
    private static readonly (string Way, string Corner)[] edges = [("Right", "RightTop"), ("Down", "RightBottom"), ("Left", "LeftBottom"), ("Up", "LeftTop")];

    // Each press of an arrow pushes too. It is held while the marker lies beyond the middle of the zone.
    public override void Play(Hand hand)
    {
        foreach (var (way, corner) in edges)
        {
            // Half of the way by the arrows on the band.
            var arrow = corner switch { "RightTop" => "Arrows/TopLeftToRight", "RightBottom" => "Arrows/RightTopToBottom", _ => "Screen/Strip/Keys/" + way };
            while (!IsAt(hand, corner))
                hand.Hold(arrow, () => IsAt(hand, corner) || IsLow(hand));
        }
    }

    public override void PlayByKeys(Hand hand)
    {
        foreach (var (way, corner) in edges)
        {
            hand.HoldKey(way.ToLowerInvariant(), () =>
            {
                if (!IsAt(hand, corner) && IsLow(hand))
                    hand.Press("e");
                return IsAt(hand, corner);
            });
        }
    }

    private static bool IsAt(Hand hand, string corner) => hand.Find("Gun").Position.XY == hand.Find("Corners/" + corner).Position.XY;

    private static bool IsLow(Hand hand) => hand.Find("Bar/Indicator").Position.X < hand.Find("Bar/Zone").Position.X;
}
