/*
 * Runs the rules of BoardRules over the moments of all boards, or of those asked for, and reports
 * what is left once the known exceptions are taken out. Run starts one game in a temporary folder,
 * warms it up, and begins a trial for each moment whose name fits. Each trial goes through
 * Examine, which brings the board to its moment, has it checked, and drops what the table of
 * exceptions allows for that board. What Run returns is the result of the trials' report.
 */
using Duskwharf.Tests.LittleGames;
using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.StoryPlay;

/// <summary>Opens all boards and panels, comes to different moments of each, and tries there whatever a hand can do. Where one isn't as a hand expects it, that is a finding.</summary>
/// <param name="asked">Only the moments whose names begin like one of these, such as "12002100" for a board or "12002100/3" for one moment. With none, all. "sample" stands for a board of each kind.</param>
internal sealed class BoardSearch(string[] asked)
{
    /// <summary>
    /// Each is compared as the beginning of a board's name, a slash and the moment, just like what
    /// is asked for by hand.
    /// </summary>
    private static readonly string[] sample =
        ["12000200/0", "12000300/0", "12000800/0", "12001500/0", "12002100/0", "12005100/1", "crane program/0", "deduction 11009500/0"];

    /// <summary>
    /// Kept apart because a board played in real time still has to let her out: allElse waives the
    /// other rules and leaves these three standing.
    /// </summary>
    private static readonly Expectation[] waysBack = [Expectation.WayBack, Expectation.OneStepBack, Expectation.ClickBeside];
    /// <summary>
    /// Static fields are set from top to bottom, so this has to stay below waysBack and above
    /// exceptions. Moved above waysBack, it would hand null to Except, which throws.
    /// </summary>
    private static readonly Expectation[] allElse = [.. Enum.GetValues<Expectation>().Except(waysBack)];

    /// <summary>
    /// A double click there enters a second sign, or clears the code, and neither is a slip of the
    /// board. So these entries waive DoubleClick and nothing else.
    /// </summary>
    private const string LastOneClears = "The same sign may come twice, and the last one of a wrong code clears it.";
    /// <summary>
    /// A lamp may be lit, or look like something that answers, and CheckAnswers would take its
    /// silence for a fault.
    /// </summary>
    private const string LampsTell = "Its lamps only tell, and some lie on what can be pressed.";

    // By the beginnings of their names.
    private static readonly (string Board, Expectation[] What, string Why)[] exceptions =
    [
        ("12000100", [Expectation.TwoClicks, Expectation.TakingBack], "What doesn't belong in the herring lies wherever it is let go."),
        ("12000500", [Expectation.CalmClick], "The lid turns for as long as its arrows are held."),
        ("12000600", [Expectation.TwoClicks], "A block is pulled as far as there is room, also towards another, and a click there takes that."),
        ("120011", [Expectation.DoubleClick], LastOneClears),
        ("12001300", [Expectation.DoubleClick], LastOneClears),
        ("12001400", [Expectation.DoubleClick], "The same note may come twice."),
        ("12001900", [Expectation.HandForKeys], "A press on the board leads, but only towards a line that is left."),
        ("12002200", [Expectation.TakingBack, Expectation.TwoClicks], "One box is always chosen, and one is pulled as far as there is room, also towards another."),
        ("12002300", [Expectation.HandForKeys], "Its arrows turn the drawings."),
        ("12002800", [Expectation.DoubleClick], "The hoist goes to where the second click points, and comes back."),
        ("12002900", [Expectation.CalmClick, Expectation.TwoClicks], "The pick goes on for as long as it is held."),
        ("12003000", [Expectation.Answer, Expectation.TwoClicks], "Where the path stands, a press begins to draw it on, and it follows the hand."),
        ("12003200", [Expectation.TwoClicks], "A click on a frame chooses that, and one on a slip takes it out or puts it in."),
        ("12003700", [Expectation.HandForKeys], "Each bar can be clicked, too, of which only some are tried."),
        ("12003800", [Expectation.Pull], "Its switches stay where they are, and only their lamps go on and off."),
        ("12004200", [Expectation.DoubleClick, Expectation.Mark], "A number at the mark is entered by a click, and the scale turns with the dial."),
        ("12004300", [Expectation.Answer], LampsTell),
        ("12004600", allElse, "Darts fly in real time."),
        ("12004900", [Expectation.OneStepBack], "Beside a call that is open already a click hangs up, and from the list Esc leads out."),
        ("12005100", [Expectation.OneStepBack, Expectation.ClickBeside, Expectation.Answer], "After a match it asks whether there is another, back means no, and what lies below it is shaded."),
        ("12005500", [.. allElse, Expectation.ClickBeside], "Its clock runs, its lids are no pages, and nobody gets a wire back."),
        ("12005600", [Expectation.Answer], LampsTell),
        ("12005700", [Expectation.TwoClicks], "What she gives goes up to the hand, and nowhere else."),
        ("12005900", [Expectation.CalmClick, Expectation.HandForKeys], "A longer pull is a longer call, and the arrows beside the strip turn its pages."),
        ("12006000", allElse, "It is played in real time."),
        ("120062", [Expectation.DoubleClick], "Each press pushes the lamps on, and no key pushes them back."),
        ("12006500", allElse, "It is played in real time."),
        ("12006600", [Expectation.DoubleClick], LastOneClears),
        ("12006900", [Expectation.OneStepBack], "Beside a message that is open already a click leads back to the list, and from that Esc leads out."),
        ("12007000", allElse, "It is played in real time."),
        ("close look", allElse, "A lens is held, and nothing is clicked."),
        ("crane lines", [Expectation.ClickBeside, Expectation.Answer], "A wire in the hand is no page, and its lamps only tell."),
        ("crane magnet", [Expectation.CalmClick], "The magnet swings."),
        ("deduction", [Expectation.ClickBeside], "What a card says stands beside the board, and covers nothing."),
        ("furnace wishes", [Expectation.Answer, Expectation.TakingBack], "A wish is taken back where it has gone, and an empty place has none."),
        ("ring rail", [Expectation.TwoClicks], "The platforms go on meanwhile."),
    ];

