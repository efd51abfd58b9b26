namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class DartsSolution() : Solution(12004600)
{
    private const int Darts = 12004630;
    private const string Middle = "Nail/Board/Middle";
    private const float Close = 0.06f;

    // Of the board's middle, where it is as long on its way to the end of the swing as back again when the dart arrives.
    private const float Turning = 0.56f;

    public override void Prepare() => ItemManager.Instance.GainItem(Darts, 1);

    // The first is thrown too high, or where the sight stands.
    public override void Play(Hand hand)
    {
        Throw(hand, "Miss/Mark");
        hand.Wait(2);
        AwaitTurning(hand);
        Throw(hand, Middle);
    }

    public override void PlayByKeys(Hand hand)
    {
        var (sight, middle) = (hand.Find("Sight"), hand.Find(Middle));
        hand.Press("e");
        hand.Wait(2);
        hand.HoldKey("right", () => sight.Position.X > Turning - Close);
        AwaitTurning(hand);
        var height = middle.Position.Y;
        hand.HoldKey("up", () => sight.Position.Y > height - Close);
        AwaitTurning(hand);
        hand.Press("e");
    }

    private static void AwaitTurning(Hand hand)
    {
        var middle = hand.Find(Middle);
        hand.Until(() => middle.Position.X < 0);
        hand.Until(() => middle.Position.X > Turning);
    }

    private static void Throw(Hand hand, string at) => hand.Hold(at, () => hand.Find("Sight/LeftHand").Active || hand.Find("Sight/RightHand").Active);
}
