/*
 * Takes the day from Pell's office through the crane yard to the record in the bar. Road goes by
 * the tests in the list, which ask for event states or, at the cupboard, for the record in her
 * hands. The errands at the crane, the boxes and the chest hand over to the session's own solvers,
 * while the two helpers below work the papers and the seat by single keys.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>The day on which the chest is lifted.</summary>
internal sealed class ChapterTwo() : Road(2104)
{
    private const int TheEnd = 11052061;
    private const int Stub = 11067001, Record = 11058020;

    /// <summary>
    /// The end event is enough, even if the archive has not moved on to the next chapter.
    /// </summary>
    public override bool IsOver => base.IsOver || Triggers(TheEnd) > 0;

    /// <summary>
    /// The case follows the seat at the same spot and has no verb, so the gear board is solved
    /// without another press. The record comes after the cupboard that yields it, and its test is
    /// the end of the chapter.
    /// </summary>
    protected override IEnumerable<Errand> Plan() =>
    [
        new("Pell", HarbourOffice, 0.8f, 0, "Talk", static () => Holds(11022011)),
        new("board", HarbourOffice, 0.66f, 2.1f, "Examine", static () => Holds(11022014), PuzzleTests.Leave),
        new("papers", HarbourOffice, 1.5f, 2.1f, "Examine", static () => Holds(11022015), LeafThrough),
        new("tickets", TramStreet, 25.3f, 0, "Examine", static () => Holds(11042011), Puzzle(12003300)),
        new("Jory", CraneYard, 8.9f, 0, "Talk", static () => Holds(11062011)),
        new("Lev", CraneYard, 20.9f, 0, "Talk", static () => Holds(11062013)),
        new("boxes", CraneYard, 12.98f, 0, "Operate the magnet", static () => StateOf(11065001) == EventState.state2, static e => e.SortTheBoxes()),
        new("crane", CraneYard, 11.42f, 0, "Operate the order lines", static () => Holds(11062020), static e => e.LiftTheChest()),
        new("band", CraneYard, 23.8f, 0, "Examine", static () => Holds(11062022), Puzzle(12001900)),
        new("chest", CraneYard, 23.8f, 0, "Examine", static () => Holds(11062024), static e => e.SearchPicture()),
        new("balance", CraneYard, 10.24f, 0, "Examine", static () => Holds(11062031), Puzzle(12000700)),
        new("seat", CraneYard, 13, 3.66f, "Examine", static () => Holds(11062032), HoldTheStubToIt),
        new("case", CraneYard, 13, 3.66f, "", static () => Holds(11062040), static e => e.SolveGearBoard()),
        new("Bet", DryAnchor, 11, 0, "Talk", static () => Holds(11052010)),
        new("darts", DryAnchor, 15.2f, 0, "Examine", static () => Holds(11052030), Puzzle(12004600)),
        new("bottles", DryAnchor, 11, 0, "Talk", static () => Holds(11052031)),
        new("rack", DryAnchor, 15.9f, -2.6f, "Examine", static () => Holds(11052040), Puzzle(12004700)),
        new("cupboard", DryAnchor, 7, 0, "Take", static () => Has(Record)),
        new("record", DryAnchor, 5.9f, 0, "Examine", () => IsOver, Puzzle(12001000)),
    ];

    private static void LeafThrough(HeadlessSession e)
    {
        e.RunSeconds(0.5);
        // Two presses to the right lead past the first picture to the third, with half a second
        // for each to turn.
        e.Work("Pictures/View/Next", "right").RunSeconds(0.5);
        e.Work("Pictures/View/Next", "right").RunSeconds(0.5);
        e.Press("escape").RunSeconds(0.5);
    }

    private static void HoldTheStubToIt(HeadlessSession e)
    {
        e.RunSeconds(0.5);
        // The first e opens the choice of items, from which the stub is taken. Escape then leaves
        // the close view, as the gear board comes next.
        e.Press("e").UseItem(Stub).RunSeconds(1);
        e.Press("escape").RunSeconds(0.5);
    }
}
