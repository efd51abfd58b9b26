/*
 * Plays five locks, each by a fixed list of moves. The lists are short strings or paths that are
 * split and turned into clicks, drags or key presses, with a wait after most moves so that the
 * next one meets a lock at rest. Where a lock can be worked in more than one way, mouse and keys
 * take different ways to the same end.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>From the highest layer down to the bolt. The mouse clicks the bars themselves.</summary>
internal sealed class LayeredLockSolution() : Solution(12003700)
{
    public override void Play(Hand hand)
    {
        // The order is the solution: a bar is drawn once those lying over it are gone.
        foreach (var bar in "Left2 Up1 Up3 Left0 Left4 Up0 Up4 Left1 Up2 Left3".Split(' '))
        {
            hand.Click($"Buttons/{bar}{(hand.HasMouse ? "/Window/Bar" : "")}");
            hand.Wait(1);
        }
        hand.Wait(1);
        hand.Confirm(hand.Find("ButtonBg/Button"));
    }
}

internal sealed class RotaryUnlockSolution() : Solution(12004100)
{
    public override int Level => Playing.KnuckleLight;

    // Where the story of its mirror goes on.
    public override void Prepare() => RoleManager.Instance!.GetRole(new Vector3(10.4f, 2.62f, 0));

    // The pin is pulled along the track.
    public override void Play(Hand hand)
    {
        const string Outer = "Root/Outer/Track/", Inner = "Root/Inner/Track/";
        // Q and E turn a ring by its button, and the other entries are places to which the pin is
        // dragged. The turns must come between the same drags, since they line up the tracks.
        foreach (var stop in (string[])[Inner + "Rim", "Q", "E", Outer + "Entry", Outer + "Low", Outer + "Step", Outer + "Lower", Outer + "Rim", "Q", "Q", "Root/Frame/Track/Exit"])
        {
            if (stop is "E" or "Q")
                hand.Click(stop == "E" ? "Strip/Keys/Inner" : "Strip/Keys/Outer");
            else
                hand.Drag(hand.Board.GetBelow<LockCylinder>()!.Object, hand.Find(stop));
            hand.Wait(0.8);
        }
    }

    public override void PlayByKeys(Hand hand)
    {
        // These eleven steps match the eleven stops in Play one for one: the first L goes to the
        // inner Rim, U to the outer Entry, and the last R to the Exit.
        foreach (var step in "LQEULDLDQQR")
        {
            hand.Click("Strip/Keys/" + step switch { 'Q' => "Outer", 'E' => "Inner", 'L' => "Left", 'R' => "Right", 'U' => "Up", _ => "Down" });
            hand.Wait(0.8);
        }
    }
}

internal sealed class LatchSolution() : Solution(12002100)
{
    // The latch by its place in the order of the switch, and the way it goes.
    private const string Pushes = "0R 0D 2R 2U 1R 1U";
    private const int Latches = 4;

    public override void Play(Hand hand)
    {
        hand.Wait(2);
        hand.ReadLines();
        // Mirrors the latch selected on the board, which has to be the first at the start.
        var chosen = 0;
        foreach (var push in Pushes.Split(' '))
        {
            // The mouse pulls latch 1 directly. This leaves chosen as it is, because the switch
            // has not been used.
            if (hand.HasMouse && push[0] == '1')
            {
                Pull(hand, push[1] == 'R' ? Vector2.UnitX : Vector2.UnitY);
                continue;
            }
            // The switch goes one way round through four latches: from 0 to 2 takes two clicks,
            // from 2 to 1 three, by way of 3 and 0.
            for (; chosen != push[0] - '0'; chosen = (chosen + 1) % Latches)
                hand.Click("Buttons/Switch");
            hand.Click("Buttons/" + push[1] switch { 'L' => "Left", 'R' => "Right", 'U' => "Up", _ => "Down" });
            hand.Wait(1.2);
        }
        hand.Wait(12);
    }

    private static void Pull(Hand hand, Vector2 way)
    {
        var pieces = hand.Board.AllBelow<Nahlock>();
        var latch = pieces.FindAll(static piece => piece.IsLatch)[1];
        // Drags the latch onto the nearest piece that is no latch and lies in the wanted
        // direction. The dot product must exceed 0.1, which leaves out pieces beside or behind it.
        // There must be such a piece.
        hand.Drag(latch.Object, pieces.Where(piece => !piece.IsLatch && Vector2.Dot(piece.Place - latch.Place, way) > 0.1f).MinBy(piece => Vector2.Distance(piece.Place, latch.Place))!.Object);
        hand.Wait(1.2);
    }
}

/// <summary>It plays itself.</summary>
internal sealed class LatchEndSolution() : Solution(12003900)
{
    public override void Play(Hand hand) => hand.Wait(5);
}

internal sealed class SecretDoorSolution() : Solution(12005000)
{
    public override void Play(Hand hand)
    {
        // The first digit is the row and the second the column, as the walk in PlayByKeys shows.
        foreach (var light in "00 12 24 31 43".Split(' '))
            hand.Click("Lights/Light" + light);
    }

    public override void PlayByKeys(Hand hand)
    {
        // Each point presses e on the light reached. From 00, DRR goes one row down and two
        // columns right to 12, and from 24, DLLL leads to 31.
        foreach (var step in ". DRR. DRR. DLLL. DRR.".Replace(" ", ""))
        {
            hand.Press(step switch { 'D' => "down", 'R' => "right", 'L' => "left", _ => "e" });
            hand.Wait(0.15);
        }
    }
}
