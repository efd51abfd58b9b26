/*
 * Collects side puzzles from all levels and adds machine games that have an ending of their own,
 * each as an errand that can be played in any order once the doors are open. The errands have
 * level 0, so Road does not travel for them; Solve and Play enter the level themselves. A puzzle
 * is known to be done by its payment, its row's state or its solution, and a machine by its reward
 * event.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>Whatever stands beside the story, in a town where every door is open.</summary>
internal sealed class Pastimes() : Road(3101)
{
    private const int BesideTheRoad = 11008011;
    private const int BrassHand = 12005700, PropWorkshop = 12001500, ShadowMachine = 12009200;

    /// <summary>
    /// No chapter bounds this road, so Next is null only when each errand is done.
    /// </summary>
    public override bool IsOver => false;

    /// <summary>
    /// The doors come first, since the others enter levels that the story might still keep shut.
    /// The search for puzzles runs here, and Errands keeps its result.
    /// </summary>
    protected override IEnumerable<Errand> Plan() =>
    [
        new("doors", 0, 0, 0, "", static () => Triggers(BesideTheRoad) > 0, static e => e.Push(Shortcuts.EveryDoorIsOpen).Push(BesideTheRoad)),
        .. Puzzles().Select(static found => new Errand(found.Row.Name, 0, 0, 0, "", () => IsSolved(found.Row), e => Solve(e, found.Level, found.Place, found.Row))),
        .. MachineEndingTests.Played.Where(static one => one.Key is not ("crane" or "cat" or "pipes" or "gears" or "clues")).Select(static one => new Errand(one.Key, 0, 0, 0, "", () => Triggers(one.Value.Reward) > 0, e => Play(e, one.Value.Level, one.Value.Play))),
    ];

    // What has no pass is done once she has seen all of it.
    private static bool IsSolved(EventExDefine row) => DataConfigContainer.Tables.GetLittleGameByID(row.StartSmallGame)! is { SuccTriggerEvent: not [] } puzzle && Solution.Of(puzzle.ID).IsReached is null
        ? SolvedPuzzles.HasPaid(puzzle) : StateOf(row.ID) == EventState.Complate || Solution.Of(row.StartSmallGame).IsReached == true;

    private static void Solve(HeadlessSession e, int level, Vector2 place, EventExDefine row)
    {
        // What it needs is given to her once, however often she begins it.
        if (StateOf(row.ID) != EventState.Start)
        {
            Solution.Of(row.StartSmallGame).Prepare();
            EventModel.Instance.SetEventState(row.ID, EventState.Start);

            // No event has told the game of that.
            SavesAtRest.SaveNow();
        }
        e.GoInto(level).At(place.X, place.Y).Push(row.ID).SolvePuzzle(row.StartSmallGame).LeavePuzzle();
        // Leaving a puzzle does not always complete its row. The state is then set by hand, or the
        // errand would come up again.
        if (!IsSolved(row))
            EventModel.Instance.SetEventState(row.ID, EventState.Complate);
    }

    private static void Play(HeadlessSession e, int level, Action<HeadlessSession> play)
    {
        play(e.GoInto(level));
        e.RunSeconds(5);
        e.GetOutOfIt(new(1));
    }

    // The other ones belong to the road of a chapter.
    private static List<(int Level, Vector2 Place, EventExDefine Row)> Puzzles()
    {
        // The search has a session of its own, which is closed before any errand is played.
        using var e = Start().In(MailQuay);
        var found = new List<(int, Vector2, EventExDefine Row)>();
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            // Prompts can be read only from a level that is loaded, so each one is entered in
            // turn.
            e.GoInto(level);
            foreach (var prompt in LevelManager.Instance.GetNowLevel()!.AllBelow<PromptTrigger>())
                found.AddRange(EventModel.Ahead(prompt.Events, asThingsStand: false).Where(static row => DataConfigContainer.Tables.GetLittleGameByID(row.StartSmallGame) is { Chapter: 0, ID: not (BrassHand or PropWorkshop or ShadowMachine) })
                    .Select(row => (level, prompt.Object.Position.XY, row)));
        }
        e.Errors();
        // A puzzle that several prompts lead to is kept once, with the first place found.
        return [.. found.DistinctBy(static one => one.Row.StartSmallGame)];
    }
}
