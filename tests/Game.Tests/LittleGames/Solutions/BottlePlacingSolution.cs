/*
 * Drags four bottles from the bag, each into its own cell of the rack. Cells that are already
 * right are passed over, so it can also go on from a rack filled in part.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class BottlePlacingSolution() : Solution(12004700)
{
    private static readonly (int Bottle, string Cell)[] order = [(12004741, "RumCell"), (12004742, "PlumCell"), (12004743, "GinCell"), (12004744, "Hidden")];

    public override void Prepare()
    {
        foreach (var (bottle, _) in order)
            ItemModel.Instance.GainItem(bottle, 1);
    }

    // The rack stays as it was left.
    public override void Play(Hand hand)
    {
        foreach (var (bottle, name) in order)
        {
            var cell = hand.Find("Rack/Cells/" + name);
            if (ItemIn(cell) == bottle)
                continue;
            // A wrong bottle has to come out before the right one goes in.
            if (ItemIn(cell) != 0)
                hand.Tap($"Rack/Cells/{name}/Unload");
            hand.Drag(hand.Find("Bag").Children.First(slot => ItemIn(slot) == bottle), cell);
            hand.Wait(2);
        }
    }

    /// <summary>
    /// An empty slot gives 0, which is none of the bottles.
    /// </summary>
    private static int ItemIn(SceneObject slot) => slot.Get<DragItem>()?.BindData?.GetData<ItemDefine>()?.ID ?? 0;
}
