/*
 * Reads the opening lines and clicks three axles once each, with a wait after each click.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class RayRotationSolution() : Solution(12005300)
{
    public override void Play(Hand hand)
    {
        hand.Wait(0.2);
        hand.ReadLines();
        foreach (var axle in (string[])["Axle01", "Axle11", "Axle22"])
        {
            hand.Click("Root/AxleParent/" + axle);
            hand.Wait(1);
        }
    }
}
