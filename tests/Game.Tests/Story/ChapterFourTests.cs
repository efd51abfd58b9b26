/*
 * Plays the last night of the story by a table of stages, and then the morning after it. Next
 * finds the first stage whose event is not yet "Activity", and DoNext travels there, walks to the
 * spot, uses the prompt and runs the stage's own action. The tests repeat this until the archive
 * names another chapter. Progress is read from the game and not remembered here, so a session that
 * was broken off or played out of order can be carried on by the same code. The memory on the old
 * quay has no stages and is led by Tam's state instead.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.GameDef.EventState;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>The night to Friday and the last morning, from the chapter's card to the credits, on foot and by the puzzles' own solutions.</summary>
public sealed class ChapterFourTests
{
    private const int Chapter = 4000, LastChapter = 5001;

    private const int LooseGear = 11155001;

    private const int YoungTam = 11134010, SignalLights = 11130020, DynamoHasItsGear = 11155043, PlatformsHavePower = 11155030;

    /// <summary>In the order of the road. Each is done when its event is "Activity".</summary>
    private static readonly Stage[] road =
    [
        new(12006370, HarbourOffice, 2.4f, 2.1f, "Examine", (e, said) => e.SolvePuzzle(12006350, said)),
        new(11024021, HarbourOffice, 4.92f, 2.1f, "Examine", (e, said) => e.SolvePuzzle(12003200, said)),
        new(11124031, Museum, 32, 0, "Examine", (e, said) => e.SolvePuzzle(12005700, said).LeavePuzzle()),
        new(12001520, Museum, 34.2f, 0, "Examine", JoinThePhotograph),
        new(12004020, Museum, 22.5f, 0, "Examine", (e, said) => e.SolvePuzzle(12004000, said)),
        new(11124061, Museum, 23.4f, 0, "Read"),
        new(11114001, Pharmacy, 4.1f, 0, "Talk"),
        new(11114002, Pharmacy, 19.6f, 0, "Examine", (e, said) => e.SolvePuzzle(12009200, said)),
        new(11154001, OutsideTheLight, 0, 0, "", FetchTheSaltwort),
        new(12001120, Pharmacy, 10.5f, 0, "Examine", (e, said) => e.SolvePuzzle(12001100, said)),
        new(12002220, Pharmacy, 10.9f, 0, "Examine", (e, said) => e.SolvePuzzle(12002200, said)),
        new(11114003, Pharmacy, 9.24f, 0, "Examine", (e, said) => e.SolvePuzzle(12001600, said)),
        new(11114004, Pharmacy, 20.5f, 0, "Talk"),
        new(11009420, 0, 0, 0, "", (e, _) => e.SolveGearBoard()),
        new(12001320, HarbourOffice, 4.68f, 0, "Examine", (e, said) => e.SolvePuzzle(12001300, said).LeavePuzzle()),
        new(12002520, HarbourOffice, 8.2f, 0, "Examine", (e, said) => e.SolvePuzzle(12002500, said)),
        new(12001170, StrongRoom, 3.8f, 0, "Examine", (e, said) => e.SolvePuzzle(12001150, said)),
        new(12004220, StrongRoom, 6.7f, 0, "Examine", (e, said) => e.SolvePuzzle(12004200, said)),
        new(12005520, StrongRoom, 11.66f, 0, "Examine", (e, said) => e.SolvePuzzle(12005500, said)),
        new(11144001, StrongRoom, 12.6f, 0, "Talk"),
        new(11009520, HarbourOffice, 3.1f, 2.1f, "Examine", (e, _) => e.SolveTheCaseOfTheBarge()),
    ];

    /// <summary>
    /// One test puts another order here. xUnit gives every test a new instance, so the others still
    /// see the road as it is written.
    /// </summary>
    private IReadOnlyList<Stage> order = road;

    /// <summary>
    /// Worked out anew at each use, so a stage that was done early is passed over. It is null once
    /// all the stages are done, which may be before the chapter is over.
    /// </summary>
    private Stage? Next => order.FirstOrDefault(stage => StateOf(stage.Done) != Activity);

    private static int Level => LevelManager.Instance.LevelId;

    private static int CurrentChapter => PlayerSys.Instance.Archive!.CurrentChapterID;

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void TheNightIsPlayedToItsEndAsWritten(Controls controls)
    {
        using var e = Begin(Chapter, controls: controls);
        var transcript = new List<string>();
        while (CurrentChapter == Chapter)
        {
            // Written in every round, even if the missions are still the same. The comparison at
            // the end drops such repeats.
            transcript.Add($"[{string.Join("; ", MissionModel.Instance.GetAllIngMission().Select(row => LocalizationManager.Instance.GetCurLocal(row.Name)))}]");
            DoNext(e, transcript);

            // What follows a puzzle lets its board close first.
            e.Settle(transcript).RunSeconds(1.6);
            // Takes up whatever talk began during the pause.
            e.Settle(transcript);
        }
        // A line equal to the one before it is left out, so the number of rounds that the loop
        // needed does not show in the result.
        Assert.Equal(Transcripts.Read("chapter4"), transcript.Where((line, i) => i == 0 || line != transcript[i - 1]));
        Assert.Equal((LastChapter, MailQuay), (CurrentChapter, Level));
    }

    [Fact]
    public void WhoeverWalksTheRoadInAnotherOrderGetsThereToo()
    {
        // Eighteen of the stages by their events, beginning in the museum and ending with the one
        // that the road puts first.
        int[] lastFirst = [11124031, 12001520, 12004020, 11124061, 12001120, 12001320, 12002520, 12001170, 12004220, 12005520, 11144001, 11114001, 11114002, 11154001, 12002220, 11114003, 11114004, 12006370];
        // Single throws if a number is missing from the road or stands there twice. The stages not
        // named follow in their usual order.
        order = [.. lastFirst.Select(done => road.Single(stage => stage.Done == done)), .. road.Where(stage => !lastFirst.Contains(stage.Done))];
        using var e = Begin(Chapter);
        for (var steps = 0; CurrentChapter == Chapter; steps++)
        {
            // A step may leave its stage undone, so more rounds than stages are allowed. With 21
            // stages it fails after 42.
            Assert.True(steps < 2 * road.Length, $"She goes in circles before {Next?.Done}.");
            DoNext(e);
            e.Settle().RunSeconds(1.6);
            e.Settle();
        }
    }

    /// <summary>
    /// The machines outside the light have tests of their own for any order. What keys have left half done, the mouse completes.
    /// </summary>
    [Fact]
    public void NothingThatSheTriesOutOfTurnShutsTheRoad()
    {
        using var e = Begin(Chapter);
        // Tells the situations apart by the next stage, Tam's state and the level. In each of them
        // everything is tried once; when it comes up again, the proper step is taken, so the loop
        // gets on.
        for (var tried = new HashSet<(int, EventState, float)>(); CurrentChapter == Chapter;)
        {
            // Brings her to the next stage's place first, so that what she tries includes the
            // things around it. There is no travelling out of the memory, and a stage with level 0
            // has no place.
            if (Level != OldQuay && Next is { Level: not 0 } next)
                e.TravelTo(next.Level).GoTo(next.X, next.Y);
            if (Level != OutsideTheLight && tried.Add((Next?.Done ?? 0, StateOf(YoungTam), Level)))
                Journey.TryEverything(e.By(Controls.Keys));
            else
                DoNext(e.By(Controls.Mouse));
            e.Settle().RunSeconds(1.6);
            e.Settle();
        }
    }

    /// <summary>Each step is first broken off so many seconds after it was done, and then whatever is left is done from what was saved.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.7)]
    [InlineData(2.2)]
    public void TheProgramMayEndAfterEveryStepAndTheEndIsStillReached(double after)
    {
        // The folder outlives the sessions, and each new one starts from what the last one had
        // saved in it.
        using var data = new TempFolder();
        var brokenOff = new HashSet<(int, EventState)>();
        // Leaves a save at the beginning of the chapter for the first round to find.
        Begin(Chapter, data).Dispose();
        for (var isOver = false; !isOver;)
        {
            using var e = Start(data).ToLevel();
            e.RunSeconds(3);
            e.Settle();
            // A break leaves isOver false, so the outer loop opens the game again. It turns true
            // here when the chapter has changed, and that ends both loops.
            while (!(isOver = CurrentChapter != Chapter))
            {
                // Read before the step is done. Tam's state is part of it because Next stays the
                // same during the memory, where several steps would otherwise pass for one.
                var step = (Next?.Done ?? 0, StateOf(YoungTam));
                DoNext(e);
                // The first time, the session ends without settling, and whatever wasn't saved is
                // lost. When the same step comes up again it is played through, so every step is
                // broken off once at most.
                if (brokenOff.Add(step))
                {
                    e.RunSeconds(after);
                    break;
                }
                e.Settle().RunSeconds(1.6);
                e.Settle();
            }
            Assert.Empty(e.Errors());
        }
        // The steps in the memory come on top of the stages. A smaller number would mean that some
        // were never broken off.
        Assert.True(brokenOff.Count > road.Length);
    }

    [Theory]
    [InlineData(Controls.Keys, 0, "Ida Marl: I shall pay it, and claim it back. Expenses, other.")]
    [InlineData(Controls.Pad, 1, "Osmund Pell: It has never been used, that box. I shall have to find the stamp.")]
    [InlineData(Controls.Mouse, 1, "Osmund Pell: It has never been used, that box. I shall have to find the stamp.")]
    public void BothWaysOfFilingTheFormEndAtTheTitle(Controls controls, int choice, string lastWord)
    {
        using var e = Begin(LastChapter, controls: controls);
        var said = new List<string>();
        e.WalkTo(4.7f).Do("Talk").Settle(said, choice);
        Assert.Equal(lastWord, said[^1]);
        e.UntilShown("Films/Player/Stage").Press("e").UntilShown("Stage/Skip").Press("escape").UntilShown("Credits/Root/Content");
        // The key is held down until the credits have reached their end and the button is there.
        e.Hold("e", until: () => IsShown("Root/End/BackButton"));
        e.Work("Root/End/BackButton", "e").UntilShown("Title/LoginButtons");
        Assert.True(IsShown("Company/Friends/Tam"), "Nobody waits for her on the title.");
    }

    /// <summary>
    /// Starts a chapter from the menu and returns when the level can be seen and has come to rest.
    /// The caller has to dispose of the session.
    /// </summary>
    private static HeadlessSession Begin(int chapter, TempFolder? data = null, Controls controls = Controls.Keys)
    {
        var e = Start(data).By(controls).ToMenu();
        Login.Instance!.LoadChapter(chapter);
        e.UntilLevelIsSeen().RunSeconds(3);
        return e.Settle();
    }

    /// <summary>
    /// Does one step, whichever is due, and doesn't wait for what follows from it. The callers
    /// settle afterwards, or break off on purpose.
    /// </summary>
    private void DoNext(HeadlessSession e, List<string>? said = null)
    {
        if (Level == OldQuay)
        {
            DoNextInTheMemory(e);
            return;
        }
        // All the stages are done but the chapter hasn't ended yet, so the story is just left to
        // run on.
        if (Next is not { } stage)
        {
            e.Settle();
            return;
        }
        if (stage.Level != 0)
            e.TravelTo(stage.Level);
        // DoAsTold is kept for the road's own order, and any other order makes do with Do. The
        // comparison is by reference, so a copy of the road would count as another order.
        if (stage.Verb != "")
            _ = order == road ? e.GoTo(stage.X, stage.Y).DoAsTold(stage.Verb) : e.GoTo(stage.X, stage.Y).Do(stage.Verb);
        stage.Act?.Invoke(e, said);
    }

    /// <summary>
    /// While Tam is in state1 a second is let pass. The lights are pulled once he is in state2 and
    /// their event is "Activity"; in every other case she talks to him.
    /// </summary>
    private static void DoNextInTheMemory(HeadlessSession e)
    {
        var tam = StateOf(YoungTam);
        if (tam == state1)
            e.RunSeconds(1);
        else if (tam != state2 || StateOf(SignalLights) != Activity)
            e.GoTo(Need("Tam").Position.X + 0.75f, 0).Do("Talk");
        else
            PullTheLights(e, 3, 3, 1, 0, 0);
    }

    /// <summary>
    /// Sets the lights, in the order of the mast's children, to the values given. Zip stops at the
    /// shorter list, so lights without a value stay as they are.
    /// </summary>
    private static void PullTheLights(HeadlessSession e, params int[] call)
    {
        var lights = Need("SignalMast/Lights").Children.Where(light => light.Get<SignalLightTrigger>() is not null).ToList();
        // The list is made before the first pull, so which lights need pulling is settled from the
        // start.
        foreach (var (light, value) in lights.Zip(call).Where(pair => pair.First.Need<SignalLightTrigger>().CurrentDataIndex != pair.Second).ToList())
        {
            e.GoTo(light.Position.X, 0);
            // It reads the light again after every pull and needs no knowledge of where it stood.
            // The value must be one that the light can take, or the loop doesn't end.
            while (light.Need<SignalLightTrigger>().CurrentDataIndex != value)
                e.Do("Pull").RunSeconds(0.6);
        }
    }

    /// <summary>
    /// The second parameter isn't used; it is there to fit the stage's Act.
    /// </summary>
    private static void JoinThePhotograph(HeadlessSession e, List<string>? said)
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
        e.Press("escape").RunSeconds(0.5);
    }

    // The gear for the dynamo, and its turn; then the platforms in a row beside the shed's roof.
    private static void FetchTheSaltwort(HeadlessSession e, List<string>? said)
    {
        // Each machine is passed over if its event shows that it is done. The stage may be played
        // again after a break, and the same prompt that fits the gear would also take it out.
        if (StateOf(DynamoHasItsGear) != Activity)
        {
            e.GoTo(10.72f, 0).Do("Fit or take the gear").RunSeconds(1);
            e.UseItem(LooseGear).Settle();
        }
        if (StateOf(PlatformsHavePower) != Activity)
        {
            e.GoTo(12.1f, 0).Do("Shift the lever").RunSeconds(1);
            e.Settle().GoTo(9.3f, 0).Do("Operate").RunSeconds(1);
            e.Work("Panel/Direction", "right", "e").RunSeconds(0.5);
            e.Press("escape").Settle();
        }
        e.GoTo(7.6f, 0).Do("Operate").RunUntil(() => RepairPlatformManager.Instance!.IsCanControl, maxFrames: 600);
        foreach (var key in (string[])["e", "f", "up", "e", "f", "left", "e", "escape"])
        {
            e.Press(key).RunSeconds(0.2);
            // The last key closes the game, after which control does not come back, so the end of
            // the game ends the wait as well.
            e.RunUntil(() => RepairPlatformManager.Instance!.IsCanControl || !RepairPlatformManager.Instance.IsGamePlaying, maxFrames: 600);
        }
        e.Settle().GoTo(10.2f, 0).Do("Climb up").Settle();
        // Three gaps lie between the roof and the saltwort, and the same three have to be jumped
        // on the way back.
        JumpThrice(e, "left");
        e.WalkTo(3.1f).Do("Take").Settle(said);
        JumpThrice(e, "right");
        e.WalkTo(10.2f).Do("Climb down").Settle();
    }

    /// <summary>
    /// She walks until the prompt offers a jump, so the places of the platforms needn't be known.
    /// The two seconds let her land before the next one.
    /// </summary>
    private static void JumpThrice(HeadlessSession e, string way)
    {
        for (var platform = 0; platform < 3; platform++)
            e.Hold(way, () => Prompt == "Jump").Do("Jump").RunSeconds(2);
    }

    /// <summary>
    /// Done is the event that marks the stage as finished. Level 0 means that she stays where she
    /// is, and an empty Verb that there is nothing to walk to or use. So the gear board, with
    /// neither, goes straight to its Act.
    /// </summary>
    private sealed record Stage(int Done, int Level, float X, float Y, string Verb, Action<HeadlessSession, List<string>?>? Act = null);
}
