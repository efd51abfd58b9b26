using System.Text.Json;

namespace Duskwharf.StoryPlay;

/// <summary>Tries things at one moment of a board, each in a process of its own, so that all others find that moment as it was.</summary>
internal sealed class Foresight
{
    private const string Notes = "outcomes";
    private const int MostLooks = 6, IdleLooks = 25, FramesBetween = 12, FramesToLight = 8, FramesToAnswer = 18, MostWaits = 25;

    private static readonly JsonSerializerOptions options = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    private readonly HeadlessSession game;
    private readonly Eye eye;

    // Each thing as it has looked while nobody did more than point at things. What goes on by itself has many looks.
    private readonly Dictionary<string, HashSet<Look>> known = [];
    private readonly Dictionary<string, Outcome> tried = [];

    /// <param name="spots">Are told whether they light up under the pointer.</param>
    public Foresight(HeadlessSession game, Eye eye, List<Spot> spots)
    {
        (this.game, this.eye) = (game, eye);
        Fork.Prepare(eye.Board.AllBelow<Component>(inactiveToo: true).Select(static one => one.GetType()));
        Gesture.Leave.Do(game);
        game.Run(FramesBetween);
        First = eye.See();
        Fork.Try(() => File.WriteAllText(Notes, JsonSerializer.Serialize((PointAtAll(spots), known), options)));
        (var lit, known) = JsonSerializer.Deserialize<(List<bool>, Dictionary<string, HashSet<Look>>)>(File.ReadAllText(Notes), options);
        foreach (var (spot, isLit) in spots.Zip(lit))
            spot.IsLit = isLit;
        Now = Note(soundsBefore: game.Sounds.Count);
    }

    /// <summary>Everything as it stands.</summary>
    public Dictionary<string, Look> First { get; }

    public Outcome Now { get; }

    public bool IsNothing(Outcome outcome) => outcome.IsSame(Now);

    /// <summary>Does it as each try does, and here. What that has compiled, no try has to.</summary>
    public void Rehearse(Gesture gesture) => IsNothing(DoAndNote([gesture]));

    public Outcome Try(params Gesture[] way) => Try([way])[0];

    /// <summary>Tries one way after the other, each from this moment.</summary>
    /// <param name="isEnough">Asked after each with what has come of something so far.</param>
    public List<Outcome> Try(IReadOnlyList<Gesture[]> ways, Func<List<Outcome>, bool>? isEnough = null)
    {
        var (all, changed) = (new List<Outcome>(), new List<Outcome>());
        while (all.Count < ways.Count && isEnough?.Invoke(changed) != true)
        {
            var name = NameOf(ways[all.Count]);
            if (!tried.ContainsKey(name))
                TryUntilSomethingChanges([.. ways.Skip(all.Count)]);
            all.Add(tried[name]);
            if (!IsNothing(tried[name]))
                changed.Add(tried[name]);
        }
        return all;
    }

    private static bool IsMoving => LittleGameViewEx.Instance is { Entry.IsMoving: true };

    private static string NameOf(Gesture[] way) => string.Join(", ", way.Select(static one => one.Name));

    private List<bool> PointAtAll(List<Spot> spots)
    {
        for (var looks = 0; looks < IdleLooks; looks++)
        {
            Know(eye.See());
            game.Run(FramesBetween);
        }
        var restless = known.Where(static one => one.Value.Count > 1).Select(static one => one.Key).ToHashSet();
        return spots.ConvertAll(spot =>
        {
            Gesture.Point(spot.Place).Do(game);
            game.Run(FramesToLight);
            var under = eye.See();
            Know(under);
            Gesture.Leave.Do(game);
            game.Run(FramesToLight);
            var after = eye.See();
            Know(after);

            // What stays as it was has been chosen, and not only lit.
            return under.Any(one => one.Value.Box.Contains(spot.Place) && !restless.Contains(one.Key) && after.GetValueOrDefault(one.Key) != one.Value);
        });
    }

    private void Know(Dictionary<string, Look> sight)
    {
        foreach (var thing in sight.Keys.Union(known.Keys).ToList())
        {
            if (!known.TryGetValue(thing, out var looks))
                known.Add(thing, looks = []);
            looks.Add(sight.GetValueOrDefault(thing, Look.None));
        }
    }

    // What changes nothing leaves the moment as it was for the next one, too, and most of all that can be done changes nothing.
    private void TryUntilSomethingChanges(List<Gesture[]> ways)
    {
        File.Delete(Notes);
        var fault = Fork.Try(() =>
        {
            foreach (var way in ways)
            {
                if (!IsNothing(DoAndNote(way)))
                    return;
            }
        });
        var outcomes = File.Exists(Notes) ? File.ReadAllLines(Notes).Select(static line => JsonSerializer.Deserialize<Outcome>(line, options)!).ToList() : [];
        if (outcomes is [] || fault != "")
            outcomes.Add(new([], fault == "" ? "the game ends with an error" : fault, "", [], "nobody", IsOpen: true));

        // What has come of one after others may owe it to them, however little they have shown: it is tried once more, alone.
        if (outcomes.Count > 1 && !IsNothing(outcomes[^1]))
            outcomes.RemoveAt(outcomes.Count - 1);
        foreach (var (way, outcome) in ways.Zip(outcomes))
            tried[NameOf(way)] = outcome;
    }

    private Outcome DoAndNote(Gesture[] way)
    {
        var outcome = Do(way);
        File.AppendAllText(Notes, JsonSerializer.Serialize(outcome, options) + "\n");
        return outcome;
    }

    private Outcome Do(Gesture[] way)
    {
        var sounds = game.Sounds.Count;
        foreach (var gesture in way)
        {
            if (gesture != way[0])
                Rest();
            gesture.Do(game);
        }
        Gesture.Leave.Do(game);
        Rest();
        return Note(sounds);
    }

    // Until nothing moves any more, apart from what always does.
    private void Rest()
    {
        game.Run(FramesToAnswer);
        var (last, waits) = (FindChanges(), 0);
        while ((last.Count > 0 || IsMoving) && waits++ < MostWaits)
        {
            game.Run(FramesBetween);
            var now = FindChanges();
            if (now.SequenceEqual(last) && !IsMoving)
                return;
            last = now;
        }
    }

    private Outcome Note(int soundsBefore) => new(FindChanges(), eye.Words, eye.Marked, [.. game.Sounds.Skip(soundsBefore).Select(static one => one.Name)],
        $"{InputControl.Requests.LastOrDefault(static one => one.Plan is not null && one.Owner is not LittleGameDialogManager)?.Owner?.GetType().Name}",
        !InputControl.IsNormalInput() && eye.Board is { Exists: true, ActiveInScene: true } && LittleGameViewEx.Instance is not { IsEnding: true });

    private SortedDictionary<string, Change> FindChanges()
    {
        var (now, changes) = (eye.See(), new SortedDictionary<string, Change>(StringComparer.Ordinal));
        foreach (var thing in now.Keys.Union(known.Keys))
        {
            var look = now.GetValueOrDefault(thing, Look.None);
            if (!known.TryGetValue(thing, out var looks) || (looks.Count < MostLooks && !looks.Contains(look)))
                changes.Add(thing, new(First.GetValueOrDefault(thing, Look.None), look));
        }
        return changes;
    }
}
