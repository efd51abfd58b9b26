/*
 * Turns the lid to read four digits, turns it on again and clicks the wires in the order of those
 * digits.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SalvageChargeSolution() : Solution(12005500)
{
    public override void Play(Hand hand)
    {
        Turn(2);
        // ToList sorts now, while the digits are in view; without it the sprites would be read
        // after the next turn.
        var order = Enumerable.Range(1, 4).OrderBy(wire => hand.Find($"Root/View3/Digit{wire}").Need<Image>().Sprite!.Name).ToList();
        Turn(2);
        foreach (var wire in order)
        {
            hand.Click($"Root/View1/Wire{wire}");
            hand.Wait(0.4);
        }

        void Turn(int times)
        {
            for (var i = 0; i < times; i++)
                hand.Click("Root/Lid");
        }
    }
}
