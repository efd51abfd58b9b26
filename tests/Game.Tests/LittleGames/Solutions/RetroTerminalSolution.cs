/*
 * Goes through the terminal's menu to its last entry. The mouse visits the suggestions twice
 * before it leaves, while the keys go straight down. It counts as reached when its trigger has
 * come exactly once.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

// The suggestions are another panel the second time.
internal sealed class RetroTerminalSolution() : Solution(12002600)
{
    public override bool? IsReached => Playing.Triggers(12002620) == 1;

    public override void Play(Hand hand)
    {
        for (var visit = 0; visit < 2; visit++)
        {
            hand.Wait(10);
            hand.Click("Root/Menu/ButtonParent/Suggestions");
            hand.Wait(10);
            // Each panel has its own Return, so the one to click depends on whether Again is
            // active.
            hand.Click(hand.Find("Root/Again").Active ? "Root/Again/ButtonParent/Return" : "Root/Suggestions/ButtonParent/Return");
        }
        hand.Wait(10);
        hand.Click("Root/Menu/ButtonParent/Exit");
        hand.Wait(4);
    }

    public override void PlayByKeys(Hand hand)
    {
        hand.Wait(10);
        hand.Press("down", "down", "down", "e");
        hand.Wait(4);
    }
}
