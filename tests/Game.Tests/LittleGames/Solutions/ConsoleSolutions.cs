/*
 * Plays consoles whose buttons are pressed in a set order. The lettered ones share one base class
 * and differ in their letters and in the keys that lead back and on; the last has no letters and
 * is played until its event reaches the wanted state.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>A console of lettered buttons, played by a row of their letters.</summary>
internal abstract class ButtonsSolution(int gameId, string letters, string back, string on) : Solution(gameId)
{
    public override void Play(Hand hand)
    {
        // By keys the selection is taken to start at A and is only counted here.
        var selected = 'A';
        foreach (var letter in letters)
        {
            if (hand.HasMouse)
                hand.Click("Buttons/Button" + letter);
            // No step is needed for a repeated letter: AABCD presses e twice on A, then moves on
            // once before each of the others.
            for (; !hand.HasMouse && selected != letter; selected += (char)Math.Sign(letter - selected))
                hand.Press(selected < letter ? on : back);
            if (!hand.HasMouse)
                hand.Press("e");
            hand.Wait(1.2);
        }
    }
}

internal sealed class ShaftConsoleSolution() : ButtonsSolution(12006200, "AABCD", "up", "down");

internal sealed class DialPlatesSolution() : ButtonsSolution(12005400, "ABCDD", "left", "right");

internal sealed class RecombinationConsoleSolution() : ButtonsSolution(12006250, "AAADDDD", "left", "right");

internal sealed class MultipleConsoleSolution() : Solution(12004300)
{
    public override bool? IsReached => EventModel.Instance.GetEventState(12004331) == EventState.state2;

    public override void Play(Hand hand)
    {
        // Round the dial, and then by its mark.
        for (var clicks = 0; IsReached == false || clicks < 3; clicks++)
        {
            // The first three clicks are made whatever the state; after them the mark is clicked
            // until state2 is reached.
            hand.Click(clicks < 3 ? "Button" : "Dial/Cold");
            hand.Wait(2.5);
        }
    }
}
