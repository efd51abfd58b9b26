/*
 * Checks the puzzles in which things are looked at closely: the brass hand, the shadow machine,
 * the attic board, the rabbit and the thumb prints. The tests mostly ask that something happens
 * once, or that one press has one effect, such as turning a page or going back by a single step.
 * Open gives her the items, starts the puzzle and reads its first lines away. Tests that need
 * those lines, or a state that has to be set up differently, open their puzzle themselves.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class ExaminationTests
{
    private const int BrassHand = 12005700, HasReadTheGlove = 12005720, GoesAfterwards = 12005723, Glove = 12005741, GirlsHalf = 12001542;
    private const int ShadowMachine = 12009200, AtticBoard = 12006300, HeadIsRead = 12009231;
    private const int Rabbit = 12004080, CardIsFound = 12004090;
    private const int WhoseThumb = 12003200, SomePrint = 12003240;

    [Fact]
    public void TheHandGivesThePhotographOnceAndKeepsNothing()
    {
        using var e = Open(BrassHand, out var hand, Glove);
        hand.Click("Root/BG/TipButton/TipButton");
        hand.Click("ItemView/Slot1");
        e.RunSeconds(7);
        e.ReadLines().Settle();
        // Both events have come once, she has one half of the photograph, and the glove is still
        // hers after it was laid in the hand.
        Assert.Equal((1, 1, 1, 1), (Triggers(HasReadTheGlove), Triggers(GoesAfterwards), ItemModel.Instance.GetItemCount(GirlsHalf), ItemModel.Instance.GetItemCount(Glove)));

        LittleGameManager.Instance.OpenGame(BrassHand);
        e.RunSeconds(0.5);
        // On the second visit the text is there at once. Leaving again must not push either event
        // a second time.
        Assert.True(new Hand(e, hasMouse: true).Find("Root/TextView").Active);
        Leave(e);
        Assert.Equal((1, 1), (Triggers(HasReadTheGlove), Triggers(GoesAfterwards)));
    }

    [Fact]
    public void APageIsTalkedAboutOnce()
    {
        using var e = Open(ShadowMachine, out var hand);
        Assert.True(Read());
        Assert.Equal(EventState.Activity, Sleuth.StateOf(HeadIsRead));
        Assert.False(Read());

        // Opens and closes the page, then notes whether talk has started. That has to be noted
        // before the lines are read, because reading them shuts the dialogue view.
        bool Read()
        {
            hand.Click("Spots/Head");
            hand.Click("Pages/Head/Close");
            var isTalkedAbout = LittleGameDialogManager.Instance!.GameDialogView.Object.Active;
            e.ReadLines();
            return isTalkedAbout;
        }
    }

    [Fact]
    public void TheBoardCanBeReadBeforeAnythingIsChosen()
    {
        using var e = Open(AtticBoard, out var hand);
        // Pressed with no item chosen, and it is the sheet called Back that has to come up.
        hand.Press("e");
        e.RunSeconds(1);
        Assert.True(hand.Find("Sheets/Back").Active);
    }

    [Fact]
    public void AClickOnASheetOfTheBoardTurnsItsPages()
    {
        using var e = Open(AtticBoard, out var hand);
        hand.Click("Items/Keeper");
        e.RunSeconds(1);
        hand.Click("Sheets/Keeper/Sheet");
        Assert.True(hand.Find("Sheets/Keeper/Content/Page1").ActiveInScene);
        // The pause sets the two clicks apart. The first one turns to the page, the second finds
        // nothing more to turn and puts the sheets away.
        e.RunSeconds(0.5);
        hand.Click("Sheets/Keeper/Sheet");
        e.RunSeconds(0.5);
        Assert.False(hand.Find("Sheets").Active);
    }

    /// <summary>Pressed as long as a finger does: what answers the press and what answers the release must not both go back.</summary>
    [Theory]
    [InlineData(ShadowMachine, "Spots/Head", "Pages/Head")]
    [InlineData(AtticBoard, "Items/Ship", "Sheets/Ship")]
    public void BackPutsThePageAwayBeforeItLeaves(int puzzle, string thing, string page)
    {
        using var e = Open(puzzle, out var hand);
        hand.Click(thing);
        e.RunSeconds(1);
        Assert.True(hand.Find(page).Active);
        GoBack();
        // Closing a page can start some talk, as on the shadow machine. It is read away, or the
        // second escape would go to it instead of the puzzle.
        e.ReadLines();
        Assert.Equal((false, true), (hand.Find(page).Active, LittleGameViewEx.Instance!.Playing is not null));
        GoBack();
        Assert.Null(LittleGameViewEx.Instance.Playing);

        void GoBack()
        {
            e.Keys.Hold("escape");
            e.RunSeconds(0.1);
            e.Keys.Release("escape");
            e.RunSeconds(1);
        }
    }

    [Fact]
    public void TheRabbitIsAskedBeforeItIsSearched()
    {
        using var e = Open(Rabbit, out var hand);
        e.RunSeconds(1.2);
        // Clicks the spot of the trick without having asked the rabbit anything. The card must not
        // turn up, not even after three seconds.
        e.Mouse.MoveTo(Hand.PlaceOf(hand.Find("Trick/Spot")));
        e.Run(1);
        e.Mouse.Down();
        e.Run(3);
        e.Mouse.Up();
        e.RunSeconds(3);
        Assert.Equal(0, Triggers(CardIsFound));
    }

    [Fact]
    public void ThePressThatClosesTheFirstLineMeansNothingElse()
    {
        using var e = Start().In(MailQuay);
        // Opened without the helper, because that reads the first line away, and here the presses
        // themselves have to do it.
        LittleGameManager.Instance.OpenGame(Rabbit);
        e.RunSeconds(0.5);
        e.Press("e", "e");
        e.RunSeconds(0.3);
        Assert.False(VirtualPointer.IsInUse);
    }

    [Fact]
    public void TheStripNamesTheBackKeyForOneThingAtATime()
    {
        using var e = Start().In(MailQuay);
        // The print has to be hers before the puzzle opens.
        FingerprintDataModule.Instance.OnPrintObtain(SomePrint);
        LittleGameManager.Instance.OpenGame(WhoseThumb);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        Assert.Equal(("Leave", true), (WhatEscapeDoes(), hand.Find("Strip/Keys/Frame").Active));
        // With this press, Esc gets another meaning. The label must change and the hint for the
        // frame must go, so the strip does not offer both at once.
        e.Press("e").Run(2);
        Assert.Equal(("Another frame", false), (WhatEscapeDoes(), hand.Find("Strip/Keys/Frame").Active));
        // This takes back that choice and does not leave, so the strip has to say Leave once more.
        e.Press("escape").Run(2);
        Assert.Equal("Leave", WhatEscapeDoes());

        // Looks for the one text that reads Esc, goes up two levels to its entry and reads the
        // label there. Single throws if the key is named twice or not at all, which is part of the
        // test.
        string WhatEscapeDoes() =>
            hand.Find("Strip").AllBelow<Text>().Single(static text => text.Content == "Esc").Object.Parent!.Parent!.Need<Text>("Label").Content;
    }

    [Fact]
    public void APrintIsTakenOffAsItWasLaid()
    {
        const string Frames = "Record/Frames/";
        using var e = Start().In(MailQuay);
        Solution.Of(WhoseThumb).Prepare();
        LittleGameManager.Instance.OpenGame(WhoseThumb);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        e.RunSeconds(1);
        hand.Drag("Slips/Slip0", Frames + "Bet");
        Assert.Equal((0, 1, 0), Laid());
        // Pulling the print from one frame to another moves it and leaves no copy: the count goes
        // from (0, 1, 0) to (0, 0, 1).
        hand.Drag(Frames + "Bet/Print0", Frames + "Jory");
        Assert.Equal((0, 0, 1), Laid());
        // Any slip will do to take it off. This is not the one the print came from.
        hand.Drag(Frames + "Jory/Print0", "Slips/Slip5");
        Assert.Equal((0, 0, 0), Laid());

        // While prints are chosen, another frame can be.
        hand.Click(Frames + "Pell");
        hand.Click("Slips/Slip1");
        // Changes the frame between two prints, so the next slip goes to Bet while the one before
        // stays with Pell.
        hand.Click(Frames + "Bet");
        hand.Click("Slips/Slip2");
        Assert.Equal((1, 1, 0), Laid());

        (int, int, int) Laid() => (CountIn("Pell"), CountIn("Bet"), CountIn("Jory"));

        int CountIn(string frame) => hand.Find(Frames + frame).Need<PritntVerifyView>().LoadedPrintList.Count;
    }

    /// <summary>
    /// The items are given before the game opens, so the puzzle finds them when it starts. The
    /// caller owns the session and has to dispose of it; the hand works on that same session.
    /// </summary>
    private static HeadlessSession Open(int puzzle, out Hand hand, params int[] items)
    {
        var e = Start().In(MailQuay);
        foreach (var item in items)
            ItemModel.Instance.GainItem(item, 1);
        LittleGameManager.Instance.OpenGame(puzzle);
        hand = new(e.ReadLines(), hasMouse: true);
        return e;
    }

    private static void Leave(HeadlessSession e) => e.LeaveForGood().Settle();
}
