/*
 * Solves the balance by four weighings in a fixed order. Weigh puts the things on one at a time,
 * by click or through Choose, and waits for the tray to fill again before the next weighing.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class BalanceSolution() : Solution(12000700)
{
    /// <summary>
    /// In the order in which left and right lead through them; Choose compares these indexes.
    /// </summary>
    private static readonly string[] tray = ["Five", "Eight", "Lever", "Clock", "Sardines", "Chest"];

    // The sardines, the lever, the clock, and then the chest.
    public override void Play(Hand hand)
    {
        Weigh(hand, "Five", "Eight", "Sardines");
        Weigh(hand, "Five", "Sardines", "Lever");
        Weigh(hand, "Five", "Sardines", "Lever", "Clock");
        Weigh(hand, "Five", "Clock", "Chest");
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

        // Weighed, all of it lies in the tray again, but for the chest.
        if (!things.Contains("Chest"))
            hand.Until(() => hand.Find($"Element/{things[0]}/Picture").Active);
    }

    private static void Choose(Hand hand, string thing)
    {
        // The mark is read again after each press. With Five marked (0) and Clock wanted (3), it
        // goes right. Something must be marked, as -1 is no index.
        while (Array.FindIndex(tray, other => IsMarked(hand, other)) is var at && tray[at] != thing)
        {
            hand.Press(at < Array.IndexOf(tray, thing) ? "right" : "left");
            hand.Wait(0.1);
        }
        hand.Press("e");
    }

    private static bool IsMarked(Hand hand, string thing) => hand.Find($"Element/{thing}/Pitch").Need<Image>().Color.A > 0;
}
