/*
 * Joins five pairs of plugs in a fixed order, waiting four seconds after each. With a mouse, pairs
 * that begin with Bell are dragged and the others clicked one plug after the other; with keys,
 * Choose finds and takes both plugs.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class LineSocketsSolution() : Solution(12004400)
{
    public override void Play(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        foreach (var (first, second) in ((string, string)[])[("Bell", "Star"), ("Anchor", "Key"), ("Bell", "Moon"), ("Fish", "Bell"), ("Anchor", "Fish")])
        {
            if (hand.HasMouse && first == "Bell")
            {
                hand.Drag("Plugs/" + first, "Plugs/" + second);
            }
            else
            {
                Choose(hand, first);
                Choose(hand, second);
            }
            hand.Wait(4);
        }
    }

    private static void Choose(Hand hand, string plug)
    {
        if (hand.HasMouse)
        {
            hand.Click("Plugs/" + plug);
            return;
        }
        // The lit plug is known by the ending of its sprite's name. Down is pressed until the
        // wanted one is lit, which takes no press if it is lit already.
        while (!hand.Find($"Plugs/{plug}/Picture/Plug").Need<SpriteRenderer>().Sprite!.Name.EndsWith("_lit", StringComparison.Ordinal))
        {
            hand.Press("down");
            hand.Wait(0.3);
        }
        hand.Press("e");
        hand.Wait(0.2);
    }
}
