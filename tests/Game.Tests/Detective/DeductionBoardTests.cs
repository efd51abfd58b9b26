/*
 * Plays a case on the deduction board in a headless session, by mouse, keys or gestures, and
 * checks what is shown and what is recorded. A test begins with AtTheBoard, which starts a
 * session, gives the clues and opens the board. It then names pieces to Choose or Join, which find
 * them on the board, act on them and let time run. The asserts read Record for what is kept and
 * Screen for what is seen. Both reach the game through static state, so they speak of whichever
 * session is running. Results are pieces too, so the pairs that make them must come before the
 * pairs that use them.
 */
using Duskwharf.ReasoningSystem;
using Duskwharf.Tests.Story;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Detective;

public sealed class DeductionBoardTests
{
    /// <summary>
    /// Pieces, answers and triggers are numbered as offsets from Case, and the same number can
    /// serve in two roles. Case + 22 is the trigger that gives the clues, and as an AnswerID it is
    /// what Reading0 and NewBook make.
    /// </summary>
    private const int Case = 11009500, Solved = Case + 20, Opens = Case + 21, GivesClues = Case + 22;

    /// <summary>
    /// Asked for at each use and not kept in a field, because some tests load a save or start a
    /// second session halfway through.
    /// </summary>
    private static ReasoningSystemManager Screen => ReasoningSystemManager.Instance!;

    private static ReasoningGraphStruct Record => DeductionRecords.Find(Case)!;

    /// <summary>
    /// The refusal counts only while its object is active in the scene. Otherwise this is empty, so
    /// words left on a hidden tip can't satisfy an assert.
    /// </summary>
    private static string Tip => Screen.DetailView.TextOpeTipNegative is { Object.ActiveInScene: true } refusal ? refusal.TipText.Content : "";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheCaseOfTheBargeIsSolved(bool hasMouse)
    {
        using var e = AtTheBoard();
        Join(e, hasMouse, "Weight", "Friday");
        Join(e, hasMouse, "Brake", "Print");
        // A clue with readings takes three choices: the clue, one of its readings, then the
        // partner. That is why Join, which makes two, doesn't do here.
        Choose(e, hasMouse, "OldCall");
        Choose(e, hasMouse, "OldCall/Analyze/Reading0");
        Choose(e, hasMouse, "NewBook");
        // Both of these are results: Weight and Friday made FundGone, Brake and Print made
        // LightOut. Their conclusion is not yet the end of the case, which also needs Debt joined
        // to NobodyMeant, the result of the call and the book.
        Join(e, hasMouse, "FundGone", "LightOut");
        Assert.False(Screen.UnderwayGraph!.IsFinalResultGetted);
        Assert.Equal("Something is missing", Screen.DetailView.TextStateInfo.Content);
        Join(e, hasMouse, "Debt", "NobodyMeant");
        Assert.True(Screen.UnderwayGraph.IsFinalResultGetted);

        // What she says to it keeps the board until it has been read, and is said once. Then it closes.
        Assert.True(Screen.UnderwayGraph.IsLoseControl);
        e.ReadLines();
        Assert.False(Screen.ReasoningView.Active);
        // The save must already hold Solved among the events to come before Settle plays on, so
        // that what follows from the case isn't lost if the game ends here.
        Assert.Contains(Solved, ArchiveManager.Instance.GetFastArchiveDataList()[0].Data!.StoryToCome!.EventList);
        e.Settle();
        Assert.Equal(1, Triggers(Solved));

        // Once is enough, however often she looks at it.
        e.Push(Opens).RunSeconds(1);
        Leave(e);
        e.Settle();
        Assert.Equal(1, Triggers(Solved));
    }

