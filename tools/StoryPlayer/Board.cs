/*
 * Opens puzzles, deductions, close looks and machines in their levels and brings each to a chosen
 * moment. All builds the list from the game's tables, the known solutions and a set written by
 * hand; Moments names the states worth reaching for one board. Reach does the work: it enters the
 * level, opens the board, then plays part of the solution or clicks about. Root is asked only
 * after Open, because it looks for the object among what is open by then.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.Detective;
using Duskwharf.Tests.LittleGames;
using Duskwharf.Tests.Machinery;
using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.StoryPlay;

/// <summary>Whatever is played on a screen of its own, or worked at a panel in a level.</summary>
/// <param name="Open">From anywhere in its level.</param>
/// <param name="Root">Gives what belongs to it, once it is open.</param>
internal sealed record Board(string Name, int Level, Action<HeadlessSession> Open, Func<HeadlessSession, SceneObject> Root, Solution? Solution = null)
{
    private const char Idle = '~';

    /// <summary>
    /// The list is built anew at each reading and needs the tables to be loaded. Close looks whose
    /// template cannot be loaded are left out.
    /// </summary>
    public static List<Board> All =>
    [
        .. DataConfigContainer.Tables.LittleGame.Select(static row => OfPuzzle(Solution.Of(row.ID))),
        .. Solution.All.Where(static one => one.IsInLevel).Select(OfPuzzle),
        .. DataConfigContainer.Tables.GearReasoningGraph.Select(static row => new Board($"gears {row.ID}", MailQuay, e =>
        {
            // The gears are given to her before the screen is opened, so that they are there when
            // it shows.
            row.GearList.ForEach(CaseReductionDataModule.Instance.OnGearObtain);
            e.Settle().Press("c").RunSeconds(1);
            if (CaseReductionManager.Instance!.IsUIOpen)
                e.Press("e").RunSeconds(1);
        }, static _ => CaseReductionManager.Instance!.Object)),
        .. DataConfigContainer.Tables.CorpseInquiry.Where(static row => Resources.Load<Template>(InquirySystemManager.TemplateFolder + row.TemplateName) is not null).Select(static row => new Board($"close look {row.ID}", MailQuay, e =>
        {
            InquirySystemManager.Instance!.OpenInquiryByID(row.ID);
            e.RunSeconds(1);
            InquiryTests.Read(e);
        }, static _ => InquirySystemManager.Instance!.Object)),
        new("deduction 11009500", MailQuay, static e => e.Push(11009522).Push(11009522).Push(11009521).RunSeconds(1), static _ => ReasoningSystem.ReasoningSystemManager.Instance!.Object),
        new("deduction 11009600", Museum, static e => e.Push(11009622).Push(11009621).RunSeconds(1), static _ => EarlierBoard.ReasoningManager.Instance!.Object),
        InLevel("crane magnet", CraneYard, static e => e.At(12.98f).Do("Operate the magnet")),
        InLevel("crane lines", CraneYard, static e => e.At(12.98f).SortTheBoxes(), static e => e.At(11.42f).Do("Operate the order lines")),
        InLevel("crane program", CraneYard, static e => e.Tell(11065013, EventState.Activity), static e => e.At(12.2f).Do("Operate the program")),
        InLevel("crane lever", CraneYard, static e => e.Tell(11065013, EventState.Activity), static e => e.At(13.72f).Do("Operate the lever")),
        InLevel("chain hoist", CraneYard, static e => e.Push(12009021)),
        InLevel("furnace wishes", FurnaceRow, static e => e.At(3.25f).Do("Operate")),
        InLevel("ring rail", FurnaceRow, static _ => Need("RingRail").Need<TrackPlatformGame>().OpenGame()),
        InLevel("pipes", ThePipes, static e => e.At(9.25f).Do("Operate")),
        InLevel("platforms", OutsideTheLight, static e => e.Tell(11155030, EventState.Activity), static e => e.At(7.6f).Do("Operate")),
        InLevel("gear train", OutsideTheLight, static e => e.Tell(11155030, EventState.Activity), static e => e.At(9.3f).Do("Operate")),
        InLevel("wiring box", PowerHouse, static _ => ItemManager.Instance.GainItem(30250502, 1), static e => e.At(12.8f, 2.1f).Do("Turn")),
        InLevel("number dial", MailQuay, static e => e.Push(12009422), static e => e.At(-4.28f).Do("Dial")),
    ];

    /// <summary>After so many moves of its solution. With "~" before, after so many clicks of somebody who only tries things.</summary>
    public IEnumerable<string> Moments => Solution is null ? ["0", "~2", "~5"] : ["0", "1", "3", "7", "~2", "~5"];

    /// <summary>Gives whether it comes to that.</summary>
    public bool Reach(HeadlessSession game, string moment)
    {
        // "0" leaves the board as it was opened, "3" plays three moves, and "~5" makes five
        // clicks. A number above 0 needs a Solution, which is why Moments offers 1, 3 and 7 only
        // where there is one.
        game.GoInto(Level);
        Open(game);
        Settle(game);
        if (moment[0] == Idle)
            Fumble(game, int.Parse(moment[1..]));
        else if (moment != "0" && !PlayOn(game, int.Parse(moment)))
            return false;
        Settle(game);

        // What she has in her hand would be put before whatever is tried.
        if (Root(game).GetBelow<IHolder>()?.LetGo() == true)
            Settle(game);
        // Normal input means that the board has closed, perhaps by one of the clicks, and then
        // there is no such moment to show.
        return !InputControl.IsNormalInput();
    }

    /// <summary>
    /// Prepare comes before the opening. A puzzle that stands in its level is opened by pushing its
    /// event, any other by its ID through the manager.
    /// </summary>
    private static Board OfPuzzle(Solution solution) => new($"{solution.GameId}", solution.Level, e =>
    {
        solution.Prepare();
        if (solution.IsInLevel)
            e.Push(solution.GameId);
        else
            LittleGameManager.Instance.OpenGame(solution.GameId);
        e.ReadLines();
    }, static e => new Tests.Support.Hand(e, hasMouse: true).Board, solution);

    /// <summary>
    /// Each step begins only after the one before has settled, as a later step may need what an
    /// earlier one set going. The root is found through the owner of the last control request that
    /// has a plan.
    /// </summary>
    private static Board InLevel(string name, int level, params Action<HeadlessSession>[] open) => new(name, level, e =>
    {
        foreach (var step in open)
            step(e.Settle());
    }, static _ => MachineOf(((Component)InputControl.Requests.Last(static one => one.Plan is not null).Owner!).Object));

    /// <summary>
    /// Climbs to the outermost object below the level: from a lever in a crane in a level it gives
    /// the crane. Without a level above, it gives the topmost parent.
    /// </summary>
    private static SceneObject MachineOf(SceneObject part) => part.Parent is { } above && above.Get<LevelRoot>() is null ? MachineOf(above) : part;

    private static void Settle(HeadlessSession game)
    {
        game.RunSeconds(2);
        StripPuzzleTests.Settle(game);
    }

    /// <summary>
    /// Being stopped is the success here: the exception says that the moves ran out with the
    /// solution still going. If Play returns, the solution was over first, as when 7 moves are
    /// asked of one that has 5.
    /// </summary>
    private bool PlayOn(HeadlessSession game, int moves)
    {
        try
        {
            Solution!.Play(new(game, hasMouse: true) { MovesLeft = moves });
            return false;
        }
        catch (StoppedHalfway)
        {
            // The stop may come in the middle of a drag, and the button must not stay down.
            game.Mouse.Up();
            return true;
        }
    }

    private void Fumble(HeadlessSession game, int clicks)
    {
        // The number of clicks is also the seed, so "~5" makes the same draws each time, but does
        // not begin with those of "~2".
        var luck = new Random(clicks);
        for (; clicks > 0 && !InputControl.IsNormalInput(); clicks--)
        {
            // The spots are looked for again before each click, because the last click may have
            // changed them. If none takes the pointer, the turn passes without a click but still
            // counts.
            if (Spot.FindAll(game, new(game, Root(game))).FindAll(static spot => spot.TakesPointer) is not [] and var spots)
                Gesture.Click(spots[luck.Next(spots.Count)].Place).Do(game);
            Settle(game);
        }
    }
}
