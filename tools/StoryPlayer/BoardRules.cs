/*
 * Plays through one moment of a board gesture by gesture, and notes where an outcome goes against
 * a rule. The constructor collects spots and keys and clicks each spot once; the checks share
 * those first replies, try further gestures through foresight, and compare the outcomes with each
 * other or with the untouched board. Check runs them in a fixed order, since CheckKeys uses what
 * the pulls of CheckPulls have moved. What fails goes through Find into one dictionary, from which
 * Check gives its answer.
 */
namespace Duskwharf.StoryPlay;

/// <summary>Looks whether one moment of a board is as a hand expects it.</summary>
internal sealed partial class BoardRules
{
    /// <summary>
    /// Sample keeps two spots of the same kind and picture, and four of a kind in all. Each try
    /// costs time, so raising these makes all checks that go by samples slower.
    /// </summary>
    private const int Alike = 2, AlikeAtMost = 4, MostTries = 10;

    private readonly Foresight foresight;

    // What keys do, the hand does on the board itself.
    private readonly List<Spot> spots, keys;
    /// <summary>
    /// Null where the board has no such key; CheckPages then goes by the openers among the clicks
    /// alone.
    /// </summary>
    private readonly Spot? help;
    /// <summary>
    /// The one has a reply for each of the spots, silent ones too, and the other only a sample of
    /// those that did something.
    /// </summary>
    private readonly List<Reply> clicks, moves;

    // One for all things that are made alike is enough.
    private readonly Dictionary<(Expectation What, string Kind), string> findings = [];

    public BoardRules(HeadlessSession game, SceneObject board)
    {
        var eye = new Eye(game, board);
        (spots, keys) = (Spot.FindAll(game, eye), Spot.FindKeys(board));
        help = keys.Find(static key => key.Name == "Help");
        // Only after help has been looked up, or it would not be found any more.
        keys.RemoveAll(static key => key.Name is "Help" or "Leave" or "Reset");
        keys.AddRange(spots.FindAll(static spot => spot.IsArrow));
        // The arrows have just joined the keys, so those that take the pointer go from the spots
        // here, and so does whatever shares a key's Taker. This must come before the clicks, or a
        // key's work would count as done by hand.
        spots.RemoveAll(spot => spot.TakesPointer && keys.Exists(key => key.Taker == spot.Taker));
        foresight = new(game, eye, spots);
        clicks = TryEach(spots, static spot => Gesture.Click(spot.Place));
        moves = Sample(clicks.Where(one => !foresight.IsNothing(one.Outcome)));
    }

    /// <summary>Gives what is not.</summary>
    public IEnumerable<(Expectation What, string How)> Check()
    {
        CheckWaysBack();
        CheckPages();
        CheckPresses();
        CheckAnswers();
        CheckTakingBack();
        CheckMarks();
        CheckPulls();
        // Stays behind CheckPulls, which fills movedByPulls: without that, a thing that only a
        // pull onto a certain spot moves might seem to be led by keys alone.
        CheckKeys();
        return findings.Select(static one => (one.Key.What, one.Value));
    }

    /// <summary>Some of those that look and do the same.</summary>
    private static List<Reply> Sample(IEnumerable<Reply> all) =>
    [
        .. all.DistinctBy(static one => one.Spot.Name).DistinctBy(static one => (one.Outcome.ToString(), one.Spot.TakesPointer))
            .GroupBy(static one => (one.Spot.Kind, one.Spot.Picture)).SelectMany(static alike => alike.Take(Alike))
            .GroupBy(static one => one.Spot.Kind).SelectMany(static alike => alike.Take(AlikeAtMost)),
    ];

    /// <summary>
    /// The first finding for a rule and a kind stays, and later ones are dropped. CheckKeys gives
    /// "" as the kind, so a board gets one finding of that sort at most.
    /// </summary>
    private void Find(Expectation what, string kind, string how) => findings.TryAdd((what, kind), how);

    /// <summary>
    /// Zip pairs by position, so the outcomes have to come in the order of the spots.
    /// </summary>
    private List<Reply> TryEach(List<Spot> all, Func<Spot, Gesture> how) =>
        [.. all.Zip(foresight.Try(all.ConvertAll(spot => (Gesture[])[how(spot)])), static (spot, outcome) => new Reply(spot, outcome))];

