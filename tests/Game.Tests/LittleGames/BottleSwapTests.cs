/*
 * Checks where a bottle may go: green to the right, red to the left, into the empty slot beside it
 * or over one bottle of either colour. Over two, or backwards, there is no target.
 */
using static Duskwharf.SwapWinebottleGame;

namespace Duskwharf.Tests.LittleGames;

public sealed class BottleSwapTests
{
    [Theory]
    [InlineData("G_", 0, 1)]
    [InlineData("_R", 1, 0)]
    [InlineData("GR_", 0, 2)]
    [InlineData("GG_", 0, 2)]
    [InlineData("_RR", 2, 0)]
    [InlineData("_G", 1, null)]
    [InlineData("R_", 0, null)]
    [InlineData("GRR_", 0, null)]
    [InlineData("_GR", 1, null)]
    public void BottlesGoOneWayAndHopOverOne(string row, int index, int? target) =>
        Assert.Equal(target, FindTarget([.. row.Select(slot => slot switch { 'G' => BottleCategory.Green, 'R' => BottleCategory.Red, _ => BottleCategory.None })], index));
}
