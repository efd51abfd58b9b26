/*
 * Opens a memo behind a keypad, if the keypad still stands there, then reads note 2 and note 1,
 * going back after each and reading the lines that follow. Unlock also checks that the hint comes
 * and goes.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames.Solutions;

// The office closes at six, and it was four minutes past.
internal sealed class MemoNotesSolution() : Solution(12001300)
{
    private const int TideTableRead = 12001320;

    /// <summary>
    /// Exactly one trigger counts, so reading the table twice would make this false.
    /// </summary>
    public override bool? IsReached => Triggers(TideTableRead) == 1;

    public override void Prepare() => EventModel.Instance.SetEventState(221414, EventState.Activity);

    private static void Unlock(Hand hand)
    {
        // Key13 brings up the hint, which has to be closed before the code is entered.
        hand.Click("Keypad/Key13");
        Assert.True(hand.Find("Hint").Active);
        if (hand.HasMouse)
            hand.Click("Hint");
        else
            hand.Press("e");
        Assert.False(hand.Find("Hint").Active);
        foreach (var key in (int[])[1, 8, 11, 4])
            hand.Click($"Keypad/Key{key}");
        hand.Wait(2);
    }

    public override void Play(Hand hand)
    {
        if (hand.Find("Keypad").Active)
            Unlock(hand);
        foreach (var note in (int[])[2, 1])
        {
            hand.Click($"MemoTipList/Notes(Clone)/Note{note}");
            hand.Click("Page/Back");
            hand.ReadLines();
        }
    }
}
