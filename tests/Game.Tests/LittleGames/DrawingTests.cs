/*
 * Checks the drawing table, where parts from her drawer are laid on sheets to build three things.
 * The tests cover which parts are used up, what happens to loose parts on leafing or leaving, and
 * how the help page and the brightness behave. Most open the puzzle directly, after
 * DrawingSolution has prepared the parts where they are needed, and then work through a mouse
 * hand. Sheets change with a click on Right, and lines may follow that have to be read before the
 * next move.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.LittleGames;

public sealed class DrawingTests
{
    private const int Table = 12002321, LampIsBuilt = 12002328, Built = 12002320;

    [Fact]
    public void TheTableIsSettledWhenAllThreeThingsHaveBeenBuilt()
    {
        const int OverTheDrawings = 12002323;
        using var e = Start().In(MailQuay);
        foreach (var thing in new[] { 0, 1, 2 })
        {
            // Checked ahead of each thing, so it holds with none, one and two of them built.
            Assert.False(SolvedPuzzles.Has(12002300));
            // The things count on from here: the second gets 12002328, which is LampIsBuilt, and
            // its event is 12002325.
            e.Tell(12002327 + thing, EventState.Activity);
            e.Push(12002324 + thing).Settle();
        }
        e.Push(OverTheDrawings).Settle();
        Assert.Equal((1, null), (Triggers(SolvedPuzzles.Remark), LittleGameViewEx.Instance!.Playing));
    }

    // What lies in her drawer is shown first. The mirror and the burner belong to the lamp, which is on the second sheet.
    [Fact]
    public void WrongPartsComeBackAndRightOnesAreUsedUp()
    {
        using var e = Start().In(MailQuay).Push(Table);
        // Presses through what comes first until the puzzle is open, but 20 times at most, so that
        // a puzzle that never opens can't hang the test.
        for (var presses = 0; presses < 20 && LittleGameViewEx.Instance!.Playing is null; presses++)
            e.Press("e").Run(20);
        e.ReadLines();
        var hand = new Hand(e, hasMouse: true);
        hand.Click("UICanvas/Right");
        e.ReadLines();

        // Two parts of which one does not belong to the lamp. After the wait all parts are back in
        // her hands and nothing counts as built.
        DrawingSolution.Build(hand, "Slot0", "Slot2");
        hand.Wait(2.5);
        Assert.Equal((DrawingSolution.Parts, 0), (CountParts(), Triggers(Built)));

        // Now the right pair. Slot2 is used a second time, which also shows that its part came
        // back from the failed try.
        DrawingSolution.Build(hand, "Slot3", "Slot2");
        hand.Wait(1);
        e.Press("e").RunSeconds(0.5);
        Assert.True(IsShown("Built"));
        PuzzleTests.Leave(e);
        e.Settle();
        // Exactly the two parts of the lamp are gone, and its event has come once.
        Assert.Equal((DrawingSolution.Parts - 2, 1, EventState.Activity), (CountParts(), Triggers(Built), StateOf(LampIsBuilt)));
    }

    [Fact]
    public void WhoeverLeavesAnotherSheetIsToldThatWhatIsBuiltStays()
    {
        using var e = Start().In(MailQuay);
        var solution = new DrawingSolution();
        solution.Prepare();
        LittleGameManager.Instance.OpenGame(12002300);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        solution.Play(hand);
        hand.Wait(1);
        e.Press("e").RunSeconds(0.5);
        hand.Click("UICanvas/Right");
        hand.ReadLines();
        // The first sheet is finished and closed to doubt, so it is this loose part on the next
        // one that makes leaving a question.
        hand.Drag(hand.Find("ItemView/Slot0"), DrawingSolution.Sheet(hand).Need("Content/Part1"));
        Assert.True(HalfwayPuzzleTests.AskToLeave(e));
    }

    [Fact]
    public void LeafingOnTakesThePartsOffTheSheet()
    {
        using var e = Start().In(MailQuay);
        new DrawingSolution().Prepare();
        LittleGameManager.Instance.OpenGame(12002300);
        e.ReadLines();
        var hand = new Hand(e, hasMouse: true);
        hand.Drag(hand.Find("ItemView/Slot0"), DrawingSolution.Sheet(hand).Need("Content/Part1"));
        // The same slot is looked at before and after leafing: it can't be dragged while its part
        // lies on the sheet, and it can again once the sheet is changed.
        var slot = hand.Find("ItemView/Slot0").Need<DragItem>();
        Assert.False(slot.CanDrag);
        hand.Click("UICanvas/Right");
        e.ReadLines();
        Assert.True(slot.CanDrag);
    }

    [Fact]
    public void APartThatIsPutBackWhereItLayCanStillBeTakenOff()
    {
        using var e = Start().In(MailQuay);
        new DrawingSolution().Prepare();
        LittleGameManager.Instance.OpenGame(12002300);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        var part = DrawingSolution.Sheet(hand).Need("Content/Part1");
        hand.Drag(hand.Find("ItemView/Slot0"), part);
        // Done with single mouse steps, because the state in the middle of the drag has to be
        // looked at before the button is let go.
        e.Mouse.MoveTo(part);
        e.Run(2);
        e.Mouse.Down();
        e.Run(2);
        e.Mouse.MoveTo(hand.Find("ItemView/Slot0"));
        e.Run(2);
        // While the part is carried there is nothing to take off, so the mark is hidden. It has to
        // return when the part is dropped on its old place.
        Assert.False(part.Need("Unload").Active);
        e.Mouse.MoveTo(part);
        e.Run(2);
        e.Mouse.Up();
        e.Run(4);
        Assert.True(part.Need("Unload").Active);
    }

    [Fact]
    public void AfterTheFirstThoughtComesItsHelpPageAndGoesWithIt()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(12002300);
        e.RunSeconds(2);
        // Escape goes to the first thought and not to the game. Had it reached the game, the
        // question whether to leave would be open instead of the help.
        e.Press("escape", "e").RunSeconds(0.6);
        Assert.Equal((true, false), (HelpPanel.IsShown, CommonlyUseExitView.Instance!.IsOpening));
        LittleGameViewEx.ClosePuzzle();
        Assert.False(HelpPanel.IsShown);
    }

    // Its sheets are made while it fades in, and that must not keep the rest of it dark.
    [Fact]
    public void ItIsAsBrightTheSecondTime()
    {
        using var e = Start().In(MailQuay);
        for (var visits = 0; visits < 2; visits++)
        {
            LittleGameManager.Instance.OpenGame(12002300);
            e.ReadLines().RunSeconds(1);
            // Full opacity after the fade is required on both visits, and the second is the one
            // where leftovers of the first could spoil it.
            Assert.Equal(1, new Hand(e, hasMouse: true).Find("Sheet").Need<SpriteRenderer>().Color.A);
            LittleGameViewEx.ClosePuzzle();
            e.Settle();
        }
    }

    /// <summary>
    /// Adds up what she holds of the consecutive item numbers that begin at FirstPart. Parts lying
    /// loose on a sheet are not looked at.
    /// </summary>
    private static int CountParts() => Enumerable.Range(DrawingSolution.FirstPart, DrawingSolution.Parts).Sum(ItemModel.Instance.GetItemCount);
}