    /// <summary>
    /// One try with the clicks one after the other: the second place is clicked on the board as the
    /// first has left it.
    /// </summary>
    private Outcome ClickOn(params Vector2[] places) => foresight.Try(Array.ConvertAll(places, Gesture.Click));

    private void CheckWaysBack()
    {
        var first = foresight.Try(Gesture.Back[0]);
        foreach (var way in Gesture.Back)
        {
            var outcome = foresight.Try(way);
            // The first way is measured against itself as well, so that it, too, is found if it
            // does nothing. Keys are compared only where the board stays open.
            if (foresight.IsNothing(outcome))
                Find(Expectation.WayBack, way.Name, $"{way.Name} does nothing.");
            else if (outcome.IsOpen != first.IsOpen || (outcome.IsOpen && outcome.Keys != first.Keys))
                Find(Expectation.WayBack, way.Name, $"{way.Name}: {outcome}. {Gesture.Back[0].Name}: {first}.");
        }
    }

    private void CheckPages()
    {
        const int Margin = 20;
        var openers = clicks.Where(IsOpener).DistinctBy(static one => one.Outcome.ToString()).ToList();
        // Added without asking IsOpener, so it is tried even if its click seems to open nothing.
        if (help is not null)
            openers.Add(new(help, ClickOn(help.Place)));
        foreach (var (spot, open) in openers)
        {
            var pages = PagesIn(open);
            foreach (var way in Gesture.Back)
            {
                var then = foresight.Try(Gesture.Click(spot.Place), way);
                // A step too many fails like one too few: IsStillOpen is also true if the whole
                // board has closed. If what opened is no page, it is enough that the way changes
                // something.
                if (IsStillOpen(then) || (pages is [] && then.IsSame(open)))
                    Find(Expectation.OneStepBack, spot.Kind, $"{spot} opens {open}. Then {way.Name}: {then}.");
            }
            // False sorts before true, so a spot that takes no pointer is preferred, where a click
            // does nothing of its own. If the new things cover all spots, MinBy gives null, and
            // there is no beside to click on.
            if (pages is [] || spots.Where(one => !open.Changes.Values.Any(change => change.IsNew && change.Now.Box.Grown(Margin).Contains(one.Place))).MinBy(static one => one.TakesPointer) is not { } beside)
                continue;
            var left = ClickOn(spot.Place, beside.Place);
            if (IsStillOpen(left))
                Find(Expectation.ClickBeside, spot.Kind, $"{spot} opens {open}. After a click beside it, on {beside}: {left}.");
        }

        bool IsStillOpen(Outcome then) => !then.IsOpen || PagesIn(then) is not [];
    }

    // Whoever speaks also takes the keys. And what does no more than a way back has put away what was open before: a key also marks where it goes on.
    private bool IsOpener(Reply one) => one.Outcome.IsOpen && !foresight.Try(Gesture.Back[0]).Includes(one.Outcome)
        && (PagesIn(one.Outcome) is not [] || (one.Outcome.Keys != foresight.Now.Keys && one.Outcome.Words == foresight.Now.Words) || IsAnotherScreen(one));

    // What is no part of a row, and lies over things that are still there.
    private List<Look> PagesIn(Outcome outcome)
    {
        const float LeastWidth = 280, LeastHeight = 120;
        // More than this, so a page has to lie over three things at least, each narrower than
        // itself and unchanged.
        const int FewThings = 2;
        return [.. outcome.Changes.Where(one => one.Value is { IsNew: true, Now.Box: { Width: > LeastWidth, Height: > LeastHeight } } && !IsListed(one.Key, one.Value.Now)).Select(static one => one.Value.Now)
            .Where(page => foresight.First.Count(old => !outcome.Changes.ContainsKey(old.Key) && old.Value.Box.Width < page.Box.Width && page.Box.Contains(old.Value.Place)) > FewThings)];

        // The names are paths, and what has the same picture and the same parent as something seen
        // at first is one more of a row, however large.
        bool IsListed(string thing, Look look) => foresight.First.Any(old => old.Value.What == look.What && Path.GetDirectoryName(old.Key) == Path.GetDirectoryName(thing));
    }

