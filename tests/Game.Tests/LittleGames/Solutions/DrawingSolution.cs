namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class DrawingSolution() : Solution(12002300)
{
    public const int FirstPart = 12002341, Parts = 6;

    // It is solved for good only with all three things.
    public override bool? IsReached => Sleuth.StateOf(12002328) == EventState.Activity;

    public override void Prepare()
    {
        for (var part = 0; part < Parts; part++)
            ItemModel.Instance.GainItem(FirstPart + part, 1);
    }

    // The second drawing is the lamp. Its parts are tried the wrong way round first.
    public override void Play(Hand hand)
    {
        hand.Click("UICanvas/Right");
        hand.Wait(0.5);
        hand.ReadLines();
        Build(hand, "Slot2", "Slot3");
        hand.Wait(2);
        Build(hand, "Slot3", "Slot2");
    }

    /// <summary>The drawing that is shown.</summary>
    public static SceneObject Sheet(Hand hand) => hand.Board.GetBelow<DrawingComposite>()!.Object;

    public static void Build(Hand hand, string first, string second)
    {
        var drawing = Sheet(hand);
        hand.Drag(hand.Find("ItemView/" + first), drawing.Need("Content/Part1"));
        hand.Drag(hand.Find("ItemView/" + second), drawing.Need("Content/Part2"));
        hand.Wait(0.5);
        hand.Confirm(drawing.Need("Canvas/CopositeButton/Mask/CopositeButton"));
    }
}
