using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>About the town by its doors, its ladders and its tram.</summary>
internal static class Travels
{
    private const string LadderIsUp = "Let the ladder down";

    private static readonly Dictionary<(int From, int To), Way> ways = new()
    {
        [(MailQuay, HarbourOffice)] = new(4.7f, "Enter"),
        [(MailQuay, KnuckleLight)] = new(-6, "Enter"),
        [(MailQuay, TramStreet)] = new(-0.1f, "To the town"),
        [(HarbourOffice, MailQuay)] = new(-5.5f, "Leave"),
        [(HarbourOffice, StrongRoom)] = new(7.45f, "Enter"),
        [(StrongRoom, HarbourOffice)] = new(0.4f, "Leave", Floor: 1.92f),
        [(KnuckleLight, MailQuay)] = new(13.3f, "Leave"),
        [(KnuckleLight, OutsideTheLight)] = new(14.1f, "Go round"),
        [(OutsideTheLight, KnuckleLight)] = new(4.4f, "Enter"),
        [(TramStreet, MailQuay)] = new(1.05f, "To the quay"),
        [(TramStreet, DryAnchor)] = new(4.95f, "Enter"),
        [(TramStreet, Pharmacy)] = new(28.2f, "Enter"),
        [(TramStreet, Museum)] = new(30.7f, "Enter"),
        [(TramStreet, CraneYard)] = new(24.3f, "Take the tram"),
        [(TramStreet, PowerHouse)] = new(24.3f, "Take the tram", Choice: 1),
        [(TramStreet, HornHouse)] = new(24.3f, "Take the tram", Choice: 2),
        [(DryAnchor, TramStreet)] = new(1.2f, "Leave"),
        [(Pharmacy, TramStreet)] = new(1, "Leave"),
        [(Museum, TramStreet)] = new(1.2f, "Leave"),
        [(CraneYard, TramStreet)] = new(0.7f, "Take the tram"),
        [(PowerHouse, TramStreet)] = new(0.9f, "Take the tram"),
        [(PowerHouse, FurnaceRow)] = new(17.5f, "Enter"),
        [(HornHouse, TramStreet)] = new(0.9f, "Take the tram"),
        [(FurnaceRow, PowerHouse)] = new(0.9f, "Enter"),
        [(FurnaceRow, ThePipes)] = new(36.2f, "Enter"),
        [(ThePipes, FurnaceRow)] = new(0.5f, "Leave"),
    };

    /// <summary>What leads up to a floor, and from where to where one walks there.</summary>
    private static readonly Dictionary<int, Climb[]> climbs = new()
    {
        [HarbourOffice] = [new(-1.2f, 0, -1.2f, 2.1f)],
        [KnuckleLight] = [new(7.8f, 0, 7.8f, 2.62f)],
        [DryAnchor] = [new(14.1f, -2.6f, 14.1f, 0)],
        [CraneYard] = [new(14.45f, 0, 14.45f, 3.66f)],
        [PowerHouse] = [new(2, 0, 5.1f, 2.1f, 4.8f, 9), new(19.7f, 0, 19.7f, 2.1f, 19, 34), new(31.2f, 2.1f, 31.2f, 4.2f, 19, 34)],
        [FurnaceRow] = [new(2.3f, 0, 2.3f, 3.2f, 1, 5), new(21.5f, 0, 21.5f, 3.2f, 17, 22)],
        [ThePipes] = [new(5.6f, 0, 5.3f, 2, 0, 6)],
        [HornHouse] = [new(6.7f, 0, 6.7f, 2.1f)],
        [StrongRoom] = [new(3.1f, 0, 0.95f, 1.92f)],
    };

    /// <summary>Upper floors beyond a gap, and from where one jumps back.</summary>
    private static readonly Dictionary<int, (float From, float To, float X)> gaps = new() { [PowerHouse] = (10, 15.7f, 10.3f), [ThePipes] = (6.3f, 19, 6.8f) };

