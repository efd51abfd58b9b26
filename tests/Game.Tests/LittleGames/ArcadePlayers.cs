/*
 * Two simulated players for the arcade games, which read positions and shapes below the board and
 * answer which key to hold, without pressing it themselves. ParcelPilot notices a new road, waits
 * out its reaction time, plans the whole road once and then looks up the answer by the distance
 * flown. GoatClimber hovers below a trap, judges it by sightings a quarter of a second old, and
 * then climbs to just below the next star. Both carry state from call to call, so Wanted has to be
 * asked in each frame.
 */
namespace Duskwharf.Tests.LittleGames;

/// <summary>
/// Steers the parcel as a person would. It looks at the screen alone, and knows its way a quarter of a second after a road has
/// appeared.
/// </summary>
internal sealed class ParcelPilot(SceneObject board)
{
    private const double Reaction = 0.25;
    /// <summary>
    /// Step is a length of road, so the 62 steps cover 6.2. A rock nearer than Reach along the road
    /// blocks the lane, and within Comfort beyond that it merely costs a little.
    /// </summary>
    private const float Step = 0.1f, LaneWidth = 1.2f, Reach = 0.66f, Comfort = 0.3f;
    private const int Steps = 62, StepsToChange = 3;

    private readonly SceneObject plane = board.Need("Plane"), rocks = board.Need("Level/EventReceiver/Obstacle"), road = board.Need("Level/EventReceiver/PassWay");
    /// <summary>
    /// Holds -1, 0 or 1 for each step, with one entry more for the very end of the road.
    /// </summary>
    private readonly int[] way = new int[Steps + 1];
    private double appeared = double.MinValue;
    private (float At, float Angle) last = (float.NaN, 0);
    private float start, ahead;
    private bool isPlanned;

    /// <summary>-1 for left, 1 for right.</summary>
    public int Wanted()
    {
        var at = plane.LocalPosition.Y;
        // A jump of 1 or more, or another angle, means a new road. The negated comparison also
        // holds for the NaN at the beginning, so the first call counts as one. A plane that starts
        // below zero flies up, any other down.
        if (!(Math.Abs(at - last.At) < 1) || plane.LocalAngle != last.Angle)
            (appeared, start, ahead, isPlanned) = (Clock.Now, at, at < 0 ? 1 : -1, false);
        last = (at, plane.LocalAngle);
        if (Clock.Now - appeared < Reaction)
            return 0;
        if (!isPlanned)
            Plan();
        isPlanned = true;
        // A distance of 0.35 falls into step 3. The clamp keeps a plane outside the planned
        // stretch on the first or last entry.
        return way[Math.Clamp((int)(Flown(at) / Step), 0, Steps)];
    }

    /// <summary>
    /// Grows along the flight in both directions: from 3 downwards to 2 is 1.
    /// </summary>
    private float Flown(float at) => (at - start) * ahead;

    // The way with the most room around it, from the end back to the beginning.
    private void Plan()
    {
        var trouble = new float[3, Steps + 1];
        for (var lane = 0; lane < 3; lane++)
        {
            for (var step = 0; step <= Steps; step++)
                trouble[lane, step] = Trouble(lane, step * Step);
        }
        // The least cost from a lane and step to the end, and the lane to take there. The side
        // lanes cost a million at the end, so the way finishes in the middle.
        var best = new float[3, Steps + 1];
        var next = new int[3, Steps + 1];
        (best[0, Steps], best[2, Steps]) = (1e6f, 1e6f);
        for (var step = Steps - 1; step >= 0; step--)
        {
            for (var lane = 0; lane < 3; lane++)
            {
                (best[lane, step], next[lane, step]) = (best[lane, step + 1] + trouble[lane, step], lane);
                for (var other = lane - 1; other <= lane + 1; other += 2)
                {
                    if (other is < 0 or > 2)
                        continue;
                    // A change has a price of its own, so the pilot does not weave for a trifle.
                    var cost = 0.5f;
                    // For the length of a change both lanes must be free, as the plane is between
                    // them.
                    var end = Math.Min(Steps, step + StepsToChange);
                    for (var i = step; i < end; i++)
                        cost += trouble[lane, i] + trouble[other, i];
                    // On a tie it stays in its lane.
                    if (cost + best[other, end] < best[lane, step])
                        (best[lane, step], next[lane, step]) = (cost + best[other, end], other);
                }
            }
        }
        // Follows the choices from the middle lane onwards. What is written is the lane less one,
        // so the key stays down for as long as the plane is to be in a side lane, and is let go
        // for the middle.
        for (int step = 0, lane = 1; step <= Steps; step++)
        {
            var to = next[lane, step];
            for (var i = 0; to != lane && i < StepsToChange && step < Steps; i++)
                way[step++] = to - 1;
            lane = step < Steps ? to : 1;
            way[Math.Min(step, Steps)] = lane - 1;
        }
    }

