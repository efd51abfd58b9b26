/*
 * Checks puzzle rules straight on their data, without playing: lines of chessmen, hands of a
 * clock, and the weights on the balance board. The first two call the rule with boards and hours
 * parsed from short strings. The third works out, round by round, which weights a player can
 * learn, with Loads giving the possible combinations.
 */
using static Duskwharf.Tests.Support.Playing;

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

    /// <summary>
    /// The order of the hands and a spare hand do not matter, but a repeated hour does: 8 8 is
    /// shown by 8 3 8 and not by 8 3.
    /// </summary>
    [Theory]
    [InlineData("8 3", "3 8", true)]
    [InlineData("8 3", "8 12", false)]
    [InlineData("8 8", "8 3", false)]
    [InlineData("8 8", "8 3 8", true)]
    public void EachHourOfATimeNeedsAHandOfItsOwn(string time, string hands, bool isShown) =>
        Assert.Equal(isShown, new ClockResult { Result = Hours(time) }.IsShownBy(Hours(hands)));

    // All that can come to be known is what single things weigh against known ones, so no two that are unknown may balance those.
    [Fact]
    public void TheBalanceNeverHangsLevelUnderTwoUnknownThings()
    {
        using var e = Bare();
        var things = Templates.Make(Resources.Load<Template>("puzzles/pole/board")!).AllBelow<BalanceItem>().ToList();
        var known = things.Where(thing => thing.ShowWeight).Select(thing => thing.Weight).ToList();
        var unknown = things.Where(thing => !thing.ShowWeight).Select(thing => thing.Weight).ToList();
        while (unknown.Count > 0)
        {
            // Finds the loads of unknown things that weigh as much as some load of known ones.
            var told = Loads(unknown).Where(right => Loads(known).Any(left => left.Sum() == right.Sum())).ToList();
            // A round that tells nothing would leave the rest unknown for good, and this loop
            // without an end.
            Assert.NotEmpty(told);
            Assert.All(told, right => Assert.Single(right));
            known.AddRange(told.SelectMany(right => right));
            unknown.RemoveAll(known.Contains);
        }
    }

    /// <summary>
    /// The bits of each number pick the things: of three things there are 7 loads, and load 5
    /// (binary 101) takes the first and the third. Counting from 1 leaves out the empty load.
    /// </summary>
    private static IEnumerable<List<int>> Loads(List<int> things) =>
        Enumerable.Range(1, (1 << things.Count) - 1).Select(load => things.Where((_, index) => (load >> index & 1) != 0).ToList());

    private static List<int> Hours(string text) => [.. text.Split(' ').Select(int.Parse)];
}
