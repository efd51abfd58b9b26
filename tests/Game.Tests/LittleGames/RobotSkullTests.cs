/*
 * Opens the skull puzzle at a chosen stage by setting the state of its progress event first, since
 * the stage is taken from that state on opening. From there the tests solve the rest, click plates
 * of the shell, or move the key along the rails. Head finds the running game's object, so it can
 * be used only after OpenGame.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class RobotSkullTests
{
    private const int Corporal = 12004000, Progress = 12004022, Found = 12004020;

    [Theory]
    [InlineData(EventState.Unknown, "Helmet")]
    [InlineData(EventState.state1, "Shell")]
    [InlineData(EventState.state2, "Rails")]
    [InlineData(EventState.state3, "Thought")]
    public void ItIsResumedAtTheStageThatWasReached(EventState reached, string stage)
    {
        using var e = Start().In(MailQuay);
        EventModel.Instance.SetEventState(Progress, reached);
        LittleGameManager.Instance.OpenGame(Corporal);
        e.ReadLines().RunSeconds(2);
        string[] stages = ["Helmet", "Shell", "Rails", "Thought"];
        // The first active stage in playing order counts, and its index must be the help index
        // too: state2 gives Rails and 2.
        Assert.Equal(stage, stages.First(name => Head.Need(name).Active));
        Assert.Equal(Array.IndexOf(stages, stage), Head.GetAbove<RobotSkullGame>()!.HelpIndex);

        e.Solve(Solution.Of(Corporal));
        Assert.Equal(1, Triggers(Found));
    }

    // Numbers of plates. Where two may come off, the first choice fixes the side for all later steps.
    [Theory]
    [InlineData("0 3 5", true)]
    [InlineData("0 2 4", true)]
    [InlineData("0 3 4", false)]
    [InlineData("1 3 5", false)]
    [InlineData("0 3 4", false, true)]
    public void AChoiceBetweenTwoPlatesHoldsForTheLaterOnes(string marked, bool isRight, bool resetsMeanwhile = false)
    {
        using var e = Start().In(MailQuay);
        EventModel.Instance.SetEventState(Progress, EventState.state1);
        LittleGameManager.Instance.OpenGame(Corporal);
        e.ReadLines().RunSeconds(1);
        var shell = Head.Need<OpenShellStage>("Shell");
        var plates = shell.Object.AllBelow<SkullFragment>();
        // Replaces the steps by plate 0, then 2 or 3, then 4 or 5. Taking 3, the second of its
        // pair, leaves only 5 fitting, so 0 3 4 fails; 1 3 5 fails because plate 1 is in no step.
        shell.FragmentSteps = [Step(0), Step(2, 3), Step(4, 5)];
        foreach (var plate in marked.Split(' '))
            e.Click(plates[int.Parse(plate)].Object);
        // The reset comes before the wait, and the rails must still be closed after it.
        if (resetsMeanwhile)
            shell.Reset();
        e.RunSeconds(6);

        Assert.Equal(isRight, Head.Need("Rails").Active);

        OpenShellStage.FragmentStep Step(params int[] fitting) => new() { SupportingFragments = [.. fitting.Select(plate => plates[plate])] };
    }

    [Fact]
    public void OutOfTwoTunnelsInARowTheKeyStandsAtTheEndAtOnce()
    {
        using var e = Start().In(MailQuay);
        EventModel.Instance.SetEventState(Progress, EventState.state2);
        LittleGameManager.Instance.OpenGame(Corporal);
        e.ReadLines().RunSeconds(2);
        var key = Head.Need<SkullKeyBlock>("Rails/Key");
        var (from, to) = (Head.Need<SkullLinePoint>("Rails/Stops/D"), Head.Need("Rails/Stops/A"));
        (key.CurLocationPoint, key.Object.Position) = (from, from.Object.Position);
        // Makes the second path of the way up from D hide the key as well.
        from.NavigationInfo.UpNavPoint!.MovePaths[1].IsHideWhenTouch = true;

        key.TryMove(NavigationDirection.Up);
        // Stops at the frame in which the key vanishes, so that the 0.55 seconds below are counted
        // from there.
        for (var frames = 0; frames < 200 && key.Object.Active; frames++)
            e.Step();
        e.RunSeconds(0.55);
        Assert.True(key.Object.Active);
        Assert.Equal(to.Position, key.Object.Position);
    }

    private static SceneObject Head => Scene.FindAny("LittleGames")!.GetBelow<RobotSkullGame>()!.Object.Need("Head");
}
