/*
 * Gives three items, tries a pair that does not fit, then joins the right pair and closes the item
 * card.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class PropSynthesisSolution() : Solution(12001500)
{
    public override void Prepare()
    {
        foreach (var part in (int[])[12001544, 12001541, 12001542])
            ItemModel.Instance.GainItem(part, 1);
    }

    // The ticket fits neither half, so that is taken back.
    public override void Play(Hand hand)
    {
        hand.Drag("Bag/Slot0", "Places/Place1");
        hand.Drag("Bag/Slot1", "Places/Place2");
        // Both places are emptied before the second try, which puts Slot1 into Place1 although it
        // lay in Place2 before.
        foreach (var place in (string[])["Place1", "Place2"])
        {
            if (hand.HasMouse)
                hand.Tap($"Places/{place}/Unload");
            else
                hand.Click($"Places/{place}/Unload");
        }
        hand.Drag("Bag/Slot1", "Places/Place1");
        hand.Drag("Bag/Slot2", "Places/Place2");
        hand.Wait(0.5);
        hand.Confirm(hand.Find("Join"));
        hand.Wait(2.2);
        // Without a mouse, the e key does what the click on Close does.
        if (hand.HasMouse)
            hand.Click("ItemCard/Close");
        else
            hand.Press("e");
    }
}
