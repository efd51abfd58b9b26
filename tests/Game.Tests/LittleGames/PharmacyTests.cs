/*
 * Plays the medicine puzzle and follows its ingredients between the bag, the bar of material
 * slots, and the mortar and beaker. Gain puts items into the bag, Open moves them to the bar and
 * returns a Hand that drags and taps, and Count and Held tell where an item is afterwards. Items
 * must therefore be gained before the bench is opened. The tests mostly ask whether anything is
 * lost or doubled when the player leaves, mixes wrongly or presses at an awkward moment; the last
 * one plays the timed bench.
 */
using static Duskwharf.PharmacyPropsInfo;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class PharmacyTests
{
    private const int Bench = 12001600, Teapot = 12001650, Medicine = 12001620;

    [Fact]
    public void TheHerbStaysOnTheBenchAndIsUsedUpOnce()
    {
        using var e = Start().In(MailQuay);
        Gain(HerbID);
        for (var visits = 0; visits < 2; visits++)
        {
            var hand = Open(e);
            // The herb has left the bag and lies in the first slot. The second visit finds the
            // same again, although the herb was in the mortar when the first one ended.
            Assert.Equal((0, HerbID), (Count(HerbID), First(hand)));

            // It is in the mortar when she leaves.
            hand.Drag("Materials/Slot0", "Utensils/Mortar");
            hand.Wait(1);
            Close(e);
        }

        Gain(HerbID);
        PharmacySolution.Grind(Open(e));
        // The herb on the bench was ground and the one gained later is still in the bag, so
        // opening does not take a second while one lies there. Only the next visit brings it to
        // the bar.
        Assert.Equal((1, 1), (Count(HerbID), Count(GrindHerbID)));
        Close(e);
        Assert.Equal(HerbID, First(Open(e)));
    }

    [Fact]
    public void WhatSheHasMadeStaysAndWhatLiesInTheBeakerComesBack()
    {
        using var e = Start().In(MailQuay);
        Array.ForEach([HerbID, SalineWaterID], Gain);
        var hand = Open(e);
        PharmacySolution.Grind(hand);
        // This item is in the beaker, not yet used, when she leaves. One of each afterwards means
        // that it came back and that the ground herb was kept.
        hand.Drag("Materials/Slot0", "Utensils/Beaker");
        hand.Wait(1);
        Assert.True(HalfwayPuzzleTests.AskToLeave(e));
        PuzzleTests.Leave(e);
        Assert.Equal((1, 1), (Count(GrindHerbID), Count(SalineWaterID)));
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Gestures)]
    public void WhoeverGrindsMayStillLeave(Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        Gain(HerbID);
        var hand = Open(e);
        hand.Drag("Materials/Slot0", "Utensils/Mortar");
        hand.Wait(1);
        hand.Tap("Utensils/Beaker");
        hand.Wait(0.5);
        // Makes sure that a process is under way, so that leaving is tried in its midst and not
        // before it.
        Assert.True(hand.Find("Bar").Active);
        PuzzleTests.Leave(e);
    }

    /// <summary>
    /// The puzzle closes by itself here. It must neither trigger Medicine, as if it were solved,
    /// nor keep the other ingredient.
    /// </summary>
    [Fact]
    public void WithoutTheHerbItClosesAndPaysNothing()
    {
        using var e = Start().In(MailQuay);
        Gain(SalineWaterID);
        Open(e);
        e.Settle();
        Assert.Equal((true, 0, 1), (LittleGameViewEx.Instance!.Playing is null, Triggers(Medicine), Count(SalineWaterID)));
    }

    [Fact]
    public void WhatDoesNotBelongTogetherStaysInTheBar()
    {
        using var e = Start().In(MailQuay);
        Array.ForEach([HerbID, SalineWaterID, AcidamideID], Gain);
        var hand = Open(e);
        hand.Drag("Materials/Slot1", "Utensils/Beaker");
        hand.Wait(1);
        // The bar has closed up after the first drag, so the second slot now holds the next item.
        // That one is refused and has to be back in its slot, free to be dragged again.
        hand.Drag("Materials/Slot1", "Utensils/Beaker");
        hand.Wait(1);
        Assert.Equal(AcidamideID, Held(hand, 1)?.ID);
        Assert.True(hand.Find("Materials/Slot1").Need<DragItem>().CanDrag);
    }

    [Fact]
    public void ThePressThatStartsAProcessTakesNothingAlong()
    {
        using var e = Start().In(MailQuay);
        Array.ForEach([HerbID, AcidamideID, EXMedicinePowderID], Gain);
        var hand = Open(e);
        FillBeaker(hand);
        e.Mouse.MoveTo(hand.Find("Materials/Slot0"));
        // The beaker is full and about to start, and this press lands on a material. If the drag
        // began as well, the item would still hang on the pointer once the card is closed.
        e.Mouse.Down();
        e.RunSeconds(1);
        e.Mouse.Up();
        e.RunSeconds(3);
        PharmacySolution.CloseCard(hand);
        e.Mouse.MoveTo(hand.Find("Utensils/Mortar"));
        e.Run(4);
        Assert.Equal((null, 1), (hand.Find("Drag").Need<DragItem>().BindData, Count(EXMixturePowderID)));
    }

    [Fact]
    public void EachMixtureIsStirred()
    {
        using var e = Start().In(MailQuay);
        Array.ForEach([HerbID, SalineWaterID, GrindHerbID, AcidamideID, EXMedicinePowderID], Gain);
        var hand = Open(e);
        // The order matters: the items were gained so that the first pair taken from the second
        // slot gives the first stirring and the next pair the other.
        foreach (var stirring in (string[])["Liquid1_Qte", "Liquid2_Qte"])
        {
            FillBeaker(hand);
            hand.Tap("Utensils/Beaker");
            hand.Until(() => hand.Find("Utensils/Beaker/View").Need<Animator>().State == stirring);
            hand.Wait(3);
            PharmacySolution.CloseCard(hand);
        }
    }

    /// <summary>
    /// Escape comes while the filled beaker is about to start. The question about leaving must win,
    /// and no mixture may have been made behind it four seconds later.
    /// </summary>
    [Fact]
    public void WhoeverWantsToLeaveStartsNothing()
    {
        using var e = Start().In(MailQuay);
        Array.ForEach([HerbID, AcidamideID, EXMedicinePowderID], Gain);
        FillBeaker(Open(e));
        e.Keys.Hold("escape");
        e.Run(6);
        e.Keys.Release("escape");
        e.RunSeconds(4);
        Assert.Equal((true, 0), (CommonlyUseExitView.Instance!.IsOpening, Count(EXMixturePowderID)));
    }

    [Fact]
    public void WhenTheClockHasRunOutAllBeginsAnew()
    {
        using var e = Start().In(MailQuay);
        var hand = Open(e, Teapot);
        var (bar, clock) = (hand.Find("Bar"), hand.Find("Clock/Time").Need<Text>());
        TimedPharmacySolution.FinishProcess(hand);
        Assert.True(hand.Find("Processes/Grinding").Need<PharmacyProcessGamePlay>().IsProcessCompleted);

        // Nobody holds the marker back. At the right end it still can be pushed.
        hand.Until(IsAtTheEnd);
        e.Press("e");
        // One press pushes the marker back from the right end, so it is not stuck there.
        Assert.False(IsAtTheEnd());
        hand.Until(() => clock.Content == "00 : 00");
        Assert.True(IsAtTheEnd());
        // The clock jumps from zero back to its full forty seconds. With it the marker returns to
        // the left half and the finished grinding counts as not done.
        hand.Until(() => clock.Content == "00 : 40");
        Assert.True(bar.Need("Indicator").Position.X < bar.Position.X);
        Assert.False(hand.Find("Processes/Grinding").Need<PharmacyProcessGamePlay>().IsProcessCompleted);

        // The track's right edge is the limit; the hundredth allows for rounding.
        bool IsAtTheEnd() => bar.Need("Indicator").Position.X > bar.Need<SpriteRenderer>("Track").Bounds.Max.X - 0.01f;
    }

    private static void Gain(int item) => ItemModel.Instance.GainItem(item, 1);

    private static int Count(int item) => ItemModel.Instance.GetItemCount(item);

    /// <summary>
    /// Takes from the second slot twice, because the bar closes up after the first drag. With herb,
    /// acidamide and medicine powder in the bar, the herb stays and the other two go in.
    /// </summary>
    private static void FillBeaker(Hand hand)
    {
        for (var powders = 0; powders < 2; powders++)
        {
            hand.Drag("Materials/Slot1", "Utensils/Beaker");
            hand.Wait(1);
        }
    }

    /// <summary>
    /// Lines spoken at the opening are read first, since they would otherwise stand between the
    /// hand and the bench.
    /// </summary>
    private static Hand Open(HeadlessSession e, int game = Bench)
    {
        LittleGameManager.Instance.OpenGame(game);
        e.ReadLines();
        return new(e, hasMouse: true);
    }

    /// <summary>
    /// Closes at once, without the question that leaving by the keys may bring up.
    /// </summary>
    private static void Close(HeadlessSession e)
    {
        LittleGameViewEx.ClosePuzzle();
        e.Settle();
    }

    private static int? First(Hand hand) => Held(hand, 0)?.ID;

    /// <summary>
    /// Gives null for an empty slot, so a missing item fails the comparison instead of throwing.
    /// </summary>
    private static ItemDefine? Held(Hand hand, int slot) => hand.Find("Materials/Slot" + slot).Need<DragItem>().BindData?.GetData<ItemDefine>();
}
