namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class DartsSolution() : Solution(12004600)
{
    private const int Darts = 12004630;
    private const float Close = 0.06f;

    // From the nail: near the end of the swing, where the middle stays longest. There it comes to the sight a little before.
    private static readonly Vector2 turning = new(0.56f, -4.16f);
    private const float Coming = 0.32f;

    public override void Prepare() => ItemManager.Instance.GainItem(Darts, 1);

    // The first is thrown too high, or where the sight stands.
    public override void Play(Hand hand)
    {
        Throw(hand, new(0, -2));
        do
            AwaitTheMiddle(hand);
        while (!Throw(hand, turning));
    }

    public override void PlayByKeys(Hand hand)
    {
        var (sight, goal) = (hand.Find("Sight"), hand.Find("Nail").Position.XY + turning);
        hand.Press("e");
        hand.Wait(2);
        hand.HoldKey("right", () => sight.Position.X > goal.X - Close);
        hand.HoldKey("up", () => sight.Position.Y > goal.Y - Close);
        do
        {
            AwaitTheMiddle(hand);
            hand.Press("e");
        }
        while (!HasHit(hand));
    }

    private static void AwaitTheMiddle(Hand hand)
    {
        var middle = hand.Find("Nail/Board/Middle");
        hand.Until(() => middle.Position.X < 0);
        hand.Until(hand.Reaction.Sees(() => middle.Position.X > Coming));
    }

    private static bool Throw(Hand hand, Vector2 at)
    {
        hand.Hold("Nail", () => hand.Find("Sight/LeftHand").Active || hand.Find("Sight/RightHand").Active, aside: at * 100);
        return HasHit(hand);
    }

    private static bool HasHit(Hand hand)
    {
        hand.Wait(0.8);
        var isMiss = hand.Find("Miss/Mark").Need<SpriteRenderer>().Color.A > 0;
        hand.Wait(0.8);
        return !isMiss;
    }
}
