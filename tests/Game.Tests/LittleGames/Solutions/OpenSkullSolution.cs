/*
 * Clicks the spot on the head, or presses e without a mouse, then waits four seconds.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class OpenSkullSolution() : Solution(12004050)
{
    public override void Play(Hand hand)
    {
        if (hand.HasMouse)
            hand.Click("Head/Spot");
        else
            hand.Press("e");
        hand.Wait(4);
    }
}
