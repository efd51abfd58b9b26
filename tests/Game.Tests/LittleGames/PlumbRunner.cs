/*
 * Decides in each frame which way the bob should go and whether it should jump, and turns that
 * into keys or mouse. Steer asks Wanted, which first lets Watch note what moves and glows, begins
 * a new way when the score changes, and then works through the legs of that way. Dodge comes
 * before the way, and MeetsNothing can hold back a jump. The answers rest on state kept from the
 * frame before, so Wanted has to be asked in every frame. Distances along the way are counted in
 * columns, those to beams in world units.
 */
namespace Duskwharf.Tests.LittleGames;

/// <summary>
/// Takes the bob through the cellars as a person would who has seen them before. What moves it sees a quarter of a second late,
/// and its jumps begin a little early or late.
/// </summary>
internal sealed class PlumbRunner(SceneObject board, int seed)
{
    private const double Reaction = 0.25, ToLookAround = 0.8, LiftOff = 0.1;
    private const float Block = 0.8f, Columns = 14, Sloppiness = 0.12f, BeamSpeed = 4.5f, HalfBeam = 0.65f, PointedAhead = 1.5f, PointedAbove = 2, Near = 0.45f;

    // One for each cellar.
    private static readonly Leg[][] ways =
    [
        [Jump(1, 1.9f), Jump(1, 5), Jump(1, 7.2f), Run(1, 13)],
        [Jump(1, 3.1f), Jump(1, 10), Jump(1, 11), Jump(1, 12), Jump(-1, 12.8f), Jump(-1, 8.8f), Jump(-1, 4.8f), Run(-1, 0)],
        [Jump(1, 0.8f), Run(1, 4.8f), Jump(1, 5.1f, one => one.MeetsMover(7.3f, 0.95f)), JumpOff(1, 10.2f), Run(1, 13)],
        [Jump(1, 11), Run(1, 13)],
        [Jump(1, 10), Jump(1, 11), Jump(-1, 11.8f), Jump(-1, 8.8f), Jump(-1, 4.8f), Run(-1, 0)],
        [
            new(1, (one, _) => one.lastMover - one.At < 2.3f, Jumps: true) { When = one => one.moverWay < 0 && one.MeetsMover(4, 0.45f) },
            Jump(1, 10), Jump(-1, 10.8f), Jump(-1, 7.8f), Jump(-1, 3.8f), Run(-1, 0),
        ],
        [
            Run(1, 2.5f, one => one.liftWay < 0 && one.lastLift < -2), Jump(1, 3.1f, one => one.liftWay > 0 && one.lastLift > -0.4f),
            Run(1, 7.8f), Jump(1, 8.2f, one => one.SinceShot is > 0.5 and < 1.4), Jump(1, 11), Run(1, 13),
        ],
        [
            Jump(1, 1.9f), Jump(1, 4.8f), Jump(1, 7.8f), Jump(1, 10), Jump(1, 11), Jump(1, 12),
            Jump(-1, 12.8f, one => one.MeetsMover(7.1f, 1.8f)), Jump(-1, 9.8f), JumpOff(-1, 3.8f), Run(-1, 0),
        ],
    ];

    /// <summary>
    /// Seeded, so the same seed gives the same errors and a failed run can be repeated.
    /// </summary>
    private readonly Random hand = new(seed);
    private readonly SceneObject bob = board.Need("Bob"), cellar = board.Need("Cellar");
    private readonly Text score = board.Need<Text>("Canvas/Score/Text");
    /// <summary>
    /// What was true of the present leg's condition and when, oldest first. Sees takes from it what
    /// is old enough to have been noticed.
    /// </summary>
    private readonly Queue<(double At, bool IsTrue)> seen = [];

    private string cleared = "";
    private Leg[] way = [];
    private int leg, held;
    /// <summary>
    /// In columns. A positive error ends a leg too early, whichever way it runs.
    /// </summary>
    private float error;
    private bool isWaiting, isInAir, isDodging;
    /// <summary>
    /// The largest double stands for no glow at present.
    /// </summary>
    private double began, jumpedAt, shotAt, glowsSince = double.MaxValue;
    private float lastMover, moverWay, lastLift, liftWay;

