/*
 * Plays one little game in two stages: four keys in turn, then three points. With a mouse both
 * stages click objects by path; without one, e does the pressing and arrows move between points.
 * Prepare must have set its event state before Play begins.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class ElectricMatrixSolution() : Solution(12005800)
{
    private const int SheMayRemark = 241455;

    public override void Prepare() => EventModel.Instance.SetEventState(SheMayRemark, EventState.Activity);

    public override void Play(Hand hand)
    {
        hand.Wait(0.2);
        hand.ReadLines();
        for (var key = 1; key <= 4; key++)
        {
            if (hand.HasMouse)
                hand.Click($"Root/ButtonParent/Key{key}");
            else
                hand.Press("e");
            hand.Wait(4);
        }
        if (hand.HasMouse)
        {
            foreach (var point in (string[])["Point11", "Point42", "Point23"])
                hand.Click("Root/PointParent/" + point);
        }
        else
        {
            // Each e stands for one of the three points clicked above. The arrows count from where
            // the last e left off, so changing one step shifts those after it.
            foreach (var key in (string[])["right", "down", "e", "down", "down", "right", "e", "up", "right", "right", "e"])
            {
                hand.Press(key);
                hand.Wait(0.1);
            }
        }
        hand.Wait(3);
    }
}
