/*
 * Moves her through the levels as a player would, by walking and by the prompts she meets.
 * TravelTo takes one level at a time: NextStop picks the neighbour on the shortest way, the table
 * of ways tells where its door is, and after the change it asks again from the new level. Inside a
 * level, ToFloor climbs until NextClimb finds nothing more to climb, and GoAlong then walks to the
 * spot. Both tables hold positions and prompt texts of the levels and must be changed along with
 * them. The puzzle helpers wait for a puzzle, solve it or leave it.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>About the town by its doors, its ladders and its tram.</summary>
internal static class Travels
{
    private const string Jump = "Jump", StopTheLine = "Ring for a break", Take = "Take", LadderIsUp = "Let the ladder down";
    /// <summary>
    /// Where she has to stand for the ride that ToFloor takes.
    /// </summary>
    private const float LiftOfThePowerHouse = 14.8f;

    /// <summary>
    /// Each entry goes one way only: FairStore leads to the Museum, but nothing here leads into
    /// FairStore, so TravelTo cannot go there. The tram from TramStreet has one prompt for three
    /// levels, told apart by Choice.
    /// </summary>
    private static readonly Dictionary<(int From, int To), Way> ways = new()
    {
        [(MailQuay, HarbourOffice)] = new(4.7f, "Enter"),
        [(MailQuay, KnuckleLight)] = new(-6, "Enter"),
        [(MailQuay, TramStreet)] = new(-0.1f, "Go"),
        [(HarbourOffice, MailQuay)] = new(-5.5f, "Leave"),
        [(HarbourOffice, StrongRoom)] = new(7.45f, "Enter"),
        [(StrongRoom, HarbourOffice)] = new(0.4f, "Leave", Floor: 1.92f),
        [(KnuckleLight, MailQuay)] = new(13.3f, "Leave"),
        [(KnuckleLight, OutsideTheLight)] = new(14.3f, "Go down"),
        [(OutsideTheLight, KnuckleLight)] = new(4.4f, "Enter"),
        [(TramStreet, MailQuay)] = new(1.05f, "Go"),
        [(TramStreet, DryAnchor)] = new(4.95f, "Enter"),
        [(TramStreet, Pharmacy)] = new(28.2f, "Enter"),
        [(TramStreet, Museum)] = new(30.7f, "Enter"),
        [(TramStreet, CraneYard)] = new(24.3f, "Take the tram"),
        [(TramStreet, PowerHouse)] = new(24.3f, "Take the tram", Choice: 1),
        [(TramStreet, HornHouse)] = new(24.3f, "Take the tram", Choice: 2),
        [(DryAnchor, TramStreet)] = new(1.2f, "Leave"),
        [(Pharmacy, TramStreet)] = new(1, "Leave"),
        [(Museum, TramStreet)] = new(1.2f, "Leave"),
        [(FairStore, Museum)] = new(1.1f, "Leave"),
        [(CraneYard, TramStreet)] = new(0.7f, "Take the tram"),
        [(PowerHouse, TramStreet)] = new(0.9f, "Take the tram"),
        [(PowerHouse, FurnaceRow)] = new(17.5f, "Enter"),
        [(HornHouse, TramStreet)] = new(0.9f, "Take the tram"),
        [(FurnaceRow, PowerHouse)] = new(0.9f, "Enter"),
        [(FurnaceRow, ThePipes)] = new(36.2f, "Enter"),
        [(ThePipes, FurnaceRow)] = new(0.5f, "Leave"),
    };

    /// <summary>What leads up to a floor.</summary>
    private static readonly Dictionary<int, Climb[]> climbs = new()
    {
        [MailQuay] = [new(7.1f, 0, 7.1f, new(2.06f))],
        [OldQuay] = [new(7.1f, 0, 7.1f, new(2.06f))],
        [OutsideTheLight] = [new(10.2f, 0, 10.2f, new(4.2f))],
        [HarbourOffice] = [new(-1.2f, 0, -1.2f, new(2.1f))],
        [KnuckleLight] = [new(7.8f, 0, 7.8f, new(2.62f))],
        [DryAnchor] = [new(14.1f, -2.6f, 14.1f, new(0))],
        [CraneYard] = [new(14.45f, 0, 14.45f, new(3.66f))],
        [PowerHouse] = [new(2, 0, 5.1f, new(2.1f, 4.8f, 15.7f)), new(19.7f, 0, 19.7f, new(2.1f, 19, 34)), new(31.2f, 2.1f, 31.2f, new(4.2f, 19, 34))],
        [FurnaceRow] = [new(2.3f, 0, 2.3f, new(3.2f, 1, 8)), new(21.5f, 0, 21.5f, new(3.2f, 8, 22)), new(26.4f, 0, 26.4f, new(3.2f, 24, 30))],
        [ThePipes] = [new(5.6f, 0, 5.3f, new(2))],
        [HornHouse] = [new(6.7f, 0, 6.7f, new(2.1f))],
        [StrongRoom] = [new(3.1f, 0, 0.95f, new(1.92f))],
    };

    /// <summary>What the prompts of the ways say.</summary>
    public static string[] Verbs { get; } = [.. ways.Values.Select(static way => way.Verb), "Climb up", "Climb down"];

    /// <summary>It leads nowhere by itself, but then something does.</summary>
    public static bool OpensAWay(string verb) => verb is StopTheLine or LadderIsUp;

    /// <summary>On the way anywhere no list of things to do is needed. Otherwise it names what the prompt there says, and for whoever reads it elsewhere the place.</summary>
    public static void CheckTold(string verb)
    {
        if (Verbs.Contains(verb))
            return;
        var name = LocalizationManager.Instance.GetCurLocal(DataConfigContainer.Tables.GetLevelByID(LevelManager.Instance.LevelId)!.Name);
        // Any one of these words will do. Elsewhere it is the last word of the level's name, so a
        // name of two words is looked for by its second.
        string[] places = LevelManager.Instance.LevelId switch { MailQuay => ["quay", "office door"], Museum => [name, "museum"], _ => [name.Split(' ')[^1]] };
        // Each mission becomes one text of its name and its needs that are told, so verb and place
        // may stand in different lines but not in different missions.
        var told = MissionModel.Instance.GetAllIngMission().Select(static row =>
            string.Join('\n', row.EventNeedsDes.Where((_, need) => MissionManager.IsEventNeedTold(row, need)).Prepend(row.Name).Select(LocalizationManager.Instance.GetCurLocal))).ToList();
        // Only the first word of the verb has to be there: for "Ring for a break" it is "Ring".
        Assert.True(told.Exists(task => Says(task, verb.Split(' ')[0]) && places.Any(place => Says(task, place))), $"At \"{verb}\" in \"{places[0]}\", she is told:\n{string.Join('\n', told)}");

        static bool Says(string task, string word) => task.Contains(word, StringComparison.OrdinalIgnoreCase);
    }

    extension(HeadlessSession e)
    {
        public HeadlessSession TravelTo(int level, List<string>? transcript = null)
        {
            while (LevelManager.Instance.LevelId is var here && here != level)
            {
                var next = NextStop(here, level);
                var way = ways[(here, next)];
                // The first Settle gives the answer that picks the destination. What is said after
                // the arrival goes to the transcript below.
                e.GoAndDo(way.X, way.Floor, way.Verb).Settle(null, way.Choice).RunUntil(() => LevelManager.Instance.LevelId == next, maxFrames: 3000);
                e.UntilLevelIsSeen().Settle(transcript);
            }
            return e;
        }

        // A player that sends her leaves the walking to SendToDo; otherwise she is walked there
        // first.
        public HeadlessSession GoAndDo(float x, float floor, string verb) => Player.Of(e).Sends ? e.SendToDo(x, floor, verb) : e.GoTo(x, floor).Do(verb);

        public HeadlessSession GoTo(float x, float floor) => e.ToFloor(x, floor).GoAlong(x);

        /// <summary>On her floor, and over the gaps in it.</summary>
        public HeadlessSession GoAlong(float x)
        {
            for (var jumps = 0; ; jumps++)
            {
                // The direction is worked out anew in each round, as a jump may have carried her
                // past x. NaN equals nothing, so the first look never counts as standing still.
                var (way, last, still) = (Math.Sign(x - Ida.GetPosition().X), float.NaN, 0);
                // Within 0.05 or beyond x: on the way right to 10, both 9.96 and 10.3 will do.
                bool IsThere() => (x - Ida.GetPosition().X) * way <= 0.05f;
                // Lets go of the key too when her position has not changed for more than 20 looks
                // in a row, which means that something stops her.
                e.Hold(way < 0 ? "left" : "right", () => IsThere() || (still = last == (last = Ida.GetPosition().X) ? still + 1 : 0) > 20);
                if (IsThere())
                    return e;
                // While she is free, only a prompt that is dealt with below may have stopped her.
                // If she is not free, the Settle at the end of the round sees to it. Eight rounds
                // of this are allowed.
                Assert.True(jumps < 8 && (!IsFree || Prompt is Jump or StopTheLine or Take), $"She does not get from {Ida.GetPosition()} to {x}.");
                if (IsFree && Prompt == StopTheLine)
                {
                    var frames = 300;
                    // Walks on until the gap offers its jump, but for no more than some 300 looks,
                    // so that it cannot hang here.
                    e.Do(StopTheLine).Hold(way < 0 ? "left" : "right", () => Prompt == Jump || frames-- <= 0);
                }

                // What she has been sent for may lie at the very edge.
                if (IsFree && Prompt == Take)
                    e.Do(Take).Settle();
                // The prompt is read again here, so a break that was just rung for can be used in
                // the same round.
                if (IsFree && Prompt == Jump)
                    e.Do(Jump);
                e.Settle();
            }
        }

        /// <summary>To the floor on which that place is.</summary>
        public HeadlessSession ToFloor(float x, float y)
        {
            e.GetOffTheCrate();
            // No floor in climbs covers this part of the PowerHouse, so NextClimb could not lead
            // her out of it. She rides until she has left it.
            while (LevelManager.Instance.LevelId == PowerHouse && Ida.GetPosition() is { X: < 19, Y: > 3 })
                e.GoAlong(LiftOfThePowerHouse).Do("Ride").Settle();
            // Asked again after each climb, from where she then is; null ends the loop.
            while (NextClimb(Ida.GetPosition().XY, new(x, y)) is var (climb, goesUp))
            {
                // The two ends of a ladder may lie apart: in the StrongRoom she goes up at 3.1 and
                // down at 0.95.
                e.GoAlong(goesUp ? climb.X : climb.TopX);
                e.LetTheLadderDown().Do(goesUp ? "Climb up" : "Climb down").Settle();
            }
            return e;
        }

        /// <summary>If she stands at one that is folded up.</summary>
        public HeadlessSession LetTheLadderDown()
        {
            if (Prompt == LadderIsUp)
                e.Do(LadderIsUp).RunSeconds(1.5);
            return e;
        }

        // Its right edge leads down, and a held mouse does so by itself.
        private void GetOffTheCrate()
        {
            // In these two levels a height from 0.3 to 1 means that she stands on the crate.
            if (LevelManager.Instance.LevelId is not (MailQuay or CraneYard) || Ida.GetPosition().Y is < 0.3f or > 1)
                return;
            // Ends at the prompt or once she has come down by herself.
            e.Hold("right", static () => Prompt == "Climb down" || Ida.GetPosition().Y < 0.1f);
            if (Prompt == "Climb down")
                e.Do("Climb down").Settle();
        }

        /// <summary>The one that opens now.</summary>
        public HeadlessSession SolvePuzzle(int id, List<string>? transcript = null) => e.UntilPuzzle().Solve(Solution.Of(id), transcript: transcript);

        /// <summary>For one that stays open when it has been solved.</summary>
        public HeadlessSession LeavePuzzle()
        {
            // ReadLines is in the condition for what it does: whatever is being said is read
            // before each attempt to leave.
            while (e.ReadLines() is not null && LittleGameViewEx.Instance is { Playing: not null })
                e.LeaveForGood();
            return e;
        }

        public HeadlessSession UntilPuzzle()
        {
            // A puzzle shows up either in the view or as CurrentExtended, so both are watched.
            e.RunUntil(() => LittleGameViewEx.Instance is { Playing: not null } || LittleGameManager.Instance.CurrentExtended is not null, maxFrames: 300);
            e.RunSeconds(0.5);
            return e.ReadLines();
        }
    }

    // The first step of the shortest way.
    private static int NextStop(int here, int goal)
    {
        // Searches backwards from the goal, so cameFrom holds for each level the next one towards
        // it. From MailQuay to the Museum, TramStreet is found first with the Museum as its next
        // stop, then MailQuay with TramStreet, which is the answer.
        var (cameFrom, open) = (new Dictionary<int, int> { [goal] = goal }, new Queue<int>([goal]));
        while (open.TryDequeue(out var place) && place != here)
        {
            // TryAdd marks a level as found and turns down one found before, whose way is no
            // longer than this.
            foreach (var from in ways.Keys.Where(way => way.To == place && cameFrom.TryAdd(way.From, place)).Select(way => way.From).ToList())
                open.Enqueue(from);
        }
        return cameFrom.TryGetValue(here, out var next) ? next : throw new ArgumentException($"{nameof(Travels)} knows no way from {here} to {goal}.");
    }

    // None if she is on that floor already.
    private static (Climb Climb, bool GoesUp)? NextClimb(Vector2 from, Vector2 to)
    {
        var all = climbs.GetValueOrDefault(LevelManager.Instance.LevelId) ?? [];
        // Raised floors are tried first, then the nearest fitting foot as ground from end to end,
        // or height 0 if none fits. Floors are records, so two made for the same ground are equal
        // and work as one key.
        Floor FloorAt(Vector2 place) => Array.Find(all, climb => climb.Head.Has(place))?.Head ?? new(all.Select(static climb => climb.Foot).FirstOrDefault(foot => Math.Abs(foot - place.Y) < Floor.Step));

        // For each floor, cameFrom keeps the first climb of the way there and not the last. In the
        // PowerHouse, from the ground to the floor at 4.2 the answer is the climb at 19.7; the one
        // at 31.2 comes with the next call.
        var (goal, cameFrom, open) = (FloorAt(to), new Dictionary<Floor, (Climb, bool)?> { [FloorAt(from)] = null }, new Queue<Floor>([FloorAt(from)]));
        while (open.TryDequeue(out var floor))
        {
            if (floor == goal)
                return cameFrom[floor];
            foreach (var climb in all)
            {
                var foot = FloorAt(new(climb.X, climb.Foot));
                // A climb is tried both ways. Only from the starting floor, where cameFrom holds
                // null, does it become the first climb itself; further floors inherit theirs.
                if ((foot == floor && cameFrom.TryAdd(climb.Head, cameFrom[floor] ?? (climb, true))) || (climb.Head == floor && cameFrom.TryAdd(foot, cameFrom[floor] ?? (climb, false))))
                    open.Enqueue(foot == floor ? climb.Head : foot);
            }
        }
        throw new ArgumentException($"Nothing leads from {from} to {to}.");
    }

    /// <summary>
    /// Floor is the height at which the prompt stands, and Choice the answer to give if it asks,
    /// counted from 0.
    /// </summary>
    private sealed record Way(float X, string Verb, float Floor = 0, int Choice = 0);

    /// <summary>What one can walk along, over its gaps.</summary>
    private sealed record Floor(float Y, float From = -99, float To = 99)
    {
        public const float Step = 0.6f;

        /// <summary>
        /// The ends themselves do not belong to the floor. In height, one at 2.1 takes in 1.6 and
        /// 2.6 but not 2.8.
        /// </summary>
        public bool Has(Vector2 place) => Math.Abs(Y - place.Y) < Step && place.X > From && place.X < To;
    }

    /// <summary>
    /// She goes up at X from the height Foot, and down again at TopX from Head.
    /// </summary>
    private sealed record Climb(float X, float Foot, float TopX, Floor Head);
}
