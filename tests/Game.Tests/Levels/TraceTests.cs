/*
 * Opens puzzles straight from code and checks what solving or handling them changes among the
 * objects of the level. The first test looks for the traces before the puzzle, after it and after
 * a load, and the second plays a balance with either keys or mouse.
 */
using Duskwharf.Tests.LittleGames;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

/// <summary>What she does in a puzzle is seen in the place where it stands, and still there after a load.</summary>
public sealed class TraceTests
{
    [Theory]
    [InlineData(DryAnchor, 12004700, "BottlePlacing/RumCell/Rum", "BottlePlacing/Hidden/Stone")]
    [InlineData(PowerHouse, 12005800, "HallOrYard/Yard/Lit")]
    [InlineData(FurnaceRow, 12004300, "OilFire/Fire/Low", "HopperFire/Low")]
    public void APuzzleLeavesItsTrace(int level, int puzzle, params string[] traces)
    {
        using var e = Start(Controls.Mouse).In(level);
        // None of the traces may be there at the start, or finding them later would prove nothing.
        Assert.DoesNotContain(traces, IsShown);
        var solution = Solution.Of(puzzle);
        // Prepare comes before the puzzle is opened, and the same solution object is then used to
        // solve it.
        solution.Prepare();
        LittleGameManager.Instance.OpenGame(puzzle);
        e.ReadLines().Solve(solution);
        Assert.All(traces, trace => Assert.True(IsShown(trace), trace));

        PlayerSys.Instance.SaveArchieve(savePosition: true);
        // Loads what was saved just before, so the second check sees a level built anew from the
        // archive.
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(4);
        Assert.All(traces, trace => Assert.True(IsShown(trace), trace));
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Mouse)]
    public void AThingOnTheBalanceIsTakenOffByItself(Controls controls)
    {
        using var e = Start(controls).In(CraneYard);
        LittleGameManager.Instance.OpenGame(12000700);
        e.ReadLines();
        foreach (var thing in (string[])["Five", "Eight"])
        {
            if (controls == Controls.Mouse)
                e.Click(Need($"Element/{thing}/Pitch/ClickRect"));
            else
                e.Press("e", "right");
        }
        e.RunSeconds(1);
        if (controls == Controls.Mouse)
            e.Click(Need("LeftPan/Five"));
        else
            e.Press("left", "left", "e");
        e.Run(5);
        // Five must be back in its row and gone from the pan, while Eight stays on the pan.
        Assert.Equal((true, false), (IsShown("Element/Five/Picture"), IsShown("LeftPan/Five")));
        Assert.Equal((false, true), (IsShown("Element/Eight/Picture"), IsShown("LeftPan/Eight")));
    }
}
