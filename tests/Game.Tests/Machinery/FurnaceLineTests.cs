/*
 * Plays the furnace line, where crates hanging from grippers serve as stepping stones between
 * ledges while the line stands still for a break. A test typically puts her on a ledge, waits
 * until the right loads hang at fixed stops, rings for the break, and then jumps with keys or
 * points at a target. Results are read from her position, the prompt, trigger counts and what is
 * on view. The wait must come before the ring, because the break freezes whatever load is there.
 * Hangs and CarriesACrate recognise the loads, and Jump does the crossing by keys.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class FurnaceLineTests : IDisposable
{
    private const int Broken = 11085120, Shot = 11085122, GoesOn = 100626;
    /// <summary>
    /// The height of the four ledges, equal to the second number in each entry of Ledges. A
    /// position given without it puts her below them.
    /// </summary>
    private const float Ledge = 3.2f;

    /// <summary>Where the line expects them.</summary>
    internal static readonly (double, double, double)[] Ledges = [(3.2, 3.2, 3), (11.05, 3.2, 1.2), (14.75, 3.2, 1.2), (19.6, 3.2, 4.4)];

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so every case starts with a
    /// fresh line and Dispose ends it. Read as centre, height and width, the last ledge reaches
    /// from 17.4 to 21.8, which takes in the places 17.7, 18 and 21.3 used below.
    /// </summary>
    private readonly HeadlessSession e = MachineHall.Enter("machines/furnace/line", ledges: Ledges);

    private static IncineratorSystem Line => Need("FurnaceLine").Need<IncineratorSystem>();

    private static ScanRobot Sorter => Need("FurnaceLine/Sorter").Need<ScanRobot>();

    public void Dispose() => e.Dispose();

    [Fact]
    public void InABreakSheCrossesOnTheCratesToTheNextLedge()
    {
        // Both crates have to hang there in the same frame, since the crossing needs them as two
        // steps within one break.
        e.At(4.1f, Ledge).RunUntil(() => CarriesACrate(6.1f) && CarriesACrate(8.95f), maxFrames: 6000);
        e.Do("Ring for a break");
        Jump(6.1f, 8.95f, 11.05f);
        e.RunSeconds(9);
        Assert.Equal((1, false, true), (Triggers(GoesOn), Line.IsSystemPaused, Sleuth.IsFree));

        // The next break takes her to the sorter's ledge.
        e.At(11.05f, Ledge).RunUntil(() => CarriesACrate(12.9f) && Sleuth.Prompt == "Ring for a break", maxFrames: 6000);
        e.Do("Ring for a break");
        Jump(12.9f, 14.75f, 17.7f);
    }

    [Theory]
    [InlineData(true, 11.05f)]
    [InlineData(false, 4.4f)]
    public void OneClickTakesHerOverTheCratesAndOntoNoneThatLeadsNowhere(bool leadsOn, float end)
    {
        // The comparison binds tighter than the &&, so the crate at 6.1 is wanted in both cases
        // and leadsOn decides about the one at 8.95. Without the second crate the first leads
        // nowhere, and she stays near the edge at 4.4.
        e.By(Controls.Clicks).At(4.1f, Ledge).RunUntil(() => CarriesACrate(6.1f) && CarriesACrate(8.95f) == leadsOn && Sleuth.Prompt == "Ring for a break", maxFrames: 9000);
        e.Do("Ring for a break").RunSeconds(0.5);
        // Point takes a place on the screen, so the spot in the level is converted with the camera
        // as it stands at the moment of the click.
        Player.Of(e).Point(Camera.Main!.ToScreen(new Vector2(11.05f, Ledge + 1.5f)));
        e.RunSeconds(7);
        Assert.Equal(end, Ida.GetPosition().X, 0.3f);
    }

    /// <summary>
    /// A click 3.5 seconds into the break still leaves time for the whole way to 11.05. At 5.8 or 7
    /// seconds it does not, and she stops at 4.4. The last case points at the crate itself, which
    /// is no place to end on either.
    /// </summary>
    [Theory]
    [InlineData(3.5, 11.05f, 11.05f)]
    [InlineData(5.8, 11.05f, 4.4f)]
    [InlineData(7, 11.05f, 4.4f)]
    [InlineData(5, 6.1f, 4.4f)]
    public void LateInABreakAClickLeavesHerOnFirmGround(double after, float at, float end)
    {
        e.By(Controls.Clicks).At(4.1f, Ledge).RunUntil(static () => CarriesACrate(6.1f) && CarriesACrate(8.95f) && Sleuth.Prompt == "Ring for a break", maxFrames: 9000);
        e.Do("Ring for a break").RunSeconds(after);
        Player.Of(e).Point(Camera.Main!.ToScreen(new Vector2(at, Ledge + (at == end ? 1.5f : 0.3f))));
        e.RunSeconds(9);
        Assert.False(IsShown("Views/Failure"));
        Assert.Equal(end, Ida.GetPosition().X, 0.3f);
    }

    /// <summary>The line goes back for a ring that comes a little late. For a later one it goes on to its next stop, and she stays on firm ground.</summary>
    [Theory]
    [InlineData(0.02, 11.05f)]
    [InlineData(0.2, 11.05f)]
    [InlineData(0.5, 11.05f)]
    [InlineData(0.7, 14.4f)]
    [InlineData(1.2, 14.4f)]
    public void HoweverLateSheRingsOneClickRightAfterThatDropsHerNowhere(double seconds, float end)
    {
        e.By(Controls.Clicks).At(14.75f, Ledge).RunUntil(static () => CarriesACrate(12.9f) && Sleuth.Prompt == "Ring for a break", maxFrames: 9000);
        // The delay counts from the first frame in which the crate is more than 0.01 away from its
        // stop. Up to 0.5 seconds the line returns and she reaches 11.05; from 0.7 on she stays on
        // her own ledge, at 14.4.
        e.RunUntil(static () => !CarriesACrate(12.9f));
        e.RunSeconds(seconds);
        e.Do("Ring for a break").RunSeconds(0.1);
        Player.Of(e).Point(Camera.Main!.ToScreen(new Vector2(11.05f, Ledge + 1.2f)));
        e.RunSeconds(9);
        Assert.False(IsShown("Views/Failure"));
        Assert.Equal(end, Ida.GetPosition().X, 0.3f);
    }

    /// <summary>It was offered for a jump, and then goes on right through the ledge.</summary>
    [Fact]
    public void ACrateThatSheHasLetGoOnDoesNotLeadHerOverTheEdge()
    {
        e.At(11.05f, Ledge).RunUntil(() => CarriesACrate(8.95f) && Sleuth.Prompt == "Ring for a break", maxFrames: 6000);
        // The key is held just until the jump is offered, and the offer is left unused, so the
        // crate is known to her when the line moves on.
        e.Do("Ring for a break").Hold("left", () => Sleuth.Prompt == "Jump");
        e.RunUntil(() => !Line.IsSystemPaused, maxFrames: 3000);
        // This hold has no end condition and lasts through the five seconds, pressing her against
        // the edge. Had she followed the crate, her height would have left that of the ledge.
        e.Keys.Hold("left");
        e.RunSeconds(5);
        Assert.Equal(Ledge, Ida.GetPosition().Y, 0.05f);
    }

    [Fact]
    public void ACrateThatHangsOverHerLedgeTakesNoPlaceOfItAway()
    {
        // The place stays fixed while the line moves on by one frame per round, so 1800 successive
        // states are checked for something cutting the space from her feet to 1.8 above them.
        for (var (frames, x) = (0, 20.3f); frames < 1800; frames++, e.Step())
            Assert.False(FloorPlan.IsApart(new(x, Ledge), new(x, Ledge + 1.8f)));
    }

    [Fact]
    public void WhileTheLineWorksSheIsToldWhenToRing()
    {
        var across = new Vector2(11.05f, Ledge + 1.5f);
        e.By(Controls.Clicks).At(4.1f, Ledge);
        // Waits for the lesson that names the moment. The limit of 3600 rounds at 0.05 seconds is
        // 180 seconds of play.
        for (var tries = 0; TextAt("WalkingReminder/Lesson/Text") != "This is the moment. Ring!"; tries++)
        {
            Assert.True(tries < 3600);
            // Points again just when no lesson is open and no earlier click is still leading her,
            // so a running walk is not replaced.
            if (!IsShown("WalkingReminder/Lesson") && LevelPress.LeadsTo is null)
                Player.Of(e).Point(Camera.Main!.ToScreen(across));
            e.RunSeconds(0.05);
        }
        e.Do("Ring for a break").RunSeconds(0.5);
        Player.Of(e).Point(Camera.Main!.ToScreen(across));
        e.RunSeconds(7);
        Assert.Equal(across.X, Ida.GetPosition().X, 0.3f);
    }

    [Fact]
    public void WhoeverSendsHerOntoACrateIsToldThatItGoesOn()
    {
        e.By(Controls.Clicks).At(4.1f, Ledge).RunUntil(static () => CarriesACrate(6.1f) && Sleuth.Prompt == "Ring for a break", maxFrames: 9000);
        e.Do("Ring for a break").RunSeconds(0.5);
        Player.Of(e).Point(Camera.Main!.ToScreen(new Vector2(6.1f, Ledge + 0.3f)));
        e.RunUntil(static () => IsShown("WalkingReminder/Lesson"), maxFrames: 300);
        Assert.StartsWith("A crate is no place to stay", TextAt("WalkingReminder/Lesson/Text"));
        // The warning has to come while she can still act on it, with two seconds of rest left or
        // more.
        Assert.False(Line.SecondsOfRest < 2);
    }

    [Fact]
    public void BelowACrateSheIsToldThatItHangsTooHigh()
    {
        e.By(Controls.Clicks).At(11).RunUntil(static () => CarriesACrate(12.9f), maxFrames: 9000);
        // The target is 0.4 under the ledge's height while she stands on the ground at 11, so the
        // answer is about reach and not about timing.
        Player.Of(e).Point(Camera.Main!.ToScreen(new Vector2(12.9f, Ledge - 0.4f)));
        e.RunUntil(static () => IsShown("WalkingReminder/Lesson"), maxFrames: 300);
        Assert.Equal("Out of reach from here.", TextAt("WalkingReminder/Lesson/Text"));
    }

    [Fact]
    public void BesideALoadThatIsNoCrateSheSaysWhyItStaysThere()
    {
        const int Held = 11008991;
        // The sorter is put out of action by its event first, because she waits on its ledge for
        // up to 9000 frames and its beam shoots whoever stays in it.
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnRobotFrozen, Sorter.Object.Position);
        e.Settle().By(Controls.Clicks).At(18.6f, Ledge).RunUntil(static () => Need("FurnaceLine/Pool").AllBelow<ElectromagneticGripper>()
            .Exists(static gripper => gripper.HoldsForGood && gripper.Shows(new(19.6f, Ledge + 0.4f)) && Math.Abs(gripper.Object.Position.X - 19.6f) < 0.01f), maxFrames: 9000);
        Player.Of(e).Point(Camera.Main!.ToScreen(new Vector2(19.6f, Ledge + 0.4f)));
        e.RunSeconds(3);
        Assert.Equal(1, Triggers(Held));
    }

    [Fact]
    public void ARingWhileItRestsTakesNothingFromItsWork()
    {
        const int ToRest = 12002425, ToWork = 12002420;
        // The line is sent to rest before the ring, which then brings a hint. Once it is sent back
        // to work it must be running, with no break left over from that ring.
        e.At(4.1f, Ledge).Push(ToRest).Do("Ring for a break").RunSeconds(0.5);
        Assert.True(IsShown("Hint(Clone)"));
        e.Settle().Push(ToWork).RunSeconds(0.5);
        Assert.False(Line.IsSystemPaused);
    }

    /// <summary>From the first ledge to the last, with the oil's help against the sorter.</summary>
    [Fact]
    public void TheMouseAloneTakesHerAlongTheWholeLine()
    {
        e.By(Controls.Mouse).At(4.1f, Ledge);
        Cross(() => CarriesACrate(6.1f) && CarriesACrate(8.95f), 6.1f, 8.95f, 11.05f);
        Cross(() => CarriesACrate(12.9f), 12.9f, 14.75f);
        // No landings are given: she rings and stays on the ledge at 14.75 while the oil hangs at
        // 16.2. When this break is over the sorter must be broken, which the next crossing relies
        // on.
        Cross(() => Need("FurnaceLine/Pool").AllBelow<OilTank>().Exists(tank => Math.Abs(tank.Object.Position.X - 16.2f) < 0.1f));
        Assert.Equal(EventState.Activity, Sleuth.StateOf(Broken));
        Cross(() => true, 17.7f);
        Assert.True(e.WalkTo(21).Settle() is not null && Sleuth.IsFree);

        void Cross(Func<bool> isReady, params ReadOnlySpan<float> landings)
        {
            e.RunUntil(() => isReady() && Sleuth.Prompt == "Ring for a break", maxFrames: 9000);
            e.Do("Ring for a break");
            foreach (var landing in landings)
            {
                // The hold also stops at a hint, which would otherwise keep the prompt from
                // coming. Read closes it and the loop takes up the walk again.
                for (; Sleuth.Prompt != "Jump"; Read())
                    e.Hold("right", () => Sleuth.Prompt == "Jump" || IsShown("Hint(Clone)"));
                e.Do("Jump").RunSeconds(1.3);
                Assert.Equal(Ledge, Ida.GetPosition().Y, 0.05f);
                Assert.InRange(Ida.GetPosition().X, landing - 0.75f, landing + 0.75f);
            }
            // An open hint keeps the break from ending, so waiting for the line alone could run
            // out of frames. The first wait stops at either, the hint is read, and the second wait
            // sees the line start.
            e.RunUntil(() => !Line.IsSystemPaused || IsShown("Hint(Clone)"));
            Read();
            e.RunUntil(() => !Line.IsSystemPaused);
        }

        // The sorter may break in the middle of it, which gives her something to think.
        void Read()
        {
            while (IsShown("Hint(Clone)"))
                e.Press("e").RunSeconds(0.4);
        }
    }

    [Fact]
    public void TheSmallerLineCarriesEveryFourthGripperACrate()
    {
        e.Place("""
            <object name="Small" pos="0 20">
             <SpecialIncineratorSystem fakeRole="Figure" gripperPool="Pool" railStartPoint="A" railEndPoint="D" dropPointIndex="1" gripperDropDelay="0.5" gripperMoveSpeed="4" suckUpPointIndex="-1">
              <railTranslatePaths><item pointList="B"/><item pointList="C"/></railTranslatePaths>
             </SpecialIncineratorSystem>
             <object name="Pool"><SpecialGripperPool gripperTransform="." gripperTemplate="machines/furnace/small_gripper"/></object>
             <object name="Figure"/><object name="A" pos="0 0"/><object name="B" pos="2 0"/><object name="C" pos="4 0"/><object name="D" pos="6 0"/>
            </object>
            """);
        // Two stand on the rail already, the first of them with a crate.
        var (line, crates) = (Need("Small").Need<SpecialIncineratorSystem>(), new List<bool>());
        for (var last = default(ElectromagneticGripper); crates.Count < 8; e.Step())
        {
            // The pattern skips an empty list and binds the last gripper otherwise. Each one is
            // recorded once, while it heads for its first point; the skipped rounds still step the
            // game.
            if (line.Grippers is not [.., var newest] || newest == last || newest.CurTargetPointIndex != 0)
                continue;
            last = newest;
            crates.Add(newest.Object.Need("Lid").Active);
        }
        // With crates on the 1st, 5th and 9th gripper and the record starting at the 2nd, the
        // eight entries are three without, one with, and the same again.
        Assert.Equal("00010001", string.Concat(crates.Select(crate => crate ? 1 : 0))[..8]);
    }

    [Fact]
    public void LeftOnACrateSheFallsAsSheIsAndIsBackAtTheLastSave()
    {
        // The clothes are changed before the save, so the falling figure can be checked for the
        // head she really wears rather than a default one.
        Ida.ChangeClothes(RoleClothes.DirtyWithoutHat);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved().At(4.1f, Ledge).RunUntil(() => CarriesACrate(6.1f), maxFrames: 6000);
        e.Do("Ring for a break").Hold("right", () => Sleuth.Prompt == "Jump");
        // The jump puts her on the crate and twelve seconds without another key outlast the break,
        // so the crate leaves with her.
        e.Press("e").RunSeconds(12);
        Assert.True(IsShown("Views/Failure"));
        Assert.Equal(HeadOf(Ida.GetAnimPlayer().Object), HeadOf(Need("FurnaceLine/Falling")));
        e.Press("return").RunSeconds(6);
        Assert.Equal((true, false), (Sleuth.IsFree, IsShown("FurnaceLine/Falling")));

        static Sprite? HeadOf(SceneObject figure) => figure.Need<SpriteRenderer>("Hips/Body/Head").Sprite;
    }

    [Fact]
    public void OilThatHangsInTheFireGoesOffAndTakesTheSorterAlong()
    {
        OilTank? tank = null;
        // The search stores its find in the outer variable on every frame, so the tank is still at
        // hand after the break, when the Load beside it must have faded to nothing.
        e.At(14.75f, Ledge).RunUntil(() => (tank = Need("FurnaceLine/Pool").AllBelow<OilTank>().Find(tank => Math.Abs(tank.Object.Position.X - 16.2f) < 0.1f)) is not null, maxFrames: 9000);
        e.Do("Ring for a break").RunSeconds(4.5);
        Assert.Equal((EventState.Activity, false), (Sleuth.StateOf(Broken), IsShown("Sorter/Figure/Neck")));
        Assert.Equal(0, tank!.Object.Parent!.Need<SpriteRenderer>("Load").Color.A);
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void WhatIsWishedForLeavesItsPlaceEmptyAndComesBackThere(Controls controls)
    {
        e.By(controls);
        var console = Need("FurnaceLine/Wishes/View").Need<GarbageSelectConsole>();
        for (var i = 0; i < 5; i++)
            console.GarbageList[i].Garbage = (GarbageType)("56124"[i] - '0');
        e.At(3.25f).Do("Operate").RunSeconds(0.5);
        Wish(0, "e");
        // The second wish goes to the place just emptied and must change nothing: 5 stays chosen
        // once, and the offers read 06124.
        Wish(0, "e");
        Assert.Equal(("500", "06124"), (Shown(console.SelectedList), Shown(console.GarbageList)));
        Wish(1, "right", "e");
        Wish(2, "right", "e");
        // All three places are taken by 5, 6 and 1, so the 2 stays on offer.
        Wish(3, "right", "e");
        Assert.Equal(("561", "00024"), (Shown(console.SelectedList), Shown(console.GarbageList)));
        // The 6 goes back to its own second place, and the 1 moves up to close the gap: 561
        // becomes 510.
        console.TakeBack(console.SelectedList[1]);
        Assert.Equal(("510", "06024"), (Shown(console.SelectedList), Shown(console.GarbageList)));
        Assert.True(e.Press("escape").Settle() is not null && Sleuth.IsFree);

        void Wish(int offer, params string[] keys) => e.Work(console.GarbageList[offer].Object, keys);

        static string Shown(IEnumerable<GarbagePicture> pictures) => string.Concat(pictures.Select(picture => (int)picture.Garbage));
    }

    [Fact]
    public void OverTheSortersLedgeATankCanBeTakenAndNoneAfterIt()
    {
        const int Taken = 11089100, CanOfOil = 11089101;
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnRobotFrozen, Sorter.Object.Position);
        e.Settle().At(18, Ledge);
        // The first round takes the tank. In the second another tank hangs there, active but
        // without a prompt, and even operations sent to it directly must leave one trigger and one
        // can.
        for (var time = 0; time < 2; time++)
        {
            OilTank? tank = null;
            e.RunUntil(() => Sleuth.Prompt == "Ring for a break" && (tank = Need("FurnaceLine/Pool").AllBelow<OilTank>().Find(tank => Math.Abs(tank.Object.Position.X - 19.6f) < 0.01f)) is not null, maxFrames: 6000);
            e.Do("Ring for a break").WalkTo(19.5f);
            Assert.Equal((time == 0 ? "Take" : null, true), (Sleuth.Prompt, tank!.Object.Active));
            e.Press("e", "e");
            tank.SendOperationType(OperationType.Research);
            e.RunSeconds(1.5);
            tank.SendOperationType(OperationType.Research);
            e.Settle();
            Assert.Equal((1, 1), (Triggers(Taken), ItemManager.Instance.GetItemCount(CanOfOil)));
            e.At(18, Ledge);
        }
    }

    /// <summary>She waits there until the line stands, and has not to step back first.</summary>
    [Fact]
    public void AtTheEdgeOneIsToldOnceWhyThereIsNoJumpAndJumpsWhenThereIsACrate()
    {
        const int Ring = 11085102;
        // Walking against the edge for two seconds puts her where a jump could begin, so the later
        // prompt needs no step of hers.
        e.At(4.3f, Ledge).Keys.Hold("right");
        e.RunSeconds(2);
        e.Keys.Release("right");
        for (var time = 0; time < 2; time++)
        {
            // A gripper without a crate must hang at 6.1. The first ring then explains the missing
            // jump in a hint, the second is silent, and neither offers one.
            e.RunUntil(() => !Line.IsSystemPaused && Hangs(6.1f, isCrate: false), maxFrames: 6000);
            e.Push(Ring).RunSeconds(1);
            Assert.Equal((time == 0, false), (IsShown("Hint(Clone)"), Sleuth.Prompt == "Jump"));
            e.Settle();
        }
        e.RunUntil(() => !Line.IsSystemPaused && CarriesACrate(6.1f), maxFrames: 9000);
        e.Push(Ring).RunUntil(static () => Sleuth.Prompt == "Jump");
        Jump(6.1f);
    }

    /// <summary>Only its steps make anything: routines and sounds.</summary>
    [Fact]
    public void BetweenItsStepsTheLineLeavesNoGarbage()
    {
        const int Frames = 600;
        e.RunSeconds(12);
        // Counting steps the session, one frame for each number. At least 480 of the 600 frames
        // must be clean, which leaves up to 120 for the steps of the line.
        Assert.InRange(Enumerable.Range(0, Frames).Count(_ => e.StepsCleanly()), Frames * 4 / 5, Frames);
    }

    [Fact]
    public void TheCratesThatPassTheLedgeDoNotTakeHerAlong()
    {
        e.At(11.05f, Ledge).Keys.Hold("right");
        e.RunSeconds(20);
        Assert.Equal((Ledge, true), (Ida.GetPosition().Y, Sleuth.IsFree));
    }

    [Fact]
    public void ABreakIsNoShorterForAThoughtOfHers()
    {
        e.At(4.1f, Ledge).RunUntil(() => CarriesACrate(6.1f), maxFrames: 6000);
        e.Do("Ring for a break").Hold("right", () => Sleuth.Prompt == "Jump");
        HintManager.Instance!.OpenHint(11085121);
        // Twelve seconds would outlast a break, as the fall from the crate shows. With the hint
        // open the line still stands, and it starts again within nine seconds of the hint being
        // closed.
        e.RunSeconds(12);
        Assert.True(Line.IsSystemPaused);
        e.Press("e", "e").RunSeconds(9);
        Assert.Equal((false, true), (Line.IsSystemPaused, Sleuth.IsFree));
    }

    [Fact]
    public void ASorterThatBreaksAsTheGameEndsIsFoundLikeThat()
    {
        using var data = new TempFolder();
        var (place, beam) = (0f, "FurnaceLine/Sorter/Figure/Neck/Beam");
        // The block ends the first session before the second starts on the same folder, so the
        // sorter's place and its dark beam can come from nothing but the save.
        using (var row = Start(data).In(FurnaceRow))
        {
            row.RunSeconds(1.5);
            Sorter.BeBreak(Sorter.Object.Position);
            place = Need("FurnaceLine/Sorter/Figure").Position.X;
            Story.Closing.Close(row);
        }
        using var again = Start(data).ToLevel();
        Assert.Equal((place, false), (Need("FurnaceLine/Sorter/Figure").Position.X, IsShown(beam)));
    }

    [Fact]
    public void TheSorterShootsWhoeverStaysInItsBeam()
    {
        // She is put at 21.3 while the sorter is left of 19, so it has to come to her. At Confirm
        // no shot has fallen yet; three seconds more in the beam bring it.
        e.RunUntil(() => Sorter.Object.Position.X < 19, maxFrames: 3000);
        e.At(21.3f, Ledge).RunUntil(() => Sorter.MoveState == ScanRobotMoveType.Confirm, maxFrames: 2000);
        Assert.Equal(0, Triggers(Shot));
        e.RunSeconds(3);
        Assert.Equal((1, true), (Triggers(Shot), IsShown("Views/Failure")));
    }

    /// <summary>
    /// Needs a break in progress, since the walk to the right goes on until a jump is offered. A
    /// landing may be 0.75 off: for 6.1 that is 5.35 to 6.85, at the height of the ledge.
    /// </summary>
    private void Jump(params ReadOnlySpan<float> landings)
    {
        foreach (var landing in landings)
        {
            e.Hold("right", () => Sleuth.Prompt == "Jump");
            e.Press("e").RunSeconds(1.6);
            Assert.Equal(Ledge, Ida.GetPosition().Y, 0.05f);
            Assert.InRange(Ida.GetPosition().X, landing - 0.75f, landing + 0.75f);
        }
    }

    private static bool CarriesACrate(float x) => Hangs(x, isCrate: true);

    /// <summary>
    /// The narrow tolerance picks a gripper at its stop, and an active Lid marks a crate. With
    /// isCrate false some gripper must still be there without one, which is not the same as no
    /// crate at x.
    /// </summary>
    private static bool Hangs(float x, bool isCrate) => Line.Grippers.Any(gripper =>
        Math.Abs(gripper.Object.Position.X - x) < 0.01f && gripper.Object.Need("Lid").Active == isCrate);
}
