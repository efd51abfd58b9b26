namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class OrderedNodesSolution() : Solution(12003000)
{
    public override void Play(Hand hand)
    {
        // The board introduces itself.
        hand.Wait(3);
        hand.ReadLines();
        foreach (var step in "URDRURRDLDRDLLULDLU")
        {
            var way = step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" };
            if (hand.HasMouse)
                hand.Click("Arrows/" + way);
            else
                hand.Press(way.ToLowerInvariant());
            hand.Wait(0.3);
        }
    }
}