    // And something new on it leads back.
    private bool IsAnotherScreen(Reply opener) => IsAnotherScreen(opener.Outcome)
        && opener.Outcome.Changes.Values.Where(static one => one.IsNew).DistinctBy(static one => one.Now.Place).Take(MostTries).Any(one => foresight.IsNothing(ClickOn(opener.Spot.Place, one.Now.Place)));

    private bool IsAnotherScreen(Outcome outcome)
    {
        // Of 50 things, 20 gone are not enough, and 21 are.
        const float Most = 0.4f;
        return outcome.Changes.Values.Count(static one => one.IsGone) > foresight.First.Count * Most;
    }

    private void CheckPresses()
    {
        const int Everywhere = 8;
        foreach (var (spot, calm) in moves.Concat(TryEach(keys, static key => Gesture.Click(key.Place))).Where(one => !foresight.IsNothing(one.Outcome)))
        {
            var quick = foresight.Try(Gesture.QuickClick(spot.Place));
            if (!quick.IsSame(calm))
                Find(Expectation.CalmClick, spot.Kind, $"{spot}. A quick click: {quick}. A calm one: {calm}.");
        }
        foreach (var (spot, calm) in moves)
        {
            // Whoever types wants the same once more, and what answers anywhere is only read on.
            var twice = foresight.Try(Gesture.DoubleClick(spot.Place));
            // Only what the second click has touched and the first has not. A thing that both have
            // changed doesn't count, even if it looks different after two.
            var more = twice.Changes.Where(one => !calm.Changes.ContainsKey(one.Key)).Select(static one => one.Value.Now.What).ToList();
            // If one click sets down a sign and two set down that and another with the same
            // picture, it is typed: all that the first did still stands, and the rest looks like
            // it.
            var isTyped = calm.Changes.All(twice.Changes.Contains) && calm.Changes.Values.Any(one => more.Contains(one.Now.What));
            // IsTakenBack comes last, as it may take 16 tries for a single spot.
            if (more is not [] && !isTyped && clicks.Count(one => one.Outcome.IsSame(calm)) < Everywhere && !IsTakenBack(spot, twice, calm))
                Find(Expectation.DoubleClick, spot.Kind, $"{spot}. One click: {calm}. A second one right after it: {twice}.");
        }
    }

    // By the way back, by going on until it comes round, by what has come up since, or by something else.
    private bool IsTakenBack(Spot spot, Outcome twice, Outcome to)
    {
        // Enough for a round of six. Of four positions, two clicks lead to the second, and three
        // more to the fifth, which is the first again.
        const int MostRounds = 5;
        // The order matters, since only the first ten places are tried: what has newly come up
        // goes before the other moves and the keys.
        var others = twice.Changes.Values.Where(static one => one.IsNew).Select(static one => one.Now.Place).Concat(moves.Select(static one => one.Spot.Place)).Concat(keys.Select(static key => key.Place));
        Gesture[][] ways =
        [
            [Gesture.Back[0]],
            .. Enumerable.Range(1, MostRounds).Select(rounds => Enumerable.Repeat(Gesture.Click(spot.Place), rounds).ToArray()),
            .. others.Distinct().Take(MostTries).Select(static place => (Gesture[])[Gesture.Click(place)]),
        ];
        return Array.Exists(ways, way => foresight.Try([Gesture.DoubleClick(spot.Place), .. way]).IsSame(to));
    }

