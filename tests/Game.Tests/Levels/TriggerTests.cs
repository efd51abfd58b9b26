/*
 * Places small objects with triggers, prompts and doors on a nearly empty stage and checks when
 * they act and when control comes back. The test framework makes a new instance for each case, so
 * the session in the field, the event rows added by the constructor and all trigger counts start
 * afresh. A test places its objects, puts Ida near them, runs frames and counts the triggers of
 * events 101 to 104. Dispose ends the session.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class TriggerTests : IDisposable
{
    /// <summary>
    /// Only the two named objects are asked for on the stage, so that other prompts of the level do
    /// not mix with those placed here.
    /// </summary>
    private readonly HeadlessSession e = Start().ToLevel().OnAStageWith("OfficeDoor", "NoticeBoard");

    public TriggerTests()
    {
        // The rows must exist before any test places a trigger that names their ids.
        AddRows(new() { ID = 101 }, new() { ID = 102 }, new() { ID = 103 }, new() { ID = 104 });
        e.RunSeconds(0.5);
    }

    /// <summary>
    /// A tip hangs below the thing it belongs to, so the name of its parent tells whose prompt is
    /// up. The query runs again at each use and gives the prompts of that moment.
    /// </summary>
    private static IEnumerable<string> Prompts =>
        LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>().Select(tip => tip.Object.Parent!.Name);

    public void Dispose() => e.Dispose();

    [Fact]
    public void ASecondPressIsNotForTheThingBesideIt()
    {
        e.Place("""<object><use template="prompts/spot" name="A" pos="1 0"><set path="ResearchTrigger" eventIDList="101"/></use></object>""");
        e.Place("""<object><use template="prompts/spot" name="B" pos="1.2 0"><set path="ResearchTrigger" eventIDList="102"/></use></object>""");
        e.StandAt(1);
        e.Press("e");
        // With A gone, B is the nearest thing, only 0.2 away. A press right after the first must
        // still do nothing, and the one after half a second must reach B.
        Need("A").Active = false;
        e.Press("e").Run(6);
        Assert.Equal((1, 0), (Triggers(101), Triggers(102)));
        e.RunSeconds(0.5);
        e.Press("e").Run(6);
        Assert.Equal(1, Triggers(102));
    }

    [Fact]
    public void OnlyTheNearestPromptShowsAndActsAndNoneWithoutControl()
    {
        e.Place("""<object><use template="prompts/spot" name="A" pos="1 0"><set path="ResearchTrigger" eventIDList="101"/></use></object>""");
        e.Place("""<object><use template="prompts/spot" name="B" pos="2 0"><set path="ResearchTrigger" eventIDList="102"/></use></object>""");
        // At 1.4 she is 0.4 from A and 0.6 from B, and at 1.6 it is the other way round. The two
        // may never show together.
        e.StandAt(1.4f);
        Assert.Equal(["A"], Prompts);
        e.StandAt(1.6f);
        Assert.Equal(["B"], Prompts);

        // While the request is held, the press must trigger nothing and no prompt may show. Once
        // it is released, the next press counts once, for B.
        var request = InputControl.TakeControl(Ida.Root);
        e.Press("e").RunSeconds(0.3);
        Assert.Empty(Prompts);
        request.Release();
        e.RunSeconds(0.5);
        e.Press("e").RunSeconds(1.3);
        Assert.Equal((0, 1), (Triggers(101), Triggers(102)));
        // A click on the plate of the prompt does the same as the key, so the count for B goes
        // from 1 to 2.
        e.Click(Need("B/Tip/Plate"));
        e.Run(3);
        Assert.Equal(2, Triggers(102));

        Main.Instance!.ResetGameManagerState();
        e.RunSeconds(0.3);
        Assert.Empty(Prompts);
    }

    /// <summary>Whoever plays with the mouse clicks on the thing, and not on the words above it.</summary>
    [Fact]
    public void AClickOnAThingBesideHerIsForItsPrompt()
    {
        e.Place("""<object><use template="prompts/spot" name="A" pos="1 0"><set path="ResearchTrigger" eventIDList="101"/></use></object>""");
        e.Place("""<object><use template="prompts/spot" name="B" pos="2 0"><set path="ResearchTrigger" eventIDList="102"/></use></object>""");
        e.StandAt(1.4f);
        e.RunSeconds(0.5);
        ClickAt(5);
        Assert.Equal((0, 0), (Triggers(101), Triggers(102)));
        // Puts her back at 1.4, because a click on empty ground may have led her away.
        e.StandAt(1.4f);
        // She stands nearer to A, but the click lands 0.2 from B. The thing that was clicked
        // decides, not the one closest to her.
        ClickAt(2.2f);
        Assert.Equal((0, 1), (Triggers(101), Triggers(102)));
        ClickAt(0.7f);
        Assert.Equal((1, 1), (Triggers(101), Triggers(102)));

        // In a gate, the prompt may stand aside.
        e.StandAt(0.1f);
        e.RunSeconds(1);
        ClickAt(0);
        Assert.Equal(2, Triggers(101));

        // Turns a world position 0.6 above the ground into a screen position. The two frames
        // before the click let the pointer be noticed over the thing first.
        void ClickAt(float x)
        {
            e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector3(x, 0.6f, 0)));
            e.Run(2);
            e.Mouse.Click();
            e.RunSeconds(0.5);
        }
    }

    /// <summary>The prompt comes up under the pointer just as she gets near.</summary>
    [Fact]
    public void APromptOnTheWayDoesNotStopHerWhoIsLedByTheMouse()
    {
        e.Place("""<object><use template="prompts/spot" name="A" pos="3 0"/></object>""");
        e.StandAt(0);
        e.Mouse.MoveTo(Camera.Main!.ToScreen(Need("A/Tip/Plate").Position));
        e.Run(2);
        e.Mouse.Down();
        for (var i = 0; i < 300; i++)
        {
            e.Run(1);
            // Aims again on each frame, because the plate shifts on the screen as the camera
            // follows her. In 300 frames she has to come within 0.4 of A at x = 3, although the
            // pointer rests on a prompt.
            e.Mouse.MoveTo(Camera.Main!.ToScreen(Need("A/Tip/Plate").Position));
        }
        e.Mouse.Up();
        Assert.InRange(Ida.GetPosition().X, 2.6f, 3.4f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlaceTakesItsPromptAlongWhenItIsSwitchedOff(bool losesControl)
    {
        var place = e.Place("""<object><use template="prompts/spot" name="A" pos="1 0"/></object>""");
        e.StandAt(1);
        Assert.Equal(["A"], Prompts);
        var request = losesControl ? InputControl.TakeControl(Ida.Root) : null;
        place.Active = false;
        // She walks off while the place is switched off, with or without control. When it comes
        // back on she is at 5, so a prompt left over from before would show up in the next check.
        e.StandAt(5);
        place.Active = true;
        request?.Release();
        e.RunSeconds(0.3);
        Assert.Empty(Prompts);
        e.StandAt(1);
        Assert.Equal(["A"], Prompts);
        place.Destroy();
        e.RunSeconds(0.3);
        // Asks the manager as well as the level: a destroyed place may not leave its tip in the
        // active list.
        Assert.Empty(LevelObjectTipManager.Instance.ActiveTips);
    }

    [Fact]
    public void TheOfficeHasNoPromptUntilItsEventSaysSoEvenWithHerStandingThere()
    {
        e.StandAt(4.3f);
        Assert.Empty(Prompts);
        // She does not move from here on, so the prompt has to follow the event alone: shown in
        // Activity and Work, gone again in InActivity.
        e.Tell(66, EventState.Activity);
        Assert.Equal(["OfficeDoor"], Prompts);
        e.Tell(66, EventState.Work);
        Assert.Equal(["OfficeDoor"], Prompts);
        e.Tell(66, EventState.InActivity);
        Assert.Empty(Prompts);
    }

    [Theory]
    [InlineData(3, 11.85)]
    [InlineData(1, 11)]
    public void SheWalksToTheStandPointOrActsWhereSheIsStoppedAndGetsControlBack(int allowedWays, double ends)
    {
        e.StandAt(11);
        // With 3 she can walk from 11 to the stand point at 11.85. With 1 she is held at 11 and
        // has to act from there, without waiting for ever for a point that she cannot reach.
        Ida.moveDirModeInst = (Role.MoveDirMode)allowedWays;
        // The change into the Research clothes marks the moment when the walk is over and the
        // action starts, so her position is read then.
        e.Press("e").RunUntil(() => Ida.NowRoleClothes == RoleClothes.Research);
        Assert.Equal(ends, Ida.GetPosition().X, 0.001);
        Assert.Equal((RoleStateMachine.DirType.Left, "head_bandaged"), (Ida.StateMachine.Dir, Need("Special/Hips/Body/Head").Need<SpriteRenderer>().Sprite!.Name));
        e.UntilShown("Hint(Clone)").Press("e", "e").RunSeconds(0.4);
        e.Press("e", "e").RunSeconds(1.4);
        // At the end she has control and her former clothes again, and the event has been
        // triggered exactly once in spite of the extra presses.
        Assert.Equal((false, RoleClothes.SevereWound, 1), (InputControl.ForceLoseControl, Ida.NowRoleClothes, Triggers(21)));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void ATouchTriggerRestsAndFiresAgainForWhoStillStandsInIt()
    {
        // Fires on entry and then rests for 2 seconds: one trigger after 1.5 seconds, a second
        // when 2 have passed, though she never stepped out. The trigger for 103 has no
        // stateChangeIDs and stays silent, and the one for 104 fires only when she leaves.
        e.Place("""<object pos="2 0"><BoxShape area="true"/><TouchTrigger stateChangeIDs="1" eventIDList="101" exitEventIDList="102" hideType="Time" waitTime="2"/></object>""");
        e.Place("""<object pos="2 0"><BoxShape area="true"/><TouchTrigger eventIDList="103"/></object>""");
        e.Place("""<object pos="2 0"><BoxShape area="true"/><StaticTrigger leaveTriggerEventId="104"/></object>""");
        e.StandAt(2);
        e.RunSeconds(1.5);
        Assert.Equal(1, Triggers(101));
        e.RunSeconds(0.5);
        e.StandAt(5);
        Assert.Equal((2, 0, 1), (Triggers(101), Triggers(103), Triggers(104)));
    }

    [Theory]
    [InlineData("Time", "", 1)]
    [InlineData("AnimationOver", """<CanvasGroup/><Animator controller="ui/scene_name"/>""", 0)]
    [InlineData("AudioOver", """<AudioSource clip="steps_cat_run" playOnActivate="true"/>""", 1.6)]
    public void AnAutomaticTriggerPushesOnceAfterItsWait(string kind, string parts, double seconds)
    {
        // The hidden twin is switched off after one frame, before a wait can end, and must never
        // push its event.
        var hidden = e.Place($"""<object>{parts}<AutoTrigger myAutoTriggerType="{kind}" eventIDList="102"/></object>""");
        e.Place($"""<object>{parts}<AutoTrigger myAutoTriggerType="{kind}" eventIDList="101"/></object>""");
        e.Step();
        hidden.Active = false;
        // RunUntil gives back the number of frames, and 60 of them make a second. The expected
        // wait is 1 second for Time, none for the animator and about 1.6 for the sound.
        Assert.Equal(seconds, e.RunUntil(() => Triggers(101) == 1) / 60.0, 0.1);
        e.RunSeconds(3);
        Assert.Equal((1, 0), (Triggers(101), Triggers(102)));
    }

    [Fact]
    public void ADoorWithinTheLevelGivesControlBackWhenTheCameraIsThere()
    {
        var exit = e.Place("""<object><use template="parts/door_leaf"/><Door referenceObject="Leaf" openAniName="Open" closeAniName="Close"/></object>""").Need<Door>();
        // The id of the exit door is known only once it has been placed, so it is written into
        // this second door afterwards. Both stand in the same level, and she is to appear at x =
        // 0.
        e.Place($"""<object><Door stateChangeIDs="101"><myTargetPosition levelID="1101" worldPosition="0 0" targetDoorID="{exit.MyLevelObjectID.ObjectID}"/></Door></object>""");
        e.Step();
        e.Tell(101, EventState.Activity);
        e.RunUntil(() => Ida.GetPosition().X == 0);
        e.RunUntil(() => !InputControl.ForceLoseControl);
        // Control may come back only when the camera has arrived, so its position is read on the
        // first free frame.
        Assert.InRange(CameraControl.Instance!.Object.Position.X, 3.3, 3.6);
        e.RunSeconds(1);
        // The exit door has closed behind her, and the event that started the passage is back in
        // InActivity, ready to be used again.
        Assert.Equal(("Close", EventState.InActivity), (exit.MyAnimator!.State, EventModel.Instance.GetEventState(101)));
    }

    [Theory]
    [InlineData(MailQuay, MailQuay, 3)]
    [InlineData(KnuckleLight, KnuckleLight, -6)]
    [InlineData(9999, MailQuay, 13.6f)]
    public void ALiftAlwaysEndsWithHerShownAndFree(int floor, int endsIn, float x)
    {
        LeaveOutTheMovie();
        var entry = e.Place("<object><Door/></object>").Need<Door>();
        var chosen = e.Place($"""<object><Door><myTargetPosition levelID="{floor}" worldPosition="3 0" targetDoorID="1"/></Door></object>""").Need<Door>();
        e.Step();
        var passage = Routines.Run(Door.OpenDoorAndTranslateByElevator(entry.MyLevelObjectID.ObjectID, chosen.MyLevelObjectID.ObjectID));
        e.RunUntil(() => passage.Done);
        Assert.Equal(floor == 9999 ? 1 : 0, e.Errors().Length);
        // A gravity scale of 1 shows that her body falls normally again after the ride, whatever
        // way the passage ended.
        Assert.Equal((endsIn, x, false, 1), (LevelManager.Instance.LevelId, Ida.GetPosition().X, InputControl.ForceLoseControl, Ida.BodyInst.GravityScale));
    }
}
