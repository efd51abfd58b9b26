namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SpectrogramSolution() : Solution(12005900)
{
    private const string Rope = "Room/Horn/Rope/Handle", Glass = "Room/Horn/Screen";

    /// <summary>Between two pulls.</summary>
    public double Pause { get; init; } = 0.8;

    // The tuned regulator sets the machines.
    public override void Prepare() => NewEventListener.Push(12000920);

    // As many blocks as on the paper, then let go. A lamp that flashes red means: from the start.
    public override void Play(Hand hand)
    {
        foreach (var (place, call) in ((int, int[])[])[(1, [4]), (2, [2, 2]), (3, [4, 4, 1])])
        {
            while (!Shines("Green"))
            {
                foreach (var blocks in call.TakeWhile(_ => !Shines("Red")))
                {
                    Pull(hand, blocks);
                    hand.Wait(Pause);
                }
                hand.Until(() => !Shines("Red"));
            }
            hand.Wait(1);
            hand.ReadLines();

            bool Shines(string light) => hand.Find($"Room/Lamp{place}/{light}").Need<CanvasGroup>().Alpha > 0;
        }
    }

    private static void Pull(Hand hand, int blocks)
    {
        var before = Blocks(hand);
        var seesEnough = hand.Reaction.Sees(() => Blocks(hand).Except(before).Count() >= blocks);
        if (hand.HasMouse)
            hand.Hold(Rope, seesEnough);
        else
            hand.HoldKey("e", seesEnough);
    }

    // That one can see as such.
    private static List<SceneObject> Blocks(Hand hand) =>
        [.. hand.Find(Glass).Children.Where(one => one is { Name: "Unit", Active: true } && one.Rect.Bounds.Max.X <= hand.Find(Glass).Rect.Bounds.Max.X + 1)];
}
