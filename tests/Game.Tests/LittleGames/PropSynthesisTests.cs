/*
 * Opens the workshop once without the two halves, where it must turn her away and leave her free,
 * and once with them, where they must become the photograph.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.LittleGames;

public sealed class PropSynthesisTests
{
    private const int Workshop = 12001521, NothingToJoin = 300389, TamsHalf = 12001541, GirlsHalf = 12001542, Photograph = 12001543;

    [Fact]
    public void WithoutPartsItClosesAndSaysSo()
    {
        using var e = Start().In(MailQuay).Push(Workshop);
        e.Settle();
        Assert.Equal((1, true), (Triggers(NothingToJoin), IsFree));
    }

    [Fact]
    public void ThePartsAreUsedUpAndThePhotographTellsTheStory()
    {
        using var e = Start().In(MailQuay);
        var solution = new PropSynthesisSolution();
        // Comes before the workshop is pushed, which closes again for somebody without the parts.
        solution.Prepare();
        e.Push(Workshop).ReadLines();
        e.Solve(solution);
        Assert.Equal((false, false, true, 1), (Has(TamsHalf), Has(GirlsHalf), Has(Photograph), Triggers(12001520)));
    }
}