    /// <summary>Where it stands, in columns.</summary>
    public float At => ColumnOf(bob);

    // The glow ends with a shot.
    private double SinceShot => Clock.Now - shotAt;

    /// <summary>
    /// Told by the sprite, as a person would tell it, and not by asking the bob whether it has
    /// landed.
    /// </summary>
    private bool LooksFlying => bob.Need<SpriteRenderer>("Look").Sprite!.Path.EndsWith("jump", StringComparison.Ordinal);

    /// <summary>Presses what it wants to be pressed in this frame, and tells whether that is a jump.</summary>
    public bool Steer(HeadlessSession e, bool hasMouse)
    {
        var (wanted, jumps) = Wanted();
        // The mouse is moved in every frame, because the point it aims at travels with the bob.
        // Keys are touched when the way changes.
        if (hasMouse)
            Point(e, wanted, jumps);
        else if (wanted != held)
            Hold(e, wanted, hasMouse);
        // The mouse needs no press of its own for this: Point has already aimed above the bob.
        if (jumps && !hasMouse)
            e.Keys.Press("up");
        return jumps;
    }

    private void Point(HeadlessSession e, int wanted, bool jumps)
    {
        // With a bob at (0, 0) that should jump to the right, the pointer goes to (1.5, 2) and the
        // button is held. It is let go when neither a way nor a jump is wanted.
        e.Mouse.MoveTo(LittleGameViewEx.Instance!.Camera2D!.ToScreen(bob.Position.XY + new Vector2(wanted * PointedAhead, jumps ? PointedAbove : 0)));
        (wanted == 0 && !jumps ? (Action<int>)e.Mouse.Up : e.Mouse.Down)(0);
    }

    public void Hold(HeadlessSession e, int wanted, bool hasMouse)
    {
        held = wanted;
        if (hasMouse)
        {
            (wanted == 0 ? (Action<int>)e.Mouse.Up : e.Mouse.Down)(0);
            return;
        }
        // Both are let go first, so that left and right are not held together when it turns round.
        e.Keys.Release("left");
        e.Keys.Release("right");
        if (wanted != 0)
            e.Keys.Hold(wanted < 0 ? "left" : "right");
    }

    /// <summary>-1 runs to the left and 1 to the right. Ask in every frame.</summary>
    public (int Way, bool Jumps) Wanted()
    {
        // Must come first, since the conditions and Dodge below read what it notes.
        Watch();
        // The score counts the cellars done, so a new text means a new cellar. The field starts
        // empty, and so the first call begins the first one.
        if (score.Content != cleared)
            Begin();
        if (leg >= way.Length || Clock.Now - began < ToLookAround)
            return (0, false);
        var now = way[leg];
        if (isInAir)
        {
            // In the first tenth of a second the look may not have changed yet, and a bob still on
            // the ground would be taken for one that has landed. In flight the way stays held; a
            // jump over a beam goes straight up.
            if (Clock.Now - jumpedAt < LiftOff || LooksFlying)
                return (isDodging ? 0 : now.Way, false);
            // A dodge is no leg of the way, so the leg it broke into is taken up again.
            if (!isDodging)
                Next();
            isInAir = isDodging = false;
            // Decides about the ground in the same frame. It cannot come back to this branch, as
            // isInAir is false by now, and a second Watch in one frame finds nothing changed.
            return Wanted();
        }
        if (Dodge() is { } dodge)
        {
            if (dodge.Jumps)
                (isInAir, isDodging, jumpedAt) = (true, true, Clock.Now);
            return dodge;
        }
        if (isWaiting && !Sees(now.When))
            return (0, false);
        // Once the condition has been seen the leg goes on, even if the condition no longer holds.
        isWaiting = false;
        if (!now.IsDone(this, error))
            return (now.Way, false);
        if (!now.Jumps)
        {
            Next();
            return (now.Way, false);
        }
        // The jump would meet a beam, so it stands still. A leg with a condition must see it
        // afresh, because what moves has gone on meanwhile.
        if (!MeetsNothing(now.Way))
        {
            isWaiting = now.When is not null;
            seen.Clear();
            return (0, false);
        }
        (isInAir, jumpedAt) = (true, Clock.Now);
        return (now.Way, true);
    }

