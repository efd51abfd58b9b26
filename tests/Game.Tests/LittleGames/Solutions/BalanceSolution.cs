namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class BalanceSolution() : Solution(12000700)
{
    private static readonly string[] tray = ["Five", "TwentyTwo", "Lever", "Clock", "Sardines", "Chest"];

    // The sardines, then lever and clock, then the chest.
    public override void Play(Hand hand)
    {
        Weigh(hand, "Five", "TwentyTwo", "Sardines");
        Weigh(hand, "Five", "TwentyTwo", "Sardines", "Lever", "Clock");
        Weigh(hand, "TwentyTwo", "Lever", "Chest");
    }

    private static void Weigh(Hand hand, params string[] things)
    {
        foreach (var thing in things)
        {
            if (hand.HasMouse)
                hand.Click($"Element/{thing}/Pitch/ClickRect");
            else
                Choose(hand, thing);
            hand.Wait(0.3);
        }

        // Weighed, all of it lies in the tray again.
        hand.Until(() => hand.Find($"Element/{things[0]}").Active);
    }

    private static void Choose(Hand hand, string thing)
    {
        while (Array.FindIndex(tray, other => IsMarked(hand, other)) is var at && tray[at] != thing)
        {
            hand.Press(at < Array.IndexOf(tray, thing) ? "right" : "left");
            hand.Wait(0.1);
        }
        hand.Press("e");
    }

    private static bool IsMarked(Hand hand, string thing) => hand.Find($"Element/{thing}/Pitch").Need<Image>().Color.A > 0;
}
