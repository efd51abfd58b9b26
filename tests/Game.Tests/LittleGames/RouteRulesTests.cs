namespace Duskwharf.Tests.LittleGames;

public sealed class RouteRulesTests
{
    // Rows of four, # for black. The last row may be short.
    [Theory]
    [InlineData("###.", true)]
    [InlineData(".###", true)]
    [InlineData("##.#.#..", false)]
    [InlineData("..##" + "##..", false)]
    [InlineData("#.#." + "##.." + "#.##", true)]
    [InlineData("#.#." + ".#.#" + "#.#.", false)]
    [InlineData(".#.#" + "..#." + "##.#" + "##.", false)]
    public void ThreeChessmenCountAcrossAndDownOnly(string board, bool hasLine) =>
        Assert.Equal(hasLine, KittyGame.HasLine([.. board.Select(man => man == '#')]));

    [Theory]
    [InlineData("8 3", "3 8", true)]
    [InlineData("8 3", "8 12", false)]
    [InlineData("8 8", "8 3", false)]
    [InlineData("8 8", "8 3 8", true)]
    public void EachHourOfATimeNeedsAHandOfItsOwn(string time, string hands, bool isShown) =>
        Assert.Equal(isShown, new ClockResult { Result = Hours(time) }.IsShownBy(Hours(hands)));

    private static List<int> Hours(string text) => [.. text.Split(' ').Select(int.Parse)];
}
