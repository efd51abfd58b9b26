namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class ChemistrySolution() : Solution(12000400)
{
    // Glasses by what they hold: one violet, two green, and four blue to fill the seven. Three of these go back into the green.
    private static readonly (int From, int To)[] pours = [(1, 7), (9, 1), (1, 7), (9, 1), (1, 7), (8, 7), (7, 9)];

    public override void Play(Hand hand)
    {
        hand.ReadLines();
        foreach (var (from, to) in pours)
        {
            if (hand.HasMouse && from == 9)
            {
                hand.Drag(Area(from), Area(to));
            }
            else
            {
                Choose(hand, from);
                Choose(hand, to);
            }
            hand.Wait(2);
        }
    }

    private static string Area(int glass) => $"Caps/Cup{glass}/State/ClickRect";

    private static void Choose(Hand hand, int glass)
    {
        if (hand.HasMouse)
        {
            hand.Click(Area(glass));
            return;
        }
        var frame = hand.Find($"Caps/Cup{glass}/State");
        while (Pointed(hand) is var pointed && pointed != frame)
        {
            hand.Press(pointed.Position.X < frame.Position.X ? "right" : "left");
            hand.Wait(0.1);
        }
        hand.Press("e");
        hand.Wait(0.1);
    }

    // The one that was just chosen has another frame.
    private static SceneObject Pointed(Hand hand) => hand.Find("Caps").Children.Select(cup => cup.Need<Image>("State"))
        .Where(frame => frame.Color.A > 0).OrderByDescending(frame => frame.Sprite!.Name == "pointed").First().Object;
}
