/*
 * Reads the opening lines, clicks the one spot of the trick and lets time run on.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class RabbitInquirySolution() : Solution(12004080)
{
    public override void Play(Hand hand)
    {
        hand.Wait(1.2);
        hand.ReadLines();
        hand.Click("Trick/Spot");
        hand.Wait(4);
    }
}
