namespace Duskwharf;

// She watches until the program is over, and then says what she has to say to it.
public sealed partial class ElectromagneticSukingDisc
{
    private (int EventID, Debt Owed)? remark;

    /// <summary>In place of what she would have said. The story owes it from now on.</summary>
    /// <param name="eventID">With 0 she says nothing.</param>
    private void Remark(int eventID)
    {
        remark?.Owed.Drop();
        remark = eventID == 0 ? null : (eventID, EventTreeManager.Instance.Owe([eventID]));
    }

    private void SayRemark()
    {
        if (remark is var (eventID, owed))
            GameRoutines.RunUntilReset(Say(GetDialogIdFromEvent(eventID), owed));
        remark = null;
    }

    // An event without a line is only pushed.
    private static IEnumerator Say(int line, Debt owed)
    {
        if (line != 0)
        {
            yield return LittleGameDialogManager.Instance!.Say(line);
            owed.Drop();
        }
        owed.Pay();
    }
}
