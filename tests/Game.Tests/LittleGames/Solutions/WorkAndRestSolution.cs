namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class WorkAndRestSolution() : Solution(12002400)
{
    private const int LineWorks = 12002422, SetToRest = 12002425;

    // It has no reward of its own: what counts is that the line rests now.
    public override bool? IsReached => Playing.Triggers(SetToRest) == 1 && Sleuth.StateOf(LineWorks) == EventState.InActivity;

    public override void Prepare() => EventModel.Instance.SetEventState(LineWorks, EventState.Activity);

    // The button that is down only says so.
    public override void Play(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        string[] buttons = IsDown(hand, "Work") ? ["Work", "Rest"] : ["Rest", "Work"];
        foreach (var button in buttons)
        {
            if (hand.HasMouse)
                hand.Click("Buttons/" + button);
            else if (button == "Rest")
                hand.Press("down", "e");
            else
                hand.Press("e");
            hand.Wait(2);
        }
    }

    private static bool IsDown(Hand hand, string button) => hand.Find("Buttons/" + button).Need<SpriteRenderer>().Sprite!.Name.Contains("_down", StringComparison.Ordinal);
}
