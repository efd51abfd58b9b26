/*
 * Sorts the ducts of an air vent by swapping them in pairs, first those that lie across and then
 * the upright ones. Swap finds both ducts by their present slot and then drags, clicks or walks to
 * them by keys, depending on the hand and the kind.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class AirVentsSolution() : Solution(12006800)
{
    public override void Play(Hand hand)
    {
        // The cover comes off first, and she says something about that.
        hand.Wait(2);
        hand.ReadLines();
        // The numbers are slots and not ducts: what starts in slot 0 goes to 1, then to 5, and
        // ends in 2.
        foreach (var (first, second) in ((int, int)[])[(0, 1), (1, 5), (2, 5)])
            Swap(hand, "Across", first, second);
        foreach (var (first, second) in ((int, int)[])[(0, 5), (3, 5)])
            Swap(hand, "Upright", first, second);
    }

    private static void Swap(Hand hand, string kind, int first, int second)
    {
        var (from, to) = (Find(hand, kind, first), Find(hand, kind, second));
        // With the mouse both ways of swapping get used: uprights are dragged, the others clicked
        // one after the other.
        if (hand.HasMouse && kind == "Upright")
        {
            hand.Drag(from.Object, to.Object);
        }
        else
        {
            foreach (var duct in (AirVentorRetangle[])[from, to])
            {
                if (hand.HasMouse)
                    hand.Click(duct.Object);
                else
                    GoTo(hand, duct);
            }
        }
        hand.Wait(1.2);
    }

    private static AirVentorRetangle Find(Hand hand, string kind, int slot) =>
        hand.Find("Ducts").AllBelow<AirVentorRetangle>().Find(one => one.Object.Name.StartsWith(kind) && one.PositionIndex == slot)!;

    // Up or down first, since that leads past ducts that stand at the side.
    private static void GoTo(Hand hand, AirVentorRetangle duct)
    {
        var game = hand.Board.Need<AirVentorGame>();
        // The way is measured again after each press, since the focus may land elsewhere than
        // expected. The limit of 20 turns an endless walk into a failure that names the duct.
        for (var steps = 0; game.FocusRetangle != duct; steps++)
        {
            Assert.True(steps < 20, $"The keys do not reach {duct.Object.Path}.");
            var way = duct.Object.LocalPosition - game.FocusRetangle!.Object.LocalPosition;
            hand.Press(Math.Abs(way.Y) > 1 ? way.Y > 0 ? "up" : "down" : way.X > 0 ? "right" : "left");
        }
        hand.Press("e");
    }
}