    /// <summary>What the prompts of the ways say.</summary>
    public static string[] Verbs { get; } = [.. ways.Values.Select(static way => way.Verb), "Climb up", "Climb down"];

    extension(HeadlessSession e)
    {
        public HeadlessSession TravelTo(int level, List<string>? transcript = null)
        {
            while (LevelManager.Instance.LevelId is var here && here != level)
            {
                var next = NextStop(here, level);
                var way = ways[(here, next)];
                e.GoTo(way.X, way.Floor).Do(way.Verb).Settle(null, way.Choice).RunUntil(() => LevelManager.Instance.LevelId == next, maxFrames: 3000);
                e.UntilLevelIsSeen().Settle(transcript);
            }
            return e;
        }

        /// <summary>On the way anywhere no list of things to do is needed. Otherwise it names what the prompt there says.</summary>
        public HeadlessSession DoAsTold(string verb)
        {
            if (!Verbs.Contains(verb))
            {
                var told = MissionModel.Instance.GetAllIngMission().SelectMany(static row => row.EventNeedsDes.Prepend(row.Name));
                Assert.Contains(verb.Split(' ')[0], string.Join('\n', told.Select(LocalizationManager.Instance.GetCurLocal)), StringComparison.OrdinalIgnoreCase);
            }
            return e.Do(verb);
        }

        public HeadlessSession GoTo(float x, float floor) => e.ToFloor(floor).WalkTo(x);

        public HeadlessSession ToFloor(float floor)
        {
            while (Math.Abs(Ida.GetPosition().Y - floor) > 0.6f)
            {
                var (here, at, goesUp) = (LevelManager.Instance.LevelId, Ida.GetPosition(), floor > Ida.GetPosition().Y);
                if (!goesUp && gaps.TryGetValue(here, out var gap) && at.X > gap.From && at.X < gap.To)
                    e.WalkTo(gap.X).Do("Jump").Settle();
                var climb = climbs[here].Where(climb => climb.Leads(Ida.GetPosition(), goesUp)).MinBy(climb => Math.Abs(climb.X - at.X))!;
                e.WalkTo(goesUp ? climb.X : climb.TopX);
                if (Prompt == LadderIsUp)
                    e.Do(LadderIsUp).RunSeconds(1.5);
                e.Do(goesUp ? "Climb up" : "Climb down").Settle();
            }
            return e;
        }

        /// <summary>The one that opens now.</summary>
        public HeadlessSession SolvePuzzle(int id, List<string>? transcript = null) => e.UntilPuzzle().Solve(Solution.Of(id), transcript: transcript);

        /// <summary>For one that stays open when it has been solved.</summary>
        public HeadlessSession LeavePuzzle()
        {
            while (e.ReadLines() is not null && LittleGameViewEx.Instance is { Playing: not null })
                e.LeaveForGood();
            return e;
        }

        public HeadlessSession UntilPuzzle()
        {
            e.RunUntil(() => LittleGameViewEx.Instance is { Playing: not null }, maxFrames: 300);
            e.RunSeconds(0.5);
            return e.ReadLines();
        }
    }

    // The first step of the shortest way.
    private static int NextStop(int here, int goal)
    {
        var (cameFrom, open) = (new Dictionary<int, int> { [goal] = goal }, new Queue<int>([goal]));
        while (open.TryDequeue(out var place) && place != here)
        {
            foreach (var from in ways.Keys.Where(way => way.To == place && cameFrom.TryAdd(way.From, place)).Select(way => way.From).ToList())
                open.Enqueue(from);
        }
        return cameFrom[here];
    }

    private sealed record Way(float X, string Verb, float Floor = 0, int Choice = 0);

    private sealed record Climb(float X, float Foot, float TopX, float Head, float From = -99, float To = 99)
    {
        public bool Leads(Vector3 from, bool up) => Math.Abs((up ? Foot : Head) - from.Y) < 0.6f && (up || (from.X > From && from.X < To));
    }
}
