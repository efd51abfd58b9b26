/*
 * Reads two case records and leaves each again. The result is taken from an event, which must have
 * been triggered exactly once.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class CaseRecordsSolution() : Solution(12002700)
{
    private const string List = "Root/CaseList/Viewport/Content";

    public override bool? IsReached => Playing.Triggers(12002741) == 1;

    public override void Play(Hand hand)
    {
        Read(hand, 2);
        Read(hand, 0);
    }

    public override void PlayByKeys(Hand hand)
    {
        hand.Press("down", "e");
        hand.Wait(0.2);
        hand.Press("escape", "up", "e");
    }

    private static void Read(Hand hand, int record)
    {
        // The record is a child index in the list, counted from 0.
        hand.Click(hand.Find(List).Child(record));
        hand.Wait(0.2);
        hand.Click("Strip/Ways/Leave");
    }
}
