namespace Duskwharf.StoryPlay;

internal sealed partial class BoardRules
{
    private readonly HashSet<string> movedByPulls = [];

    private void CheckPulls()
    {
        var pieces = Sample(clicks.Where(static one => one.Spot is { IsThing: true, TakesPointer: true, IsInAList: false }));

        // Some boards read the mouse by themselves.
        pieces.AddRange(Sample(clicks.Where(static one => one.Spot is { IsThing: true, TakesPointer: false })).FindAll(one => IsPulled(one.Spot)));
        foreach (var piece in pieces.Where(one => !findings.ContainsKey((Expectation.TwoClicks, one.Spot.Kind))))
        {
            var (spot, click) = piece;
            if (FindAims(piece).Find(aim => !IsPutByClicks(piece, aim) && !IsDrawn(aim)) is var (aim, pulled))
                Find(Expectation.TwoClicks, spot.Kind, $"{spot}, pulled to {aim}: {pulled}. By two clicks: {ClickOn(spot.Place, aim.Place)}.");
            if (GoalOf(piece) is { } goal && foresight.Try(Gesture.Pull(spot.Place, goal)) is var there && !there.IsSame(click))
                Find(Expectation.Pull, spot.Kind, $"{spot}. A click: {click}. Pulled to where that has sent it: {there}.");
        }
    }

    /// <summary>Where a pull puts it, one place for each thing that comes of it.</summary>
    private List<Reply> FindAims(Reply piece)
    {
        const int MostOutcomes = 3;
        var (from, click) = piece;
        return
        [
            .. TryPulls(from, spots.Where(spot => spot != from), changed => changed.Count >= MostTries || changed.Where(IsMore).DistinctBy(static one => one.ToString()).Count() >= MostOutcomes)
                .Where(one => IsMore(one.Outcome) && IsPut(from, one)).GroupBy(static one => one.Outcome.ToString())
                .Select(same => same.MinBy(one => Vector2.Distance(one.Spot.Place, LandingOf(from, one)))!),
        ];

        bool IsMore(Outcome outcome) => outcome.IsOpen && !foresight.IsNothing(outcome) && !outcome.IsSame(click);
    }

    private List<Reply> TryPulls(Spot from, IEnumerable<Spot> to, Func<List<Outcome>, bool>? isEnough = null)
    {
        var replies = to.Zip(foresight.Try([.. to.Select(spot => (Gesture[])[Gesture.Pull(from.Place, spot.Place)])], isEnough), static (spot, outcome) => new Reply(spot, outcome)).ToList();
        movedByPulls.UnionWith(replies.SelectMany(static one => one.Outcome.Changes.Keys));
        return replies;
    }

    // It has gone from there, has been turned to a mark, or something has changed at both ends. Whoever only presses leads something else.
    private bool IsPut(Spot from, Reply pull) => pull.Outcome.Turns(from.Place)
        ? foresight.First.Any(old => !pull.Outcome.Changes.ContainsKey(old.Key) && old.Value.Box.Contains(from.Place) && old.Value.HasMarkAt(pull.Spot.Place))
        : pull.Outcome.Takes(from.Place) || (pull.Outcome.Changes.Values.Any(one => one.IsAt(from.Place)) && pull.Outcome.Changes.Values.Any(one => one.IsAt(pull.Spot.Place) || one.WasAt(pull.Spot.Place)));

    // Where it has come to lie is where one would click, and if it looks otherwise there, where something new is seen.
    private static Vector2 LandingOf(Spot piece, Reply pull)
    {
        var changes = pull.Outcome.Changes.Values;
        return changes.Where(one => one.Now.What == piece.Picture).Concat(changes.Where(static one => one.IsNew)).Select(static one => one.Now.Place).FirstOrDefault(pull.Spot.Place);
    }

    // The first may have opened a card, which the second puts away, or be for what she has had in her hand. Or it is chosen first where something goes.
    private bool IsPutByClicks(Reply piece, Reply aim)
    {
        var from = piece.Spot.Place;
        return new[] { aim.Spot.Place, LandingOf(piece.Spot, aim) }.SelectMany(to => (Vector2[][])[[from, to], [from, to, to], [from, from, to], [to, from]]).Any(way => ClickOn(way).IsSame(aim.Outcome));
    }

    // On some boards a way is drawn: what counts is where the pointer passes, and not where it has begun.
    private bool IsDrawn(Reply aim) =>
        spots.Where(static spot => !spot.TakesPointer).MinBy(spot => Vector2.Distance(spot.Place, aim.Spot.Place)) is { } free && foresight.Try(Gesture.Pull(free.Place, aim.Spot.Place)).IsSame(aim.Outcome);

    private bool IsPulled(Spot spot) => TryWays(spot).Exists(one => one.Outcome.Changes.Values.Any(change => change.IsMoved && change.WasAt(spot.Place)));

    private List<Reply> TryWays(Spot spot)
    {
        const float Way = 130;
        return TryPulls(spot, Enum.GetValues<Direction>().Select(way => spot with { Place = spot.Place + Way * way.ToVector() }));
    }

    // Where a click has sent it, and neither turned it about something nor put it into the hand: there is one thing less that looks so, and one more.
    private Vector2? GoalOf(Reply piece)
    {
        const float Far = 90, SameSize = 30;
        var ((spot, click), changes) = (piece, piece.Outcome.Changes.Values);
        if (spot.Picture == "" || click.Marks(spot.Place) || IsAnotherScreen(click) || changes.Count(one => one.Before.What == spot.Picture && (one.IsGone || one.IsMoved)) != 1)
            return null;
        var come = changes.Where(one => one.Now.What == spot.Picture && (one.IsNew || (one.IsMoved && one.Now.Angle == one.Before.Angle)))
            .Select(static one => one.Now).Where(now => Math.Abs(now.Box.Width - spot.Size.X) < SameSize && Vector2.Distance(now.Place, spot.Place) > Far).ToList();
        return come is [var goal] && !Gesture.IsAtRest(goal.Place) ? goal.Place : null;
    }

    private void CheckKeys()
    {
        var moved = clicks.SelectMany(static one => one.Outcome.Changes.Keys).Concat(movedByPulls).ToHashSet();
        var things = spots.FindAll(static spot => spot.IsThing);
        foreach (var key in keys)
        {
            var pressed = ClickOn(key.Place);
            if (IsSilent(pressed) && things is [var any, ..])
            {
                // It may only say where to, and taps lead there.
                pressed = foresight.Try(Gesture.Click(key.Place), Gesture.Drum(any.Place));
                if (!foresight.IsNothing(pressed))
                    moved.UnionWith(TryEach(things, static spot => Gesture.Drum(spot.Place)).SelectMany(static one => one.Outcome.Changes.Keys));
            }
            if (!pressed.IsOpen || pressed.Keys != foresight.Now.Keys)
                continue;

            // Of what was there before, each thing that has moved counts.
            var changes = pressed.Changes.Where(static one => !Spot.IsArrowIn(one.Value.Before.What)).ToList();
            var pushed = changes.FindAll(static one => one.Value.IsMoved);
            if (pushed is [] ? changes is not [] && !changes.Exists(IsByHand) : !pushed.TrueForAll(IsByHand))
                Find(Expectation.HandForKeys, "", $"Only {key} does this: {pressed}.");
        }

        // Of many that are alike, those that can go may not have been tried yet.
        bool IsByHand(KeyValuePair<string, Change> one) => moved.Contains(one.Key)
            || (!one.Value.IsNew && TryWays(new(one.Key, one.Value.Before.Place)).Exists(pull => pull.Outcome.Changes.ContainsKey(one.Key)));
    }
}
