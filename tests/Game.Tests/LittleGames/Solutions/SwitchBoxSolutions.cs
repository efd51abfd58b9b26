/*
 * Sets two switch boxes by fixed numbers of clicks. The mouse picks a widget by its path, while
 * the keys use e on the one in focus and arrows to go on. The order of the widgets must therefore
 * follow the way of the focus, though the mouse would not need it.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SwitchBoxSolution() : Solution(12000800)
{
    public override void Play(Hand hand)
    {
        foreach (var (knob, turns) in ((string, int)[])[("Middle", 3), ("Fine", 3), ("Coarse", 2), ("Lever", 1)])
        {
            for (var i = 0; i < turns; i++)
            {
                if (hand.HasMouse)
                    hand.Click("GameComponent/" + (knob == "Lever" ? "AirSwitchs/" : "Rotarys/") + knob);
                else
                    hand.Press("e");
                hand.Wait(0.1);
            }
            if (!hand.HasMouse)
                hand.Press("right");
        }
    }
}

// From 2, 2 and 2 to the only setting that asks too much of no switch: 1, 2 and 3.
internal sealed class EarlierSwitchBoxSolution() : Solution(12000850)
{
    public override void Play(Hand hand)
    {
        // Two uses take Knob1 from 2 over 3 to 1, and a single one takes Knob3 from 2 to 3. Knob2
        // stays as it is.
        Use(hand, "Rotarys/Knob1");
        Use(hand, "Rotarys/Knob1");
        Step(hand, "down", "down");
        Use(hand, "Rotarys/Knob3");
        Step(hand, "right", "right");
        Use(hand, "AirSwitchs/Slot2");
        Step(hand, "right");
        Use(hand, "AirSwitchs/Slot3");
    }

    private static void Use(Hand hand, string widget)
    {
        if (hand.HasMouse)
            hand.Click("GameComponent/" + widget);
        else
            hand.Press("e");
        hand.Wait(0.4);
    }

    /// <summary>
    /// Only the keys have a focus to move, so this does nothing with a mouse.
    /// </summary>
    private static void Step(Hand hand, params string[] keys)
    {
        if (!hand.HasMouse)
            hand.Press(keys);
    }
}