    /// <summary>Of a pair that has never met, and of a result that she has taken back.</summary>
    [Theory]
    [InlineData("Reading1", "Print", null)]
    [InlineData("Reading0", "NewBook", "NobodyMeant")]
    public void ThreadsThatWentAreNotThereWhenItIsOpenedAgain(string reading, string partner, string? takenBack)
    {
        using var e = AtTheBoard();
        // Reading1 with Print is a wrong pair, whose threads go by themselves. Reading0 with
        // NewBook makes NobodyMeant, whose threads stay until it is taken back below.
        foreach (var piece in (string[])["OldCall", "OldCall/Analyze/" + reading, partner])
            Choose(e, hasMouse: true, piece);
        e.RunSeconds(2);
        if (takenBack is not null)
        {
            // Without this check the empty list further down would prove nothing, since there
            // might have been no threads to lose.
            Assert.NotEmpty(Threads());
            // The revoking is started directly, without the held key, as only its effect on the
            // threads matters here. The four seconds let it finish.
            Find(takenBack).Need<Inference>().BeginRevoke();
            e.RunSeconds(4);
        }
        Assert.Empty(Threads());
        Leave(e);
        e.Settle().Push(Opens).RunSeconds(2);
        Assert.Empty(Threads());
    }

    [Fact]
    public void WhoeverLeavesWhileThreadsGoFindsNoneLater()
    {
        using var e = AtTheBoard();
        foreach (var piece in (string[])["OldCall", "OldCall/Analyze/Reading1", "Print"])
            Choose(e, hasMouse: true, piece);
        // Stops while a thread that can still be seen is in its closing animation, so that leaving
        // cuts the animation short. A fixed wait could miss that moment.
        e.RunUntil(static () => Threads().Exists(static line => line.Need<Animator>().IsIn("ReaLineClose")));
        Leave(e);
        e.Settle().Push(Opens).RunSeconds(2);
        Assert.Empty(Threads());
    }

    [Fact]
    public void AClueThatIsJoinedIsNotTakenUpByItsReadings()
    {
        using var e = AtTheBoard();
        foreach (var piece in (string[])["OldCall", "OldCall/Analyze/Reading0", "NewBook"])
            Choose(e, hasMouse: true, piece);
        e.RunSeconds(2);
        e.Mouse.MoveTo(Find("OldCall"));
        e.RunSeconds(0.5);
        // OldCall is already joined through Reading0 when its other reading is clicked in the
        // panel. If the click were taken, Print would then pair with Reading1.
        e.Click(Screen.DetailView.AnalyzePanel.Need("Row1"));
        e.RunSeconds(1);
        Choose(e, hasMouse: true, "Print");
        e.RunSeconds(2);
        // Reading0, index 0, is still the selected one, and the single answer is the one made
        // before the click.
        Assert.Equal((0, 1), (Record.FactorList.Find(static clue => clue.ID == Case + 14)!.SelectIndex, Record.AcquiredAnswers.Count));
    }

    [Fact]
    public void WhoeverPointsAndClicksAtOnceHasChosen()
    {
        using var e = AtTheBoard();
        foreach (var piece in (string[])["Weight", "Friday"])
        {
            e.Mouse.MoveTo(Find(piece));
            // The click follows the pointing after two steps, without the longer wait that Click
            // gives after each piece. A choice that relied on the pointer resting on the piece
            // would be missed.
            e.Run(2);
            e.Mouse.Click();
            e.RunSeconds(0.5);
        }
        Assert.Single(Record.AcquiredAnswers);
    }

    [Fact]
    public void NothingThatIsDrawnRunsThroughItsWords()
    {
        using var e = AtTheBoard();
        var reader = new Reader(e);
        // The order is that of solving the case, because FundGone and LightOut must have been made
        // before they can be chosen. The reader looks after every choice, so passing states of the
        // board are read as well, and its complaints are judged together at the end.
        foreach (var piece in (string[])["Weight", "Friday", "Brake", "Print", "OldCall", "OldCall/Analyze/Reading0", "NewBook", "FundGone", "LightOut", "Debt"])
        {
            Choose(e, true, piece);
            reader.Read(Screen.Object);
        }
        reader.HasNoComplaint();
    }

    [Fact]
    public void ItHasTheKeysAgainAfterATalk()
    {
        using var e = AtTheBoard();
        // The talk takes place over the open board. Afterwards escape must close the board, which
        // shows that the keys have come back to it.
        e.Push(HelpPageTests.QuistSpeaks).ReadLines();
        e.Press("escape").Run(4);
        Assert.False(Screen.ReasoningView.Active);
    }

    [Fact]
    public void NobodyLeavesBeforeSheHasSaidWhatSheThinksOfIt()
    {
        using var e = AtTheBoard();
        // FindTheAnswer returns straight after the last click, so this escape falls between the
        // answer and what she says to it. Leaving then must neither lose Solved nor run it twice.
        FindTheAnswer(e);
        e.Press("escape").RunSeconds(1);
        e.ReadLines();
        e.Settle();
        Assert.Equal(1, Triggers(Solved));
    }