    /// <summary>
    /// Done once it has come to the column, in its own direction. With an error of 0.1, a run to
    /// the right to 13 ends at 12.9, and one to the left to 0 ends at 0.1.
    /// </summary>
    private static Leg Run(int way, float to, Func<PlumbRunner, bool>? when = null) =>
        new(way, (runner, error) => way * (runner.At + way * error - to) >= 0, Jumps: false) { When = when };

    private static Leg Jump(int way, float from, Func<PlumbRunner, bool>? when = null) =>
        new(way, (runner, error) => way * (runner.At + way * error - from) >= 0, Jumps: true) { When = when };

    // From the edge of what moves, where that comes nearest.
    private static Leg JumpOff(int way, float nearest) => new(way, (runner, error) => way * (runner.At - runner.lastMover) + error > 0.5f, Jumps: true)
    {
        When = runner => runner.MeetsMover(nearest, 0.45f),
    };

    private static float ColumnOf(SceneObject thing) => ColumnAt(thing.Position.X);

    /// <summary>
    /// The middle of the cellar is x = 0 and column 6.5; x = -5.2 is column 0 and x = 5.2 is column
    /// 13.
    /// </summary>
    private static float ColumnAt(float x) => x / Block + (Columns - 1) / 2;

    // It goes to and fro at an even pace, so that anybody can tell where it will be.
    private bool MeetsMover(float column, float seconds)
    {
        var mover = cellar.GetBelow<MoveablePlatform>()!;
        var (left, right) = (ColumnAt(mover.MovePathList[0].X), ColumnAt(mover.MovePathList[1].X));
        // Measures the way there and back as one loop from the left end, and folds it again below.
        // With ends at 4 and 10, a mover at 9 going left at one column a second has come 7; three
        // seconds later it is at 10 of 12, which is 2 from the left end: column 6. The first point
        // of the path has to be the left one.
        var way = (moverWay < 0 ? 2 * right - left - lastMover : lastMover - left) + seconds * mover.Velocity / Block;
        way %= 2 * (right - left);
        return Math.Abs(left + Math.Min(way, 2 * (right - left) - way) - column) < Near;
    }

    private void Begin()
    {
        (cleared, began, isInAir, isDodging) = (score.Content, Clock.Now, false, false);
        var cellars = int.Parse(cleared);
        // The first two ways are played once and the other six in turn: 7 takes way 7, 8 takes way
        // 2 again, and 13 takes way 7.
        way = ways[cellars < ways.Length ? cellars : 2 + (cellars - 2) % (ways.Length - 2)];
        // Next counts up before it draws the error, so leg 0 is prepared like the others.
        leg = -1;
        Next();
    }

    private void Next()
    {
        leg++;
        error = ((float)hand.NextDouble() * 2 - 1) * Sloppiness;
        // Next is also called after the last leg, when there is no condition left to look up.
        isWaiting = leg < way.Length && way[leg].When is not null;
        seen.Clear();
    }

    private bool Sees(Func<PlumbRunner, bool>? what)
    {
        // Notes the truth of this frame and answers with the newest one that is at least a quarter
        // of a second old. What becomes true at 10.00 is seen from 10.25 on; until something is
        // old enough the answer is no. It is asked while isWaiting is set, which needs a
        // condition.
        seen.Enqueue((Clock.Now, what!(this)));
        var isTrue = false;
        while (seen.Count > 0 && seen.Peek().At <= Clock.Now - Reaction)
            isTrue = seen.Dequeue().IsTrue;
        return isTrue;
    }

