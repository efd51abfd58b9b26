namespace Duskwharf;

/// <summary>Opens a deduction board when an event runs, so that a thing in a level only has to push its number.</summary>
public sealed class DeductionBoardOpener : GameComponent, IObserver
{
    [RefersTo<EventExDefine>] public int EventID;
    [RefersTo<ReasoningGraphDefine>] public int GraphID;

    protected override bool ListensWhileInactive => true;

    public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        // Both kinds of board keep one record, and whichever is opened is the current one.
        DeductionRecords.FindOrAdd(GraphID);
        DeductionRecords.All.CurrentGraphID = GraphID;
        Object.GetAbove<IDeductionScreen>()?.OpenBoard();
    }

    protected override void OnListen()
    {
        EventSubject.Instance.Attach(this, [EventID]);
        UndoWithListening(() => EventSubject.Instance.Detach(this, [EventID]));
    }
}

/// <summary>Shows the current board.</summary>
public interface IDeductionScreen
{
    void OpenBoard();

    /// <summary>Of the clue that the panel describes.</summary>
    void ChooseReading(int place);
}

/// <summary>A row of the panel that names a reading. A click takes that, as one on its tag does.</summary>
public sealed class ReadingRow : Component, IPointerClick
{
    public int Place;

    public void OnPointerClick(PointerInfo pointer) => Object.GetAbove<IDeductionScreen>()?.ChooseReading(Place);
}
