/*
 * Draws one line through a grid of nodes, step by step from Node01. With a mouse, sideways steps
 * are dragged from node to node and upright ones use the arrows on the screen; with keys, each
 * step is one press.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class OrderedNodesSolution() : Solution(12003000)
{
    public override void Play(Hand hand)
    {
        // The board introduces itself.
        hand.Wait(3);
        hand.ReadLines();
        // Up lowers the row, so the first step leads to Node00. The nineteen steps touch twenty
        // nodes once each, in columns 0 to 4 and rows 0 to 3, and end at Node02.
        var (column, row) = (0, 1);
        foreach (var step in "URDRURRDLDRDLLULDLU")
        {
            var way = step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" };
            var from = $"Node{column}{row}";
            (column, row) = step switch { 'U' => (column, row - 1), 'D' => (column, row + 1), 'L' => (column - 1, row), _ => (column + 1, row) };

            // The mouse can draw the line, or press the arrows.
            if (!hand.HasMouse)
                hand.Press(way.ToLowerInvariant());
            else if (step is 'L' or 'R')
                hand.Drag($"Root/NodeParent/{from}", $"Root/NodeParent/Node{column}{row}");
            else
                hand.Click("Arrows/" + way);
            hand.Wait(0.3);
        }
    }
}
