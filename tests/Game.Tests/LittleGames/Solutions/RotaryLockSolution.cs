namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class RotaryLockSolution() : Solution(12004200)
{
    public override void Prepare() => EventModel.Instance.SetEventState(241491, EventState.Activity);

    // Up to 4, back to 1, up to 7, and back once more.
    public override void Play(Hand hand)
    {
        foreach (var (turns, key, arrow) in ((int, string, string)[])[(4, "On", "right"), (3, "Back", "left"), (6, "On", "right"), (1, "Back", "left")])
        {
            for (var i = 0; i < turns; i++)
            {
                // The mouse can pull the number at the mark to the place of the next one, click the one that is to come there, or press the keys on the screen.
                if (hand.HasMouse && turns == 4 && hand.Board.GetBelow<RotateLockPlate>() is { } dial)
                    hand.Drag(dial.Mark(i).Object, dial.Mark((i + 9) % 10).Object);
                else if (hand.HasMouse && turns == 3 && hand.Board.GetBelow<RotateLockPlate>() is { } other)
                    Press(hand, other.Mark(other.CurLevel - 1).Object);
                else if (hand.HasMouse)
                    hand.Click("Strip/Keys/" + key);
                else
                    hand.Press(arrow);
                hand.Wait(0.4);
            }
        }
    }

    // The whole dial takes the pointer.
    private static void Press(Hand hand, SceneObject mark) => hand.Drag(mark, mark);
}