    private void CheckAnswers()
    {
        foreach (var (spot, _) in clicks.Where(one => one.Spot is { IsThing: true, IsDim: false } && IsSilent(one.Outcome)))
        {
            // The first reason that fits is the one told. A silent thing with none of the three is
            // no finding, as nothing about it promises an answer.
            if (spot.IsLit)
                Find(Expectation.Answer, spot.Kind, $"{spot} lights up, and doesn't answer.");
            else if (spot.Picture.StartsWith("puzzles/kit/keys/", StringComparison.Ordinal))
                Find(Expectation.Answer, spot.Kind, $"{spot} bears a key's plate, and doesn't answer.");
            else if (clicks.Find(other => other.Spot.IsTwinOf(spot) && other.Spot.IsFace && !IsSilent(other.Outcome)) is { } twin)
                Find(Expectation.Answer, spot.Kind, $"{spot} looks like {twin.Spot}, and doesn't answer.");
        }

        // After a click that has changed the mode, such as the tool in her hand.
        var live = Sample(clicks.Where(one => one.Spot.TakesPointer && one.Outcome.IsOpen && !IsSilent(one.Outcome)));
        // A click that opens a page or takes the keys is no mode, for there the other spots may
        // well be out of reach.
        foreach (var (mode, changed) in live.Where(one => !foresight.IsNothing(one.Outcome) && one.Outcome.Keys == foresight.Now.Keys && PagesIn(one.Outcome) is []).Take(AlikeAtMost))
        {
            // Where the mode's own click has changed something, the spot may be gone or be
            // another, and its silence would tell nothing.
            foreach (var (spot, before) in live.Where(one => one.Spot.Kind != mode.Kind && !changed.Changes.Values.Any(change => change.WasAt(one.Spot.Place) || change.IsAt(one.Spot.Place))).Take(AlikeAtMost))
            {
                var after = ClickOn(mode.Place, spot.Place);
                // Silent means that the second click adds no change, no words and no sound to what
                // the first did. A spot that opens a page by itself has to open one here, too.
                if ((after.IsSame(changed) && after.Words == changed.Words && after.CountSounds() <= changed.CountSounds()) || (PagesIn(before) is not [] && PagesIn(after) is []))
                    Find(Expectation.AnswerInAnyMode, spot.Kind, $"{spot} answers: {before}. After a click on {mode}: {after}.");
            }
        }
    }

    /// <summary>
    /// Stricter than IsNothing: a click that only says something, marks something or makes a sound
    /// has answered.
    /// </summary>
    private bool IsSilent(Outcome outcome) => foresight.IsNothing(outcome) && outcome.Words == foresight.Now.Words && outcome.Marked == foresight.Now.Marked && outcome.CountSounds() == 0;

    private void CheckTakingBack()
    {
        const int Neighbours = 8;
        // Only what marks its own place can be expected to lose that mark by a second click.
        foreach (var (spot, once) in moves.Where(one => one.Spot.TakesPointer && one.Outcome.Keys == foresight.Now.Keys && PagesIn(one.Outcome) is [] && one.Outcome.Marks(one.Spot.Place)))
        {
            // Of some, one is always chosen. Of a way, the step before the last is clicked.
            if (ClickOn(spot.Place, spot.Place).IsSame(once) && !once.Changes.Keys.Any(spot.IsBeside)
                && !spots.Where(other => other != spot && other.Kind == spot.Kind).OrderBy(other => Vector2.Distance(other.Place, spot.Place)).Take(Neighbours).Any(other => foresight.IsNothing(ClickOn(spot.Place, other.Place))))
                Find(Expectation.TakingBack, spot.Kind, $"{spot}. Once clicked: {once}. A second click changes nothing.");
        }
    }

    private void CheckMarks()
    {
        const int Places = 8, LeastMarks = 3;
        const float WhereTheyAre = 0.4f;
        foreach (var (spot, once) in moves.Where(static one => one.Outcome.Turns(one.Spot.Place)))
        {
            // Scales may lie within each other, and the widest around the spot counts. Without one
            // there is nothing to point at.
            var scale = foresight.First.Values.Where(look => look.IsScale && look.Box.Contains(spot.Place)).OrderByDescending(static look => look.Box.Width).FirstOrDefault(Look.None);
            if (scale.IsNone)
                continue;
            // Eight places 45 degrees apart. On a scale 200 wide they are 80 from its middle, so
            // still inside the rim.
            var around = Enumerable.Range(0, Places).Select(place => (Gesture[])[Gesture.Click(scale.Place + scale.Box.Width * WhereTheyAre * Mathx.Direction(place * 360f / Places))]);
            // Clicks that do nothing don't count among the three. What a second click puts back is
            // a switch with two positions, and needs no marks.
            if (foresight.Try([.. around]).Where(one => !foresight.IsNothing(one)).DistinctBy(static one => one.ToString()).Count() < LeastMarks && !foresight.IsNothing(ClickOn(spot.Place, spot.Place)))
                Find(Expectation.Mark, spot.Kind, $"{spot}. Wherever one clicks on its scale: {once}.");
        }
    }
}
