namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class DartsSolution() : Solution(12004600)
{
    private const int Darts = 12004630;
    private const float Close = 0.12f;

    public override void Prepare() => ItemManager.Instance.GainItem(Darts, 1);

    // The first is thrown too high, or where the sight stands.
    public override void Play(Hand hand)
    {
        Throw(hand, "Hit/Mark");
        hand.Wait(2);
        Throw(hand, "Board/Middle");
    }

    public override void PlayByKeys(Hand hand)
    {
        var (sight, middle) = (hand.Find("Sight"), hand.Find("Board/Middle"));
        hand.Press("e");
        hand.Wait(2);
        hand.HoldKey("right", () => sight.Position.X > middle.Position.X - Close);
        hand.HoldKey("up", () => sight.Position.Y > middle.Position.Y - Close);
        hand.Press("e");
    }

    private static void Throw(Hand hand, string at) => hand.Hold(at, () => hand.Find("Sight/LeftHand").Active || hand.Find("Sight/RightHand").Active);
}
