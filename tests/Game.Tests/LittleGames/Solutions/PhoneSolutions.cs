/*
 * Plays three phone mini-games through the Hand: two lists of messages and a row of calls. Each
 * solution clicks by scene path and reads the lines that come up. The first two count as reached
 * once their own event stands at Activity; the third leaves that to the base class, and has a
 * separate way by keys.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

// The read message goes, and the next takes its place.
internal sealed class PhoneSolution() : Solution(12006900)
{
    public override bool? IsReached => EventModel.Instance.GetEventState(12006963) == EventState.Activity;

    public override void Play(Hand hand)
    {
        for (var message = 1; message <= 4; message++)
        {
            // An item that is not on the board is passed over, so play goes on with whichever of
            // the four are there.
            if (hand.Board.Find("List/Item" + message) is null)
                continue;
            hand.Click("List/Item" + message);
            hand.Wait(3);
            hand.ReadLines();
            // Only messages 1 and 3 have a page to go back from here; 2 and 4 need no further
            // click.
            if (message is 1 or 3)
                hand.Click($"Pages/Page{message}/Back");
            hand.Wait(0.5);
        }
    }
}

internal sealed class SpecialPhoneSolution() : Solution(12006700)
{
    public override bool? IsReached => EventModel.Instance.GetEventState(12006762) == EventState.Activity;

    public override void Play(Hand hand)
    {
        hand.Click("Property");
        hand.Click("Pages/Page4/Back");
        for (var message = 1; message <= 3; message++)
        {
            hand.Click("List/Item" + message);
            hand.Click($"Pages/Page{message}/Back");
            hand.ReadLines();
        }
    }
}

internal sealed class PhoneMessagesSolution() : Solution(12004900)
{
    public override void Play(Hand hand)
    {
        for (var call = 1; call <= 4; call++)
        {
            hand.Click("Root/ButtonParent/Calls/Call" + call);
            hand.ReadLines();
            hand.Wait(0.3);
            hand.Click("Root/MessageParent/HangUp");
        }
    }

    // The mark goes to the next call by itself, and from there to the receiver.
    public override void PlayByKeys(Hand hand)
    {
        // Two presses for each of the four calls: one takes the call, the next one hangs up.
        for (var presses = 0; presses < 8; presses++)
        {
            hand.Press("e");
            hand.ReadLines();
            hand.Wait(0.6);
        }
    }
}
