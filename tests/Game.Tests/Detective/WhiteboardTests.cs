/*
 * Plays the whiteboard game in a headless session and checks saving halfway, putting words down
 * and double clicks. A Hand with limited MovesLeft plays the known solution until it throws
 * StoppedHalfway, which leaves the board at a chosen point: Reading moves find the words, and each
 * link after that takes two more. Open starts the board and needs a session that is already in a
 * level.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Detective;

public sealed class WhiteboardTests
{
    // Ten clicks a card, and the words.
    private const int Board = 12006350, Solved = Board + 20, Reading = 5 * 10 + 1;

    /// <summary>
    /// Single throws unless the archive holds exactly one game's record, so this is for use once
    /// the board has been started.
    /// </summary>
    private static WhiteBoardClueGameData Record => PlayerSys.Instance.Archive!.WhiteBoardClueGameData!.GameList.Single();

    [Fact]
    public void AHalfDrawnBoardComesBackAsItWasAndCanBeFinished()
    {
        using var e = Start().In(MailQuay);
        var solution = Solution.Of(Board);
        Open(e);

        // After the words come two of the five links.
        const int TwoLinks = 4;
        // A link is a word and then a card, so 51 moves for reading and 4 more stop the play with
        // two links drawn.
        Assert.Throws<StoppedHalfway>(() => solution.Play(new Hand(e, hasMouse: true) { MovesLeft = Reading + TwoLinks }));
        Assert.Equal(2, Record.CompletedLineList.Count);
        e.LeaveForGood().Settle();
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
        e.UntilSaved();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();

        Open(e);
        var hand = new Hand(e, hasMouse: true);
        Assert.Equal(2, hand.Find("Lines").Children.Count(static line => line.Active));
        hand.Click("Strip/Keys/Words");
        // These are the three links still missing. The number is the word's place among the card's
        // keywords, so Bet with 1 means its second word.
        foreach (var (from, word, to) in ((string, int, string)[])[("Pell", 0, "Clock"), ("Clock", 0, "Bet"), ("Bet", 1, "Slip")])
        {
            hand.Click(hand.Find($"Cards/{from}/Keywords").Children[word]);
            hand.Click("Cards/" + to);
        }
        e.RunUntilEnded().Settle();
        Assert.Equal(1, Triggers(Solved));

        // Its record is complete, so it is done as soon as it has been seen.
        Open(e);
        e.RunSeconds(1);
        e.RunUntilEnded().Settle();
        Assert.Equal(2, Triggers(Solved));
    }

    // The focus also goes over the word's own card, and back.
    [Fact]
    public void AWordCanBePutDownFromAnyCard()
    {
        using var e = Start().In(MailQuay);
        Open(e);
        Assert.Throws<StoppedHalfway>(() => Solution.Of(Board).Play(new Hand(e, hasMouse: true) { MovesLeft = Reading }));
        e.Press("e", "right", "e");
        // Three steps right and three left cancel out, as do down and up, so the focus passes over
        // other cards and ends where it began.
        foreach (var key in (string[])["right", "right", "left", "left", "left", "right", "down", "up"])
            e.Press(key);
        e.Press("escape", "escape").RunSeconds(0.5);
        e.Settle();
    }

    [Fact]
    public void ADoubleClickTakesAWordOrJoinsItAndLeavesNoneInHand()
    {
        using var e = Start().In(MailQuay);
        Open(e);
        var hand = new Hand(e, hasMouse: true) { MovesLeft = Reading };
        Assert.Throws<StoppedHalfway>(() => Solution.Of(Board).Play(hand));
        var (game, chips) = (hand.Board.Need<WhiteBoardFinishingClueGame>(), hand.Find("Cards").AllBelow<ClueKeywordView>());
        var word = chips[1];
        e.ClickQuickly(word.Object).RunSeconds(0.5);
        // The first click takes the word, and the second must neither put it back nor count as
        // choosing a target. So this word alone is out of its normal state.
        Assert.Equal([word], chips.FindAll(static chip => chip.ViewStatus != ClueKeywordView.Status.Normal));
        Assert.Null(game._RepairTargetClueItem);

        // A click on nothing puts it back.
        e.ClickQuickly(new Vector2(1900, 1060), times: 1).RunSeconds(0.5);
        Assert.Null(game.TryRepairdKeywordView);

        e.ClickQuickly(word.Object).RunSeconds(0.5);
        // The partner is another chip with the same KeywordID. The first click joins the two, and
        // the second must not take a word up again, so nothing is in hand and the chips are back
        // to normal.
        e.ClickQuickly(chips.Find(chip => chip != word && chip.KeywordID == word.KeywordID)!.Object).RunSeconds(0.5);
        Assert.Equal((true, null, true), (word.IsRepaird, game.TryRepairdKeywordView, InputControl.IsOnTop(game.Object)));
        Assert.All(chips, static chip => Assert.Equal(ClueKeywordView.Status.Normal, chip.ViewStatus));
        e.LeaveForGood().Settle();
    }

    /// <summary>
    /// The lines that come with the board are read through before the caller makes a move.
    /// </summary>
    private static void Open(HeadlessSession e)
    {
        LittleGameManager.Instance.OpenGame(Board);
        e.ReadLines();
    }
}
