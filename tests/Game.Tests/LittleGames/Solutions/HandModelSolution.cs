namespace Duskwharf.Tests.LittleGames.Solutions;

// The burnt wick was never worn on a hand. What has been read stays read.
internal sealed class HandModelSolution() : Solution(12005700)
{
    private const int BurntWick = 11030001, Glove = 12005741, HasRead = 12005722;

    public override void Prepare()
    {
        foreach (var item in (int[])[BurntWick, Glove])
            ItemModel.Instance.GainItem(item, 1);
    }

    public override void Play(Hand hand)
    {
        if (Sleuth.StateOf(HasRead) == EventState.Activity)
            return;
        hand.Click("Root/BG/TipButton/TipButton");
        var glove = PlaceOfTheGlove(hand);
        hand.Click($"ItemView/Slot{(glove == 0 ? 1 : 0)}");
        hand.Wait(0.7);
        hand.Drag($"ItemView/Slot{glove}", "Root/BG/Hand");
        hand.Wait(5.5);
    }

    public override void PlayByKeys(Hand hand)
    {
        hand.Press("e", "e");
        hand.Wait(0.7);
        for (var place = PlaceOfTheGlove(hand); place > 0; place--)
            hand.Press("right");
        hand.Press("e");
        hand.Wait(5.5);
    }

    // It depends on what else is in her bag.
    private static int PlaceOfTheGlove(Hand hand) => hand.Find("ItemView/Slot0").Parent!.AllBelow<HandmodelItem>().FindIndex(static slot => slot.ItemDef?.ID == Glove);
}
