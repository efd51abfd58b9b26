/*
 * Checks her pace, steps and weight, the camera that follows her, and how control is taken and
 * given back. The test class is made anew for each case, so each has its own session, already in a
 * level, and Dispose closes it. Most tests hold a key, let time pass and compare X, the camera or
 * the sounds with fixed numbers. Keys stay down until released, and several tests rely on that
 * from one phase to the next.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Movement;

public sealed class WalkingTests : IDisposable
{
    private readonly HeadlessSession e = Start().ToLevel();

    private static float X => Ida.GetPosition().X;

    public void Dispose() => e.Dispose();

    [Fact]
    public void HerStepsSoundOfTheFloor()
    {
        LeaveOutTheMovie();
        Global.Init!.ChangeScene(KnuckleLight, true, new(9999, 9999, 0));
        e.UntilLevelIsSeen().Settle().WalkTo(X + 0.5f);
        // The last step is looked for by its prefix, as other sounds may have been played since.
        Assert.EndsWith("_stone", e.Sounds.Last(sound => sound.Name.StartsWith("steps_")).Name);
    }

    [Theory]
    [InlineData(RoleClothes.SevereWound, false, 3, 0.924, "limp")]
    [InlineData(RoleClothes.SevereWound, true, 3, 1.26, "hurry")]
    [InlineData(RoleClothes.SevereWound, true, 6, 0.7, "limp")]
    [InlineData(RoleClothes.MinorWound, true, 3, 1.35, "hurry")]
    [InlineData(RoleClothes.CleanWithHat, false, 3, 1.68, "walk")]
    [InlineData(RoleClothes.CleanWithHat, true, 3, 3, "run")]
    [InlineData(RoleClothes.Young, true, 1, 1.68, "walk")]
    [InlineData(RoleClothes.Cat, true, 3, 2.4, "cat_run")]
    public void EachOutfitHasItsPaceItsStepsAndAPlantedFootThatStandsStill(RoleClothes outfit, bool runs, int paces, double speed, string steps)
    {
        Ida.ChangeClothes(outfit);
        Ida.MoveSpeedModeInst = (Role.MoveSpeedMode)paces;
        e.Keys.Hold("left");
        // Without running, this holds "left" a second time, which changes nothing.
        e.Keys.Hold(runs ? "leftshift" : "left");
        // She gets up to speed before the first position is taken, so setting out does not lower
        // the measured pace.
        e.RunSeconds(0.5);
        var (from, boot, soles) = (X, Ida.GetAnimPlayer().Object.Find("Hips/FrontLeg/Shin/Boot"), new List<Vector2>());
        // Sixty steps make one second, so the way covered is the speed itself: 0.924 for the first
        // outfit.
        for (var i = 0; i < 60; i++)
        {
            e.Step();
            // The sole is a point on the boot, shifted by the difference between where she is
            // shown and where she is. An outfit without that boot gives the same zero point each
            // time and so passes the check on slipping.
            soles.Add(boot is null ? default : boot.ToWorld(new Vector2(0.07f, -0.05f)) + Ida.ShownPosition - Ida.GetPosition().XY);
        }
        Assert.Equal(speed, from - X, 0.001);
        Assert.Contains(e.Sounds, sound => sound.Name == "steps_" + steps);

        var lowest = soles.Min(sole => sole.Y);
        // A foot counts as planted when it is within 0.006 of its lowest height in two successive
        // steps. What it moves sideways between them is its slip.
        var slips = soles.Zip(soles.Skip(1)).Where(pair => Math.Max(pair.First.Y, pair.Second.Y) < lowest + 0.006f).Select(pair => Math.Abs(pair.First.X - pair.Second.X));
        // The median slip, times 60, is a speed, and may be an eighth of hers at most: 0.375 for a
        // run at 3. The median lets single steps, such as those where the foot comes down, be
        // worse.
        Assert.InRange(slips.Order().ElementAt(slips.Count() / 2) * 60, 0, speed / 8);
    }

    [Fact]
    public void SheStartsWithinTwoFramesAndNoTapIsLost()
    {
        for (var i = 0; i < 12; i++)
        {
            var before = X;
            e.Keys.Press("left");
            // X must already be smaller three frames after each tap. The four frames that follow
            // give her time to stop, so that the next tap starts a new walk.
            e.Run(3);
            Assert.True(X < before, $"tap {i}");
            e.Run(4);
        }
        Assert.IsType<IdleState>(Ida.StateMachine.CurrentState);
    }

    [Fact]
    public void SheAndTheCameraGlideEvenlyAndMakeNoGarbage()
    {
        e.OnAStageWith();
        RoleManager.Instance!.GetRole(new(9, 0, 0));
        e.Keys.Hold("left");
        // Five seconds of walking first, so that she and the camera move steadily when the
        // measuring begins.
        e.RunSeconds(5);
        // Room for all 30 entries, so the list does not grow while allocations are counted. The
        // entry at index 15 in sorted order must be zero, so at most 14 of the steps may allocate.
        var (rig, garbage) = (CameraControl.Instance!.Object, new List<long>(30));
        for (var i = 0; i < 30; i++)
        {
            // The byte count is read last, right before the step, so that reading the positions is
            // not counted.
            var (feet, camera, before) = (Ida.ShownPosition.X, rig.Position.X, GC.GetAllocatedBytesForCurrentThread());
            e.Step();
            garbage.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            // Each step has to be 0.0154 long. Comparing single steps finds a stutter that an
            // average over the second would hide.
            Assert.Equal(0.924 / 60, feet - Ida.ShownPosition.X, 0.0003);
            Assert.Equal(0.924 / 60, camera - rig.Position.X, 0.0003);
        }

        // In a single step, somebody else may have set out.
        Assert.Equal(0, garbage.Order().ElementAt(garbage.Count / 2));
    }

    [Theory]
    [InlineData("left", -7.5, 1.6)]
    [InlineData("right", 13.75, 9.4)]
    public void WallsStopHerAndLimitsTheCamera(string way, double wall, double limit)
    {
        Ida.ChangeClothes(RoleClothes.CleanWithHat);
        e.Pad().Push(PadAxis.LeftX, way == "left" ? -1 : 1);
        // At a pace of 1.68 the way from 13.6 to the left wall at -7.5 takes about 12.6 seconds,
        // so 16 are enough to reach it and come to rest.
        e.RunSeconds(16);
        Assert.Equal(wall, X, 0.04);
        Assert.Equal(0, Ida.GetPosition().Y, 0.01);
        // The camera stops long before she does: at 1.6 while she goes on to -7.5.
        Assert.Equal(limit, CameraControl.Instance!.Object.Position.X, 0.005);
        Assert.Equal("Idle", Ida.GetAnimPlayer().State);
    }

    [Fact]
    public void AForbiddenWayAndLostControlKeepHerStanding()
    {
        Ida.moveDirModeInst = Role.MoveDirMode.Right;
        e.Keys.Hold("a");
        e.RunSeconds(0.3);
        // An exact comparison, as she may not move at all while only the right is allowed.
        Assert.Equal(13.6f, X);

        Ida.moveDirModeInst = Role.MoveDirMode.Left;
        e.RunSeconds(0.3);
        // "a" has been held all along, so she is walking by now. The place is noted before control
        // is taken, and she must not go a hair beyond it.
        var (stopped, holder) = (X, new SceneObject("Holder"));
        InputControl.TakeControl(holder);
        InputControl.PlayerLoseCtrl(false);
        e.RunSeconds(0.3);
        Assert.Equal(stopped, X);
        // A request names its holder and the file it was made in, so that lost control can be
        // traced.
        Assert.Matches("Holder, from WalkingTests.cs", $"{InputControl.Requests.Single()}");

        // Nothing gives the control back by a call. The end of the holder is enough, and the key
        // still held sets her walking again.
        holder.Destroy();
        e.RunSeconds(0.3);
        Assert.True(X < stopped);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SheIsWeightlessOnlyWhereNothingCarriesHer(bool isOnBox)
    {
        Ida.ClimbBox([], isOnBox);
        // What she weighs once her shape is turned back: nothing if she climbed with isOnBox, 1 if
        // not. While the shape is reversed she weighs nothing in both cases.
        var weight = isOnBox ? 0 : 1;
        Ida.ReverseBodyShape();
        Assert.Equal((0, false), (Ida.BodyInst.GravityScale, IsShown("Collider/Head")));

        // Hidden and shown again, she is still on her ladder.
        Ida.RoleFakeHide(1);
        Ida.RoleFakeHide(-1);
        Assert.Equal(0, Ida.BodyInst.GravityScale);
        Ida.ReverseBodyShape();
        Assert.Equal((weight, true), (Ida.BodyInst.GravityScale, IsShown("Collider/Head")));
        // Standing somewhere anew gives her weight back in both cases.
        e.StandAt(3);
        Assert.Equal(1, Ida.BodyInst.GravityScale);
    }

    [Fact]
    public void SheLooksUpAsFarAsTheLimitAndBack()
    {
        var rig = CameraControl.Instance!.Object;
        e.Keys.Hold("up");
        e.RunSeconds(3);
        // Exactly 4, because the camera runs into its limit. The way back is compared with a
        // leeway, as it only nears 3.02.
        Assert.Equal((4, "Look_Up"), (rig.Position.Y, Ida.GetAnimPlayer().State));
        e.Keys.Release("up");
        e.RunSeconds(3);
        Assert.Equal(3.02, rig.Position.Y, 0.01);
    }

    [Fact]
    public void WaterChangesHerStepsAndAPlatformCarriesHer()
    {
        var platform = e.Make("""
            <object pos="12.5 0" layer="MoveTrigger"><BoxShape area="true" size="1 2"/>
             <object layer="SoundArea"><BoxShape area="true" size="1 2"/></object>
            </object>
            """);

        // Her coming here is saved first, and that is heard.
        e.RunSeconds(1);
        // From 13.6 at a pace of 0.924 she is near 12.7 after one second, on the platform around
        // 12.5, and near 11.3 after another 1.5, well past it. The first check therefore finds her
        // carried and wet, the second neither.
        e.Keys.Hold("left");
        e.RunSeconds(1);
        Assert.Equal(("steps_limp_wet", platform, true), (e.Sounds[^1].Name, Ida.Root.Parent, IsShown("Effect/Spray")));
        e.RunSeconds(1.5);
        Assert.Equal(("steps_limp", null, false), (e.Sounds[^1].Name, Ida.Root.Parent, IsShown("Effect/Spray")));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 0.25f)]
    public void AScriptedMoveVisitsItsPointAndGivesEverythingBack(bool timed, float seconds)
    {
        // The two events need rows of their own, so that Triggers can count them.
        AddRows(new() { ID = 101 }, new() { ID = 102 });
        var (rig, masks) = (CameraControl.Instance!.Object, ScreenMaskManager.Instance!);
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMove, new CameraMoveInfo { Position = new(-3, 5), IsNewMove = timed, GoTime = seconds, ArrivedEvent = 101, EndEvent = 102 });
        // Six seconds in coarse steps. The camera must have arrived and must still be waiting
        // there, with control and the film bars held.
        e.Run(60, secondsEach: 0.1);
        Assert.Equal((new Vector2(-3, 5), true, 1, 1, 0), (rig.Position.XY, InputControl.ForceLoseControl, masks.ShowFilmCount, Triggers(101), Triggers(102)));
        // This sends the camera back. Only then may the end event come and control return, with
        // the camera at 9.4, its limit on the right.
        CameraMoveTargetManager.Instance.TriggerMoveTarget(-1);
        e.Run(60, secondsEach: 0.1);
        Assert.Equal((9.4f, false, 0, 1), (rig.Position.X, InputControl.ForceLoseControl, masks.ShowFilmCount, Triggers(102)));
    }

    [Fact]
    public void AMoveThatEndsWithItsLevelGivesEverythingBackToo()
    {
        LeaveOutTheMovie();
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMove, new CameraMoveInfo());
        // The level goes before the move has run a single step, so the move cannot end in its
        // usual way and has to give everything back on leaving.
        Global.Init!.ChangeScene(KnuckleLight, true, new(PlayerSys.InvalidPosX));
        e.RunSeconds(3);
        Assert.Equal((false, 0, true), (InputControl.ForceLoseControl, ScreenMaskManager.Instance!.ShowFilmCount, AutoSaveArchive.CanSave()));
    }

    [Fact]
    public void ACameraPlaceWhoseNumberWasTakenLeavesTheFirstOneThere()
    {
        var first = e.Make("<object><CameraMoveTarget cameraTargetID=\"777\"/></object>");
        // The second target goes at once. Its removal must not take the number from the first,
        // which still holds it.
        e.Make("<object><CameraMoveTarget cameraTargetID=\"777\"/></object>").DestroyNow();
        Assert.Equal(first, CameraMoveTargetManager.Instance.GetMoveTarget(777)?.Object);
        Assert.Equal(["There is a camera target 777 already."], e.Errors());
    }

    [Fact]
    public void AShakeDiesAwayAndLeavesTheCameraInItsPlace()
    {
        var rig = CameraControl.Instance!;
        rig.Shake();
        // Three frames are early enough to catch the camera off its place. A second later it must
        // be back at exactly zero, so that shakes do not add up.
        e.Run(3);
        Assert.NotEqual(Vector3.Zero, rig.Camera!.Object.LocalPosition);
        e.RunSeconds(1);
        Assert.Equal(Vector3.Zero, rig.Camera.Object.LocalPosition);
    }
}
