/*
 * Plays two games of making medicine. The first grinds a herb, mixes two pairs in the beaker and
 * heats both results in the flask, skipping what has been made before. The second is three rounds
 * of keeping an indicator in its range. Grind and FinishProcess work the same kind of bar but push
 * from opposite sides, and both end when the bar goes away.
 */
using static Duskwharf.PharmacyPropsInfo;

namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class PharmacySolution() : Solution(12001600)
{
    public override void Prepare()
    {
        foreach (var material in (int[])[HerbID, SalineWaterID, AcidamideID, EXMedicinePowderID])
            ItemModel.Instance.GainItem(material, 1);
    }

    // What has been made before lies in the bar.
    public override void Play(Hand hand)
    {
        // No herb in the bar means that it has been ground already.
        if (SlotOf(hand, HerbID) is not null)
            Grind(hand);
        foreach (var (first, second) in ((int, int)[])[(GrindHerbID, SalineWaterID), (AcidamideID, EXMedicinePowderID)])
        {
            // The first material stands for its pair: if it is gone, the mixture has been made.
            if (SlotOf(hand, first) is not { } slot)
                continue;
            hand.Drag(slot, hand.Find("Utensils/Beaker"));
            hand.Wait(1);
            // Looked up after the first drag, so that it finds the slot where the material lies
            // now.
            hand.Drag(SlotOf(hand, second)!, hand.Find("Utensils/Beaker"));
            hand.Wait(1);
            hand.Tap("Utensils/Beaker");
            hand.Wait(3.5);
            CloseCard(hand);
        }

        // The same slot is dragged twice, since the second result moves up into it when the first
        // is gone.
        hand.Drag("Materials/Slot0", "Utensils/Flask");
        hand.Wait(1);
        hand.Drag("Materials/Slot0", "Utensils/Flask");
        hand.Wait(1);
        hand.Hold("Utensils/Flask", () => hand.Find("Thermometer/Full").Active);
        CloseCard(hand);
    }

    /// <summary>
    /// Takes Slot0 without looking at what it holds, so the herb must lie first.
    /// </summary>
    public static void Grind(Hand hand)
    {
        hand.Drag("Materials/Slot0", "Utensils/Mortar");
        hand.Wait(1);
        hand.Tap("Utensils/Beaker");
        var bar = hand.Find("Bar");
        // The bar has to show before tapping starts, as an inactive bar is what ends it.
        hand.Until(() => bar.Active);
        // Each tap pushes the indicator right, so it taps while the indicator is left of the
        // range's middle.
        hand.TapWhile("Utensils/Beaker", () => bar.Need("Indicator").Position.X < bar.Need("Range").Position.X, () => !bar.Active);
        CloseCard(hand);
    }

    public static void CloseCard(Hand hand)
    {
        hand.Wait(0.6);
        if (hand.HasMouse)
            hand.Click("ItemCard/Close");
        else
            hand.Press("e");
        hand.Wait(0.5);
    }

    /// <summary>
    /// Null when no slot holds the item; empty slots are passed over.
    /// </summary>
    private static SceneObject? SlotOf(Hand hand, int item) => hand.Find("Materials").Children.FirstOrDefault(slot => slot.GetBelow<DragItem>()?.BindData?.GetData<ItemDefine>()?.ID == item);
}

internal sealed class TimedPharmacySolution() : Solution(12001650)
{
    public override bool GoesOnByItself => true;

    public override void Play(Hand hand)
    {
        for (var processes = 0; processes < 3; processes++)
            FinishProcess(hand);
    }

    // Pushes back whatever is right of the middle of the range.
    public static void FinishProcess(Hand hand)
    {
        var bar = hand.Find("Bar");
        hand.TapWhile("Case", () => bar.Need("Indicator").Position.X > bar.Need("Range").Position.X, () => !bar.Active);
        hand.Wait(1.4);
    }
}
