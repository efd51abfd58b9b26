/*
 * Clicks the axles 10, 01 and 21 in that order, with a pause after each.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class AccessBoxSolution() : Solution(12001700)
{
    public override void Play(Hand hand)
    {
        foreach (var axle in (string[])["10", "01", "21"])
        {
            hand.Click("Root/Field/Axles/Axle" + axle);
            hand.Wait(0.6);
        }
    }
}
