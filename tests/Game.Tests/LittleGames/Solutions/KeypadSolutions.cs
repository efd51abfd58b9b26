namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>Moon, anchor, bell, gull.</summary>
internal sealed class EncodingLockSolution() : Solution(12001100)
{
    public override void Play(Hand hand)
    {
        foreach (var key in (int[])[1, 6, 4, 8])
            hand.Click($"Keys/Key{key}");
    }

    public override void PlayByKeys(Hand hand) => hand.Walk("R. DDL. UR. DR.");
}

/// <summary>Anchor, fish, boat, gull. It has no use for a pointer, so the mouse works the strip.</summary>
internal sealed class EarlierEncodingLockSolution() : Solution(12001125)
{
    public override void Play(Hand hand)
    {
        foreach (var key in (int[])[5, 10, 3, 1])
            hand.Click($"Keys/Key{key}");
    }

    public override void PlayByKeys(Hand hand) => hand.Walk("RRD. DLD. UUL. UR.");
}

/// <summary>Of the times of high water, only one has the worn digits.</summary>
internal sealed class KeypadLockSolution() : Solution(12001150)
{
    public override void Play(Hand hand)
    {
        foreach (var digit in "0736")
            hand.Click($"Keys/Key{digit}");
    }

    public override void PlayByKeys(Hand hand) => hand.Walk("LL. UL. UURR. D.");
}

/// <summary>Four legs, two fives, two legs.</summary>
internal sealed class CageLockSolution() : Solution(12006600)
{
    public override void Play(Hand hand)
    {
        // The plate remembers her hand.
        if (!hand.Board.Need<CageLockGame>().IsInSecondStage)
        {
            hand.Hold("Root/Scanner", () => !hand.Find("Prompt/View").Active);
            hand.Wait(2);
            hand.ReadLines();
        }
        foreach (var digit in "4552")
            hand.Click($"Keys/Key{digit}");
    }
}

/// <summary>From each sister's name the next letter.</summary>
internal sealed class LetterLockSolution() : Solution(12001175)
{
    public override void Prepare() => EventModel.Instance.SetEventState(241491, EventState.Activity);

    public override void Play(Hand hand)
    {
        foreach (var letter in "BRINE")
            hand.Click($"Keys/{letter}");
    }
}

internal sealed class LiftPanelSolution() : Solution(12001200)
{
    private const int ToTheSwitches = 12001223, LiftStandsAt = 11070010, HasPower = 11075011;

    public override bool? IsReached => EventModel.Instance.GetEventTriggerCount(ToTheSwitches) > 0;

    public override void Prepare()
    {
        EventModel.Instance.SetEventState(HasPower, EventState.Activity);
        EventModel.Instance.SetEventState(LiftStandsAt, EventState.state1);
        EventSubject.Instance.NotifyEx(LiftStandsAt, EventState.state1);
    }

    public override void Play(Hand hand)
    {
        hand.Click("Keys/Floor1");
        hand.Wait(1);
    }
}

internal static class KeypadHand
{
    /// <summary>Moves the focus left, right, up and down, and presses where a point stands.</summary>
    public static void Walk(this Hand hand, string steps)
    {
        foreach (var step in steps.Replace(" ", ""))
        {
            hand.Press(step switch { 'L' => "left", 'R' => "right", 'U' => "up", 'D' => "down", _ => "e" });
            hand.Wait(0.1);
        }
    }
}
