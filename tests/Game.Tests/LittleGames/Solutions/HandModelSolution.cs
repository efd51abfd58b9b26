namespace Duskwharf.Tests;

// The burnt wick was never worn on a hand. What has been read stays read.
internal sealed class HandModelSolution() : Solution(12005700)
{
    private const int BurntWick = 11030001, Glove = 12005741, HasRead = 12005722;

    public override bool? IsReached => EventModel.Instance.GetEventState(HasRead) == EventState.Activity;

    public override void Prepare()
    {
        foreach (var item in (int[])[BurntWick, Glove])
            ItemModel.Instance.GainItem(item, 1);
    }

    public override void Play(Hand hand)
    {
        if (IsReached is true)
            return;
        hand.Click("Root/BG/TipButton/TipButton");
        hand.Click("ItemView/Slot1");
        hand.Wait(0.7);
        hand.Click("ItemView/Slot2");
        hand.Wait(5.5);
    }

    public override void PlayByKeys(Hand hand)
    {
        hand.Press("e", "right", "e");
        hand.Wait(0.7);
        hand.Press("right", "e");
        hand.Wait(5.5);
    }
}
