/*
 * Plays the freight pipe puzzle through a headless session and compares what the game shows and
 * triggers. Open enters the machine hall and works the panel, Press sends keys with a short run
 * after each, and Ways condenses the arrows into one string, so that a whole board is a single
 * comparison. The static lookups go to the running session, so a test opens one before it reads
 * them. SendThePost solves the board from any setting and is internal, so other test classes can
 * call it.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class FreightPipesTests
{
    private const string Machine = "machines/pipes/pipes";
    private const int Delivered = 11095030;
    private const string NextWheel = "f", Turn = "e", Launch = "g", Leave = "escape";

    private static FreightPipelineGame Game => Need("FreightPipes").Need<FreightPipelineGame>();

    /// <summary>
    /// One letter for each arrow, in list order. A turn takes U to R, R to D, D to L and L to U.
    /// </summary>
    private static string Ways => string.Concat(Game._PipelineArrowList.Select(arrow => arrow.CurDirection.ToString()[0]));

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void EachWheelTurnsItsOwnArrowsAndOnlyOneWayLeadsToTheMiddleBasket(Controls controls)
    {
        using var e = Open().By(controls);
        Assert.Equal("UUUDULRL", Ways);
        // The first wheel moves arrows 0, 1, 2 and 6, so UUUDULRL becomes RRRDULDL. A launch on
        // this board delivers nothing and hands control back.
        Press(e, Turn, Launch);
        Assert.Equal(("RRRDULDL", 0, true), (Ways, Triggers(Delivered), Game._IsCanControl));
        // A second turn brings arrow 6 to L. The next wheel turns 0, 1, 2 and 4 once, the third
        // turns 3, 5 and 7 three times, which gives LLLRRDLD.
        Press(e, Turn, NextWheel, Turn, NextWheel, Turn, Turn, Turn);
        Assert.Equal("LLLRRDLD", Ways);
        Press(e, Launch).Settle().RunSeconds(4);
        Assert.Equal((1, false), (Triggers(Delivered), IsShown("FreightPipes/View")));
        Assert.True(e.Settle() is not null && Sleuth.IsFree);
    }

    [Theory]
    [InlineData(-0.3f)]
    [InlineData(0.3f)]
    public void WhoStandsBeforeTheWheelsStepsAsideToWorkThem(float from)
    {
        using var e = Open();
        e.Press("escape").Settle();
        var panel = Need("FreightPipes/Stand").Position.X;
        e.At(panel + from).Do("Operate").RunSeconds(2);
        Assert.True(IsShown("FreightPipes/View"));
        Assert.True(Math.Abs(Ida.GetPosition().X - panel) > 0.7f);
    }

    [Fact]
    public void AButtonInTheLevelSendsTheFreightToo()
    {
        using var e = Open();
        Press(e, Turn, Turn, NextWheel, Turn, NextWheel, Turn, Turn, Turn);
        e.Make("<object><FreightLaunchButton/></object>", Game.Object).Need<FreightLaunchButton>().OnPointerDown(null!);
        e.Settle().RunSeconds(4);
        Assert.Equal(1, Triggers(Delivered));
    }

    [Fact]
    public void LeavingKeepsTheArrowsAndGivesTheCameraBack()
    {
        using var e = Open();
        Press(e, Turn, Leave).RunSeconds(3);
        Assert.Equal((true, "RRRDULDL"), (Sleuth.IsFree, Ways));
        Assert.All(Game._PipelineArrowList, arrow => Assert.Equal(0, arrow.IsDebugging));
    }

    /// <summary>Left at any moment, also while the camera is on its way, she is free; and the right way can be set from any other.</summary>
    [Fact]
    public void WhateverWasTriedBeforeThePostArrives()
    {
        using var e = Open();
        // The fixed seed keeps the visits repeatable. A delivery during one of them would spoil
        // the final count of 1.
        var luck = new Random(1);
        for (var visit = 0; visit < 12; visit++)
        {
            if (!Game._IsCanControl)
                e.Do("Operate").Run(luck.Next(90));
            Press(e, luck.GetItems([Turn, Turn, NextWheel, Launch], luck.Next(8)));
            e.Press(Leave).Settle();
        }
        e.Do("Operate");
        SendThePost(e).Settle();
        Assert.Equal((1, true), (Triggers(Delivered), Sleuth.IsFree));
    }

    /// <summary>From the open panel. Each wheel has one arrow that no other turns.</summary>
    internal static HeadlessSession SendThePost(HeadlessSession e)
    {
        foreach (var (wheel, arrow, way) in (List<(string, int, Direction)>)[("Red", 6, Direction.Left), ("Brass", 4, Direction.Right), ("Blue", 3, Direction.Right)])
        {
            // Stops when the focus reaches the named wheel, so the name must match an object. From
            // the first board the three wheels need two, one and three turns.
            while (Game.CurFocusKnob!.Object.Name != wheel)
                Press(e, NextWheel);
            while (Game._PipelineArrowList[arrow].CurDirection != way)
                Press(e, Turn);
        }
        return Press(e, Launch);
    }

    // A key of the strip flashes before it acts.
    private static HeadlessSession Press(HeadlessSession e, params string[] keys)
    {
        foreach (var key in keys)
            e.Press(key).RunSeconds(0.1);
        return e;
    }

    private static HeadlessSession Open()
    {
        var e = MachineHall.Enter(Machine).At(9.25f).Do("Operate");
        e.RunSeconds(1.5);
        return e;
    }
}
