/*
 * Checks what a mouse click or a finger's tap in a level is taken to mean, and where it leads her.
 * The short tests open one level in a headless session, put her at a spot, press a world point
 * turned into a screen point by the main camera, and wait for a trigger or look at her position; a
 * few ask FloorPlan directly. The two long tests walk through the Level table and swap the
 * listeners of research tips for Listener, which only writes presses into a list shared by the
 * level's tips. That list has to be cleared before each press, since exactly one entry is expected
 * afterwards. Failures are collected as text and asserted at the end, so one run reports them
 * together.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

/// <summary>A click in a level is for the thing that it is on.</summary>
public sealed class ClickTests
{
    /// <summary>
    /// Event ids. Some are pushed or told to bring a level into the state a test needs, the others
    /// are only counted with Triggers to see that a click has had its answer.
    /// </summary>
    private const int TheFishermanIsThere = 11018010, AlbumsCanBeOpened = 11128010, NothingThreatensHer = 11085120, BehindTheCounter = 11008840, LockedWithoutItsKey = 11008831, ThePaintersPlatform = 11008851, TheSortersLedge = 11008871;

    /// <summary>
    /// Fractions of a box's width and height. The order matters: PlaceOn uses only the first three,
    /// those on the middle line, for a thing without outlined sprites.
    /// </summary>
    private static readonly Vector2[] parts = [new(0.5f, 0.5f), new(0.5f, 0.9f), new(0.5f, 0.1f), new(0.12f, 0.5f), new(0.88f, 0.5f)];

    [Fact]
    public void AClickWhoseHalfStepBringsTheThingIntoReachIsForThatThing()
    {
        using var e = Start().In(MailQuay).At(13);
        e.Hold("left", static () => Prompt == "Read");
        var board = LevelObjectTipManager.Instance.Shown!;
        // She came from the right, so moving her right again takes her out of reach. The loop
        // stops at the first position where the board is no longer active, at most 0.05 beyond its
        // reach.
        for (var x = Ida.GetPosition().X; LevelObjectTipManager.Instance.ActiveTips.Contains(board); x += 0.05f)
            e.At(x);
        e.RunSeconds(1);
        e.Mouse.MoveTo(Camera.Main!.ToScreen(board.ThingInView.Center));
        e.Run(1);
        e.Mouse.Down();
        e.Run(8);
        e.Mouse.Up();
        e.RunSeconds(0.5);
        // Not being free shows that the board has taken over. The walking lesson would mean that
        // the click was taken for a mere step.
        Assert.Equal((false, false), (IsFree, IsShown("WalkingReminder/Lesson")));
    }

    /// <summary>
    /// One case is a short click, the other a press held for 1.4 seconds. Both have to end the same
    /// way.
    /// </summary>
    [Theory]
    [InlineData(20.1f, 0.05)]
    [InlineData(20.8f, 1.4)]
    public void NobodyIsSentToTheSorterByAClick(float x, double seconds)
    {
        using var e = Road.To(3).Open().GoInto(FurnaceRow).At(14.75f, 3.2f);
        e.RunSeconds(2);
        e.Settle();
        e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(x, 3.5f)));
        e.Run(2);
        e.Mouse.Down();
        e.RunSeconds(seconds);
        e.Mouse.Up();
        e.RunSeconds(2);
        // The line comes exactly once, and she is still at the height of 3.2 where she was put, so
        // she has neither dropped nor climbed on her way.
        Assert.Equal((1, 3.2f), (Triggers(TheSortersLedge), MathF.Round(Ida.GetPosition().Y, 1)));
    }

    [Fact]
    public void APlatformThatLiesInTheGroundCutsNoWay()
    {
        using var e = Start().In(FurnaceRow);
        var (platform, upstairs) = (new Vector2(15, 0), new Vector2(3.9f, 3.2f));
        // Asked in both directions, because a cut in the ground could spoil only one. Without a
        // way the name is null, so the comparison fails instead of throwing.
        Assert.Equal(("Up", "Down"), (FloorPlan.FirstWay(platform, upstairs)?.Object.Name, FloorPlan.FirstWay(upstairs, platform)?.Object.Name));
    }

    [Fact]
    public void ToALedgeThatOnlyJumpsLeadToTheWayBeginsAtTheLadder()
    {
        using var e = Start().In(FurnaceRow);
        // The goal is almost straight above the start, 0.25 to the side and 3.2 up, and still the
        // first way has to be the one named "Up".
        Assert.Equal("Up", FloorPlan.FirstWay(new(15, 0), new(14.75f, 3.2f))?.Object.Name);
    }

    [Fact]
    public void AWallBelongsToTheFloorAtItsFoot()
    {
        using var e = Start().In(KnuckleLight);
        var (lampRoom, ground) = (new Vector2(7.8f, 2.62f), new Vector2(7.8f, 0));
        // Both walls are at x = 9.6 and differ in height. The lamp room's floor is at 2.62: a
        // point at 1.8 is below it and belongs to the ground, so the way from the room is "Down";
        // a point at 5.2 is above it, so the way from the ground is "Up".
        Assert.Equal(("Down", "Up"), (FloorPlan.FirstWay(lampRoom, new(9.6f, 1.8f))?.Object.Name, FloorPlan.FirstWay(ground, new(9.6f, 5.2f))?.Object.Name));
    }

    /// <summary>The room behind it is seen only from within.</summary>
    [Fact]
    public void AClickOnAClosedFrontIsForNothingThatHangsBehindIt()
    {
        using var e = Start().In(HornHouse).At(8);
        ClickOn(e, Need("Spectrogram").Position.XY + new Vector2(0, 0.8f));
        // Looked at after each single frame, since an answer could come late, when she has walked
        // up to the front, and could be gone again by the end.
        for (var frames = 0; frames < 900; frames++, e.Step())
            Assert.True(InputControl.IsNormalInput(), $"Something has opened with her at {Ida.GetPosition()}.");
    }

    [Fact]
    public void APromptRisesOffWhatItWouldHide()
    {
        using var e = Start().In(HarbourOffice).At(0.1f);
        e.RunSeconds(1);
        var chart = Need("Chart/Tip").Need<OperationTip>();
        Assert.Equal("Step up", Prompt);
        // At 0.95 of the height the point is close under the chart's upper edge, while the prompt
        // "Step up" is showing. If the prompt lay over it, the click would not make the chart the
        // last tip used.
        ClickOn(e, chart.ThingInView.At(new(0.5f, 0.95f)));
        e.RunUntil(() => LevelObjectTipManager.Instance.LastUsed == chart, maxFrames: 300);
    }

    /// <summary>
    /// In the first case she has to walk from 8 to 6, right below the painted thing. In the second
    /// she already stands at the best place, 1.5 short of the click, and has to stay there.
    /// </summary>
    [Theory]
    [InlineData(MailQuay, 8, 0, 6, 0.7f, 11008835, 6)]
    [InlineData(FurnaceRow, 26.8f, 3.2f, 28.3f, 3.6f, 11008834, 26.8f)]
    public void WhatIsOnlyPaintedGetsALineWhereSheCanBestSeeIt(int level, float x, float y, float clickX, float clickY, int line, float seenFrom)
    {
        using var e = Start().In(level).At(x, y);
        e.RunSeconds(0.5);
        ClickOn(e, new(clickX, clickY));
        e.RunUntil(() => Triggers(line) == 1, maxFrames: 300);
        Assert.Equal(seenFrom, Ida.GetPosition().X, 0.1f);
        Assert.Equal(y, Ida.GetPosition().Y, 0.1f);
    }

    [Fact]
    public void TheLightOnTheHorizonMeansTheGateThatLeadsThere()
    {
        using var e = Start().In(MailQuay).At(8);
        ClickOn(e, Need("Lighthouse/Tower").Position.XY);
        e.RunUntil(() => Triggers(LockedWithoutItsKey) == 1, maxFrames: 1200);
    }

    [Fact]
    public void APlatformThatHangsTooHighKeepsHerOffTheRoof()
    {
        using var e = Start().In(OutsideTheLight).At(7);
        ClickOn(e, Need("Platforms/P2/Deck").Position.XY + new Vector2(0, 0.3f));
        e.RunUntil(() => Triggers(ThePaintersPlatform) == 1, maxFrames: 600);
        // The line alone would not do: she must also still be on the ground, not on the deck that
        // was clicked.
        Assert.Equal(0, Ida.GetPosition().Y, 0.02f);
    }

    [Fact]
    public void BeforeACounterThatNobodyPassesThereIsAWord()
    {
        using var e = Start().In(HarbourOffice).At(0);
        ClickOn(e, new(2.9f, -0.3f));
        e.RunUntil(static () => Triggers(BehindTheCounter) == 1, maxFrames: 600);
    }

    [Fact]
    public void SentIntoAPuddleTheCatJumpsOverItAndLetsItBe()
    {
        const float Puddle = 16.2f;
        using var e = Start().In(ThePipes).At(14);
        Player.Of(e.By(Controls.Clicks)).Point(Camera.Main!.ToScreen(new Vector2(Puddle, 0.5f)));
        // A tolerance of 1, as she may be led to a spot beside the puddle instead of its middle.
        Assert.Equal(Puddle, LevelPress.LeadsTo!.Value, 1f);
        // The three conditions belong together: she is in control, nothing leads her any more, and
        // she is more than 0.5 away from the middle. Two seconds later there must still be no
        // goal, or something has sent her back to it.
        e.RunUntil(static () => IsFree && LevelPress.LeadsTo is null && Math.Abs(Ida.GetPosition().X - Puddle) > 0.5f, maxFrames: 900);
        e.RunSeconds(2);
        Assert.Null(LevelPress.LeadsTo);
    }

    [Fact]
    public void HeldOnAThingFarAwayTheMouseLeadsHerToItAndNoFurther()
    {
        using var e = Start().In(TramStreet);
        var missed = new List<string>();
        // A tip's own object can be inactive while its prompt is hidden, so inactive ones are
        // searched too and the parent decides whether the thing is there.
        foreach (var tip in LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).Where(static tip => tip is { Object.Parent.ActiveInScene: true, Subject: TipSubject.Thing or TipSubject.WayDown }))
        {
            // She starts 6 away on the side towards x = 10: for a thing at 12 she starts at 6, for
            // one at 4 she starts at 10.
            e.At(tip.ThingInView.Center.X + (tip.ThingInView.Center.X > 10 ? -6 : 6)).RunSeconds(1.5);
            var there = tip.ThingInView.Center;
            e.Mouse.MoveTo(Camera.Main!.ToScreen(there));
            e.Run(1);
            if (Pointers.OverUi())
                continue;
            e.Mouse.Down();
            e.RunSeconds(8);
            // Measured while the button is still down, because letting go may set off something
            // that moves her.
            var isReached = Math.Abs(Ida.GetPosition().X - there.X) < 0.4f;
            e.Mouse.Up();
            e.RunSeconds(0.5);
            if (!isReached)
                missed.Add($"{tip.Object.Path} at {there}: she is at {Ida.GetPosition()}");
        }
        Assert.True(missed is [], string.Join('\n', missed));
    }

    /// <param name="isAllAsked">Whatever an event can open is open, and nothing comes of it. That is played by a finger.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EachThingInReachAnswersAClickOnAnyPartOfIt(bool isAllAsked)
    {
        using var e = Start().ToMenu();
        if (isAllAsked)
            OpenAll();
        var (clicked, clicks, wrong) = (0, 0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding();
            if (!isAllAsked)
                e.Settle().Push(Shortcuts.EveryDoorIsOpen).Push(TheFishermanIsThere).Push(AlbumsCanBeOpened).Settle();
            var presses = new List<OperationTip>();
            var tips = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.MyOperationType == OperationType.Research);
            // From here on a press is only noted, so no click opens or changes what the next one
            // is meant to find.
            tips.ForEach(tip => Listener.Replace(tip, presses));
            foreach (var tip in tips.Where(static tip => tip.Object.Parent!.ActiveInScene))
            {
                var isReached = false;
                foreach (var spot in SpotsFor(tip))
                {
                    RoleManager.Instance!.GetRole(new(spot, 0));
                    e.Run(40);
                    // Ten parts are five points on each of up to two outlined sprites. PlaceOn
                    // gives null for parts that a thing does not have.
                    for (var part = 0; part < 10; part++)
                    {
                        // Asked again for each part, since the click before it may have moved her
                        // or changed which tips are active.
                        if (!LevelObjectTipManager.Instance.ActiveTips.Contains(tip) || !IsFree || PlaceOn(tip, part) is not { } place)
                            continue;
                        var (stood, isShown, at) = (Ida.GetPosition().X, tip.Object.Active, Camera.Main!.ToScreen(place));
                        presses.Clear();
                        e.Mouse.IsFinger = isAllAsked;
                        e.Mouse.MoveTo(at);
                        e.Run(1);

                        // The fisherman walks on.
                        var before = tips.FindAll(one => one.CanBeUsed && LiesOn(one, tip, place));
                        e.Mouse.Down();
                        e.Run(6);
                        // Read before the button goes up, while the press it tells of is still
                        // going on.
                        var isOnUi = Pointers.PressedUi;
                        e.Mouse.Up();
                        e.Run(2);

                        // Or the next would be half of a double click.
                        e.RunUntil(static () => LevelPress.LeadsTo is null);
                        e.Run(5, secondsEach: 0.1);
                        // A press that landed on the interface, or a point off the screen, says
                        // nothing about the thing, so it counts neither as a click nor as a
                        // failure.
                        if (isOnUi || !Screen.Whole.Contains(at))
                            continue;
                        isReached = true;
                        clicks++;

                        // What lies before it may be further away, or out of reach.
                        if (presses is [] && (!LevelObjectTipManager.Instance.ActiveTips.Contains(tip) || IsShown("WalkingReminder/Lesson")))
                            continue;
                        // There must be exactly one press. It may belong to the tip itself or to
                        // one that LiesOn finds on top of it, either before the press or now, as
                        // things may have moved meanwhile. If the tip itself answers, she was in
                        // reach already and must not have taken a step.
                        if (presses is not [var pressed] || (pressed != tip && !before.Contains(pressed) && !LiesOn(pressed, tip, place)))
                            wrong.Add($"{tip.Object.Path} {(isShown ? "(shown) " : "")}at {place}, from {stood}: {string.Join(", ", presses.Select(static one => one.Object.Path + one.ThingInView))} {tip.ThingInView}");
                        else if (pressed == tip && Math.Abs(Ida.GetPosition().X - stood) > 0.001f)
                            wrong.Add($"{tip.Object.Path}: she has gone to {Ida.GetPosition().X} from {stood}");
                    }
                }
                clicked += isReached ? 1 : 0;
            }
        }
        if (isAllAsked)
            e.Errors();
        // The lower bound keeps the test from passing when hardly anything could be clicked. A tip
        // counts once in clicked, however many of its clicks are in clicks.
        Assert.True(wrong is [] && clicked > 150, $"{clicked} clicked {clicks} times, {wrong.Count} wrong.\n{string.Join('\n', wrong.Take(50))}");
    }

    /// <summary>As far as she can see it from, on both sides.</summary>
    /// <param name="isFinger">It taps.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClickOnAThingFarAwayLeadsHerThereAndDoesIt(bool isFinger)
    {
        // The first two are distances in the level. Patience is in seconds and is multiplied by 60
        // below, which makes 720 frames.
        const float Farthest = 5, Step = 0.25f, Patience = 12;
        using var e = Start().ToMenu();
        var (reached, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.ConvertAll(static row => row.ID))
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding().Settle().Push(Shortcuts.EveryDoorIsOpen).Push(TheFishermanIsThere).Push(AlbumsCanBeOpened).Settle();
            // This level is left and entered again after the event has been told. It has to happen
            // before the tips are gathered, because the reload replaces the objects they hang on.
            if (level == FurnaceRow)
            {
                e.Tell(NothingThreatensHer, EventState.Activity);
                e.LoseLevel(isReload: false);
                Global.Init!.ChangeScene(level, true, new(1, 0, 0));
                e.RunSeconds(0.5);
                e.UntilLevelIsSeen().Settle();
            }
            var presses = new List<OperationTip>();
            var tips = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.MyOperationType == OperationType.Research);
            tips.ForEach(tip => Listener.Replace(tip, presses));
            foreach (var tip in tips.Where(static tip => tip.CanBeUsed))
            {
                // The box of places from which the thing can be worked. Its middle and its foot
                // are where the search for a starting point begins.
                var before = tip.ReachFor(new(tip.Object.Position.X, tip.Object.Position.Y - 1.7f, 0.1f, 0.1f));
                foreach (var way in (int[])[-1, 1])
                {
                    // To the next wall or edge, and no further than the view.
                    var (x, y) = (before.Center.X, before.Min.Y + 0.02f);
                    // Each step needs no obstacle within 0.45 ahead, looked for 0.1 above the
                    // feet, and ground within 0.3 below the point where it would end. With steps
                    // of 0.25 there are at most 20 to each side.
                    while (Math.Abs(x - before.Center.X) < Farthest && Physics.Ray(new(x, y + 0.1f), new(way, 0), Step + 0.2f, Def.Mask.Obstacle | Def.Mask.AirWall) is null
                        && Physics.Ray(new(x + way * Step, y + 0.1f), -Vector2.UnitY, 0.3f, Def.Mask.Ground) is not null)
                        x += way * Step;
                    e.At(x, y).RunSeconds(1.5);
                    if (!IsFree)
                        e.Settle();
                    var (start, place) = (Ida.GetPosition().X, tip.ThingInView.Center);
                    // A wall or an edge has stopped the search too early, and this side would not
                    // test a thing far away.
                    if (Math.Abs(start - before.Center.X) < 1)
                        continue;
                    e.Mouse.IsFinger = isFinger;
                    e.Mouse.MoveTo(Camera.Main!.ToScreen(place));
                    e.Run(2);
                    // Asked only after two frames, when the view has had time to follow her to the
                    // new place.
                    if (!Screen.Whole.Contains(Camera.Main!.ToScreen(place)))
                        continue;
                    presses.Clear();
                    e.Mouse.Down();
                    e.Run(6);
                    var isOnUi = Pointers.PressedUi;
                    e.Mouse.Up();
                    if (isOnUi)
                        continue;
                    var frames = 0;
                    // Ends with the first press, with the walking lesson or when patience runs
                    // out. The last two leave the list empty, which is reported as wrong below.
                    for (; frames < Patience * 60 && presses is [] && !IsShown("WalkingReminder/Lesson"); frames++)
                        e.Step();
                    // A smaller thing on top may answer instead. LiesOn wants its box to hold the
                    // clicked point and to have less than 0.9 of the larger area: 1 by 1 on 2 by 1
                    // passes, as 1 is less than 1.8.
                    if (presses is [var pressed] && (pressed == tip || LiesOn(pressed, tip, place)))
                        reached++;
                    else
                        wrong.Add($"{tip.Object.Path} at {place}, from {start}, is answered by {string.Join(", ", presses.Select(static one => one.Object.Path))}{(IsShown("WalkingReminder/Lesson") ? TextAt("WalkingReminder/Lesson/Text") : "")} at {Ida.GetPosition()}, reach {before.Min} {before.Max}");
                }
            }
        }
        e.Errors();
        // A tip can count twice here, once from each side. The lower bound fails the test if too
        // many were skipped.
        Assert.True(wrong is [] && reached > 250, $"{reached} reached, {wrong.Count} wrong.\n{string.Join('\n', wrong)}");
    }

    private static void ClickOn(HeadlessSession e, Vector2 place)
    {
        // The frame between moving and clicking lets the game notice what the pointer is over
        // before the button goes down.
        e.Mouse.MoveTo(Camera.Main!.ToScreen(place));
        e.Run(1);
        e.Mouse.Click();
        e.Run(1);
    }

    // In the middle of its area, and near both of its sides.
    private static IEnumerable<Vector2> SpotsFor(OperationTip tip) =>
        from area in ((Component)tip.TargetListener!).Object.AllBelow<Shape>().Where(static shape => shape.Area)
        from part in (float[])[0.5f, 0.2f, 0.8f]
        select new Vector2(area.Bounds.Min.X + part * area.Bounds.Width, area.Bounds.Min.Y + 0.02f);

    private static Vector2? PlaceOn(OperationTip tip, int part)
    {
        var framed = tip.Framed?.AllBelow<SpriteRenderer>().FindAll(static sprite => sprite.Sprite is not null && sprite.Material.Shader == Shader.Outline) ?? [];
        // Without outlined sprites, parts 0 to 2 are points of the tip's own box and the rest are
        // null. With them, part 7 is the second sprite (7 / 5 = 1) at the third point (7 % 5 = 2),
        // and a sprite past the end gives null.
        return framed is [] ? part < 3 ? tip.ThingInView.At(parts[part]) : null : framed.ElementAtOrDefault(part / parts.Length)?.SeenBounds.At(parts[part % parts.Length]);
    }

    // Or it is the same thing, which is there for two purposes.
    private static bool LiesOn(OperationTip small, OperationTip large, Vector2 place) =>
        (small.ThingInView, large.ThingInView) is var (box, below) && (box == below || (small.Subject == TipSubject.Person && box.Contains(place)) || (box.Contains(place) && box.Width * box.Height < 0.9f * below.Width * below.Height));

    /// <summary>In the owner's place, it only notes who was pressed.</summary>
    internal sealed class Listener(OperationTip tip, IOperationListener owner, List<OperationTip> presses) : Component, IOperationListener
    {
        /// <summary>
        /// This and the members that ask the owner keep the tip as usable and as visible as it
        /// would be without the swap. Only the press itself is kept from the owner.
        /// </summary>
        public IReadOnlyList<int>? Events => owner.Events;

        public bool CanBeUsed(OperationTip tip) => owner.CanBeUsed(tip);

        public bool LeadsHer => owner.LeadsHer;

        public static void Replace(OperationTip tip, List<OperationTip> presses)
        {
            // A tip without a target of its own takes the nearest listener above it. The new one
            // is added to the owner's object, so SpotsFor still finds the areas below it.
            var owner = tip.TargetListener ?? tip.Object.GetAbove<IOperationListener>()!;
            tip.TargetListener = (Listener)((Component)owner).Object.Add(new Listener(tip, owner, presses));
        }

        public void SendOperationType(OperationType type) => presses.Add(tip);

        public void ShowOperationTips(bool show) => owner.ShowOperationTips(show);
    }
}
