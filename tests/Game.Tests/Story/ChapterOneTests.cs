/*
 * Plays the first chapter without a fixed list of steps. NextStep looks at the level, her height,
 * the events and her bag, and names the next step with its place and its prompt. BeginNextStep
 * carries it out, and the tests call it until the archive names the next chapter. Nothing but the
 * game's own state decides what comes next, so play can go on from any save.
 */
using static Duskwharf.Tests.Playing;
using static Duskwharf.Tests.Sleuth;

namespace Duskwharf.Tests;

/// <summary>The first chapter from the title to the next one.</summary>
public sealed class ChapterOneTests
{
    private const int MoleKey = 11010001, BurntWick = 11030001;
    private const int LensClamp = 12004100, ClampIsOpen = 12004120;
    private const int HasMetPell = 39, PimsStory = 40, HookIsEmpty = 55;

    /// <summary>
    /// Every step of the test, over all its sessions, kept to notice when she goes in circles.
    /// </summary>
    private readonly List<string> steps = [];

    /// <summary>
    /// The crate also lifts her off the ground, but by less: standing on it is told by a height
    /// above 0.3.
    /// </summary>
    private static bool IsUpstairs => Ida.GetPosition().Y > 1.5f;

    private static bool IsOver => PlayerSys.Instance.Archive!.CurrentChapterID == 2104;

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    [InlineData(Controls.Buttons)]
    public void ItIsPlayedToItsEndAsWritten(Controls controls)
    {
        using var e = Start(controls).ToLevel();
        var transcript = new List<string>();
        while (!IsOver)
        {
            transcript.Add($"[{string.Join("; ", MissionModel.Instance.GetAllIngMission().Select(row => LocalizationManager.Instance.GetCurLocal(row.Name)))}]");
            BeginNextStep(e);
            e.Settle(transcript, 1);
        }

        Assert.Equal(Transcripts.Read("chapter1"), transcript.Where((line, i) => i == 0 || line != transcript[i - 1]));
        // The key is used up at the gate, while the wick stays with her.
        Assert.Equal((HarbourOffice, false, true), (LevelManager.Instance.LevelId, Has(MoleKey), Has(BurntWick)));
        Assert.Equal([11010001, 11010002, 11010003, 11020001], ArchiveManager.Instance.MainArchive.NodeArchiveList.Select(point => point.NodeID));
        Assert.Empty(e.Errors());
    }

    /// <summary>Each step is first broken off so many seconds after its key, and then made again from what was saved.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.9)]
    [InlineData(2.4)]
    [InlineData(7)]
    public void TheProgramMayEndInEveryStepAndTheEndIsStillReached(double after)
    {
        using var data = new TempFolder();
        var brokenOff = new HashSet<string>();
        for (var isOver = false; !isOver;)
        {
            using var e = Start(data).ToLevel().Settle();
            while (!(isOver = IsOver))
            {
                // The step is begun in any case. If its name is new, the session ends shortly
                // after; if not, it is played out.
                if (brokenOff.Add(BeginNextStep(e)))
                {
                    e.RunSeconds(after);
                    break;
                }
                e.Settle();
            }
            Assert.Empty(e.Errors());
        }
        // These six steps must have been broken off. The others, such as climbing, may turn up as
        // well without being asked for.
        Assert.Superset(new HashSet<string> { "Pell", "Pim", "push", "key", "gate", "lamp" }, brokenOff);
    }

    [Fact]
    public void KeysUnderTheNextChaptersCardDoNotReachTheLamp()
    {
        using var e = Start().In(KnuckleLight).At(11.2f, 2.62f).Push(75);
        // The clock sets a limit, so a level that never changes fails the check below and doesn't
        // hang the test.
        while (LevelManager.Instance.LevelId == KnuckleLight && Clock.Now < 120)
            e.Press("e");
        Assert.Equal((HarbourOffice, 0), (LevelManager.Instance.LevelId, Triggers(71)));
    }

    // It goes by what she has and where she stands, like somebody who comes back to the game after a week.
    private string BeginNextStep(HeadlessSession e)
    {
        var (step, x, verb) = NextStep();
        steps.Add(step);
        // The message gives the whole way so far and the game's errors, which shows where the
        // circle began.
        Assert.True(steps.Count < 50, $"She goes in circles: {string.Join(' ', steps)}\n{string.Join('\n', e.Errors())}");
        // For the key she walks only when the prompt is missing, since she is already standing on
        // the crate. To get off it there is no fixed place: she goes right until the prompt
        // appears.
        if (step is "up" or "down" or "Pell" or "gate" or "clamp" or "lamp" or "push" or "onto" || (step == "key" && Prompt != verb))
            e.WalkTo(x);
        else if (step == "off")
            e.Hold("right", () => Prompt == verb);

        // He strolls, and may be out of reach again when she stands.
        for (var tries = 0; step == "Pim" && Prompt != verb && tries < 5; tries++)
            e.Hold(Need("Pim").Position.X < Ida.GetPosition().X ? "left" : "right", () => Prompt == verb);
        e.Do(verb);

        // Some prompts merely begin the work. The crate is pushed until she lets go of it, the
        // clamp has its puzzle, and the lock wants the key picked from the bag.
        if (step == "push")
            e.Hold("left", () => Ida.StateMachine.CurrentState is not PushBoxState);
        else if (step == "clamp")
            e.SolvePuzzle(LensClamp);
        else if (verb == "Unlock")
            e.UntilShown("ItemView/UseItemList").UseItem(MoleKey);
        return step;
    }

    /// <summary>
    /// The order of the questions matters, as each relies on the answers before it.
    /// </summary>
    private static (string Step, float X, string Verb) NextStep()
    {
        if (LevelManager.Instance.LevelId == KnuckleLight)
            return !IsUpstairs ? ("up", 7.8f, "Climb up") : StateOf(ClampIsOpen) == EventState.Activity ? ("lamp", 11.2f, "Examine") : ("clamp", 10.5f, "Use");

        // Pim is needed after she has met Pell and as long as his story is untouched. Then she
        // goes up to him; otherwise, if she is upstairs, she comes down first.
        var (needsPim, crate) = (StateOf(HasMetPell) == EventState.Activity && StateOf(PimsStory) == EventState.state0, Need("Crate").Position.X);
        if (needsPim || IsUpstairs)
            return !IsUpstairs ? ("up", 7.1f, "Climb up") : needsPim ? ("Pim", Need("Pim").Position.X, "Talk") : ("down", 7.1f, "Climb down");
        if (StateOf(HasMetPell) != EventState.Activity)
            return ("Pell", 4.6f, "Talk");

        var isOnTheCrate = Ida.GetPosition().Y > 0.3f;
        // With the hook empty, the gate is what remains. Its prompt is "Unlock" while she has the
        // key and "Enter" once it is used.
        if (StateOf(HookIsEmpty) == EventState.Activity)
            return isOnTheCrate ? ("off", 0, "Climb down") : ("gate", -6, Has(MoleKey) ? "Unlock" : "Enter");
        // The crate has to come to 5.7 or further left. At 9 she would push it from 9.8, on its
        // right side, and climb it when it is near enough.
        return isOnTheCrate ? ("key", crate, "Take") : crate > 5.7f ? ("push", crate + 0.8f, "Push") : ("onto", crate, "Climb on");
    }
}