    /// <summary>In the moment in which the answer appears.</summary>
    [Fact]
    public void WhoClosesBeforeSheHasSaidWhatSheThinksOfItHearsItNextTime()
    {
        // Both sessions use this folder, so the second one starts from what the first had saved
        // when it was closed.
        using var data = new TempFolder();
        using (var e = AtTheBoard(data))
        {
            FindTheAnswer(e);
            e.RunSeconds(0.3);
            // Makes sure that the session is closed inside the short span in which the answer is
            // found but not yet spoken of. If the timing shifts, the test fails here and doesn't
            // pass for the wrong reason.
            Assert.True(Screen.UnderwayGraph!.IsAboutToTell);
            Closing.Close(e);
        }
        using var again = Start(data).ToLevel();
        var said = new List<string>();
        // Settle collects the lines that are said on the way. Single then fails both when she is
        // silent and when she repeats herself.
        again.Settle(said);
        Assert.Single(said, static line => line.StartsWith("Ida Marl: All the threads hold.", StringComparison.Ordinal));
        Assert.Equal(1, Triggers(Solved));
    }

    [Fact]
    public void AWrongPairIsAJokeAndCostsOnlyThatReading()
    {
        using var e = AtTheBoard();
        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading1");
        Choose(e, true, "Print");
        e.RunSeconds(1.5);
        Assert.Empty(Record.LineList);
        // What is ruled out is the reading Case + 17, noted on its clue Case + 14. The clue itself
        // stays free, so Reading0 can be tried with NewBook below.
        Assert.Equal([Case + 17], Record.FactorList.Find(factor => factor.ID == Case + 14)!.UncomposableAnalyzes);
        Assert.Equal(2, Record.FactorList.Find(factor => factor.ID == Case + 13)!.Statu);

        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading0");
        Choose(e, true, "NewBook");
        Assert.Contains(Record.AcquiredAnswers, answer => answer.AnswerID == Case + 22);
    }

    [Fact]
    public void AWrongPairThatIsSavedBeforeItsThreadsGoCostsNoClue()
    {
        using var e = AtTheBoard();
        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading1");
        // Clicked without the usual wait, and only three steps before the save, so that the wrong
        // pair is saved while its threads are still there. Choose would let 0.8 seconds pass
        // first.
        e.Click(Find("Print"));
        e.Run(3);
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
        e.UntilSaved();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle().Push(Opens).RunSeconds(2);
        Assert.Empty(Record.LineList);
        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading0");
        Choose(e, true, "NewBook");
        Join(e, true, "Brake", "Print");
        // The wrong pair left a result of its own, which counts beside the two right ones: 1 + 2 =
        // 3. That Brake joins Print also shows that Print wasn't used up by the wrong pair.
        Assert.Equal(3, Record.AcquiredAnswers.Count);
    }

    [Fact]
    public void WhatDoesNotGoTogetherIsRefusedAndTheFirstChoiceStays()
    {
        using var e = AtTheBoard();
        Choose(e, true, "Weight");
        // A plain click, because the refusal is read 0.2 seconds later and Tip is empty once it
        // has gone.
        e.Click(Find("Print"));
        e.RunSeconds(0.2);
        Assert.Equal("These two have never met.", Tip);
        e.RunSeconds(1);
        // Weight isn't chosen again. That Friday alone completes the pair shows that the refusal
        // left the first choice in place.
        Choose(e, true, "Friday");
        Assert.Single(Record.AcquiredAnswers);
    }

    [Fact]
    public void AClickPutsBackWhatSheHoldsOrShowsItsOtherReadings()
    {
        using var e = AtTheBoard();
        Choose(e, true, "Weight");
        Choose(e, true, "Weight");
        Assert.Null(Screen.UnderwayGraph!.BasicFactor);

        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading1");
        // Choosing the clue while one of its readings is held offers the readings again. Reading0
        // then takes the place of Reading1, which would not go with NewBook.
        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading0");
        Choose(e, true, "NewBook");
        Assert.Single(Record.AcquiredAnswers, static answer => answer.AnswerID == Case + 22);
    }

