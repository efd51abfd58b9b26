namespace Duskwharf;

/// <summary>Pages that count as read once something has been said about them.</summary>
public static class ReadPages
{
    /// <param name="stateEventID">"Activity" once it has been read; 0 for one that never is.</param>
    public static bool IsRead(int stateEventID) => EventModel.IsIn(stateEventID, EventState.Activity);

    public static void OnRead(int stateEventID, bool endsPuzzle, int pushEventID)
    {
        EventModel.SetIfAny(stateEventID, EventState.Activity);
        if (endsPuzzle)
            LittleGameViewEx.ClosePuzzle();
        NewEventListener.PushIfAny(pushEventID);
    }
}
