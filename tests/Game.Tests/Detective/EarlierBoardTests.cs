/*
 * Plays a case on the earlier deduction board, which has its own manager and views, and checks its
 * record and its pieces. AtTheBoard starts a session, gives the clues and opens the board; Choose
 * then acts on one piece at a time by mouse or key and waits. A pair is made by choosing its
 * pieces one after the other, with a reading in between where a clue has them. Results appear as
 * new pieces, so OneVisitor must exist before it can be joined to Note. SolveTheCase plays the
 * whole way and can also be called from other tests of the assembly.
 */
using Duskwharf.EarlierBoard;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Detective;

public sealed class EarlierBoardTests
{
    private const int Case = 11009600, Solved = Case + 20, Opens = Case + 21, GivesClues = Case + 22;

    private static ReasoningManager Screen => ReasoningManager.Instance!;

    private static ReasoningGraphStruct Record => DeductionRecords.Find(Case)!;

    private static SceneObject Board => Screen.CurrentReasoningGraph!.Object;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheCaseOfTheSandwichIsSolved(bool hasMouse)
    {
        using var e = Start().In(MailQuay);
        SolveTheCase(e, hasMouse);
        Assert.True(Screen.CurrentReasoningGraph!.IsPassed);

        // It ends by itself, with her word on the case.
        e.RunUntil(static () => LittleGameDialogManager.Instance!.GameDialogView.Object.Active);
        e.ReadLines().Settle();
        // The board has closed without a key being pressed, and the trigger for the solved case
        // has run once.
        Assert.Equal((false, 1), (Screen.ViewObject.Active, Triggers(Solved)));
    }

    [Fact]
    public void NothingThatIsDrawnRunsThroughItsWords()
    {
        using var e = AtTheBoard();
        var reader = new Reader(e);
        foreach (var piece in (string[])["Crumbs", "Crumbs/Analyze/Reading0", "Door", "OneVisitor", "Note"])
        {
            Choose(e, true, piece);
            e.RunSeconds(1);
            reader.Read(Screen.ViewObject);
        }
        reader.HasNoComplaint();
    }

    [Fact]
    public void WhatSheHoldsIsPutBackOrReadOtherwise()
    {
        using var e = AtTheBoard();
        Choose(e, true, "Door");
        Choose(e, true, "Note");
        // Door is still held after the refusal, which the right click below then puts back. The
        // board must stay open for that click.
        Assert.Equal("These two have never met.", Screen.DetailView.Refusal.TipText.Content);
        e.Mouse.Click(1);
        e.RunSeconds(0.5);
        Assert.Equal((null, true), (Screen.CurrentReasoningGraph!.FirstCompositeFactor, Screen.ViewObject.Active));

        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading1");
        // Changes the held reading from the detail panel, without choosing the clue again. Door
        // makes Case + 20 with Reading0, so the result shows that the change was taken.
        e.Click(Screen.DetailView.Object.Need("Readings/Row0"));
        e.RunSeconds(0.8);
        Choose(e, true, "Door");
        e.RunSeconds(1);
        Assert.Single(Record.AcquiredAnswers, static answer => answer.AnswerID == Case + 20);
    }

    [Fact]
    public void AWrongPairLosesItsThreadsAndCostsOnlyThatReading()
    {
        using var e = AtTheBoard();
        Choose(e, true, "Eyebrows");
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading1");
        e.RunSeconds(1.5);
        // The wrong pair makes a result too, Ballast, but keeps no threads. Against Crumbs, the
        // first factor, only the reading Case + 15 is noted.
        Assert.True(Board.Need("Inferences/Ballast").Active);
        Assert.Empty(Record.LineList);
        Assert.Equal([Case + 15], Record.FactorList[0].UncomposableAnalyzes);

        // The mouse can take it away, without leaving the board.
        e.Mouse.MoveTo(Find("Ballast"));
        e.Mouse.Down(1);
        // Holding the button for 1.5 seconds takes the result back, where a short click puts back
        // what is held. The board must not take it for a wish to leave.
        e.RunSeconds(1.5);
        e.Mouse.Up(1);
        e.RunSeconds(0.5);
        Assert.True(Screen.ViewObject.Active);
        // Ballast was counted among the answers, so the list is empty only once it has been taken
        // back.
        Assert.Empty(Record.AcquiredAnswers);
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading0");
        Choose(e, true, "Door");
        e.RunSeconds(1);
        Assert.True(Board.Need("Inferences/OneVisitor").Active);
    }

    [Fact]
    public void AWrongPairIsNotHeldAgainstARightOneWhenTheBoardIsOpenedAgain()
    {
        // The status that Crumbs has once its right reading is joined. It must be the same after
        // the board is built again from the record.
        const int Combined = 6;
        using var e = AtTheBoard();
        Choose(e, true, "Eyebrows");
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading1");
        e.RunSeconds(1.5);
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading0");
        Choose(e, true, "Door");
        e.RunSeconds(1);
        e.Press("escape").Settle().Push(Opens).RunSeconds(1);
        // The failed reading stays on record beside the right one. When the board opens it must
        // not pull the status of the whole clue back to that of a failed pair.
        Assert.Equal([Case + 15], Record.FactorList[0].UncomposableAnalyzes);
        Assert.Equal(Combined, Record.FactorList[0].Statu);
    }

