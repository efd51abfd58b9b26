/*
 * Checks that whatever the strip's keys move can also be moved with the mouse, in puzzles, in
 * machines and in a wiring box. The tests open one of these and hand GripReader a root object to
 * watch, a test for whether it is still open, and a way to let it settle. GripReader first presses
 * the strip's keys and notes what has moved, then pulls at those things and at whatever changed
 * along with them, striking off all that answers. What is left at the end is returned as paths,
 * and a test passes when that list is empty.
 */
using Duskwharf.Tests.Machinery;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>Whatever a key of the strip moves also moves by the hand on it, or on what changes with it: a needle follows the knob that it reads.</summary>
public sealed class GripPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void WhatItsStripMovesAnswersTheHand(int puzzle)
    {
        using var e = Open(puzzle, out _, controls: Controls.Mouse);
        StripPuzzleTests.Settle(e);
        // The board bounds what is compared, so a thing that changes outside it is not noticed.
        var deaf = new GripReader(e, new Hand(e, hasMouse: true).Board, () => IsOpen, () => StripPuzzleTests.Settle(e)).DeafParts();
        Assert.True(deaf is [], string.Join('\n', deaf));
    }
}

public sealed class GripMachineTests
{
    [Theory]
    [InlineData("machines/platforms/platforms", 7.6f)]
    [InlineData("machines/pipes/pipes", 9.25f)]
    public void WhatAMachinesStripMovesAnswersTheHand(string machine, float place)
    {
        const int Power = 11155030;
        using var e = MachineHall.Enter(machine, level: OutsideTheLight);
        // The event has to be active before "Operate" is done, since the machine is then read in
        // the state it opens in.
        e.Tell(Power, EventState.Activity);
        HasNoDeafPart(e.At(place).Do("Operate"));
    }

    [Fact]
    public void WhatTheStripOfAWiringBoxMovesAnswersTheHand()
    {
        const int Key = 30250502;
        using var e = Start().In(PowerHouse);
        ItemManager.Instance.GainItem(Key, 1);
        HasNoDeafPart(e.At(12.8f, 2.1f).Do("Turn"));
    }

    private static void HasNoDeafPart(HeadlessSession e)
    {
        // Seconds granted both for the opening and, later, for the machine to come to rest after
        // each act of the reader.
        const double Longest = 2.5;
        e.By(Controls.Mouse).RunSeconds(Longest);
        // A machine has no board of its own here, so the whole level is watched, and it counts as
        // open for as long as Sleuth is not free.
        var deaf = new GripReader(e, LevelManager.Instance.GetNowLevel()!, () => !Sleuth.IsFree, () => e.RunSeconds(Longest)).DeafParts();
        Assert.True(deaf is [], string.Join('\n', deaf));
    }
}

/// <summary>Presses all keys of the strip that is shown, and then tries what they have moved by hand.</summary>
internal sealed class GripReader(HeadlessSession game, SceneObject board, Func<bool> isOpen, Action settle)
{
    /// <summary>
    /// Twelve looks, four frames apart, watch an act for 48 frames, so that a thing which moves and
    /// comes back is still seen to change.
    /// </summary>
    private const int Looks = 12, FramesBetween = 4;

    /// <summary>
    /// Offsets in screen pixels. The first is zero, which makes a plain click; short pulls come
    /// before the long ones to either side.
    /// </summary>
    private static readonly Vector2[] pulls =
        [default, new(60, 0), new(-60, 0), new(0, 60), new(0, -60), new(300, 0), new(-300, 0)];

    /// <summary>
    /// Returns the paths of parts that the keys moved and the hand did not. An empty list also
    /// comes back when the puzzle has closed on the way, as one that gets solved by the pulling may
    /// do.
    /// </summary>
    public List<string> DeafParts()
    {
        // What changes while nothing is done is restless: it would seem to answer any key or pull,
        // so it is taken out of both sets.
        var (moved, company, restless) = (new HashSet<SceneObject>(), new HashSet<SceneObject>(), ChangesBy(static () => { }));
        // Help and Leave are left out because they would cover or close what is being tested.
        var keys = Shown<LittleGameMouseOperView>().SelectMany(static strip => VirtualPointer.FindTargets(strip.Object)).Select(static key => key.Thing)
            .Where(static key => key.Name is not ("Help" or "Leave")).ToList();
        // All keys get a second round, as one may have had no effect until another was pressed.
        foreach (var key in keys.Concat(keys))
        {
            if (!isOpen() || !key.ActiveInScene)
                continue;
            var before = Look();
            company.UnionWith(ChangesBy(() => game.Click(key)));
            // Here the places before and after the whole act are compared. A button that sinks and
            // rises again ends where it was, so it belongs to the company but not to what has
            // moved. A thing that was not there before has no old place and is passed over.
            moved.UnionWith(Look().Where(now => before.TryGetValue(now.Key, out var old) && old.Place != now.Value.Place).Select(static now => now.Key).Except(restless));
        }

        // A hand that moves one of them mostly moves others too. What takes the pointer comes first.
        var things = moved.Concat(company.Except(restless)).Distinct().Where(static thing => thing.Exists);
        // The list must be complete before the loop starts, because TryByHand removes entries from
        // the set that this query reads.
        foreach (var thing in things.OrderByDescending(static thing => VirtualPointer.FindTargets(thing).Count > 0).ToList())
        {
            // An earlier pull may have hidden or destroyed the thing, or have left nothing more to
            // prove.
            if (moved.Count > 0 && thing is { Exists: true, ActiveInScene: true })
                TryByHand(thing, moved);
        }
        return isOpen() ? [.. moved.Where(static part => part is { Exists: true, ActiveInScene: true }).Select(static part => part.Path)] : [];
    }

