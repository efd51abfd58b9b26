using static Duskwharf.Tests.Playing;
using static Duskwharf.Tests.Sleuth;

namespace Duskwharf.Tests;

/// <summary>Something to do at a place, for as long as it has not been done.</summary>
internal sealed record Errand(string Name, int Level, float X, float Floor, string Verb, Func<bool> IsDone, Action<HeadlessSession>? Do = null)
{
    /// <summary>For a place that depends on where she is.</summary>
    public Func<float>? NearHer { get; init; }
}

/// <summary>Goes about the town by its doors, its ladders and its tram, from wherever she is.</summary>
/// <param name="isOver">Then a new chapter has begun, which knows nothing of what was done.</param>
internal sealed class Journey(IReadOnlyList<Errand> errands, Func<bool> isOver)
{
    private const int TramStreet = 1104, DryAnchor = 1105, CraneYard = 1106, FurnaceRow = 1108, ThePipes = 1109, HornHouse = 1110;

    private const string LadderIsUp = "Let the ladder down";

    private static readonly Dictionary<(int From, int To), (float X, string Verb, int Choice)> ways = new()
    {
        [(HarbourOffice, MailQuay)] = (-5.5f, "Leave", 0),
        [(MailQuay, HarbourOffice)] = (4.7f, "Enter", 0),
        [(MailQuay, TramStreet)] = (-0.1f, "To the town", 0),
        [(TramStreet, MailQuay)] = (1.05f, "To the quay", 0),
        [(TramStreet, DryAnchor)] = (4.95f, "Enter", 0),
        [(DryAnchor, TramStreet)] = (1.2f, "Leave", 0),
        [(TramStreet, CraneYard)] = (24.3f, "Take the tram", 0),
        [(TramStreet, PowerHouse)] = (24.3f, "Take the tram", 1),
        [(TramStreet, HornHouse)] = (24.3f, "Take the tram", 2),
        [(CraneYard, TramStreet)] = (0.7f, "Take the tram", 0),
        [(PowerHouse, TramStreet)] = (0.9f, "Take the tram", 0),
        [(HornHouse, TramStreet)] = (0.9f, "Take the tram", 0),
        [(PowerHouse, FurnaceRow)] = (17.5f, "Enter", 0),
        [(FurnaceRow, PowerHouse)] = (0.9f, "Enter", 0),
        [(FurnaceRow, ThePipes)] = (36.2f, "Enter", 0),
        [(ThePipes, FurnaceRow)] = (0.5f, "Leave", 0),
    };

    /// <summary>What leads up to a floor, and from where to where one walks there.</summary>
    private static readonly Dictionary<int, Climb[]> climbs = new()
    {
        [HarbourOffice] = [new(-1.2f, 0, -1.2f, 2.1f)],
        [DryAnchor] = [new(14.1f, -2.6f, 14.1f, 0)],
        [CraneYard] = [new(14.45f, 0, 14.45f, 3.66f)],
        [PowerHouse] = [new(2, 0, 5.1f, 2.1f, 4.8f, 9), new(19.7f, 0, 19.7f, 2.1f, 19, 34), new(31.2f, 2.1f, 31.2f, 4.2f, 19, 34)],
        [FurnaceRow] = [new(2.3f, 0, 2.3f, 3.2f, 1, 5), new(21.5f, 0, 21.5f, 3.2f, 17, 22)],
        [ThePipes] = [new(5.6f, 0, 5.6f, 2, 0, 6)],
        [HornHouse] = [new(6.7f, 0, 6.7f, 2.1f)],
    };

    /// <summary>Upper floors beyond a gap, and from where one jumps back.</summary>
    private static readonly Dictionary<int, (float From, float To, float X)> gaps = new() { [PowerHouse] = (10, 15.7f, 10.3f), [ThePipes] = (6.3f, 19, 6.8f) };

    private static readonly string[] waysOut = ["return", "return", "right", "escape", "down"];

    public Errand? Next => isOver() ? null : errands.FirstOrDefault(static errand => !errand.IsDone());

    /// <summary>Up to the first press at its place, if getting there has not been enough.</summary>
    public static void Begin(HeadlessSession e, Errand errand, List<string>? transcript = null)
    {
        Go(e, errand, transcript);
        if (errand.IsDone())
            return;
        e.WalkTo(errand.NearHer?.Invoke() ?? errand.X);
        if (errand.Verb != "")
            e.Do(errand.Verb);
    }

    /// <summary>To its level, and there to its floor.</summary>
    public static void Go(HeadlessSession e, Errand errand, List<string>? transcript = null)
    {
        while (LevelManager.Instance.LevelId is var here && here != errand.Level)
        {
            ToFloor(e, 0);
            var next = NextStop(here, errand.Level);
            var (x, verb, choice) = ways[(here, next)];
            e.WalkTo(x).Do(verb).Settle(null, choice).RunUntil(() => LevelManager.Instance.LevelId == next, maxFrames: 3000);
            e.UntilLevelIsSeen().Settle(transcript);
        }
        if (!errand.IsDone())
            ToFloor(e, errand.Floor);
    }

    public static void ToFloor(HeadlessSession e, float floor)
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
    }

    /// <summary>Presses at everything on her floor that is no way out of it, and leaves whatever opens. She keeps away from the crane, whose moves could not be taken back.</summary>
    public static void TryEverything(HeadlessSession e)
    {
        string[] away = [.. ways.Values.Select(static way => way.Verb), "Climb up", "Climb down"];
        var (from, consoles) = (Ida.GetPosition(), LevelManager.Instance.GetNowLevel()!.AllBelow<ElectromagneticConsoleTrigger>());
        var spots = LevelManager.Instance.GetNowLevel()!.AllBelow<Shape>().Where(static shape => shape.Area && shape.Object.Layer != Def.Layer.MoveTrigger)
            .Select(static shape => new Vector2(shape.Bounds.Center.X, shape.Bounds.Min.Y + 0.05f))
            .Where(spot => Math.Abs(spot.Y - from.Y) < 1 && !consoles.Exists(console => Math.Abs(console.Object.Position.X - spot.X) < 1)).Distinct().ToList();
        foreach (var spot in spots)
        {
            e.At(spot.X, spot.Y);
            if (Prompt is { } verb && !away.Contains(verb))
                LetGo(e.Press("e"), $"{verb} at {spot}");
        }
        e.Mouse.MoveTo(0, 0);
        e.At(from.X, from.Y);
    }

    private static void LetGo(HeadlessSession e, string what)
    {
        var luck = new Random(1);
        e.RunSeconds(0.7);
        for (var (tries, calm) = (0, 0); calm < 4; tries++, calm = IsFree ? calm + 1 : 0)
        {
            Assert.True(tries < 200, $"She is not let go by \"{what}\": {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}");
            if (CommonlyUseExitView.Instance is { IsOpening: true } question)
                e.Click(question.PositiveButton.Object);
            else if (LittleGameExitView.Instance is { PositiveButton: { } leave })
                e.Click(leave.Object);
            else if (!IsFree)
                e.Press(waysOut[luck.Next(waysOut.Length)]);
            e.RunSeconds(0.25);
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

    private sealed record Climb(float X, float Foot, float TopX, float Head, float From = -99, float To = 99)
    {
        public bool Leads(Vector3 from, bool up) => Math.Abs((up ? Foot : Head) - from.Y) < 0.6f && (up || (from.X > From && from.X < To));
    }
}
