/*
 * Checks the prompts that float over things she can use: which are offered, which one is shown,
 * and what they say. The larger tests walk through the levels of the table, set her down at many
 * spots around each prompt, let some frames pass and then ask LevelObjectTipManager for its active
 * tips. A tip counts as offered when it is among these, and as shown when its object is active
 * too. Complaints are gathered and asserted at the end, so that one run names them all, and
 * several tests also count the cases they met, so that a sweep which reached nothing cannot pass.
 */
using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Levels;

public sealed class PromptTests
{
    private const int ClampIsOpen = 12004120;

    /// <summary>
    /// Looks at all prompts once a second for twenty seconds in each level, since a prompt that
    /// hangs on somebody who walks about may be turned only for part of his way.
    /// </summary>
    [Fact]
    public void NobodyWhoTurnsRoundMirrorsHisPrompt()
    {
        const int TheFishermanIsThere = 11018010, LongestWay = 20;
        using var e = Start().ToMenu();
        var mirrored = new HashSet<string>();
        // The ids are copied first, so that the loop does not hang on the table while levels are
        // started.
        foreach (var level in DataConfigContainer.Tables.Level.ConvertAll(static row => row.ID))
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding().Settle().Push(TheFishermanIsThere);
            for (var seconds = 0; seconds < LongestWay; seconds++)
            {
                foreach (var tip in LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true))
                {
                    // A point one unit to the right of the tip, in its own space, must lie to its
                    // right in the world. For a tip at 5 it lies above 5, but below 5 if something
                    // over the tip is flipped.
                    if (tip.Object.ToWorld(Vector2.UnitX).X < tip.Object.Position.X)
                        mirrored.Add(tip.Object.Path);
                }
                e.RunSeconds(1);
            }
        }
        Assert.Empty(mirrored);
    }

    /// <summary>
    /// Goes past each prompt in small steps and checks two things: that a prompt which leads on is
    /// not hidden by one which does not, and that whatever is offered somewhere is also shown
    /// somewhere.
    /// </summary>
    [Fact]
    public void OfTwoPromptsTheOneThatLeadsOnWinsAndNoneIsHiddenForGood()
    {
        using var e = Start().ToMenu();
        var (met, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding().Settle().Push(Shortcuts.EveryDoorIsOpen).Push(11018010).Settle();

            // The line before the furnaces is a dangerous place to look around.
            var tips = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(tip => level != FurnaceRow || tip.Object.Position.X > 25);
            // Both sets are kept for the whole level, since a prompt hidden beside one neighbour
            // may be shown while she goes past another.
            var (offered, shown) = (new HashSet<OperationTip>(), new HashSet<OperationTip>());
            foreach (var tip in tips)
            {
                // Up to thirteen spots, from 1.2 left of the prompt to 1.2 right of it.
                for (var x = -1.2f; x <= 1.2f; x += 0.2f)
                {
                    RoleManager.Instance!.GetRole(new(tip.Object.Position.X + x, tip.Object.Position.Y - 1.9f, 0));
                    e.Run(20);
                    // Some spots set off an event by themselves; it has to be over before the
                    // prompts are read.
                    if (!IsFree)
                        e.Settle();
                    var reached = LevelObjectTipManager.Instance.ActiveTips.Where(static tip => tip.Prospect is not null).ToList();
                    offered.UnionWith(reached);
                    // Nothing on show here is no complaint yet. It becomes one only if the prompt
                    // is shown at none of the spots.
                    if (reached.Find(static tip => tip.Object.Active) is not { } first)
                        continue;
                    shown.Add(first);
                    var leading = reached.Count(static tip => tip.Prospect is { LeadsOn: true });
                    // Only a real choice counts: one leading prompt among two is met, but two of
                    // two or none of two are not.
                    met += leading > 0 && leading < reached.Count ? 1 : 0;
                    // A prompt right above her may win even over a way. The spots are 0.2 apart,
                    // so the nearest one lies about 0.1 from a prompt at most, and 0.11 lets just
                    // that one through.
                    if (leading > 0 && first.Prospect is { LeadsOn: false } && Math.Abs(first.Object.Position.X - Ida.GetPosition().X) > 0.11f)
                        wrong.Add($"{first.Object.Path} hides a way at {Ida.GetPosition()}.");
                }
            }
            // The difference of the two sets is what was within reach but stayed hidden
            // throughout.
            wrong.AddRange(offered.Except(shown).Select(static tip => $"{tip.Object.Path} is never shown."));
        }
        Assert.True(wrong is [] && met > 5, $"{met} met.\n{string.Join('\n', wrong)}");
    }

    /// <summary>
    /// Asks several times in quick succession at each prompt, by keyboard and by pad, and expects
    /// no error to be logged.
    /// </summary>
    [Fact]
    public void WhatSheAsksForAgainAtAPromptIsNobodysMistake()
    {
        using var e = Start().In(MailQuay);
        var (pad, kinds, wrong) = (e.Pad(), new HashSet<Type>(), new List<string>());

        // All that can be asked for is on offer, takes its time, and does nothing.
        OpenAll();
        foreach (var row in DataConfigContainer.Tables.Level.ToList())
        {
            Global.Init!.ChangeScene(row.ID, true, Vector3.Zero);
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen().RunSeconds(1);
            foreach (var tip in LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true))
            {
                RoleManager.Instance!.GetRole(new(tip.Object.Position.X, tip.Object.Position.Y - 1.9f, 0));
                e.Run(20);

                // What she only walks into is not asked for.
                e.Errors();
                if (!tip.Object.Active)
                    continue;
                // The type is noted only for prompts that were really shown, so that the last
                // assert can prove that each of the five kinds was tried.
                kinds.Add(tip.Object.GetAbove<IOperationListener>()!.GetType());
                // The pad asks one frame after the key, while the first request is still under
                // way. The key then asks once more two seconds later.
                e.Keys.Press("e");
                e.Step();
                pad.Press("A");
                e.RunSeconds(2);
                e.Press("e").RunSeconds(0.3);
                wrong.AddRange(e.Errors().Select(error => $"{tip.Object.Path}: {error}"));
                // Ten tries at most, so that a thing which does not let her go cannot hold up the
                // whole run.
                for (var tries = 0; tries < 10 && !IsFree; tries++)
                    e.LeaveForGood();
            }
        }
        Assert.True(wrong is [], string.Join('\n', wrong));
        // Superset takes the wanted types first and the found ones second. The types are compared
        // exactly, so a derived class does not stand in for its base.
        Assert.Superset(new HashSet<Type> { typeof(ResearchTrigger), typeof(CabinetTrigger), typeof(BridgeSwitch), typeof(WiringBox), typeof(NPCBase) }, kinds);
    }

    /// <summary>
    /// Sets her in the middle of each way and lets her walk left and right. Where something stops
    /// her close by, the way must still be offered, or she would stand at the end of a level
    /// without a prompt.
    /// </summary>
    [Fact]
    public void AWayIsOfferedUntilSheCannotWalkFurther()
    {
        const float FarFromIt = 1.5f;
        using var e = Start().ToMenu();
        OpenAll();
        var (ends, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding();
            // A way can have more than one prompt, so the list is made distinct to walk each only
            // once.
            var ways = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).Select(static tip => tip.Object.GetAbove<IOperationListener>()).OfType<Component>()
                .Where(static way => way.Object.ActiveInScene && (way is WayBetweenFloors || way.Object.GetAbove<Door>() is not null)).Distinct();
            foreach (var area in ways.SelectMany(static way => way.Object.AllBelow<Shape>()).Where(static shape => shape.Area).ToList())
            {
                foreach (var side in (string[])["left", "right"])
                {
                    // Just above the lower edge of the area, so that she lands on its floor.
                    e.At(area.Bounds.Center.X, area.Bounds.Min.Y + 0.02f);
                    var (start, before) = (Ida.GetPosition(), float.NaN);
                    // Where nothing is offered even in the middle, there is no offer that could be
                    // lost on the way.
                    if (LevelObjectTipManager.Instance.ActiveTips is [])
                        continue;
                    // She walks until she is 1.5 away or has stopped. The old position is read
                    // before the new one is stored within the same comparison, so 4.0 after 4.0
                    // ends the walk. NaN equals nothing, so the first look cannot end it.
                    e.Hold(side, () => Math.Abs(Ida.GetPosition().X - start.X) > FarFromIt || before == (before = Ida.GetPosition().X));
                    // Getting far away, changing height as on stairs, or being caught by an event
                    // means that no wall stopped her, and such a walk proves nothing.
                    if (Math.Abs(Ida.GetPosition().X - start.X) > FarFromIt || Math.Abs(Ida.GetPosition().Y - start.Y) > 0.3f || !IsFree)
                        continue;
                    ends++;
                    if (LevelObjectTipManager.Instance.ActiveTips is [])
                        wrong.Add($"{area.Object.Path} offers nothing at {Ida.GetPosition()}.");
                }
            }
        }
        e.Errors();
        Assert.True(wrong is [] && ends > 20, $"{ends} ends.\n{string.Join('\n', wrong)}");
    }

    /// <summary>
    /// Pushes each box below the things that hang within reach of somebody standing on it, and
    /// checks from on top that the thing is offered and from the ground that the box's own prompt
    /// does not cover it.
    /// </summary>
    [Fact]
    public void WhatSheTouchesFromOnTopOfABoxIsOnOffer()
    {
        const float Arm = 0.55f, Elbow = 0.6f, OverHerHead = 1.3f, EdgeOfABox = 0.3f;
        using var e = Start().ToMenu();
        var (touched, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding().Settle();
            foreach (var box in LevelManager.Instance.GetNowLevel()!.AllBelow<Box>())
            {
                // Heights are measured from here: only things between 0.6 and 1.3 above the top of
                // the box are of interest.
                var top = box.TopPoint!.Position.Y;
                var above = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true)
                    .FindAll(tip => tip.Object.GetAbove<IOperationListener>() is PromptTrigger && tip.ThingInView.Center.Y > top + Elbow && tip.ThingInView.Center.Y < top + OverHerHead);

                // Nobody puts a box into the water, below what is afloat there.
                above.RemoveAll(tip => !tip.ReachFor(Ida.Reach).Contains(tip.ThingInView.Center with { Y = tip.ReachFor(Ida.Reach).Center.Y }));
                // Several prompts can belong to things at the same place, and that place needs
                // only one round.
                foreach (var thing in above.Select(static tip => tip.ThingInView.Center).Distinct())
                {
                    // Up to nine places for the box, 0.275 apart, from 1.1 left of the thing to
                    // 1.1 right of it.
                    for (var off = -2 * Arm; off <= 2 * Arm; off += Arm / 2)
                    {
                        box.Object.Position = box.Object.Position with { X = thing.X + off };
                        e.At(box.Object.Position.X);
                        // This has to be looked at before she climbs, as the prompt for climbing
                        // on shows only from below.
                        if (Prompt == "Climb on" && box.Bottom2TopTip!.Object.Need("Plate").Rect.Bounds.Contains(thing))
                            wrong.Add($"From the ground, the prompt of {box.Object.Path} covers the thing at {thing}.");
                        // Sent straight to the box and not by key, so that no other prompt nearby
                        // can take the request.
                        box.SendOperationType(OperationType.Research);
                        e.Settle();

                        // As near as its walls let her come.
                        var spot = Math.Clamp(thing.X, box.Object.Position.X - EdgeOfABox, box.Object.Position.X + EdgeOfABox);
                        Ida.SetBodyPosition(new(spot, top, 0));
                        e.RunSeconds(0.6);
                        // With the box 0.55 to the side she gets within 0.25 of the thing and it
                        // is checked. With the box 1.1 away she stays 0.8 off, beyond her arm, and
                        // it is not.
                        if (Math.Abs(spot - thing.X) <= Arm)
                        {
                            touched++;
                            var shown = LevelObjectTipManager.Instance.ActiveTips.FirstOrDefault(static tip => tip.Object.Active);
                            // No prompt at all is a complaint as well, since null differs from the
                            // thing. Near the right edge she is let off, because that is where the
                            // prompt for climbing down comes up.
                            if (shown?.ThingInView.Center != thing && spot - box.Object.Position.X < EdgeOfABox - 0.1f)
                                wrong.Add($"On {box.Object.Path} she stands at {Ida.GetPosition()} and is not offered {thing}.");
                        }

                        // But she is not kept there.
                        e.Hold("right", static () => Prompt == "Climb down").Do("Climb down").Settle();
                    }
                }
            }
        }
        Assert.True(wrong is [] && touched > 10, $"{touched} touched.\n{string.Join('\n', wrong)}");
    }

    /// <summary>
    /// The reverse of a search by prompts: she is set before the whole width of each thing, and its
    /// prompt must be among the active ones, though another may be the one on show.
    /// </summary>
    [Fact]
    public void WhatSheTouchesIsOnOffer()
    {
        const float HalfOfHer = 0.12f, WidestThing = 2.1f;
        using var e = Start().ToMenu();
        var (touched, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.ConvertAll(static row => row.ID))
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding().Settle().Push(Shortcuts.EveryDoorIsOpen).Settle();

            // The line before the furnaces is a dangerous place to look around.
            var things = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true)
                .FindAll(tip => tip.CanBeUsed && tip.Framed is { ActiveInScene: true } && tip.ThingInView.Min.Y < tip.Object.Position.Y - 1 && tip.Object.GetAbove<IOperationListener>() is not ObstacleObject && (level != FurnaceRow || tip.Object.Position.X > 25));
            foreach (var tip in things)
            {
                // The thing is taken a little smaller than it looks, so that its very rim does not
                // count. The floor is the lower edge of what can be reached from 1.7 below the
                // prompt.
                var (seen, floor) = (tip.ThingInView.Grown(-0.1f), tip.ReachFor(new(tip.Object.Position.X, tip.Object.Position.Y - 1.7f, 0.1f, 0.1f)).Min.Y);
                // A wider thing may go on beyond the reach of its single prompt.
                if (seen.Width > WidestThing)
                    continue;
                // Begins and ends half her width outside the thing, where her body still touches
                // it. A thing 1 wide after the trimming gives five spots.
                for (var x = seen.Min.X - HalfOfHer; x <= seen.Max.X + HalfOfHer; x += 0.25f)
                {
                    RoleManager.Instance!.GetRole(new(x, floor + 0.02f, 0));
                    e.Run(4);
                    if (!IsFree)
                        e.Settle();
                    touched++;
                    // If she was moved from the spot, or the thing can no longer be used, its
                    // absence means nothing.
                    if (tip.CanBeUsed && !LevelObjectTipManager.Instance.ActiveTips.Contains(tip) && Math.Abs(Ida.GetPosition().X - x) < 0.05f)
                        wrong.Add($"{tip.Object.Path} is not offered at {Ida.GetPosition()}: {seen.Min}, {seen.Max}");
                }
            }
        }
        Assert.True(wrong is [] && touched > 500, $"{touched} touched.\n{string.Join('\n', wrong)}");
    }

    /// <summary>
    /// There is no assert; the test rests on RunUntil, which waits for her to be both left of 7 and
    /// down on the ground. Either alone would not show that she climbed down and walked on.
    /// </summary>
    [Fact]
    public void AHeldMouseLeadsHerOffABoxToo()
    {
        using var e = Start().In(MailQuay).By(Controls.Mouse).At(8.2f);
        e.Do("Climb on").Settle();
        // The point lies well to the left of the box, so holding the button there has to take her
        // over its edge.
        e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(4, 1)));
        e.Mouse.Down();
        e.RunUntil(static () => Ida.GetPosition() is { X: < 7, Y: < 0.1f }, maxFrames: 600);
        e.Mouse.Up();
    }

    /// <summary>
    /// Reads the second line of the prompt, which names the goal of a way and stays empty for a
    /// thing that leads nowhere.
    /// </summary>
    [Fact]
    public void AWayNamesThePlaceWhereItLeads()
    {
        using var e = Start().In(MailQuay).Push(Shortcuts.EveryDoorIsOpen).At(4.7f);
        Assert.Equal(("Enter", "→ Harbour Office"), (Prompt, Where()));
        e.At(11.3f);
        Assert.Equal("", Where());

        // First throws when no prompt is on show, so an empty text really means a prompt without a
        // place.
        static string Where() => LevelObjectTipManager.Instance.ActiveTips.First(static tip => tip.Object.Active).Object.Need<Text>("Plate/Where").Content;
    }

    /// <summary>
    /// At the same spot, the prompt for the clamp must give way to the one for the lamp once the
    /// clamp is open.
    /// </summary>
    [Fact]
    public void WhatIsDoneMakesRoomForWhatIsNext()
    {
        const float BetweenClampAndLamp = 10.8f;
        using var e = Start().In(KnuckleLight).At(BetweenClampAndLamp, 2.62f);
        Assert.Equal("Use", Prompt);
        // The event is told while she stands apart at 8, and she then returns to the same spot, so
        // that only the event can have changed the prompt.
        e.At(8, 2.62f).Tell(ClampIsOpen, EventState.Activity);
        e.At(BetweenClampAndLamp, 2.62f);
        Assert.Equal("Examine", Prompt);
    }
}
