/*
 * Lists the errands of the night in playing order and carries out those that take more than one
 * press. Road picks the first errand whose test fails, so what a save already holds is passed
 * over. The tests read event states and, for the Old Quay, the current level, because a change of
 * level is what ends that scene. The helpers run after an errand's first press or, where its verb
 * is empty, once she stands at its place. The longest of them feeds the dynamo, lines up the
 * platforms and fetches the saltwort across them, in that order.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>The night to Friday.</summary>
internal sealed class ChapterFour() : Road(4000)
{
    private const int LooseGear = 11155001;

    private const int YoungTam = 11134010, SignalLights = 11130020, DynamoHasItsGear = 11155043, PlatformsHavePower = 11155030;

    /// <summary>
    /// Holds on each level but the Old Quay. It stands in all the quay errands so that they count
    /// as done once she has left, and it is the only test of the promise, which ends by the change
    /// of level.
    /// </summary>
    private static bool IsGrown => LevelManager.Instance.LevelId != OldQuay;

    /// <summary>
    /// The order is the order of play. The gears have level 0 and no verb, so they are solved
    /// wherever she is, without travel or a press. The saltwort has a level but no verb: she is
    /// brought to 10.72 and its helper does all the pressing.
    /// </summary>
    protected override IEnumerable<Errand> Plan() =>
    [
        // On the Old Quay. Only the story leads there, and back.
        new("good morning", OldQuay, 0, 0, "Talk", static () => IsGrown || StateOf(YoungTam) != EventState.state0) { NearHer = BesideTam, IsTold = false },
        new("his way", OldQuay, 0, 0, "", static () => IsGrown || StateOf(YoungTam) != EventState.state1, static e => e.RunUntil(static () => StateOf(YoungTam) != EventState.state1)) { NearHer = BesideTam },
        new("third call", OldQuay, 0, 0, "Talk", static () => IsGrown || Holds(SignalLights)) { NearHer = BesideTam, IsTold = false },
        new("lights", OldQuay, 0, 0, "", static () => IsGrown || StateOf(YoungTam) == EventState.state3, static e => PullTheLights(e, 3, 3, 1, 0, 0)) { NearHer = BesideTam },
        new("promise", OldQuay, 0, 0, "Talk", static () => IsGrown) { NearHer = BesideTam, IsTold = false },

        new("who said what", HarbourOffice, 2.4f, 2.1f, "Examine", static () => Holds(12006370), Puzzle(12006350)),
        new("thumb", HarbourOffice, 4.92f, 2.1f, "Examine", static () => Holds(11024021), Puzzle(12003200)),
        new("brass hand", Museum, 32, 0, "Examine", static () => Holds(11124031), e => e.SolvePuzzle(12005700, Said).LeavePuzzle()),
        new("photograph", Museum, 34.2f, 0, "Examine", static () => Holds(12001520), JoinThePhotograph),
        new("Corporal Brass", Museum, 22.5f, 0, "Examine", static () => Holds(12004020), Puzzle(12004000)),
        new("signal book", Museum, 23.4f, 0, "Read", static () => Holds(11124061)),
        new("Sel", Pharmacy, 4.1f, 0, "Talk", static () => Holds(11114001)),
        new("shadow machine", Pharmacy, 19.6f, 0, "Examine", static () => Holds(11114002), Puzzle(12009200)),
        new("saltwort", OutsideTheLight, 10.72f, 0, "", static () => Holds(11154001), FetchTheSaltwort),
        new("cupboard", Pharmacy, 10.5f, 0, "Examine", static () => Holds(12001120), Puzzle(12001100)),
        new("drawers", Pharmacy, 10.5f, 0, "Examine", static () => Holds(12002220), Puzzle(12002200)),
        new("bench", Pharmacy, 9.24f, 0, "Examine", static () => Holds(11114003), Puzzle(12001600)),
        new("Tam", Pharmacy, 20.5f, 0, "Talk", static () => Holds(11114004)),
        new("gears", 0, 0, 0, "", static () => Holds(11009420), static e => e.SolveGearBoard()),
        new("Pell’s notes", HarbourOffice, 4.68f, 0, "Examine", static () => Holds(12001320), e => e.SolvePuzzle(12001300, Said).LeavePuzzle()),
        new("digital gate", HarbourOffice, 8.2f, 0, "Examine", static () => Holds(12002520), Puzzle(12002500)),
        new("keypad", StrongRoom, 3.8f, 0, "Examine", static () => Holds(12001170), Puzzle(12001150)),
        new("vault", StrongRoom, 6.7f, 0, "Examine", static () => Holds(12004220), Puzzle(12004200)),
        new("charge", StrongRoom, 11.66f, 0, "Examine", static () => Holds(12005520), Puzzle(12005500)),
        new("Pell", StrongRoom, 12.6f, 0, "Talk", static () => Holds(11144001)),
        new("what happened", HarbourOffice, 3.1f, 2.1f, "Examine", static () => Holds(11009520), static e => e.SolveTheCaseOfTheBarge()),
    ];

    /// <summary>
    /// Asked anew whenever an errand goes to him, so it follows him if he moves. It takes the place
    /// of the X of 0 in the quay errands, which is not used while this is set.
    /// </summary>
    private static float BesideTam() => Need("Tam").Position.X + 0.75f;

    private static void PullTheLights(HeadlessSession e, params int[] call)
    {
        // Children without a trigger are left out before the pairing, so the first value of the
        // call belongs to the first real light.
        var lights = Need("SignalMast/Lights").Children.Where(light => light.Get<SignalLightTrigger>() is not null).ToList();
        // Only lights that differ from the call are visited, and the list is fixed before the
        // first pull. With 3, 3, 1, 0, 0 wanted and 3, 0, 1, 0, 2 showing, she goes to the second
        // and the fifth.
        foreach (var (light, value) in lights.Zip(call).Where(pair => pair.First.Need<SignalLightTrigger>().CurrentDataIndex != pair.Second).ToList())
        {
            e.GoTo(light.Position.X, 0);
            // Each pull gets 0.6 seconds before the index is read again, and the loop ends only
            // when the index matches.
            while (light.Need<SignalLightTrigger>().CurrentDataIndex != value)
                e.Do("Pull").RunSeconds(0.6);
        }
    }

    /// <summary>
    /// Waits for the puzzle to open, lays the two pieces from the bag in their places and joins
    /// them. The pause of 2.2 seconds lies between the join and the key that goes on from there.
    /// </summary>
    private static void JoinThePhotograph(HeadlessSession e)
    {
        e.UntilPuzzle();
        var hand = new Hand(e, Player.Of(e).HasMouse);
        hand.Drag("Bag/Slot0", "Places/Place1");
        hand.Drag("Bag/Slot1", "Places/Place2");
        hand.Click("Join");
        hand.Wait(2.2);
        e.Press("e");

        // She holds it up, and reads its back.
        e.RunUntil(() => ImageTextHintManager.Instance!.IsInputEnable, 200);
        // Comes only after the picture's hint has reported that it takes input, for which it is
        // given at most 200 frames.
        e.Press("escape").RunSeconds(0.5);
    }

    // The gear for the dynamo, and its turn; then the platforms in a row beside the shed's roof.
    private void FetchTheSaltwort(HeadlessSession e)
    {
        // One prompt serves for fitting and for taking, so it must not be used when the gear is
        // already in place.
        if (StateOf(DynamoHasItsGear) != EventState.Activity)
        {
            e.GoTo(10.72f, 0).Do("Fit or take the gear").RunSeconds(1);
            e.UseItem(LooseGear).Settle();
        }

        // Either may have been done already.
        for (var steps = 0; steps < 4 && StateOf(PlatformsHavePower) != EventState.Activity; steps++)
        {
            // Lever and dynamo take turns, and the power is asked for before each step. If the
            // dynamo has been turned already and the lever is all that is missing, step 0 ends the
            // loop; otherwise each gets at most two goes.
            if (steps % 2 == 0)
                e.GoTo(12.1f, 0).Do("Shift the lever").RunSeconds(1);
            else
                TurnTheDynamo(e);
            e.Settle();
        }
        // Has to come before the climb: the three jumps to the left, and the three back, land on
        // these platforms.
        LineUpThePlatforms(e);
        e.Settle().GoTo(10.2f, 0).Do("Climb up").Settle();
        JumpThrice(e, "left");
        e.WalkTo(3.1f).Do("Take").Settle(Said);
        JumpThrice(e, "right");
        e.WalkTo(10.2f).Do("Climb down").Settle();
    }

    private static void TurnTheDynamo(HeadlessSession e)
    {
        e.GoTo(9.3f, 0).Do("Operate").RunSeconds(1);
        e.Work("Panel/Direction", "right", "e").RunSeconds(0.8);
        // The panel may have let her go by itself after the turn. Escape is pressed only while
        // something still holds her.
        if (!IsFree)
            e.Press("escape");
    }

    // Each below the upper track, beside the next, and down. She may have moved some of them before.
    private static void LineUpThePlatforms(HeadlessSession e)
    {
        e.GoTo(7.6f, 0).Do("Operate").RunSeconds(0.2);
        foreach (var (name, way) in (List<(string, string)>)[("P1", ""), ("P2", "up"), ("P3", "left")])
        {
            var platform = Need($"Platforms/{name}").Need<MobilePlatform>();
            // The keys below act on the platform in focus, so f is pressed until that is the one
            // from the list.
            while (platform.CurStatus != MobilePlatform.Status.Focus)
                Press("f");
            // The part of the name after the P is also the name of the node where the platform
            // belongs, so P2 moves up only if it is not at node 2. P1 has no direction and is at
            // most lowered.
            if (way != "" && platform.CurFittedNode.Object.Name != name[1..])
                Press(way);
            if (platform.IsOnHighPosition)
                Press("e");
        }
        Press("escape");

        void Press(string key)
        {
            // Waits up to 600 frames for control before each key, since the platform from the key
            // before may still be on its way.
            e.RunUntil(static () => RepairPlatformManager.Instance!.IsCanControl, maxFrames: 600);
            e.Press(key).RunSeconds(0.2);
        }
    }

    // One click beyond them leads her over all three.
    private static void JumpThrice(HeadlessSession e, string way)
    {
        // Nothing is left to do here in that case, because both callers go on with a walk to a
        // place beyond the platforms.
        if (Player.Of(e).Sends)
            return;
        for (var platform = 0; platform < 3; platform++)
            e.Hold(way, () => Prompt == "Jump").Do("Jump").RunSeconds(2);
    }
}
