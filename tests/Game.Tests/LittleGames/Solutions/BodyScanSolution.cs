/*
 * Opens the four spots in turn, closes the page of each and reads what is said before going on.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class BodyScanSolution() : Solution(12009200)
{
    public override void Play(Hand hand)
    {
        foreach (var spot in (string[])["Head", "Ribs", "Legs", "Arm"])
        {
            hand.Click("Spots/" + spot);
            hand.Wait(0.3);
            hand.Click($"Pages/{spot}/Close");
            hand.ReadLines();
        }
    }
}
