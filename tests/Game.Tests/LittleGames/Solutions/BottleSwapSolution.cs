/*
 * Swaps bottles, first once by dragging and then by clicks on pairs of slots.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class BottleSwapSolution() : Solution(12004800)
{
    /// <summary>
    /// Read in pairs: 4 and 5, 3 and 1, 0 and 2, and so on, seven swaps.
    /// </summary>
    private const string Moves = "45310246531243";

    public override void Play(Hand hand)
    {
        // The row shows first what it should become.
        hand.Wait(4.5);
        hand.ReadLines();
        hand.Drag("Rack/Slots/Slot2", "Rack/Slots/Slot3");
        hand.Wait(1.2);
        foreach (var slot in Moves)
        {
            hand.Click("Rack/Slots/Slot" + slot);
            hand.Wait(1.2);
        }
    }
}
