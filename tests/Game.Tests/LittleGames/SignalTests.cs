/*
 * Tests the phone puzzles and a switch box in MailQuay, above all when lines are said and when the
 * closing event fires. The games are opened by their row ID through LittleGameManager, and a Hand
 * made after the opening lines plays them with the mouse. Results are read from the dialog view,
 * from the open state of the puzzle and from the number of times an event was triggered.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class SignalTests
{
    private const int LevsPhone = 12006900;

    [Fact]
    public void WhatIsThoughtOfAMessageIsSaidAlsoBackInTheList()
    {
        using var e = Start().In(MailQuay).Settle();
        var hand = OpenAMessage(e);
        // Her line has to come while the list is shown, since the helper has already gone back
        // from the page.
        e.RunSeconds(3);
        Assert.True(LittleGameDialogManager.Instance!.GameDialogView.Object.Active);
        e.ReadLines();
        Assert.True(hand.Board.Need<PhoneGame>().CloseBtn!.Interactable);
    }

    [Fact]
    public void WhoeverHasPutThePhoneDownThinksNoMoreOfIt()
    {
        using var e = Start().In(MailQuay).Settle();
        OpenAMessage(e);
        // Five seconds are longer than the three after which the line shows in the test above, so
        // a line still pending would be seen.
        e.LeaveForGood().RunSeconds(5);
        Assert.Equal((true, false), (Sleuth.IsFree, LittleGameDialogManager.Instance!.GameDialogView.Object.Active));
    }

    /// <summary>Also if she has nothing to say to one of them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverBeginsWithTheLastMessageStillReadsTheOthers(bool allHaveLines)
    {
        const int PellsPhone = 12006700, AllIsRead = 12006720;
        using var e = Start().In(MailQuay).Settle();
        LittleGameManager.Instance.OpenGame(PellsPhone);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        // Without a dialog ID page 1 has no line to start, yet reading it must count like the
        // others.
        if (!allHaveLines)
            hand.Board.Need<PhoneMessageView>("Pages/Page1").DialogID = 0;
        // The last message comes first, so reaching it can't be what ends the game.
        foreach (var message in (int[])[3, 1, 2])
        {
            // Checked before each message: the phone is still open and the event hasn't fired,
            // even with two of three read.
            Assert.Equal((true, 0), (PuzzlePlaying.IsOpen, Triggers(AllIsRead)));
            hand.Click($"List/Item{message}");
            hand.Click($"Pages/Page{message}/Back");
            e.ReadLines().RunSeconds(1);
        }
        e.ReadLines().RunSeconds(2);
        Assert.Equal((false, 1), (PuzzlePlaying.IsOpen, Triggers(AllIsRead)));
    }

    [Fact]
    public void APhoneThatAsksBeforeItHangsUpTakesHerAnswer()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(12004900);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        var question = Templates.Make(Resources.Load<Template>("hud/question")!, hand.Board).Need<LittleGameExitView>();
        // Hidden until HangUp asks, because the board gets this view only here and not from its
        // own template.
        question.Object.Active = false;
        hand.Board.Need<PhoneMessageGame>().OutUI = question;
        hand.Click("Root/ButtonParent/Calls/Call1");
        e.ReadLines();
        // No comes first and must leave the call open, so that the same call can then be ended by
        // yes.
        foreach (var (answer, isOpen) in new[] { (question.NegativeButton!, true), (question.PositiveButton!, false) })
        {
            hand.Click("HangUp");
            e.Click(answer.Object);
            e.RunSeconds(1);
            Assert.Equal(isOpen, hand.Find("Root/MessageParent").Active);
        }
    }

    [Fact]
    public void ASwitchBoxWithoutALastLinePaysOnce()
    {
        const int Box = 900032, Pay = 12000820;
        using var e = Start().In(MailQuay).Settle();
        // A row of its own, with an opening line and an event to pay. The tables are written and
        // analyzed again so that the manager can find it by ID.
        DataConfigContainer.Tables.LittleGame.Add(new() { ID = Box, Type = LittleGameType.Game_SwitchBox, DialogTextList = { 12000810 }, SuccTriggerEvent = { Pay } });
        DataConfigContainer.AnalyzeConfig(TableFile.Write(DataConfigContainer.Tables));
        LittleGameManager.Instance.OpenGame(Box);
        // The new row has no Solution class, so the moves for 12000800 are borrowed.
        Solution.Of(12000800).Play(new(e.ReadLines(), hasMouse: true));
        e.RunSeconds(5);
        Assert.Equal((true, 1), (LittleGameViewEx.Instance!.Playing is null, Triggers(Pay)));
    }

    // Its line comes some seconds later.
    private static Hand OpenAMessage(HeadlessSession e)
    {
        // Returns with the list in view again and the phone still open.
        LittleGameManager.Instance.OpenGame(LevsPhone);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        hand.Click("List/Item2");
        hand.Click("Pages/Page2/Back");
        return hand;
    }
}