    [Fact]
    public void AResultThatWasCompletedFromItselfCanBeChosenAgain()
    {
        using var e = Start().In(MailQuay);
        // Makes Case + 20 ask for one more ingredient. Door and Crumbs then show OneVisitor
        // unfinished, and it is completed by joining OneVisitor itself with Eyebrows.
        DataConfigContainer.Tables.GetReasoningFactorByID(Case + 20)!.FactorList.Add(Case + 12);
        e.Push(GivesClues).Push(Opens).RunSeconds(1);
        Choose(e, true, "Door");
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading0");
        e.RunSeconds(1);
        Choose(e, true, "OneVisitor");
        Choose(e, true, "Eyebrows");
        e.RunSeconds(1);
        // OneVisitor has just been one half of its own completion. If it still counted as used, it
        // couldn't be joined to Note and the case would stay open.
        Choose(e, true, "OneVisitor");
        Choose(e, true, "Note");
        e.RunSeconds(1);
        Assert.True(Screen.CurrentReasoningGraph!.IsPassed);
    }

    [Fact]
    public void AResultTakenBackTakesTheConclusionAlong()
    {
        using var e = AtTheBoard();
        // With one more ingredient asked for, Note and OneVisitor show the conclusion without
        // ending the case. The board stays open, and there is time to take the result back.
        DataConfigContainer.Tables.GetReasoningFactorByID(Case + 22)!.FactorList.Add(Case + 12);
        Choose(e, true, "Door");
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading0");
        e.RunSeconds(1);
        Choose(e, true, "Note");
        Choose(e, true, "OneVisitor");
        e.RunSeconds(1);
        Assert.True(IsShown("Conclusions/Quist"));
        e.Click(Find("OneVisitor"));
        e.RunSeconds(0.5);
        e.Keys.Hold("backspace");
        e.RunSeconds(1.5);
        e.Keys.Release("backspace");
        e.RunSeconds(1);
        Assert.Empty(Record.AcquiredAnswers);
        // The four clues remain, and neither result is left among the factors.
        Assert.Equal(4, Record.FactorList.Count);
        Assert.False(Screen.CurrentReasoningGraph!.IsPassed);

        // Closed and opened again, and made once more.
        e.Press("escape").Settle().Push(Opens).RunSeconds(1);
        Choose(e, true, "Door");
        Choose(e, true, "Crumbs");
        Choose(e, true, "Crumbs/Analyze/Reading0");
        e.RunSeconds(1);
        // OneVisitor alone is back. The conclusion that went with it must not return by itself,
        // neither on opening the board nor when OneVisitor is made again.
        Assert.Equal([Case + 20], Record.AcquiredAnswers.Select(answer => answer.AnswerID));
    }

    /// <summary>
    /// Needs a session in which the triggers can run, and returns right after the last choice.
    /// Waiting for the ending and reading its lines is left to the caller.
    /// </summary>
    internal static void SolveTheCase(HeadlessSession e, bool hasMouse)
    {
        e.Push(GivesClues).Push(Opens).RunSeconds(1);

        // She may have come back to it.
        if (!Board.Need("Inferences/OneVisitor").Active)
        {
            Choose(e, hasMouse, "Crumbs");
            Choose(e, hasMouse, "Crumbs/Analyze/Reading0");
            Choose(e, hasMouse, "Door");
            e.RunSeconds(1);
            // Sorted first, because the order in which the threads were recorded is of no concern.
            Assert.Equal(["CrumbsOne", "DoorOne"], Record.LineList.Order());
        }
        Choose(e, hasMouse, "OneVisitor");
        Choose(e, hasMouse, "Note");
    }

    private static HeadlessSession AtTheBoard() => Open(Start().In(MailQuay));

    /// <summary>
    /// Checks that four clues are there before a test begins, so that a missing clue shows here and
    /// not as a piece that can't be found later.
    /// </summary>
    private static HeadlessSession Open(HeadlessSession e)
    {
        e.Push(GivesClues).Push(Opens).RunSeconds(1);
        Assert.Equal(4, Record.FactorList.Count);
        return e;
    }

    /// <summary>
    /// The piece is looked up before anything is pressed, so it must already be on the board. The
    /// wait afterwards is too short for a new result, which is why callers add a second after a
    /// pair.
    /// </summary>
    private static void Choose(HeadlessSession e, bool hasMouse, string piece)
    {
        var goal = Find(piece);
        if (hasMouse)
            e.Click(goal);
        else
            e.Steer(goal).Press("e");
        e.RunSeconds(0.8);
    }

    private static SceneObject Find(string piece) =>
        new[] { "Clews/", "Inferences/", "Conclusions/" }.Select(container => Board.Find(container + piece)).First(found => found is not null)!;
}