    private void Watch()
    {
        // When a glow that was noted is gone, that moment counts as the shot. Without a glow
        // before, the time of the last shot stays.
        if (cellar.GetBelow<LaserPlatform>() is not { Warning.Active: true })
            (shotAt, glowsSince) = (glowsSince == double.MaxValue ? shotAt : Clock.Now, double.MaxValue);
        else if (glowsSince == double.MaxValue)
            glowsSince = Clock.Now;
        if (cellar.GetBelow<MoveablePlatform>()?.Object is not { } mover)
            return;
        var (now, height) = (ColumnOf(mover), mover.LocalPosition.Y);
        // A frame without movement keeps the last direction, which MeetsMover needs to tell the
        // way there from the way back.
        if (now != lastMover)
            (moverWay, lastMover) = (now - lastMover, now);
        if (height != lastLift)
            (liftWay, lastLift) = (height - lastLift, height);
    }

    // Stands still for what is shot at it, and jumps over it.
    private (int Way, bool Jumps)? Dodge()
    {
        const float Stop = 0.45f, Hop = 0.1f;
        foreach (var (beam, delay) in Beams())
        {
            var gap = beam - bob.Position.XY;
            // Seconds until the front of the beam arrives. From a gap of 2 it takes (2 - 0.65) /
            // 4.5 = 0.3, so it stops; from a gap of 1 it takes 0.08, and it hops.
            var meeting = delay + Math.Max(0, gap.X - HalfBeam) / BeamSpeed;
            if (gap.Y is > -0.1f and < 0.8f && gap.X > -HalfBeam && meeting < Stop)
                return (0, meeting < Hop);
        }
        return null;
    }

    private bool MeetsNothing(int way)
    {
        const float Rise = 6.5f, Top = 1.68f, Pull = 14.7f, Speed = 3, Length = 1.1f, Grain = 0.05f, Tall = 0.8f;
        foreach (var (beam, delay) in Beams())
        {
            for (var time = 0f; time < Length; time += Grain)
            {
                // Goes through the jump in steps of 0.05 seconds: up at an even pace to 1.68,
                // reached after 0.26 seconds, then falling. After half a second it has fallen for
                // 0.24, and its height is 1.25. The ground is the lower limit.
                var fallen = Math.Max(0, time - Top / Rise);
                var place = bob.Position.XY + new Vector2(way * Speed * time, Math.Max(0, Math.Min(Top, Rise * time) - Pull / 2 * fallen * fallen));
                // A beam not yet shot waits at the muzzle until its delay is over, and then flies
                // left.
                var gap = beam - new Vector2(BeamSpeed * Math.Max(0, time - delay), 0) - place;
                if (Math.Abs(gap.X) < HalfBeam && gap.Y is > -0.1f and < Tall)
                    return false;
            }
        }
        return true;
    }

    // All fly to the left. A gun that glows will shoot in half a second.
    private IEnumerable<(Vector2 Place, float Delay)> Beams()
    {
        const float GlowSeconds = 0.5f, Muzzle = 0.93f;
        foreach (var gun in cellar.AllBelow<LaserPlatform>())
        {
            // A glow is noticed as late as anything else. After 0.3 seconds of it the shot is 0.2
            // away. Without a glow the difference is far below zero, and no coming shot is
            // reported.
            if (Clock.Now - glowsSince > Reaction)
                yield return (gun.Warning!.Position.XY - new Vector2(Muzzle, 0), GlowSeconds - (float)(Clock.Now - glowsSince));
            foreach (var beam in gun.Object.AllBelow<Laser>())
                yield return (beam.Object.Position.XY, 0);
        }
    }

    /// <summary>
    /// One stretch of a way. IsDone gets the runner and its present error; for a jump, done means
    /// that it is time to leave the ground.
    /// </summary>
    private sealed record Leg(int Way, Func<PlumbRunner, float, bool> IsDone, bool Jumps)
    {
        /// <summary>
        /// What has to be seen before the leg begins. Without it the leg begins at once.
        /// </summary>
        public Func<PlumbRunner, bool>? When { get; init; }
    }
}