    /// <summary>
    /// The word counts only if it stands alone; next to other names it is one more beginning to
    /// compare. On the right this is the parameter, while Run reads the field, so the exchange
    /// holds there.
    /// </summary>
    private readonly string[] asked = asked is ["sample"] ? sample : asked;
    private readonly Trials trials = new(Environment.ProcessorCount) { IsEachAlone = true };

    public int Run()
    {
        using var folder = new TempFolder();
        // Before the game starts, because its own folder is given as ".", which goes by the
        // current directory.
        Environment.CurrentDirectory = folder.Path;
        using var game = Start(new TempFolder(".")).In(MailQuay);
        // Before the first trial begins, or the trials would have nothing of it.
        Warm(game);
        foreach (var board in Board.All)
        {
            // With nothing asked, all moments fit. Otherwise one fitting beginning is enough:
            // "12002100" takes in each moment of that board, and "12002100/3" would also take in a
            // moment "30". If none fits, no trial begins.
            foreach (var moment in board.Moments.Where(moment => asked is [] || Array.Exists(asked, $"{board.Name}/{moment}".StartsWith)))
                trials.Begin($"{board.Name}/{moment}", () => Examine(game, board, moment));
        }
        return trials.Report();
    }

    // Once here, so that not each of the others has to compile it.
    private static void Warm(HeadlessSession game)
    {
        const int Places = 5;
        const string OnACanvas = "12000300", OfPictures = "12002100";
        // Whole names here, not beginnings as in the exceptions, so a board that is renamed would
        // be passed over without a word.
        foreach (var board in Board.All.Where(static one => one.Name is OnACanvas or OfPictures))
        {
            board.Reach(game, "0");
            // Only after Reach, as the root belongs to the board that is open then.
            var eye = new Eye(game, board.Root(game));
            var foresight = new Foresight(game, eye, []);
            // The pull below goes from the first place to the second, so each of these boards
            // needs two spots that take the pointer at this moment, or the index throws.
            var some = Spot.FindAll(game, eye).Where(static spot => spot.TakesPointer).Take(Places).Select(static spot => spot.Place).ToList();
            // Seven gestures and the ways back, so that clicks, a double click, a pull and the
            // leaving have all been gone through once. The outcomes are not looked at.
            foreach (var gesture in (Gesture[])[.. some.Select(Gesture.Click), Gesture.DoubleClick(some[0]), Gesture.Pull(some[0], some[1]), .. Gesture.Back])
                foresight.Rehearse(gesture);
            // The next board, and later the trials, get this same game, so it must not stay on
            // this one.
            PuzzleTests.Leave(game);
            game.Settle();
        }
    }

    /// <summary>
    /// A moment that can't be reached gives no findings. The exceptions are applied after the
    /// checks, so they hide findings but spare no tries. They go by the beginning of the board's
    /// name: "deduction" fits "deduction 11009500", whose ClickBeside findings are dropped while
    /// its others stay. If several entries fit a board, what any of them names is dropped.
    /// </summary>
    private static IEnumerable<string> Examine(HeadlessSession game, Board board, string moment) => !board.Reach(game, moment) ? []
        : from one in new BoardRules(game, board.Root(game)).Check()
          where !Array.Exists(exceptions, exception => board.Name.StartsWith(exception.Board, StringComparison.Ordinal) && exception.What.Contains(one.What))
          select $"{one.What}: {one.How}";
}