    // Until it has moved, or at least something else that was left.
    private void TryByHand(SceneObject thing, HashSet<SceneObject> left)
    {
        // A thing that is itself still left must answer in person. One that is mere company, such
        // as a knob beside its needle, has done its part when the count of what is left falls.
        var (isLeft, count) = (left.Contains(thing), left.Count);
        // Up to eight places with seven pulls each, so at most 56 tries for one thing.
        foreach (var (place, way) in PlacesOn(thing).SelectMany(static _ => pulls, static (place, way) => (place, way)))
        {
            if (!isOpen())
                return;
            left.ExceptWith(ChangesBy(() => Pull(place, place + way)));
            if (isLeft ? !left.Contains(thing) : left.Count < count)
                return;
        }
    }

    /// <summary>
    /// The frames between the steps let the game see the pointer arrive, press, travel and let go
    /// as separate events.
    /// </summary>
    private void Pull(Vector2 from, Vector2 to)
    {
        game.Mouse.MoveTo(from);
        game.Run(2);
        game.Mouse.Down();
        game.Run(2);
        game.Mouse.MoveTo(to);
        game.Run(6);
        game.Mouse.Up();
        game.Run(2);
    }

    /// <summary>
    /// Collects what differs from the state before the act in any of the looks, in place, angle or
    /// picture, and leaves the game at rest for the next act.
    /// </summary>
    private HashSet<SceneObject> ChangesBy(Action act)
    {
        var (before, changed) = (Look(), new HashSet<SceneObject>());
        act();
        for (var look = 0; look < Looks && isOpen(); look++)
        {
            changed.UnionWith(Look().Where(now => before.TryGetValue(now.Key, out var old) && old != now.Value).Select(static now => now.Key));
            game.Run(FramesBetween);
        }
        settle();
        // A key or pull may have raised the question whether to leave. It is answered with no, or
        // it would take the input meant for the puzzle.
        if (CommonlyUseExitView.Instance is { IsOpening: true } question)
            game.Click(question.NegativeButton.Object);
        // While something else still has the input, the board gets longer to come back on top.
        game.RunSeconds(isOpen() && !InputControl.IsOnTop(board) ? 0.6 : 0.1);
        return changed;
    }

    /// <summary>
    /// Maps the visible things under the board to their place and picture. Places are local, so a
    /// child that is merely carried by its parent does not count as moved. The strip is skipped
    /// with all below it, and a closed puzzle gives an empty map.
    /// </summary>
    private Dictionary<SceneObject, ((Vector3, float) Place, Sprite? Look)> Look()
    {
        var seen = new Dictionary<SceneObject, ((Vector3, float), Sprite?)>();
        if (isOpen())
            Note(board);
        return seen;

        void Note(SceneObject one)
        {
            if (!one.Active || one.Get<LittleGameMouseOperView>() is not null)
                return;
            if (one.GetBelow<Drawable>(enabledOnly: true) is not null)
                seen[one] = ((one.LocalPosition, one.LocalAngle), one.Get<SpriteRenderer>()?.Sprite ?? one.Get<Image>()?.ShownSprite);
            foreach (var child in one.Children)
                Note(child);
        }
    }

    /// <summary>
    /// For the two largest pictures this gives the centre and two points 0.3 of the size away from
    /// it on a diagonal, for shapes that are hollow or covered in the middle. The centres of up to
    /// two images follow.
    /// </summary>
    private static IEnumerable<Vector2> PlacesOn(SceneObject part) =>
        part.AllBelow<SpriteRenderer>(enabledOnly: true).Select(static picture => picture.Bounds).OrderByDescending(static box => box.Size.X * box.Size.Y).Take(2)
            .SelectMany(static box => ((Vector2[])[default, new(0.3f, 0.3f), new(-0.3f, -0.3f)]).Select(aside => Hand.Shown!.ToScreen(box.Center + aside * box.Size)))
            .Concat(part.AllBelow<Image>(enabledOnly: true).Select(static picture => picture.Object.Rect.Bounds.Center).Take(2));
}
