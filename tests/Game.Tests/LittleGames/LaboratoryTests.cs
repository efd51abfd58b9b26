/*
 * Tests the puzzles of the laboratory: mixing liquids in cups, lifting goods with a hoist,
 * choosing among records, and taking fingerprints. The mixtures are set up directly through Fill
 * and poured with Pop, whereas the others are worked by keys and double clicks. Open starts a
 * session, opens the puzzle and returns its board, and OpenHoist goes on past the choice of a
 * crate. Several tests guard against a second click reaching what lay behind a page that the first
 * click closed.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class LaboratoryTests
{
    private const int Siphon = 12000400, Hoist = 12002800, Records = 12002700, Power = 220494;

    /// <summary>
    /// The first four mixtures make 4 in all, so among them the parts alone decide. The last two
    /// make 3.75 and 7.
    /// </summary>
    [Theory]
    [InlineData(2.5f, 1, 0.5f, true)]
    [InlineData(2.25f, 1.25f, 0.5f, true)]
    [InlineData(2, 1, 1, false)] // Too much violet,
    [InlineData(4, 0, 0, false)] // only blue,
    [InlineData(2.5f, 1, 0.25f, false)] // too little,
    [InlineData(4, 2, 1, false)] // and too much.
    public void AMixtureIsRightInItsAmountAndInItsParts(float blue, float green, float violet, bool isRight)
    {
        using var e = Open(Siphon, out var board);
        var cups = board.AllBelow<CupConfig>();
        // The first cup starts empty and collects the other three.
        Fill(cups[0], default, 0);
        foreach (var (cup, liquid, amount) in new[] { (1, ChemicalWaterColorEnum.Blue, blue), (2, ChemicalWaterColorEnum.Green, green), (3, ChemicalWaterColorEnum.Violet, violet) })
        {
            Fill(cups[cup], liquid, amount);
            cups[cup].Pop(cups[0]);
        }
        Assert.Equal(isRight, board.Need<ChemicalGame>().IsComplate(cups[0]));
    }

    [Fact]
    public void OnlyWhatFitsIsPouredAndItKeepsItsProportions()
    {
        using var e = Open(Siphon, out var board);
        var cups = board.AllBelow<CupConfig>();
        Fill(cups[0], ChemicalWaterColorEnum.Green, 4, size: 7);
        Fill(cups[1], ChemicalWaterColorEnum.Blue, 5);
        Fill(cups[2], default, 0);
        // The cup holds 4 of 7, so 3 of the 5 blue go in and 2 stay behind.
        cups[1].Pop(cups[0]);
        Assert.Equal((7, 2), (cups[0].CurVolume, cups[1].CurVolume));
        // All 7 fit into the empty cup of 9, and arrive as the 3 blue and 4 green that were mixed.
        cups[0].Pop(cups[2]);
        Assert.Equal((0, 3, 4), (cups[0].GreenWater, cups[2].BlueWater, cups[2].GreenWater));
    }

    [Fact]
    public void WithoutPowerTheHoistCanOnlyBeLeft()
    {
        using var e = Start().In(MailQuay);
        // Has to come before the puzzle is opened. The other tests of the hoist keep the state
        // that Start gives it.
        EventModel.Instance.SetEventState(Power, EventState.InActivity);
        var board = Open(e, Hoist);
        Assert.True(board.Need("Canvas/DisableTip").Active);
        Assert.False(board.Need("Canvas/Goods").Active);
        // With the choice of crates hidden, the confirm key has nothing to confirm and raises the
        // question whether to leave.
        e.Press("e").RunSeconds(0.5);
        Assert.True(CommonlyUseExitView.Instance!.IsOpening);
    }

    [Fact]
    public void GoodsStandStillAndNothingHeavyRestsOnThem()
    {
        using var e = OpenHoist(out var board);
        var goods = board.Need("Goods").AllBelow<GoodsTransportGoods>();
        var places = goods.ConvertAll(one => one.Object.Position);
        e.RunSeconds(2);
        // Two seconds are enough for goods to sink or slide if the stack were not at rest from the
        // start.
        Assert.Equal(places, goods.ConvertAll(one => one.Object.Position));

        // The keg would crush the hat box, so it comes up again.
        foreach (var key in (string[])["right", "e", "left", "e"])
            e.Press(key).RunSeconds(4);
        Assert.Equal("Keg", board.Need<GoodsTransportHook>("Hook").CurrentGoods?.Object.Name);
        Assert.Equal(LocalizationManager.Instance.GetCurLocal(12002805), board.Need<Text>("Canvas/Tips/Text").Content);
    }

    /// <summary>Behind the crates that she may choose from lie the hatches.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void ADoubleClickOnAPageMovesNothingBehindIt(int crate)
    {
        using var e = Open(Hoist, out var board);
        e.ReadLines();
        var hook = board.Need("Hook").Position;
        // The first click closes the page. If the second reached a hatch behind it, the hook would
        // have left its place within the three seconds.
        e.ClickQuickly(board.Need($"Canvas/Goods/Choice{crate}")).RunSeconds(3);
        Assert.Equal((false, hook), (board.Need("Canvas/Goods").ActiveInScene, board.Need("Hook").Position));
    }

    /// <summary>Behind the button that puts the help away lies what would be brushed.</summary>
    [Fact]
    public void ADoubleClickOnTheHelpTakesNoBrush()
    {
        const int PrintsOnTheBrake = 12003600;
        using var e = Open(PrintsOnTheBrake, out _);
        e.ReadLines().Press("h").RunSeconds(0.5);
        e.ClickQuickly(HelpPanel.Instance!.Object.GetBelow<HelpPanelView>()!.closeBtn.Object).RunSeconds(0.5);
        // The mode must still be the one from before the help: a click that went through to a
        // brush would have changed it.
        Assert.Equal((false, CollectFingerprint.InputMode.QTE), (HelpPanel.IsShown, Shown<CollectFingerprint>().Single().MyInputMode));
    }

    [Fact]
    public void ADoubleClickOnAHatchIsOne()
    {
        using var e = OpenHoist(out var board);
        e.ClickQuickly(board.Need("Windows/Window2")).RunSeconds(10);
        // A hook that still carries goods after ten seconds shows that the second click did not
        // make it put them down again.
        Assert.NotNull(board.Need<GoodsTransportHook>("Hook").CurrentGoods);
    }

    [Fact]
    public void AHookThatFindsNoFloorGivesControlBack()
    {
        using var e = OpenHoist(out var board);
        // With both gone, the hook meets nothing on its way down.
        board.Need("Floor").Active = board.Need("Goods").Active = false;
        e.Press("e").RunSeconds(1);
        // The miss is reported as exactly one error, which must not keep the hook from taking the
        // next order.
        Assert.Contains("错误的位置", Assert.Single(e.Errors()));
        e.Press("right").RunSeconds(1.5);
        // That the hook stands over the second hatch proves that the key was obeyed.
        Assert.Equal(board.Need("Windows").Child(1).Position.X, board.Need("Hook").Position.X, 0.01);
    }

    [Fact]
    public void TheRecordThatWasReadIsChosenAgain()
    {
        using var e = Open(Records, out _);
        for (var i = 0; i < 12; i++)
            e.Press("down").RunSeconds(0.1);
        var chosen = Selection.Current;
        Assert.Equal(12002753, chosen!.Need<Case>().MyDef!.NameID);
        e.Press("e").RunSeconds(0.3);
        // Reading a record clears the selection, so the one chosen before has to be remembered for
        // the way back.
        Assert.Null(Selection.Current);
        e.Press("escape").RunSeconds(0.3);
        Assert.Equal(chosen, Selection.Current);
    }

    /// <summary>
    /// Init comes last, after the liquid, amount and size that the cup is to start with. An empty
    /// cup is made with the default liquid and an amount of 0.
    /// </summary>
    private static void Fill(CupConfig cup, ChemicalWaterColorEnum liquid, float amount, float size = 9)
    {
        (cup.WaterColor, cup.CurVolume, cup.CupVolume) = (liquid, amount, size);
        cup.Init(Color.White, Color.White, Color.White);
    }

    private static HeadlessSession OpenHoist(out SceneObject board)
    {
        var e = Open(Hoist, out board);
        // The choice of crates comes first and would take the keys meant for the hook, so it is
        // settled here.
        foreach (var key in (string[])["right", "right", "e"])
            e.Press(key).RunSeconds(1.5);
        return e;
    }

    private static HeadlessSession Open(int puzzle, out SceneObject board)
    {
        var e = Start().In(MailQuay);
        board = Open(e, puzzle);
        return e;
    }

    private static SceneObject Open(HeadlessSession e, int puzzle)
    {
        LittleGameManager.Instance.OpenGame(puzzle);
        e.ReadLines();
        // The board is whatever object carries the component that starts the puzzle, so this works
        // for any of them.
        return ((Component)Scene.FindAny("LittleGames")!.GetBelow<IStartLittleGame>()!).Object;
    }
}