    private float Trouble(int lane, float flown)
    {
        // A trace of cost for the side lanes makes the middle win where nothing is in the way.
        var sum = lane == 1 ? 0 : 0.02f;
        foreach (var rock in rocks.Children.Where(rock => rock.Active))
        {
            var place = rock.LocalPosition;
            // An offset of -1.2 from the road gives lane 0, none gives 1, and 1.2 gives 2.
            if ((int)MathF.Round((place.X - road.LocalPosition.X) / LaneWidth) + 1 != lane)
                continue;
            var distance = Math.Abs(Flown(place.Y) - flown);
            // A distance of 0.6 costs 1000, 0.8 costs 1, and 1 costs nothing.
            sum += distance < Reach ? 1000 : distance < Reach + Comfort ? 1 : 0;
        }
        return sum;
    }
}

/// <summary>
/// Climbs as a person would who has understood the traps: waits below one, sees it open, and goes a quarter of a second later.
/// </summary>
internal sealed class GoatClimber(SceneObject board)
{
    private const double Reaction = 0.25, Tap = 0.08;
    private const float HalfGoat = 0.28f, Pull = 10, Grain = 0.1f, Highest = 3.4f;

    private readonly SceneObject goat = board.Need("GameMain/Hero"), column = board.Need("GameMain/TrapSpowner");
    /// <summary>
    /// Sightings of the last quarter of a second, oldest first, which are acted upon only when they
    /// have aged.
    /// </summary>
    private readonly Queue<(double At, bool IsShut)> seen = [];
    /// <summary>
    /// The height to hover at. It is 0 until the first star is chosen, and so long the goat stays
    /// unpressed.
    /// </summary>
    private float rest, speed;
    private (double Time, float Height) last;
    private double decided;
    private bool isClimbing, isHolding, wasShut;
    private SceneObject? star;

    /// <summary>Whether to hold now. Ask in every frame.</summary>
    public bool Wanted()
    {
        var at = goat.LocalPosition.Y;
        // Asked twice at the same time, it keeps the speed it has instead of dividing by zero.
        if (Clock.Now > last.Time)
            (speed, last) = ((at - last.Height) / (float)(Clock.Now - last.Time), (Clock.Now, at));
        if (isClimbing)
            return Climb(at);
        if (Next("Trap", rest) is { } trap)
            Watch(trap);
        if (isClimbing)
            return true;
        // A decision stands for 0.08 seconds, which turns hovering into short taps.
        if (Clock.Now - decided < Tap)
            return isHolding;
        decided = Clock.Now;
        // Looks a tenth of a second ahead. For a rest of 3 and a height of 2.9, a speed of 0.5
        // leads to 2.95 and it holds; a speed of 2 leads to 3.1 and it lets go.
        return isHolding = rest > 0 && at + speed * 0.1f < rest;
    }

    // It flies on for a while after it is let go.
    private bool Climb(float at)
    {
        // The height still gained is the speed squared over twice the pull: at 4 it lets go 0.8
        // below the rest. A falling goat gains nothing.
        isClimbing = at + Math.Max(0, speed) * speed / 2 / Pull < rest;
        return isClimbing;
    }

    private void Watch(SceneObject trap)
    {
        seen.Enqueue((Clock.Now, IsShut(trap)));
        // The sighting just added is too young to be taken out, so the queue is never empty here.
        while (seen.Peek().At <= Clock.Now - Reaction)
        {
            var (_, isShut) = seen.Dequeue();
            // Goes when the old sighting is the first open one after a shut one, the trap has not
            // shut since, and a star lies beyond it.
            if (!isShut && wasShut && !seen.Any(one => one.IsShut) && (star = Next("Star", trap.LocalPosition.Y)) is not null)
            {
                (isClimbing, rest, wasShut) = (true, star.LocalPosition.Y - 0.1f, false);
                // What was seen of this trap must not count for the next.
                seen.Clear();
                return;
            }
            // An opening that has already shut again is let pass, and the wait for the next one
            // goes on.
            wasShut = isShut || (wasShut && seen.Any(one => one.IsShut));
        }
    }

    /// <summary>
    /// The lowest active one above that height, or null if there is none.
    /// </summary>
    private SceneObject? Next(string tag, float above) =>
        column.Children.Where(one => one.Active && one.Tag == tag && one.LocalPosition.Y > above).MinBy(one => one.LocalPosition.Y);

    private bool IsShut(SceneObject trap)
    {
        foreach (var shape in trap.AllBelow<Shape>())
        {
            // Probes the goat's left edge, middle and right edge at every tenth of height from
            // below the trap to well above it. A single hit means shut.
            for (var y = -0.5f; y < Highest; y += Grain)
            {
                for (var x = -HalfGoat; x <= HalfGoat; x += HalfGoat)
                {
                    if (shape.Contains(trap.Position.XY + new Vector2(x, y)))
                        return true;
                }
            }
        }
        return false;
    }
}
