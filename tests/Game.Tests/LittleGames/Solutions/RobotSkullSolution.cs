/*
 * Opens a skull in up to three stages, helmet, shell and rails, and then uses the spot at
 * Head/Thought. A stage is played only if its object is active when its turn comes. The wait that
 * ends a stage must therefore stay before the check for the next one.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class RobotSkullSolution() : Solution(12004000)
{
    // Goes on at whatever stage it is open.
    public override void Play(Hand hand)
    {
        if (IsOpen("Helmet"))
        {
            for (var i = 1; i <= 3; i++)
                Use(hand, $"Head/Helmet/Catches/Catch{i}");
            hand.Wait(3);
        }
        if (IsOpen("Shell"))
        {
            foreach (var plate in (string[])["Eye", "Boat", "Bell", "Fish", "Key", "Star", "Moon"])
                hand.Click("Head/Shell/Plates/" + plate);
            hand.Wait(6.5);
        }
        if (IsOpen("Rails"))
        {
            // The key is not moved before the screen is active.
            hand.Until(() => hand.Find("Head/Rails/Screen").Active);
            // Each pair names one move twice, as the arrow for the keys and as the stop for the
            // mouse, so both must be changed together.
            foreach (var (way, stop) in ((string, string)[])[("up", "K"), ("right", "TunnelK"), ("down", "F"), ("down", "B"), ("left", "A"), ("up", "TunnelA"), ("left", "C"), ("left", "G")])
            {
                if (hand.HasMouse)
                    hand.Drag("Head/Rails/Key", "Head/Rails/Stops/" + stop);
                else
                    hand.Press(way);
                hand.Wait(1.4);
            }
            hand.Wait(2);
        }
        Use(hand, "Head/Thought/Spot");

        bool IsOpen(string stage) => hand.Find("Head/" + stage).Active;
    }

    private static void Use(Hand hand, string path)
    {
        if (hand.HasMouse)
            hand.Click(path);
        else
            hand.Press("e");
    }
}
