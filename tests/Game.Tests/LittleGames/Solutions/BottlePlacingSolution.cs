namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class BottlePlacingSolution() : Solution(12004700)
{
    public override void Prepare()
    {
        foreach (var bottle in (int[])[12004741, 12004742, 12004743, 12004744])
            ItemModel.Instance.GainItem(bottle, 1);
    }

    // The bar closes up, so the next bottle is always in its first place.
    public override void Play(Hand hand)
    {
        foreach (var cell in (string[])["RumCell", "PlumCell", "GinCell", "Hidden"])
        {
            hand.Drag("Bag/Slot0", "Rack/Cells/" + cell);
            hand.Wait(2);
        }
    }
}
