namespace Duskwharf;

/// <summary>Pages that count as read once something has been said about them.</summary>
public static class ReadPages
{
    /// <param name="stateEventID">"Activity" once it has been read; 0 for one that never is.</param>
    public static bool IsRead(int stateEventID) => stateEventID != 0 && EventModel.Instance.GetEventState(stateEventID) == EventState.Activity;

    public static void OnRead(int stateEventID, bool endsPuzzle, int pushEventID)
    {
        if (stateEventID != 0)
            EventModel.Instance.SetEventState(stateEventID, EventState.Activity);
        if (endsPuzzle)
            LittleGameViewEx.ClosePuzzle();
        NewEventListener.PushIfAny(pushEventID);
    }
}