    [Fact]
    public void AReadingIsChosenInThePanelToo()
    {
        using var e = AtTheBoard();
        e.Mouse.MoveTo(Find("OldCall"));
        e.Run(2);
        // Row1 comes first so that Row0 has to replace it. NewBook makes Case + 22 with Reading0,
        // so the assert fails if the first row sticks.
        foreach (var row in (string[])["Row1", "Row0"])
        {
            e.Click(Screen.DetailView.AnalyzePanel.Need(row));
            e.RunSeconds(0.8);
        }
        Choose(e, true, "NewBook");
        Assert.Single(Record.AcquiredAnswers, static answer => answer.AnswerID == Case + 22);
    }

    [Fact]
    public void TheRightButtonFirstPutsBackWhatSheHolds()
    {
        using var e = AtTheBoard();
        Choose(e, true, "Weight");
        e.Mouse.MoveTo(Find("Print"));
        e.Run(2);
        e.Mouse.Click(1);
        e.RunSeconds(0.5);
        // Both halves matter: nothing is held any more, and the same click has not closed the
        // board as well.
        Assert.Equal((null, true), (Screen.UnderwayGraph!.BasicFactor, Screen.ReasoningView.Active));
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Gestures)]
    public void AResultTakenBackFreesWhatMadeItAndCanBeMadeAgain(Controls controls)
    {
        using var e = AtTheBoard().By(controls);
        Join(e, true, "Weight", "Friday");
        Join(e, true, "Brake", "Print");
        Join(e, true, "FundGone", "LightOut");
        Assert.Equal(3, Record.AcquiredAnswers.Count);

        // With the first inference goes the conclusion that was built on it.
        if (controls == Controls.Keys)
            e.Steer(Find("FundGone"));
        else
            Click(e, "FundGone");
        Player.Of(e).Hold("backspace");
        e.RunSeconds(1.5);
        Player.Of(e).Release("backspace");
        e.RunSeconds(0.5);
        // Three answers were there: FundGone, LightOut and their conclusion. Taking back FundGone
        // removes it and the conclusion, so Case + 21, which is LightOut, remains with its two
        // threads.
        Assert.Equal([Case + 21], Record.AcquiredAnswers.Select(answer => answer.AnswerID));
        Assert.Equal(["BrakeLight", "PrintLight"], Record.LineList);
        Join(e, true, "Weight", "Friday");
        // Joined the other way round than before, as the order within a pair must not matter.
        Join(e, true, "LightOut", "FundGone");
        Assert.Equal(3, Record.AcquiredAnswers.Count);
        // Making a result for the second time must not enter it twice. The count of distinct ids
        // equals the full count only when no id is repeated.
        Assert.Equal(Record.FactorList.DistinctBy(factor => factor.ID).Count(), Record.FactorList.Count);
    }

    [Theory]
    [InlineData("Weight")]
    [InlineData("OldCall", "OldCall/Analyze/Reading0")]
    public void AChoiceThatWasLeftHalfMadeIsFreeAfterALoad(params string[] chosen)
    {
        using var e = AtTheBoard();
        Array.ForEach(chosen, piece => Choose(e, true, piece));
        e.Click(Screen.CloseButton.Object);
        e.RunSeconds(0.5);
        e.UntilSaved();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle().Push(Opens).RunSeconds(1);
        // The same pieces are chosen once more after the load. If one were still held from before,
        // choosing it would put it back, and the partner below would find nothing to join.
        Array.ForEach(chosen, piece => Choose(e, true, piece));
        Choose(e, true, chosen.Length == 1 ? "Friday" : "NewBook");
        Assert.Single(Record.AcquiredAnswers);
    }

    [Fact]
    public void ItIsLeftAndLoadedWithoutLoss()
    {
        using var e = AtTheBoard();
        Join(e, true, "Brake", "Print");
        Leave(e);
        // Opened again after the save, so that the load happens with the board on the screen.
        e.UntilSaved().Push(Opens).RunSeconds(1);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        e.Push(Opens).RunSeconds(1);
        // The result and its thread are drawn separately, so both are checked after the load.
        Assert.True(Board.Need("Inferences/LightOut").Active && Board.Need("Line/BrakeLight").Active);
        Join(e, true, "Weight", "Friday");
        Join(e, true, "FundGone", "LightOut");
        // LightOut comes from the save, FundGone and the conclusion are made after it, which gives
        // three.
        Assert.Equal(3, Record.AcquiredAnswers.Count);
    }

    [Fact]
    public void WhatIsSaidOfTheChosenPieceChangesItsLanguageWhileTheBoardIsClosed()
    {
        using var e = AtTheBoard();
        Choose(e, true, "Friday");
        e.Click(Screen.CloseButton.Object);
        e.RunSeconds(0.5);
        e.RunSeconds(1);
        // The piece was described in the old language before the board was closed. Opening it
        // again must write title, state and tip anew and not show the words it had.
        GameSettingManager.Instance.DoLanguage(GameSettingManager.Language.German);
        e.Push(Opens).RunSeconds(1);
        Assert.Equal(["Kassensturz", "Noch nicht verbunden", "Und was gehört dazu?"],
            [Screen.DetailView.TextDetailTitle.Content, Screen.DetailView.TextStateInfo.Content, Screen.DetailView.TextOpeTipPositive.Content]);
    }

    private static SceneObject Board => Screen.UnderwayGraph!.Object;

    private static HeadlessSession AtTheBoard(TempFolder? data = null)
    {
        // The clues are given twice on purpose. The count of six below holds only if the second
        // time adds nothing.
        var e = Start(data).In(MailQuay).Push(GivesClues).Push(GivesClues).Push(Opens);
        e.RunSeconds(1);
        Assert.Equal(6, Record.FactorList.Count);
        return e;
    }

    /// <summary>
    /// Plays to the end of the case, but clicks the last piece without any wait. The caller gets
    /// the session at the moment the answer appears and decides what happens in it.
    /// </summary>
    private static void FindTheAnswer(HeadlessSession e)
    {
        Join(e, true, "Weight", "Friday");
        Join(e, true, "Brake", "Print");
        Choose(e, true, "OldCall");
        Choose(e, true, "OldCall/Analyze/Reading0");
        Choose(e, true, "NewBook");
        Join(e, true, "FundGone", "LightOut");
        Choose(e, true, "Debt");
        e.Click(Find("NobodyMeant"));
    }

    /// <summary>
    /// For two pieces without readings. The extra second lets the result appear, as the next call
    /// may already need it.
    /// </summary>
    private static void Join(HeadlessSession e, bool hasMouse, string first, string second)
    {
        Choose(e, hasMouse, first);
        Choose(e, hasMouse, second);
        e.RunSeconds(1);
    }

    // A finger can't point at a piece: its first tap selects it, and the next one acts on it.
    private static void Choose(HeadlessSession e, bool hasMouse, string piece)
    {
        if (hasMouse)
        {
            if (e.Mouse.IsFinger && Selection.Current != Find(piece))
                Click(e, piece);
            Click(e, piece);
        }
        else
        {
            e.Steer(Find(piece)).Press("e").RunSeconds(0.5);
        }
    }

    private static void Click(HeadlessSession e, string piece)
    {
        e.Click(Find(piece));
        e.RunSeconds(0.8);
    }

    /// <summary>
    /// Looks among clues, then inferences, then conclusions, and takes the first match. A piece may
    /// be a path, so "OldCall/Analyze/Reading0" leads to a reading below its clue. A name that is
    /// nowhere makes First throw, which ends the test.
    /// </summary>
    private static SceneObject Find(string piece) =>
        new[] { "Clews/", "Inferences/", "Conclusions/" }.Select(container => Board.Find(container + piece)).First(found => found is not null)!;

    /// <summary>
    /// A line counts as a thread only while it can be seen. One that is active but faded to an
    /// alpha of 0 is left out.
    /// </summary>
    private static List<SceneObject> Threads() =>
        Screen.UnderwayGraph!.Object.Need("Line").Children.Where(static line => line.ActiveInScene && line.Need<CanvasGroup>().Alpha > 0).ToList();

    /// <summary>
    /// The check belongs here because the tests go on to open the board again, which would prove
    /// little if it had never closed.
    /// </summary>
    private static void Leave(HeadlessSession e)
    {
        e.LeaveForGood().RunSeconds(1);
        Assert.False(Screen.ReasoningView.Active);
    }
}
