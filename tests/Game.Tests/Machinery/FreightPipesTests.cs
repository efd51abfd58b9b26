using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

public sealed class FreightPipesTests
{
    private const string Machine = "machines/pipes/pipes";
    private const int Delivered = 11095030;
    private const string NextWheel = "f", Turn = "e", Launch = "g", Leave = "escape";

    private static FreightPipelineGame Game => Need("FreightPipes").Need<FreightPipelineGame>();

    private static string Ways => string.Concat(Game._PipelineArrowList.Select(arrow => arrow.CurDirection.ToString()[0]));

    [Fact]
    public void EachWheelTurnsItsOwnArrowsAndOnlyOneWayLeadsToTheMiddleBasket()
    {
        using var e = Open();
        Assert.Equal("UUUDULRL", Ways);
        Press(e, Turn, Launch);
        Assert.Equal(("RRRDULDL", 0, true), (Ways, Triggers(Delivered), Game._IsCanControl));
        Press(e, Turn, NextWheel, Turn, NextWheel, Turn, Turn, Turn);
        Assert.Equal("LLLRRDLD", Ways);
        Press(e, Launch).Settle().RunSeconds(4);
        Assert.Equal((1, false), (Triggers(Delivered), IsShown("FreightPipes/View")));
        Assert.True(e.Settle() is not null && Sleuth.IsFree);
    }

    [Fact]
    public void LeavingKeepsTheArrowsAndGivesTheCameraBack()
    {
        using var e = Open();
        Press(e, Turn, Leave).RunSeconds(3);
        Assert.Equal((true, "RRRDULDL"), (Sleuth.IsFree, Ways));
        Assert.All(Game._PipelineArrowList, arrow => Assert.Equal(0, arrow.IsDebugging));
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
